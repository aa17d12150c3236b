/*
 * Fills a debug page with controls for the pipe event. Opening a run writes remote settings whose
 * event begins with the current hour, and then starts the run anew. Trying a level leaves it with
 * PipeVisit, which hands it out once when the pipe scene begins.
 */
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tools;
using CoachHop.Pipes;

namespace CoachHop.Game.Pipes;

/// <summary>Lets testers begin an event run of the pipe game on any day, go to any stage, and try any level.</summary>
static class PipeTools
{
    public static void Fill(DebugPage page)
    {
        page.AddText(DescribeRun);
        page.AddButton("Open a run", () => Open(page));
        page.AddNumber("Moves", "+ or -", PipeEvent.AddMoves);
        // Testers count stages from 1 and PipeEvent from 0, so entering 1 goes to stage 0.
        page.AddNumber("Stage", $"1 to {PipeEvent.StageCount}", stage => PipeEvent.GoTo(stage - 1));
        page.AddId("Try a level", "its id", PipeEvent.LevelOf, level => Try(page, level));
        page.AddButton("See it in the menu", page.ShowInMenu);
    }

    static string DescribeRun()
    {
        if (!PipeEvent.IsRunning)
            return "No run is open";
        var hours = PipeEvent.TimeLeft.TotalHours;
        return $"Stage {PipeEvent.Stage + 1} of {PipeEvent.StageCount}, {PipeEvent.MovesLeft} moves, {hours:F0} hours left";
    }

    /// <summary>Begins an event run that starts with the current hour.</summary>
    static void Open(DebugPage page)
    {
        var now = World.Current.Clock.UtcNow;
        // The settings hold a day and month but no year, so the date has to lie in FirstYear.
        // Steps of seven days keep the weekday, and from a later year they end in the last week of
        // December.
        var first = now;
        while (first.Year > FlowControlSettings.FirstYear)
            first = first.AddDays(-7);
        var remote = RemoteConfig.GetInstance();
        remote.Set("FlowControlSettings", RecordJson.Write(new FlowControlSettings
        {
            isActive = true, waitWeek = 1, startHour = now.Hour, initialDateDay = first.Day, initialDateMonth = first.Month
        }));
        // PipeMoves pays nothing below startLevel, so 1 lets testers earn moves from the first
        // level.
        remote.Set(MiniGameRemoteSettings.Setting, RecordJson.Write(new MiniGameRemoteSettings { isActive = true, startLevel = 1 }));
        PipeEvent.BeginAnew();
        page.ShowInMenu();
    }

    static void Try(DebugPage page, PipeLevelData level)
    {
        // This has to come before the scene loads, as PipeVisit.Begin otherwise opens the event's
        // current stage.
        PipeVisit.PrepareTrial(level, "Main");
        page.Panel.Close();
        World.Current.Scenes.Load(PipePage.SceneName);
    }
}
