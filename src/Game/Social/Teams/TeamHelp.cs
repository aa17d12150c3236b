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

    static OwnRequest Request => KeptText.Read<OwnRequest>(Key) ?? new();

    /// <summary>Asks the team for as many lives as are missing.</summary>
    /// <returns>Why not, in words for the player.</returns>
    public static async Task<string?> Ask()
    {
        if (!CanAsk)
            return null;
        var before = Stored.GetString(AskedAt);
        KeptText.Write(Key, new OwnRequest { after = TeamChat.Newest, isAsked = true });
        Stored.SetMoment(AskedAt, World.Current.Clock.UtcNow);
        var answer = await TeamChat.Ask("request_help", new { requested = Missing });
        if (answer.IsYes)
            return null;
        if (Request.id == "")
            Stored.SetString(AskedAt, before);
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
        var request = Request;
        if (request.id != "" && request.taken < request.requested && !TeamChat.Lines.Any(line => line.Id == request.id))
            await TeamChat.Fetch(request.id, limit: 1);
    }

    /// <summary>A request of the player's own, as it stands now.</summary>
    internal static void Hear(ChatMessage message)
    {
        var request = Request;
        if (request.isAsked && request.id == "" && string.CompareOrdinal(message.Id, request.after) > 0)
            request.id = message.Id;
        if (request.id != message.Id)
            return;
        (request.requested, request.received) = (message.Help!.requested, Math.Max(request.received, message.Help.received));
        KeptText.Write(Key, request);
        Take();
    }

    static void Take()
    {
        var request = Request;
        var lives = Math.Min(request.received - request.taken, Missing);
        if (lives <= 0)
            return;
        request.taken += lives;
        KeptText.Write(Key, request);
        Rewards.Grant(new AnimationElement { heart = lives }, "TeamHelp");
    }

    sealed class OwnRequest
    {
        public string id = "";

        /// <summary>The player has asked, and the request is the first one of his own after this line.</summary>
        public bool isAsked;

        /// <inheritdoc cref="isAsked"/>
        public string after = "";

        public int requested, received, taken;
    }
}
