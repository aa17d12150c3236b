/*
 * Shows the player what the lost level has cost and how many lives remain. Build creates the page
 * once, and Open fills in picture and texts from the heart control each time before showing it. It
 * only reads the count, and the buttons leave the next step to UIManager.
 */
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Play;

/// <summary>The level is over and has cost its life. The way goes into another try or to the menu.</summary>
public sealed class FailLifePanel : Component
{
    Image heart = null!;
    Label lost = null!, text = null!;

    public Page Panel { get; private set; } = null!;

    public static FailLifePanel Build(SceneObject canvas, Tone ribbon) => canvas.Add<FailLifePanel>(it => it.Build(ribbon));

    public void Open()
    {
        var hearts = NoADSControl.instance?.heartControl;
        var isFree = hearts is { IsUnlimited: true };
        heart.Picture = Icons.Of(isFree ? Icon.EndlessHeart : Icon.Heart, 280);
        lost.Text = hearts is { IsPaid: true } ? "-1" : "";
        // Endless lives are checked first, so the count doesn't matter then. Otherwise a count of
        // 3 gives "You have 3 lives left.", 1 has its own singular text, and a missing heart
        // control reads like 0.
        text.Text = isFree ? "You have endless lives." : hearts?.Count switch
        {
            null or 0 => "That was your last life.",
            1 => "You have 1 life left.",
            var count => $"You have {count} lives left."
        };
        Panel.Open();
        heart.Owner.ShakeTurn(10, 0.7, 7).Delay(0.3).RealTime();
    }

    void Build(Tone ribbon)
    {
        Panel = Ui.Panel(Owner, "Next time!", ribbon, closes: false);
        var card = Ui.Card(Panel.Body);
        heart = Ui.Icon(card, Icon.Heart, 280);
        // The label is a child of the heart, so it shakes along with it when the page opens.
        lost = Ui.Label(heart.Owner, "-1", style: Letters.On(Tone.Red, 130)).At(0, 8);
        text = Ui.Label(card, "", 48);
        Ui.Button(Panel.Body, "Try again", Tone.Green, () => UIManager.instance!.TryAgainButton(), 640, 170, Icon.Reload);
        Ui.Button(Panel.Body, "Menu", Tone.Blue, () => UIManager.instance!.ReturnMainMenu(), 400, 120, Icon.Home);
    }
}
