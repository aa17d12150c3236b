using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>Shows what the player has just been given. It pays nothing itself.</summary>
public static class RewardPage
{
    /// <summary>Seconds until the first prize springs up, and from one to the next.</summary>
    const double Begin = 0.3, Gap = 0.15;

    /// <summary>Shows it when its turn comes in the menu. Where nothing was owed, nothing opens.</summary>
    /// <param name="reason">What has brought it, since the player hasn't asked for it.</param>
    public static void InTurn(AnimationElement owed, string reason)
    {
        if (RewardRow.All.Any(row => row.In(owed) > 0))
            MainAnimation.instance!.AddFunction(() => Open(owed, reason: reason), MenuTurn.Ending);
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
}
