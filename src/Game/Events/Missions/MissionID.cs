namespace CoachHop.Game.Events;

/// <summary>
/// The things that missions count. Numbers and names must stay as they are: the mission tables use the numbers, and the player's stored
/// progress uses the names.
/// </summary>
public enum MissionID
{
    Level = 0,
    HardLevel = 1,
    VeryHardLevel = 2,
    StationRush = 3,
    LevelFirstTry = 4,
    LevelCompleteGold = 5,

    /// <summary>Passengers of any colour.</summary>
    VoriDoreenger = 6,

    BluePassenger = 7,
    GreenPassenger = 8,
    YellowPassenger = 9,
    RedPassenger = 10,
    PinkPassenger = 11,
    PurplePassenger = 12,
    OrangePassenger = 13,

    // Boosters, coins and tickets that the player gets in the dynamic quest.
    ReduveDivarBooster = 14,
    ReduveDivarGold = 15,
    ReduveDivarTickets = 16,

    BpKeyCollect = 17,
    BpBooster = 18,
    BpChest = 19,
    BpGold = 20,
    TurbulenceWin = 21,
    DriversClaimReward = 22,
    DriversCupCollect = 23,
    RaceWin = 24,
    RaceClaimChest = 25,
    BuddyStreakCount = 26,
    BuddyClaimChest = 27,
    UnlockSeat = 28,

    // Not counted: missions about either version of the dynamic quest use the numbers 14 to 16.
    RudaReduBooster = 29,
    RudaReduGold = 30,
    RudaReduTickets = 31,

    FlowControlStage = 32
}
