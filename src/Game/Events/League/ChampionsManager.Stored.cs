using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

partial class ChampionsManager
{
    static Preferences Stored => World.Current.Preferences;
    static EndGameSettings Settings => RemoteConfig.GetInstance().GetRecord<EndGameSettings>("EndGame_Settings");

    /// <summary>
    /// The current time in the time zone UTC-4. The Champions League follows it, so seasons begin and end at the same moment everywhere.
    /// </summary>
    static DateTime Now => World.Current.Clock.UtcNow.AddHours(-4);

    /// <summary>Whether the Champions League is switched on.</summary>
    public static bool IsActive => Settings.isActive;

    /// <summary>Whether the player must update the game to open the league.</summary>
    public static bool NeedsUpdate => RemoteConfig.GetInstance().GetBool("endgame_force_update", false);

    /// <summary>Whether the player is in the Champions League. False while the league is switched off.</summary>
    public static bool IsStarted => HasEntered && IsActive;

    /// <summary>Whether the player has entered the league and not left it yet, even if it has been switched off since.</summary>
    static bool HasEntered
    {
        get => Stored.GetFlag("endgame_active");
        set
        {
            if (value != HasEntered)
                LevelSchedule.NextVehicle = -1;
            Stored.SetFlag("endgame_active", value);
        }
    }

    /// <summary>
    /// The number of the current Champions League. The portrait frame that the player can win in the league has the same number.
    /// </summary>
    public static int currentLeague
    {
        get => Stored.GetInt("endgame_league_counter", 1);
        private set => Stored.SetInt("endgame_league_counter", value);
    }

    /// <summary>The player's level within the league, from 1.</summary>
    public static int CurrentLevel
    {
        get => Stored.GetInt("EndGame_LEVEL", 1);
        internal set => Stored.SetInt("EndGame_LEVEL", value);
    }

    /// <summary>How many ordinary levels there were when the player last entered the league.</summary>
    static int LevelDataCount
    {
        get => Stored.GetInt("endgame_start_leveldata_count");
        set => Stored.SetInt("endgame_start_leveldata_count", value);
    }

    /// <summary>The end of the player's league season, in the time zone UTC-4.</summary>
    static DateTime initialEndDate
    {
        get => Stored.GetDate("endgame_end_date", NextEnd);
        set => Stored.SetDate("endgame_end_date", value);
    }

    sealed class EndGameSettings
    {
        public bool isActive = true;
        public int endgame_number = 10;
    }
}
