/*
 * Reports wins and losses to the static Turbulence event and checks its state, the racers left,
 * the coins and the pages. Each test begins with the race that the constructor has joined. Levels
 * are then reported by Play, by WinAll or directly; Settle stands for the return to the menu,
 * TakeNews hands over what has happened since the last look, and Claim pays the prize. Tests of
 * the pages open the scene "Main" instead and tap their way through.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Events;

/// <summary>
/// The player joins a race of the turbulence event on a Wednesday at noon. After a lost race, the player can join the next one an hour
/// later.
/// </summary>
public sealed class TurbulenceTests : IDisposable
{
    readonly MenuWorld game = new();

    /// <summary>
    /// xUnit creates a new instance, and so a new MenuWorld, for each case. The event is switched
    /// on before Join, and the clock stands at noon by then, because the waiting times in the tests
    /// count from that moment.
    /// </summary>
    public TurbulenceTests()
    {
        game.OpenMenu(level: 40);
        Remote.Set("TurbulenceChallange", "true");
        game.MoveTo("2026-03-04 12:00");
        Turbulence.Join();
    }

    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static float Coins => IAPController.Instance!.Money;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Translates each word into the call that a level or the menu makes, in the given order. An
    /// unknown word throws, so a typing error in a test case can't pass as a step that does
    /// nothing.
    /// </summary>
    static void Play(string levels)
    {
        foreach (var end in levels.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            ((Action)(end switch
            {
                "won" => Turbulence.OnLevelWon,
                "lost" => Turbulence.OnTimeUp,
                "continued" => Turbulence.OnContinued,
                "left" => Turbulence.OnLevelGivenUp,
                "menu" => Turbulence.Settle,
                _ => throw new ArgumentException(end),
            }))();
    }

    static void WinAll() => Play(string.Join(' ', Enumerable.Repeat("won", Turbulence.Goal)));

    /// <summary>
    /// Wins count only up to the loss that ends the race: "won left won won" stays at 1. A loss
    /// that is continued at once leaves the race running, so "won lost continued won" gives 2.
    /// </summary>
    [Theory]
    [InlineData("won won", TurbulenceState.Running, 2)]
    [InlineData("won lost continued won", TurbulenceState.Running, 2)]
    [InlineData("won lost", TurbulenceState.Waiting, 1)]
    [InlineData("won left won won", TurbulenceState.Waiting, 1)]
    [InlineData("won lost left lost continued won", TurbulenceState.Waiting, 1)] // Only the second lost level was continued.
    [InlineData("won left menu won lost continued won", TurbulenceState.Waiting, 1)]
    [InlineData("won won won won won won won left", TurbulenceState.Running, 7)] // A race that is already won can't be lost.
    public void A_lost_level_ends_the_race_unless_the_player_continues_that_level(string levels, TurbulenceState state, int step)
    {
        Play(levels + " menu");
        Assert.Equal((state, step), (Turbulence.State, Turbulence.Wins));
    }

    [Fact]
    public void The_prize_for_seven_wins_is_shared_with_a_few_other_racers()
    {
        // Each seed gives other dropouts, and a failing race can be repeated with its number.
        for (var race = 0; race < 40; race++)
        {
            game.Test.World.Random = new(race);
            var others = Turbulence.Join();
            // With the player, that makes 50 racers. Distinct counts a racer who is in both lists
            // once.
            Assert.Equal(49, others.racingAvatarList.Concat(others.avatarList).Distinct().Count());
            for (var step = 0; step < Turbulence.Goal; step++)
            {
                Turbulence.OnLevelWon();
                var news = Turbulence.TakeNews();
                // At least one racer drops out with each step, but no more than half. Of 49,
                // between 1 and 24 may go.
                Assert.InRange(news.Before.Count - news.After.Count, 1, news.Before.Count / 2);
                // The list of racing avatars is full as long as enough rivals are left. After
                // that, it holds all who remain.
                Assert.Equal(Math.Min(Turbulence.CartRivalCount, news.After.Count), news.After.racingAvatarList.Count);
                // The player is aboard, too.
                Assert.Equal(news.After.Count + 1, news.After.seatList.Count(news.After.Has));
            }
            // The coins of earlier races pile up, so only the difference shows what this race has
            // paid. The bounds fit 10000 coins split among 12 or 5 winners, rounded down.
            var before = Coins;
            Assert.InRange(Turbulence.Claim(), 833, 2000);
            Assert.InRange(Coins - before, 833, 2000);
        }
    }

    /// <summary>The game is closed while the menu shows the end of a race.</summary>
    [Fact]
    public void The_prize_of_a_race_is_decided_only_once_and_paid_only_once()
    {
        WinAll();
        game.Test.Open("Main");
        game.Test.RunUntil(() => game.Test.Shows("Race"), atMost: 3, what: "The race");
        // The share is noted before the game is closed, to compare it with the one that the
        // reopened menu offers.
        var share = Turbulence.Share;
        game.Test.Run(2);
        game.Test.Open("Main");
        game.Test.RunUntil(() => game.Test.Shows("Claim"), atMost: 10, what: "The prize");
        game.Test.Run(2.5);
        // Showing the prize pays nothing yet: the player still has the 1000 coins from the start.
        Assert.Equal((share, 1000), (Turbulence.Share, Coins));
        game.Test.Tap("Claim");
        game.Test.Run(4);
        // The parts of a tuple are evaluated from left to right. The second Claim therefore runs
        // before the coins are read, and a second payment would show up in them.
        Assert.Equal((0, 1000 + share, TurbulenceState.None), (Turbulence.Claim(), Coins, Turbulence.State));
        game.WaitForTouch();
    }

    [Theory]
    [InlineData("lost", "2026-03-04 12:59", TurbulenceState.Waiting)]
    [InlineData("lost", "2026-03-04 13:00", TurbulenceState.Offered)]
    [InlineData("lost", "2025-03-04 12:00", TurbulenceState.Waiting)] // The clock was a year ahead.
    [InlineData("lost", "2025-03-04 13:00", TurbulenceState.Offered)]
    [InlineData("won", "2026-03-05 07:59", TurbulenceState.None)]
    [InlineData("won", "2026-03-05 08:00", TurbulenceState.Offered)]
    [InlineData("won", "2025-03-04 12:00", TurbulenceState.None)]
    [InlineData("won", "2025-03-05 08:00", TurbulenceState.Offered)]
    public void The_next_race_can_be_joined_an_hour_after_a_loss_or_the_day_after_a_win(string end, string moment, TurbulenceState state)
    {
        // Both ways end the race at noon. A loss leads to a wait until 13:00, a win to one until
        // 8:00 on the next day.
        if (end == "lost")
            Turbulence.OnLevelGivenUp();
        else
            WinAll();
        Turbulence.Settle();
        Turbulence.TakeNews();
        Turbulence.Claim();
        // The race ended in 2026, but the wait must count from the corrected clock. After a loss,
        // the next race is due at 13:00 on the same day of 2025, not a year later.
        if (moment.StartsWith("2025", StringComparison.Ordinal))
        {
            // The menu is already open when the computer's clock is put right.
            game.MoveTo("2025-03-04 12:00");
            Turbulence.Settle();
        }
        game.MoveTo(moment);
        Turbulence.Settle();
        Assert.Equal(state, Turbulence.State);
    }

    /// <summary>
    /// One case for each kind of mistake: six ranges where the other rows have seven, an absurdly
    /// long wait, a word instead of a range, and a percentage above 100.
    /// </summary>
    [Theory]
    [InlineData("""["10,20", "20,30", "20,30", "20,30", "20,30", "30,40"]""")]
    [InlineData("""["10,20", "20,30", "20,30", "20,30", "20,30", "30,40", "20,50"]""", "1e20")]
    [InlineData("""["10,20", "20,30", "20,30", "many", "20,30", "30,40", "20,50"]""")]
    [InlineData("""["10,20", "20,30", "20,30", "20,300", "20,30", "30,40", "20,50"]""")]
    public void Settings_that_make_no_sense_are_logged_and_the_shipped_ones_apply(string percents, string wait = "5")
    {
        Remote.Set("TurbulanceData", $$"""{"turbulanceStartingLevel": 90, "failWaitingTime": {{wait}}, "percentList": {{percents}}}""");
        WinAll();
        Assert.InRange(Turbulence.TakeNews().After.Count, 4, 11);
        // A race with all wins keeps running until its prize is claimed.
        Assert.Equal(TurbulenceState.Running, Turbulence.State);
        Assert.Contains(game.Test.LogLines, line => line.Contains("makes no sense"));
    }

    /// <summary>
    /// An empty list counts as no setting rather than a wrong one, so the usual percentages apply
    /// without a line in the log.
    /// </summary>
    [Fact]
    public void The_usual_percentages_of_racers_drop_out_if_the_settings_name_none()
    {
        Remote.Set("TurbulanceData", """{"turbulanceStartingLevel": 90, "percentList": []}""");
        WinAll();
        Assert.InRange(Turbulence.TakeNews().After.Count, 4, 11);
        Assert.DoesNotContain(game.Test.LogLines, line => line.Contains("makes no sense"));
    }

    /// <summary>Even on a very slow computer, the player must be able to leave the page that shows the race.</summary>
    [Theory]
    [InlineData("cart", "won", 1 / 60.0)]
    [InlineData("cart", "won", 0.9)]
    [InlineData("cart", "won left", 1 / 60.0)]
    [InlineData("plane", "won", 0.9)]
    [InlineData("plane", "won left", 1 / 60.0)]
    public void The_menu_shows_the_latest_events_of_a_race_once(string view, string levels, double frame)
    {
        Remote.Set("TurbulenceView", view);
        Play(levels);
        game.Test.Open("Main");
        game.Test.RunUntil(() => game.Test.Shows("Race"), atMost: 3, what: "The race");
        // The text about the result of the race must not appear before the player has seen what happens.
        Assert.False(game.Test.Shows("A lost level threw you off!"));
        // Frames get slow only once the page is there. At 0.9 seconds each, 15 seconds have room
        // for about 16 frames, and the way out must appear within them.
        game.Test.FrameTime = frame;
        game.Test.RunUntil(() => game.Test.Shows("Continue"), atMost: 15, what: "The way out");
        game.Test.FrameTime = 1 / 60.0;
        game.Test.Run(1);
        Assert.Equal((levels.EndsWith("left"), false), (game.Test.Shows("A lost level threw you off!"), game.Test.Shows("Hold on!")));
        game.Test.Tap("Continue");
        game.Test.Run(3);
        Assert.False(Ui.IsAnyPageOpen);
        game.WaitForTouch();
        // Once the page has been shown and left, nothing may remain that would open it again.
        Assert.False(Turbulence.HasNews);
    }

    /// <summary>The player has won seven levels since last seeing the race, so there is a lot to show.</summary>
    [Theory]
    [InlineData("cart")]
    [InlineData("plane")]
    public void A_tap_speeds_up_the_race_while_it_is_shown(string view)
    {
        Remote.Set("TurbulenceView", view);
        WinAll();
        game.Test.Open("Main");
        game.Test.RunUntil(() => game.Test.Shows("Race"), atMost: 3, what: "The race");
        game.Test.Run(1.5);
        // Tapped while the race is still being shown. The prize must follow within 8 seconds.
        game.Test.Tap(new Vector2(200, 600));
        game.Test.RunUntil(() => game.Test.Shows("Claim"), atMost: 8, what: "The prize");
    }

    [Fact]
    public void The_pages_before_the_first_race_lead_the_player_into_it()
    {
        // The constructor's race has to be over first. It's lost at noon and its news is taken, so
        // at 14:00 the hour has passed and the next race is on offer.
        Turbulence.OnLevelGivenUp();
        Turbulence.Settle();
        Turbulence.TakeNews();
        game.MoveTo("2026-03-04 14:00");
        game.Stored.SetInt("trbFirstTime", 0);
        game.Test.Open("Main");
        game.Test.Run(2);
        // Each tap needs the button that the one before has brought up, so the seconds give every
        // page time to appear.
        foreach (var (name, seconds) in ((string, double)[])[("turbulence", 1), ("Start", 2), ("Continue", 4.5), ("Off we go", 3), ("Continue", 3)])
        {
            game.Test.Tap(name);
            game.Test.Run(seconds);
        }
        Assert.Equal((TurbulenceState.Running, 0, false), (Turbulence.State, Turbulence.Wins, Ui.IsAnyPageOpen));
        Assert.True(game.Test.ShowsText("0/7"));
    }
}
