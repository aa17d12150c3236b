using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Social;
using CoachHop.Game.Tests.Services;
using CoachHop.Services;

namespace CoachHop.Game.Tests.Social;

/// <summary>Ben's game on Anna's server: teams, their chat, and lives for each other.</summary>
public sealed class FriendTests : IDisposable
{
    static readonly string invitation = $"{new Invitation(["anna.test:7443"], new('a', 64), "come in")}";

    readonly Town town = new("2026-03-03 12:00");
    readonly ServiceLine.Weather weather = new();
    readonly SocialGame game;
    readonly Caller anna;

    public FriendTests()
    {
        anna = town.Player("Anna");
        game = new(level: 10, prepare: () =>
        {
            FriendServer.Reach = _ => new InProcess(() => town.Service, isInline: true);
            TeamChat.Transport = () => new ServiceLine(town.Service, weather);
        });
    }

    public void Dispose()
    {
        game.Dispose();
        town.Dispose();
    }

    static HeartControl Hearts => NoADSControl.instance!.heartControl;

    string? Join(string text) => game.Test.Await(FriendServer.Join(text));

    /// <summary>Ben is on Anna's server and in her team.</summary>
    Chatter Meet(int type = 0)
    {
        Assert.Null(Join(invitation));
        anna.Ask("/team/create", new { name = "Back Row", capacity = 50, team_type = type });
        var team = game.Test.Await(Teams.Search("back")).Data!.Single();
        Assert.True(game.Test.Await(Teams.Join(team)).IsYes);
        Switch();
        return anna.Chat()!;
    }

    /// <summary>Time in which the chat can connect.</summary>
    void Switch(double seconds = 3) => game.Test.Run(seconds);

    void Visit()
    {
        Teams.InMenu();
        TeamHelp.InMenu();
        Switch();
    }

    string Team => Teams.Mine!.Id;
    static IEnumerable<string?> Texts => TeamChat.Lines.Where(line => line.Text != null).Select(line => line.Text);

    [Fact]
    public void One_paste_joins_a_server_and_one_tap_leaves_it()
    {
        Assert.Equal("This is no invitation.", Join("https://anna.test"));
        Assert.Equal("This invitation isn't for this server.", Join($"{new Invitation(["anna.test:7443"], new('a', 64), "wrong")}"));
        Assert.False(FriendServer.IsJoined);

        game.Test.World.Run(UserProfileManager.ChangeName("Ben"));
        Assert.Null(Join($"  {invitation[..40]}\n{invitation[40..]} "));
        game.Restart();
        Assert.True(FriendServer.IsJoined);
        UserProfileManager.ChoosePortrait(9);
        Switch();
        anna.Ask("/team/create", new { name = "Back Row", capacity = 50, team_type = 1 });
        game.Test.Await(Teams.Join(game.Test.Await(Teams.Suggested()).Data!.Single()));
        var ben = anna.Ask("/team/join_requests").Single();
        Assert.Equal(("Ben", "9", SocialPlayer.Known.socialId),
            ((string?)ben["player_info"]!["player_name"], (string?)ben["player_info"]!["profile_picture"], (string?)ben["social_id"]));

        anna.Ask("/team/accept", new { target_social_id = SocialPlayer.Known.socialId });
        Visit();
        Assert.NotNull(Teams.Mine);
        FriendServer.Leave();
        Assert.Null(Teams.Mine);
        Assert.False(game.Test.Await(Teams.Suggested()).IsYes);
        Assert.Equal(1, (int)anna.Ask("/team/suggest").Single()["size"]!);
        game.Restart();
        Assert.False(FriendServer.IsJoined);

        // Who has begun anew is a new player there.
        game.Restart(isReinstalled: true);
        Assert.Null(Join(invitation));
        Assert.NotEmpty(game.Test.Await(Teams.Suggested()).Data!);
    }

    [Fact]
    public void Who_asks_to_join_learns_the_answer_in_the_next_menu_and_so_does_who_is_put_out()
    {
        Meet(type: 1);
        Assert.Null(Teams.Mine);
        Assert.Single(Teams.Asked);
        anna.Ask("/team/accept", new { target_social_id = SocialPlayer.Known.socialId });
        Visit();
        Assert.Equal(("Back Row", TeamRole.Member, 0), (Teams.Mine!.Name, Teams.Mine.Me!.Role, Teams.Asked.Count));

        game.Trouble.Always("/proxy/api/v1/player", Turn.Offline);
        game.Trouble.Then("/proxy/api/v1/team/leave", Turn.Offline);
        Visit();
        Assert.Equal(FriendServer.NoAnswer, game.Test.Await(Teams.Leave()).Message);
        Assert.NotNull(Teams.Mine);
        game.Trouble.Always("/proxy/api/v1/player", Turn.Usual);

        for (var wins = 0; wins < 3; wins++)
            Teams.Won();
        game.Trouble.Then("/proxy/api/v1/team/stat/increment", Turn.Lost);
        Visit();
        Visit();
        Visit();
        Assert.Equal((3, 3L), (Teams.Mine.Me!.Score, Teams.Mine.Stat.Current[0].value));

        anna.Ask("/team/kick_member", new { target_social_id = SocialPlayer.Known.socialId });
        Switch();
        Assert.Null(Teams.Mine);
        Assert.Empty(TeamChat.Lines);
    }

    [Fact]
    public void A_line_stands_there_at_once_and_everywhere_once()
    {
        var her = Meet();
        TeamChat.Say("שלום Anna 👋");
        Assert.Equal(ChatState.Waiting, TeamChat.Lines[^1].State);
        Switch();
        her.Send(Team, "new_message", new { body = "Hello Ben" });
        Switch();
        Assert.Equal(["שלום Anna 👋", "Hello Ben"], Texts);
        Assert.Equal(1, TeamChat.Unread);
        TeamChat.Look();
        Assert.Equal(0, TeamChat.Unread);

        // The server has this one, but the answer is lost with the connection.
        weather.IsDeaf = true;
        TeamChat.Say("Are you there?");
        game.Test.Run(1);
        (weather.IsDeaf, weather.IsDown) = (false, true);
        weather.Break();
        TeamChat.Say("And now?");
        her.Send(Team, "new_message", new { body = "I am!" });
        game.Test.Run(60);
        Assert.Equal([ChatState.Waiting, ChatState.Waiting], TeamChat.Lines.TakeLast(2).Select(line => line.State));
        weather.IsDown = false;
        game.Test.Run(31);
        string[] all = ["שלום Anna 👋", "Hello Ben", "Are you there?", "I am!", "And now?"];
        Assert.Equal(all, Texts);
        Assert.All(TeamChat.Lines, line => Assert.Equal(ChatState.Sent, line.State));
        Assert.Equal(all, her.Texts.OfType<string>());
    }

    [Fact]
    public void Own_lines_outlive_the_game_until_the_server_has_them()
    {
        var her = Meet();
        weather.IsDeaf = true;
        TeamChat.Say("Hello?");
        game.Test.Run(12);
        (weather.IsDeaf, weather.IsDown) = (false, true);
        weather.Break();
        TeamChat.Say("Is anybody there?");
        game.Restart();
        Assert.Equal([("Hello?", ChatState.Failed), ("Is anybody there?", ChatState.Waiting)], TeamChat.Lines.Select(line => (line.Text!, line.State)));
        weather.IsDown = false;
        game.Test.Run(35);
        Assert.Equal(["Hello?", "Is anybody there?"], Texts);
        Assert.All(TeamChat.Lines, line => Assert.Equal(ChatState.Sent, line.State));
        Assert.Equal(2, her.Texts.OfType<string>().Count());
        game.Restart();
        Switch();
        Assert.Equal(2, her.Texts.OfType<string>().Count());
    }

    [Fact]
    public void Who_changes_servers_stays_on_the_second_one()
    {
        Meet();
        game.Trouble.Then("/proxy/api/v1/team/leave", Turn.Late);
        game.Trouble.Then("/proxy/api/v1/invitation", Turn.Late);
        FriendServer.Leave();
        Assert.Null(Join(invitation));
        Assert.Equal("Back Row", game.Test.Await(Teams.Suggested()).Data!.Single().Name);
    }

    [Fact]
    public void The_server_hears_later_what_has_happened_while_it_was_away()
    {
        Meet();
        game.Trouble.Then("/proxy/api/v1/team/leave", Turn.Offline);
        FriendServer.Leave();
        Switch();
        game.Restart();
        Assert.Null(Join(invitation));
        Assert.Null(Teams.Mine);
        Assert.Equal(1, (int)anna.Ask("/team/suggest").Single()["size"]!);

        // Nobody without a team has a connection that would tell of him.
        game.Trouble.Then("/proxy/api/v1/player/save", Turn.Offline);
        UserProfileManager.ChoosePortrait(9);
        Switch();
        anna.Ask("/team/update", new { name = "Back Row", capacity = 50, team_type = 1 });
        game.Test.Await(Teams.Join(game.Test.Await(Teams.Suggested()).Data!.Single()));
        Switch();
        Assert.Equal("9", (string?)anna.Ask("/team/join_requests").Single()["player_info"]!["profile_picture"]);
    }

    [Fact]
    public void A_line_that_nobody_confirms_says_so_and_goes_again_at_a_tap()
    {
        var her = Meet();
        weather.IsDeaf = true;
        TeamChat.Say("Hello?");
        game.Test.Run(12);
        Assert.Equal(ChatState.Failed, TeamChat.Lines[^1].State);
        weather.IsDeaf = false;
        TeamChat.Repeat(TeamChat.Lines[^1]);
        Switch();
        Assert.Equal((1, ChatState.Sent), (Texts.Count(), TeamChat.Lines[^1].State));
        Assert.Single(her.Texts.OfType<string>());
    }

    [Fact]
    public void After_a_long_absence_no_line_is_missing()
    {
        var her = Meet();
        Switch();
        weather.IsDown = true;
        weather.Break();
        TeamChat.Say("250");
        for (var line = 0; line < 250; line++)
        {
            town.Now += TimeSpan.FromSeconds(2);
            her.Send(Team, "new_message", new { body = $"{line}" });
        }
        weather.IsDown = false;
        game.Test.Run(35);
        Assert.Equal(Enumerable.Range(0, 251).Select(line => $"{line}"), Texts);
    }

    [Fact]
    public void A_given_life_arrives_once_and_one_too_many_waits()
    {
        var her = Meet();
        while (Hearts.HeartOn())
            Hearts.RemoveHeart();
        Hearts.LoseHeart();
        Assert.Null(game.Test.Await(TeamHelp.Ask()));
        Switch();
        Assert.False(TeamHelp.CanAsk);
        var request = TeamChat.Lines[^1];
        Assert.Equal(5, request.Help!.requested);
        her.Send(Team, "send_help", new { target_message_id = request.Id });
        Switch();
        Assert.Equal(1, Hearts.Count);
        game.Restart();
        Switch();
        Assert.Equal((1, true), (Hearts.Count, TeamHelp.Left > TimeSpan.FromHours(3)));

        // By the time a second one is given, all lives are back, and 120 lines were written.
        var cem = town.Player("Cem");
        cem.Ask("/team/join", new { team_id = Team });
        game.Menu.MoveTo("2026-03-03 18:00");
        weather.IsDown = true;
        weather.Break();
        for (var line = 0; line < 120; line++)
        {
            town.Now += TimeSpan.FromSeconds(2);
            her.Send(Team, "new_message", new { body = $"{line}" });
        }
        cem.Chat()!.Send(Team, "send_help", new { target_message_id = request.Id });
        game.Restart();
        weather.IsDown = false;
        game.Test.Run(35);
        while (TeamChat.HasMore)
            Assert.True(game.Test.Await(TeamChat.More()));
        Assert.Equal(Enumerable.Range(0, 120).Select(line => $"{line}"), Texts);
        Assert.Equal(5, Hearts.Count);
        Hearts.RemoveHeart();
        Hearts.LoseHeart();
        Visit();
        Assert.Equal(5, Hearts.Count);
        Hearts.RemoveHeart();
        Hearts.LoseHeart();
        Visit();
        Assert.Equal(4, Hearts.Count);

        // A friend answers the first request after a second one was made.
        town.Now += TimeSpan.FromHours(4);
        Assert.Null(game.Test.Await(TeamHelp.Ask()));
        Switch();
        var dora = town.Player("Dora");
        dora.Ask("/team/join", new { team_id = Team });
        dora.Chat()!.Send(Team, "send_help", new { target_message_id = request.Id });
        Switch();
        Assert.Equal(5, Hearts.Count);
    }

    [Fact]
    public void A_life_for_a_friend_is_given_with_one_tap()
    {
        var her = Meet();
        her.Send(Team, "request_help", new { requested = 2 });
        Switch();
        var request = TeamChat.Lines[^1];
        var giving = TeamHelp.Give(request);
        Assert.True(request.Help!.IsHelpedByMe);
        Assert.Null(game.Test.Await(giving));
        Switch();
        Assert.Equal((1, true), (TeamChat.Lines[^1].Help!.received, TeamChat.Lines[^1].Help!.IsHelpedByMe));
        Assert.Equal(5, Hearts.Count);
    }
}
