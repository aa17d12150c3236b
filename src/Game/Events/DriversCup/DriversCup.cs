using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>A contest in which won levels bring cups.</summary>
public static class DriversCup
{
    static Preferences Stored => World.Current.Preferences;

    public static bool IsOn => Assets.DriversCup.isActive && Stored.GetFlag("Cup_Event_Started") && !Stored.GetFlag("Cup_Event_Finished");

    public static Contest MakeContest() => new()
    {
        Name = "cup", Title = "Drivers Cup", Source = "DriversCup",
        Ids = () => [Assets.DriversCup.tournament_first, Assets.DriversCup.tournament_second],
        IsOn = () => Assets.DriversCup.isActive && LevelManager.CurrentLevel >= Assets.DriversCup.startLevel,
        PrizeOf = place => Assets.DriversCupRewards.OfPlace(place, last: 10)
    };

    /// <summary>Notes the cups of this win, not their sum.</summary>
    public static void Won(LevelDifficulty difficulty)
    {
        if (!IsOn)
            return;
        var cups = difficulty.Pick(normal: 1, hard: 3, veryHard: 5, staged: 5);
        Stored.SetInt("cup_event_cupCount", cups);
        Contests.Cup.Add(cups);
        MissionManager.AddMissionCount(MissionID.DriversCupCollect, cups);
    }
}
