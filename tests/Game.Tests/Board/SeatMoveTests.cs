/*
 * Plays random boards to check what must hold when seats are dropped or dragged. One test calls
 * PickUp and Drop directly and compares the seat before and after, and another compares
 * fingerprints of small fixed boards. The drag tests go through Boards, which builds a board,
 * picks up one seat and hands both the board and the random generator to the test's callback.
 * There, SeatDrag.Follow moves a position frame by frame towards a finger, and the result is
 * compared with the cells from FindReachableCells. Sets of cells are bit masks with one bit per
 * cell, so they are combined and compared with bit operations.
 */
using System.Numerics;
using CoachHop.Board;

namespace CoachHop.Game.Tests.Board;

public class SeatMoveTests
{
    /// <summary>
    /// Moves seats of all shapes and facings at random. Each seat must cover exactly its own cells, a refused drop must change nothing, and
    /// passengers must keep their places.
    /// </summary>
    [Fact]
    public void Seats_keep_their_shape_and_their_passengers_when_they_are_moved()
    {
        // The fixed seed makes a failure repeatable. The count at the end also depends on it, so a
        // changed draw inside the loop changes which seats are seen.
        var random = new Random(4);
        var seen = new HashSet<(SeatShape, int)>();
        for (var round = 0; round < 200; round++)
        {
            var vehicle = Vehicles.Shipped[random.Next(20)];
            var board = new BoardState(vehicle, TestBoard.Random(vehicle, random, 25));
            for (var move = 0; move < 30; move++)
            {
                // Waits until passengers stand still, so that between the two snapshots only the
                // move itself can change anything.
                board.Settle();
                var index = random.Next(board.SeatCount);
                var before = board.Seat(index);
                var fingerprint = board.Fingerprint();
                // The upper bound of Next is exclusive, so the anchor runs from -1 to CellCount,
                // one step off the floor at either end.
                var anchor = random.Next(-1, vehicle.CellCount + 1);
                board.PickUp(index);
                Assert.Equal(0UL, board.CellsUnderSeats & before.Cells);
                var dropped = board.Drop(anchor);
                var after = board.Seat(index);

                // The fingerprint dates from before PickUp, so a refused drop must also undo the
                // picking up.
                if (!dropped)
                    Assert.Equal(fingerprint, board.Fingerprint());
                else
                {
                    Assert.Equal(vehicle.Footprint(before.Shape, before.Facing, anchor), after.Cells);
                    Assert.Equal(0UL, after.Cells & (board.ClosedCells | board.BlockedCells | board.ObstacleCells));
                    seen.Add((before.Shape, before.Facing));
                }
                // Compares four places whatever the shape, so a smaller seat must not gain sitters
                // in places that it lacks either.
                for (var place = 0; place < 4; place++)
                    Assert.Equal((before.IsTaken(place), before.Sitters[place]), (after.IsTaken(place), after.Sitters[place]));
                // The sum equals the number of bits in the common mask only if no two seats
                // overlap. Two double seats that share a cell would give 4 here but only 3 bits
                // there.
                var cells = Enumerable.Range(0, board.SeatCount).Sum(seat => BitOperations.PopCount(board.Seat(seat).Cells));
                Assert.Equal(cells, BitOperations.PopCount(board.CellsUnderSeats));
            }
        }
        // Five shapes in four facings make 20. A kind of seat counts only once a drop of it has
        // succeeded.
        Assert.Equal(20, seen.Count);
    }

    [Fact]
    public void Boards_have_different_fingerprints_unless_only_equal_seats_are_swapped()
    {
        var prints = new Dictionary<ulong, (int, int, int)>();
        for (var first = 0; first < 20; first++)
            for (var second = 0; second < 20; second++)
                for (var third = 0; third < 20; third++)
                {
                    if (first == second || first == third || second == third)
                        continue;
                    var print = TestBoard.Build("", $"{first} red", $"{second} red", $"{third} blue").Fingerprint();
                    // The two red seats are interchangeable, so their cells are sorted: red on 3
                    // and 1 with blue on 7 gives (1, 3, 7), just like red on 1 and 3.
                    var position = (Math.Min(first, second), Math.Max(first, second), third);
                    // A new fingerprint falls back to the position itself and passes. A known one
                    // must belong to the same position, so a collision fails here.
                    Assert.Equal(position, prints.GetValueOrDefault(print, position));
                    prints[print] = position;
                }
        // 190 pairs of red cells times 18 cells left for blue are 3420. The count would be higher
        // if swapping the red seats changed the fingerprint.
        Assert.Equal(20 * 19 / 2 * 18, prints.Count);
    }

    [Fact]
    public void A_seat_can_be_dragged_to_every_cell_that_the_rules_allow()
    {
        Boards(5, (board, _) =>
        {
            var vehicle = board.Vehicle;
            var reachable = board.FindReachableCells(board.HeldSeat);
            var start = (int)board.Seat(board.HeldSeat).AnchorCell;
            var shape = (board.Seat(board.HeldSeat).Shape, board.Seat(board.HeldSeat).Facing);
            var slides = vehicle.Slides(shape.Shape, shape.Facing);

            // Leads the finger through all cells that the seat can reach, back and forth. The finger is always a little beside the middle
            // of a cell.
            var position = vehicle.Centre(start);
            var visited = Vehicle.Bit(start);
            Visit(start);
            Assert.Equal(reachable, visited);

            // Searches depth first. The recursion shares position and visited with the test, so
            // the seat really travels the whole way.
            void Visit(int cell)
            {
                for (var side = Side.Front; side <= Side.Behind; side++)
                {
                    var next = vehicle.Neighbour(cell, side);
                    // Cells side by side differ by 1, and the lower one holds the bit for sliding
                    // between them: a move from 5 to 6 or back looks at bit 5. Steps to the front
                    // or behind need no such bit.
                    if (next < 0 || (reachable & ~visited & Vehicle.Bit(next)) == 0
                        || side is Side.Left or Side.Right && (slides & Vehicle.Bit(Math.Min(cell, next))) == 0)
                        continue;
                    // Marked before the recursion, as the neighbour would otherwise step back here
                    // without end.
                    visited |= Vehicle.Bit(next);
                    Drag(next);
                    Visit(next);
                    // Brings the seat back, because the next side is tried from this cell.
                    Drag(cell);
                }
            }

            void Drag(int cell)
            {
                // Gives the seat one second to arrive.
                for (var frame = 0; frame < 60; frame++)
                    position = SeatDrag.Follow(board, position, vehicle.Centre(cell) + new Vector2(0.2f, -0.15f), 1 / 60f);
                Assert.Equal(cell, vehicle.CellAt(position));
            }
        });
    }

    [Fact]
    public void A_seat_cannot_be_dragged_to_a_forbidden_cell_however_wildly_the_finger_moves()
    {
        Boards(6, (board, random) =>
        {
            var vehicle = board.Vehicle;
            var reachable = board.FindReachableCells(board.HeldSeat);
            var position = vehicle.Centre(board.Seat(board.HeldSeat).AnchorCell);
            var target = position;
            for (var frame = 0; frame < 600; frame++)
            {
                // Picks a new target every tenth frame, up to 7 units from the origin on each
                // axis, and so often off the floor or behind other seats.
                if (frame % 10 == 0)
                    target = new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 14;
                // Mixes long and short frames, so that the limits must hold at an uneven frame
                // rate too.
                position = SeatDrag.Follow(board, position, target, 1 / (random.Next(2) == 0 ? 30f : 144f));
                Assert.True((reachable >> vehicle.CellAt(position) & 1) != 0, $"{vehicle.Kind}: slipped to {vehicle.CellAt(position)}");
                // Checks the seat's whole area, since its anchor can be in a permitted cell while
                // another part overlaps a neighbour. The cells it was lifted from count as free.
                Assert.Equal(0UL, CellsUnder(position, board) & ~(board.FreeCells | board.Seat(board.HeldSeat).Cells));
            }
        });
    }

    /// <summary>Returns the cells that a dragged seat covers. A narrow strip along the seat's edges doesn't count.</summary>
    static ulong CellsUnder(Vector2 anchor, BoardState board)
    {
        // The corners are drawn in by 0.051. A seat 0.05 off the middle therefore still counts
        // only its own cells, but at 0.06 it counts the neighbour too.
        const float half = Vehicle.Pitch / 2 - 0.051f;
        var seat = board.Seat(board.HeldSeat);
        var cells = 0UL;
        for (var place = 0; place < seat.Shape.CellCount(); place++)
            foreach (var corner in new Vector2[] { new(half, half), new(half, -half), new(-half, half), new(-half, -half) })
            {
                // Offsets count columns and rows against the direction of the axes, hence the
                // subtraction.
                var (column, row) = seat.Shape.PlaceOffset(seat.Facing, place);
                cells |= Vehicle.Bit(board.Vehicle.CellAt(anchor - new Vector2(column, row) * Vehicle.Pitch + corner));
            }
        return cells;
    }

    [Fact]
    public void A_dragged_seat_comes_to_rest_when_the_finger_stops_moving()
    {
        var moving = 0;
        Boards(7, (board, random) =>
        {
            var position = board.Vehicle.Centre(board.Seat(board.HeldSeat).AnchorCell);
            for (var round = 0; round < 10; round++)
            {
                var target = new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 10;
                // Holds the finger still for 2.5 seconds. The position carries over, so each round
                // starts where the last one ended.
                for (var frame = 0; frame < 150; frame++)
                    position = SeatDrag.Follow(board, position, target, 1 / 60f);
                // Tries one more frame without keeping its result. A seat at rest would hardly
                // move in it.
                if (Vector2.Distance(position, SeatDrag.Follow(board, position, target, 1 / 60f)) > 0.01f)
                    moving++;
            }
        });
        Assert.Equal(0, moving);
    }

    /// <summary>The finger is faster than the seat, and also goes around corners.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(6)]
    public void A_quick_flick_nearly_always_takes_a_seat_as_far_as_the_finger_went(int frames)
    {
        var (flicks, missed) = (0, 0);
        Boards(8, (board, random) =>
        {
            var vehicle = board.Vehicle;
            var aims = Enumerable.Range(0, vehicle.CellCount)
                .Where(cell => (board.FindReachableCells(board.HeldSeat) >> cell & 1) != 0).ToList();
            var aim = aims[random.Next(aims.Count)];
            var path = board.FindDragPath(board.HeldSeat, aim);
            // Keeps flicks of two to five steps, as the path includes the start cell. Other boards
            // are skipped and don't count as flicks.
            if (path.Count is < 3 or > 6)
                return;
            var position = vehicle.Centre(path[0]);
            var finger = Vector2.Zero;
            for (var frame = 1; frame <= frames; frame++)
            {
                // Spreads the path evenly over the frames. With 5 cells and 3 frames, the first
                // frame gives 1.33, a third of the way from path[1] to path[2].
                var at = (path.Count - 1) * frame / (float)frames;
                // The last frame gives Count - 1, which has no following cell. The limit makes it
                // the end of the last stretch instead.
                var next = Math.Min((int)at, path.Count - 2);
                finger = Vector2.Lerp(vehicle.Centre(path[next]), vehicle.Centre(path[next + 1]), at - next);
                position = SeatDrag.Follow(board, position, finger, 1 / 60f);
            }
            flicks++;
            if (vehicle.CellAt(SeatDrag.FindRestingPoint(board, position, finger)) != aim)
                missed++;
        });
        // Integer division allows one miss in 25 flicks, so 120 flicks may have 4 misses and fewer
        // than 25 none.
        Assert.InRange(missed, 0, flicks / 25);
    }

    /// <summary>
    /// The callback draws from the same generator as the boards, so a change to its draws also
    /// changes the later boards.
    /// </summary>
    static void Boards(int seed, Action<BoardState, Random> check)
    {
        var random = new Random(seed);
        for (var round = 0; round < 200; round++)
        {
            var vehicle = Vehicles.Shipped[random.Next(20)];
            var board = new BoardState(vehicle, TestBoard.Random(vehicle, random, 22));
            board.PickUp(random.Next(board.SeatCount));
            check(board, random);
        }
    }
}
