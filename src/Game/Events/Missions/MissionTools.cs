/*
 * Builds one debug input per distinct mission ID and passes the entered number to MissionManager.
 */
using CoachHop.Game.Tools;

namespace CoachHop.Game.Events;

/// <summary>Lets testers make progress in missions without playing.</summary>
static class MissionTools
{
    public static void AddCounters(DebugPage page, StagedMissions missions)
    {
        // Count 2 forces the plural, then is cut out: "Win {0} game{1}" becomes "Win games".
        foreach (var id in missions.Tasks.Select(mission => mission.ID).Distinct())
            page.AddNumber(MissionText.TitleOf(id, 2).Replace("2 ", "", StringComparison.Ordinal), "+",
                count => MissionManager.AddMissionCount(id, count));
    }
}
