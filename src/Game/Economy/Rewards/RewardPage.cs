using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;

namespace CoachHop.Game.Economy;

/// <summary>Shows what the player has just been given. It pays nothing itself.</summary>
public static class RewardPage
{
    /// <summary>Seconds until the first prize springs up, and from one to the next.</summary>
    const double Begin = 0.3, Gap = 0.15;

    /// <summary>
    /// Shows it when its turn comes in the menu, together with all else that waits: whoever has been away would meet one page after the other.
    /// Where nothing was owed, nothing opens.
    /// </summary>
    /// <param name="reason">What has brought it, since the player hasn't asked for it.</param>
    /// <param name="isResult">The reason is also said beside others, which all together would be a wall of words.</param>
    public static void InTurn(AnimationElement owed, string reason, bool isResult = false)
    {
        if (!Rewards.Any(owed))
            return;
        World.Current.Shared<Waiting>().Add((owed, reason, isResult));
        MainAnimation.instance!.AddFunction(() => OpenWaiting(), MenuTurn.Owed);
    }

    /// <summary>Shows now what waits for its turn.</summary>
    /// <returns>None where nothing does.</returns>
    public static Page? OpenWaiting()
    {
        var all = World.Current.Shared<Waiting>();
        if (all.Count == 0)
            return null;
        var reason = all is [var only] ? only.Reason
            : string.Join('\n', all.Where(it => it.IsResult).Select(it => it.Reason).Prepend("All this was still waiting for you!"));
        var page = Open(Rewards.Sum(all.Select(it => it.Prizes), int.MaxValue), reason: reason);
        all.Clear();
        return page;
    }

    /// <param name="chest">The kind of chest out of which it jumps.</param>
    public static Page Open(AnimationElement given, int? chest = null, string? reason = null)
    {
        var page = Make(given, chest, reason);
        page.Open();
        return page;
    }

    /// <summary>The page, still to be opened.</summary>
    /// <param name="other">Adds cells for something that is no reward otherwise.</param>
    /// <param name="others">So many.</param>
    public static Page Make(AnimationElement given, int? chest = null, string? reason = null, Action<SceneObject>? other = null, int others = 0)
    {
        var page = Ui.Page("For you!", Tone.Purple, Tone.Orange, closes: false).Shine(Tone.Yellow.Light);
        if (reason != null)
            Ui.Label(page.Body, reason, widest: 740);
        var kinds = RewardRow.All.Count(row => row.In(given) > 0) + others;
        var prizes = Rewards.Grid(page.Body, kinds);
        other?.Invoke(prizes);
        Rewards.Show(prizes, given);
        // There is no place in the menu into which they could fly.
        if (given.flowControlTurn > 0 && !PipeEvent.CanBePlayed)
            Ui.Label(page.Body, "Your pipe moves are kept until the water runs again.", style: Letters.Plain(40, Letters.Pale), widest: 740);
        var button = Ui.Button(page.Body, "Collect", Tone.Green, page.Close, 560, 168).Owner;
        if (chest is { } kind)
            ChestShow.Prepare(page, kind, prizes, button);
        else
        {
            foreach (var (i, prize) in prizes.Children.Index())
                prize.Child("Face")!.PopUp(Begin + i * Gap).OnStart(() => SoundManager.instance?.RewardPops());
            button.PopUp(Begin + kinds * Gap + 0.3);
        }
        return page;
    }

    sealed class Waiting : List<(AnimationElement Prizes, string Reason, bool IsResult)>;
}
