using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

partial class WinStreak
{
    /// <summary>A digit for each chest. The first one belongs to none.</summary>
    const string NoneOpen = "00000000000";

    static Preferences Stored => World.Current.Preferences;
    static DynamicQuestSettings Settings => Assets.WinStreak;
    static DateTime Now => World.Current.Clock.Now;

    /// <summary>This week's streak runs.</summary>
    public static bool IsOn
    {
        get => Settings._isActive && Stored.GetInt("WinStreak_Active") > 0;
        private set => Stored.SetInt("WinStreak_Active", value ? 1 : -1);
    }

    /// <summary>Wins in a row. A level that is being played has taken one of them.</summary>
    public static int Count
    {
        get => Stored.GetInt("WinStreak_Count");
        internal set => Stored.SetInt("WinStreak_Count", Math.Clamp(value, 0, Steps));
    }

    /// <summary>Wins with which the player has last seen the road.</summary>
    internal static int Seen
    {
        get => Stored.GetInt("WinStreak_Last");
        set => Stored.SetInt("WinStreak_Last", value);
    }

    /// <summary>Chests that the streak has reached. They stay reached when it falls.</summary>
    public static int Chests
    {
        get => Stored.GetInt("WinStreak_CheckPoint");
        internal set => Stored.SetInt("WinStreak_CheckPoint", value);
    }

    /// <summary>The player hasn't seen the newest chest yet.</summary>
    public static bool HasNews
    {
        get => Stored.GetFlag("WinStreak_OpenPanel");
        private set => Stored.SetFlag("WinStreak_OpenPanel", value);
    }

    /// <summary>Which chests are open.</summary>
    static string Opened
    {
        get => Stored.GetString("WinStreak_ButtonClaimed") is { Length: > Steps / Leg } digits ? digits : NoneOpen;
        set => Stored.SetString("WinStreak_ButtonClaimed", value);
    }

    /// <summary>The start of the week to which the streak belongs.</summary>
    static DateTime Begun
    {
        get => Stored.GetDate("WinStreak_StartDateTime", DateTime.MinValue);
        set => Stored.SetDate("WinStreak_StartDateTime", value);
    }

    /// <summary>A level that counts has begun.</summary>
    static bool InLevel
    {
        get => Stored.GetFlag("WinStreak_LevelStarted");
        set => Stored.SetFlag("WinStreak_LevelStarted", value);
    }

    /// <summary>That level began at the foot of the road, where no step could be taken away.</summary>
    static bool IsFirst
    {
        get => Stored.GetFlag("WinStreak_FirstTime");
        set => Stored.SetFlag("WinStreak_FirstTime", value);
    }
}
