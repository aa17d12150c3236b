using System.Globalization;
using CoachHop.Engine;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Social;

// The messages of the chat: writing, fetching and storing them.
partial class TeamChat
{
    public const int MaxTextLength = 300;

    /// <summary>
    /// `BatchSize`: Number of messages that one request fetches. They are few enough to be read within a frame. `MaxBatches`: The highest
    /// number of such requests that the chat sends after a long absence.
    /// </summary>
    const int BatchSize = 25, MaxBatches = 40;

    const string SeenKey = "Chat_Seen", OwnMessagesKey = "Chat_Own", DraftKey = "Chat_Begun";

    readonly List<ChatMessage> lines = [];

    /// <summary>
    /// The known messages, the oldest first. The player's own messages are at the end until the server has confirmed them.
    /// </summary>
    public static IReadOnlyList<ChatMessage> Lines => Instance.lines;

    /// <summary>Whether there are older messages that haven't been fetched.</summary>
    public static bool HasMore { get => Instance.hasMore; private set => Instance.hasMore = value; }

    /// <summary>Number of messages from others that the player hasn't seen.</summary>
    public static int UnreadCount => Instance.unread;

    int unread;
    bool hasMore;

    /// <summary>
    /// Whether the list has no gap: all messages are known, from the oldest one that was fetched to the newest one of the chat.
    /// </summary>
    public static bool IsComplete => Instance.isComplete;

    bool isComplete;

    /// <summary>The id of the newest message when the connection broke. Messages that were written after it may be missing.</summary>
    string newestIdBeforeGap = "";

    string oldestId = "";

    static string SeenId
    {
        get => World.Current.Preferences.GetString(SeenKey);
        set => World.Current.Preferences.SetString(SeenKey, value);
    }

    /// <summary>The id of the newest message that has come from the server; empty if there is none.</summary>
    internal static string NewestId => Lines.LastOrDefault(line => !line.IsLocal)?.Id ?? "";

    /// <summary>Remembers that the player has seen the newest message.</summary>
    public static void MarkSeen()
    {
        if (NewestId is { Length: > 0 } newest && newest != SeenId)
        {
            SeenId = newest;
            RaiseChanged();
        }
    }

    public static string Draft
    {
        get => Instance.team == Teams.Mine?.Id ? World.Current.Preferences.GetString(DraftKey) : "";
        set => World.Current.Preferences.SetString(DraftKey, value);
    }

    /// <summary>Writes a message. It appears in the list immediately, and its state shows whether it has been sent.</summary>
    public static void Say(string text)
    {
        text = text.Trim();
        if (text == "" || Instance.client == null)
            return;
        var own = Instance.Add(new(ChatClient.NewId(), Shortened(text)));
        SendOwn(own);
    }

    /// <summary>Sends a message that the player has written. If that fails, this can be called again.</summary>
    public static void SendOwn(ChatMessage own)
    {
        own.State = ChatState.Waiting;
        RaiseChanged();
        World.Current.FireAndForget(Send());

        async Task Send()
        {
            var answer = await Ask("new_message", new { body = own.Text }, own.Id);
            own.State = answer.IsSuccess ? ChatState.Sent : ChatState.Failed;
            own.FailureReason = answer.Message;
            if (answer.Data?.ToObject<ChatMessage>() is { Id.Length: > 0 } sent)
                Instance.AddOrReplace(sent);
            RaiseChanged();
        }
    }

    /// <returns>False if there was no usable answer.</returns>
    public static async Task<bool> FetchOlder()
    {
        var history = await FetchIntoList(Instance.oldestId, BatchSize);
        if (history == null)
            return false;
        HasMore = history.has_more;
        RaiseChanged();
        return true;
    }

    /// <summary>Sends a request to the chat's server. While the chat is closed, the request fails immediately.</summary>
    internal static Task<Answer<JObject>> Ask(string type, object payload, string? id = null) =>
        Instance.client?.Send(type, payload, id) ?? Task.FromResult(new Answer<JObject>(0, Message: FriendServerClient.NoAnswerMessage));

    /// <summary>
    /// Fetches a single message, however old it is, without adding it to the list. Returns null if there is no such message, or no answer.
    /// </summary>
    internal static async Task<ChatMessage?> Find(string id) =>
        (await FetchHistory(id, limit: 1))?.messages?.FirstOrDefault(message => message.Id == id);

    /// <summary>Fetches a message and some of those that were written before it.</summary>
    /// <param name="from">The id of the newest message to fetch. If it is empty, the answer begins with the latest message.</param>
    static async Task<ChatHistory?> FetchHistory(string from, int limit) =>
        (await Ask("history_requested", new { from_message_id = from, limit, request_id = ChatClient.NewId() }))
            .Data?.ToObject<ChatHistory>();

    /// <summary>Fetches a message and some of those that were written before it, and adds them all to the list.</summary>
    static async Task<ChatHistory?> FetchIntoList(string from, int limit)
    {
        var history = await FetchHistory(from, limit);
        if (history?.messages == null)
            return null;
        foreach (var message in history.messages)
        {
            if (Instance.oldestId == "" || IsNewer(Instance.oldestId, message.Id))
                Instance.oldestId = message.Id;
            Instance.AddOrReplace(message);
        }
        return history;
    }

    /// <summary>Adds a message that the player has written to the end of the list.</summary>
    ChatMessage Add(OwnLine line)
    {
        var own = new ChatMessage
        {
            IsLocal = true, Id = line.id, SenderId = SocialPlayer.Me.socialId,
            SenderName = UserProfileManager.Name, SenderPicture = $"{UserProfileManager.PortraitId}",
            Type = "text", Payload = new() { text_message = line.text }, State = line.why == null ? ChatState.Waiting : ChatState.Failed,
            FailureReason = line.why ?? ""
        };
        lines.Add(own);
        return own;
    }

    /// <summary>
    /// Stores the messages that the server hasn't confirmed, so that they aren't lost when the game ends or the chat is closed.
    /// </summary>
    void StoreUnsent()
    {
        if (client == null)
            return;
        var own = lines.Where(line => line.IsLocal)
            .Select(line => new OwnLine(line.Id, line.Text!, line.State == ChatState.Failed ? line.FailureReason : null)).ToList();
        if (own.Count > 0)
            StoredRecords.Write(OwnMessagesKey, new OwnLines(team, own));
        else
            World.Preferences.Delete(OwnMessagesKey);
    }

    /// <summary>
    /// Adds the messages that <see cref="StoreUnsent"/> has stored to the list. If a message was still on its way, it is sent again.
    /// </summary>
    void RestoreUnsent()
    {
        var stored = StoredRecords.Read<OwnLines>(OwnMessagesKey);
        if (stored?.lines == null || stored.team != team)
            return;
        var restored = stored.lines.ConvertAll(Add);
        foreach (var own in restored.FindAll(own => own.State == ChatState.Waiting))
            SendOwn(own);
    }

    /// <summary>
    /// Cuts a text to the length that the server accepts. Characters are counted as players see them, so that an emoji counts as one.
    /// </summary>
    static string Shortened(string text)
    {
        var letters = new StringInfo(text);
        return letters.LengthInTextElements > MaxTextLength ? letters.SubstringByTextElements(0, MaxTextLength) : text;
    }

    static bool IsNewer(string id, string other) => string.CompareOrdinal(id, other) > 0;

    /// <summary>Fetches what was written or changed while there was no connection.</summary>
    async Task CatchUp()
    {
        var from = await CloseGap();
        if (from == null)
            return;
        isComplete = true;
        if (SeenId == "")
            SeenId = NewestIdBeforeArrival();
        RaiseChanged();
        // Members may also have given lives for older requests. These requests are fetched again, so that the list shows how many lives
        // they have got.
        foreach (var request in lines.FindAll(line => line.Help is { IsFull: false } && IsNewer(from, line.Id)))
        {
            var history = await FetchIntoList(request.Id, limit: 1);
            if (history == null)
                return;
        }
        RaiseChanged();
        await TeamHelp.UpdateRequests();
    }

    /// <summary>Fetches the messages that were written while there was no connection, so that the list has no gap.</summary>
    /// <returns>The id of the oldest message that was fetched; null if there was no usable answer.</returns>
    async Task<string?> CloseGap()
    {
        var known = newestIdBeforeGap;
        var from = "";
        for (var i = 0; i < MaxBatches; i++)
        {
            var history = await FetchIntoList(from, BatchSize);
            if (history?.messages == null)
                return null;
            from = history.messages.Select(message => message.Id).Min(StringComparer.Ordinal) ?? "";
            if (known == "")
            {
                HasMore = history.has_more;
                return from;
            }
            if (!history.has_more || !IsNewer(from, known))
                return from;
        }
        // Too much was written to fetch it all now. The messages from before the gap are removed from the list, and are fetched again when
        // the player scrolls back to them.
        lines.RemoveAll(line => !line.IsLocal && IsNewer(from, line.Id));
        oldestId = from;
        HasMore = true;
        return from;
    }

    /// <summary>
    /// The id of the last message before the player joined the team. Only later messages count as unread. If the list doesn't show the
    /// player joining, for example because the player founded the team, the result is "0", and all messages from others count as unread.
    /// </summary>
    string NewestIdBeforeArrival()
    {
        var arrival = lines.FindLastIndex(line => line.Payload.join_accept?.target_social_id == SocialPlayer.Me.socialId);
        return arrival > 0 ? lines[arrival - 1].Id : "0";
    }

    /// <summary>Handles a message that was just written or changed.</summary>
    void Hear(ChatMessage message)
    {
        var isNews = !lines.Exists(line => line.Id == message.Id);
        AddOrReplace(message);
        RaiseChanged();
        if (!isNews)
            return;
        if (message.Payload.kick?.target_social_id is { } target && target == SocialPlayer.Me.socialId)
            Teams.LoseTeam();
        // The members of the team or the requests to join it have changed, and perhaps the player's own rank: the server reports requests
        // to join only to players who may answer them.
        else if (message.News != null || message.Type is "join_request" or "join_reject")
            World.FireAndForget(Teams.Refresh());
    }

    void AddOrReplace(ChatMessage message)
    {
        if (!message.IsSupported)
            return;
        if (message.IsMine && message.Help != null)
            TeamHelp.UpdateRequest(message);
        // A message that is older than all fetched ones isn't added yet. Otherwise the messages after it would be missing in the list.
        if (IsNewer(oldestId, message.Id))
            return;
        // The player's own message comes back from the server with a new id, and replaces the copy with the old one.
        lines.RemoveAll(line => line.Id == message.Id || (line.IsLocal && line.Id == message.SourceId));
        var previous = lines.FindLastIndex(line => !line.IsLocal && IsNewer(message.Id, line.Id));
        lines.Insert(previous + 1, message);
    }

    void Forget(string id)
    {
        var removedCount = lines.RemoveAll(line => line.Id == id);
        if (removedCount > 0)
            RaiseChanged();
    }

    /// <summary>Messages of the player that the server hasn't confirmed, and the team for which they were written.</summary>
    sealed record OwnLines(string team, List<OwnLine> lines);

    /// <param name="why">Why the message couldn't be sent; null if it is still on its way.</param>
    sealed record OwnLine(string id, string text, string? why = null);
}
