using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Social;
using CoachHop.Game.Tests.Services;
using CoachHop.Services;

namespace CoachHop.Game.Tests.Social;

/// <summary>What Ben sees of teams and their chat, and does there with his finger and his keys. Anna has the server.</summary>
public sealed class TeamPagesTests : IDisposable
{
    readonly Services.Town town = new("2026-03-03 12:00");
    readonly ServiceLine.Weather weather = new();
    readonly SocialGame game;
    readonly Caller anna;

    public TeamPagesTests()
    {
        anna = town.Player("Anna");
        anna.Ask("/player/save", new { player_name = "Anna", badge = UserProfile.NoBadge });
        game = new(level: 45, prepare: () =>
        {
            FriendServer.Reach = _ => new InProcess(() => town.Service, isInline: true);
            TeamChat.Transport = () => new ServiceLine(town.Service, weather);
        });
        Test.World.Input.ReadClipboard = () => $"{new Invitation(["anna.test:7443"], new('a', 64), "come in")}";
        for (var calm = 0; calm < 4; calm++)
        {
            Ui.ClosePages();
            Test.Run(0.5);
        }
    }

    TestWorld Test => game.Test;
    HeartControl Hearts => game.Menu.Hearts;
    string Team => Teams.Mine!.Id;

    public void Dispose()
    {
        game.Dispose();
        town.Dispose();
    }

    void Tap(params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
        {
            Test.Tap(name);
            Test.Run(1);
        }
    }

    void Write(string text, bool send = true)
    {
        Test.World.Input.TextTyped(text);
        Test.Frame();
        if (send)
            Test.World.Input.KeyDown(Key.Enter);
        Test.Frame();
        Test.World.Input.KeyUp(Key.Enter);
        Test.Run(1);
    }

    bool Reads(string text) => Test.World.FindAll<Label>().Any(label => label.IsOnInTree && label.Text == text);

    /// <summary>Joins the server, where Anna has a team.</summary>
    void Arrive(int type = 0)
    {
        anna.Ask("/team/create", new { name = "Back Row", capacity = 50, team_type = type });
        Tap("Leaderboard tab", "Teams", "Paste");
    }

    void Lose(int lives)
    {
        for (var i = 0; i < lives; i++)
        {
            Hearts.RemoveHeart();
            Hearts.LoseHeart();
        }
    }

    [Fact]
    public void One_paste_one_tap_and_the_player_writes_to_his_team()
    {
        Arrive();
        Tap("Join");
        var her = anna.Chat()!;
        Test.Tap("Input");
        Write("Hello <b>Anna</b>");
        Write("I'm Ben");
        Assert.Equal(["Hello <b>Anna</b>", "I'm Ben"], her.Texts);
        Assert.True(Reads("I'm Ben"));

        // What is written elsewhere is counted on the tab, until it is seen.
        Tap("Play tab");
        her.Send(Team, "new_message", new { body = "Welcome!" });
        Test.Run(1);
        Assert.Equal(1, TeamChat.Unread);
        Assert.Equal("1", Test.Find("Teams tab").AllBelow<Label>().Single(label => label.Owner.Parent!.Name == "Badge").Text);
        Tap("Teams tab");
        Assert.Equal((true, 0), (Reads("Welcome!"), TeamChat.Unread));
    }

    [Fact]
    public void All_that_a_team_says_of_itself_can_be_read_before_joining()
    {
        var words = string.Join(' ', Enumerable.Repeat("We play every evening", 4));
        anna.Ask("/team/create", new { name = "Back Row", description = words, capacity = 50 });
        Tap("Leaderboard tab", "Teams", "Paste", "Words");
        // The line in the list is cut; this one is as large as its text.
        Assert.Single(Test.World.FindAll<Label>(), label => label.IsOnInTree && label.Text == words && label.Widest != null);
        Tap("Join");
        Assert.Equal("Back Row", Teams.Mine?.Name);
    }

    /// <summary>Whoever looks at an empty list, or at an empty chat, needs no tap.</summary>
    [Fact]
    public void The_first_team_and_a_server_that_comes_back_are_seen_by_themselves()
    {
        Tap("Leaderboard tab", "Teams", "Paste");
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

    [Fact]
    public void Lives_are_asked_for_and_given_with_one_tap()
    {
        Arrive();
        Tap("Join");
        var her = anna.Chat()!;
        her.Send(Team, "request_help", new { requested = 2 });
        Test.Run(1);
        Tap("Give");
        Assert.True(Reads("1/2"));

        Tap("Play tab");
        Lose(2);
        Hearts.OpenPanel();
        Test.Run(1);
        Tap("Ask your team");
        Ui.ClosePages();
        Test.Run(1);
        her.Send(Team, "send_help", new { target_message_id = TeamChat.Lines[^1].Id });
        Test.Run(1);
        Assert.Equal(4, Hearts.Count);
        Tap("Teams tab");
        Assert.True(Reads("You need lives"));

        // In the chat a life goes to those in its head.
        var cem = town.Player("Cem");
        cem.Ask("/team/join", new { team_id = Team });
        cem.Chat()!.Send(Team, "send_help", new { target_message_id = TeamChat.Lines.Last(line => line.Help != null).Id });
        Test.RunUntil(() => Test.Shows("Flying Heart"), atMost: 1, "The life");
        var place = Vector3.Zero;
        for (; Test.Shows("Flying Heart"); Test.Frame())
            place = Test.Find("Flying Heart").Position;
        Assert.True((place - HeartGauge.Seen!.Heart.Owner.Position).Length() < 30);
    }

    [Fact]
    public void Who_founds_a_closed_team_decides_who_comes_in_and_who_leads()
    {
        Arrive(type: 1);
        Tap("Ask");
        Assert.True(Reads("Asked"));
        Tap("New");
        Write("Night Riders", send: false);
        Tap("Ask first", "Create");
        Assert.Equal(("Night Riders", TeamType.Closed), (Teams.Mine!.Name, Teams.Mine.Type));

        anna.Ask("/team/leave");
        anna.Ask("/team/join", new { team_id = Team });
        Test.Run(1);
        Assert.True(Reads("asks to join"));
        Tap("Let in");
        Assert.False(Reads("asks to join"));
        Assert.True(Reads($"{UserProfileManager.Name} has let Anna in"));

        Tap("Team", "Member");
        Assert.Equal(2, Teams.Mine.Size);
        Test.Tap(Test.World.FindAll<Label>().First(label => label.Text == "Anna" && label.IsOnInTree).Owner);
        Test.Run(0.5);
        Tap("Promote");
        Assert.True(Reads("Co-leader"));

        Tap("Leave", "Leave team and server");
        Assert.False(MenuTabs.instance!.Has(MenuTab.Teams));
        Tap("Leaderboard tab", "Teams");
        Assert.True(Test.Shows("Invitation"));
    }

    [Fact]
    public void A_line_that_did_not_arrive_goes_again_at_a_tap()
    {
        Arrive();
        Tap("Join");
        weather.IsDeaf = true;
        Test.Tap("Input");
        Write("Hello?");
        Test.Run(12);
        weather.IsDeaf = false;
        Tap("Send again");
        Assert.False(Test.Shows("Send again"));
        Assert.Equal(ChatState.Sent, TeamChat.Lines[^1].State);
    }

    /// <summary>A thousand lines, some longer than others. Who reads old ones isn't moved when new ones come.</summary>
    [Fact]
    public void A_long_talk_scrolls_and_stays_where_one_reads()
    {
        Arrive();
        Tap("Join", "Play tab");
        var her = anna.Chat()!;
        for (var line = 0; line < 1000; line++)
        {
            town.Now += TimeSpan.FromSeconds(2);
            her.Send(Team, "new_message", new { body = $"{line} {new string('a', line % 7 * 12)} b" });
        }
        Test.Run(2);
        Tap("Teams tab");
        Test.RunUntil(() => Reads("999 aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa b"), atMost: 5, "The newest line");

        for (var i = 0; i < 6; i++)
            Test.Drag(new(0, 500), new(0, -300), 0.1);
        Test.Run(4);
        var seen = Seen();
        Assert.True(seen.Count is > 2 and < 20);
        her.Send(Team, "new_message", new { body = "Are you still there?" });
        Test.Run(1);
        Assert.Equal(seen, Seen());
        Assert.Equal(1, TeamChat.Unread);
    }

    /// <summary>What can be read, and how high it stands.</summary>
    List<(string Text, float Y)> Seen() => [.. Test.Find("Lines").AllBelow<Label>().Where(label => label.IsOnInTree && label.Text.EndsWith(" b"))
        .Select(label => (label.Text, label.Owner.Position.Y)).OrderBy(line => line.Y)];
}
