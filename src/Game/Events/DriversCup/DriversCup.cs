using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>A contest in which won levels bring cups.</summary>
public static class DriversCup
{
    static Preferences Stored => World.Current.Preferences;

    public static bool IsOn => Assets.DriversCup.isActive && Stored.GetFlag("Cup_Event_Started") && !Stored.GetFlag("Cup_Event_Finished");

    /// <summary>Notes the cups of this win, not their sum.</summary>
    public static void Won(LevelDifficulty difficulty)
    {
        if (!IsOn)
            return;
        var cups = difficulty.Pick(normal: 1, hard: 3, veryHard: 5, staged: 5);
        Stored.SetInt("cup_event_cupCount", cups);
        MissionManager.AddMissionCount(MissionID.DriversCupCollect, cups);
    }
}
