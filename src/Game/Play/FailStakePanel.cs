/*
 * Lists what is at stake and lets the player go on or give up, in a running level as well as a
 * lost one. Build makes a paid and a free button for going on, and Open shows one of them,
 * depending on the price. Open also pauses the level and rebuilds the list, and closing the panel
 * ends that pause.
 */
using CoachHop.Engine;
using CoachHop.Game.Art;

namespace CoachHop.Game.Play;

/// <summary>Shows what the player would lose together with the level, before anything is lost.</summary>
public sealed class FailStakePanel : Component
{
    public Panel Panel { get; set; } = null!;
    public SceneObject List { get; set; } = null!;
    public PriceButton KeepPlaying { get; set; } = null!;
    public SceneObject FreeKeepPlaying { get; set; } = null!;

    public static FailStakePanel Build(SceneObject canvas, Tone ribbon)
    {
        var panel = Ui.Panel(canvas, "Don't give up!", ribbon, closes: false);
        Ui.Label(panel.Body, "With this level you would lose", 46);
        var list = Ui.Card(panel.Body);
        var paid = PriceButton.Build(panel.Body, "Keep playing", () => UIManager.instance!.KeepPlayingButton());
        var free = Ui.Button(panel.Body, "Keep playing", Tone.Green, () => UIManager.instance!.KeepPlayingButton(), 640, 170).Owner;
        Ui.Button(panel.Body, "Give up", Tone.Red, () => UIManager.instance!.GiveUp(), 400, 120);
        panel.Closed = () => Manager.instance?.Resume(PauseReason.Leaving);
        return panel.Owner.Add<FailStakePanel>(it => (it.Panel, it.List, it.KeepPlaying, it.FreeKeepPlaying) = (panel, list, paid, free));
    }

    /// <param name="stakes">The most important first.</param>
    /// <param name="price">Coins for going on; none in a level that isn't lost.</param>
    public void Open(IReadOnlyList<FailStake> stakes, int? price)
    {
        Manager.instance?.Pause(PauseReason.Leaving);
        // Removes the rows of the last opening, which would otherwise pile up. ToList takes a copy
        // first, because destroying a child can change the children during the loop.
        foreach (var old in List.Children.Where(child => child.Name == "Stake").ToList())
            old.Destroy();
        foreach (var stake in stakes)
        {
            var row = Ui.Element(List, "Stake", 700, 120);
            Ui.Icon(row, stake.Icon, 110).At(60, 0, 0);
            var amount = stake.Amount();
            // The row is 700 wide and the name starts at 130. Alone it fills the rest (130 + 570);
            // otherwise it ends at 560, and the amount takes the last 130.
            var room = amount == "" ? 570 : 430;
            Ui.Label(row, stake.Name, style: Letters.Plain(46) with { Across = TextAlign.Start }).In(room, 110, wrap: true)
                .At(130 + room / 2, 0, 0);
            if (amount != "")
                Ui.Label(row, amount, style: Letters.On(Tone.Orange, 72)).In(130, 100).At(-65, 0, 1);
        }
        // Null means free, while a price of 0 would still show the paid button.
        KeepPlaying.Owner.On = price != null;
        FreeKeepPlaying.On = price == null;
        KeepPlaying.Price = price ?? 0;
        Panel.Open();
    }
}
