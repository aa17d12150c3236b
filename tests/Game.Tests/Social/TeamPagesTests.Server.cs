using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

// A friends' server that can't be reached, has a new address, or refuses something.
partial class TeamPagesTests
{
    /// <summary>
    /// The player looks at an empty list of teams, and then at an empty chat. Both must fill without a tap once the server can be reached
    /// again.
    /// </summary>
    [Fact]
    public void The_list_of_teams_and_the_chat_load_without_a_tap_when_the_server_is_back()
    {
        Join();
        Assert.True(Reads("There are no teams yet. Start the first one!"));
        game.Trouble.SetNext("/proxy/api/v1/team/suggest", CallOutcome.Offline);
        Test.Run(9);
        Assert.True(Reads(FriendServerClient.NoAnswerMessage));
        anna.Ask("/team/create", new { name = "Back Row", capacity = 50 });
        Test.Run(9);
        weather.IsDown = true;
        Tap("Join");
        Assert.True(Reads(FriendServerClient.NoAnswerMessage));
        weather.IsDown = false;
        Test.Run(31);
        Assert.True(Reads($"{UserProfileManager.Name} has joined"));
    }

    [Fact]
    public void The_lives_page_confirms_a_request_for_lives_only_after_it_has_reached_the_server()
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

    /// <summary>The server's computer has a new address, so the old invitation leads nowhere.</summary>
    /// <param name="isFoggy">
    /// Whether the chat is trying to connect when the player pastes the new invitation. Otherwise, the chat is waiting for its next
    /// attempt.
    /// </param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_invitation_leads_back_into_the_team(bool isFoggy)
    {
        Arrive();
        // While the menu's Play tab is open, only the chat notices that the server can't be reached.
        Tap("Join", "Play tab");
        game.Trouble.SetAlways("/proxy/api/v1/player", CallOutcome.Offline);
        weather.IsDown = !isFoggy;
        weather.IsFoggy = isFoggy;
        weather.Break();
        Test.Run(80);
        Tap("Leaderboard tab", "Teams");
        Assert.True(Reads($"{FriendServerClient.NoAnswerMessage} If it has moved, paste its new invitation."));

        game.Trouble.SetAlways("/proxy/api/v1/player", CallOutcome.Usual);
        (weather.IsDown, weather.IsFoggy) = (false, false);
        Tap("Paste");
        Assert.Equal(("Back Row", true), (Teams.Mine?.Name, TeamChat.IsConnected));
        Assert.Equal(2, Teams.Mine!.Size);
        Tap("Leaderboard tab");
        Assert.False(Test.Shows("Teams"));
    }

    /// <summary>
    /// The invitation may come from a stranger. When the chat connects, it sends a secret token. With this token, the stranger's server
    /// could pretend to be the player on the friends' server.
    /// </summary>
    [Fact]
    public void The_chat_does_not_connect_while_another_invitation_is_being_tried()
    {
        Arrive();
        Tap("Join");
        weather.IsDown = true;
        weather.Break();
        game.Trouble.SetNext("/proxy/api/v1/invitation", CallOutcome.Late);
        var tries = weather.Lines.Count;
        var joining = FriendServerClient.Join(Test.World.Input.ReadClipboard());
        Test.Run(10);
        Assert.Equal((tries, false), (weather.Lines.Count, joining.IsCompleted));
        weather.IsDown = false;
        Test.Run(3);
        Assert.True(TeamChat.IsConnected);
    }

    /// <summary>Ben leads a closed team. One of his messages is on its way, and another one is half written.</summary>
    [Fact]
    public void A_closed_chat_loses_no_message_and_requests_to_join_can_still_be_answered()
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

    /// <summary>
    /// The server accepts the longest texts that players can write in the game, but not one character more. The same applies to the size of
    /// a team, and to how many lives players can ask for and how often.
    /// </summary>
    [Fact]
    public void The_game_and_the_server_have_the_same_limits()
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

        // Owners of the battle pass can have more lives.
        BattlePass.Unlock("SHOP");
        Lose(HeartControl.MaxWithPass);
        Assert.Equal(HeartControl.MaxWithPass, TeamHelp.MissingLives);
        Assert.Null(Test.Await(TeamHelp.Ask()));
        Assert.Equal("denied", Ask("request_help", new { requested = HeartControl.MaxWithPass + 1 }));
        Assert.Equal("acked", Ask("request_help", new { requested = HeartControl.MaxWithPass }));
        town.Now += TeamHelp.WaitTimeLeft - TimeSpan.FromMinutes(1);
        Assert.Equal("denied", Ask("request_help", new { requested = 1 }));
        town.Now += TimeSpan.FromMinutes(2);
        Assert.Equal("acked", Ask("request_help", new { requested = 1 }));
    }

    /// <summary>Writes into the text field that shows this hint.</summary>
    void Fill(string hint, string text)
    {
        Test.Tap(Test.World.FindAll<TextInput>().Single(input => input.IsActiveInTree && input.Hint?.Text == hint).Owner);
        Write(text, send: false);
    }
}
