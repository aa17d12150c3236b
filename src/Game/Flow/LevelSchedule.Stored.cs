using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

partial class LevelSchedule
{
    /// <summary>The row of the level tables that is played next, counted from 1, or -1 while none has been found.</summary>
    public static int Row
    {
        get => Stored.GetInt("NEW_LEVEL", -1);
        internal set => Stored.SetInt("NEW_LEVEL", value);
    }

    /// <summary>The player has played all levels and waits for more.</summary>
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

    /// <summary>The ordinary levels that the player has won.</summary>
    internal static int Passed
    {
        get => Stored.GetInt("Normal_Level_Index");
        set => Stored.SetInt("Normal_Level_Index", value);
    }

    /// <summary>Levels come from the loop table, since the ordinary one has ended.</summary>
    internal static bool IsLooping
    {
        get => Stored.GetString("LOOP_ACTIVE") == "ACTIVE";
        set => Stored.SetString("LOOP_ACTIVE", value ? "ACTIVE" : "NONE");
    }

    /// <summary>The special vehicle that comes next, or -1 while none is known. Whoever turns to other levels doesn't meet it.</summary>
    internal static int NextVehicle
    {
        get => Stored.GetInt("NextSpecialVehicle");
        set => Stored.SetInt("NextSpecialVehicle", value);
    }

    /// <summary>The design of the next level. While it has none, the place of a backup design.</summary>
    public static int DesignId
    {
        get => Stored.GetInt("GameLevelNumber");
        private set => Stored.SetInt("GameLevelNumber", value);
    }

    /// <summary>The time for the next level. The level itself notes what this player really gets.</summary>
    public static int Seconds
    {
        get => Stored.GetInt("GameLevelTime");
        set => Stored.SetInt("GameLevelTime", value);
    }

    /// <summary>A backup design takes the place of one that is missing.</summary>
    public static bool IsBackup
    {
        get => Stored.GetFlag("BackDataActive");
        private set => Stored.SetFlag("BackDataActive", value);
    }

    static Preferences Stored => World.Current.Preferences;
}
