using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.PublisherSdk;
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
        Assert.True(Reads("There are no teams yet. Start the first one!"));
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

    [Fact]
    public void The_lives_page_says_that_the_team_knows_only_after_the_request_has_arrived()
    {
        const string known = "Your team knows that you need lives";
        Arrive();
        Tap("Join", "Play tab");
        Lose(2);
        Hearts.OpenPanel();
        Test.Run(1);
        weather.IsMute = true;
        Tap("Ask your team");
        Assert.False(Reads(known));
        Test.Run(11);
        Assert.Equal((true, false), (Reads("That didn't work"), Reads(known)));

        weather.IsMute = false;
        Test.Run(31);
        Tap("OK", "Ask your team");
        Assert.True(Reads(known));
    }

    /// <summary>The server's computer has got another address, so the old invitation leads nowhere.</summary>
    /// <param name="isFoggy">The chat is in the middle of a try, and doesn't wait for the next one.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_invitation_leads_back_into_the_team(bool isFoggy)
    {
        Arrive();
        // On the street nobody but the chat finds out that the server is away.
        Tap("Join", "Play tab");
        game.Trouble.Always("/proxy/api/v1/player", Turn.Offline);
        (weather.IsDown, weather.IsFoggy) = (!isFoggy, isFoggy);
        weather.Break();
        Test.Run(80);
        Tap("Leaderboard tab", "Teams");
        Assert.True(Reads($"{FriendServer.NoAnswer} If it has moved, paste its new invitation."));

        game.Trouble.Always("/proxy/api/v1/player", Turn.Usual);
        (weather.IsDown, weather.IsFoggy) = (false, false);
        Tap("Paste");
        Assert.Equal(("Back Row", true), (Teams.Mine?.Name, TeamChat.IsConnected));
        Assert.Equal(2, Teams.Mine!.Size);
        Tap("Leaderboard tab");
        Assert.False(Test.Shows("Teams"));
    }

    /// <summary>With what the chat says of the player, a stranger could speak for him on his friends' server.</summary>
    [Fact]
    public void While_another_invitation_is_tried_the_chat_says_nothing()
    {
        Arrive();
        Tap("Join");
        weather.IsDown = true;
        weather.Break();
        game.Trouble.Then("/proxy/api/v1/invitation", Turn.Late);
        var (tries, joining) = (weather.Lines.Count, FriendServer.Join(Test.World.Input.ReadClipboard()));
        Test.Run(10);
        Assert.Equal((tries, false), (weather.Lines.Count, joining.IsCompleted));
        weather.IsDown = false;
        Test.Run(3);
        Assert.True(TeamChat.IsConnected);
    }

    /// <summary>Ben leads a closed team, and has a line on its way and another one half written.</summary>
    [Fact]
    public void Where_the_publisher_has_closed_the_chat_nothing_is_lost_and_requests_are_answered()
    {
        Join();
        Tap("New");
        Write("Night Riders", send: false);
        Tap("Ask first", "Create");
        weather.IsDeaf = true;
        Fill("Write to your team", "On its way");
        Tap("Send");
        Fill("Write to your team", "Half wri");

        RemoteConfig.GetInstance().Set("hadrix_chat_enabled", "false");
        weather.IsDeaf = false;
        anna.Ask("/team/join", new { team_id = Team });
        Test.Run(9);
        Assert.True(Reads("The chat is closed"));
        Assert.False(Test.Shows("Input"));
        Tap("Let in");
        Assert.Equal(2, Teams.Mine!.Size);

        RemoteConfig.GetInstance().Set("hadrix_chat_enabled", "true");
        Test.Run(2);
        Assert.Equal(("On its way", ChatState.Sent), (TeamChat.Lines[0].Text, TeamChat.Lines[0].State));
        Test.Tap("Input");
        Write("tten");
        Assert.Equal("Half written", TeamChat.Lines[^1].Text);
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

        // The pass brings room for more lives.
        BattlePass.Unlock("SHOP");
        Lose(HeartControl.WithPass);
        Assert.Equal(HeartControl.WithPass, TeamHelp.Missing);
        Assert.Null(Test.Await(TeamHelp.Ask()));
        Assert.Equal("denied", Ask("request_help", new { requested = HeartControl.WithPass + 1 }));
        Assert.Equal("acked", Ask("request_help", new { requested = HeartControl.WithPass }));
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
