using CoachHop.Engine;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

/// <summary>A server that is away, has moved, or says no.</summary>
partial class TeamPagesTests
{
    /// <summary>Whoever looks at an empty list, or at an empty chat, needs no tap.</summary>
    [Fact]
    public void The_first_team_and_a_server_that_comes_back_are_seen_by_themselves()
    {
        Join();
        Assert.True(Reads("There is no team yet. Found the first one!"));
        game.Trouble.Then("/proxy/api/v1/team/suggest", Turn.Offline);
        Test.Run(9);
        Assert.True(Reads(FriendServer.NoAnswer));
        anna.Ask("/team/create", new { name = "Back Row", capacity = 50 });
        Test.Run(9);
        weather.IsDown = true;
        Tap("Join");
        Assert.True(Reads(FriendServer.NoAnswer));
        weather.IsDown = false;
        Test.Run(31);
        Assert.True(Reads($"{UserProfileManager.Name} has joined"));
    }

    /// <summary>The server's computer has got another address, so the old invitation leads nowhere.</summary>
    [Fact]
    public void A_new_invitation_leads_back_into_the_team()
    {
        Arrive();
        Tap("Join");
        game.Trouble.Always("/proxy/api/v1/player", Turn.Offline);
        weather.IsDown = true;
        weather.Break();
        // The chat has become tired of trying.
        Test.Run(90);
        Tap("Leaderboard tab", "Teams");
        Assert.True(Reads($"{FriendServer.NoAnswer} If it has moved, paste its new invitation."));

        game.Trouble.Always("/proxy/api/v1/player", Turn.Usual);
        weather.IsDown = false;
        Tap("Paste");
        Assert.Equal(("Back Row", true), (Teams.Mine?.Name, TeamChat.IsConnected));
        Assert.Equal(2, Teams.Mine!.Size);
        Tap("Leaderboard tab");
        Assert.False(Test.Shows("Teams"));
    }

    /// <summary>The server takes what the game lets players write, and not a letter more. The same goes for members and for time.</summary>
    [Fact]
    public void Game_and_server_know_the_same_limits()
    {
        var endless = new string('w', 500);
        Tap("Leaderboard tab", "Teams", "Paste");
        Write(endless);
        Tap("New");
        Fill("Name", endless);
        Fill("A few words on the team", endless);
        Tap("Create");
        var team = Teams.Mine!;
        foreach (var (name, words, capacity) in ((string, string, int)[])
        [
            (team.Name + "w", team.Description, team.Capacity), (team.Name, team.Description + "w", team.Capacity),
            (team.Name, team.Description, team.Capacity + 1)
        ])
        {
            anna.Ask("/team/create", new { name, description = words, capacity });
            Assert.Equal(400, anna.Status);
        }
        anna.Ask("/player/save", new { player_name = UserProfileManager.Name + "w" });
        Assert.Equal(400, anna.Status);

        Fill("Write to your team", endless);
        Tap("Send");
        var line = TeamChat.Lines[^1];
        Assert.Equal(ChatState.Sent, line.State);
        anna.Ask("/team/join", new { team_id = Team });
        var her = anna.Chat()!;
        string Ask(string type, object what) => (string)her.Send(Team, type, what)["type"]!;
        Assert.Equal("denied", Ask("new_message", new { body = line.Text + "w" }));

        Lose(1);
        Assert.Null(Test.Await(TeamHelp.Ask()));
        Assert.Equal("acked", Ask("request_help", new { requested = 1 }));
        town.Now += TeamHelp.Left - TimeSpan.FromMinutes(1);
        Assert.Equal("denied", Ask("request_help", new { requested = 1 }));
        town.Now += TimeSpan.FromMinutes(2);
        Assert.Equal("acked", Ask("request_help", new { requested = 1 }));
    }

    /// <summary>Writes into the field with this hint.</summary>
    void Fill(string hint, string text)
    {
        Test.Tap(Test.World.FindAll<TextInput>().Single(input => input.IsOnInTree && input.Hint?.Text == hint).Owner);
        Write(text, send: false);
    }
}
