using CoachHop.Engine;
using CoachHop.Game.Social;
using CoachHop.Services;

namespace CoachHop.Game.Tests.Social;

// Ben leaves Anna's server.
partial class FriendTests
{
    /// <summary>The server is off when Ben first starts the game again.</summary>
    /// <param name="outcome">How the request to leave the team ended when Ben left the server.</param>
    [Theory]
    [InlineData(CallOutcome.Offline)]
    [InlineData(CallOutcome.Fails)]
    public void A_leader_who_could_not_leave_the_team_hands_it_over_at_a_later_start(CallOutcome outcome)
    {
        var team = LeadTeam();
        game.Trouble.SetAlways("/proxy/api/v1/team/leave", outcome);
        FriendServerClient.Leave();
        LetTimePass();
        isServerOff = true;
        game.Restart();
        Assert.Equal(["Ben", "Anna"], MembersOf(team));

        isServerOff = false;
        game.Restart();
        Assert.Equal(["Anna"], MembersOf(team));
        Assert.False(FriendServerClient.IsJoined);
        var requests = 0;
        town.Meanwhile = () => requests++;
        game.Restart();
        Assert.Equal(0, requests);
    }

    [Fact]
    public void A_server_that_was_off_is_not_forgotten_when_the_player_leaves_another_one()
    {
        var team = LeadTeam();
        game.Trouble.SetNext("/proxy/api/v1/team/leave", CallOutcome.Offline);
        FriendServerClient.Leave();
        LetTimePass();
        using (var other = host = new("2026-03-03 12:00"))
        {
            Assert.Null(Join($"{new Invitation(["cem.test:7443"], new('b', 64), "come in")}"));
            Assert.True(game.Test.Await(Teams.Create(new("Day Trippers", 0, "", TeamType.Open, 0))).IsSuccess);
            FriendServerClient.Leave();
            LetTimePass();
        }
        host = town;
        game.Restart();
        Assert.Equal(["Anna"], MembersOf(team));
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

    /// <summary>Makes Ben lead a team on Anna's server, with her as a member. Returns the team's id.</summary>
    string LeadTeam()
    {
        Assert.Null(Join(invitation));
        Assert.True(game.Test.Await(Teams.Create(new("Night Riders", 0, "", TeamType.Open, 0))).IsSuccess);
        anna.Ask("/team/join", new { team_id = Team });
        return Team;
    }

    /// <summary>The names of a team's members, beginning with the leader.</summary>
    IEnumerable<string> MembersOf(string team) => anna.Ask("/team/detail", new { team_id = team })["team_members"]!
        .OrderByDescending(member => (int)member["role"]!)
        .Select(member => (string?)member["social_id"] == anna.SocialId ? "Anna" : "Ben");
}
