/*
 * Fills a debug page with a status text and with buttons that change the league's state or the
 * calendar, then call the page's `ShowInMenu`.
 */
using CoachHop.Engine;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Events;

/// <summary>Takes testers to the league and to the end of a season, without winning every ordinary level first.</summary>
static class LeagueTools
{
    public static void Fill(DebugPage page)
    {
        page.AddText(() => ChampionsManager.IsStarted
            ? $"Level {ChampionsManager.CurrentLevel}, {ChampionsManager.TimeLeft:d\\d\\ hh\\:mm} left"
            : ChampionsManager.WinsLeft is { } left ? $"Wins to go: {left}" : "It waits for new levels");
        AddStart("50 wins before it", winsLeft: 50);
        AddStart("1 win before it", winsLeft: 1);
        // With 0 wins left, `LeagueGate.IsShown` also needs `NeedsUpdate` to be false.
        AddStart("In front of the gate", winsLeft: 0);
        page.AddButton("End the season", () =>
        {
            if (!ChampionsManager.IsStarted)
                return;
            // Adds to any earlier offset: with 2 days left, the calendar moves on by 2 days and 1
            // second, just past the end.
            World.Current.Clock.CalendarOffset += ChampionsManager.TimeLeft + TimeSpan.FromSeconds(1);
            page.ShowInMenu();
        });
        // Checked once, while the page is filled, whereas the button above checks at each tap.
        if (ChampionsManager.IsStarted)
            MissionTools.AddCounters(page, LeagueMissions.Missions);

        void AddStart(string name, int winsLeft) => page.AddButton(name, () =>
        {
            ChampionsManager.ResetEndGame(winsLeft);
            page.ShowInMenu();
        });
    }
}
