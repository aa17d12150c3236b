using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>Lines have come, changed or gone, or the connection has.</summary>
public readonly record struct ChatChanged : IEvent;

/// <summary>
/// The chat of the player's team. It connects by itself as soon as there is a team, finds back after every break, and then fetches what was
/// written meanwhile.
/// </summary>
/// <example>
/// <code>
/// foreach (var line in TeamChat.Lines)                 // all that is known, the newest last
///     Show(line.SenderName, line.Text, line.State);
/// TeamChat.Say("Who has a life for me?");              // stands there at once, waiting
/// await TeamChat.More();                               // older ones
/// this.Listen&lt;ChatChanged&gt;(Refresh);
/// </code>
/// </example>
public sealed partial class TeamChat : LazySingleton<TeamChat>
{
    /// <summary>Seconds for one try to connect, and between tries that have become hopeless.</summary>
    const double LongestTry = 15, Rarely = 30;

    /// <summary>After a break, so many tries come soon after each other.</summary>
    const int Eager = 5;

    ChatClient? client;
    string team = "";

    /// <summary>Makes a connection. Tests have one without a wire.</summary>
    public static Func<IWebSocketClient> Transport
    {
        get => World.Current.Shared<Carrier>().Make;
        set => World.Current.Shared<Carrier>().Make = value;
    }

    public static bool IsConnected => Instance.client is { IsOpen: true };

    /// <summary>The publisher lets players write.</summary>
    public static bool IsOn => RemoteConfig.GetInstance().GetBool("hadrix_chat_enabled", false);

    /// <summary>The server didn't answer when it was asked last.</summary>
    public static bool IsAway => Instance.client is { IsOpen: false, Trouble: not "" };

    /// <summary>The chat begins with the first menu, and lives on from there.</summary>
    public static void InMenu() => _ = Instance;

    /// <summary>Breaks the line, which is then found again like after any other break.</summary>
    internal static void Break() => Instance.client?.Break();

    protected override void OnFrame()
    {
        client?.Check();
        var present = Teams.Mine?.Id ?? "";
        if (present != team)
        {
            if (team != "")
                Leave();
            team = present;
        }
        var isOpen = team != "" && IsOn && SocialPlayer.Known.socialId != "";
        if (isOpen == (client != null))
            return;
        if (!isOpen)
        {
            Close();
            return;
        }
        client = new(Transport, "team_" + team);
        client.Told += Hear;
        client.Deleted += Forget;
        Remember();
        Tell();
        Start(Stay(client));
    }

    /// <summary>Nobody has read or answered meanwhile, so the other side has given up by now.</summary>
    protected override void OnResumed(double secondsAway)
    {
        if (secondsAway > ChatClient.Patience)
            client?.Break();
    }

    /// <summary>What waits was kept, and goes out in the next run.</summary>
    protected override void OnDestroy() => client?.Break();

    static Task<bool> Connect(ChatClient client)
    {
        var core = HadrixCore.Instance!;
        var token = ChatToken.Of(core.userId, core.gameID, FriendServer.Secret);
        var (me, address) = (Uri.EscapeDataString(SocialPlayer.Known.socialId), SocialAddresses.Current.Chat);
        return client.Connect(new($"{address}/chat_server/api/v1/ws/hs?social_id={me}&token={Uri.EscapeDataString(token)}"), token);
    }

    /// <summary>Nothing is heard or shown any more. What waits goes out when the chat is opened again.</summary>
    void Close()
    {
        var old = client;
        client = null;
        old?.Dispose();
        lines.Clear();
        (HasMore, isComplete, complete, oldest) = (false, false, "", "");
        Tell();
    }

    /// <summary>A team that the player has left is heard no more, and what was meant for it is forgotten.</summary>
    void Leave()
    {
        Close();
        foreach (var key in (string[])[SeenKey, OwnKey, BegunKey])
            World.Preferences.Delete(key);
    }

    /// <summary>Keeps the connection for as long as the player is in this team.</summary>
    IEnumerator<Wait> Stay(ChatClient client)
    {
        // Somebody who wasn't there at the first try is asked rarely from then on. One who was there is missed.
        var tries = Eager;
        while (client == this.client)
        {
            if (isComplete)
                (isComplete, complete) = (false, Newest);
            var (server, connecting, end) = (FriendServer.Present, Connect(client), World.Clock.RealTime + LongestTry);
            yield return Wait.Until(() => connecting.IsCompleted || HasMoved(server) || World.Clock.RealTime > end);
            if (connecting is { IsCompletedSuccessfully: true, Result: true })
            {
                tries = 0;
                Tell();
                World.Run(FriendServer.TellOfPlayer());
                Teams.InMenu();
                World.Run(CatchUp());
                yield return Wait.Until(() => !client.IsOpen || HasMoved(server));
                Tell();
            }
            else
            {
                client.Break();
                // A server that has lost the player's key gets it anew with the next question. Where nobody answers that one either, the
                // player is asked for a new invitation.
                if (client.IsRefused || !FriendServer.IsLost)
                    World.Run(Teams.Refresh());
            }
            if (++tries == Eager + 1)
                HadrixLog.LogError("HadrixChat", $"The chat's server isn't there and will be asked now and then: {client.Trouble}");
            var (wasLost, next) = (false, World.Clock.RealTime + (tries > Eager ? Rarely : Math.Min(1 << tries, Rarely)));
            yield return Wait.Until(() => client != this.client || FriendServer.Present != null && IsTime());

            // Whoever answers another question again is there for the chat, too.
            bool IsTime() => World.Clock.RealTime > next || HasMoved(server) || (wasLost |= FriendServer.IsLost) && !FriendServer.IsLost;
        }
    }

    /// <summary>A new invitation holds. A line to the old place may look open for a while.</summary>
    static bool HasMoved(ServerInvitation? server) => FriendServer.Present is { } present && present != server;

    static void Tell()
    {
        Instance.Keep();
        var seen = Seen;
        Instance.unread = seen == "" ? 0 : Lines.Count(line => !line.IsMine && Follows(line.Id, seen));
        EventBus.Instance.Fire(new ChatChanged());
    }

    sealed class Carrier
    {
        public Func<IWebSocketClient> Make = () => new WebSocketClient();
    }
}
