/*
 * Checks what the game gets when it asks for the leaderboard, and when it reports won levels. Each
 * test runs in its own game, whose menu opens at level 21 on the test services. Ask sends a
 * request and waits for its answer, while Trouble disturbs calls by their address. Reports start
 * from visits to the menu, so those tests call OnMenuBuilt and then let a second pass.
 */
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

/// <summary>The game's requests for the leaderboard of all players.</summary>
public sealed class LeaderboardTests : IDisposable
{
    const string Board = "/proxy/api/v1/leaderboard/get_board_ext", Score = "/proxy/api/v1/leaderboard/4/score";

    readonly SocialGame game = new(level: 21);

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Works only where the request is expected to succeed, because a failed answer has no Data.
    /// </summary>
    LeaderboardContainer Ask() => game.Test.Await(Leaderboard.Ask()).Data!;

    [Fact]
    public void The_leaderboard_shows_the_player_with_the_current_level_and_portrait()
    {
        Assert.Equal(21, Ask().global.records.OwnRow!.score);
        game.Stored.SetInt("LEVEL", 200);
        UserProfileManager.ChoosePortrait(5);
        var rows = Ask().global.records;
        var own = rows.OwnRow!;
        Assert.Equal((200, "5"), (own.score, own.profilePicture));
        // The sort is stable, so rows with equal scores pass in whatever order they came.
        Assert.Equal(rows.OrderByDescending(row => row.score), rows);
        Assert.True(rows.Place < rows.Count);
        Assert.All(Ask().local.records, row => Assert.Equal(own.country, row.country));
    }

    [Theory]
    [InlineData(CallOutcome.Fails)]
    [InlineData(CallOutcome.Offline)]
    [InlineData(CallOutcome.Lost)]
    [InlineData(CallOutcome.Late)]
    public void A_failed_request_is_reported_to_all_its_callers_and_can_be_repeated(CallOutcome outcome)
    {
        game.Trouble.SetAlways(Board, outcome);
        // Both requests start before either is awaited, so the second caller can't benefit from a
        // finished first one.
        Task<Answer<LeaderboardContainer>>[] all = [Leaderboard.Ask(), Leaderboard.Ask()];
        Assert.All(game.Test.Await(Task.WhenAll(all)), answer => Assert.True(answer is { Data: null, Message.Length: > 0 }));
        game.Trouble.SetAlways(Board, CallOutcome.Usual);
        Assert.NotEmpty(Ask().global.records);
    }

    [Fact]
    public void Levels_won_without_a_network_are_reported_at_a_later_visit_to_the_menu()
    {
        game.Trouble.SetAlways(Score, CallOutcome.Offline);
        game.Stored.SetInt("LEVEL", 25);
        Leaderboard.OnMenuBuilt();
        game.Test.Run(1);
        game.Trouble.SetAlways(Score, CallOutcome.Usual);
        Leaderboard.OnMenuBuilt();
        game.Test.Run(1);
        Assert.Equal(25, (int)game.Storage.Row("SELECT score FROM scores")!["score"]!);
    }

    /// <param name="retryTime">The computer's clock when the unanswered report is sent again. At first, it is 12:00.</param>
    [Theory]
    [InlineData("12:01")]
    [InlineData("10:30")]
    public void A_monthly_leaderboard_counts_each_won_level_once_even_if_an_answer_is_lost(string retryTime)
    {
        game.Stored.SetInt("LEVEL", 10);
        RemoteConfig.GetInstance().Set("Leaderboard_Settings", """{"monthly_active":true}""");
        Assert.Equal(0, Ask().global.records.OwnRow!.score);
        Leaderboard.OnLevelWon();
        // The report arrives and only its answer is lost, so the game has to send again something
        // that was already counted.
        game.Trouble.SetNext("/proxy/api/v1/leaderboard/5/score", CallOutcome.Lost);
        Leaderboard.OnMenuBuilt();
        game.Test.Run(1);
        // At 10:30 the clock is behind the first report, so a repetition can't be recognised by a
        // later time.
        game.Menu.MoveTo($"2026-03-03 {retryTime}");
        Leaderboard.OnLevelWon();
        for (var visits = 0; visits < 3; visits++)
        {
            Leaderboard.OnMenuBuilt();
            game.Test.Run(1);
        }
        // Two wins give 2. It would be 3 if the repeated report counted again, and 1 if the second
        // win were dropped.
        Assert.Equal(2, Ask().global.records.OwnRow!.score);
    }
}
