/*
 * Tests which place each passenger takes, when the doors let passengers go, and what the board can
 * tell in advance. Seats are written as an anchor cell, a colour and marks, and the expected cells
 * are listed in the order in which passengers take them. The last test ties these together: on
 * random boards, Predict and CanAnybodyGo must agree with what the passengers then do.
 */
using CoachHop.Board;

namespace CoachHop.Game.Tests.Board;

/// <summary>
/// The van's cells, seen from above with the door at 0:
/// <code>
///  3  2  1  0
///  7  6  5  4
/// 11 10  9  8
/// 15 14 13 12
/// 19 18 17 16
/// </code>
/// </summary>
public class SeatChoiceTests
{
    /// <summary>
    /// A double seat at 6 covers 6 and 5, and 5 is taken first because it's lower. First class at 9
    /// also covers 5, so its one passenger goes there and the second gets nothing. The four-seat
    /// piece at 3 covers 2, 3, 6 and 7; with 1 and 5 blocked, 6 is the lowest cell within reach,
    /// from behind.
    /// </summary>
    [Theory]
    [InlineData("the lowest cell wins, not the anchor or the nearest", "red red red", "5,6,9", "6 red double", "9 red")]
    [InlineData("a double with one passenger offers its other cell", "red red blue", "9,10", "10 red double", "13 blue ice9")]
    [InlineData("a triple fills place by place", "red red red red", "8,9,10", "10 red triple")]
    [InlineData("a four-seat piece fills place by place", "red red red red red", "5,6,9,10", "6 red four")]
    [InlineData("first class is two cells for one passenger", "red red", "5", "9 red first")]
    [InlineData("the second in line waits behind the first", "blue red", "", "5 red")]
    [InlineData("grey and locked seats take passengers", "red red", "5,6", "5 red grey", "6 red locked")]
    [InlineData("a transparent seat without colour takes nobody", "blue red", "", "5 blue transparent")]
    [InlineData("driver and elderly have seats of their own", "elderly driver blue", "5,6,4", "6 driver", "5 elderly", "4 blue")]
    [InlineData("a back against the only free side is no way in", "red", "", "7 red t3", "3 blue", "11 blue")]
    [InlineData("a four-seat piece is entered over its back", "red", "6", "3 red four", "1 blue", "5 blue")]
    [InlineData("a seat of another colour in the door lets nobody in", "red", "", "0 blue", "5 red")]
    [InlineData("a seat of the right colour in the door is taken", "red red", "0", "0 red", "5 red")]
    [InlineData("a double in the door offers its door cell only", "red red", "0", "1 red double", "5 red")]
    [InlineData("a triple in the door likewise", "red red", "0", "2 red triple", "5 red")]
    public void Passengers_choose_their_seats_by_the_rules(string why, string line, string cells, params string[] seats)
    {
        var board = TestBoard.Build(line, seats);
        Assert.True(cells == string.Join(',', board.Cells()), why);
    }

    /// <summary>
    /// With t3 the back points to the right, towards cell 6. Blue seats in 3 and 11 close the other
    /// ways to cell 7, so only the backrest is left; without the one in 11, there is a normal way.
    /// An expected cell of -1 stands for an empty set.
    /// </summary>
    [Theory]
    [InlineData("against the only free side", "red", 7, "7 red t3", "3 blue", "11 blue")]
    [InlineData("not while there is another way", "red", -1, "7 red t3", "3 blue")]
    [InlineData("only for the first in line", "green red", -1, "7 red t3", "3 blue", "11 blue")]
    [InlineData("not under ice", "red", -1, "7 red t3 ice2", "3 blue", "11 blue")]
    public void The_board_finds_seats_that_could_be_entered_only_over_the_backrest(string why, string line, int cell, params string[] seats)
    {
        var board = TestBoard.Build(line, seats);
        board.Settle();
        Assert.True(board.CellsBehindBackrests(0) == (cell < 0 ? 0 : Vehicle.Bit(cell)), why);
    }

    [Fact]
    public void Each_door_sends_one_passenger_at_a_time_and_door_2_goes_first()
    {
        var design = TestBoard.Design("red red", "6 red double", "13 red double");
        design.secondDoor = true;
        design.customerSiralistesi2 = TestBoard.Line("red red");
        var board = TestBoard.Build(design, "+...1", "+2...", "+....");
        board.Advance(0);
        // Passengers are numbered through both lines: 0 and 1 wait at the first door, 2 and 3 at
        // the second. Doors count from 0, so door 1 with passenger 2 comes first.
        Assert.Equal([(1, 2), (0, 0)], board.Take().Select(gone => (gone.Door, gone.Passenger)));
        // Passengers at one door leave 0.2 seconds apart, so after 0.19 nobody else may have left.
        board.Advance(0.19);
        Assert.Empty(board.Take());
        board.Settle();
        var later = board.Take().Where(gone => gone.Kind == BoardEventKind.SetOff);
        Assert.Equal([(1, 3), (0, 1)], later.Select(gone => (gone.Door, gone.Passenger)));
        Assert.True(board.IsWon);
    }

    [Fact]
    public void Passengers_do_not_set_off_while_a_seat_is_held_or_the_board_is_paused()
    {
        var board = TestBoard.Build("red red", "5 red", "6 red", "19 blue");
        board.IsBoardingPaused = true;
        board.Advance(1);
        Assert.Empty(board.Take());
        board.IsBoardingPaused = false;
        board.Advance(0.1);
        // The first passenger has left, and the second would follow at an interval of 0.2 seconds.
        // Holding the blue seat, which nobody in line needs, is enough to stop that for five
        // seconds.
        board.PickUp(2);
        board.Advance(5);
        Assert.Single(board.Take(), happened => happened.Kind == BoardEventKind.SetOff);
        board.PutBack();
        Assert.Equal([6], board.Cells());
    }

    [Fact]
    public void Passengers_take_the_cells_that_the_board_has_predicted()
    {
        // The buffer is allocated once outside the loop, since stack memory is released only when
        // the method returns.
        Span<byte> cells = stackalloc byte[64];
        var random = new Random(1);
        for (var round = 0; round < 300; round++)
        {
            var vehicle = Vehicles.Shipped[random.Next(20)];
            var board = new BoardState(vehicle, TestBoard.Random(vehicle, random, 30)) { Events = new() };
            // The prediction is copied out before anybody moves. It must leave the board as it
            // was, because the same board then plays the boarding for real.
            var predicted = cells[..board.Predict(cells)].ToArray().Select(cell => (int)cell).ToArray();
            Assert.Equal(predicted.Length > 0, board.CanAnybodyGo());
            Assert.Equal(predicted, board.Cells());
        }
    }
}
