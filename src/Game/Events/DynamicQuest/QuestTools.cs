/*
 * Adds the quest's controls to a debug page. The version buttons replace the quest's schedule in
 * the remote settings, and the number field sets the waiting tickets directly, so that no level
 * has to be won.
 */
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Events;

/// <summary>Lets testers begin either version of the quest on any day.</summary>
static class QuestTools
{
    public static void Fill(DebugPage page)
    {
        page.AddText(() => DynamicQuest.IsRunning ? $"Step {DynamicQuest.Step + 1}, {DynamicQuest.Tickets} tickets" : "It isn't on");
        page.AddButton("Tickets for blue passengers", () => Begin(page, 0));
        page.AddButton("Tickets and combos for all", () => Begin(page, 1));
        page.AddButton("Hats for a feast", () => RemoteConfig.GetInstance().Set("dynamic_quest_fourthofjuly", "true"));
        page.AddNumber("Tickets", "won", count =>
        {
            // Replaces tickets that are already waiting. DynamicQuest.Settle adds them when the
            // menu is built, or drops them if the quest isn't on.
            DynamicQuest.WaitingTickets = count;
            page.ShowInMenu();
        });
    }

    /// <summary>Changes the settings so that this version of the quest runs today.</summary>
    static void Begin(DebugPage page, int version)
    {
        var today = (int)World.Current.Clock.Now.DayOfWeek;
        var settings = new DynamicQuestSettings { _isActive = true, startLevel = 1, startDay = today, secondStartDay = today };
        settings.startHour = 0;
        settings.endHour = 0;
        settings.secondStartHour = 0;
        settings.secondEndHour = 0;
        // Three days from midnight make a window of 72 hours, and zero days an empty one. For
        // version 1, the first window is empty, so WindowAt goes on to the second.
        settings.dayCount = version == 0 ? 3 : 0;
        settings.secondDayCount = version == 1 ? 3 : 0;
        RemoteConfig.GetInstance().Set("DynamicQuestSettings", RecordJson.Write(settings));
        page.ShowInMenu();
    }
}
