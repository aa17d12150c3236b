using CoachHop.Board;
using CoachHop.Game.Board;
using CoachHop.Game.Pipes;
using CoachHop.Game.Play;

namespace CoachHop.Game.Events;

/// <summary>
/// Counts the player's progress in missions as soon as it happens. To add missions about a new event, call <see cref="AddMissionCount"/>
/// from the event, and say in <see cref="IsPossible"/> when the player can do such missions.
/// </summary>
public static class MissionManager
{
    /// <summary>Adds to the player's progress in all current missions of this kind. This works in the menu as well as in a level.</summary>
    public static void AddMissionCount(MissionID id, int count)
    {
        if (count <= 0)
            return;
        CaptainMission.AddProgress(id, count);
        LeagueMissions.AddProgress(id, count);
    }

    /// <summary>
    /// Raises the player's progress in the captain's missions of this kind to a number that another feature counts. Higher progress stays
    /// as it is.
    /// </summary>
    public static void RaiseProgress(MissionID id, int count) => CaptainMission.RaiseProgress(id, count);

    /// <summary>Counts a won level for the missions. Called before the number of the player's level goes up.</summary>
    public static void OnLevelWon(LevelDifficulty difficulty)
    {
        AddMissionCount(MissionID.Level, 1);
        if (GameManager.instance?.levelFirstTry == true)
            AddMissionCount(MissionID.LevelFirstTry, 1);
        // Missions about hard and very hard levels have the same enum values as these difficulties.
        if (difficulty is LevelDifficulty.Hard or LevelDifficulty.VeryHard)
            AddMissionCount((MissionID)difficulty, 1);
        // A level with several vehicles also counts for the missions about such levels.
        if (StagedLevelControl.instance is { gameIdListSave.Count: > 1 })
            AddMissionCount(MissionID.StationRush, 1);
    }

    /// <summary>
    /// Counts the passengers of a full vehicle for the missions, and the vehicle's seats that were locked at the start. In a level with
    /// several vehicles, this is called for each of them.
    /// </summary>
    public static void OnVehicleFull(LevelDesign design)
    {
        var passengers = design.customerSiralistesi.Concat(design.secondDoor ? design.customerSiralistesi2 : []).ToList();
        AddMissionCount(MissionID.VoriDoreenger, passengers.Count);
        foreach (var (color, count) in passengers.CountBy(passenger => passenger.customerSiralistesi))
            if (color is >= (int)SeatColorEnum.Blue and <= (int)SeatColorEnum.Orange)
                AddMissionCount(MissionID.BluePassenger + color, count);
        AddMissionCount(MissionID.UnlockSeat, design.seatData.Count(seat => seat.isLocked));
    }

    /// <summary>Whether a mission can be done now. Missions about another event have to wait until that event is running.</summary>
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
