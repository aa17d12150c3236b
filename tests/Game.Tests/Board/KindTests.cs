/*
 * Covers locks, ice, hatches, rockets, zippers, glass, paint and the boosters. Most tests build a
 * board with one or two such things, call Settle to play everything out, and then compare the
 * events from Take with the final state of the seats. Expected times are either differences
 * between two events or readings of the board's clock, which starts at 0. Seats and hatches are
 * addressed by their position in the design, and the halves of a split seat get new numbers after
 * the existing ones.
 */
using CoachHop.Board;

namespace CoachHop.Game.Tests.Board;

/// <summary>Checks what happens to special kinds of seats and cells, in which order and at which times.</summary>
public class KindTests
{
    [Fact]
    public void A_locked_seat_unlocks_when_its_first_passenger_sits_down()
    {
        // The seat has two places, so the check for a single Unlocked event also shows that the
        // second passenger doesn't unlock it again.
        var board = TestBoard.Build("red red", "5 red double locked");
        Assert.False(board.Seat(0).CanBePickedUp);
        board.Settle();
        var events = board.Take();
        Assert.Single(events, happened => happened.Kind == BoardEventKind.Unlocked);
        Assert.Equal(Time(events, BoardEventKind.SatDown), Time(events, BoardEventKind.Unlocked));
        Assert.True(board.Seat(0).CanBePickedUp);
    }

    [Fact]
    public void The_ice_on_a_seat_breaks_once_enough_passengers_have_sat_down()
    {
        // Four red passengers sit down, but the ice only counts to three, so the fourth causes no
        // further event. The blue ones wait at the end of the line until the ice is gone.
        var board = TestBoard.Build("red red red red blue blue", "6 red four", "13 blue double ice3");
        Assert.False(board.Seat(1).CanBePickedUp);
        board.Settle();
        var events = board.Take();
        Assert.Equal([2, 1, 0], events.Where(e => e.Kind == BoardEventKind.IceCountChanged).Select(e => e.Count));
        var third = events.Where(e => e.Kind == BoardEventKind.SatDown).ElementAt(2);
        Assert.Equal(third.Time + 0.5, events.Last(e => e.Kind == BoardEventKind.IceCountChanged).Time, 6);
        Assert.True(board.IsWon);
    }

    [Fact]
    public void A_hatch_opens_once_and_frees_its_seats()
    {
        var design = TestBoard.Design("red red red blue", "6 red four", "12 blue grey");
        // The first hatch needs two red passengers and the second needs three. Cell 99 doesn't
        // exist and must not disturb the opening.
        design.holeObstacles = [TestBoard.Hole("red", 2, 12, 13, 99), TestBoard.Hole("red", 3, 16)];
        var board = TestBoard.Build(design);
        Assert.False(board.Fits(0, 18));
        board.Settle();
        var events = board.Take();
        // Each pair is a hatch and its remaining count. The first passenger lowers both hatches,
        // to 1 and 2, and the second lowers them to 0 and 1. The third reaches only hatch 1,
        // because hatch 0 is already done.
        Assert.Equal([(0, 1), (1, 2), (0, 0), (1, 1), (1, 0)],
            events.Where(e => e.Kind == BoardEventKind.HatchCountChanged).Select(e => (e.Hatch, e.Count)));
        Assert.Equal([0, 1], events.Where(e => e.Kind == BoardEventKind.HatchOpened).Select(e => e.Hatch));
        // In seconds: 0.87 until the lid begins to open, 0.2 + 0.1 until it's open, 0.15 + 0.7 until the seat is up, 0.45 until the seat
        // rests, and 0.1 until the cells are free.
        Assert.Equal(2.57, Time(events, BoardEventKind.HatchOpened) - Time(events, BoardEventKind.HatchOpening), 6);
        Assert.Equal(0UL, board.BlockedCells);
        Assert.True(board.Seat(1).Is(SeatMarks.Grey), "what was grey before the hole opened stays grey");
        Assert.Equal(1, board.Seat(1).PassengerCount);
    }

    [Theory]
    [InlineData("red", "5 red rocket")]
    [InlineData("red red", "6 red double rocket")]
    [InlineData("red red", "6 red double rocket zipper")]
    [InlineData("red red red", "6 red triple rocket")]
    [InlineData("red", "9 red first rocket")]
    public void A_rocket_seat_flies_away_when_it_is_full(string line, string seat)
    {
        // The line has just enough passengers to fill the seat; first class takes up two cells but
        // is full with one. In the row with a zipper, the rocket still takes the whole seat away.
        var board = TestBoard.Build(line, seat);
        board.Settle();
        var events = board.Take();
        var last = events.Last(happened => happened.Kind == BoardEventKind.SatDown);
        Assert.Equal(last.Time + 0.37, events.Single(happened => happened.Kind == BoardEventKind.Launched).Time, 6);
        Assert.Equal(last.Time + 0.47, events.Single(happened => happened.Kind == BoardEventKind.Gone).Time, 6);
        Assert.Equal(0UL, board.CellsUnderSeats);
        Assert.True(board.IsWon);
    }

    [Fact]
    public void The_rocket_booster_launches_a_full_seat_while_an_empty_one_waits()
    {
        // Only seat 0 is full when the booster is used. Seat 1 keeps its rocket mark and waits,
        // and the triple seat doesn't get the mark from the booster, although a design can give it
        // to one.
        var board = TestBoard.Build("red", "5 red", "6 blue", "14 green triple");
        board.Settle();
        board.MakeRocketSeat(0);
        board.MakeRocketSeat(1);
        board.MakeRocketSeat(2);
        board.PickUp(1);
        board.Settle();
        // The test never puts seat 1 back itself, so the hold must have ended by the time Settle
        // returns.
        Assert.Equal(-1, board.HeldSeat);
        Assert.Equal((true, false), (board.Seat(0).Is(SeatMarks.Gone), board.Seat(1).Is(SeatMarks.Launched)));
        Assert.Equal((true, false), (board.Seat(1).Is(SeatMarks.Rocket), board.Seat(2).Is(SeatMarks.Rocket)));
    }

    /// <summary>
    /// Whichever way a double seat faces, its two halves stay where they were when it is split, even in a corner. Each can then be moved
    /// without the other.
    /// </summary>
    [Theory]
    [InlineData("5 red double zipper", 5, 4)]
    [InlineData("14 red double t1 zipper", 14, 18)]
    [InlineData("13 red double t2 zipper", 13, 14)]
    [InlineData("18 red double t3 zipper", 18, 14)]
    public void A_zipper_seat_splits_in_two_once_both_passengers_sit_on_it(string seat, int first, int second)
    {
        var board = TestBoard.Build("red red", seat);
        board.Settle();
        var events = board.Take();
        var split = events.Single(happened => happened.Kind == BoardEventKind.Split);
        Assert.Equal(events.Last(happened => happened.Kind == BoardEventKind.Landed).Time + 0.8, split.Time, 6);
        // The first half keeps the anchor, and the turn decides where the other one lies: to the
        // right without a turn (5 and 4), behind for t1 (14 and 18), to the left for t2 (13 and
        // 14) and in front for t3 (18 and 14).
        Assert.Equal((first, second), (board.Seat(split.NewSeat).AnchorCell, board.Seat(split.NewSeat + 1).AnchorCell));
        // The place number, 0 or 1, tells which half the passenger sat on, so adding it to NewSeat
        // finds the seat that must now hold that passenger.
        foreach (var landed in events.Where(happened => happened.Kind == BoardEventKind.Landed))
            Assert.Equal(landed.Passenger, board.Seat(split.NewSeat + landed.Place).Sitters[0]);
        Assert.True(board.Move(split.NewSeat, 0));
    }

    [Fact]
    public void A_passenger_keeps_the_chosen_place_if_the_seat_is_split_during_the_walk()
    {
        // The double seat covers cells 10 and 9, and the passenger heads for 9, the lower one.
        // After 0.3 seconds the walk is still going on.
        var board = TestBoard.Build("red", "10 red double");
        board.Advance(0.3);
        Assert.True(board.Split(0));
        Assert.False(board.Split(0));
        board.Settle();
        Assert.Equal(9, board.Take().Single(happened => happened.Kind == BoardEventKind.SatDown).Cell);
        // Splitting seat 0 creates seats 1 and 2 for cells 10 and 9, so the passenger must end up
        // on seat 2.
        Assert.Equal((0, 1), (board.Seat(1).SeatedCount, board.Seat(2).SeatedCount));
    }

    [Fact]
    public void Splitting_a_seat_removes_its_ice()
    {
        // Two red passengers could never break ice that needs three. The blue one gets a seat only
        // because the split takes the ice away, which leaves the line empty (-1).
        var board = TestBoard.Build("red red blue", "5 red double", "13 blue double ice3");
        Assert.True(board.Split(1));
        board.Settle();
        Assert.DoesNotContain(board.Take(), happened => happened.Kind == BoardEventKind.IceCountChanged);
        Assert.Equal(-1, board.FirstInLine(0));
    }

    [Fact]
    public void A_glass_seat_takes_the_colour_of_the_tiles_below_it_while_it_is_empty()
    {
        var design = TestBoard.Design("red red", "14 blue double transparent", "0 blue");
        design.coloredGridDatas =
        [
            new() { seatNumber = 5, colorIndex = 4 }, new() { seatNumber = 6, colorIndex = 4 }, new() { seatNumber = 7, colorIndex = 1 },
        ];
        var board = TestBoard.Build(design);
        // The double seat covers its anchor and the cell to the right. At 7 it lies on tiles of
        // two colours and at 18 on none, so it has no colour (-1). At 6 both tiles have index 4,
        // which is colour 3 on the board. The blue seat in the door keeps everybody out meanwhile.
        foreach (var (anchor, color) in new[] { (7, -1), (6, 3), (18, -1), (6, 3) })
        {
            board.Move(0, anchor);
            Assert.Equal(color, board.Seat(0).Color);
        }
        board.Move(1, 19);
        board.Settle();
        // Once passengers sit on it, the seat keeps colour 3 even away from the tiles.
        board.Move(0, 14);
        Assert.Equal((3, 2), (board.Seat(0).Color, board.Seat(0).SeatedCount));
    }

    [Fact]
    public void A_seat_takes_nobody_while_it_is_being_painted_and_can_be_moved_afterwards()
    {
        var board = TestBoard.Build("red", "5 red first grey", "0 blue");
        board.Settle();
        board.Paint(0);
        board.Move(1, 19);
        board.Settle();
        var events = board.Take();
        // The way is clear as soon as the blue seat has moved, so only the paint holds the
        // passenger back. Setting off at the very time of Painted shows that the wait ends with
        // it.
        Assert.Equal(1.25, Time(events, BoardEventKind.Painted), 6);
        Assert.Equal(1.25, Time(events, BoardEventKind.SetOff), 6);
        Assert.True(board.Seat(0).CanBePickedUp);
    }

    [Fact]
    public void The_expander_opens_the_extra_column_and_moves_the_second_door()
    {
        var design = TestBoard.Design("red red", "6 red double");
        design.secondDoor = true;
        design.customerSiralistesi2 = TestBoard.Line("blue");
        design.seatData.Add(TestBoard.Seat("8 green"));
        design.seatData.Add(TestBoard.Seat("13 blue"));
        // Rows are five cells wide here. The plus signs are the extra cells 4 and 9, the minus
        // sign is cell 14, which stays closed, and door 2 starts at cell 8, under the green seat.
        var board = TestBoard.Build(design, "+...1", "+2...", "-....");
        Assert.False(board.Fits(1, 4));
        board.Advance(0);
        board.OpenExpander();
        board.OpenExpander();
        Assert.Equal((true, false, 9), (board.Fits(1, 4), board.Fits(1, 14), board.DoorCell(1)));
        board.Settle();
        var events = board.Take();
        Assert.Equal(0.7, events.Single(happened => happened.Kind == BoardEventKind.Expanded).Time, 6);
        // The first red passenger leaves at 0. The second would follow at 0.2 but waits for the
        // expansion to end at 0.7, when the blue one can also leave, through the door that has
        // moved to cell 9. The second call of OpenExpander adds no event.
        Assert.Equal([0, 0.7, 0.7], events.Where(happened => happened.Kind == BoardEventKind.SetOff).Select(happened => happened.Time));
    }

    [Fact]
    public void The_jump_booster_needs_a_free_place_but_no_way_to_it()
    {
        var board = TestBoard.Build("red red red", "0 blue", "5 red double", "7 red locked", "12 red ice1");
        board.Settle();
        // The argument is the colour, 3 for red. The free places are cells 5 and 4 of the double
        // seat; the locked seat in 7 and the icy one in 12 don't count, though passengers on foot
        // may take locked seats. The blue seat blocks the door throughout, so nobody can walk.
        Assert.Equal(Vehicle.Bit(5) | Vehicle.Bit(4), board.JumpTargetCells(3));
        Assert.False(board.Jump(0, 7));
        Assert.True(board.Jump(0, 5));
        Assert.Equal(Vehicle.Bit(4), board.JumpTargetCells(3));
        board.Settle();
        var events = board.Take();
        Assert.Equal(0.5, Time(events, BoardEventKind.Landed), 6);
        Assert.Equal(0.5, Time(events, BoardEventKind.IceCountChanged), 6);
        Assert.Equal(1, board.FirstInLine(0));
    }

    /// <summary>
    /// Three passengers arrive within 0.6 seconds, on a board full of things that react to them. Nothing may react twice to the same
    /// passenger.
    /// </summary>
    [Fact]
    public void Passengers_who_arrive_almost_together_set_off_each_reaction_once()
    {
        var design = TestBoard.Design("red red red red blue", "6 red double rocket", "10 red double zipper locked", "13 blue ice2");
        design.holeObstacles = [TestBoard.Hole("red", 3, 15)];
        var board = TestBoard.Build(design);
        board.Settle();
        var counts = board.Take().CountBy(happened => happened.Kind).ToDictionary();
        // A kind that never occurred counts as 0 and fails like one that occurred twice. The kind
        // is part of both tuples so that a failure shows which one it was.
        foreach (var kind in new[]
        {
            BoardEventKind.Launched, BoardEventKind.Gone, BoardEventKind.Unlocked, BoardEventKind.Unzipping, BoardEventKind.Split,
            BoardEventKind.HatchOpening, BoardEventKind.HatchOpened, BoardEventKind.Won,
        })
            Assert.Equal((kind, 1), (kind, counts.GetValueOrDefault(kind)));
        Assert.Equal((2, 3), (counts[BoardEventKind.IceCountChanged], counts[BoardEventKind.HatchCountChanged]));
    }

    /// <summary>
    /// Gives the board's time of the earliest event of this kind, and throws if there is none.
    /// </summary>
    static double Time(List<BoardEvent> events, BoardEventKind kind) => events.First(happened => happened.Kind == kind).Time;
}
