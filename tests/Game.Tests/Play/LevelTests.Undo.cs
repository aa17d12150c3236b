/*
 * Compares fingerprints of the board before a move and after an undo. SaveUndo and SetUndo are
 * called as a pair after the move, and the state they bring back is the one before it. The tests
 * also cover when an undo must leave the board alone: after the end of the level, or once a hatch,
 * the expander or a rocket has changed it.
 */
using CoachHop.Board;
using CoachHop.Game.Tests.Board;

namespace CoachHop.Game.Tests.Play;

// Undo, which brings back an earlier state of the board.
partial class LevelTests
{
    [Fact]
    public void Undo_brings_seats_and_passengers_back_to_where_they_were()
    {
        finger.Play(Design("purple red blue red green green", "20 purple first", "3 red", "7 blue", "16 green", "13 red", "21 red"));
        finger.Rest();
        var before = Board.Copy();
        finger.Move(16, 18);
        finger.Rest();
        Assert.NotEqual(before.Fingerprint(), Board.Fingerprint());

        Level.SaveUndo();
        Level.SetUndo();
        finger.Test.RunFrame();
        Assert.Equal(before.Fingerprint(), Board.Fingerprint());
        // The board's state and the objects in the scene are separate, so both have to agree again
        // on who sits where and who is first in line.
        foreach (var seat in finger.Panel.Seats)
        {
            Assert.Equal(seat.State.PassengerCount, seat.Riders.Count);
            Assert.Equal(seat.customerSittingList, seat.Riders);
        }
        Assert.Equal(Level.customerControl.Passenger(Board.FirstInLine(0)), Level.customerControl.FirstInLine(0));

        finger.Move(16, 18);
        Level.SaveUndo();
        // Once the level has ended, the same pair of calls must leave the moved seat where it is.
        Level.gameEnd = true;
        Level.SetUndo();
        Assert.NotEqual(before.Fingerprint(), Board.Fingerprint());
    }

    [Fact]
    public void Undo_does_not_stop_a_rocket_seat_that_is_flying_away()
    {
        finger.Play(Design("red green", "3 red rocket", "16 blue"));
        finger.Test.RunUntil(() => Board.Seat(0).Is(SeatMarks.Gone), 5);
        finger.Move(16, 17);
        Level.SaveUndo();
        Level.SetUndo();
        finger.Test.Run(2);
        // The move from 16 to 17 is undone, but the rocket seat doesn't return.
        Assert.Equal([16], Level.sceneSeatList.Select(seat => seat.seatNumber));
    }

    [Fact]
    public void Undo_does_nothing_once_a_hatch_the_expander_or_a_rocket_has_changed_the_board()
    {
        var design = Design("red blue green", "3 purple", "8 red", "16 green", "12 blue");
        design.holeObstacles = [TestBoard.Hole("red", 1, 12)];
        finger.Play(design);
        finger.Move(3, 1);
        finger.Rest();
        // The red passenger has opened the hatch over cell 12, so no cell is blocked any more.
        Assert.Equal(0UL, Board.BlockedCells);
        TakeBack();

        finger.Move(1, 2);
        finger.Panel.OpenExtraArea();
        finger.Test.Run(1);
        TakeBack();

        finger.Play(Design("red green", "3 red rocket", "16 blue"));
        finger.Test.RunUntil(() => Board.Seat(0).Is(SeatMarks.Launched), 5);
        finger.Test.Drag(finger.PointOf(16), finger.PointOf(17), 0);
        finger.Test.Run(2);
        TakeBack();

        void TakeBack()
        {
            var before = Board.Fingerprint();
            Level.SaveUndo();
            Level.SetUndo();
            Assert.Equal(before, Board.Fingerprint());
        }
    }

    [Fact]
    public void The_brush_removes_the_base_under_a_seat_and_undo_brings_it_back()
    {
        var design = Design("blue", "11 red grey", "18 red");
        design.seatAltList = [11, 18];
        finger.Play(design);
        Level.DataReady();
        Level.sceneSeatList[0].ColorChange();
        Assert.Equal([false, true], Bases());
        // The base must still be gone after any animation of the colour change, not just in the
        // same frame.
        finger.Test.Run(2);
        Assert.Equal([false, true], Bases());
        Level.SaveUndo();
        Level.SetUndo();
        Assert.Equal([true, true], Bases());

        IEnumerable<bool> Bases() => Level.sceneSeatList.Select(seat => seat.seatAltOn);
    }
}
