using CoachHop.Engine;

namespace CoachHop.Game.Board;

/// <summary>A cell of the vehicle's floor in the scene.</summary>
public sealed class SeatArea : Component
{
    public SeatPanel Panel { get; internal set; } = null!;

    /// <summary>Its number on the board: 0 is the front right corner.</summary>
    public int seatNumber;

    /// <summary>What fills it for the whole level, if anything.</summary>
    internal Image? Luggage { get; set; }

    /// <summary>The seat that stands on it, if any.</summary>
    public Seat? activeSeat => Panel.State.SeatAt(seatNumber) is var seat and >= 0 ? Panel.Seats[seat] : null;

    public bool closedSeat => Is(Panel.State.Closed);
    public bool isBlocked => Is(Panel.State.Blocked);
    public bool obstacle => Is(Panel.State.Obstacles);

    /// <summary>A coloured tile lies on it.</summary>
    public bool isColoredGrid => Panel.State.TileColor(seatNumber) >= 0;

    bool Is(ulong cells) => (cells >> seatNumber & 1) != 0;
}
