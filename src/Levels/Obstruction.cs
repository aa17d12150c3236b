using System.Numerics;
using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>Estimates how much the movable seats are in the way of the waiting passengers.</summary>
public static class Obstruction
{
    /// <summary>
    /// The highest number of cells that is counted for one passenger. It's also used for a passenger who can't reach a place however the
    /// seats are moved.
    /// </summary>
    const int MaxBlockers = 6;

    /// <summary>
    /// Number of cells with movable seats that are in the way of the first passenger of each line, added up over all lines. 0 if nothing is
    /// in their way.
    /// </summary>
    public static int CountBlockers(BoardState board)
    {
        var blockers = 0;
        for (var door = 0; door < board.DoorCount; door++)
        {
            var head = board.FirstInLine(door);
            if (head >= 0)
                blockers += CountBlockers(board, board.DoorCell(door), board.ColorOf(head));
        }
        return blockers;
    }

    static int CountBlockers(BoardState board, int door, int color)
    {
        var vehicle = board.Vehicle;
        ulong movable = 0, goals = 0;
        var barred = board.BlockedCells | board.ClosedCells;
        for (var i = 0; i < board.SeatCount; i++)
        {
            ref readonly var seat = ref board.Seat(i);
            if (seat.CanBePickedUp)
                movable |= seat.Cells;
            if (seat.Color != color || seat.IsFull || seat.IceCount > 0 || (seat.Cells & barred) != 0)
                continue;
            for (var places = seat.Cells; places != 0; places &= places - 1)
                goals |= vehicle.Entrances(seat.Shape, seat.Facing, BitOperations.TrailingZeroCount(places));
        }
        if (goals == 0)
            return MaxBlockers;

        var slides = vehicle.Slides(SeatShape.Single, 0);
        var free = board.FreeCells;
        var area = Vehicle.Bit(door);
        var blockers = 0;
        if ((free & area) == 0)
            blockers++;
        for (; blockers < MaxBlockers; blockers++)
        {
            area = vehicle.Flood(area, free, slides);
            if ((area & goals) != 0)
                return blockers;
            var grown = area | (vehicle.Neighbours(area, slides) & movable);
            if (grown == area)
                return MaxBlockers;
            area = grown;
        }
        return blockers;
    }
}
