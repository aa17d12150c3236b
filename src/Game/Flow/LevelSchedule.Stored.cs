using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

partial class LevelSchedule
{
    /// <summary>The next row of the level table, counted from 1, or -1 if it hasn't been set.</summary>
    public static int Row
    {
        get => Stored.GetInt("NEW_LEVEL", -1);
        internal set => Stored.SetInt("NEW_LEVEL", value);
    }

    /// <summary>Whether the player waits for new levels, and plays replacements meanwhile.</summary>
    public static bool IsWaiting
    {
        get => Stored.GetFlag("buffer_level");
        internal set
        {
            if (value != IsWaiting)
                NextVehicle = -1;
            Stored.SetFlag("buffer_level", value);
        }
    }

    /// <summary>Number of ordinary levels that the player has won.</summary>
    internal static int PassedCount
    {
        get => Stored.GetInt("Normal_Level_Index");
        set => Stored.SetInt("Normal_Level_Index", value);
    }

    /// <summary>
    /// Whether the player has gone through the ordinary level table, and continues with the loop table, which is repeated after its end.
    /// </summary>
    internal static bool IsLooping
    {
        get => Stored.GetString("LOOP_ACTIVE") == "ACTIVE";
        set => Stored.SetString("LOOP_ACTIVE", value ? "ACTIVE" : "NONE");
    }

    /// <summary>
    /// Number of the next special vehicle, or -1 if none is known. It is forgotten when the player gets that vehicle. The same happens when
    /// the player begins or stops waiting for new levels, or enters or leaves the league, because other levels come next then.
    /// </summary>
    internal static int NextVehicle
    {
        get => Stored.GetInt("NextSpecialVehicle");
        set => Stored.SetInt("NextSpecialVehicle", value);
    }

    /// <summary>ID of the next level's design, or the index of a backup design if <see cref="IsBackup"/> is true.</summary>
    public static int DesignId
    {
        get => Stored.GetInt("GameLevelNumber");
        private set => Stored.SetInt("GameLevelNumber", value);
    }

    /// <summary>Seconds for the next level. When it begins, they are replaced by the time that the player really gets.</summary>
    public static int Seconds
    {
        get => Stored.GetInt("GameLevelTime");
        set => Stored.SetInt("GameLevelTime", value);
    }

    /// <summary>Whether the design of the next level is missing, and a backup design replaces it.</summary>
    public static bool IsBackup
    {
        get => Stored.GetFlag("BackDataActive");
        private set => Stored.SetFlag("BackDataActive", value);
    }

    static Preferences Stored => World.Current.Preferences;
}
