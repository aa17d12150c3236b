using CoachHop.Engine;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

// The player leaves the server of his friend.
partial class FriendTests
{
    /// <summary>The server is off when Ben leaves it, and still off when he starts the game again.</summary>
    [Fact]
    public void A_leader_who_leaves_a_server_that_is_off_hands_over_the_team_as_soon_as_it_answers()
    {
        Assert.Null(Join(invitation));
        Assert.True(game.Test.Await(Teams.Create(new("Night Riders", 0, "", TeamType.Open, 0))).IsSuccess);
        var team = Team;
        anna.Ask("/team/join", new { team_id = team });
        game.Trouble.SetAlways("/proxy/api/v1/team/leave", CallOutcome.Offline);
        FriendServerClient.Leave();
        LetTimePass();
        isServerOff = true;
        game.Restart();
        Assert.Equal(["Ben", "Anna"], Members());

        isServerOff = false;
        game.Restart();
        Assert.Equal(["Anna"], Members());
        Assert.False(FriendServerClient.IsJoined);
        var requests = 0;
        town.Meanwhile = () => requests++;
        game.Restart();
        Assert.Equal(0, requests);

        IEnumerable<string> Members() => anna.Ask("/team/detail", new { team_id = team })["team_members"]!
            .OrderByDescending(member => (int)member["role"]!).Select(member => (string?)member["social_id"] == anna.SocialId ? "Anna" : "Ben");
    }

    [Fact]
    public void A_late_answer_to_leaving_a_server_does_not_undo_joining_it_again()
    {
        Meet();
        game.Trouble.SetNext("/proxy/api/v1/team/leave", CallOutcome.Late);
        game.Trouble.SetNext("/proxy/api/v1/invitation", CallOutcome.Late);
        FriendServerClient.Leave();
        Assert.Null(Join(invitation));
        Assert.Equal("Back Row", game.Test.Await(Teams.FetchSuggestions()).Data!.Single().Name);
    }
}
