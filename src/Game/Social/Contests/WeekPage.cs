/*
 * Chooses what the tab holds: a contest board whose head `FillHead` draws, or a bare board view
 * with a message about the unlock level.
 */
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Social;

/// <summary>Fills the weekly contest's tab on the page with the leaderboards.</summary>
static class WeekPage
{
    /// <summary>
    /// Returns null when only the message is shown, so callers have no board to work with then.
    /// </summary>
    public static ContestBoard? Fill(SceneObject page)
    {
        BoardLook look = new(Tone.Orange) { AddBackdrop = BoardScenes.AddCelebration, Prize = WeeklyContest.PrizeOf };
        // An unclaimed result is enough by itself, so the player can still reach it while `IsOn`
        // is false.
        if (WeeklyContest.IsOn || Contests.Week.HasUnclaimedResult)
            return ContestBoard.Build(page, Contests.Week, look, new("The week is over", "A new week begins now."), FillHead);
        BoardView.Build(page, look with { Prize = null }).ShowMessage($"Weekly Contest will be unlocked at level {WeeklyContest.Settings.unlockLevel}");
        return null;
    }

    static void FillHead(SceneObject head)
    {
        // Subtracting half the width measures from the left edge: in a head 900 wide, x is -450 +
        // 230 = -220.
        Ui.Label(head, "Weekly contest", style: TextStyles.On(Tone.Navy, 56)).At(-head.Box!.Size.X / 2 + 230, -6);
        Ui.Countdown(head, () => Contests.Week.TimeLeft).At(-150, -6, 1);
    }
}
