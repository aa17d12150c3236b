/*
 * Plays contests in a simulated game and compares what the game shows, what it has stored and what
 * the services have in their database. The constructor switches the weekly contest on and joins
 * it, so a test begins inside a running contest. The test then wins levels, and moves the time
 * either with Restart, which starts the game anew, or with Menu.MoveTo, which keeps it running.
 * Trouble disturbs chosen calls and must be set before they are made. Calls run in the background,
 * so a test lets time pass with Run, RunUntil or Await before it checks their effect.
 */
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

/// <summary>The weekly contest and the Drivers Cup, also while the services are slow, can't be reached, or have lost data.</summary>
public sealed partial class ContestTests : IDisposable
{
    /// <summary>
    /// Paths of the calls that tests disturb: the reports of points and the claims of prizes.
    /// </summary>
    const string Scores = "/proxy/api/v1/tournament/scores", Claim = "/proxy/api/v1/tournament/result/claim";

    readonly SocialGame game = new(level: 40);
    readonly HashSet<string> seen = [];

    public ContestTests() => Begin();

    public void Dispose() => game.Dispose();

    static Contest Week => Contests.Week;
    Trouble Trouble => game.Trouble;
    int Coins => (int)game.Stored.GetFloat("Player_Money");

    /// <summary>
    /// The settings come first, because the visit that follows joins a contest only if it is
    /// switched on and the player's level is high enough. Level 40 just meets this limit.
    /// </summary>
    void Begin()
    {
        RemoteConfig.GetInstance().Set("tournament_settings", """{"weekly_tournament_active":true,"unlockLevel":40}""");
        Visit();
    }

    /// <summary>Brings the contests up to date, as when the player comes into the menu.</summary>
    void Visit()
    {
        Contests.OnMenuBuilt();
        game.Test.Run(1);
    }

    /// <summary>
    /// Tests that call game.Restart directly go without the settings and the extra visit that Begin
    /// adds here.
    /// </summary>
    void Restart(string moment)
    {
        game.Restart(moment);
        Begin();
    }

    /// <summary>
    /// The two seconds after each win let its report go out separately, so Win(400) takes 800
    /// seconds of game time. Week.Add(400) gives the same points in one step.
    /// </summary>
    void Win(int levels = 1)
    {
        for (; levels > 0; levels--)
        {
            WeeklyContest.OnLevelWon();
            game.Test.Run(2);
        }
    }

    /// <summary>The player's points that the services have counted, in all contests together.</summary>
    int Counted => (int)game.Storage.Row("SELECT COALESCE(SUM(score), 0) AS score FROM points")!["score"]!;

    [Fact]
    public void Every_win_counts_once_even_if_the_answer_is_late_or_lost()
    {
        Assert.Equal(30, Week.Rows.Count);
        Assert.Equal(0, Week.Rows.OwnRow!.score);

        Trouble.SetAlways(Trouble.Network, CallOutcome.Offline);
        Win(5);
        // The board already shows the five wins, although the services have counted none of them.
        Assert.Equal((5, 0), (Week.Rows.OwnRow!.score, Counted));
        Trouble.SetAlways(Trouble.Network, CallOutcome.Usual);
        Trouble.SetNext(Scores, CallOutcome.Late, CallOutcome.Lost);
        Win(2);
        Visit();
        Assert.Equal(7, Week.Rows.OwnRow!.score);
        Restart("2026-03-03 13:00");
        game.Test.Run(40);
        // 5 wins offline and 2 with a late or lost answer make 7. The services would have more if
        // they counted a repeated report again, and fewer if the game dropped one.
        Assert.Equal((7, 7), (Week.Rows.OwnRow!.score, Counted));
        Assert.Equal(1, Week.Place);
    }

    /// <summary>
    /// The timeout for reports of points is usually five seconds. A setting of 0 seconds is ignored, because it must be a mistake.
    /// </summary>
    [Theory]
    [InlineData("20", 12)]
    [InlineData("0", 4)]
    public void The_timeout_for_reporting_points_comes_from_the_remote_configuration(string seconds, double lateness)
    {
        RemoteConfig.GetInstance().Set("tournament_add_scores_timeout", seconds);
        Trouble.Lateness = lateness;
        Trouble.SetNext(Scores, CallOutcome.Late);
        WeeklyContest.OnLevelWon();
        game.Test.Run(Trouble.Lateness + 1);
        // A key that remains here means that the game gave up on the report. An answer after 12
        // seconds arrives within 20 but not within the usual 5, and one after 4 seconds arrives
        // only if the setting of 0 is ignored.
        Assert.DoesNotContain(game.Stored.All.Keys, key => key.StartsWith("OfflineScores"));
    }

    [Theory]
    [InlineData(CallOutcome.Usual)]
    [InlineData(CallOutcome.Lost)]
    [InlineData(CallOutcome.Late)]
    [InlineData(CallOutcome.Offline)]
    public void A_won_weekly_contest_pays_once_even_if_the_answer_comes_after_the_next_start(CallOutcome outcome)
    {
        Win(400);
        Restart("2026-03-10 12:00");
        Assert.Equal(1, Week.PendingResult!.place);
        // The finished and the running contest have consecutive schedule numbers, so no week was
        // skipped.
        Assert.Equal(2, Week.Run!.schedule_id - Week.PendingResult.run.schedule_id + 1);
        var before = Coins;

        Trouble.SetNext(Claim, outcome);
        _ = Week.Claim();
        game.Test.Run(0.5);
        // Half a second is enough only for an undisturbed claim. In the other cases nothing may be
        // paid before the services have confirmed it.
        Assert.Equal(outcome == CallOutcome.Usual ? before + 1200 : before, Coins);
        if (outcome != CallOutcome.Usual)
            Restart("2026-03-10 12:01");
        // The claim isn't repeated by the test, so the game has to finish it by itself within this
        // time.
        game.Test.Run(35);
        Assert.Equal((before + 1200, null), (Coins, Week.PendingResult));
        Visit();
        Restart("2026-03-10 13:00");
        Assert.Equal((before + 1200, null), (Coins, Week.PendingResult));
    }

    /// <summary>
    /// A player who returns after a week already has enough pages to read, so there is none about a contest without a win.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void The_end_of_a_weekly_contest_is_shown_only_to_players_who_have_won_a_level_in_it(int wins)
    {
        game.Menu.MoveTo("2026-03-05 12:00");
        var before = Week.Run;
        Win(wins);
        Restart("2026-03-10 12:00");
        // The next contest begins in both cases. Only the result depends on whether there was a
        // win.
        Assert.Equal((wins > 0, true), (Week.HasUnclaimedResult, Week.Run != before));
    }

    [Fact]
    public void The_end_of_a_Drivers_Cup_without_a_chest_is_shown_only_once()
    {
        Contests.Cup.Add(1);
        game.Test.Run(2);
        game.Restart("2026-03-12 12:00");
        ReadAll();
        Assert.Contains("Drivers Cup", seen);
        game.Test.Open("Main");
        seen.Clear();
        ReadAll();
        Assert.DoesNotContain("Drivers Cup", seen);
    }

    [Fact]
    public void No_invitation_to_the_next_Drivers_Cup_opens_after_the_player_has_seen_a_cup_end()
    {
        DriversCup.OnLevelWon(LevelDifficulty.Normal);
        ReadAll();
        game.Test.Tap("cup");
        game.Test.Run(1);
        game.Menu.MoveTo("2026-03-12 12:00");
        game.Test.RunUntil(() => game.Test.Shows("Continue"), 40, "The end of the cup");
        game.Test.Run(0.5);
        // Forgets the pages seen so far, because the invitation and the other pages of the cup can
        // have the same name.
        seen.Clear();
        game.Test.Tap("Continue");
        ReadAll();
        Assert.DoesNotContain("Drivers Cup", seen);
    }

    /// <summary>While the menu stays open, it is rebuilt every hour. That doesn't count as another visit.</summary>
    [Fact]
    public void The_page_about_the_end_of_a_Drivers_Cup_comes_back_at_the_next_visit_and_not_every_hour()
    {
        for (var win = 0; win < 99; win++)
            DriversCup.OnLevelWon(LevelDifficulty.VeryHard);
        ReadAll();
        game.Menu.MoveTo("2026-03-12 12:00");
        game.Test.RunUntil(() => Contests.Cup.HasUnclaimedResult, 70, "The end of the cup");
        Assert.True(IsShown());
        for (var hour = 0; hour < 3; hour++)
        {
            game.Test.World.RunFrame(3600);
            Assert.False(IsShown());
        }
        game.Test.Open("Main");
        Assert.True(IsShown());

        // Looking also closes the pages and clears the list, so each call tells only what has
        // opened since the call before.
        bool IsShown()
        {
            seen.Clear();
            ReadAll();
            return seen.Contains(Contests.Cup.Title);
        }
    }

    [Fact]
    public void The_menu_sign_of_the_Drivers_Cup_shows_an_unopened_chest_before_the_place_in_the_next_cup()
    {
        for (var win = 0; win < 99; win++)
            DriversCup.OnLevelWon(LevelDifficulty.VeryHard);
        game.Menu.MoveTo("2026-03-12 12:00");
        game.Test.RunUntil(() => Contests.Cup.HasUnclaimedResult && DriversCup.IsOn, 70, "The next cup");
        // A win in the new cup gives the player a place there, which the sign must hold back while
        // the old chest is unopened.
        DriversCup.OnLevelWon(LevelDifficulty.VeryHard);
        game.Test.Open("Main");
        ReadAll();
        Assert.Equal("1", game.Menu.BadgeOf("cup"));
        // Claim returns null on success and otherwise the reason for the refusal.
        Assert.Null(game.Test.Await(Contests.Cup.Claim()));
        ReadAll();
        Assert.Equal(Rivals.OrdinalOf(Contests.Cup.Place), game.Menu.BadgeOf("cup"));
    }

    /// <summary>Closes the pages that open by themselves, and remembers their names.</summary>
    void ReadAll()
    {
        // Pages can open one after another, so each page restarts the count. The loop ends once
        // four seconds have passed without a new one, which is eight steps of half a second.
        for (var calm = 0; calm < 8; calm++)
        {
            if (Ui.TopPage is { } page)
            {
                // The name has to be read before the page is closed. Only the page on top is
                // remembered in each step.
                seen.Add(page.Owner.Name);
                calm = 0;
            }
            Ui.ClosePages();
            game.Test.Run(0.5);
        }
    }

    [Fact]
    public void A_late_prize_is_shown_even_if_another_weekly_contest_has_ended_without_one()
    {
        Win(400);
        Restart("2026-03-10 12:00");
        Trouble.SetAlways(Trouble.Network, CallOutcome.Offline);
        _ = Week.Claim();
        game.Test.Run(1);
        // The week from 9 to 16 March has passed without a win, so it has no result that could
        // take the place of the unpaid prize.
        Restart("2026-03-17 12:00");
        game.Test.RunUntil(IsShown, 30, "The prize");

        bool IsShown()
        {
            if (game.Test.World.FindAll<Label>().Any(label => label.Text == "Weekly Contest: you came 1st!"))
                return true;
            // Other pages open before the prize.
            Ui.TopPage?.Close();
            // RunUntil asks again later, when the next page has had time to open.
            return false;
        }
    }

    /// <summary>When the player claims the prizes, the next weekly contest and the next Drivers Cup have already begun.</summary>
    /// <param name="board">What happens to the first two requests for the final leaderboards.</param>
    [Theory]
    [InlineData(CallOutcome.Usual)]
    [InlineData(CallOutcome.Lost)]
    public void Reports_about_finished_contests_contain_nothing_about_the_next_ones(CallOutcome board)
    {
        // Both times are taken before the contests end, because afterwards Week and Cup describe
        // the next ones. A report that mixed them up would contain 0 wins and a different time.
        var week = HoursOf(Week);
        var cup = HoursOf(Contests.Cup);
        DriversCup.OnLevelWon(LevelDifficulty.Hard);
        Win();
        game.Menu.MoveTo("2026-03-09 12:00");
        Trouble.SetNext("/proxy/api/v1/tournament/get_board", board, board);
        game.Test.RunUntil(() => Week.HasUnclaimedResult && Contests.Cup.HasUnclaimedResult && DriversCup.IsOn, 70, "The ends");
        _ = Week.Claim();
        _ = Contests.Cup.Claim();
        game.Test.Run(1);
        Assert.Equal((1, week), Reported("weekly_tournament_finished", "levels_played"));
        Assert.Equal((1, cup), Reported("DriversCup_Finished", "LevelPassed"));

        // Rounding to a tenth of an hour, which is six minutes, hides the few seconds that pass
        // during the test.
        static double HoursOf(Contest contest) => Math.Round(contest.TimeLeft.TotalHours, 1);

        static (int, double) Reported(string name, string wins)
        {
            var values = EventSink.Current.RecentEvents.First(sent => sent.Name == name).Parameters.ToDictionary();
            return ((int)values[wins], Math.Round((double)values["remaining_time"], 1));
        }
    }

    [Fact]
    public void A_refused_claim_returns_the_reason_and_can_be_repeated()
    {
        Win(400);
        Restart("2026-03-10 12:00");
        Trouble.SetNext(Claim, new Reply(400, """{"error_code":7,"msg":"Not today."}"""));
        Assert.Equal("Not today.", game.Test.Await(Week.Claim()));
        Win();
        // The refused prize still waits with its first place, while the new win counts in the
        // contest that is running now.
        Assert.Equal((1, 1), (Week.PendingResult!.place, Week.Rows.OwnRow!.score));
        Assert.Null(game.Test.Await(Week.Claim()));
        Assert.Null(Week.PendingResult);
    }

    [Fact]
    public void A_contest_that_is_switched_off_does_not_continue_or_count_wins()
    {
        RemoteConfig.GetInstance().Set("tournament_settings", """{"isActive":false,"weekly_tournament_active":true,"unlockLevel":40}""");
        Win();
        game.Menu.MoveTo("2026-03-10 12:00");
        game.Test.Run(40);
        Assert.Equal((null, 0), (Week.Run, Counted));
        // The one row is the contest that the constructor joined before the switch. A second row
        // would mean that the player had joined the following week.
        Assert.Single(game.Storage.Rows("SELECT schedule_id FROM contests WHERE tournament_id = 3"));
    }

    [Fact]
    public void A_player_who_joins_a_Drivers_Cup_shortly_before_its_end_and_wins_no_level_gets_no_prize()
    {
        game.Restart("2026-03-09 09:59");
        // So early a finish can put a player without points among the first three, so the place
        // alone must not earn a prize.
        Assert.InRange(Contests.Cup.Place, 1, 3);
        game.Restart("2026-03-09 10:01");
        Assert.Null(Contests.Cup.PendingResult);
    }

    [Fact]
    public void Only_the_last_of_several_contest_results_without_a_prize_is_kept_until_it_is_read()
    {
        for (var day = 3; day <= 24; day += 7)
        {
            Restart($"2026-03-{day} 12:00");
            Win();
        }
        // Three contests have ended with one win each and a fourth is running, yet only two boards
        // are still stored. The pending result is the latest one, and no older result follows once
        // it is claimed.
        Assert.Equal(2, game.Stored.All.Keys.Count(key => key.StartsWith("TournamentBoardResponseKey-3-")));
        Assert.Equal("2026-03-23", $"{Week.PendingResult!.run.End:yyyy-MM-dd}");
        Assert.Null(game.Test.Await(Week.Claim()));
        Assert.Null(Week.PendingResult);
    }
}
