/*
 * Tests the rules of both wheels by calling SpinWheel directly, and their pages by tapping through
 * the menu. A turn gives its prize at once and returns the slice, or null if no turn is left, and
 * many loops here rely on that null to end. Refills depend on the clock, so tests move the time
 * and then call RefillIfDue or let the running game notice. Changed settings have to be in place
 * before the first turn of a test.
 */
using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Events;

/// <summary>
/// The game has two wheels of fortune. The daily wheel has a new free turn every day at 8:00. The treasure wheel is filled again at 8:00 on
/// the third day after its first turn. The tests begin on a Monday at noon.
/// </summary>
public sealed class SpinWheelTests : IDisposable
{
    readonly MenuWorld game = new();

    public SpinWheelTests() => game.OpenMenu(level: 20);

    public void Dispose() => game.Dispose();

    [Fact]
    public void Each_prize_of_the_daily_wheel_is_drawn_as_often_as_its_chance_says()
    {
        const int turns = 10_000;
        RemoteConfig.GetInstance().Set("SpinSettings", $$"""{"isDailyActive":true,"maxRewardedSpinCount":{{turns}}}""");
        // The free turn is used up first, so that the draws below are all rewarded ones.
        SpinWheel.Spin(WheelType.Daily);
        var drawn = Enumerable.Range(0, turns).Select(_ => SpinWheel.Spin(WheelType.Daily, isRewarded: true)!.Number).CountBy(it => it)
            .ToDictionary();
        var slices = SpinWheel.Slices(WheelType.Daily);
        double allChances = slices.Sum(slice => slice.Chance);
        // With 10,000 draws, the standard deviation of a share is at most 0.005, so the tolerance
        // is at least three times that. A slice that was never drawn counts as 0 instead of
        // throwing.
        Assert.All(slices, slice =>
            Assert.Equal(slice.Chance / allChances, drawn.GetValueOrDefault(slice.Number) / (double)turns, 0.015));
        // All the allowed rewarded turns were taken above, so one more must be refused.
        Assert.Null(SpinWheel.Spin(WheelType.Daily, isRewarded: true));
    }

    [Fact]
    public void The_wheel_stops_at_the_prize_that_was_given_when_it_started()
    {
        Open("Treasure");
        // The list is read anew before each turn, and the loop ends when the last treasure is
        // gone.
        while (Treasures() is { Count: > 0 } left)
        {
            game.Test.Tap("Spin");
            // The prize leaves the wheel as soon as the turn starts, so comparing the lists before
            // and after the tap tells what was won while the wheel is still moving. Single also
            // fails if more or less than one treasure went.
            var won = left.Except(Treasures()).Single();
            // The wheel must have come to rest by then, or the slice at the pointer would be a
            // passing one.
            game.Test.Run(8.3);
            Assert.Equal(won, game.Test.World.Find<WheelLook>()!.SliceAtPointer);
            game.Test.RunUntil(() => game.Test.Shows("Collect"), atMost: 3, "The prize");
            game.Test.Run(1);
            game.Test.Tap("Collect");
            game.Test.Run(1);
        }
    }

    [Fact]
    public void The_countdown_to_the_next_free_turn_runs_even_while_ads_bring_turns()
    {
        SpinWheel.Spin(WheelType.Daily);
        Open("Daily");
        // From noon to 8:00 it is 20 hours, but opening the page takes some seconds, which leaves
        // 19h 59m.
        Assert.True(game.Test.Shows("Spin again") && game.Test.ShowsText("19h 59m"));
        game.MoveTo("2026-03-03 07:58:30");
        game.Test.Run(1);
        Assert.True(game.Test.ShowsText("1m 29s"));
        game.MoveTo("2026-03-03 08:00");
        game.Test.Run(1);
        Assert.True(game.Test.Shows("Spin") && !game.Test.ShowsText("Next free spin"));
    }

    [Fact]
    public void An_empty_treasure_wheel_says_when_it_refills_even_if_the_daily_wheel_has_turns()
    {
        SpinWheel.Spin(WheelType.Daily);
        while (SpinWheel.Spin(WheelType.Bundle) != null) { }
        Open("Treasure");
        // The refill is due on Thursday at 8:00, which is 2 days and 20 hours after Monday noon,
        // less the seconds spent in the menu.
        Assert.True(game.Test.ShowsText("New treasures") && game.Test.ShowsText("2d 19h"));
    }

    [Fact]
    public void The_countdown_to_the_next_free_turn_is_right_from_its_first_frame_on()
    {
        Open("Daily");
        // The turn is taken behind the open page, so the page has to switch to the countdown by
        // itself. RunUntil stops as soon as the text appears, which lets the next line check that
        // very moment.
        SpinWheel.Spin(WheelType.Daily);
        game.Test.RunUntil(() => game.Test.ShowsText("Next free spin"));
        Assert.True(game.Test.ShowsText("19h 59m") && !game.Test.Shows("Red"));
    }

    /// <summary>
    /// Taps the menu's wheel button and then the name of the wheel. At least two simulated seconds
    /// pass, which the expected countdowns depend on.
    /// </summary>
    void Open(string wheel)
    {
        game.WaitForTouch();
        foreach (var name in (string[])["spin", wheel])
        {
            game.Test.Tap(name);
            game.Test.Run(1);
        }
    }

    /// <summary>
    /// Builds a new list on each call, so an earlier result keeps the treasures that have been won
    /// since.
    /// </summary>
    static List<int> Treasures() => [.. SpinWheel.Slices(WheelType.Bundle).Select(slice => slice.Number)];

    [Theory]
    [InlineData("2026-03-03 07:59", 0)]
    [InlineData("2026-03-03 08:00", 1)]
    [InlineData("2026-03-13 08:00", 1)]
    public void One_turn_of_the_daily_wheel_is_free_each_day(string moment, int free)
    {
        SpinWheel.Spin(WheelType.Daily);
        Assert.Null(SpinWheel.Spin(WheelType.Daily));
        game.MoveTo(moment);
        SpinWheel.RefillIfDue();
        // Missed days don't add up: after eleven days there is still one free turn.
        Assert.Equal(free, SpinWheel.FreeTurns(WheelType.Daily));
        // At 07:59 there is no turn to take, and the number of free turns must stay at 0 instead
        // of falling below it.
        SpinWheel.Spin(WheelType.Daily);
        Assert.Equal(0, SpinWheel.FreeTurns(WheelType.Daily));
    }

    [Fact]
    public void Wheel_turns_for_watching_ads_come_back_with_the_next_free_turn()
    {
        // The calls run from left to right: the first uses up the three turns for ads, so the
        // second finds none.
        Assert.Equal((3, 0), (TurnsForFilms(), TurnsForFilms()));
        game.MoveTo("2026-03-03 08:00");
        Assert.Equal(3, TurnsForFilms());

        static int TurnsForFilms()
        {
            SpinWheel.Spin(WheelType.Daily);
            var turns = 0;
            while (SpinWheel.Spin(WheelType.Daily, isRewarded: true) != null)
                turns++;
            return turns;
        }
    }

    [Theory]
    [InlineData("2026-03-05 07:59", 4)]
    [InlineData("2026-03-05 08:00", 6)]
    public void Won_treasures_stay_off_the_wheel_until_it_is_filled_again(string moment, int left)
    {
        SpinWheel.Spin(WheelType.Bundle);
        // The second turn comes two days later but must not postpone the refill. Counted from
        // Monday's turn, it is due on Thursday at 8:00. A minute before, 6 - 2 = 4 treasures are
        // left.
        game.MoveTo("2026-03-04 12:00");
        SpinWheel.Spin(WheelType.Bundle);
        game.MoveTo(moment);
        SpinWheel.RefillIfDue();
        Assert.Equal(left, SpinWheel.Slices(WheelType.Bundle).Count);
    }

    [Fact]
    public void The_treasure_wheel_is_filled_again_even_while_the_menu_stays_open()
    {
        // With 0 days and hour 13, the refill is due an hour after the test begins, on the same
        // day.
        RemoteConfig.GetInstance().Set("SpinSettings", """{"isBundleActive":true,"bundleSpinDayCount":0,"bundleResetHour":13}""");
        while (SpinWheel.Spin(WheelType.Bundle) != null) { }
        game.WaitForTouch();
        game.MoveTo("2026-03-02 13:00");
        game.Test.Tap("spin");
        Assert.Equal(("Treasure wheel", 6), (Ui.TopPage?.Title?.Text, SpinWheel.FreeTurns(WheelType.Bundle)));
    }

    [Fact]
    public void The_treasure_wheel_gives_each_treasure_once_and_then_no_longer_turns()
    {
        // A refused turn is recorded as 9, a number that no treasure has. It must come last, and
        // sorting the rest shows that each of 0 to 5 was won once.
        var won = Enumerable.Range(0, 7).Select(_ => SpinWheel.Spin(WheelType.Bundle)?.Number ?? 9).ToList();
        Assert.Equal((9, "0 1 2 3 4 5 9"), (won[6], string.Join(' ', won.Order())));
    }

    /// <summary>
    /// Boosters are worth as many coins as they cost. A reward that gives unlimited lives, or extra seconds in every level, is worth 100
    /// coins for each 15 minutes that it lasts.
    /// </summary>
    [Fact]
    public void A_turn_of_a_wheel_is_worth_about_a_hundred_coins_on_average()
    {
        var slices = SpinWheel.Slices(WheelType.Daily);
        // Chances needn't add up to 1, so the weighted sum is divided by their total. The treasure
        // wheel needs no weights, because each of its six treasures is won once: 600 / 6 = 100.
        Assert.InRange(slices.Sum(slice => slice.Chance * Worth(slice)) / slices.Sum(slice => slice.Chance), 90, 110);
        Assert.Equal(600, SpinWheel.Slices(WheelType.Bundle).Sum(Worth));

        // Multiplying before dividing matters, as 100 / 15 alone would be cut down to 6. A value
        // of 30 adds 200 coins.
        static double Worth(WheelSlice slice) => Bargain.Worth(slice.Prize) + slice.Prize.extraSeconds * 100 / 15;
    }

    /// <summary>The computer's clock was a month ahead when the player turned both wheels of fortune.</summary>
    [Fact]
    public void A_clock_that_was_ahead_does_not_delay_the_next_free_turns()
    {
        game.MoveTo("2026-04-02 12:00");
        SpinWheel.Spin(WheelType.Daily);
        SpinWheel.Spin(WheelType.Bundle);
        game.MoveTo("2026-03-02 12:00");
        SpinWheel.RefillIfDue();
        // Both waits are counted from the corrected clock: 20 hours to Tuesday 8:00, and 48 + 20 =
        // 68 hours to Thursday 8:00. Times kept from April would give waits of more than a month.
        Assert.Equal(20, SpinWheel.WaitTimeLeft(WheelType.Daily).TotalHours);
        Assert.Equal(68, SpinWheel.WaitTimeLeft(WheelType.Bundle).TotalHours);
    }
}
