/*
 * Pauses the level and asks for confirmation before the player leaves it. Build lays out the panel
 * and keeps the parts that change, and each Open fills them from the current state of the lives.
 * The buttons only pass the choice on to UIManager.
 */
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Play;

/// <summary>Asks whether the player really wants to leave a level that has begun.</summary>
public sealed class FailLeavePanel : Component
{
    public Panel Panel { get; set; } = null!;
    public Image Heart { get; set; } = null!;
    public Label Text { get; set; } = null!;

    public static FailLeavePanel Build(SceneObject canvas)
    {
        var panel = Ui.Panel(canvas, "Leave level?", Tone.Red, closes: false);
        var card = Ui.Card(panel.Body);
        var heart = Ui.Icon(card, Icon.Heart, 240);
        var text = Ui.Label(card, "", 48);
        Ui.Button(panel.Body, "Stay", Tone.Green, () => UIManager.instance!.CloseSettingsBack(), 640, 170);
        Ui.Button(panel.Body, "Leave", Tone.Red, () => UIManager.instance!.ReturnMainMenuSettings(), 400, 120);
        // Takes back the pause that Open sets, so both have to name the same reason.
        panel.Closed = () => Manager.instance?.Resume(PauseReason.Leaving);
        return panel.Owner.Add<FailLeavePanel>(it => (it.Panel, it.Heart, it.Text) = (panel, heart, text));
    }

    public void Open()
    {
        Manager.instance?.Pause(PauseReason.Leaving);
        var hearts = NoADSControl.instance?.heartControl;
        // Without a heart control, neither this pattern nor the next one matches, so the plain
        // heart and the text without a lost life appear.
        Heart.Picture = Icons.Of(hearts is { IsUnlimited: true } ? Icon.EndlessHeart : Icon.Heart, 240);
        Text.Text = hearts is { IsPaid: true } ? "You will lose a life." : "The passengers will miss you.";
        Panel.Open();
        Heart.Owner.PunchScale(0.12f, 0.5).Delay(0.3).RealTime();
    }
}
