/*
 * Builds one panel and refills it at each opening. The static `Build` has to run first, because
 * the fields stay null until then. `Open` replaces the rows, lets the price choose between two
 * "Keep playing" buttons and then shows the panel. Taps go to `UIManager.instance`, which has to
 * exist by then.
 */
using CoachHop.Engine;
using CoachHop.Game.Art;

namespace CoachHop.Game.Play;

/// <summary>Shows what the player would lose together with the level, before anything is lost.</summary>
public sealed class FailStakePanel : Component
{
    /// <summary>
    /// On exactly when `KeepPlaying` is off, so one of the two shows.
    /// </summary>
    SceneObject freeKeepPlaying = null!;

    public Page Panel { get; private set; } = null!;

    /// <summary>Holds a line for each stake.</summary>
    public SceneObject List { get; private set; } = null!;

    public PriceButton KeepPlaying { get; private set; } = null!;

    public static FailStakePanel Build(SceneObject canvas, Tone ribbon) => canvas.Add<FailStakePanel>(it => it.Build(ribbon));

    /// <param name="stakes">The most important first.</param>
    /// <param name="price">Coins for going on; none in a level that isn't lost.</param>
    public void Open(IReadOnlyList<FailStake> stakes, int? price)
    {
        // `ToList` takes a snapshot, so that destroying rows can't disturb the enumeration of
        // `Children`.
        foreach (var old in List.Children.Where(child => child.Name == "Stake").ToList())
            old.Destroy();
        foreach (var stake in stakes)
        {
            var row = Ui.Element(List, "Stake", 700, 120);
            Ui.Icon(row, stake.Icon, 110).At(60, 0, 0);
            var amount = stake.Amount();
            // The name starts at 130, beside the icon. Without an amount it fills the row (130 +
            // 570 = 700). Otherwise it ends at 560, and the amount takes 570 to 700.
            var room = amount == "" ? 570 : 430;
            Ui.Label(row, stake.Name, style: Letters.Plain(46) with { Across = TextAlign.Start }).In(room, 110, wrap: true)
                .At(130 + room / 2, 0, 0);
            if (amount != "")
                Ui.Label(row, amount, style: Letters.On(Tone.Orange, 72)).In(130, 100).At(-65, 0, 1);
        }
        // Only null means free: a price of 0 still shows the price button.
        KeepPlaying.Owner.On = price != null;
        freeKeepPlaying.On = price == null;
        KeepPlaying.Price = price ?? 0;
        Panel.Open();
    }

    void Build(Tone ribbon)
    {
        Panel = Ui.Panel(Owner, "Don't give up!", ribbon, closes: false).Holding(PauseReason.Leaving);
        Ui.Label(Panel.Body, "With this level you would lose", 46);
        List = Ui.Card(Panel.Body);
        KeepPlaying = PriceButton.Build(Panel.Body, "Keep playing", () => UIManager.instance!.KeepPlayingButton());
        freeKeepPlaying = Ui.Button(Panel.Body, "Keep playing", Tone.Green, () => UIManager.instance!.KeepPlayingButton(), 640, 170).Owner;
        Ui.Button(Panel.Body, "Give up", Tone.Red, () => UIManager.instance!.GiveUp(), 400, 120);
    }
}
