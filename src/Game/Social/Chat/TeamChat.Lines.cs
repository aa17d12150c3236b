using System.Globalization;
using CoachHop.Engine;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Social;

/// <summary>What stands in the chat, and what the player adds to it.</summary>
partial class TeamChat
{
    public const int LongestText = 300;

    /// <summary>
    /// Lines that are fetched at once, few enough to be read within a frame, and how often that is repeated after a long absence.
    /// </summary>
    const int Portion = 25, MostPortions = 40;

    const string SeenKey = "Chat_Seen", OwnKey = "Chat_Own", BegunKey = "Chat_Begun";

    readonly List<ChatMessage> lines = [];

    /// <summary>The oldest first. The player's own that wait or have failed stand at the end.</summary>
    public static IReadOnlyList<ChatMessage> Lines => Instance.lines;

    /// <summary>There are older lines that haven't been fetched.</summary>
    public static bool HasMore { get => Instance.hasMore; private set => Instance.hasMore = value; }

    /// <summary>Lines of others that the player hasn't seen.</summary>
    public static int Unread => Instance.unread;

    int unread;
    bool hasMore;

    /// <summary>No line is missing between the oldest one that was fetched and the newest one.</summary>
    public static bool IsComplete => Instance.isComplete;

    bool isComplete;

    /// <summary>The newest line up to which none was missing when the connection broke.</summary>
    string complete = "";

    string oldest = "";

    static string Seen
    {
        get => World.Current.Preferences.GetString(SeenKey);
        set => World.Current.Preferences.SetString(SeenKey, value);
    }

    /// <summary>The newest line that the server has, or nothing.</summary>
    internal static string Newest => Lines.LastOrDefault(line => !line.IsLocal)?.Id ?? "";

    /// <summary>The player has the newest lines before his eyes.</summary>
    public static void MarkSeen()
    {
        if (Newest is { Length: > 0 } newest && newest != Seen)
        {
            Seen = newest;
            Tell();
        }
    }

    /// <summary>What the player has begun to write to his team.</summary>
    public static string Begun
    {
        get => Instance.team == Teams.Mine?.Id ? World.Current.Preferences.GetString(BegunKey) : "";
        set => World.Current.Preferences.SetString(BegunKey, value);
    }

    /// <summary>Writes a line. It stands there at once, and says what becomes of it.</summary>
    public static void Say(string text)
    {
        text = text.Trim();
        if (text == "" || Instance.client == null)
            return;
        Repeat(Instance.Add(new(ChatClient.NewId(), Shortened(text))));
    }

    /// <summary>Sends a line of the player's own, once more if it has failed.</summary>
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

    /// <summary>Fetches older lines.</summary>
    /// <returns>False when nobody has answered.</returns>
    public static async Task<bool> More()
    {
        if (await Fetch(Instance.oldest, Portion) is not { } history)
            return false;
        HasMore = history.has_more;
        Tell();
        return true;
    }

    /// <summary>Asks the chat for something.</summary>
    internal static Task<Answer<JObject>> Ask(string type, object payload, string? id = null) =>
        Instance.client?.Send(type, payload, id) ?? Task.FromResult(new Answer<JObject>(0, Message: FriendServer.NoAnswer));

    /// <summary>Looks at a line, however old it is. It isn't shown among the others.</summary>
    internal static async Task<ChatMessage?> Find(string id) =>
        (await History(id, limit: 1))?.messages?.FirstOrDefault(message => message.Id == id);

    /// <summary>Asks for a line and those before it.</summary>
    /// <param name="from">The newest one that is wanted; the very newest without it.</param>
    static async Task<ChatHistory?> History(string from, int limit) =>
        (await Ask("history_requested", new { from_message_id = from, limit, request_id = ChatClient.NewId() })).Data?.ToObject<ChatHistory>();

    /// <summary>Puts what it asks for among the other lines.</summary>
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

    /// <summary>Puts a line of the player's own at the end.</summary>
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

    /// <summary>Keeps the player's own lines until the server has them, also when the game ends or the chat is closed before.</summary>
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

    /// <summary>Takes up the lines that an earlier run has left. Those that were on their way go out again.</summary>
    void Remember()
    {
        if (KeptText.Read<OwnLines>(OwnKey) is not { lines: { } left } kept || kept.team != team)
            return;
        foreach (var own in left.Select(Add).Where(own => own.State == ChatState.Waiting).ToList())
            Repeat(own);
    }

    /// <summary>As many letters as the server takes, counted as players do.</summary>
    static string Shortened(string text)
    {
        var letters = new StringInfo(text);
        return letters.LengthInTextElements > LongestText ? letters.SubstringByTextElements(0, LongestText) : text;
    }

    static bool Follows(string id, string other) => string.CompareOrdinal(id, other) > 0;

    /// <summary>Fetches what was written since the last connection, without a gap.</summary>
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
                // Whoever scrolls that far back fetches the rest, and what was there before it.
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
        // Friends may also have answered a request that stands further back.
        foreach (var request in lines.Where(line => line.Help is { IsFull: false } && Follows(from, line.Id)).ToList())
            if (await Fetch(request.Id, limit: 1) == null)
                return;
        Tell();
        await TeamHelp.Settle();
    }

    /// <summary>
    /// The line after which all is news to somebody who has just joined. Who has founded the team has no arrival, and whose arrival is too
    /// far back to be fetched has missed all that was.
    /// </summary>
    string BeforeArrival()
    {
        var arrival = lines.FindLastIndex(line => line.Payload.join_accept?.target_social_id == SocialPlayer.Known.socialId);
        return arrival > 0 ? lines[arrival - 1].Id : "0";
    }

    /// <summary>Something has just happened in the team.</summary>
    void Hear(ChatMessage message)
    {
        var isNews = !lines.Exists(line => line.Id == message.Id);
        Take(message);
        Tell();
        if (!isNews)
            return;
        if (message.Payload.kick?.target_social_id is { } target && target == SocialPlayer.Known.socialId)
            Teams.PutOut();
        // Who hears of requests leads the team, perhaps only since a moment ago.
        else if (message.News != null || message.Type is "join_request" or "join_reject")
            World.Run(Teams.Refresh());
    }

    /// <summary>Puts a line where it belongs, in place of what was known of it.</summary>
    void Take(ChatMessage message)
    {
        if (!message.IsKnown)
            return;
        if (message.IsMine && message.Help != null)
            TeamHelp.Hear(message);
        // An old line that has changed would hide that those after it haven't been fetched.
        if (Follows(oldest, message.Id))
            return;
        // The player's own line comes back under the server's id.
        lines.RemoveAll(line => line.Id == message.Id || line.IsLocal && line.Id == message.SourceId);
        lines.Insert(1 + lines.FindLastIndex(line => !line.IsLocal && Follows(message.Id, line.Id)), message);
    }

    void Forget(string id)
    {
        if (lines.RemoveAll(line => line.Id == id) > 0)
            Tell();
    }

    /// <summary>Lines of the player's own that the server hasn't confirmed, and the team for which they were written.</summary>
    sealed record OwnLines(string team, List<OwnLine> lines);

    /// <param name="why">It has failed, for this reason.</param>
    sealed record OwnLine(string id, string text, string? why = null);
}
