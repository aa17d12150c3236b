using System.Numerics;

namespace CoachHop.Board;

// Finds the ways that passengers walk. They needn't be the shortest, but the same board always gives the same ones.
partial class BoardState
{
    /// <summary>
    /// Finds the way from a door to a seat's cell. The search always continues from the cell whose distances to the door and to the seat
    /// have the smallest sum. If several have the same sum, the one found first is next. Each cell remembers the last neighbour that led to
    /// it.
    /// </summary>
    /// <param name="path">Receives the cells of the way, beginning inside the door. Needs room for 64.</param>
    /// <returns>The number of cells, or 0 when there is no way.</returns>
    public int FindPath(int door, int target, Span<byte> path)
    {
        var start = lines[door].Cell;
        path[0] = start;
        if (start == target)
            return 1;
        if ((CellsUnderSeats >> start & 1) != 0)
            return 0;
        ref readonly var seat = ref seats[SeatAt(target)];
        if (UsesOldPathFinding)
            return FindOldPath(start, target, seat, path);

        var free = FreeCells;
        var entrances = Vehicle.Entrances(seat.Shape, seat.Facing, target);
        Span<byte> cameFrom = stackalloc byte[64];
        var found = new Queues(stackalloc byte[3 * 64]);
        found.Add(start, Vehicle.Distance(start, target));
        var seen = Vehicle.Bit(start);
        var done = 0UL;
        while (found.TryTake(out var cell))
        {
            done |= Vehicle.Bit(cell);
            foreach (var next in Vehicle.ReachableNeighbours(cell))
            {
                if (next == target && (entrances >> cell & 1) != 0)
                {
                    cameFrom[target] = (byte)cell;
                    return Trace(cameFrom, start, target, path);
                }
                if (next < 0 || (free & ~done & Vehicle.Bit(next)) == 0)
                    continue;
                cameFrom[next] = (byte)cell;
                if ((seen >> next & 1) == 0)
                    found.Add(next, Vehicle.Distance(start, next) + Vehicle.Distance(next, target));
                seen |= Vehicle.Bit(next);
            }
        }
        return 0;
    }

    bool HasPath(int door, int target) => FindPath(door, target, stackalloc byte[64]) > 0;

    static int Trace(ReadOnlySpan<byte> cameFrom, int start, int target, Span<byte> path)
    {
        var length = 0;
        for (var cell = target; cell != start; cell = cameFrom[cell])
            path[length++] = (byte)cell;
        path[length++] = (byte)start;
        path[..length].Reverse();
        return length;
    }

    /// <summary>
    /// Finds a way with the older search. It starts at the seat, tries the sides of each cell in a fixed order, and takes the first way
    /// that leads to the door.
    /// </summary>
    int FindOldPath(int start, int target, in BoardSeat seat, Span<byte> path)
    {
        var length = 0;
        var untried = FreeCells;
        if (!SearchToDoor(target, start, seat.Facing, seat.Shape == SeatShape.Four, ref untried, path, ref length))
            return 0;
        path[..length].Reverse();
        return length;
    }

    bool SearchToDoor(int cell, int door, int facing, bool canCrossBackrest, ref ulong untried, Span<byte> path, ref int length)
    {
        path[length++] = (byte)cell;
        untried &= ~Vehicle.Bit(cell);
        if (cell == door)
            return true;
        var backrestSide = Sides.BackrestSide(facing);
        for (var side = Side.Front; side <= Side.Behind; side++)
            if (side != backrestSide && TrySide(side, ref untried, path, ref length))
                return true;
        if (canCrossBackrest && TrySide(backrestSide, ref untried, path, ref length))
            return true;
        length--;
        return false;

        bool TrySide(Side side, ref ulong untried, Span<byte> path, ref int length)
        {
            var next = Vehicle.Neighbour(cell, side);
            return next >= 0 && (untried >> next & 1) != 0
                && SearchToDoor(next, door, facing, canCrossBackrest: true, ref untried, path, ref length);
        }
    }

    /// <summary>
    /// The cells that a path search still has to visit, with one queue for each distance. Within one search, the distances are either all
    /// odd or all even, so half the distance serves as the number of the queue.
    /// </summary>
    ref struct Queues(Span<byte> memory)
    {
        readonly Span<byte> first = memory[..64], last = memory[64..128], next = memory[128..];
        ulong filled;

        public void Add(int cell, int distance)
        {
            var queue = distance >> 1;
            if ((filled >> queue & 1) == 0)
                first[queue] = (byte)cell;
            else
                next[last[queue]] = (byte)cell;
            last[queue] = (byte)cell;
            filled |= 1UL << queue;
        }

        public bool TryTake(out int cell)
        {
            if (filled == 0)
            {
                cell = -1;
                return false;
            }
            var queue = BitOperations.TrailingZeroCount(filled);
            cell = first[queue];
            if (cell == last[queue])
                filled &= ~(1UL << queue);
            else
                first[queue] = next[cell];
            return true;
        }
    }
}
