using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>Shows what the player has just been given. It pays nothing itself.</summary>
public static class RewardPage
{
    /// <summary>Seconds until a chest opens, and from one prize to the next.</summary>
    const double Opening = 0.95, Gap = 0.15;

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
        var begin = chest == null ? 0.3 : Opening;
        Ui.Button(page.Body, "Collect", Tone.Green, page.Close, 560, 168).Owner.PopUp(begin + kinds * Gap + 0.3);

        var from = chest is { } kind ? Unlock(page.Art, kind) : null;
        foreach (var (i, prize) in prizes.Children.Index())
            Arrive(prize.Child("Face")!, from, begin + i * Gap);
        return page;
    }

    static SceneObject Unlock(SceneObject parent, int kind)
    {
        var (shut, open) = Rewards.ChestOf(kind);
        var chest = Ui.Icon(parent, shut, 340).At(0, -10);
        chest.Owner.ShakeTurn(7, 0.6, 8).Delay(Opening - 0.6).RealTime();
        chest.Owner.PunchScale(0.2f, 0.4).Delay(Opening).OnStart(() =>
        {
            chest.Picture = Icons.Of(open, 340);
            SoundManager.instance?.RewardPops();
        }).RealTime();
        return chest.Owner;
    }

    /// <summary>A prize jumps out of the chest, or springs up where it is.</summary>
    static void Arrive(SceneObject prize, SceneObject? chest, double after)
    {
        prize.PopUp(after).OnStart(() => SoundManager.instance?.ButtonClick());
        if (chest == null)
            return;
        var place = prize.LocalPosition;
        prize.Position = chest.Position;
        prize.JumpLocalTo(place, 260, 1, 0.5).Ease(Ease.Linear).Delay(after).RealTime();
    }
}
