/*
 * Tests how passengers board: when they set off, how long a walk takes, what a walk blocks, and
 * that the outcome depends neither on the frame rate nor on copying. The tests build a board from
 * short texts or random designs, change it with Move or PickUp, and let time pass with Advance or,
 * until nothing more happens, with Settle. Take hands over the events recorded since the last
 * call, so what a test sees depends on where it calls Take.
 */
using CoachHop.Board;

namespace CoachHop.Game.Tests.Board;

public class BoardingTests
{
    [Fact]
    public void A_whole_line_of_passengers_can_board_after_one_move()
    {
        // The blue seat in cell 0 blocks the door, so the first Settle yields no events. The
        // double seat and the four-seat piece have 2 + 4 = 6 places for the six passengers.
        var board = TestBoard.Build("red red red red red red", "0 blue", "6 red double", "10 red four");
        board.Settle();
        Assert.Empty(board.Take());

        Assert.True(board.Move(0, 19));
        board.Settle();
        var events = board.Take();
        var gone = events.Where(happened => happened.Kind == BoardEventKind.SetOff).ToList();
        Assert.Equal(6, gone.Select(happened => happened.Cell).Distinct().Count());
        Assert.All(gone.Zip(gone.Skip(1)), pair => Assert.Equal(0.2, pair.Second.Time - pair.First.Time, 6));
        Assert.True(events.First(happened => happened.Kind == BoardEventKind.SatDown).Time > gone[1].Time, "several walk at once");
        Assert.Equal(6, board.SeatedCount);
    }

    [Fact]
    public void A_seat_cannot_be_picked_up_while_a_passenger_walks_to_it()
    {
        var board = TestBoard.Build("red", "10 red double");
        // Advancing by zero lets the passenger set off without any time passing, so the walk is
        // still under way in the next two checks.
        board.Advance(0);
        Assert.False(board.Seat(0).CanBePickedUp);
        Assert.Throws<InvalidOperationException>(() => board.PickUp(0));
        board.Settle();
        Assert.True(board.Seat(0).CanBePickedUp);
    }

    [Fact]
    public void A_walk_takes_time_according_to_its_length_and_ends_with_a_jump()
    {
        var board = TestBoard.Build("red", "17 red");
        board.Settle();
        var events = board.Take();
        Assert.Equal([BoardEventKind.SetOff, BoardEventKind.SatDown, BoardEventKind.Landed, BoardEventKind.Won],
            events.Select(happened => happened.Kind));
        // The way from cell 0 to cell 17 has five steps, four rows back and one to the side, which
        // gives (2 + 6 - 1) / 8 = 0.875 seconds. SatDown comes at the end of the walk, before the
        // jump, and Landed follows 0.43 seconds later.
        Assert.Equal((2 + 5 * 1.2 - 1) / 8, events[1].Time, 6);
        Assert.Equal(0.43, events[2].Time - events[1].Time, 6);
    }

    /// <summary>
    /// Makes the same moves on three copies of a board. The first copy jumps from one change to the next, and the others advance at 30 and
    /// 144 frames per second.
    /// </summary>
    [Fact]
    public void The_frame_rate_does_not_change_what_happens_on_a_board()
    {
        var random = new Random(3);
        for (var round = 0; round < 200; round++)
        {
            var vehicle = Vehicles.Shipped[random.Next(20)];
            var design = TestBoard.Random(vehicle, random, 30);
            // Where is lazy, so the filter and the loop body draw from the same generator in turn.
            // Adding or moving a draw changes the boards that follow from the seed.
            foreach (var seat in design.seatData.Where(_ => random.Next(3) == 0))
            {
                seat.isLocked = random.Next(2) == 0;
                seat.vanish = random.Next(2) == 0;
                seat.split = true;
            }
            BoardState[] boards = [.. Enumerable.Range(0, 3).Select(_ => new BoardState(vehicle, design) { Events = new() })];
            for (var move = 0; move < 8; move++)
            {
                boards[0].Settle();
                Assert.False(boards[0].CanAnybodyGo(), "nobody stands still who has a way");
                while (!boards[1].IsAtRest)
                    boards[1].Advance(1 / 30.0);
                while (!boards[2].IsAtRest)
                    boards[2].Advance(1 / 144.0);
                Assert.Single(boards.Select(board => board.Fingerprint()).Distinct());
                Assert.Single(boards.Select(board => string.Join(' ', board.Take().Select(e => (e.Kind, e.Passenger, e.Cell)))).Distinct());

                var movable = Enumerable.Range(0, boards[0].SeatCount).Where(seat => boards[0].Seat(seat).CanBePickedUp).ToArray();
                if (movable.Length == 0)
                    break;
                // The three boards get the same seat and cell, since separate draws would make
                // them differ. The cell is drawn without regard to whether the seat fits there, so
                // refused moves are compared too.
                var picked = movable[random.Next(movable.Length)];
                var anchor = random.Next(vehicle.CellCount);
                foreach (var board in boards)
                    board.Move(picked, anchor);
            }
        }
    }

    [Fact]
    public void A_copy_of_a_board_is_independent_and_can_restore_an_earlier_state()
    {
        var board = TestBoard.Build("red red blue", "5 red rocket double", "9 blue ice2");
        var before = board.Copy();
        var start = board.Fingerprint();
        var time = board.Time;
        board.Advance(0.3);
        // This copy is made partway through the boarding, so it must carry over whatever is under
        // way to end like the board it came from.
        var middle = board.Copy();
        board.Settle();
        middle.Settle();
        Assert.Equal(board.Fingerprint(), middle.Fingerprint());
        Assert.Equal(start, before.Fingerprint());
        board.CopyFrom(before);
        Assert.Equal((start, time), (board.Fingerprint(), board.Time));
        board.Settle();
        Assert.True(board.IsWon);
    }
}
