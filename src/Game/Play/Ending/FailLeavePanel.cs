/*
 * Asks for confirmation before a level is abandoned. Build creates the page once, with buttons
 * that hand the decision to UIManager, and Open refreshes the heart and the warning before it
 * shows the page. Nothing here takes a life.
 */
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Play;

/// <summary>Asks whether the player really wants to leave a level that has begun.</summary>
public sealed class FailLeavePanel : Component
{
    Image heart = null!;
    Label text = null!;

    public Page Panel { get; private set; } = null!;

    public static FailLeavePanel Build(SceneObject canvas) => canvas.Add<FailLeavePanel>(it => it.Build());

    public void Open()
    {
        var hearts = NoADSControl.instance?.heartControl;
        heart.Picture = Icons.Of(hearts is { IsUnlimited: true } ? Icon.EndlessHeart : Icon.Heart, 240);
        // A missing heart control matches neither pattern, so the player then sees the plain heart
        // and the text that mentions no life.
        text.Text = hearts is { IsPaid: true } ? "You will lose a life." : "The passengers will miss you.";
        Panel.Open();
        heart.Owner.PunchScale(0.12f, 0.5).Delay(0.3).RealTime();
    }

    void Build()
    {
        Panel = Ui.Panel(Owner, "Leave level?", Tone.Red, closes: false).Holding(PauseReason.Leaving);
        var card = Ui.Card(Panel.Body);
        heart = Ui.Icon(card, Icon.Heart, 240);
        text = Ui.Label(card, "", 48);
        Ui.Button(Panel.Body, "Stay", Tone.Green, () => UIManager.instance!.CloseSettingsBack(), 640, 170);
        Ui.Button(Panel.Body, "Leave", Tone.Red, () => UIManager.instance!.ReturnMainMenuSettings(), 400, 120);
    }
}
