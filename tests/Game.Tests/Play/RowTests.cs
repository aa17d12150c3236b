/*
 * Lines up several small vehicle designs in one level and checks the change from one to the next.
 * Most tests go through Play, which stores the player's level and boosters before the level opens,
 * and then move seats or tap buttons. They wait on the level's own state: gameEnd is true from a
 * full vehicle until the next one takes over, busMoving while a vehicle drives, and levelNumber or
 * activeSeatIndex tells which vehicle is in play. Several second vehicles have no seat in the
 * colour of their passenger, so they stay in play while the test looks at them.
 */
using CoachHop.Board;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tests.Play;

/// <summary>Plays levels with several vehicles, and checks what changes when the next vehicle comes and what stays.</summary>
public sealed class RowTests : FingerTests
{
    static NoADSControl Store => NoADSControl.instance!;

    /// <summary>Opens a level with one vehicle for each design. The player knows all boosters and has two of each.</summary>
    void Play(params LevelDesign[] designs)
    {
        Lessons.SkipAll();
        Stored.SetInt("LEVEL", 60);
        foreach (var booster in RewardInfo.Boosters)
            Stored.SetInt($"Booster_Free_{booster.Slot}", 2);
        foreach (var design in designs)
            LevelManager.instance!.Add(design);
        finger.Play([.. designs.Select(design => design.ID)], 600);
    }

    /// <summary>Three vehicles share one line of passengers.</summary>
    [Fact]
    public void The_next_vehicle_comes_when_the_one_in_play_is_full()
    {
        LevelDesign[] designs =
            [Design("red blue", "2 red", "6 blue"), Design("green", "12 green"), Design("yellow red", "3 yellow", "10 red")];
        foreach (var design in designs)
            LevelManager.instance!.Add(design);
        StagedLevelControl.instance!.SetGameData([.. designs.Select(design => design.ID)], 300);
        Test.Open("Game");
        // The line holds the passengers of all three designs from the start: 2 + 1 + 2 = 5.
        Assert.Equal((2, 5), (Level.WaitingVehicles.Count, Level.customerControl.WaitingCount));
        foreach (var design in designs)
        {
            // No seat is moved here, so each vehicle has to fill by itself, in the order of the
            // designs.
            Test.RunUntil(() => Level.levelNumber == design.ID && finger.Board.IsWon, 15, $"The end of {design.ID}");
            Assert.Equal(design.seatData.Count, finger.Board.SeatedCount);
        }
        Assert.Equal((0, 0), (Level.WaitingVehicles.Count, Level.customerControl.WaitingCount));
    }

    /// <summary>
    /// The player presses the seat to which the last passenger is walking. The vehicle then drives away under the finger.
    /// </summary>
    [Fact]
    public void A_finger_that_stays_on_the_screen_picks_up_no_seat_of_the_next_vehicle()
    {
        var first = Design("red blue", "7 red", "16 blue");
        var second = Design("green", "12 yellow");
        Play(first, second);
        // Seat 1 is the blue one on cell 16, and blue is last in line. The finger goes down there
        // and is never released.
        Test.RunUntil(() => finger.Board.Seat(1).OnTheWayCount > 0, 5, "The last one on the way");
        Test.Press(finger.PointOf(16));
        Test.RunUntil(() => Level.levelNumber == second.ID && !Level.busMoving, 15, "The next vehicle");
        Test.Run(0.2);
        Assert.Null(Level.selectedSeat);
    }

    [Fact]
    public void The_next_vehicle_can_be_widened_again_and_begins_without_an_armed_booster()
    {
        Play(Design("green", "7 green", "0 orange"), Design("blue", "7 blue", "0 orange"));
        Test.Tap("More room");
        Test.Run(1);
        // One of the two expanders is spent, and the other is useless as long as this vehicle is
        // already widened.
        Assert.Equal((BoosterState.Useless, 1), (BoosterButtonControl.instance!.StateOf(Booster.Area), Store.BoosterCount(Booster.Area)));
        Test.Tap("Jump");
        Assert.True(Level.jump);
        // The vehicle counts as full while the jump booster still waits for a tap on a seat.
        var first = Level.seatPanel;
        // The test ends the vehicle by hand, so no tap on a seat can use up the armed jump first.
        Level.gameEnd = true;
        GameManager.instance!.CheckEndGame();
        Test.RunUntil(() => Level.seatPanel != first && !Level.busMoving, atMost: 10, "The next vehicle");
        Test.Run(0.1);
        // The jump was armed but not used, so it's switched off and both are still there.
        Assert.Equal((false, 2), (Level.jump, Store.BoosterCount(Booster.Jump)));
        Assert.Equal(BoosterState.Owned, BoosterButtonControl.instance.StateOf(Booster.Area));
    }

    [Fact]
    public void A_freeze_runs_on_behind_an_open_page_but_not_while_the_next_vehicle_comes()
    {
        Play(OneMove(), Design("green", "7 blue"));
        finger.Move(16, 17);
        Test.Tap("Freeze");
        Test.Tap("Pause");
        var left = Level.RemainingFreeze;
        Test.Run(1);
        // RemainingFreeze is a share of the whole freeze, not seconds. One second takes about 0.1,
        // so a freeze lasts about ten seconds.
        Assert.InRange(left - Level.RemainingFreeze, 0.09, 0.11);
        Test.Tap("Continue");
        Test.Run(0.5);

        finger.Move(2, 7);
        Test.RunUntil(() => Level.readyEnding, 5, "The last one on his way");
        // The freeze has to stand still from here, when the last passenger sets off, until the
        // next vehicle is in play. That's why the values are compared exactly below.
        left = Level.RemainingFreeze;
        Test.RunUntil(() => Level.gameEnd, 5, "A full vehicle");
        Test.RunUntil(() => !Level.gameEnd, 10, "The next vehicle");
        Assert.Equal((1, left), (Level.activeSeatIndex, Level.RemainingFreeze));
        // Twelve seconds are longer than a whole freeze, so it must have run out if it went on at
        // all.
        Test.Run(12);
        Assert.False(Level.freezing);
    }

    [Fact]
    public void The_hint_about_backrests_does_not_come_while_the_next_vehicle_drives_in()
    {
        var next = Design("red blue", "12 red t2", "17 blue t2", "2 pink");
        next.obstacleList = [new() { seatAreaNumber = 11 }, new() { seatAreaNumber = 13 }];
        Play(OneMove(), next);
        // Play skips all lessons, so the flag is cleared only after it. Otherwise the hint could
        // already count as shown.
        Stored.SetFlag("Backrest_Tutorial_Showed", false);
        finger.Move(2, 7);
        Test.RunUntil(() => Level.activeSeatIndex == 1 && !Level.busMoving, 20, "The next vehicle");
        Test.Run(1);
        // The vehicle has stood still for a second without the hint. It may come only after the
        // first move in this vehicle.
        Assert.False(Stored.GetFlag("Backrest_Tutorial_Showed"));
        finger.Move(2, 1);
        Test.Run(0.5);
        Assert.True(Test.Shows("Speech"));
    }
}
