using CoachHop.Engine;

namespace CoachHop.Game.Board;

/// <summary>A cell of the vehicle's floor in the scene.</summary>
public sealed class SeatArea : Component
{
    public SeatPanel Panel { get; internal set; } = null!;

    /// <summary>The cell's number on the board. Cell 0 is the front right corner.</summary>
    public int seatNumber;

    /// <summary>The luggage that fills the cell for the whole level, or null.</summary>
    internal Image? Luggage { get; set; }

    /// <summary>The seat on this cell, or null. A seat in the player's hand isn't on any cell.</summary>
    public Seat? activeSeat
    {
        get
        {
            var number = Panel.State.SeatAt(seatNumber);
            return number >= 0 ? Panel.Seats[number] : null;
        }
    }

    public bool closedSeat => IsIn(Panel.State.ClosedCells);
    public bool isBlocked => IsIn(Panel.State.BlockedCells);
    public bool obstacle => IsIn(Panel.State.ObstacleCells);

    /// <summary>Whether there is a coloured tile on the cell.</summary>
    public bool isColoredGrid => Panel.State.TileColor(seatNumber) >= 0;

    bool IsIn(ulong cells) => (cells >> seatNumber & 1) != 0;
}
