using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Play;

/// <summary>
/// Checks rewards that make levels easier. Won levels earn the rocket meter from level 27 on, more time from level 33 on, and an extra
/// column from level 45 on.
/// </summary>
public sealed class WinRewardTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    // Each case is a level, the wins before it, whether the level is won, and the wins afterwards.
    [InlineData(32, 0, true, 0)]
    [InlineData(33, 0, true, 1)]
    [InlineData(40, 9, true, 10)]
    [InlineData(40, 10, true, 10)]
    [InlineData(40, 9, false, 9)]
    [InlineData(40, 10, false, 0)]
    public void Extra_time_is_earned_with_ten_wins_and_lost_with_the_next_lost_level(int level, int wins, bool isWon, int then)
    {
        game.Stored.SetInt("SuperBooster_Count", wins);
        game.OpenMenu(level);
        if (isWon)
            WinReward.OnLevelWon();
        else
            WinReward.OnLevelLost();
        Assert.Equal((then, then == 10), (game.Stored.GetInt("SuperBooster_Count"), WinReward.ExtraTime.IsActive));
    }

    [Fact]
    public void The_first_Super_Rocket_is_a_gift_and_works_once_its_page_has_been_closed()
    {
        using (game.Test.World.Enter())
            Lessons.SkipAll();
        game.Stored.SetInt("rocket_booster_power_up_fist_shown", 0);
        game.Stored.SetInt("LEVEL", 27);
        game.OpenMenu();
        WinReward.OnLevelWon();
        Assert.False(WinReward.Rocket.IsActive);
        game.Test.RunUntil(() => game.Test.Shows("Great!"), atMost: 5, "The page of the rocket");
        game.Test.Run(2);
        game.Test.Tap("Great!");
        game.Test.Run(2);
        Assert.True(WinReward.Rocket.IsActive);
    }

    /// <summary>Opens a level for a player who has earned the extra column.</summary>
    static Finger PlayWithExpander()
    {
        var finger = new Finger();
        var stored = finger.Test.World.Preferences;
        stored.SetInt("LEVEL", 60);
        Lessons.SkipAll();
        stored.SetInt("Booster_4", 1);
        stored.SetInt("SuperBoosterCounter", 10);
        stored.SetInt("Booster_Free_0", 2);
        return finger.Play(411);
    }

    /// <summary>A passenger is still walking to the seat when the player presses it.</summary>
    [Fact]
    public void The_earned_extra_column_does_not_open_while_the_player_drags_a_seat()
    {
        using var finger = PlayWithExpander();
        finger.Test.Press(finger.PointOf(0));
        finger.Test.MoveTo(finger.PointOf(7), 3);
        Assert.Equal((0, false), (finger.Manager.selectedSeat?.seatNumber, finger.Panel.extraArea));
        finger.Test.Release();
        finger.Test.Run(0.1);
        Assert.Equal((true, true), (finger.Board.SeatAt(7) >= 0, finger.Panel.extraArea));
        finger.Test.Run(1);
        WinReward.EmptyUsedExpander();
        Assert.False(WinReward.Expander.IsActive);
    }

    [Fact]
    public void The_Super_Expander_opens_the_extra_column_and_is_used_up_by_the_first_move()
    {
        using var finger = PlayWithExpander();
        var stored = finger.Test.World.Preferences;
        // The extra column is about to open by itself, so tapping the expander uses up none.
        finger.Test.Tap("More room");
        finger.Test.Run(3);
        Assert.True(finger.Panel.extraArea);

        // Before the first move, the reward isn't used up.
        WinReward.EmptyUsedExpander();
        Assert.True(WinReward.Expander.IsActive);
        EventHooks.OnFirstMove();
        WinReward.OnLevelWon();
        WinReward.EmptyUsedExpander();
        Assert.Equal((0, 2), (stored.GetInt("SuperBoosterCounter"), stored.GetInt("Booster_Free_0")));
    }

    /// <summary>Closing the game in a level counts as losing the level. Wins towards a reward that isn't active yet are kept.</summary>
    [Fact]
    public void Closing_the_game_in_a_level_takes_away_the_Super_Rocket_and_the_gauge_shows_that()
    {
        game.Stored.SetInt("LevelFailed", 1);
        foreach (var (key, wins) in ((string, int)[])[("rocket_booster_super_power_up_win_count", 3), ("SuperBooster_Count", 9)])
        {
            game.Stored.SetInt(key, wins);
            game.Stored.SetInt(key + "_seen", wins);
        }
        game.OpenMenu(40);
        Assert.Equal((0, 9, 3), (WinReward.Rocket.Wins, WinReward.ExtraTime.Wins, WinReward.Rocket.SeenWins));
        Assert.Equal((Tone.Red, Tone.Orange), (ToneOf(WinReward.Rocket), ToneOf(WinReward.ExtraTime)));
        game.Test.RunUntil(() => WinReward.Rocket.SeenWins == 0, atMost: 5, "The empty gauge");

        Tone ToneOf(WinReward reward) => game.Test.Find(reward.Id).GetAllBelow<Bar>().Single().Tone;
    }

    /// <summary>
    /// The gauge of the Super Rocket still has to fill, and gets a tick when it's full. The Super Expander was already active, so its menu
    /// sign pulses immediately.
    /// </summary>
    [Fact]
    public void The_menu_shows_which_rewards_are_active()
    {
        foreach (var (reward, seen) in ((WinReward, int)[])[(WinReward.Rocket, 2), (WinReward.Expander, 10)])
        {
            game.Stored.SetInt(reward.Key, 10);
            game.Stored.SetInt(reward.Key + "_seen", seen);
        }
        game.OpenMenu(60);
        var rocket = game.Test.Find(WinReward.Rocket.Id);
        var expander = game.Test.Find(WinReward.Expander.Id);
        Assert.False(IsTicked());
        game.Test.RunUntil(IsTicked, atMost: 5, "The tick");
        Assert.All(expander.Children, part => Assert.InRange(part.LocalScale.X, 1.001f, 1.1f));

        bool IsTicked() => rocket.GetAllBelow<Image>().Any(image => image.Owner.Name == "Check");
    }

    /// <summary>The player left the menu before the gauge showed that the reward was lost.</summary>
    [Fact]
    public void A_reward_that_was_earned_again_is_announced_even_if_its_loss_was_never_seen()
    {
        game.OpenMenu(40);
        game.Stored.SetInt("rocket_booster_super_power_up_win_count_seen", WinReward.Rocket.WinsNeeded);
        for (var win = 0; win < WinReward.Rocket.WinsNeeded; win++)
            WinReward.OnLevelWon();
        game.Test.Open("Main");
        game.Test.RunUntil(() => game.Test.Shows("Great!"), atMost: 3, "The page of the rocket");
    }

    /// <summary>The player opens the page about lives while the gauge of the reward is filling.</summary>
    [Fact]
    public void The_page_of_a_new_reward_waits_until_the_player_has_closed_another_page()
    {
        game.Stored.SetInt("SuperBooster_Count", 10);
        game.Stored.SetInt("SuperBooster_Count_seen", 9);
        game.OpenMenu(40);
        game.Test.Run(0.9);
        for (var calm = 0; calm < 10; calm++)
        {
            game.Test.RunFrame();
            if (Ui.TopPage is not { } offer)
                continue;
            offer.Close();
            calm = 0;
        }
        Assert.Equal(9, WinReward.ExtraTime.SeenWins);
        LivesPage.Open();
        game.Test.Run(3);
        Assert.Equal(["Lives"], game.Test.World.FindAll<Page>().Where(page => page.IsOpen).Select(page => page.Owner.Name));
        Ui.TopPage!.Close();
        game.Test.RunUntil(() => game.Test.Shows("Great!"), atMost: 3, "The page of the super booster");
    }

    /// <summary>If the level opens before the page of the reward, the page opens at the next visit to the menu.</summary>
    [Theory]
    [InlineData(0.6)]
    [InlineData(1.4)]
    [InlineData(2.2)]
    public void A_quick_tap_on_Play_does_not_skip_the_page_of_a_new_reward(double seconds)
    {
        game.Stored.SetInt("SuperBooster_Count", 10);
        game.Stored.SetInt("SuperBooster_Count_seen", 9);
        game.Stored.SetInt("LEVEL", 40);
        using (game.Test.World.Enter())
            Lessons.SkipAll();
        game.Test.World.Scenes.Loaded += _ => RemoteConfig.GetInstance().Set("DynamicQuestSettings", """{"_isActive":false}""");
        game.OpenMenu();
        game.Test.Run(seconds);
        if (Ui.TopPage == null)
            game.Test.Tap("Play");
        game.Test.Run(3);
        Assert.Equal(game.Scene == "Main", game.Test.Shows("Great!"));
        Assert.Equal(game.Scene == "Main" ? 10 : 9, WinReward.ExtraTime.SeenWins);
    }

    [Theory]
    [InlineData(125, "02h 04m")]
    [InlineData(1, "29s")]
    public void The_menu_shows_how_long_levels_still_begin_with_extra_seconds(int minutes, string left)
    {
        game.OpenMenu(40);
        ExtraSeconds.Add(minutes);
        game.Test.Open("Main");
        game.Test.RunUntil(() => game.Test.ShowsText($"+10 s   {left}"), 35, left);
    }

    /// <summary>Levels get fewer extra seconds if players can also earn time by winning.</summary>
    [Theory]
    [InlineData("true", 10)]
    [InlineData("false", 15)]
    public void Levels_get_the_extra_seconds_that_the_page_about_a_won_clock_promises(string canEarnTime, int seconds)
    {
        using var finger = new Finger(remote: ("SuperBoosterSettings", $$"""{"enable":{{canEarnTime}},"startLevel":33,"winCount":10}"""));
        var prize = new AnimationElement { extraSeconds = 15 };
        Rewards.Grant(prize, "Test");
        RewardPage.Open(prize);
        Assert.True(finger.Test.ShowsText($"While this clock runs, every level starts with {seconds} extra seconds."));
        finger.Play(411, 200).Test.RunUntil(() => UIManager.instance!.totalSeconds > 200, 5, "The extra seconds");
        Assert.Equal(200 + seconds, UIManager.instance!.totalSeconds);
    }

    [Fact]
    public void Periods_with_extra_seconds_add_up_and_survive_a_restart()
    {
        game.OpenMenu(40);
        ExtraSeconds.Add(30);
        game.Test.StartTime = game.Test.StartTime.AddMinutes(20);
        ExtraSeconds.Add(30);
        Assert.Equal(40, ExtraSeconds.TimeLeft.TotalMinutes, 1);
        game.Test.Open("Launch");
        Assert.Equal(40, ExtraSeconds.TimeLeft.TotalMinutes, 1);
        game.Test.StartTime = game.Test.StartTime.AddMinutes(41);
        Assert.False(ExtraSeconds.IsOn);
        game.Test.StartTime = game.Test.StartTime.AddDays(-300);
        Assert.InRange(ExtraSeconds.TimeLeft.TotalMinutes, 0, 41);
    }
}
