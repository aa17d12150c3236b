/*
 * Runs Ben's game against a friends' server in the same process and checks joining, teams, scores
 * and leaving. The constructor lays two routes to the server: web requests go through
 * InProcessHandler, and the chat goes through a ServiceLine that weather can disturb. Trouble set
 * on the game decides how requests to a single path end. Tests usually let Anna act through
 * anna.Ask, then let time pass or call Visit so that the game learns of it, and compare what Ben's
 * game shows with what the server tells Anna. The helpers here also serve the other parts of the
 * class.
 */
using CoachHop.Engine;
using CoachHop.Game.Social;
using CoachHop.Game.Tests.Services;
using CoachHop.Services;
using Newtonsoft.Json;
using Ui = CoachHop.Art.Ui;

namespace CoachHop.Game.Tests.Social;

/// <summary>
/// The player, Ben, can join the server of his friend Anna. Players on a server form teams, chat, and give each other lives.
/// </summary>
public sealed partial class FriendTests : IDisposable
{
    /// <summary>
    /// The address needs no real computer, because the handler set in the constructor answers in
    /// its place. The fingerprint is 64 characters long.
    /// </summary>
    static readonly string invitation = $"{new Invitation(["anna.test:7443"], new('a', 64), "come in")}";

    readonly Town town = new("2026-03-03 12:00");
    readonly ServiceLine.Weather weather = new();
    readonly SocialGame game;
    readonly Caller anna;

    /// <summary>The server to which all invitations in these tests lead.</summary>
    Town host;

    /// <summary>
    /// While this is true, web requests fail as if no computer answered. Chat connections do not
    /// look at it.
    /// </summary>
    bool isServerOff;

    public FriendTests()
    {
        host = town;
        anna = town.Player("Anna");
        game = new(level: 10, prepare: () =>
        {
            // The function reads host and isServerOff when it is called, not when it is made, so a
            // test can switch to another server or turn it off while the game runs.
            FriendServerClient.MakeHandler = _ =>
                new InProcessHandler(() => isServerOff ? throw new HttpRequestException() : host.Service, isInline: true);
            TeamChat.MakeSocket = () => new ServiceLine(host.Service, weather);
        });
    }

    /// <summary>
    /// The game goes first because its connections lead to the town. A test that puts another town
    /// into host disposes of that one itself.
    /// </summary>
    public void Dispose()
    {
        game.Dispose();
        town.Dispose();
    }

    /// <summary>
    /// Returns null on success, otherwise the message that tells the player what is wrong.
    /// </summary>
    string? Join(string text) => game.Test.Await(FriendServerClient.Join(text));

    /// <summary>Makes Ben join Anna's server and her team. If the team is closed, he only asks to join it.</summary>
    /// <returns>Anna's chat.</returns>
    Chatter Meet(int type = 0)
    {
        Assert.Null(Join(invitation));
        anna.Ask("/team/create", new { name = "Back Row", capacity = 50, team_type = type });
        // The search finds "Back Row" in spite of the small letter. Single also makes sure that no
        // other team matches.
        var team = game.Test.Await(Teams.Search("back")).Data!.Single();
        // This succeeds for a closed team too, but then Ben has only a request there and
        // Teams.Mine stays null.
        Assert.True(game.Test.Await(Teams.Join(team)).IsSuccess);
        LetTimePass();
        return anna.Chat()!;
    }

    /// <summary>Runs the game for a while, so that the chat can connect.</summary>
    void LetTimePass(double seconds = 3) => game.Test.Run(seconds);

    /// <summary>
    /// Stands for a return to the menu, where the game asks for news of the team, reports wins and
    /// hands over lives that had to wait. Neither call is awaited, so time has to pass before a
    /// test looks at the result.
    /// </summary>
    void Visit()
    {
        Teams.RefreshAndReport();
        TeamHelp.OnMenuBuilt();
        LetTimePass();
    }

    /// <summary>The privacy page has more text for players who have joined a friends' server.</summary>
    [Theory]
    [InlineData(480, 1040)]
    [InlineData(960, 1080)]
    [InlineData(2560, 1080)]
    public void The_privacy_page_has_room_for_the_buttons_that_the_services_add(int width, int height)
    {
        game.Test.World.View.Resize(width, height);
        Assert.Null(Join(invitation));
        var actions = Enumerable.Range(1, 6).Select(number => new { title = $"Way {number}", action = "DATA_REQUEST" });
        // Must be set before the taps, because it applies to the next request for the settings.
        game.Test.World.Web.Trouble.SetNext("/v3/settings", new Reply(200, JsonConvert.SerializeObject(new { actions })));
        foreach (var name in (string[])["Settings", "Privacy"])
        {
            game.Test.Tap(name);
            game.Test.Run(1);
        }
        var page = Ui.TopPage!;
        // The distance from the middle plus half the scaled height must stay within half the view.
        // In a view 1080 high, something 100 high at Y 480 reaches 480 + 50 = 530 of 540 and fits.
        foreach (var it in (SceneObject[])[page.Title!.Owner, page.CloseButton!.Owner, game.Test.Find("OK")])
            Assert.InRange(Math.Abs(game.Test.CentreOf(it).Y) + it.Box!.Size.Y / 2 * it.WorldScale.Y, 0, game.Test.World.View.Size.Y / 2);
        // Scrolls so that the last button can be tapped. The frame after it lets the new position
        // take effect.
        page.Body.GetAllBelow<ScrollView>().Single().Position = default;
        game.Test.RunFrame();
        game.Test.Tap("Way 6");
        game.Test.Run(1);
        Assert.Equal("Your data", Ui.TopPage!.Title!.Text);
    }

    [Fact]
    public void A_player_who_pastes_an_invitation_belongs_to_that_server_until_leaving_it()
    {
        Assert.Equal("That isn't an invitation.", Join("https://anna.test"));
        // The end is missing, the beginning is missing, or other words run on from the code. A
        // code may contain spaces itself, as "come in" does.
        foreach (var part in (string[])[invitation[..30], invitation[5..], $"{invitation} See you there/Anna"])
            Assert.Equal("Copy the whole invitation, and nothing else.", Join(part));
        // With only the last character gone, the text still looks like an invitation, but the loss
        // is noticed and gets its own message.
        Assert.Equal("Copy the whole invitation again, or ask for a new one.", Join(invitation[..^1]));
        Assert.False(FriendServerClient.IsJoined);

        game.Test.World.FireAndForget(UserProfileManager.ChangeName("Ben"));
        // Spaces around the invitation and line breaks within it, even inside the code, must do no
        // harm.
        Assert.Null(Join($"  {invitation[..40]}\n{invitation[40..]} ".Replace("come in", "come\nin")));
        game.Restart();
        Assert.True(FriendServerClient.IsJoined);
        UserProfileManager.ChoosePortrait(9);
        LetTimePass();
        anna.Ask("/team/create", new { name = "Back Row", capacity = 50, team_type = 1 });
        game.Test.Await(Teams.Join(game.Test.Await(Teams.FetchSuggestions()).Data!.Single()));
        // The team is closed, so Ben's request shows Anna what the server knows of him: the name
        // chosen before joining and the portrait chosen afterwards.
        var ben = anna.Ask("/team/join_requests").Single();
        Assert.Equal(("Ben", "9", SocialPlayer.Me.socialId),
            ((string?)ben["player_info"]!["player_name"], (string?)ben["player_info"]!["profile_picture"], (string?)ben["social_id"]));

        anna.Ask("/team/accept", new { target_social_id = SocialPlayer.Me.socialId });
        Visit();
        Assert.NotNull(Teams.Mine);
        FriendServerClient.Leave();
        Assert.Null(Teams.Mine);
        Assert.False(game.Test.Await(Teams.FetchSuggestions()).IsSuccess);
        // Only Anna is left, so the server has learned that Ben is gone and not just his own game.
        Assert.Equal(1, (int)anna.Ask("/team/suggest").Single()["size"]!);
        game.Restart();
        Assert.False(FriendServerClient.IsJoined);

        // After the game was installed again, the server takes Ben for a new player.
        game.Restart(isReinstalled: true);
        Assert.Null(Join(invitation));
        Assert.NotEmpty(game.Test.Await(Teams.FetchSuggestions()).Data!);
    }

    /// <param name="code">The code of the invitation, made by the server or chosen by its host.</param>
    /// <param name="gap">Text that is inserted after every 20 characters.</param>
    [Theory]
    [InlineData("68ed3205e4cd1d4b6b18ac6d", "", "", "")]
    [InlineData("68ed3205e4cd1d4b6b18ac6d", "Coach Hop: ", ". See you there/Anna", "")]
    [InlineData("68ed3205e4cd1d4b6b18ac6d", "Join us!\n", "\n", " \r\n")]
    [InlineData("come in", " ", "\n", " ")]
    public void An_invitation_is_found_inside_other_pasted_text(string code, string before, string after, string gap)
    {
        var print = string.Concat(Enumerable.Repeat("0AF7", 16));
        string[] places = ["192.168.1.20:7443", "[2001:db8::1]:7443", "house.example:443"];
        // The gap comes between the pieces, not after the last one, and can fall inside an
        // address, the fingerprint or the code.
        var line = string.Join(gap, $"{new Invitation(places, print, code)}".Chunk(20).Select(part => new string(part)));
        var read = ServerInvitation.Read(before + line + after)!;
        Assert.Equal((print, code), (read.Fingerprint, read.Code));
        // The host of an IPv6 address keeps its brackets, so each text must come back exactly as
        // it went in.
        Assert.Equal(places, read.Addresses.Select(address => $"{address.Host}:{address.Port}"));
    }

    [Fact]
    public void Players_read_what_a_friends_server_sees_before_joining_it_and_the_same_on_the_privacy_page_afterwards()
    {
        Tap("Leaderboard tab", "Teams");
        // Takes the promise from the page that Ben sees before joining, so the privacy page is
        // compared with the words actually shown there.
        var promise = game.Test.World.FindAll<Label>().Single(label => label.Text.StartsWith("Your friends' server sees")).Text;
        Tap("Play tab", "Settings", "Privacy");
        Assert.False(IsOnPage());
        Tap("OK");

        Assert.Null(Join(invitation));
        Tap("Privacy");
        Assert.True(IsOnPage());
        Tap("What is kept?");
        Assert.True(IsOnPage());

        bool IsOnPage() => Ui.TopPage!.Body.GetAllBelow<Label>().Any(label => label.Text.Contains(promise));

        // Each tap gets a second, because the next name may be on a page that has yet to open.
        void Tap(params string[] names)
        {
            foreach (var name in names)
            {
                game.Test.Tap(name);
                game.Test.Run(1);
            }
        }
    }

    [Fact]
    public void A_player_who_is_accepted_by_a_team_or_removed_from_it_learns_that_in_the_menu()
    {
        Meet(type: 1);
        Assert.Null(Teams.Mine);
        Assert.Single(Teams.RequestedTeamIds);
        anna.Ask("/team/accept", new { target_social_id = SocialPlayer.Me.socialId });
        Visit();
        Assert.Equal(("Back Row", TeamRole.Member, 0), (Teams.Mine!.Name, Teams.Mine.Me!.Role, Teams.RequestedTeamIds.Count));

        game.Trouble.SetAlways("/proxy/api/v1/player", CallOutcome.Offline);
        // Visit does not use up this outcome, since it does not ask to leave. It waits for the
        // call of Teams.Leave below.
        game.Trouble.SetNext("/proxy/api/v1/team/leave", CallOutcome.Offline);
        Visit();
        Assert.Equal(FriendServerClient.NoAnswerMessage, game.Test.Await(Teams.Leave()).Message);
        // Without an answer the game cannot know that Ben is out of the team, so it has to keep
        // it.
        Assert.NotNull(Teams.Mine);
        game.Trouble.SetAlways("/proxy/api/v1/player", CallOutcome.Usual);

        for (var wins = 0; wins < 3; wins++)
            Teams.OnLevelWon();
        // The first report of the three wins goes wrong. After more visits both Ben's score and
        // the team's must be exactly 3, with no win dropped or counted twice.
        game.Trouble.SetNext("/proxy/api/v1/team/stat/increment", CallOutcome.Lost);
        Visit();
        Visit();
        Visit();
        Assert.Equal((3, 3L), (Teams.Mine.Me!.Score, Teams.Mine.Stat.Current[0].value));

        anna.Ask("/team/kick_member", new { target_social_id = SocialPlayer.Me.socialId });
        // There is no visit here: Ben must learn of his removal while the game simply runs.
        LetTimePass();
        Assert.Null(Teams.Mine);
        Assert.Empty(TeamChat.Lines);
    }

    [Fact]
    public void A_level_won_while_the_server_cannot_be_reached_is_counted_later()
    {
        Meet();
        weather.IsDown = true;
        weather.Break();
        game.Trouble.SetAlways("/proxy/api/v1/team/stat/increment", CallOutcome.Offline);
        Teams.OnLevelWon();
        Visit();
        game.Trouble.SetAlways("/proxy/api/v1/team/stat/increment", CallOutcome.Usual);
        weather.IsDown = false;
        // Again no visit, so the game has to report the win on its own once the server can be
        // reached.
        LetTimePass(31);
        Assert.Equal(1, (int)anna.Ask("/team/detail", new { team_id = Team })["team_stat"]!["current_stats"]![0]!["value"]!);
    }

    /// <summary>
    /// Ben leaves his team while his last win is still being reported to the server. Before the answer comes, he wins levels for another
    /// team.
    /// </summary>
    [Fact]
    public void Late_answers_about_the_previous_team_change_nothing_in_the_new_one()
    {
        Meet();
        Teams.OnLevelWon();
        // The answer about this one win comes only after Ben has left the team.
        game.Trouble.SetNext("/proxy/api/v1/team/stat/increment", CallOutcome.Late);
        Visit();
        Assert.True(game.Test.Await(Teams.Leave()).IsSuccess);
        game.Trouble.SetNext("/proxy/api/v1/player", CallOutcome.Late);
        // Not awaited, so that creating the new team overtakes it. Its late answer must not
        // replace Night Riders.
        game.Test.World.FireAndForget(Teams.Refresh());
        Assert.True(game.Test.Await(Teams.Create(new("Night Riders", 0, "", TeamType.Open, 0))).IsSuccess);
        Teams.OnLevelWon();
        Teams.OnLevelWon();
        // Keeps the two new wins unreported while the late answer about the old one arrives. If
        // that answer were taken for the new team, a win would be missing from the 2 expected
        // below.
        game.Trouble.SetNext("/proxy/api/v1/team/stat/increment", CallOutcome.Offline);
        Teams.RefreshAndReport();
        LetTimePass(15);
        Assert.Equal("Night Riders", Teams.Mine?.Name);
        Visit();
        Visit();
        Assert.Equal(2, Teams.Mine!.Me!.Score);
    }

    /// <summary>Messages to friends on one server must not reach another server.</summary>
    [Fact]
    public void Unsent_messages_to_a_team_do_not_follow_the_player_to_another_server()
    {
        Meet();
        weather.IsDown = true;
        weather.Break();
        TeamChat.Say("Only for you, Anna");
        LetTimePass();
        weather.IsDown = false;
        // Remembers how many chat connections have been tried so far. Ben has no team on the other
        // server, so the number must not grow there.
        var tries = weather.Lines.Count;
        using var other = host = new("2026-03-03 12:00");
        Assert.Null(Join($"{new Invitation(["cem.test:7443"], new('b', 64), "come in")}"));
        LetTimePass(31);
        // The game also remembers the name of the team that Ben lost by changing servers.
        Assert.Equal(("Back Row", tries), (Teams.LostTeamName, weather.Lines.Count));
    }

    /// <param name="isUpdated">
    /// Whether an earlier version of the game left the server. It stored only the server's fingerprint, so the server can learn that only
    /// when the player rejoins it.
    /// </param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_server_learns_later_what_the_player_did_while_it_could_not_be_reached(bool isUpdated)
    {
        Meet();
        game.Trouble.SetNext("/proxy/api/v1/team/leave", CallOutcome.Offline);
        FriendServerClient.Leave();
        LetTimePass();
        if (isUpdated)
        {
            // The stored fingerprint is in capitals, while the invitation was made from small
            // letters. Joining again has to match the two.
            game.Stored.SetString("Friends_Left", new('A', 64));
            game.Restart();
        }
        Assert.Null(Join(invitation));
        Assert.Null(Teams.Mine);
        // Joining again has told the server about the earlier leaving, so Ben is no longer counted
        // in the team.
        Assert.Equal(1, (int)anna.Ask("/team/suggest").Single()["size"]!);

        // Without a team, Ben has no chat connection that could tell the server about his new portrait.
        game.Trouble.SetNext("/proxy/api/v1/player/save", CallOutcome.Offline);
        UserProfileManager.ChoosePortrait(9);
        LetTimePass();
        // Closes the team, so that Ben's attempt to join becomes a request in which Anna can see
        // his portrait.
        anna.Ask("/team/update", new { name = "Back Row", capacity = 50, team_type = 1 });
        game.Test.Await(Teams.Join(game.Test.Await(Teams.FetchSuggestions()).Data!.Single()));
        LetTimePass();
        // The first attempt to save the portrait failed, and Ben has not chosen it again, so the
        // game must have sent it later by itself.
        Assert.Equal("9", (string?)anna.Ask("/team/join_requests").Single()["player_info"]!["profile_picture"]);
    }
}
