using System.Net;
using System.Net.Sockets;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;
using CoachHop.Server.Tests;
using CoachHop.Services;

namespace CoachHop.Desktop.Tests;

/// <summary>Connects a game to a real server over real connections. The game's own services run inside the test.</summary>
public sealed class FriendServerTests : IDisposable
{
    readonly Storage home = new();
    readonly RunningServer server = new();
    readonly TestWorld test = new() { FrameTime = 0.002 };

    public FriendServerTests()
    {
        var key = PlayerKey.New();
        (HadrixThirdPartyIds.Current.GameId, HadrixThirdPartyIds.Current.GameSecret) = (key.GameId, key.Secret);
        test.StartTime = DateTime.UtcNow;
        test.World.Web.Handler = new InProcessHandler(() => new(home, new(key), () => test.World.Clock.UtcNow), isInline: true);
        RemoteConfig.GetInstance().Set("hadrix_chat_enabled", "true");
        new SceneObject("Core").Add<HadrixCore>(core => core.userId = "Ben");
        UserProfileManager.OnMenuBuilt();
        Until(() => SocialPlayer.Me.socialId != "");
        TeamChat.OnMenuBuilt();
    }

    public void Dispose()
    {
        server.Dispose();
        test.Dispose();
        home.Dispose();
    }

    /// <summary>
    /// Runs frames until a condition is true. The game's time passes about as fast as real time, because the server has a clock of its own.
    /// </summary>
    void Until(Func<bool> holds)
    {
        for (var frames = 0; !holds(); frames++)
        {
            Assert.True(frames < 40_000, "It takes too long.");
            test.RunFrame();
            Thread.Sleep(1);
        }
    }

    void Until(Task task) => Until(() => task.IsCompleted);

    T Do<T>(Task<T> task)
    {
        Until((Task)task);
        return task.Result;
    }

    [Fact]
    public void A_game_joins_a_server_chats_and_connects_again_by_itself()
    {
        var invitation = server.Invitation;
        var fingerprint = server.Invitation.Split('/')[1];
        // Some addresses in an invitation may lead to a wrong server or to none. From outside the server's home network, its local
        // addresses often don't answer at all, not even with a refusal.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        Assert.Equal(FriendServerClient.NoAnswerMessage, Do(FriendServerClient.Join(invitation.Replace(fingerprint, new('0', 64)))));
        Assert.Null(Do(FriendServerClient.Join(invitation.Replace("coachhop:", $"coachhop:{silent.LocalEndpoint},127.0.0.1:1,"))));
        Assert.True(Do(Teams.Create(new("Back Row", 0, "", TeamType.Open, 0))).IsSuccess);
        Until(() => TeamChat.IsConnected);
        TeamChat.Say("שלום 👋");
        Until(() => TeamChat.Lines is [{ State: ChatState.Sent }]);

        server.Kill();
        Until(() => !TeamChat.IsConnected);
        TeamChat.Say("Is anybody there?");
        server.Start();
        Until(() => TeamChat.Lines is [_, { State: ChatState.Sent }]);
        Assert.Equal(["שלום 👋", "Is anybody there?"], TeamChat.Lines.Select(line => line.Text));

        // A server that has lost its data refuses the chat. The game then sends the player's key again, and learns that the team no longer
        // exists.
        server.Kill();
        foreach (var file in Directory.GetFiles(server.Folder, "friends.db*"))
            File.Delete(file);
        server.Start();
        Until(() => Teams.Mine == null);
    }

    /// <summary>
    /// Before players join a server, they read what it will see: their name, portrait, level and wins, when they are online, and what they
    /// write, give and ask for. If a new field says more about the player, that text has to change, too.
    /// </summary>
    [Fact]
    public void A_friends_server_gets_only_the_data_that_players_were_told_about()
    {
        using var relay = new RecordingRelay(server);
        using var anna = new Friend("Anna", server.Invitation);
        var hearts = new SceneObject("Lives").Add<HeartControl>();
        new SceneObject("Store").Add<NoADSControl>(store => store.heartControl = hearts);
        Do(anna.HandOverKey());
        Assert.Null(Do(FriendServerClient.Join(relay.Invitation)));
        Assert.Empty(Do(Teams.Search("")).Data!);
        Assert.Empty(Do(Teams.Search("Back")).Data!);
        Assert.True(Do(Teams.Create(new("Back Row", 0, "", TeamType.Open, 0))).IsSuccess);
        var team = Teams.Mine!.Id;
        Do(anna.Ask("/team/join", new { team_id = team }));
        Until(anna.Connect());
        Until(() => TeamChat.IsComplete);
        TeamChat.Say("Hello Anna");

        hearts.RemoveHeart();
        Assert.Null(Do(TeamHelp.Ask()));
        Until(anna.Send(team, "send_help", new { target_message_id = TeamChat.Lines.Single(line => line.Help != null).Id }, "1"));
        Until(() => hearts.IsFull);
        Until(anna.Send(team, "request_help", new { requested = 1 }, "2"));
        Until(() => TeamChat.Lines[^1] is { IsMine: false, Help: not null });
        Assert.Null(Do(TeamHelp.Give(TeamChat.Lines[^1])));

        Teams.OnLevelWon();
        Teams.RefreshAndReport();
        for (var asked = 0; Teams.Mine!.Me!.Score == 0; asked++)
        {
            Assert.True(asked < 200, "The server never heard of the win.");
            Until(Teams.Refresh());
        }
        Assert.True(Do(Teams.Promote(Teams.Mine!.Members.Single(member => !member.IsMe))).IsSuccess);
        Assert.True(Do(Teams.Leave()).IsSuccess);
        Assert.True(Do(Teams.Join(Do(Teams.Search("")).Data!.Single())).IsSuccess);
        FriendServerClient.Leave();
        Until(() => SocialAddresses.Current.TeamApi == null);

        Assert.Equal(
            """
            address: social_id token
            body: badge capacity code description incr_val level name player_name profile_picture request_id required_level role
                search secret stat_meta_id status target_social_id team_id team_type user_id
            chat: body channel from_message_id id limit payload request_id requested target_message_id type
            header: Authorization Connection Content-Encoding Content-Length Content-Type GameID Host
                Sec-WebSocket-Key Sec-WebSocket-Version Upgrade
            login: alg exp iat iss sub typ
            """.Replace("\n    ", " "), relay.ListFields());
    }
}
