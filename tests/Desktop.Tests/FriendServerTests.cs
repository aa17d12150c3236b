using System.Net;
using System.Net.Sockets;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;
using CoachHop.Server.Tests;
using CoachHop.Services;

namespace CoachHop.Desktop.Tests;

/// <summary>What a game does with a real server, over real connections. Its services at home are as near as ever.</summary>
public sealed class FriendServerTests : IDisposable
{
    readonly Storage home = new();
    readonly RunningServer server = new();
    readonly TestWorld test = new() { FrameTime = 0.002 };

    public FriendServerTests()
    {
        var key = PlayerKey.New();
        (HadrixThirdPartyIds.Current.GameId, HadrixThirdPartyIds.Current.GameSecret) = (key.GameId, key.Secret);
        test.Start = DateTime.UtcNow;
        test.World.Web.Way = new InProcess(() => new(home, new(key), () => test.World.Clock.UtcNow), isInline: true);
        RemoteConfig.GetInstance().Set("hadrix_chat_enabled", "true");
        new SceneObject("Core").Add<HadrixCore>(core => core.userId = "Ben");
        UserProfileManager.InMenu();
        Until(() => SocialPlayer.Known.socialId != "");
        TeamChat.InMenu();
    }

    public void Dispose()
    {
        server.Dispose();
        test.Dispose();
        home.Dispose();
    }

    /// <summary>Runs frames about as fast as time passes, since others have a clock of their own.</summary>
    void Until(Func<bool> holds)
    {
        for (var frames = 0; !holds(); frames++)
        {
            Assert.True(frames < 40_000, "It takes too long.");
            test.Frame();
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
    public void A_game_finds_the_server_talks_and_finds_back_by_itself()
    {
        var (invitation, fingerprint) = (server.Invitation, server.Invitation.Split('/')[1]);
        // Somebody else listens there, or nobody. From outside a house, its own addresses often don't even refuse.
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        Assert.Equal(FriendServer.NoAnswer, Do(FriendServer.Join(invitation.Replace(fingerprint, new('0', 64)))));
        Assert.Null(Do(FriendServer.Join(invitation.Replace("coachhop:", $"coachhop:{silent.LocalEndpoint},127.0.0.1:1,"))));
        Assert.True(Do(Teams.Create(new("Back Row", 0, "", TeamType.Open, 0))).IsYes);
        Until(() => TeamChat.IsConnected);
        TeamChat.Say("שלום 👋");
        Until(() => TeamChat.Lines is [{ State: ChatState.Sent }]);

        server.Kill();
        Until(() => !TeamChat.IsConnected);
        TeamChat.Say("Is anybody there?");
        server.Start();
        Until(() => TeamChat.Lines is [_, { State: ChatState.Sent }]);
        Assert.Equal(["שלום 👋", "Is anybody there?"], TeamChat.Lines.Select(line => line.Text));

        // One that has lost everything refuses the chat, gets to know the game anew and tells it that there is no team.
        server.Kill();
        foreach (var file in Directory.GetFiles(server.Folder, "friends.db*"))
            File.Delete(file);
        server.Start();
        Until(() => Teams.Mine == null);
    }
}
