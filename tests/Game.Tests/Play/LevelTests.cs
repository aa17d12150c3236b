/*
 * Plays small designs with the finger, or calls the level's manager directly, and checks the scene
 * against the state of the board. Most tests open a level, wait for a certain moment such as a
 * passenger on the way, act, and then let time pass until the scene has caught up. Timing matters
 * here: many cases exist only while somebody walks, a seat glides or the last second runs.
 */
using System.Numerics;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tests.Play;

/// <summary>Checks what the level scene adds to the rules of the board: pauses, drags, boosters and events.</summary>
public sealed partial class LevelTests : FingerTests
{
    BoardState Board => finger.Board;

    [Fact]
    public void A_level_stays_paused_until_the_last_reason_for_the_pause_has_ended()
    {
        finger.Play(Design("green", "3 blue", "12 red"));
        var pauses = new List<bool>();
        EventBus.Instance.Subscribe<GameTogglePause>(toggled => pauses.Add(toggled.IsPause));

        Level.Pause(PauseReason.Settings);
        Level.Pause(PauseReason.Shop);
        // The shop asks for the pause twice, yet one Resume ends it: reasons are kept once each
        // and not counted.
        Level.Pause(PauseReason.Shop);
        finger.Test.Drag(finger.PointOf(12), finger.PointOf(10));
        Assert.Equal(12, Board.Seat(1).AnchorCell);
        Level.Resume(PauseReason.Shop);
        Assert.True(Level.gamePaused);
        Level.Resume(PauseReason.Settings);
        // The three calls of Pause and the first Resume report true, as a reason remains. Only the
        // last Resume reports false.
        Assert.Equal([true, true, true, true, false], pauses);
        finger.Move(12, 10);
        Assert.Equal(10, Board.Seat(1).AnchorCell);
    }

    [Fact]
    public void Passengers_go_on_boarding_when_a_pause_ends()
    {
        finger.Play(Design("red red red red", "3 red", "8 red", "12 red", "16 red"));
        Level.Pause(PauseReason.Introduction);
        finger.Test.Run(2);
        // Nobody is walking, and some of the four are still outside, so the pause has really held
        // them back.
        Assert.Equal((0, true), (Level.gelenSayisi, Board.SentCount < 4));
        Level.ResumeAll();
        finger.Rest();
        Assert.True(Board.IsWon);
    }

    [Fact]
    public void A_move_does_not_start_the_clock_while_the_last_passenger_walks_to_a_seat()
    {
        finger.Play(Design("green red", "5 green", "23 red ice1"));
        finger.Test.RunUntil(() => Level.readyEnding, 5);
        finger.Test.Drag(finger.PointOf(5), finger.PointOf(6), 0.1);
        // The seat has moved while one passenger is still walking. The clock stays off, since no
        // further move is needed to win.
        Assert.Equal((6, 1), (Board.Seat(0).AnchorCell, Level.gelenSayisi));
        Assert.False(UIManager.instance!.timerOn);
    }

    [Fact]
    public void A_level_is_won_if_the_last_passenger_sets_off_in_the_last_second()
    {
        // The first move starts the clock, and the second opens the way for the blue passenger.
        var design = Design("red blue", "8 red", "2 blue");
        design.obstacleList = [new() { seatAreaNumber = 1 }, new() { seatAreaNumber = 3 }];
        finger.Play(design).Rest();
        finger.Move(8, 13);
        // Leaves one second, of which the next line uses 0.4. The blue passenger has to set off in
        // the rest.
        Display.SetTime(1);
        Test.Run(0.4);
        finger.Move(2, 7);
        Test.RunUntil(() => Level.gameEnd, 5, "The end");
        // The clock still shows 1 at the end, so it stopped when the last passenger set off and
        // not when they sat down.
        Assert.Equal((true, 1), (Board.IsWon, Display.totalSeconds));
    }

    [Fact]
    public void A_seat_that_is_being_dragged_returns_to_its_place_when_the_level_ends()
    {
        finger.Play(Design("blue", "12 red", "16 blue grey"));
        finger.Test.Press(finger.PointOf(12));
        finger.Test.MoveTo(finger.PointOf(10));
        Assert.Equal(12, Level.selectedSeat?.seatNumber);
        // Ends the level while the seat is held, with no release of the finger. The seat must let
        // go by itself and glide back to cell 12.
        Level.gameEnd = true;
        finger.Test.Run(1);
        Assert.Null(Level.selectedSeat);
        Assert.Equal(finger.Panel.seatAreaList[12].Owner.Position, finger.Panel.Seats[0].Owner.Position);
    }

    /// <summary>
    /// A row has five cells, so the neighbours of cell 12 are 7, 17, 11 and 13. Seats on 17 and 11
    /// block two of the directions, and the seat stays on 12 there.
    /// </summary>
    [Theory]
    [InlineData(Side.Front, 7)]
    [InlineData(Side.Left, 13)]
    [InlineData(Side.Behind, 12)]
    [InlineData(Side.Right, 12)]
    public void A_seat_in_the_players_hand_can_be_moved_by_one_cell_if_there_is_room(Side direction, int cell)
    {
        finger.Play(Design("blue", "12 red", "17 blue grey", "11 green grey"));
        // Without a seat in the hand, this must do nothing. Otherwise the press on cell 12 would
        // miss the seat.
        Level.MoveReady(direction);
        finger.Test.Press(finger.PointOf(12));
        Level.MoveReady(direction);
        // The seat is put down after the call, even if it had no room to move.
        Assert.Equal((cell, -1), (Board.Seat(0).AnchorCell, Board.HeldSeat));
        finger.Test.Run(1);
        Assert.Equal(finger.Panel.seatAreaList[cell].Owner.Position, finger.Panel.Seats[0].Owner.Position);
    }

    [Fact]
    public void A_quick_flick_takes_a_seat_as_far_as_a_slow_drag()
    {
        finger.Play(Design("blue", "20 red", "16 blue grey"));
        finger.Test.Drag(finger.PointOf(20), finger.PointOf(0), 0.05);
        Assert.Equal(0, Board.Seat(0).AnchorCell);
        // The seat is still gliding to that cell when the player picks it up again and drags it on.
        finger.Test.Drag(finger.PointOf(0), finger.PointOf(3), 0.4);
        Assert.Equal(3, Board.Seat(0).AnchorCell);
    }

    [Fact]
    public void A_seat_that_cannot_be_moved_shakes_when_it_is_pressed()
    {
        finger.Play(Design("red driver blue", "12 driver", "2 pink", "16 red"));
        Test.RunUntil(() => finger.Board.Seat(2).OnTheWayCount > 0, 5, "Somebody on the way");
        // Cell 16 comes first, because its passenger is still walking and would sit down during
        // the other presses. The driver's seat on 12 can't be moved either, while the pink seat on
        // 2 is picked up and doesn't shake.
        foreach (var cell in (int[])[16, 12, 2])
        {
            var seat = finger.Panel.seatAreaList[cell].activeSeat!;
            Test.Press(finger.PointOf(cell));
            Test.Run(0.05);
            Assert.Equal((cell == 2, cell != 2), (finger.Board.HeldSeat >= 0, seat.Owner.LocalAngles.Z != 0));
            Test.Release();
            Test.Run(0.5);
        }
    }

    [Fact]
    public void A_press_on_the_head_of_a_seated_passenger_picks_up_the_seat()
    {
        finger.Play(Design("red", "12 red", "16 blue grey"));
        finger.Rest();
        // The point is nearer to the centre of cell 7 than to that of cell 12, but the passenger's
        // head covers it on the screen.
        finger.Test.Press(Vector2.Lerp(finger.PointOf(12), finger.PointOf(7), 0.65f));
        Assert.Equal(12, Level.selectedSeat?.seatNumber);
    }

    [Fact]
    public void Boosters_can_throw_a_passenger_split_a_double_seat_and_launch_a_seat()
    {
        finger.Play(Design("red red blue", "11 red double", "18 blue"));
        // Keeps the passengers in line while the boosters are used one by one.
        Level.Pause(PauseReason.BoosterUse);
        finger.Test.Run(2);
        var first = Level.customerControl.FirstInLine(0)!;
        Assert.True(Level.customerControl.JumpCustomer(0, finger.Panel.Seats[first.colorNumber == 0 ? 1 : 0].activeSeatArea));
        finger.Test.Run(1);
        Assert.True(first.jumped && first.Seat != null);
        Level.SplitObje(finger.Panel.Seats[0]);
        // The double seat on 11 also covered cell 10. It is replaced by two single seats at the
        // end of the list, so index 1 below is the seat on 11.
        Assert.Equal([18, 11, 10], Level.sceneSeatList.Select(seat => seat.seatNumber));
        finger.Rest();
        Level.sceneSeatList[1].SetRocketSeat();
        finger.Test.Run(3);
        Assert.Equal([18, 10], Level.sceneSeatList.Select(seat => seat.seatNumber));
    }

    [Fact]
    public void Events_report_the_move_of_a_seat_its_passenger_and_the_win()
    {
        var heard = new List<string>();
        EventBus.Instance.Subscribe<SeatSelect>(select => heard.Add($"select {select.Seat.seatNumber}"));
        EventBus.Instance.Subscribe<SeatMove>(move => heard.Add($"move {move.MovedSeatArea.seatNumber} for {move.TotalCustomerSitCount}"));
        EventBus.Instance.Subscribe<AllCustomersWillSit>(() => heard.Add("all will sit"));
        EventBus.Instance.Subscribe<CustomerEnteredBus>(entered => heard.Add($"enters {entered.TargetSeat.seatNumber}"));
        EventBus.Instance.Subscribe<CustomerSit>(sit => heard.Add($"sits {sit.Seat.seatNumber}"));
        var design = Design("red", "2 red");
        design.obstacleList = [new() { seatAreaNumber = 1 }, new() { seatAreaNumber = 3 }];
        finger.Play(design);
        EventBus.Instance.Subscribe<LevelFinished>(finished => heard.Add(finished.IsWin ? "won" : "lost"));
        finger.Move(2, 7);
        finger.Rest();
        // The order is part of the check: the move reports one passenger who can now sit, and it
        // is known that all will sit before that passenger gets in.
        Assert.Equal(["select 2", "move 7 for 1", "all will sit", "enters 7", "sits 7", "won"], heard);
    }

    [Fact]
    public void Seats_of_a_bonus_level_exist_only_where_the_finger_has_passed()
    {
        finger.Play(Design("blue blue blue blue", "6 red", "7 red", "8 red", "16 green"));
        var bonus = new SceneObject("Bonus").Add<BonusLevelManager>();
        finger.Test.RunFrame();
        finger.Test.Drag(finger.PointOf(5), finger.PointOf(8), 0.5);
        Assert.Equal([6, 7, 8], bonus.spawnedSeats.Select(seat => seat.Get<Seat>()!.seatNumber));
        bonus.LetCustomersIn();
        finger.Rest();
        // Three of the four passengers find a seat. The green seat on 16, which the finger didn't
        // touch, is no longer among the seats.
        Assert.Equal((3, 3, 1), (Board.SeatedCount, Level.sceneSeatList.Count, Level.customerControl.WaitingCount));
    }

    [Fact]
    public void The_door_of_a_lost_level_closes_behind_passengers_who_were_already_boarding()
    {
        var design = Design("red red red red blue", "2 blue", "6 red", "8 red", "11 red", "13 red", "20 green");
        design.obstacleList = [new() { seatAreaNumber = 1 }, new() { seatAreaNumber = 3 }];
        finger.Play(design);
        finger.Move(20, 21);
        // The move before has started the clock. With one second left, the next move opens the
        // way, and the time runs out while passengers are boarding.
        UIManager.instance!.SetTime(1);
        finger.Move(2, 22);
        Test.RunUntil(() => Level.gameEnd, 5, "The end of the time");
        var waiting = Level.customerControl.WaitingCount;
        // At least one of the five has set off and at least two have not, so the loss falls in the
        // middle of boarding.
        Assert.InRange(waiting, 2, 4);
        Test.Run(3);
        // Those on the way have arrived, nobody else has followed them, and the door is shut.
        Assert.Equal((waiting, 0, 0f), (Level.customerControl.WaitingCount, Level.gelenSayisi, finger.Panel.DoorOpening));
    }

    /// <summary>If every frame allocated memory, the level would stutter at each garbage collection.</summary>
    [Fact]
    public void A_level_at_rest_allocates_no_memory_in_most_frames()
    {
        finger.Play(295);
        // Gives the passengers who can board time to do so before the measurement.
        finger.Test.Run(5);
        var bytes = new long[100];
        for (var frame = 0; frame < bytes.Length; frame++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            finger.Test.RunFrame();
            bytes[frame] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // Element 50 of the 100 sorted values is 0 only if at least 51 frames allocated nothing. A
        // few frames with allocations are thus allowed.
        Assert.Equal(0, bytes.Order().ElementAt(bytes.Length / 2));
    }

    /// <summary>The player may press a seat while a passenger is still walking to it.</summary>
    [Fact]
    public void A_pressed_seat_follows_the_finger_once_the_passenger_walking_to_it_sits()
    {
        finger.Play(Design("red blue", "7 red", "16 blue"));
        Test.RunUntil(() => finger.Board.Seat(0).OnTheWayCount > 0, 5, "Somebody on the way");
        Test.Press(finger.PointOf(7));
        Test.MoveTo(finger.PointOf(8));
        // The press is remembered but has no effect while the passenger walks. The seat comes into
        // the hand later without a second press.
        Assert.Null(Level.selectedSeat);
        Test.RunUntil(() => Level.selectedSeat != null, 5, "The seat in the hand");
        Test.Run(0.3);
        Test.Release();
        Assert.Equal(0, finger.Board.SeatAt(8));

        // If the finger is lifted before the passenger sits, the seat isn't picked up later.
        Test.RunUntil(() => finger.Board.Seat(1).OnTheWayCount > 0, 5, "The next one");
        Test.Tap(finger.PointOf(16));
        finger.Rest();
        Assert.Null(Level.selectedSeat);
    }
}
