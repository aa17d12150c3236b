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
    const string Key = "Team_Help", AskedAt = "Team_HelpAsked";

    const int MostRequests = 5;

    static readonly TimeSpan pause = TimeSpan.FromHours(4);

    static Preferences Stored => World.Current.Preferences;
    static HeartControl? Hearts => NoADSControl.instance?.heartControl;

    /// <summary>How many lives the player is missing.</summary>
    public static int Missing => Hearts is { } hearts ? Math.Max(0, hearts.maxHeartCount - hearts.Count) : 0;

    /// <summary>Time until the player may ask the team for lives again; zero if the player needn't wait.</summary>
    public static TimeSpan Left
    {
        get
        {
            var left = Stored.GetMoment(AskedAt, DateTime.MinValue) + pause - World.Current.Clock.UtcNow;
            // If the last request is dated in the future, the clock was ahead then. The player shouldn't have to wait for that date.
            return left > TimeSpan.Zero && left <= pause ? left : TimeSpan.Zero;
        }
    }

    public static bool CanAsk => Missing > 0 && Left == TimeSpan.Zero && TeamChat.IsConnected;

    /// <summary>Whether the player has asked for lives, and the server hasn't confirmed it yet.</summary>
    public static bool IsAsking => Left > TimeSpan.Zero && Requests is [.., { id: "" }];

    /// <summary>The player's last requests for lives, the newest at the end. Friends may still answer an older one.</summary>
    static List<OwnRequest> Requests => KeptText.Read<List<OwnRequest>>(Key) ?? [];

    /// <summary>Asks the team for as many lives as are missing.</summary>
    /// <returns>Why it failed, in words for the player; otherwise null.</returns>
    public static async Task<string?> Ask()
    {
        Take();
        if (!CanAsk)
            return null;
        var (before, request) = (Stored.GetString(AskedAt), new OwnRequest { frame = ChatClient.NewId() });
        KeptText.Write(Key, Requests.TakeLast(MostRequests - 1).Append(request).ToList());
        Stored.SetMoment(AskedAt, World.Current.Clock.UtcNow);
        var answer = await TeamChat.Ask("request_help", new { requested = Missing }, request.frame);
        if (answer.IsYes)
            return null;
        // If there was no answer, the request may have reached the team all the same, so it is kept.
        if (answer.IsNo)
        {
            KeptText.Write(Key, Requests.Where(one => one.frame != request.frame).ToList());
            Stored.SetString(AskedAt, before);
        }
        return answer.Message;
    }

    /// <summary>Gives another member a life, without taking one from the player.</summary>
    /// <returns>Why it failed, in words for the player; otherwise null.</returns>
    public static async Task<string?> Give(ChatMessage request)
    {
        if (request is not { IsMine: false, Help: { IsFull: false, IsHelpedByMe: false } help })
            return null;
        var me = SocialPlayer.Known.socialId;
        help.senders.Add(me);
        EventBus.Instance.Fire(new ChatChanged());
        var answer = await TeamChat.Ask("send_help", new { target_message_id = request.Id });
        if (answer.IsYes)
            return null;
        help.senders.Remove(me);
        EventBus.Instance.Fire(new ChatChanged());
        return answer.Message;
    }

    /// <summary>Takes the lives that friends have given, as far as there is room for them.</summary>
    public static void InMenu() => Take();

    internal static void ForgetPause() => Stored.Delete(AskedAt);

    /// <summary>
    /// Checks how many lives the player's requests have brought, as soon as the messages of the chat have been fetched. Requests that are
    /// older than these messages are fetched one by one.
    /// </summary>
    internal static async Task Settle()
    {
        // The chat doesn't show the player's last request, so it has probably not reached the server. The player can ask again.
        if (Requests is [.., { id: "" }])
            ForgetPause();
        foreach (var request in Requests.ToList())
            if (request.id != "" && request.received < request.requested && !TeamChat.Lines.Any(line => line.Id == request.id)
                && await TeamChat.Find(request.id) is { IsMine: true, Help: not null } found)
                Hear(found);
    }

    /// <summary>Updates one of the player's requests for lives from its message in the chat.</summary>
    internal static void Hear(ChatMessage message)
    {
        var requests = Requests;
        if (requests.Find(one => one.id == message.Id || one.frame == message.SourceId) is not { } request)
            return;
        // The request seemed to be lost, so the player was allowed to ask again. But the server did get it, so the player has to wait after
        // all.
        if (request.id == "" && Left == TimeSpan.Zero)
            Stored.SetMoment(AskedAt, DateTime.UnixEpoch.AddMilliseconds(message.CreatedAt));
        (request.id, request.requested) = (message.Id, message.Help!.requested);
        request.received = Math.Max(request.received, message.Help.received);
        KeptText.Write(Key, requests);
        Take();
    }

    static void Take()
    {
        var (requests, lives) = (Requests, 0);
        foreach (var request in requests)
        {
            var more = Math.Min(request.received - request.taken, Missing - lives);
            (request.taken, lives) = (request.taken + more, lives + more);
        }
        if (lives <= 0)
            return;
        KeptText.Write(Key, requests);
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
