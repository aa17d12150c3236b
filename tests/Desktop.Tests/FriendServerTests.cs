using System.Net;
using System.Net.Sockets;
using CoachHop.Engine;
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
        var (invitation, fingerprint) = (server.Invitation, server.Invitation.Split('/')[1]);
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
}
