/*
 * Puts the win streak's sign into the menu and builds the page behind it. InMenu settles the old
 * streak first, then adds the sign, and queues the page by itself if there is news. Opening a
 * chest closes the page, and closing the reward page calls Open again, so that the road is rebuilt
 * with the chest's new state.
 */
using CoachHop.Game.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.EventsProgression;

/// <summary>Shows the player how far up the road the wins have led, and opens its chests.</summary>
public static class WinStreakPage
{
    public static void InMenu()
    {
        // Stands before the check of IsOn, so that prizes still owed are shown even if no streak
        // is on.
        RewardPage.InTurn(WinStreak.Settle(), "These chests of your last win streak were still shut.");
        if (!WinStreak.IsOn)
            return;
        MenuSigns.Add("winStreak", Icon.Flag, Tone.Green, Open).Until(WinStreak.Left).Counts(() => WinStreak.Waiting)
            .Introduce("WinStreak_TutorialShown", "Win levels in a row!");
        if (WinStreak.HasNews)
            MainAnimation.instance!.AddFunction(Open, MenuTurn.Result);
    }

    static void Open()
    {
        WinStreak.Look();
        var page = Ui.Page("Win streak", Tone.Green);
        Ui.Time(page.Body, () => WinStreak.Left);
        Ui.Label(page.Body, WinStreak.Count switch
        {
            0 => "Win levels in a row!",
            1 => "1 win",
            var count => $"{count} wins in a row",
        });
        var road = Ui.Grid(page.Body, columns: 5, cell: 150);
        // The label is the number of wins that a chest needs: with a Leg of 5, chest 3 shows 15.
        foreach (var chest in WinStreak.Road)
            Rewards.Chest(road, chest.Prizes, WinStreak.StateOf(chest.Number), $"{chest.Number * WinStreak.Leg}", () =>
            {
                page.Close();
                RewardPage.Open(WinStreak.Open(chest), chest.Kind).Closed += Open;
            }, chest.Kind);
        page.Open();
    }
}
