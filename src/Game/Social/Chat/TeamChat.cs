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
/// await TeamChat.FetchOlder();
/// this.Listen&lt;ChatChanged&gt;(Refresh);
/// </code>
/// </example>
public sealed partial class TeamChat : LazySingleton<TeamChat>
{
    /// <summary>
    /// `ConnectTimeout`: Seconds after which an attempt to connect is given up. `SlowRetryPause`: Seconds between attempts while the server
    /// seems to be unreachable.
    /// </summary>
    const double ConnectTimeout = 15, SlowRetryPause = 30;

    /// <summary>
    /// How many attempts to connect again may fail before the server counts as unreachable. The pauses between these attempts grow.
    /// </summary>
    const int QuickTries = 5;

    ChatClient? client;
    string team = "";

    /// <summary>Creates a connection. Tests replace this with connections that need no network.</summary>
    public static Func<IWebSocketClient> MakeSocket
    {
        get => World.Current.Shared<SocketFactory>().Make;
        set => World.Current.Shared<SocketFactory>().Make = value;
    }

    public static bool IsConnected => Instance.client is { IsOpen: true };

    /// <summary>Whether the remote configuration allows players to chat.</summary>
    public static bool IsAvailable => RemoteConfig.GetInstance().GetBool("hadrix_chat_enabled", false);

    /// <summary>Whether there is no connection, and an attempt to connect has failed.</summary>
    public static bool IsUnreachable => Instance.client is { IsOpen: false, LastError: not "" };

    /// <summary>Starts the chat when the menu first opens. From then on, it runs in all scenes.</summary>
    public static void OnMenuBuilt() => _ = Instance;

    /// <summary>Breaks the connection, for testers. The chat then connects again, as after any other break.</summary>
    internal static void Disconnect() => Instance.client?.Disconnect();

    protected override void OnFrame()
    {
        client?.CheckTimeouts();
        var present = Teams.Mine?.Id ?? "";
        if (present != team)
        {
            if (team != "")
                Leave();
            team = present;
        }
        var isOpen = team != "" && IsAvailable && SocialPlayer.Me.socialId != "";
        if (isOpen == (client != null))
            return;
        if (!isOpen)
        {
            Close();
            return;
        }
        client = new(MakeSocket, "team_" + team);
        client.MessageChanged += Hear;
        client.Deleted += Forget;
        RestoreUnsent();
        RaiseChanged();
        StartRoutine(KeepConnected(client));
    }

    /// <summary>
    /// Connects again if the computer has slept or the window was minimised for long. The game has neither read nor answered anything
    /// meanwhile, so the server has probably given up the connection.
    /// </summary>
    protected override void OnResumed(double secondsAway)
    {
        if (secondsAway > ChatClient.RequestTimeout)
            client?.Disconnect();
    }

    /// <summary>Ends the connection. Unconfirmed messages are already stored, and are sent in the next run.</summary>
    protected override void OnDestroy() => client?.Disconnect();

    static Task<bool> Connect(ChatClient client)
    {
        var core = HadrixCore.Instance!;
        var token = ChatToken.Of(core.userId, core.gameID, FriendServerClient.Secret);
        var query = $"social_id={Uri.EscapeDataString(SocialPlayer.Me.socialId)}&token={Uri.EscapeDataString(token)}";
        return client.Connect(new($"{SocialAddresses.Current.Chat}/chat_server/api/v1/ws/hs?{query}"), token);
    }

    /// <summary>Closes the chat and empties its list. Messages that are still on their way are sent when it opens again.</summary>
    void Close()
    {
        var old = client;
        client = null;
        old?.Dispose();
        lines.Clear();
        HasMore = false;
        isComplete = false;
        newestIdBeforeGap = "";
        oldestId = "";
        RaiseChanged();
    }

    /// <summary>Closes the chat of a team that the player is no longer in, and deletes everything that was stored for it.</summary>
    void Leave()
    {
        Close();
        foreach (var key in (string[])[SeenKey, OwnMessagesKey, DraftKey])
            World.Preferences.Delete(key);
    }

    /// <summary>Connects, and connects again after each break, until the chat is closed.</summary>
    IEnumerator<Wait> KeepConnected(ChatClient client)
    {
        // If the very first attempt fails, there is a long pause before each further one. The chat tries again quickly only after it has
        // been connected.
        var tries = QuickTries;
        while (client == this.client)
        {
            if (isComplete)
                (isComplete, newestIdBeforeGap) = (false, NewestId);
            var invitation = FriendServerClient.ActiveInvitation;
            var connecting = Connect(client);
            var end = World.Clock.RealTime + ConnectTimeout;
            yield return Wait.Until(() => connecting.IsCompleted || HasServerChanged(invitation) || World.Clock.RealTime > end);
            if (connecting is { IsCompletedSuccessfully: true, Result: true })
            {
                tries = 0;
                RaiseChanged();
                World.FireAndForget(FriendServerClient.SendProfile());
                Teams.RefreshAndReport();
                World.FireAndForget(CatchUp());
                yield return Wait.Until(() => !client.IsOpen || HasServerChanged(invitation));
                RaiseChanged();
            }
            else
            {
                client.Disconnect();
                // The server may have lost the player's key. Then this request about teams gives it the key again. If the request fails,
                // too, the player is asked for a new invitation.
                if (client.IsRefused || !FriendServerClient.IsLost)
                    World.FireAndForget(Teams.Refresh());
            }
            tries++;
            if (tries == QuickTries + 1)
                HadrixLog.LogError("HadrixChat", $"The chat's server isn't there and will be asked now and then: {client.LastError}");
            var wasLost = false;
            var pause = tries > QuickTries ? SlowRetryPause : Math.Min(1 << tries, SlowRetryPause);
            var next = World.Clock.RealTime + pause;
            yield return Wait.Until(() => client != this.client || (FriendServerClient.ActiveInvitation != null && IsTime()));

            bool IsTime()
            {
                if (World.Clock.RealTime > next || HasServerChanged(invitation))
                    return true;
                // As soon as the server answers other requests again, the chat tries to connect, too.
                wasLost |= FriendServerClient.IsLost;
                return wasLost && !FriendServerClient.IsLost;
            }
        }
    }

    /// <summary>
    /// Whether the player has accepted a new invitation. Then the chat has to connect to its address, although the connection to the old
    /// one may look open for a while.
    /// </summary>
    static bool HasServerChanged(ServerInvitation? invitation) =>
        FriendServerClient.ActiveInvitation is { } current && current != invitation;

    static void RaiseChanged()
    {
        Instance.StoreUnsent();
        var seen = SeenId;
        Instance.unread = seen == "" ? 0 : Lines.Count(line => !line.IsMine && IsNewer(line.Id, seen));
        EventBus.Instance.Fire(new ChatChanged());
    }

    sealed class SocketFactory
    {
        public Func<IWebSocketClient> Make = () => new WebSocketClient();
    }
}
