using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Flow;

public sealed class FirstStartTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    void BookFirstMove()
    {
        game.Stored.SetInt("LevelFailed", 1);
        game.Stored.SetInt("LevelStartedControl", 1);
    }

    [Fact]
    public void A_new_player_goes_straight_into_the_first_level_for_free()
    {
        game.Test.Open("Launch");
        game.Test.RunUntil(() => game.Scene == "Main", atMost: 1);
        while (game.Scene == "Main")
        {
            Assert.True(LoadingControl.instance!.IsActiveInTree, "The menu is never seen.");
            game.Test.RunFrame();
        }

        Assert.Equal("Game", game.Scene);
        Assert.Equal((5, 1000f), (game.Hearts.Count, game.Stored.GetFloat("Player_Money")));
        Assert.True(StoredPreferencesManager.GetWasLevelOnGoing());
        Assert.False(game.Stored.HasKey("LEVEL"));
    }

    [Fact]
    public void The_loading_screen_leads_to_the_menu_from_level_2_on_and_comes_only_once_a_run()
    {
        game.OpenMenu(level: 2);
        Assert.Equal(("Main", 2), (game.Scene, LevelSchedule.LevelNumber));

        game.Test.Open("Main");
        Assert.False(LoadingControl.instance!.IsActiveInTree);
    }

    [Theory]
    // Columns: the setting for the loading time, least and most seconds until the loading bar is full.
    [InlineData("""{"min":2,"max":2}""", 2, 2)]
    [InlineData("", 0.5, 1)]
    [InlineData("soon", 0.5, 1)]
    public void The_loading_bar_fills_in_the_time_from_the_settings_or_else_within_a_second(string setting, double least, double most)
    {
        game.Stored.SetInt("LEVEL", 2);
        game.Test.World.Scenes.Loaded += scene =>
        {
            if (scene.Name == "Launch")
                RemoteConfig.GetInstance().Set("LoadingScreenWaitTime", setting);
        };
        game.Test.Open("Launch");
        // The time that the game needs to start behind the loading screen counts, too.
        var begun = game.Test.World.Clock.RealTime;
        game.Test.RunUntil(() => game.Scene == "Main", atMost: 1);
        game.Test.RunUntil(() => LoadingControl.instance!.Bar.Value == 1, atMost: 5, "The end of the bar");
        Assert.InRange(game.Test.World.Clock.RealTime - begun, least - 0.05, most + 0.05);
    }

    [Fact]
    public void Play_costs_a_life_and_opens_the_lives_page_when_there_is_none()
    {
        game.OpenMenu();
        game.WaitForTouch();
        game.Test.Run(1);
        game.Test.Tap("Play");
        game.Test.RunFrame();
        Assert.Equal(("Game", 4), (game.Scene, game.Hearts.Count));

        // The player has lost the level, and with it the last life.
        BookFirstMove();
        game.Stored.SetInt("Heart", 0);
        game.Test.Open("Main");
        game.WaitForTouch();
        game.Test.Run(1);
        game.Test.Tap("Play");
        Assert.Equal("Lives", Ui.TopPage!.Title!.Text);
        Assert.False(StoredPreferencesManager.GetWasLevelOnGoing());

        game.Hearts.AddUnlimitedHeart(0, 1, 0, 0);
        game.Test.Run(0.5);
        game.Test.Tap("Close");
        game.Test.Run(1);
        game.Test.Tap("Play");
        game.Test.RunFrame();
        Assert.Equal(("Game", 0), (game.Scene, game.Hearts.Count));
    }

    /// <summary>
    /// Half an hour after the level has begun, the life that it cost has come back. A week later, another win streak has begun, so the level
    /// has cost none of its steps.
    /// </summary>
    [Theory]
    // Columns: whether the player has moved a seat, levels won in a row before, minutes until the next start, lives then, the message.
    [InlineData(false, 6, 0, 5, null)]
    [InlineData(true, 6, 0, 4, "The level you left cost you a life, 2 win streak steps and your Super Rocket")]
    [InlineData(true, 6, 30, 5, "The level you left cost you 2 win streak steps and your Super Rocket")]
    [InlineData(true, 6, 7 * 24 * 60, 5, "The level you left cost you your Super Rocket")]
    [InlineData(true, 0, 30, 5, null)]
    public void Closing_the_game_in_a_level_counts_as_a_loss_only_after_the_first_move(
        bool hasMoved, int wins, int minutes, int lives, string? message)
    {
        game.OpenMenu(level: 30);
        StoredPreferencesManager.SetRocketBoosterSuperPowerUpConsecutiveWinCount(wins);
        Assert.True(game.Hearts.PayForLevel());
        MainControl.instance!.OpenLevel();
        if (hasMoved)
            BookFirstMove();
        if (hasMoved && wins > 0)
        {
            game.Stored.SetInt("WinStreak_LevelStarted", 1);
            game.Stored.SetInt("WinStreak_Count", wins);
            game.Stored.SetInt("WinStreak_CheckPoint", 1);
            game.Stored.SetString("WinStreak_ButtonClaimed", "01000000000");
        }

        game.Test.StartTime = game.Test.StartTime.AddMinutes(minutes);
        game.Test.Open("Main");
        game.Test.Run(2);
        Assert.Equal(message, game.Test.World.FindAll<Label>().SingleOrDefault(label => label.Text.StartsWith("The level you left"))?.Text);
        game.Test.Open("Main");
        Assert.Equal((lives, hasMoved ? 0 : wins), (game.Hearts.Count, StoredPreferencesManager.GetRocketBoosterSuperPowerUpWinCount()));
    }
}
