using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>
/// Lives from one member of the team to another. What was given to the player arrives in the frame in which it is noted, and once. Lives
/// that there is no room for wait in the request.
/// </summary>
public static class TeamHelp
{
    const string Key = "Team_Help", AskedAt = "Team_HelpAsked";

    const int MostRequests = 5;

    static readonly TimeSpan pause = TimeSpan.FromHours(4);

    static Preferences Stored => World.Current.Preferences;
    static HeartControl? Hearts => NoADSControl.instance?.heartControl;

    /// <summary>Lives that the player lacks.</summary>
    public static int Missing => Hearts is { } hearts ? Math.Max(0, hearts.maxHeartCount - hearts.Count) : 0;

    /// <summary>Until the player may ask again.</summary>
    public static TimeSpan Left
    {
        get
        {
            var left = Stored.GetMoment(AskedAt, DateTime.MinValue) + pause - World.Current.Clock.UtcNow;
            // A request from ahead of now has seen a wrong clock.
            return left > TimeSpan.Zero && left <= pause ? left : TimeSpan.Zero;
        }
    }

    public static bool CanAsk => Missing > 0 && Left == TimeSpan.Zero && TeamChat.IsConnected;

    /// <summary>Whether the player has asked, and the server hasn't confirmed it yet.</summary>
    public static bool IsAsking => Left > TimeSpan.Zero && Requests is [.., { id: "" }];

    /// <summary>The latest last. Friends may still answer an older one.</summary>
    static List<OwnRequest> Requests => KeptText.Read<List<OwnRequest>>(Key) ?? [];

    /// <summary>Asks the team for as many lives as are missing.</summary>
    /// <returns>Why not, in words for the player.</returns>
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
        // Where no answer has come, friends may read the request all the same.
        if (answer.IsNo)
        {
            KeptText.Write(Key, Requests.Where(one => one.frame != request.frame).ToList());
            Stored.SetString(AskedAt, before);
        }
        return answer.Message;
    }

    /// <summary>Gives somebody a life, which costs nothing.</summary>
    /// <returns>Why not, in words for the player.</returns>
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

    /// <summary>Takes the lives for which there is room now.</summary>
    public static void InMenu() => Take();

    internal static void ForgetPause() => Stored.Delete(AskedAt);

    /// <summary>Somebody may have given a life to a request that is older than all lines that were fetched.</summary>
    internal static async Task Settle()
    {
        // The request never went out, or the chat would have told of it.
        if (Requests is [.., { id: "" }])
            ForgetPause();
        foreach (var request in Requests.ToList())
            if (request.id != "" && request.received < request.requested && !TeamChat.Lines.Any(line => line.Id == request.id)
                && await TeamChat.Find(request.id) is { IsMine: true, Help: not null } found)
                Hear(found);
    }

    /// <summary>A request of the player's own, as it stands now.</summary>
    internal static void Hear(ChatMessage message)
    {
        var requests = Requests;
        if (requests.Find(one => one.id == message.Id || one.frame == message.SourceId) is not { } request)
            return;
        // It was taken for one that never went out.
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
        /// <summary>The frame that has asked, and the line that has come of it.</summary>
        public string frame = "", id = "";

        public int requested, received, taken;
    }
}
