using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Foundation;

/// <summary>What analytics events say of the game's state.</summary>
static class EventState
{
    public static Preferences Stored => World.Current.Preferences;

    /// <summary>The design in play.</summary>
    public static string LevelId => Text(LevelSchedule.DesignId);

    public static int StoredLevel => LevelManager.CurrentLevel;

    /// <summary>The level that the player sees. As soon as it is won, the stored one is the next.</summary>
    public static int SeenLevel => UIManager.instance?.currentLevel ?? StoredLevel;

    /// <summary>While the league runs, events count with the stored level, whatever the caller says.</summary>
    public static int LevelOf(int level) => ChampionsManager.IsStarted ? StoredLevel : level;

    public static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>Adds what nearly every event carries.</summary>
    public static Params AddLeague(this Params parameters) => ChampionsManager.IsStarted
        ? parameters.Set("EndGame_Active", 1.0).Set("EndGame_Number", (double)ChampionsManager.currentLeague)
        : parameters.Set("EndGame_Active", 0.0).Set("Buffer_Level", BufferMode);

    public static string BufferMode => LevelSchedule.IsWaiting ? "ACTIVE" : "NONE";
}
