using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

partial class WinStreak
{
    /// <summary>A digit for each chest: 1 if it's open, otherwise 0. The first digit isn't used, as chests are numbered from 1.</summary>
    const string NoneOpen = "00000000000";

    static Preferences Stored => World.Current.Preferences;
    static DynamicQuestSettings Settings => Assets.WinStreak;
    static DateTime Now => World.Current.Clock.Now;

    /// <summary>Whether this week's streak is running.</summary>
    public static bool IsOn
    {
        get => Settings._isActive && Stored.GetInt("WinStreak_Active") > 0;
        private set => Stored.SetInt("WinStreak_Active", value ? 1 : -1);
    }

    /// <summary>
    /// The player's step on the road. A win leads one step up, and a lost level back to the last chest. While a level is being played, the
    /// step can be one lower, as <see cref="OnFirstMove"/> explains.
    /// </summary>
    public static int Step
    {
        get => Stored.GetInt("WinStreak_Count");
        internal set => Stored.SetInt("WinStreak_Count", Math.Clamp(value, 0, StepCount));
    }

    internal static int SeenStep
    {
        get => Stored.GetInt("WinStreak_Last");
        set => Stored.SetInt("WinStreak_Last", value);
    }

    /// <summary>Chests that the streak has reached. A lost level doesn't take them away.</summary>
    public static int ChestsReached
    {
        get => Stored.GetInt("WinStreak_CheckPoint");
        internal set => Stored.SetInt("WinStreak_CheckPoint", value);
    }

    /// <summary>Whether the streak has reached a chest since the player last saw the road.</summary>
    public static bool HasNewChest
    {
        get => Stored.GetFlag("WinStreak_OpenPanel");
        private set => Stored.SetFlag("WinStreak_OpenPanel", value);
    }

    /// <summary>Which chests are open: a digit for each chest, as in <see cref="NoneOpen"/>.</summary>
    static string OpenedChests
    {
        get => Stored.GetString("WinStreak_ButtonClaimed") is { Length: > StepCount / StepsPerChest } digits ? digits : NoneOpen;
        set => Stored.SetString("WinStreak_ButtonClaimed", value);
    }

    /// <summary>The start of the week to which the streak belongs.</summary>
    static DateTime RunStart
    {
        get => Stored.GetDate("WinStreak_StartDateTime", DateTime.MinValue);
        set => Stored.SetDate("WinStreak_StartDateTime", value);
    }

    /// <summary>Whether a level that counts for the streak has begun and isn't over.</summary>
    static bool IsInLevel
    {
        get => Stored.GetFlag("WinStreak_LevelStarted");
        set => Stored.SetFlag("WinStreak_LevelStarted", value);
    }

    /// <summary>Whether the latest level began at the foot of the road, where the player had no step to lose.</summary>
    static bool BeganAtFoot
    {
        get => Stored.GetFlag("WinStreak_FirstTime");
        set => Stored.SetFlag("WinStreak_FirstTime", value);
    }
}
