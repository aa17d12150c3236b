using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;

namespace CoachHop.Game.Economy;

/// <summary>The page that shows rewards which the player has just been given. The page itself grants nothing.</summary>
public static class RewardPage
{
    /// <summary>`StartDelay`: Seconds until the first prize appears. `PrizeInterval`: Seconds from one prize to the next.</summary>
    const double StartDelay = 0.3, PrizeInterval = 0.15;

    /// <summary>
    /// Shows rewards that the player earned earlier and gets only now. The page opens in the menu, when its turn among the popups comes. It
    /// shows all such rewards together. Otherwise a player who has been away for long would get one page after another. Without any
    /// rewards, no page opens.
    /// </summary>
    /// <param name="reason">Tells the player what the rewards are for, because the page opens by itself.</param>
    /// <param name="isResult">
    /// Whether the reason is also shown if the page has rewards for several reasons. All reasons together would be too much to read.
    /// </param>
    public static void Enqueue(AnimationElement owed, string reason, bool isResult = false)
    {
        if (!Rewards.Any(owed))
            return;
        World.Current.Shared<WaitingPrizes>().Add((owed, reason, isResult));
        MainAnimation.instance!.AddFunction(() => OpenWaiting(), PopupOrder.Owed);
    }

    /// <summary>Immediately opens the page with all rewards that are waiting to be shown.</summary>
    /// <returns>The page; null if no rewards are waiting.</returns>
    public static Page? OpenWaiting()
    {
        var all = World.Current.Shared<WaitingPrizes>();
        if (all.Count == 0)
            return null;
        var sum = Rewards.Sum(all.Select(it => it.Prizes), int.MaxValue);
        var page = Open(sum, reason: DescribeReasons(all));
        all.Clear();
        return page;
    }

    static string DescribeReasons(WaitingPrizes all)
    {
        if (all.Count == 1)
            return all[0].Reason;
        var results = all.Where(it => it.IsResult).Select(it => it.Reason);
        return string.Join('\n', results.Prepend("All this was still waiting for you!"));
    }

    /// <param name="chest">
    /// The kind of chest from which the rewards come, as in <see cref="Rewards.ChestIconsOf"/>; null for no chest.
    /// </param>
    public static Page Open(AnimationElement given, int? chest = null, string? reason = null)
    {
        var page = Make(given, chest, reason);
        page.Open();
        return page;
    }

    /// <summary>Creates a page that shows rewards, without opening it.</summary>
    /// <param name="other">Adds cells for things that aren't rewards, such as a frame for the player's portrait.</param>
    /// <param name="otherCellCount">Number of cells that <paramref name="other"/> adds.</param>
    public static Page Make(AnimationElement given, int? chest = null, string? reason = null, Action<SceneObject>? other = null,
        int otherCellCount = 0)
    {
        var page = Ui.Page("For you!", Tone.Purple, Tone.Orange, canClose: false).AddRays(Tone.Yellow.Light);
        if (reason != null)
            Ui.Label(page.Body, reason, maxWidth: 740);
        var cellCount = Rewards.CountKinds(given) + otherCellCount;
        var prizes = Rewards.Grid(page.Body, cellCount);
        other?.Invoke(prizes);
        Rewards.Show(prizes, given);
        // Moves of the pipe game fly to its sign in the menu. While its event isn't running, there is no sign. So this text says that the
        // player keeps the moves.
        if (given.flowControlTurn > 0 && !PipeEvent.CanBePlayed)
            Ui.Label(page.Body, "Your pipe moves are kept until the water runs again.",
                style: TextStyles.Plain(40, TextStyles.Pale), maxWidth: 740);
        if (given.extraSeconds > 0)
            Ui.Label(page.Body, $"While this clock runs, every level starts with {ExtraSeconds.PerLevel} extra seconds.",
                style: TextStyles.Plain(40, TextStyles.Pale), maxWidth: 740);
        var button = Ui.Button(page.Body, "Collect", Tone.Green, page.Close, 560, 168).Owner;
        if (chest is { } kind)
            ChestShow.Prepare(page, kind, prizes, button);
        else
        {
            foreach (var (i, prize) in prizes.Children.Index())
                prize.Child("Face")!.PopUp(StartDelay + i * PrizeInterval).OnStart(() => SoundManager.instance?.RewardPops());
            button.PopUp(StartDelay + cellCount * PrizeInterval + 0.3);
        }
        return page;
    }

    sealed class WaitingPrizes : List<(AnimationElement Prizes, string Reason, bool IsResult)>;
}
