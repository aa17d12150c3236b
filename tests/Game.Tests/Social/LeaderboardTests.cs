using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

/// <summary>The board of all players, as the game asks for it.</summary>
public sealed class LeaderboardTests : IDisposable
{
    const string Board = "/proxy/api/v1/leaderboard/get_board_ext", Score = "/proxy/api/v1/leaderboard/4/score";

    readonly SocialGame game = new(level: 21);

    public void Dispose() => game.Dispose();

    LeaderboardContainer Ask() => game.Test.Await(Leaderboard.Ask()).Data!;

    [Fact]
    public void The_player_stands_there_with_the_level_and_face_of_this_moment()
    {
        Assert.Equal(21, Ask().global.records.Own!.score);
        game.Stored.SetInt("LEVEL", 200);
        UserProfileManager.ChoosePortrait(5);
        var rows = Ask().global.records;
        var own = rows.Own!;
        Assert.Equal((200, "5"), (own.score, own.profilePicture));
        Assert.Equal(rows.OrderByDescending(row => row.score), rows);
        Assert.True(rows.Place < rows.Count);
        Assert.All(Ask().local.records, row => Assert.Equal(own.country, row.country));
    }

    [Theory]
    [InlineData(Turn.Fails)]
    [InlineData(Turn.Offline)]
    [InlineData(Turn.Lost)]
    [InlineData(Turn.Late)]
    public void All_who_wait_hear_of_a_failure_and_can_ask_again(Turn turn)
    {
        game.Trouble.Always(Board, turn);
        Task<Answer<LeaderboardContainer>>[] all = [Leaderboard.Ask(), Leaderboard.Ask()];
        Assert.All(game.Test.Await(Task.WhenAll(all)), answer => Assert.True(answer is { Data: null, Message.Length: > 0 }));
        game.Trouble.Always(Board, Turn.Usual);
        Assert.NotEmpty(Ask().global.records);
    }

    [Fact]
    public void Levels_won_without_a_network_are_told_in_a_later_menu()
    {
        game.Trouble.Always(Score, Turn.Offline);
        game.Stored.SetInt("LEVEL", 25);
        Leaderboard.InMenu();
        game.Test.Run(1);
        game.Trouble.Always(Score, Turn.Usual);
        Leaderboard.InMenu();
        game.Test.Run(1);
        Assert.Equal(25, (int)game.Storage.Row("SELECT score FROM scores")!["score"]!);
    }

    [Fact]
    public void A_monthly_board_counts_each_won_level_once_also_of_those_who_have_yet_to_see_it()
    {
        game.Stored.SetInt("LEVEL", 10);
        RemoteConfig.GetInstance().Set("Leaderboard_Settings", """{"monthly_active":true}""");
        Assert.Equal(0, Ask().global.records.Own!.score);
        Leaderboard.Won();
        game.Trouble.Then("/proxy/api/v1/leaderboard/5/score", Turn.Lost);
        Leaderboard.InMenu();
        game.Test.Run(1);
        Leaderboard.Won();
        for (var visits = 0; visits < 3; visits++)
        {
            Leaderboard.InMenu();
            game.Test.Run(1);
        }
        Assert.Equal(2, Ask().global.records.Own!.score);
    }
}
