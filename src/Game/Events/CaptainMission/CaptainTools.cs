/*
 * Starts a version of the missions by changing the shared settings so that its window begins
 * today. The running missions are then dropped, and the menu's call to Settle begins the new ones.
 */
using CoachHop.Art;
using CoachHop.Game.Foundation;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Events;

/// <summary>Lets testers begin either version of the captain's missions on any day, and make progress in them without playing.</summary>
static class CaptainTools
{
    public static void Fill(DebugPage page)
    {
        page.AddText(() => CaptainMission.IsOn
            ? string.Join(", ", CaptainMission.Missions.Tasks.Select(it => $"{(int)it.ID}: {it.Progress}/{it.Target}")) : "It isn't on");
        page.AddButton("The captain's missions", () => Begin(page, 0));
        page.AddButton("The sweet missions", () => Begin(page, 1));
        if (CaptainMission.IsOn)
            MissionTools.AddCounters(page, CaptainMission.Missions);
        page.AddButton("See it in the menu", page.ShowInMenu, Tone.Green);
    }

    static void Begin(DebugPage page, int version)
    {
        // Uses UTC+3 like the event itself: at 22:00 UTC on a Monday, today is Tuesday.
        var today = (int)Engine.World.Current.Clock.UtcNow.AddHours(3).DayOfWeek;
        var settings = Assets.Captain;
        settings._isActive = true;
        settings.startLevel = 1;
        settings.startDay = today;
        settings.secondStartDay = today;
        settings.startHour = 0;
        settings.endHour = 0;
        settings.secondStartHour = 0;
        settings.secondEndHour = 0;
        // Both windows start today, so the lengths choose the version: three days for one, none
        // for the other.
        settings.dayCount = version == 0 ? 3 : 0;
        settings.secondDayCount = version == 1 ? 3 : 0;
        // Settle begins missions only when none are running.
        CaptainMission.Forget();
        page.ShowInMenu();
    }
}
