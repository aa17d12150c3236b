/*
 * Drives the debug panel through its visible buttons and checks the effects on scenes, levels,
 * lives, stored values and contest scores. Without RemoteValues.EnableDebugPanel the panel doesn't
 * exist, so tests that use it make this call before they open the menu. The helper Tap finds a
 * button on whatever page it is and runs a single frame afterwards. The tests then advance the
 * game with Run or RunUntil, as scenes and pages need time to change. xUnit creates a new instance
 * of the class per case, so each case has its own MenuWorld, which Dispose ends.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;
using CoachHop.Game.Tests.Flow;
using CoachHop.Game.Tests.PublisherSdk;
using CoachHop.Game.Tools;
using CoachHop.Services;
using SkiaSharp;

namespace CoachHop.Game.Tests.Tools;

public sealed class DebugPanelTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Opens the debug panel, turns to the page with this button, enters the number unless it's null, and taps the button.
    /// </summary>
    void Tap(string button, int? number = null)
    {
        // An open panel stays on its current page, so several taps in a row don't have to begin at
        // the first page.
        if (!SpecialBuild.instance!.IsOpen)
            game.Test.Tap("Open debug");
        game.Test.Run(1);
        // "Next" leads from the last page back to earlier ones, so the search may start anywhere.
        // The limit of 40 ends it if no page has the button.
        for (var pages = 40; pages > 0 && !game.Test.Shows(button); pages--)
            game.Test.Tap("Next");
        game.Test.Run(0.1);
        // A button in a scroll view may be outside the visible part, where a tap would miss it.
        // Buttons without a scroll view skip this step.
        game.Test.Find(button).GetAbove<ScrollView>()?.FocusOnItem(game.Test.Find(button).Box!);
        // The field is the one below the button's own parent, since a page can have several. It
        // must be filled before the tap, which uses the number.
        if (number != null)
            game.Test.Find(button).Parent!.GetBelow<TextInput>()!.Text = $"{number}";
        // Options that are switched on and off have a child named "Switch", which takes the tap
        // instead of the whole button.
        game.Test.Tap(game.Test.Find(button).Child("Switch") ?? game.Test.Find(button));
        // A single frame lets the tap take effect but leaves callers time to see what is brief,
        // such as a tween.
        game.Test.RunFrame();
    }

    [Fact]
    public void The_debug_panel_does_not_exist_for_players()
    {
        game.OpenMenu();
        Assert.Null(SpecialBuild.instance);
    }

    [Fact]
    public void The_arrow_to_the_next_page_is_at_the_same_position_on_all_pages()
    {
        RemoteValues.EnableDebugPanel();
        game.OpenMenu();
        game.WaitForTouch();
        game.Test.Tap("Open debug");
        game.Test.Run(1);
        var arrow = game.Test.CentreOf("Next");
        var pages = new HashSet<string>();
        // Add returns false at the first title seen before, which ends the loop. All taps go to
        // the point measured on the first page: if the arrow were elsewhere on some page, the tap
        // would miss, the title would repeat and pages would be missing from the set.
        while (pages.Add(game.Test.Find("Next").Parent!.GetBelow<Label>()!.Text))
            game.Test.Tap(arrow);
        Assert.Superset(new HashSet<string> { "Level", "Services", "Missions", "Contests", "Start" }, pages);
    }

    [Fact]
    public void A_simulated_answer_of_the_services_applies_to_one_start_of_the_game()
    {
        RemoteValues.EnableDebugPanel();
        using var storage = new Storage();
        TestServices.Connect(game.Test, storage);
        game.OpenMenu();
        game.Test.ExpectError("No internet connection detected");
        // The titles are in the order in which "Next answer" goes through the answers. An empty
        // text means that no page with a title is open.
        string[] pages = ["Welcome aboard!", "Welcome aboard!", "About videos", "Your ads", "Your choice", "", "Update needed", "Account locked",
            "No connection"];
        foreach (var (number, page) in pages.Index())
        {
            game.WaitForTouch();
            // Each round counts from the beginning: index 0 takes one tap, index 2 takes three and
            // leads to "About videos".
            for (var i = 0; i <= number; i++)
                Tap("Next answer");
            Tap("Start again");
            game.Test.Run(4);
            Assert.Equal(page, Ui.TopPage?.Title?.Text ?? "");
            // This second start has no chosen answer, so it must reach the menu without any page.
            // That shows that the simulated answer was used up by the start before.
            game.Test.World.Scenes.Restart("Launch");
            game.Test.Run(4);
            Assert.Equal("Main", game.Scene);
            Assert.Null(Ui.TopPage);
        }
    }

    [Fact]
    public void A_tester_can_set_the_score_in_a_contest_even_to_a_lower_value()
    {
        RemoteValues.EnableDebugPanel();
        using var storage = new Storage();
        TestServices.Connect(game.Test, storage);
        game.OpenMenu(60);
        game.Test.Run(2);
        // The second score is lower on purpose. The points in the storage must then add up to 5,
        // not to 12 or 17.
        foreach (var score in (int[])[12, 5])
        {
            Tap("Use Week: score", score);
            game.Test.Run(2);
            Assert.Equal(score, Contests.Week.Rows.OwnRow!.score);
            Assert.Equal((long)score, storage.Row("SELECT SUM(score) AS score FROM points")!["score"]);
        }
    }

    [Fact]
    public void The_debug_panel_leads_from_a_paused_level_to_any_other()
    {
        RemoteValues.EnableDebugPanel();
        game.OpenMenu();
        MainControl.instance!.OpenLevel();
        game.Test.Run(1);
        game.Test.Tap("Open debug");
        Assert.True(Manager.instance!.gamePaused);

        // There is no design 2998. The panel has to show this by a tween on the number's field,
        // which is still running one frame after the tap.
        Tap("Use Design", 2998);
        var field = game.Test.Find("Use Design").Parent!.GetBelow<TextInput>()!.Owner;
        Assert.True(game.Test.World.Tweens.IsChanging(field), "Nobody says that it isn't there.");

        Tap("Use Design", 42);
        game.Test.RunUntil(() => game.Scene == "Game" && Manager.instance?.seatPanel != null, atMost: 1, "The level");
        // Opening the panel paused the level before, and this pause must not carry over to the new
        // one.
        Assert.Equal((42, false), (LevelManager.instance!.CurrentLevelID, Manager.instance!.gamePaused));
        game.Test.Run(0.5);
        Assert.False(SpecialBuild.instance!.IsOpen);

        // Level numbers begin at 1, so 0 must leave the scene as it is, while 29 leads to the
        // menu.
        Tap("Use Level number", 0);
        Assert.Equal("Game", game.Scene);
        Tap("Use Level number", 29);
        game.Test.RunUntil(() => game.Scene == "Main", atMost: 0.1);
        Assert.Equal((29, LevelDifficulty.VeryHard), (LevelSchedule.LevelNumber, LevelSchedule.Difficulty));
    }

    [Fact]
    public void The_debug_panel_can_go_beyond_the_last_level_before_the_league_has_started()
    {
        RemoteValues.EnableDebugPanel();
        game.OpenMenu();
        game.WaitForTouch();
        var number = LevelSchedule.LevelCount + 2;
        Tap("Use Level number", number);
        game.Test.RunUntil(() => game.Scene == "Main", atMost: 0.1);
        // The menu gets another second in which it could start the league or lower the number;
        // neither may happen.
        game.Test.Run(1);
        Assert.Equal((false, number), (ChampionsManager.IsStarted, LevelSchedule.LevelNumber));
    }

    /// <summary>
    /// Both cases begin at level 12 with 5 lives: a win leads to level 13 and costs nothing, a loss
    /// keeps level 12 and takes one life.
    /// </summary>
    [Theory]
    [InlineData("Win", 13, 5)]
    [InlineData("Lose", 12, 4)]
    public void The_debug_panel_wins_or_loses_a_level_as_if_the_player_had_done_it(string button, int level, int lives)
    {
        RemoteValues.EnableDebugPanel();
        game.OpenMenu(level: 12);
        game.WaitForTouch();
        // In the menu there is no level to end, so this first tap must change nothing.
        Tap(button);
        Assert.Equal("Main", game.Scene);
        SpecialBuild.instance!.Close();
        game.Test.Run(1);
        game.Test.Tap("Play");
        game.Test.RunUntil(() => Manager.instance is { busMoving: false, seatPanel: not null }, atMost: 5, "The level");

        Tap(button);
        game.Test.Run(2);
        Assert.Equal(button == "Win" ? "Level complete!" : "Time's up!", Ui.TopPage!.Title!.Text);
        // The level doesn't go on behind the page that announces its end.
        game.Test.Run(700);
        // A life takes 30 minutes to come back, so after these 700 seconds a loss must still show
        // 4 lives. A result that was counted twice would show here too.
        Assert.Equal((level, lives), (LevelManager.CurrentLevel, game.Hearts.Count));
    }

    [Fact]
    public void Passengers_whose_vehicle_has_left_without_them_do_not_board_the_next_one()
    {
        RemoteValues.EnableDebugPanel();
        game.OpenMenu();
        StagedLevelControl.instance!.SetGameData([47, 49], 600);
        game.Test.Open("Game");
        game.Test.RunUntil(() => Manager.instance is { busMoving: false, seatPanel: not null }, atMost: 5, "The first vehicle");
        Tap("Win");
        game.Test.RunUntil(() => Manager.instance is { busMoving: false, activeSeatIndex: 1 }, atMost: 9, "The second vehicle");
        // Compares the colours place by place with the second vehicle's design. Passengers left
        // over from the first vehicle would shift the line and break the match.
        var line = Manager.instance!.levelDesign!.customerSiralistesi.Select(entry => entry.customerSiralistesi).ToList();
        Assert.Equal(line, line.Select((_, number) => CustomerControl.instance!.Passenger(number)!.colorNumber));
    }

    [Fact]
    public void The_debug_panel_neither_wins_nor_loses_a_trial_of_the_level_editor()
    {
        RemoteValues.EnableDebugPanel();
        game.OpenMenu();
        game.Test.Open(LevelTrial.SceneName);
        game.Test.RunUntil(() => Manager.instance is { busMoving: false, seatPanel: not null }, atMost: 5, "The vehicle");
        Tap("Win");
        Tap("Lose");
        Assert.False(Manager.instance!.gameEnd);
    }

    [Fact]
    public void The_debug_panel_raises_the_level_if_the_Super_Booster_needs_a_higher_one()
    {
        RemoteValues.EnableDebugPanel();
        game.OpenMenu(level: 12);
        game.WaitForTouch();
        // Level 12 is below the start level of 50, so the reward is inactive at first. The button
        // must raise the level to exactly 50 as well as activate the reward.
        RemoteConfig.GetInstance().Set("SuperBoosterSettings", """{"enable":true,"startLevel":50,"winCount":5}""");
        Assert.False(WinReward.ExtraTime.IsActive);
        Tap("Full Super Booster");
        game.Test.RunUntil(() => game.Scene == "Main" && LevelManager.CurrentLevel == 50, atMost: 1);
        Assert.True(WinReward.ExtraTime.IsActive);
    }

    [Fact]
    public void The_debug_panel_can_move_the_clock_forward()
    {
        RemoteValues.EnableDebugPanel();
        game.OpenMenu();
        game.WaitForTouch();
        game.Hearts.RemoveHeart();
        // A lost life returns after 30 minutes. The two steps add up: after 29 minutes there are
        // still 4 lives, and one more minute brings the fifth.
        Tap("Use Minutes", 29);
        Assert.Equal(4, game.Hearts.Count);
        Tap("Use Minutes", 1);
        Assert.Equal(5, game.Hearts.Count);
    }

    [Theory]
    [InlineData("upper edge", "Lives", "Coins", "Settings")]
    [InlineData("lower edge", "Play", "Tabs")]
    [InlineData("debug button", "Open debug")]
    public void Parts_of_the_menu_can_be_hidden(string part, params string[] hidden)
    {
        RemoteValues.EnableDebugPanel();
        game.OpenMenu();
        game.WaitForTouch();
        Tap($"Hide the {part}");
        // Hidden parts stay in the scene, but a group above them has an alpha of 0. Without such a
        // group the value is null and the check fails.
        Assert.All(hidden, name => Assert.Equal(0, game.Test.Find(name).GetAbove<Group>()?.Alpha));
    }

    [Fact]
    public void Options_for_filming_the_game_also_apply_in_the_next_scene()
    {
        RemoteValues.EnableDebugPanel();
        game.OpenMenu();
        game.WaitForTouch();
        Tap("Hide the lower edge");
        Tap("Ground");
        // The drag isn't quite horizontal, as with a real finger.
        var red = game.Test.World.FindAll<Slider>().First(slider => slider.IsActiveInTree).Owner;
        var start = game.Test.CentreOf(red);
        game.Test.Drag(start, start + new Vector2(120, 60));
        Assert.InRange(game.Stored.GetFloat("GroundRed"), 0.6f, 0.99f);
        // With the first tap this makes three, which leads from the mixed colour to plain green
        // without a street.
        for (var more = 2; more > 0; more--)
            Tap("Ground");
        SpecialBuild.instance!.Close();
        MainControl.instance!.OpenLevel();
        game.Test.Run(2);
        var street = game.Test.World.Find<Street>()!;
        Assert.Equal((0, false, new(0xFF00FF00)), (game.Test.Find("Boosters").Get<Group>()?.Alpha, street.IsEnabled, game.Test.World.Screen.Background));

        var camera = game.Test.World.Find<Camera>()!;
        var sounds = SoundManager.instance!;
        var size = camera.HalfHeight;
        var place = camera.Owner.Position;
        var usual = sounds.selectSoundList;
        // The number is a percentage of the usual view: 150 makes the camera's half height 1.5
        // times as large.
        Tap("Use Zoom out", 150);
        Tap("Picking up");
        Assert.Equal((size * 1.5f, 1), (camera.HalfHeight, sounds.selectSoundList.Count));
        Tap("Use Look up", 20);
        // This has to undo both the zoom and the look upwards, hence the checks of size and
        // position.
        Tap("Camera back in its place");
        Assert.Equal(size, camera.HalfHeight, 3);
        Assert.Equal(place.Z, camera.Owner.Position.Z, 3);
        // With 7 stored, a single tap must bring back the usual sounds. Assert.Same wants the very
        // list from before, not an equal copy.
        game.Stored.SetInt("SeatDownSound", 7);
        Tap("Picking up");
        Assert.Same(usual, sounds.selectSoundList);

        Tap("Hide the lower edge");
        for (var more = 6; more > 0; more--)
            Tap("Ground");
        // Switched off, the option leaves no group on the boosters at all, so null is expected
        // here rather than an alpha of 1.
        Assert.Equal((null, true), (game.Test.Find("Boosters").Get<Group>(), street.IsEnabled));
        Assert.NotEqual(SKColors.White, game.Test.World.Screen.Background);
    }

    [Fact]
    public void A_reset_leaves_the_game_as_if_it_were_newly_installed()
    {
        RemoteValues.EnableDebugPanel();
        game.OpenMenu(level: 30);
        game.WaitForTouch();
        // Both numbers are added to what the player has: 1000 + 500 coins and 5 - 3 lives.
        Tap("Use Coins", 500);
        Tap("Use Lives", -3);
        Assert.Equal((1500, 2), (game.Stored.GetFloat("Player_Money"), game.Hearts.Count));

        // A stored draft would be lost in a reset, so the panel must first name its level, 77.
        // Until "Reset" is tapped, the player's level stays at 30.
        game.Stored.SetString("LevelEditor_Design", """{"ID":77}""");
        Tap("Reset everything");
        game.Test.Run(0.5);
        Assert.Contains(game.Test.World.FindAll<Label>(), label => label.Text.Contains("level 77"));
        Assert.Equal(30, LevelManager.CurrentLevel);
        Tap("Reset");
        game.Test.RunUntil(() => game.Scene == "Game", atMost: 4, "The first level");
        Assert.Equal((1000, 5, 1), (game.Stored.GetFloat("Player_Money"), game.Hearts.Count, LevelManager.CurrentLevel));
        Assert.True(EventManager.instance!.analyticsServiceReady);
    }
}
