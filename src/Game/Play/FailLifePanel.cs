/*
 * Tells the player how many lives remain after a lost level, and offers another try or the menu.
 * Build creates the fixed parts, and Open fills in the picture, the "-1" and the text from the
 * heart control before it shows the panel. The panel only reads the lives and takes none itself.
 */
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Play;

/// <summary>The level is over and has cost its life. The way goes into another try or to the menu.</summary>
public sealed class FailLifePanel : Component
{
    public Panel Panel { get; set; } = null!;
    public Image Heart { get; set; } = null!;
    public Label Lost { get; set; } = null!;
    public Label Text { get; set; } = null!;

    public static FailLifePanel Build(SceneObject canvas, Tone ribbon)
    {
        var panel = Ui.Panel(canvas, "Next time!", ribbon, closes: false);
        var card = Ui.Card(panel.Body);
        var heart = Ui.Icon(card, Icon.Heart, 280);
        // Hangs on the heart, so it shakes together with it in Open.
        var lost = Ui.Label(heart.Owner, "-1", style: Letters.On(Tone.Red, 130)).At(0, 8);
        var text = Ui.Label(card, "", 48);
        Ui.Button(panel.Body, "Try again", Tone.Green, () => UIManager.instance!.TryAgainButton(), 640, 170, Icon.Reload);
        Ui.Button(panel.Body, "Menu", Tone.Blue, () => UIManager.instance!.ReturnMainMenu(), 400, 120, Icon.Home);
        return panel.Owner.Add<FailLifePanel>(it => (it.Panel, it.Heart, it.Lost, it.Text) = (panel, heart, lost, text));
    }

    public void Open()
    {
        var hearts = NoADSControl.instance?.heartControl;
        var isFree = hearts is { IsUnlimited: true };
        Heart.Picture = Icons.Of(isFree ? Icon.EndlessHeart : Icon.Heart, 280);
        Lost.Text = hearts is { IsPaid: true } ? "-1" : "";
        // Endless lives come before any count. Otherwise a count of 3 gives "3 lives left", 1
        // gives the singular, and 0 or a missing heart control gives the text about the last life.
        Text.Text = isFree ? "You have endless lives." : hearts?.Count switch
        {
            null or 0 => "That was your last life.",
            1 => "You have 1 life left.",
            var count => $"You have {count} lives left."
        };
        Panel.Open();
        Heart.Owner.ShakeTurn(10, 0.7, 7).Delay(0.3).RealTime();
    }
}
