/*
 * Checks how lives are lost, come back with time and are replaced by periods of unlimited lives.
 * Most tests work on a single HeartControl in a bare TestWorld, which begins with five lives, the
 * usual maximum. Wait moves the clock in one jump and runs a single frame, in which HeartControl
 * must catch up on all the time that has passed. Count and TimeText then show the result.
 */
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Economy;

public sealed class HeartTests : IDisposable
{
    readonly TestWorld test = new();
    readonly HeartControl hearts;

    public HeartTests()
    {
        hearts = new SceneObject("Store").Add<HeartControl>();
        // Lets the new component run once before a test changes its lives or the clock.
        test.RunFrame();
    }

    public void Dispose() => test.Dispose();

    /// <summary>Lets time pass while the game is closed.</summary>
    void Wait(double minutes)
    {
        // No frames run during the jump, just as if the game was closed. A negative number turns
        // the clock back.
        test.StartTime = test.StartTime.AddMinutes(minutes);
        test.RunFrame();
    }

    /// <summary>
    /// Time that is left over counts towards the next life: 95 minutes bring three lives and 5
    /// minutes more, so 1 life becomes 4 and 25:00 remain. From 2 lives, the same time reaches the
    /// maximum of 5 and the rest is dropped.
    /// </summary>
    [Theory]
    // Columns: the player's lives, minutes for which the game is closed, lives afterwards, time until the next life.
    [InlineData(5, 1000, 5, "MAX")]
    [InlineData(2, 29, 2, "01:00")]
    [InlineData(2, 30, 3, "30:00")]
    [InlineData(2, 95, 5, "MAX")]
    [InlineData(1, 95, 4, "25:00")]
    [InlineData(0, 149, 4, "01:00")]
    [InlineData(0, 100000, 5, "MAX")]
    // The computer's clock was turned back.
    [InlineData(2, -615, 2, "30:00")]
    public void A_life_comes_back_every_half_hour_even_while_the_game_is_closed(int lives, double minutes, int then, string time)
    {
        while (hearts.Count > lives)
            hearts.RemoveHeart();
        Wait(minutes);
        Assert.Equal((then, time), (hearts.Count, hearts.TimeText));
    }

    [Fact]
    public void Losing_or_gaining_lives_does_not_change_when_the_next_one_comes()
    {
        hearts.RemoveHeart();
        hearts.RemoveHeart();
        Wait(20);
        hearts.RemoveHeart();
        hearts.AddHeart(1);
        // Of the 30 minutes, 20 have passed since the first life was lost. The later loss and gain
        // leave the remaining 10 as they are.
        Assert.Equal((3, "10:00"), (hearts.Count, hearts.TimeText));

        // The arguments are days, hours, minutes and seconds. The usual wait goes on during these
        // 5 minutes, so the next life comes after 10 minutes as before.
        hearts.AddUnlimitedHeart(0, 0, 5, 0);
        Wait(10);
        Assert.Equal((4, "30:00"), (hearts.Count, hearts.TimeText));
    }

    [Fact]
    public void The_wait_for_the_next_life_begins_only_when_lives_are_missing()
    {
        Wait(500);
        // Taking nine of five lives leaves 0 and not -4. The 500 minutes with full lives don't
        // count, otherwise some lives would come back in the next frame.
        hearts.AddHeart(-9);
        test.RunFrame();
        Assert.Equal((0, "30:00"), (hearts.Count, hearts.TimeText));
    }

    [Fact]
    public void The_life_that_a_level_costs_can_be_given_back_once_and_only_if_it_was_paid()
    {
        hearts.RemoveHeart();
        Assert.True(hearts.PayForLevel());
        hearts.GiveHeartBack();
        hearts.GiveHeartBack();
        Assert.Equal(4, hearts.Count);

        // With unlimited lives the level can be paid for but costs nothing, so there is nothing to
        // give back and the count stays at 4.
        hearts.AddUnlimitedHeart(0, 1, 0, 0);
        Assert.True(hearts.PayForLevel());
        hearts.GiveHeartBack();
        Assert.Equal(4, hearts.Count);
    }

    [Fact]
    public void Periods_of_unlimited_lives_add_up_and_run_out_while_the_game_is_closed()
    {
        hearts.AddUnlimitedHeart(0, 0, 10, 0);
        hearts.AddUnlimitedHeart(0, 1, 0, 0);
        Assert.Equal("1h 10m", hearts.TimeText);
        Wait(60);
        Assert.Equal((true, "10:00"), (hearts.IsUnlimited, hearts.TimeText));
        Wait(10);
        Assert.False(hearts.IsUnlimited);

        hearts.AddUnlimitedHeart(1, 0, 5, 0);
        Assert.Equal("24h 5m", hearts.TimeText);
        // 24 hours and 5 minutes, exactly the period that was given.
        Wait(24 * 60 + 5);

        // If unlimited lives ran out while the game was closed, newly given ones still last for their full time.
        hearts.AddUnlimitedHeart(0, 0, 30, 0);
        // Moves the clock directly and not through Wait, so no frame runs between the end of the
        // old period and the new gift. The 45 minutes must count from now and not from the old
        // end.
        test.StartTime = test.StartTime.AddDays(2);
        hearts.AddUnlimitedHeart(0, 0, 45, 0);
        Assert.Equal("45:00", hearts.TimeText);
    }

    [Fact]
    public void Unlimited_lives_last_just_as_long_in_another_time_zone()
    {
        test.World.Clock.Zone = TimeZoneInfo.Utc;
        hearts.AddUnlimitedHeart(0, 8, 0, 0);
        // The local time jumps ahead by 9 hours, more than the 8 hours given. After one real hour,
        // 7 must still be left.
        test.World.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("Tokyo", TimeSpan.FromHours(9), null, null);
        Wait(60);
        Assert.Equal("7h", hearts.TimeText);

        // Earlier versions of the game stored the end of unlimited lives in local time.
        test.World.Preferences.SetString("heartTimeLimited", DateTimeHelper.ToText(test.World.Clock.Now.AddHours(2)));
        Assert.Equal("2h", hearts.TimeText);
    }

    [Fact]
    public void A_life_comes_back_immediately_if_its_time_is_no_longer_stored()
    {
        hearts.RemoveHeart();
        hearts.RemoveHeart();
        test.World.Preferences.Delete("heartTime");
        // Every look at the clock returns a time one tick later than the one before, so two
        // readings in the same frame differ. Even then, exactly one life may come back.
        test.World.Clock.UtcSource = () => test.StartTime = test.StartTime.AddTicks(1);
        test.RunFrame();
        Assert.Equal((4, "30:00"), (hearts.Count, hearts.TimeText));
    }

    [Fact]
    public void A_higher_limit_of_lives_starts_the_wait_for_the_next_life()
    {
        Wait(500);
        // Raises the limit from 5 to 8. The 500 minutes before it bring no lives, and the wait
        // starts at its full length.
        test.World.Preferences.SetInt("BatllePassPremium", 1);
        test.RunFrame();
        Assert.Equal((5, 8, "30:00"), (hearts.Count, hearts.maxHeartCount, hearts.TimeText));
    }

    [Fact]
    public void The_shop_offers_lives_only_if_the_player_could_use_one()
    {
        // The shop needs a whole menu, so this test uses the lives of its own game and not the
        // field of the class.
        using var game = new MenuWorld();
        game.OpenMenu();
        game.WaitForTouch();
        MenuTabs.instance!.GoTo(MenuTab.Shop);
        game.Test.Run(1);
        Assert.Equal((false, true), (game.Test.Shows("More lives"), game.Test.ShowsText("Your lives are full")));
        game.Hearts.RemoveHeart();
        game.Test.RunFrame();
        Assert.True(game.Test.Shows("More lives"));
        // A life is still missing here, but unlimited lives make another one useless, so the offer
        // goes away. The text leaves out the 30 seconds.
        game.Hearts.AddUnlimitedHeart(0, 1, 30, 30);
        game.Test.Run(0.5);
        Assert.Equal((false, true), (game.Test.Shows("More lives"), game.Test.ShowsText("Endless lives for 1h 30m")));
    }
}
