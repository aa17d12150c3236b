using CoachHop.Engine;
using CoachHop.Game.EventsCompetitive;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.EventsProgression;

partial class WinStreak
{
    static Preferences Stored => World.Current.Preferences;
    static DynamicQuestSettings Settings => Assets.WinStreak;

    /// <summary>This week's streak runs.</summary>
    public static bool IsOn
    {
        get => Settings._isActive && Stored.GetInt("WinStreak_Active") > 0;
        private set => Stored.SetInt("WinStreak_Active", value ? 1 : -1);
    }

    /// <summary>Steps on the road. A level that is being played has taken one of them.</summary>
    public static int Count
    {
        get => Stored.GetInt("WinStreak_Count");
        private set => Stored.SetInt("WinStreak_Count", Math.Clamp(value, 0, Road));
    }

    /// <summary>Chests that the streak has reached. They stay reached when it falls.</summary>
    public static int Chests
    {
        get => Stored.GetInt("WinStreak_CheckPoint");
        private set => Stored.SetInt("WinStreak_CheckPoint", value);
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

    /// <summary>The player hasn't seen the newest chest yet.</summary>
    static bool HasNews
    {
        get => Stored.GetFlag("WinStreak_OpenPanel");
        set => Stored.SetFlag("WinStreak_OpenPanel", value);
    }
}
