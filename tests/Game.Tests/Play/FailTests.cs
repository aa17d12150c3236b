/*
 * Plays a level that one move can win and drives it into the other outcomes: the time runs out,
 * the player pays to go on, gives up, pauses or leaves. The tests share the helpers Play, Lose,
 * Win and TapOn, and the stored counters, coins and lives of one game. Play has to come first,
 * because the others need a vehicle in play. Lose runs the clock down, and TapOn then leads from
 * page to page, while the asserts compare the open page with what has been paid or counted.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Play;

/// <summary>Plays levels that aren't won at the first try, because the time runs out or the player wants to leave.</summary>
public sealed partial class FailTests : FingerTests
{
    /// <summary>
    /// Seconds on the clock of a new level. Waits for a loss allow up to 70 seconds, so this has to
    /// stay well below that.
    /// </summary>
    const int Shortest = 30;

    /// <summary>
    /// Takes the life for the level, which opening the scene directly doesn't do. The 5 lives
    /// become 4: a win brings the count back to 5, leaving keeps it at 4, and another try lowers it
    /// to 3.
    /// </summary>
    public FailTests() => Hearts.PayForLevel();

    HeartControl Hearts => NoADSControl.instance!.heartControl;
    string Scene => Test.World.Scenes.Active.Name;

    /// <summary>
    /// OneMove raises lastId while it makes the design, so the design must be added before lastId
    /// is passed on. The first level has the ID 80001.
    /// </summary>
    void Play()
    {
        LevelManager.instance!.Add(OneMove());
        finger.Play(lastId, Shortest);
    }

    /// <summary>
    /// Works only while the red seat is still on cell 2 and the clock hasn't run out.
    /// </summary>
    void Win()
    {
        finger.Move(2, 7);
        Test.RunUntil(() => Page == "Level complete!", 15, "The win");
    }

    /// <summary>Moves a seat to start the clock, and lets the time run out.</summary>
    void Lose(int from = 16, int to = 17)
    {
        // Moving the blue seat leaves the way to the red one closed, so the level can't be won by
        // accident. The seat stays where it was dropped when a level is continued, so the next
        // loss needs Lose(17, 16), and the one after that Lose() again.
        finger.Move(from, to);
        Test.RunUntil(() => Level.gameEnd, 70, "The end of the time");
        Test.Run(3);
    }

    /// <summary>
    /// The wait gives the next page or scene time to open before the caller looks at it.
    /// </summary>
    void TapOn(string name, double andWait = 1)
    {
        Test.Tap(name);
        Test.Run(andWait);
    }

    [Fact]
    public void The_clock_ticks_audibly_in_the_last_ten_seconds()
    {
        Play();
        finger.Move(16, 17);
        List<int> ticks = [];
        // The condition also serves as a probe: whenever it is checked while the clip plays, it
        // notes the seconds left. The same second is noted many times, which Distinct evens out
        // below.
        Test.RunUntil(() =>
        {
            if (SoundManager.instance!.sourceList.Exists(source => source.IsPlaying && source.Clip?.Name == "clock"))
                ticks.Add(Display.totalSeconds);
            return Level.gameEnd;
        }, 70, "The end of the time");

        // Expects 10, 9, 8 and so on down to 1. A tick at 11 or at 0 would fail the test as well
        // as a missing one.
        Assert.Equal(Enumerable.Range(1, 10).Reverse(), ticks.Distinct());
    }

    /// <summary>
    /// Follows the money through two continues: 1000 - 250 = 750, then 750 - 400 = 350, and the
    /// reward of the win on top.
    /// </summary>
    [Fact]
    public void A_lost_level_can_be_continued_for_coins_and_then_won()
    {
        Play();
        Lose();
        Assert.Equal((1, 1, 1000f), (Stored.GetInt("LEVEL_FailCounter"), Stored.GetInt("LevelAgain"), GameManager.instance!.money));

        Assert.Equal(0, finger.Panel.DoorOpening);

        TapOn("Keep playing");
        Assert.Equal((750f, 20, false), (GameManager.instance.money, Display.totalSeconds, Level.gamePaused));
        // After five seconds the clock still shows 20, because it waits for a move. The door,
        // which closed with the loss, has opened again.
        Test.Run(5);
        Assert.Equal(1, finger.Panel.DoorOpening);
        Assert.Equal((20, false), (Display.totalSeconds, Page == "Time's up!"));

        // The second continue costs more. Each loss is counted once.
        Lose(17, 16);
        Assert.Equal(2, Stored.GetInt("LEVEL_FailCounter"));
        TapOn("Keep playing");
        Assert.Equal((350f, 20), (GameManager.instance.money, Display.totalSeconds));

        Win();
        // The win clears the count of losses and gives back the life that was paid at the start.
        Assert.Equal((0, 350f + Display.odulParasi, 5), (Stored.GetInt("LEVEL_FailCounter"), GameManager.instance.money, Hearts.Count));
    }

    [Fact]
    public void A_level_that_has_begun_is_paused_when_another_window_comes_to_the_front()
    {
        Play();
        // Nothing has been moved yet, so the clock stands still and no pause page is needed.
        LookAway();
        Assert.Null(Page);
        // A window can receive clicks without being in front.
        finger.Move(16, 17);
        Test.Run(1);
        Assert.Null(Page);

        LookAway();
        Assert.Equal("Paused", Page);
        var seconds = Display.totalSeconds;
        Test.Run(3);
        Assert.Equal(seconds, Display.totalSeconds);
        TapOn("Continue");
        Test.Run(2);
        Assert.Equal((null, true), (Page, Display.totalSeconds < seconds));

        // Losing the focus is what counts, not being without it. The window must therefore get the
        // focus first, and a frame has to pass in between so that the game notices both changes.
        void LookAway()
        {
            Test.World.SetFocus(true);
            Test.RunFrame();
            Test.World.SetFocus(false);
            Test.Run(1);
        }
    }

    [Fact]
    public void Clicks_meant_for_seats_do_not_give_up_the_level_when_the_time_is_up()
    {
        Play();
        finger.Move(16, 17);
        // Lose would wait three more seconds. The clicks have to come soon after the page opens,
        // when a player may still be aiming at seats.
        Test.RunUntil(() => Page == "Time's up!", 70, "The end of the time");
        var left = Level.customerControl.WaitingCount;
        Assert.Contains(Ui.TopPage!.Body.GetAllBelow<Engine.Label>(), label => label.Text.StartsWith("Only") && label.Text.Contains($">{left}<"));
        foreach (var seconds in (double[])[0.6, 1])
        {
            Test.Run(seconds);
            Test.Tap(new Vector2(0, -900));
            Test.Hit(Engine.Key.Escape);
            Assert.Equal("Time's up!", Page);
        }
        Test.Tap("Close");
        Assert.Equal("Not this time!", Page);
    }

    [Fact]
    public void The_offer_to_keep_playing_stays_open_without_enough_coins_and_a_new_try_costs_a_life()
    {
        Play();
        // One coin less than the 250 that the first continue costs.
        Stored.SetFloat("Player_Money", 249);
        Lose();
        TapOn("Keep playing");
        Assert.Equal((249f, true, true), (GameManager.instance!.money, Level.gameEnd, Page == "More coins needed"));
        Test.Tap(Ui.TopPage!.CloseButton!.Owner);
        Test.Run(1);
        Assert.Equal("Time's up!", Page);

        TapOn("Close");
        Assert.Equal("Not this time!", Page);
        TapOn("Try again");
        Assert.Equal(("Game", 3, Shortest), (Scene, Hearts.Count, Display.totalSeconds));
        // Try again opens the scene anew, so the seats can't be touched until the new vehicle has
        // arrived.
        Test.RunUntil(() => Level.seatPanel != null && !Level.busMoving);

        // Without lives, no new try begins, and a page offers lives instead.
        Lose();
        Stored.SetInt("Heart", 0);
        TapOn("Close");
        TapOn("Try again");
        Assert.Equal(("Lives", true), (Page, Level.gameEnd));
    }

    /// <summary>
    /// Players can pay to continue a lost level. The clock then waits for their next move, so the freeze booster has to wait, too.
    /// </summary>
    [Fact]
    public void A_freeze_does_not_run_out_while_a_continued_level_waits_for_a_move()
    {
        Stored.SetInt("LEVEL", 60);
        Stored.SetInt("Booster_3", 1);
        Stored.SetInt("Booster_Free_3", 1);
        Play();
        Lose();
        TapOn("Keep playing");
        TapOn("Freeze");
        // The same 12 seconds pass before and after the move. Only those after it use up the
        // freeze.
        Test.Run(12);
        Assert.Equal((true, 1f), (Level.freezing, Level.RemainingFreeze));
        finger.Move(17, 16);
        Test.Run(12);
        Assert.False(Level.freezing);
    }

    /// <summary>A player who presses Enter on page after page mustn't spend coins.</summary>
    [Fact]
    public void The_Enter_key_spends_no_coins_after_a_loss_and_bought_lives_are_shown()
    {
        Play();
        // Must be set before the loss, so that the page after it speaks of the last life.
        Stored.SetInt("Heart", 0);
        Lose();
        Enter("Time's up!");
        TapOn("Close");
        Assert.Equal("That was your last life.", Lives());
        Enter("Lives");
        Enter("Lives");
        // Five lives cost 900 of the 1000 coins that the Enter key has left untouched.
        TapOn("Refill");
        Assert.Equal(("Not this time!", "You have 5 lives left.", 100), (Page, Lives(), GameManager.instance!.money));

        // Finds the sentence about lives by the letters that "life" and "lives" share. Single
        // fails if no label or a second one contains them.
        static string Lives() => Ui.TopPage!.Body.GetAllBelow<Engine.Label>().Single(label => label.Text.Contains("li")).Text;

        void Enter(string then)
        {
            Test.Hit(Engine.Key.Enter);
            Test.Run(0.6);
            Assert.Equal((then, 1000f), (Page, GameManager.instance!.money));
        }
    }

    [Fact]
    public void The_pause_page_closes_when_the_last_passenger_sits_down()
    {
        Play();
        finger.Move(2, 7);
        // The last passenger is on the way now, so the win comes although the pause page is open.
        Test.RunUntil(() => Level.readyEnding);
        Test.Tap("Pause");
        Assert.True(Level.gamePaused);
        Test.RunUntil(() => GameManager.instance!.fin, 10, "The win");
        Assert.Equal((null, false), (Page, Level.gamePaused));
        Test.RunUntil(() => Page == "Level complete!", 3, "The win panel");
    }

    [Fact]
    public void The_player_is_told_what_else_is_lost_before_giving_up_a_level()
    {
        Play();
        RemoteConfig.GetInstance().Set("TurbulenceChallange", "true");
        Stored.SetInt("TrbStarting", 1);
        finger.Move(16, 17);
        TapOn("Pause");
        TapOn("Quit");
        TapOn("Leave");
        var seconds = Display.totalSeconds;
        Test.Run(3);
        Assert.Equal(("Don't give up!", seconds), (Page, Display.totalSeconds));
        var continues = 0;
        EventBus.Instance.Subscribe<LevelFailKeepPlaying>(_ => continues++);
        TapOn("Keep playing");
        // The level wasn't lost yet, so the player can go on for free, and no loss has to be undone.
        Assert.Equal((false, 0, 1000f, 0), (Level.gamePaused, Stored.GetInt("turbulenceFail"), GameManager.instance!.money, continues));

        // The seat is on cell 17 since the move that started the clock.
        Lose(17, 16);
        // The loss is noted at once and taken back by paying. Giving up afterwards lets it stand.
        Assert.Equal(1, Stored.GetInt("turbulenceFail"));
        TapOn("Keep playing");
        Assert.Equal(0, Stored.GetInt("turbulenceFail"));
        Lose();
        TapOn("Close");
        Assert.Equal("Don't give up!", Page);
        TapOn("Give up");
        Assert.Equal(("Not this time!", 1, 1), (Page, Stored.GetInt("turbulenceFail"), Stored.GetInt("TrbResetInGame")));
        TapOn("Menu", andWait: 1.5);
        Assert.Equal(("Main", 4), (Scene, Hearts.Count));
    }

    [Fact]
    public void The_Super_Rocket_is_lost_only_when_the_player_gives_up_the_level()
    {
        RemoteConfig.GetInstance().Set("rocket_booster_config",
            """{"IsActive": true, "UnlockLevel": 1, "IsSuperPowerUpActive": true, "SuperPowerUpActivateWinCount": 3}""");
        // Three wins in a row are just what the setting above asks for, so there is something to
        // lose.
        StoredPreferencesManager.SetRocketBoosterSuperPowerUpConsecutiveWinCount(3);
        Play();
        Lose();
        TapOn("Close");
        Assert.Single(Ui.TopPage!.Body.Child("Card")!.Children, child => child.Name == "Stake");
        TapOn("Keep playing");
        Assert.Equal(3, StoredPreferencesManager.GetRocketBoosterSuperPowerUpWinCount());
        Lose(17, 16);
        TapOn("Close");
        TapOn("Give up");
        Assert.Equal(0, StoredPreferencesManager.GetRocketBoosterSuperPowerUpWinCount());
    }

    [Theory]
    [InlineData(10, "20 20 20 30 40 50 50")]
    [InlineData(9, "20 20 20 20")]
    public void The_offer_to_keep_playing_grows_after_several_losses_from_level_10_on(int level, string offers)
    {
        Stored.SetInt("LEVEL", level);
        RemoteConfig.GetInstance().Set("ExtraSecondActive", "true");
        Assert.Equal(offers, string.Join(' ', offers.Split(' ').Select(_ =>
        {
            // Each round makes a new offer, so the number of losses has to outlast the object. At
            // level 10 the fourth loss is the first to add 10 seconds, and 50 is the limit.
            var offer = new FailOffer();
            offer.CountLoss();
            return offer.extraSeconds;
        })));
    }

    /// <summary>The publisher may set a number to 0 to switch something off.</summary>
    [Theory]
    [InlineData("ExtraSeconds", "0", 20)]
    [InlineData("ExtraSeconds", "-5", 20)]
    [InlineData("ExtraSecondMaxValue", "0", 20)]
    [InlineData("ExtraSecondIncreaseAmount", "-50", 1)]
    [InlineData("ExtraSecondIncreaseAmount", "2000000000", 50)]
    public void The_offer_to_keep_playing_always_adds_time_even_with_unsuitable_settings(string key, string value, int seconds)
    {
        RemoteConfig.GetInstance().Set(key, value);
        // The increase only matters after several losses, so those cases start with a count of 6.
        // Two steps of 2000000000 would already exceed an int, yet the offer must stop at 50, and
        // a negative step must leave at least 1 second.
        StoredPreferencesManager.SetExtraSecondsCounter(key == "ExtraSecondIncreaseAmount" ? 6 : 0);
        Assert.Equal(seconds, new FailOffer().extraSeconds);
    }
}
