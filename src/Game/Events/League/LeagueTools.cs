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
        foreach (var left in (int[])[50, 1, 0])
            page.AddButton(left == 0 ? "In front of the gate" : left == 1 ? "1 win before it" : $"{left} wins before it", () =>
            {
                ChampionsManager.ResetEndGame(left);
                page.ShowInMenu();
            });
        page.AddButton("End the season", () =>
        {
            if (!ChampionsManager.IsStarted)
                return;
            World.Current.Clock.CalendarOffset += ChampionsManager.TimeLeft + TimeSpan.FromSeconds(1);
            page.ShowInMenu();
        });
        if (ChampionsManager.IsStarted)
            MissionTools.AddCounters(page, LeagueMissions.Missions);
    }
}
