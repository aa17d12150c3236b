using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Events;

/// <summary>
/// Shows the win streak in the menu: the sign that opens it, and the page on which the player sees the road and opens its chests.
/// </summary>
public static class WinStreakPage
{
    public static void OnMenuBuilt()
    {
        RewardPage.Enqueue(WinStreak.Settle(), "You still had unopened chests from your last win streak.");
        if (!WinStreak.IsOn || WinStreak.IsDone)
            return;
        var sign = MenuSigns.Add("winStreak", Icon.Flag, Tone.Green, Open).WithTitle("Win streak")
            .WithCount(() => WinStreak.ReadyChestCount).WithAchievement(WinStreak.Step)
            .Introduce("WinStreak_TutorialShown", "Win levels in a row!");
        // At the end of the road, the player can only open the chests that are left, so the sign shows no time.
        if (WinStreak.Step == WinStreak.StepCount)
            sign.WithText(() => "Claim!");
        else
            sign.WithTimeLeft(WinStreak.TimeLeft);
        if (WinStreak.HasNewChest)
            MainAnimation.instance!.AddFunction(Open, PopupOrder.Result);
    }

    static void Open()
    {
        var page = Ui.Page("Win streak", Tone.Green);
        Ui.Countdown(page.Body, () => WinStreak.TimeLeft);
        Ui.Label(page.Body, "Win levels in a row to climb. Lose one, and you drop to the last chest.", 40, maxWidth: 800);
        StreakRoad.Build(page.Body, chest =>
        {
            page.Close();
            // Opens all chests together. Opening them one after another would only take the player's time.
            RewardPage.Open(WinStreak.OpenAllChests(), chest.Kind).Closed += MainAnimation.instance!.RebuildLater;
        });
        page.Open();
    }
}
