using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>
/// Lives that the members of a team give each other. A life for the player is added and marked as taken in the same frame. So it can
/// neither get lost nor be added twice. If the player already has all lives, the new one is kept for later.
/// </summary>
public static class TeamHelp
{
    const string RequestsKey = "Team_Help", AskedAtKey = "Team_HelpAsked";

    const int MaxRequests = 5;

    static readonly TimeSpan pause = TimeSpan.FromHours(4);

    static Preferences Stored => World.Current.Preferences;
    static HeartControl? Hearts => NoADSControl.instance?.heartControl;

    public static int MissingLives => Hearts is { } hearts ? Math.Max(0, hearts.maxHeartCount - hearts.Count) : 0;

    /// <summary>Time until the player may ask the team for lives again; zero if the player needn't wait.</summary>
    public static TimeSpan WaitTimeLeft
    {
        get
        {
            var left = Stored.GetMoment(AskedAtKey, DateTime.MinValue) + pause - World.Current.Clock.UtcNow;
            // If the last request is dated in the future, the clock was ahead then. The player shouldn't have to wait for that date.
            return left > TimeSpan.Zero && left <= pause ? left : TimeSpan.Zero;
        }
    }

    public static bool CanAsk => MissingLives > 0 && WaitTimeLeft == TimeSpan.Zero && TeamChat.IsConnected;

    /// <summary>Whether the player has asked for lives, and the server hasn't confirmed it yet.</summary>
    public static bool IsAsking => WaitTimeLeft > TimeSpan.Zero && Requests is [.., { id: "" }];

    /// <summary>The player's last requests for lives, the newest at the end. Friends may still answer an older one.</summary>
    static List<OwnRequest> Requests => StoredRecords.Read<List<OwnRequest>>(RequestsKey) ?? [];

    /// <summary>Asks the team for as many lives as are missing.</summary>
    /// <returns>Why it failed, in words for the player; otherwise null.</returns>
    public static async Task<string?> Ask()
    {
        TakeLives();
        if (!CanAsk)
            return null;
        var before = Stored.GetString(AskedAtKey);
        var request = new OwnRequest { frame = ChatClient.NewId() };
        StoredRecords.Write(RequestsKey, Requests.TakeLast(MaxRequests - 1).Append(request).ToList());
        Stored.SetMoment(AskedAtKey, World.Current.Clock.UtcNow);
        var answer = await TeamChat.Ask("request_help", new { requested = MissingLives }, request.frame);
        if (answer.IsSuccess)
            return null;
        // If there was no answer, the request may have reached the team all the same, so it is kept.
        if (answer.IsRefused)
        {
            StoredRecords.Write(RequestsKey, Requests.Where(one => one.frame != request.frame).ToList());
            Stored.SetString(AskedAtKey, before);
        }
        return answer.Message;
    }

    /// <summary>Gives another member a life, without taking one from the player.</summary>
    /// <returns>Why it failed, in words for the player; otherwise null.</returns>
    public static async Task<string?> Give(ChatMessage request)
    {
        if (request is not { IsMine: false, Help: { IsFull: false, IsHelpedByMe: false } help })
            return null;
        var me = SocialPlayer.Me.socialId;
        help.senders.Add(me);
        EventBus.Instance.Fire(new ChatChanged());
        var answer = await TeamChat.Ask("send_help", new { target_message_id = request.Id });
        if (answer.IsSuccess)
            return null;
        help.senders.Remove(me);
        EventBus.Instance.Fire(new ChatChanged());
        return answer.Message;
    }

    /// <summary>Takes the lives that friends have given, as far as there is room for them.</summary>
    public static void OnMenuBuilt() => TakeLives();

    internal static void ForgetPause() => Stored.Delete(AskedAtKey);

    /// <summary>
    /// Checks how many lives the player's requests have brought, as soon as the messages of the chat have been fetched. Requests that are
    /// older than these messages are fetched one by one.
    /// </summary>
    internal static async Task UpdateRequests()
    {
        // The chat doesn't show the player's last request, so it has probably not reached the server. The player can ask again.
        if (Requests is [.., { id: "" }])
            ForgetPause();
        foreach (var request in Requests.ToList())
        {
            var isOpen = request.id != "" && request.received < request.requested;
            if (!isOpen || TeamChat.Lines.Any(line => line.Id == request.id))
                continue;
            var message = await TeamChat.Find(request.id);
            if (message is { IsMine: true, Help: not null })
                UpdateRequest(message);
        }
    }

    /// <summary>Updates one of the player's requests for lives from its message in the chat.</summary>
    internal static void UpdateRequest(ChatMessage message)
    {
        var requests = Requests;
        if (requests.Find(one => one.id == message.Id || one.frame == message.SourceId) is not { } request)
            return;
        // The request seemed to be lost, so the player was allowed to ask again. But the server did get it, so the player has to wait after
        // all.
        if (request.id == "" && WaitTimeLeft == TimeSpan.Zero)
            Stored.SetMoment(AskedAtKey, DateTime.UnixEpoch.AddMilliseconds(message.CreatedAt));
        request.id = message.Id;
        request.requested = message.Help!.requested;
        request.received = Math.Max(request.received, message.Help.received);
        StoredRecords.Write(RequestsKey, requests);
        TakeLives();
    }

    static void TakeLives()
    {
        var requests = Requests;
        var lives = 0;
        foreach (var request in requests)
        {
            var more = Math.Min(request.received - request.taken, MissingLives - lives);
            request.taken += more;
            lives += more;
        }
        if (lives <= 0)
            return;
        StoredRecords.Write(RequestsKey, requests);
        Rewards.Grant(new AnimationElement { heart = lives }, "TeamHelp");
    }

    sealed class OwnRequest
    {
        /// <summary>
        /// `frame`: The id under which the request was sent. `id`: The id of its message in the chat; empty until the server has confirmed
        /// it.
        /// </summary>
        public string frame = "", id = "";

        public int requested, received, taken;
    }
}
