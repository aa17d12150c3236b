using System.Globalization;
using CoachHop.Engine;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Social;

// The messages of the chat: writing, fetching and storing them.
partial class TeamChat
{
    public const int LongestText = 300;

    /// <summary>
    /// `Portion`: Number of messages that one request fetches. They are few enough to be read within a frame. `MostPortions`: The highest
    /// number of such requests that the chat sends after a long absence.
    /// </summary>
    const int Portion = 25, MostPortions = 40;

    const string SeenKey = "Chat_Seen", OwnKey = "Chat_Own", BegunKey = "Chat_Begun";

    readonly List<ChatMessage> lines = [];

    /// <summary>
    /// The known messages, the oldest first. The player's own messages are at the end until the server has confirmed them.
    /// </summary>
    public static IReadOnlyList<ChatMessage> Lines => Instance.lines;

    /// <summary>Whether there are older messages that haven't been fetched.</summary>
    public static bool HasMore { get => Instance.hasMore; private set => Instance.hasMore = value; }

    /// <summary>Number of messages from others that the player hasn't seen.</summary>
    public static int Unread => Instance.unread;

    int unread;
    bool hasMore;

    /// <summary>
    /// Whether the list has no gap: all messages are known, from the oldest one that was fetched to the newest one of the chat.
    /// </summary>
    public static bool IsComplete => Instance.isComplete;

    bool isComplete;

    /// <summary>The id of the newest message when the connection broke. Messages that were written after it may be missing.</summary>
    string complete = "";

    string oldest = "";

    static string Seen
    {
        get => World.Current.Preferences.GetString(SeenKey);
        set => World.Current.Preferences.SetString(SeenKey, value);
    }

    /// <summary>The id of the newest message that has come from the server; empty if there is none.</summary>
    internal static string Newest => Lines.LastOrDefault(line => !line.IsLocal)?.Id ?? "";

    /// <summary>Remembers that the player has seen the newest message.</summary>
    public static void MarkSeen()
    {
        if (Newest is { Length: > 0 } newest && newest != Seen)
        {
            Seen = newest;
            Tell();
        }
    }

    /// <summary>The text that the player has begun to write and hasn't sent yet.</summary>
    public static string Begun
    {
        get => Instance.team == Teams.Mine?.Id ? World.Current.Preferences.GetString(BegunKey) : "";
        set => World.Current.Preferences.SetString(BegunKey, value);
    }

    /// <summary>Writes a message. It appears in the list immediately, and its state shows whether it has been sent.</summary>
    public static void Say(string text)
    {
        text = text.Trim();
        if (text == "" || Instance.client == null)
            return;
        Repeat(Instance.Add(new(ChatClient.NewId(), Shortened(text))));
    }

    /// <summary>Sends a message that the player has written. If that fails, this can be called again.</summary>
    public static void Repeat(ChatMessage own)
    {
        own.State = ChatState.Waiting;
        Tell();
        World.Current.Run(Send());

        async Task Send()
        {
            var answer = await Ask("new_message", new { body = own.Text }, own.Id);
            (own.State, own.Why) = (answer.IsYes ? ChatState.Sent : ChatState.Failed, answer.Message);
            if (answer.Data?.ToObject<ChatMessage>() is { Id.Length: > 0 } sent)
                Instance.Take(sent);
            Tell();
        }
    }

    /// <summary>Fetches older messages.</summary>
    /// <returns>False if there was no usable answer.</returns>
    public static async Task<bool> More()
    {
        if (await Fetch(Instance.oldest, Portion) is not { } history)
            return false;
        HasMore = history.has_more;
        Tell();
        return true;
    }

    /// <summary>Sends a request to the chat's server. While the chat is closed, the request fails immediately.</summary>
    internal static Task<Answer<JObject>> Ask(string type, object payload, string? id = null) =>
        Instance.client?.Send(type, payload, id) ?? Task.FromResult(new Answer<JObject>(0, Message: FriendServer.NoAnswer));

    /// <summary>
    /// Fetches a single message, however old it is, without adding it to the list. Returns null if there is no such message, or no answer.
    /// </summary>
    internal static async Task<ChatMessage?> Find(string id) =>
        (await History(id, limit: 1))?.messages?.FirstOrDefault(message => message.Id == id);

    /// <summary>Fetches a message and some of those that were written before it.</summary>
    /// <param name="from">The id of the newest message to fetch. If it is empty, the answer begins with the latest message.</param>
    static async Task<ChatHistory?> History(string from, int limit) =>
        (await Ask("history_requested", new { from_message_id = from, limit, request_id = ChatClient.NewId() })).Data?.ToObject<ChatHistory>();

    /// <summary>Fetches a message and some of those that were written before it, and adds them all to the list.</summary>
    static async Task<ChatHistory?> Fetch(string from, int limit)
    {
        if (await History(from, limit) is not { messages: { } messages } history)
            return null;
        foreach (var message in messages)
        {
            if (Instance.oldest == "" || Follows(Instance.oldest, message.Id))
                Instance.oldest = message.Id;
            Instance.Take(message);
        }
        return history;
    }

    /// <summary>Adds a message that the player has written to the end of the list.</summary>
    ChatMessage Add(OwnLine line)
    {
        var own = new ChatMessage
        {
            IsLocal = true, Id = line.id, SenderId = SocialPlayer.Known.socialId,
            SenderName = UserProfileManager.Name, SenderPicture = $"{UserProfileManager.PortraitId}",
            Type = "text", Payload = new() { text_message = line.text }, State = line.why == null ? ChatState.Waiting : ChatState.Failed,
            Why = line.why ?? ""
        };
        lines.Add(own);
        return own;
    }

    /// <summary>
    /// Stores the messages that the server hasn't confirmed, so that they aren't lost when the game ends or the chat is closed.
    /// </summary>
    void Keep()
    {
        if (client == null)
            return;
        var own = lines.Where(line => line.IsLocal)
            .Select(line => new OwnLine(line.Id, line.Text!, line.State == ChatState.Failed ? line.Why : null)).ToList();
        if (own.Count > 0)
            KeptText.Write(OwnKey, new OwnLines(team, own));
        else
            World.Preferences.Delete(OwnKey);
    }

    /// <summary>
    /// Adds the messages that <see cref="Keep"/> has stored to the list. If a message was still on its way, it is sent again.
    /// </summary>
    void Remember()
    {
        if (KeptText.Read<OwnLines>(OwnKey) is not { lines: { } left } kept || kept.team != team)
            return;
        foreach (var own in left.Select(Add).Where(own => own.State == ChatState.Waiting).ToList())
            Repeat(own);
    }

    /// <summary>
    /// Cuts a text to the length that the server accepts. Characters are counted as players see them, so that an emoji counts as one.
    /// </summary>
    static string Shortened(string text)
    {
        var letters = new StringInfo(text);
        return letters.LengthInTextElements > LongestText ? letters.SubstringByTextElements(0, LongestText) : text;
    }

    static bool Follows(string id, string other) => string.CompareOrdinal(id, other) > 0;

    /// <summary>Fetches the messages that were written while there was no connection, so that the list has no gap.</summary>
    async Task CatchUp()
    {
        var (known, from, isDone) = (complete, "", false);
        for (var i = 0; !isDone; i++)
        {
            if (await Fetch(from, Portion) is not { messages: { } messages } history)
                return;
            from = messages.Select(message => message.Id).Min(StringComparer.Ordinal) ?? "";
            isDone = known == "" || !history.has_more || !Follows(from, known);
            if (!isDone && i == MostPortions - 1)
            {
                // Too much was written to fetch it all now. The messages from before the gap are removed from the list, and are fetched
                // again when the player scrolls back to them.
                lines.RemoveAll(line => !line.IsLocal && Follows(from, line.Id));
                (isDone, known, oldest) = (true, "", from);
            }
            if (isDone && known == "")
                HasMore = history.has_more;
        }
        isComplete = true;
        if (Seen == "")
            Seen = BeforeArrival();
        Tell();
        // Members may also have given lives for older requests. These requests are fetched again, so that the list shows how many lives
        // they have got.
        foreach (var request in lines.Where(line => line.Help is { IsFull: false } && Follows(from, line.Id)).ToList())
            if (await Fetch(request.Id, limit: 1) == null)
                return;
        Tell();
        await TeamHelp.Settle();
    }

    /// <summary>
    /// The id of the last message before the player joined the team. Only later messages count as unread. If the list doesn't show the
    /// player joining, for example because the player founded the team, the result is "0", and all messages from others count as unread.
    /// </summary>
    string BeforeArrival()
    {
        var arrival = lines.FindLastIndex(line => line.Payload.join_accept?.target_social_id == SocialPlayer.Known.socialId);
        return arrival > 0 ? lines[arrival - 1].Id : "0";
    }

    /// <summary>Handles a message that was just written or changed.</summary>
    void Hear(ChatMessage message)
    {
        var isNews = !lines.Exists(line => line.Id == message.Id);
        Take(message);
        Tell();
        if (!isNews)
            return;
        if (message.Payload.kick?.target_social_id is { } target && target == SocialPlayer.Known.socialId)
            Teams.LoseTeam();
        // The members of the team or the requests to join it have changed, and perhaps the player's own rank: the server reports requests
        // to join only to players who may answer them.
        else if (message.News != null || message.Type is "join_request" or "join_reject")
            World.Run(Teams.Refresh());
    }

    /// <summary>Adds a message to the list at the right place, or replaces its earlier version.</summary>
    void Take(ChatMessage message)
    {
        if (!message.IsKnown)
            return;
        if (message.IsMine && message.Help != null)
            TeamHelp.Hear(message);
        // A message that is older than all fetched ones isn't added yet. Otherwise the messages after it would be missing in the list.
        if (Follows(oldest, message.Id))
            return;
        // The player's own message comes back from the server with a new id, and replaces the copy with the old one.
        lines.RemoveAll(line => line.Id == message.Id || line.IsLocal && line.Id == message.SourceId);
        lines.Insert(1 + lines.FindLastIndex(line => !line.IsLocal && Follows(message.Id, line.Id)), message);
    }

    void Forget(string id)
    {
        if (lines.RemoveAll(line => line.Id == id) > 0)
            Tell();
    }

    /// <summary>Messages of the player that the server hasn't confirmed, and the team for which they were written.</summary>
    sealed record OwnLines(string team, List<OwnLine> lines);

    /// <param name="why">Why the message couldn't be sent; null if it is still on its way.</param>
    sealed record OwnLine(string id, string text, string? why = null);
}
