using CoachHop.Game.Board;
using CoachHop.Game.Pipes;
using CoachHop.Game.Play;

namespace CoachHop.Game.Events;

/// <summary>
/// Counts what missions ask for, in the frame in which it happens. A new event that does something countable calls
/// <see cref="AddMissionCount"/>, and says in <see cref="IsPossible"/> when its missions can be done.
/// </summary>
public static class MissionManager
{
    /// <summary>Credits all missions of this kind that are running, in every scene.</summary>
    public static void AddMissionCount(MissionID id, int count)
    {
        if (count <= 0)
            return;
        CaptainMission.Count(id, count);
        LeagueMissions.Count(id, count);
    }

    /// <summary>Lets missions of this kind stand at a count at least, where something else counts for them.</summary>
    public static void Reach(MissionID id, int count) => CaptainMission.Reach(id, count);

    /// <summary>A level is won; its number is still the player's own.</summary>
    public static void Won(LevelDifficulty difficulty)
    {
        AddMissionCount(MissionID.Level, 1);
        if (GameManager.instance?.levelFirstTry == true)
            AddMissionCount(MissionID.LevelFirstTry, 1);
        // The harder kinds have the numbers of their difficulty.
        if (difficulty is LevelDifficulty.Hard or LevelDifficulty.VeryHard)
            AddMissionCount((MissionID)difficulty, 1);
        // A level of several vehicles has a difficulty like any other.
        if (StagedLevelControl.instance is { gameIdListSave.Count: > 1 })
            AddMissionCount(MissionID.StationRush, 1);
    }

    /// <summary>A vehicle is full, also one of several in a level.</summary>
    public static void Full(LevelDesign design)
    {
        var passengers = design.customerSiralistesi.Concat(design.secondDoor ? design.customerSiralistesi2 : []).ToList();
        AddMissionCount(MissionID.VoriDoreenger, passengers.Count);
        foreach (var color in passengers.CountBy(passenger => passenger.customerSiralistesi))
            if (color.Key is >= (int)SeatColorEnum.Blue and <= (int)SeatColorEnum.Orange)
                AddMissionCount(MissionID.BluePassenger + color.Key, color.Value);
        AddMissionCount(MissionID.UnlockSeat, design.seatData.Count(seat => seat.isLocked));
    }

    /// <summary>Whether a mission can be done now. That of another event has to wait for it.</summary>
    public static bool IsPossible(MissionID id) => id switch
    {
        MissionID.ReduveDivarBooster or MissionID.ReduveDivarGold or MissionID.ReduveDivarTickets
            or MissionID.RudaReduBooster or MissionID.RudaReduGold or MissionID.RudaReduTickets => DynamicQuest.IsOn,
        MissionID.BpKeyCollect or MissionID.BpBooster or MissionID.BpChest or MissionID.BpGold => BattlePass.IsOn,
        MissionID.TurbulenceWin => Turbulence.IsOn,
        MissionID.DriversClaimReward or MissionID.DriversCupCollect => DriversCup.IsOn,
        MissionID.RaceWin or MissionID.RaceClaimChest => Race.State is not (RaceState.None or RaceState.Waiting)
            || CanoeClash.State != CanoeState.None,
        MissionID.BuddyStreakCount or MissionID.BuddyClaimChest => WinStreak.IsOn,
        MissionID.FlowControlStage => PipeEvent.IsRunning,
        _ => true
    };
}
