using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>One vehicle of a level stands ready.</summary>
/// <param name="LevelIndex">The player's level counter.</param>
/// <param name="LevelID">The design that was built.</param>
public readonly record struct LevelLoaded(int LevelIndex, int LevelID) : IEvent;

public readonly record struct LevelFinished(int LevelIndex, int LevelID, bool IsWin) : IEvent;

/// <summary>A lost level goes on: the player paid for more time.</summary>
public readonly record struct LevelFailKeepPlaying : IEvent;

public readonly record struct GameTogglePause(bool IsPause) : IEvent;

/// <summary>A passenger arrives at the seat, before it is placed there.</summary>
public readonly record struct CustomerSit(Seat Seat, Customer Customer, bool IsJumpBooster) : IEvent;

/// <summary>A passenger sets off to its seat on foot.</summary>
public readonly record struct CustomerEnteredBus(Customer Customer, Seat TargetSeat) : IEvent;

/// <summary>The player has put a seat on new cells.</summary>
/// <param name="CustomerSitSeatAreas">The cells that the waiting passengers would now take.</param>
public readonly record struct SeatMove(Seat Seat, SeatArea MovedSeatArea, List<SeatArea> CustomerSitSeatAreas) : IEvent
{
    public int TotalCustomerSitCount { get; } = CustomerSitSeatAreas.Count;
}

/// <summary>The player has picked a seat up.</summary>
public readonly record struct SeatSelect(Seat Seat) : IEvent;

/// <summary>Every passenger who still waits has a way to a seat.</summary>
public readonly record struct AllCustomersWillSit : IEvent;

/// <summary>The next rocket flies at once, however full its meter is.</summary>
public readonly record struct UseForceRocketBooster : IEvent;

/// <summary>Another scene is about to be loaded.</summary>
public readonly record struct ReturnPoolObjects : IEvent;
