using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>Raised when the first vehicle of a level has been built, and when each later one begins to drive up.</summary>
/// <param name="LevelIndex">The player's level, counted from 1.</param>
/// <param name="LevelID">The ID of the vehicle's design.</param>
public readonly record struct LevelLoaded(int LevelIndex, int LevelID) : IEvent;

public readonly record struct LevelFinished(int LevelIndex, int LevelID, bool IsWin) : IEvent;

/// <summary>Raised when the player continues a level after the time has run out.</summary>
public readonly record struct LevelFailKeepPlaying : IEvent;

public readonly record struct GameTogglePause(bool IsPause) : IEvent;

/// <summary>Raised when a passenger has reached a seat and is about to sit down.</summary>
public readonly record struct CustomerSit(Seat Seat, Customer Customer, bool IsJumpBooster) : IEvent;

/// <summary>Raised when a passenger leaves the line to walk to a seat.</summary>
public readonly record struct CustomerEnteredBus(Customer Customer, Seat TargetSeat) : IEvent;

/// <summary>Raised when the player has put a seat on new cells.</summary>
/// <param name="CustomerSitSeatAreas">The cells on which waiting passengers can now sit down one after another.</param>
public readonly record struct SeatMove(Seat Seat, SeatArea MovedSeatArea, List<SeatArea> CustomerSitSeatAreas) : IEvent
{
    public int TotalCustomerSitCount { get; } = CustomerSitSeatAreas.Count;
}

/// <summary>Raised when the player is about to pick up a seat.</summary>
public readonly record struct SeatSelect(Seat Seat) : IEvent;

/// <summary>Raised after a move if every passenger who still waits now has a way to a seat.</summary>
public readonly record struct AllCustomersWillSit : IEvent;

/// <summary>Raised to fill the meter of the rocket booster completely, so that a rocket flies.</summary>
public readonly record struct UseForceRocketBooster : IEvent;

/// <summary>Raised before most changes of scene, for example from the menu into a level.</summary>
public readonly record struct ReturnPoolObjects : IEvent;
