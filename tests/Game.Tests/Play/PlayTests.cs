/*
 * Plays generated and stored levels through a Finger and compares the scene with the rules of the
 * board. One test makes the same moves in the scene and on a separate BoardState, and others
 * replay stored solutions or act at random and then check that seats and sitters have settled.
 * Random choices come from fixed seeds, so a failing round can be repeated. Before places are
 * compared, finger.Rest lets the scene come to rest, since a passenger still on the way would look
 * like a difference.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Scenes;
using CoachHop.Game.Tests.Board;

namespace CoachHop.Game.Tests.Play;

/// <summary>Plays whole levels with the finger.</summary>
public class PlayTests
{
    /// <summary>
    /// The level scene moves passengers frame by frame. They must end up in the same places as on a board without a scene.
    /// </summary>
    [Fact]
    public void The_level_scene_seats_passengers_exactly_as_the_rules_alone_do()
    {
        var random = new Random(7);
        using var finger = new Finger();
        for (var round = 0; round < 12; round++)
        {
            var vehicle = Vehicles.Shipped[random.Next(Vehicles.Shipped.Count)];
            var design = TestBoard.Random(vehicle, random, 60);
            design.ID = 90000 + round;
            design.seatPanelNumber = vehicle.Number;
            finger.Play(design);
            // Built from the same design as the scene, this board receives the same moves but has
            // no frames or animations.
            var rules = new BoardState(vehicle, design);
            for (var move = 0; move < 6; move++)
            {
                finger.Rest();
                rules.Settle();
                Assert.Equal(Sitters(rules), Sitters(finger.Board));
                // With no legal move left, RandomMove returns null, the pattern fails and the next
                // board begins.
                if (RandomMove(rules, random) is not var (from, to))
                    break;
                finger.Move(from, to);
                // The finger drags from cell to cell, while the rules want the index of a seat, so
                // SeatAt translates the starting cell.
                rules.Move(rules.SeatAt(from), to);
            }
        }
    }

    /// <summary>Plays each board that testers can choose, with the solution that is stored beside its design.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(30)]
    [InlineData(144)]
    public void The_boards_for_testers_can_be_won_with_the_finger_at_different_frame_rates(int framesPerSecond)
    {
        using var finger = new Finger(framesPerSecond);
        var content = finger.Test.World.Content;
        foreach (var (name, id, _) in ObjectJson.Read<List<BoardChooser.Entry>>(content.ReadText("tables/Boards")!)!)
        {
            // The solution is a text of moves stored under the level's ID. A missing file ends the
            // test with an exception.
            finger.Play(id).Solve(content.ReadText($"Levels/{id}", ".moves")!.Trim());
            Assert.True(finger.Board.IsWon && finger.Manager.gameEnd, $"{name} is not won.");
        }
    }

    [Fact]
    public void A_hatch_opens_even_if_its_design_names_a_missing_cell()
    {
        var design = TestBoard.Design("red blue", "4 red", "12 blue");
        design.ID = 90100;
        // Cell 12 exists and 99 does not. The missing one must only leave a line in the log, and
        // the blue seat at 12 must still become usable, or the level could not be won.
        design.holeObstacles = [TestBoard.Hole("red", 1, 12, 99)];
        using var finger = new Finger();
        finger.Play(design).Rest();
        Assert.Contains("SeatArea with number 99 not found!", finger.Test.LogLines);
        Assert.True(finger.Board.IsWon);
    }

    /// <summary>Drags seats and uses boosters at random moments, on boards full of special seats.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    public void Seats_and_passengers_end_up_in_their_places_whatever_the_player_does(int framesPerSecond)
    {
        var random = new Random(framesPerSecond);
        using var finger = new Finger(framesPerSecond);
        for (var round = 0; round < 60; round++)
        {
            var vehicle = Vehicles.Shipped[random.Next(Vehicles.Shipped.Count)];
            var design = TestBoard.Random(vehicle, random, 40, 4);
            design.ID = 91000 + round;
            design.seatPanelNumber = vehicle.Number;
            foreach (var seat in design.seatData)
                MakeSpecial(seat, random.Next(8));
            finger.Play(design);
            for (var act = 0; act < 25 && !finger.Manager.gameEnd; act++)
            {
                DoAnything(finger, random);
                // Waits of 0 to 0.8 seconds let the next act fall into the middle of a walk, a hop
                // or a seat's movement.
                finger.Test.Run(random.NextDouble() * 0.8);
            }
            finger.Rest();
            if (finger.Manager.gameEnd)
                continue;
            // Gives animations time to finish after the board has come to rest, because position
            // and scale are checked to within 0.01.
            finger.Test.Run(2);
            foreach (var seat in finger.Manager.sceneSeatList)
            {
                Assert.InRange(Vector2.Distance(seat.Anchor, vehicle.Centre(seat.seatNumber)), 0, 0.01f);
                Assert.InRange(Vector3.Distance(seat.Owner.LocalScale, Vector3.One), 0, 0.01f);
                // The rules and the scene keep their own record of who sits here, and both must
                // agree.
                Assert.Equal(seat.State.PassengerCount, seat.Riders.Count(rider => rider.Pose == Pose.Sit));
            }
        }
    }

    static void MakeSpecial(SeatData seat, int kind)
    {
        // Each flag is assigned for every kind, so at most one of them is on afterwards. Kind 3
        // leaves a seat plain unless it is double, and kind 4 does so for triple, four-seater and
        // first-class seats.
        seat.isLocked = kind == 0;
        seat.vanish = kind == 1;
        seat.staticSeat = kind == 2;
        seat.split = kind == 3 && seat.doubleSeat;
        seat.iceCount = kind == 4 && !seat.tripleSeat && !seat.fourSeater && !seat.firstClass ? 2 : 0;
    }

    static void DoAnything(Finger finger, Random random)
    {
        var level = finger.Manager;
        var board = finger.Board;
        if (level.sceneSeatList is not { Count: > 0 } seats)
            return;
        var seat = seats[random.Next(seats.Count)];
        // Numbers 5 to 11 lead to the drag, and so do 2 and 3 when their conditions fail. At least
        // 7 of 12 acts are therefore drags.
        switch (random.Next(12))
        {
            case 0:
                finger.Panel.OpenExtraArea();
                break;
            case 1:
                seat.SetRocketSeat();
                break;
            case 2 when seat.isGrey:
                seat.ColorChange();
                break;
            // JumpTargetCells returns a bit for each cell, and 0 means that there is no target.
            // TrailingZeroCount picks the lowest one: bits 3 and 5 give cell 3.
            case 3 when board.FirstInLine(0) >= 0 && board.JumpTargetCells(board.ColorOf(board.FirstInLine(0))) is not 0 and var places:
                level.customerControl.JumpCustomer(0, finger.Panel.seatAreaList[BitOperations.TrailingZeroCount(places)]);
                break;
            case 4:
                level.SaveUndo();
                level.SetUndo();
                break;
            default:
                finger.Test.Press(finger.PointOf(random.Next(board.Vehicle.CellCount)));
                finger.Test.MoveTo(finger.PointOf(random.Next(board.Vehicle.CellCount)), random.NextDouble() * 0.4);
                // Splits the seat drawn above while the finger is still down. It need not be the
                // seat being dragged.
                if (random.Next(4) == 0)
                    level.SplitObje(seat);
                finger.Test.Release();
                break;
        }
    }

    /// <summary>
    /// Lists each pair of a movable seat's anchor cell and another cell it can reach, then draws
    /// one. Bit n of the reachable cells stands for cell n: with bits 1 and 3 set and the seat at
    /// 1, only the move to 3 is listed.
    /// </summary>
    static (int From, int To)? RandomMove(BoardState board, Random random)
    {
        var moves = new List<(int, int)>();
        for (var seat = 0; seat < board.SeatCount; seat++)
            for (var cell = 0; cell < board.Vehicle.CellCount; cell++)
                if (board.Seat(seat) is { CanBePickedUp: true } piece && piece.AnchorCell != cell
                    && (board.FindReachableCells(seat) >> cell & 1) != 0)
                    moves.Add((piece.AnchorCell, cell));
        return moves.Count == 0 ? null : moves[random.Next(moves.Count)];
    }

    /// <summary>
    /// Writes each taken place as cell and sitter, such as "12:0 17:3", in order of seat and place.
    /// Two boards can be compared this way only if they number their seats alike.
    /// </summary>
    static string Sitters(BoardState board)
    {
        var places = new List<string>();
        for (var seat = 0; seat < board.SeatCount; seat++)
            for (var place = 0; place < board.Seat(seat).Shape.Capacity(); place++)
                if (board.Seat(seat).IsTaken(place))
                    places.Add($"{board.CellOf(seat, place)}:{board.Seat(seat).Sitters[place]}");
        return string.Join(' ', places);
    }
}
