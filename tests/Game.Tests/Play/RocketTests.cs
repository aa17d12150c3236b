/*
 * Plays levels with the rocket booster switched on and follows its meter through filling,
 * draining, launching and being lost. The constructor prepares the settings and stored flags, and
 * tests that need others replace them before they start a level. Passengers who sit down fill the
 * meter, or a test fires an event to force a rocket without filling it. The manager's progress,
 * target and use count are then read while simulated time passes.
 */
using System.Numerics;
using CoachHop.Board;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Play;

/// <summary>Checks the rocket meter, which fills when passengers sit down, and the rockets that it launches.</summary>
public sealed class RocketTests : FingerTests
{
    /// <summary>
    /// Runs before every test. Marking the lessons as shown keeps them from stopping the level,
    /// which would upset the timing of the tests.
    /// </summary>
    public RocketTests()
    {
        RemoteConfig.GetInstance().Set("rocket_booster_config", """{"IsActive":true}""");
        finger.Test.World.Preferences.SetInt("LEVEL", 60);
        foreach (var shown in (string[])["rocket_booster_tutorial_shown", "Booster_0", "Booster_1", "Booster_3", "Booster_4"])
            finger.Test.World.Preferences.SetInt(shown, 1);
    }

    /// <summary>
    /// Asks the locator at each use instead of keeping the manager, so a test that plays several
    /// rounds reads the one registered at that moment.
    /// </summary>
    static RocketBoosterManager Rocket => ServiceLocator.Get<RocketBoosterManager>()!;

    void Play(string line, params string[] seats)
    {
        var design = Design(line, seats);
        finger.Play(design);
    }

    [Fact]
    public void The_rocket_meter_launches_a_rocket_after_five_passengers_have_sat_down()
    {
        // The orange seat blocks the door until it's moved, and there is no seat for blue.
        Play("red red red red red blue", "0 orange", "6 red", "8 red", "12 red", "16 red", "18 red", "23 green");
        finger.Test.Run(1);
        Assert.Equal(0, Rocket.CurrentProgress);
        // Frees the door for the five red passengers. The blue one finds no seat of his colour, so
        // the level is still running when the rocket flies.
        finger.Move(0, 3);
        finger.Test.RunUntil(() => Rocket.UsedCount == 1, atMost: 8, "The rocket");
        Assert.InRange(Rocket.CurrentProgress, 0, 0.01f);
        finger.Test.Run(2);
        // Either sign counts, since the seat may be marked as hit or already as vanishing two
        // seconds after the launch.
        Assert.Single(finger.Manager.sceneSeatList, seat => seat.vanishSeat || seat.rocketInitiated);
    }

    /// <summary>The meter comes into the window from below while the level begins.</summary>
    [Fact]
    public void The_lesson_about_the_rocket_meter_points_at_it_when_it_has_come_into_the_window()
    {
        // Takes back what the constructor stored, so that this one lesson appears.
        StoredPreferencesManager.SetRocketBoosterTutorialShown(false);
        Play("red", "0 orange", "6 red");
        finger.Test.RunUntil(() => TutorialPanel.HasLifted, atMost: 3, "The lesson");
        var bottom = -finger.Test.World.View.Size.Y / 2;
        var y = Rocket.Meter.Owner.Position.Y;
        // Position 0 is the middle of the window and y grows upwards, so the meter must be in the
        // lower half and not below the edge.
        Assert.InRange(y, bottom, 0);
        finger.Test.Run(1);
        finger.Test.Tap(new Vector2(0, 700));
        finger.Test.Run(1);
        // An unchanged height shows that the meter had already arrived when the lesson pointed at
        // it, and was not still sliding in.
        Assert.Equal((false, y), (finger.Manager.gamePaused, Rocket.Meter.Owner.Position.Y));
    }

    /// <summary>
    /// Three passengers wait for this vehicle and two for the next one, so the rocket meter uses the settings for five passengers.
    /// </summary>
    [Fact]
    public void The_speed_of_the_rocket_meter_depends_on_the_passengers_of_all_vehicles()
    {
        RemoteConfig.GetInstance().Set("rocket_booster_config", """
            {"IsActive":true,"RocketConfigs":[{"MinStickmanCount":1,"MaxStickmanCount":4},
             {"MinStickmanCount":5,"MaxStickmanCount":99,"RocketIncreasePercentagePerStickman":45}]}
            """);
        LevelDesign[] designs = [Design("red blue blue", "0 orange", "7 red", "12 green"), Design("green green", "12 green")];
        foreach (var design in designs)
            LevelManager.instance!.Add(design);
        finger.Play([.. designs.Select(design => design.ID)], 300);
        finger.Move(0, 3);
        finger.Test.RunUntil(() => Rocket.CurrentProgress > 0, atMost: 5, "The first one in his seat");
        // Three and two passengers make five, which selects the second range, where each sitter
        // adds 45 percent. Counting this vehicle alone would give 3 and select the first. The
        // tolerance leaves room for the meter to drain a little before it is read.
        Assert.Equal(0.45f, Rocket.CurrentProgress, 0.02f);
    }

    [Fact]
    public void The_rocket_meter_drains_while_the_clock_runs_and_nobody_boards()
    {
        Play("red red blue", "0 orange", "2 red", "7 red", "10 green");
        finger.Move(0, 3);
        // Five sitters fill the meter, so two bring it to about 0.4. The blue passenger has no
        // seat, which keeps the level open with nobody left to board.
        finger.Test.RunUntil(() => Rocket.CurrentProgress > 0.39f, atMost: 5, "Two sitters");
        finger.Test.Run(0.6);
        var full = Rocket.CurrentProgress;
        finger.Test.Run(4);
        // Four seconds cost 0.12, which is 0.03 per second.
        Assert.Equal(full - 0.12f, Rocket.CurrentProgress, 0.005f);

        // When the player continues a lost level, the clock and the rocket meter both wait for the next move.
        UIManager.instance!.SetTime(1);
        finger.Test.RunUntil(() => Page == "Time's up!", atMost: 5, "The end of the time");
        UIManager.instance.KeepPlayingEGO();
        full = Rocket.CurrentProgress;
        finger.Test.Run(4);
        // Compared without a tolerance, because no drain at all is allowed before the next move.
        Assert.Equal(full, Rocket.CurrentProgress);
    }

    /// <summary>The rocket chooses its seat at random, so the test takes several rounds.</summary>
    [Fact]
    public void A_rocket_waits_until_a_pause_is_over_and_avoids_seats_to_which_somebody_walks()
    {
        for (var round = 0; round < 12; round++)
        {
            Play("red red green green", "0 orange", "17 red", "21 red", "3 pink locked", "12 pink ice3");
            finger.Move(0, 1);
            // Seats are numbered in the order given to Play: 0 is the orange one, 1 and 2 are the
            // red ones at 17 and 21. Without somebody on the way there would be no seat to avoid.
            finger.Test.RunUntil(() => finger.Board.Seat(1).OnTheWayCount + finger.Board.Seat(2).OnTheWayCount > 0,
                atMost: 3, "Somebody on the way");
            finger.Manager.Pause(PauseReason.Debug);
            EventBus.Instance.Fire(new UseForceRocketBooster());
            finger.Test.Run(0.2);
            // The request made during the pause must choose nothing yet, but it must not be lost:
            // the target has to appear after Resume without a second event.
            Assert.Null(Rocket.TargetSeat);
            finger.Manager.Resume(PauseReason.Debug);
            finger.Test.RunUntil(() => Rocket.TargetSeat != null, atMost: 3, "The target");
            Assert.False(Rocket.TargetSeat!.customerWaiting);
            Assert.Equal(0, Rocket.UsedCount);
        }
    }

    [Fact]
    public void A_rocket_waits_until_the_player_has_put_down_the_seat_in_hand()
    {
        Play("red blue", "0 orange", "17 green");
        finger.Test.Press(finger.PointOf(17));
        EventBus.Instance.Fire(new UseForceRocketBooster());
        finger.Test.MoveTo(finger.PointOf(18), 2);
        // The two-second drag gives the rocket ample time to choose, yet it has no target. The
        // seat still reports 17 although the finger is over 18, since its number changes only when
        // it is put down.
        Assert.Equal((17, null), (finger.Manager.selectedSeat?.seatNumber, Rocket.TargetSeat));
        finger.Test.Release();
        finger.Test.Run(0.1);
        Assert.Equal((true, 18), (Rocket.TargetSeat != null, finger.Board.Seat(1).AnchorCell));
    }

    /// <summary>
    /// With these settings, ten wins earn the rocket meter. A loss takes nothing away until the player gives up the level.
    /// </summary>
    [Theory]
    [InlineData(9, 9)]
    [InlineData(10, 0)]
    public void Giving_up_a_level_takes_away_the_earned_rocket_meter_but_no_wins_towards_it(int wins, int afterGivingUp)
    {
        RemoteConfig.GetInstance().Set("rocket_booster_config", """{"IsActive":true,"IsSuperPowerUpActive":true}""");
        // The wins must be stored before Play, because the level decides at its start whether the
        // meter is unlocked.
        StoredPreferencesManager.SetRocketBoosterSuperPowerUpConsecutiveWinCount(wins);
        Play("red", "12 green", "16 blue");
        Assert.Equal(wins == 10, Rocket.IsUnlocked);
        GameManager.instance!.FailedGame();
        // A loss alone leaves the count as it was, since the player may still continue the level.
        Assert.Equal(wins, StoredPreferencesManager.GetRocketBoosterSuperPowerUpWinCount());
        UIManager.instance!.ResetAllEvents(returnMainMenu: true);
        // Leaving for the menu turns 10 wins into 0, as the earned meter is used up, while 9 wins
        // stay 9.
        Assert.Equal(afterGivingUp, StoredPreferencesManager.GetRocketBoosterSuperPowerUpWinCount());
    }
}
