using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>Raised when messages were added, changed or removed, or when the connection has changed.</summary>
public readonly record struct ChatChanged : IEvent;

/// <summary>
/// The chat of the player's team. It connects as soon as the player is in a team. Whenever the connection breaks, it connects again and
/// fetches what was written meanwhile.
/// </summary>
/// <example>
/// <code>
/// foreach (var line in TeamChat.Lines)                 // all known messages, the newest last
///     Show(line.SenderName, line.Text, line.State);
/// TeamChat.Say("Who has a life for me?");              // appears immediately, and is sent
/// await TeamChat.More();                               // fetches older messages
/// this.Listen&lt;ChatChanged&gt;(Refresh);
/// </code>
/// </example>
public sealed partial class TeamChat : LazySingleton<TeamChat>
{
    /// <summary>
    /// `LongestTry`: Seconds after which an attempt to connect is given up. `Rarely`: Seconds between attempts while the server seems to be
    /// unreachable.
    /// </summary>
    const double LongestTry = 15, Rarely = 30;

    /// <summary>
    /// How many attempts to connect again may fail before the server counts as unreachable. The pauses between these attempts grow.
    /// </summary>
    const int Eager = 5;

    ChatClient? client;
    string team = "";

    /// <summary>Creates a connection. Tests replace this with connections that need no network.</summary>
    public static Func<IWebSocketClient> Transport
    {
        get => World.Current.Shared<Carrier>().Make;
        set => World.Current.Shared<Carrier>().Make = value;
    }

    public static bool IsConnected => Instance.client is { IsOpen: true };

    /// <summary>Whether the remote configuration allows players to chat.</summary>
    public static bool IsOn => RemoteConfig.GetInstance().GetBool("hadrix_chat_enabled", false);

    /// <summary>Whether there is no connection, and an attempt to connect has failed.</summary>
    public static bool IsAway => Instance.client is { IsOpen: false, Trouble: not "" };

    /// <summary>Starts the chat when the menu first opens. From then on, it runs in all scenes.</summary>
    public static void InMenu() => _ = Instance;

    /// <summary>Breaks the connection, for testers. The chat then connects again, as after any other break.</summary>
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
        client.MessageChanged += Hear;
        client.Deleted += Forget;
        Remember();
        Tell();
        Start(Stay(client));
    }

    /// <summary>
    /// Connects again if the computer has slept or the window was minimised for long. The game has neither read nor answered anything
    /// meanwhile, so the server has probably given up the connection.
    /// </summary>
    protected override void OnResumed(double secondsAway)
    {
        if (secondsAway > ChatClient.Patience)
            client?.Break();
    }

    /// <summary>Ends the connection. Unconfirmed messages are already stored, and are sent in the next run.</summary>
    protected override void OnDestroy() => client?.Break();

    static Task<bool> Connect(ChatClient client)
    {
        var core = HadrixCore.Instance!;
        var token = ChatToken.Of(core.userId, core.gameID, FriendServer.Secret);
        var (me, address) = (Uri.EscapeDataString(SocialPlayer.Known.socialId), SocialAddresses.Current.Chat);
        return client.Connect(new($"{address}/chat_server/api/v1/ws/hs?social_id={me}&token={Uri.EscapeDataString(token)}"), token);
    }

    /// <summary>Closes the chat and empties its list. Messages that are still on their way are sent when it opens again.</summary>
    void Close()
    {
        var old = client;
        client = null;
        old?.Dispose();
        lines.Clear();
        (HasMore, isComplete, complete, oldest) = (false, false, "", "");
        Tell();
    }

    /// <summary>Closes the chat of a team that the player is no longer in, and deletes everything that was stored for it.</summary>
    void Leave()
    {
        Close();
        foreach (var key in (string[])[SeenKey, OwnKey, BegunKey])
            World.Preferences.Delete(key);
    }

    /// <summary>Connects, and connects again after each break, until the chat is closed.</summary>
    IEnumerator<Wait> Stay(ChatClient client)
    {
        // If the very first attempt fails, there is a long pause before each further one. The chat tries again quickly only after it has
        // been connected.
        var tries = Eager;
        while (client == this.client)
        {
            if (isComplete)
                (isComplete, complete) = (false, Newest);
            var (server, connecting, end) = (FriendServer.ActiveInvitation, Connect(client), World.Clock.RealTime + LongestTry);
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
                // The server may have lost the player's key. Then this request about teams gives it the key again. If the request fails,
                // too, the player is asked for a new invitation.
                if (client.IsRefused || !FriendServer.IsLost)
                    World.Run(Teams.Refresh());
            }
            if (++tries == Eager + 1)
                HadrixLog.LogError("HadrixChat", $"The chat's server isn't there and will be asked now and then: {client.Trouble}");
            var (wasLost, next) = (false, World.Clock.RealTime + (tries > Eager ? Rarely : Math.Min(1 << tries, Rarely)));
            yield return Wait.Until(() => client != this.client || FriendServer.ActiveInvitation != null && IsTime());

            // As soon as the server answers other requests again, the chat tries to connect, too.
            bool IsTime() => World.Clock.RealTime > next || HasMoved(server) || (wasLost |= FriendServer.IsLost) && !FriendServer.IsLost;
        }
    }

    /// <summary>
    /// Whether the player has accepted a new invitation. Then the chat has to connect to its address, although the connection to the old
    /// one may look open for a while.
    /// </summary>
    static bool HasMoved(ServerInvitation? server) => FriendServer.ActiveInvitation is { } present && present != server;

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
