using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Foundation;

/// <summary>Facts about the state of the game that are reported with events.</summary>
static class EventState
{
    public static Preferences Stored => World.Current.Preferences;

    /// <summary>The id of the current level's design.</summary>
    public static string LevelId => Text(LevelSchedule.DesignId);

    public static int StoredLevel => LevelManager.CurrentLevel;

    /// <summary>The number of the level that is open. After a win, <see cref="StoredLevel"/> is already the next one.</summary>
    public static int ShownLevel => UIManager.instance?.currentLevel ?? StoredLevel;

    /// <summary>
    /// The number of the level to report with an event. Normally this is the given number, but during the Champions League it is the
    /// player's stored level.
    /// </summary>
    public static int ReportedLevel(int level) => ChampionsManager.IsStarted ? StoredLevel : level;

    public static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Adds the number of the current Champions League to a report. If none is running, adds whether the player is waiting for new levels.
    /// </summary>
    public static Params AddLeague(this Params parameters) => ChampionsManager.IsStarted
        ? parameters.Set("EndGame_Active", 1.0).Set("EndGame_Number", (double)ChampionsManager.currentLeague)
        : parameters.Set("EndGame_Active", 0.0).Set("Buffer_Level", BufferMode);

    public static string BufferMode => LevelSchedule.IsWaiting ? "ACTIVE" : "NONE";
}
