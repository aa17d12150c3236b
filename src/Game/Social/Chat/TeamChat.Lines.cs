using System.Globalization;
using CoachHop.Engine;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Social;

/// <summary>What stands in the chat, and what the player adds to it.</summary>
partial class TeamChat
{
    public const int LongestText = 300;

    /// <summary>Lines that are fetched at once, and how often that is repeated after a long absence.</summary>
    const int Portion = 100, MostPortions = 10;

    const string SeenKey = "Chat_Seen";

    readonly List<ChatMessage> lines = [];

    /// <summary>The oldest first. The player's own that wait or have failed stand at the end.</summary>
    public static IReadOnlyList<ChatMessage> Lines => Instance.lines;

    /// <summary>There are older lines that haven't been fetched.</summary>
    public static bool HasMore { get => Instance.hasMore; private set => Instance.hasMore = value; }

    /// <summary>Lines of others that the player hasn't seen.</summary>
    public static int Unread => Instance.unread;

    int unread;
    bool hasMore;

    static string Seen
    {
        get => World.Current.Preferences.GetString(SeenKey);
        set => World.Current.Preferences.SetString(SeenKey, value);
    }

    /// <summary>The newest line that the server has, or nothing.</summary>
    internal static string Newest => Lines.LastOrDefault(line => !line.IsLocal)?.Id ?? "";

    /// <summary>The player has the newest lines before his eyes.</summary>
    public static void Look()
    {
        if (Newest is { Length: > 0 } newest && newest != Seen)
        {
            Seen = newest;
            Tell();
        }
    }

    /// <summary>Writes a line. It stands there at once, and says what becomes of it.</summary>
    public static void Say(string text)
    {
        text = text.Trim();
        if (text == "" || Instance.client == null)
            return;
        var own = new ChatMessage
        {
            IsLocal = true, Id = ChatClient.NewId(), SenderId = SocialPlayer.Known.socialId,
            SenderName = UserProfileManager.Name, SenderPicture = $"{UserProfileManager.PortraitId}",
            Type = "text", Payload = new() { text_message = Shortened(text) }
        };
        Instance.lines.Add(own);
        Repeat(own);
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
        if (Lines.FirstOrDefault(line => !line.IsLocal) is not { } oldest || await Fetch(oldest.Id, Portion) is not { } history)
            return false;
        HasMore = history.has_more;
        Tell();
        return true;
    }

    /// <summary>Asks the chat for something.</summary>
    internal static Task<Answer<JObject>> Ask(string type, object payload, string? id = null) =>
        Instance.client?.Send(type, payload, id) ?? Task.FromResult(new Answer<JObject>(0, Message: SocialClient.NoAnswer));

    /// <summary>Fetches a line and those before it.</summary>
    /// <param name="from">The newest one that is wanted; the very newest without it.</param>
    internal static async Task<ChatHistory?> Fetch(string from, int limit)
    {
        var answer = await Ask("history_requested", new { from_message_id = from, limit, request_id = ChatClient.NewId() });
        if (answer.Data?.ToObject<ChatHistory>() is not { messages: { } messages } history)
            return null;
        foreach (var message in messages)
            Instance.Take(message);
        return history;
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
        var (known, from) = (Newest, "");
        for (var i = 0; i < MostPortions; i++)
        {
            if (await Fetch(from, Portion) is not { messages: { } messages } history)
                return;
            from = messages.Select(message => message.Id).Min(StringComparer.Ordinal) ?? "";
            if (known == "" || !history.has_more || !Follows(from, known))
            {
                if (known == "")
                    HasMore = history.has_more;
                break;
            }
        }
        if (Seen == "")
            Seen = Newest;
        Tell();
        await TeamHelp.Settle();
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
        else if (message.News != null)
            World.Run(Teams.Refresh());
        else if (message.Type is "join_request" or "join_reject")
            World.Run(Teams.RefreshWaiting());
    }

    /// <summary>Puts a line where it belongs, in place of what was known of it.</summary>
    void Take(ChatMessage message)
    {
        if (!message.IsKnown)
            return;
        var place = lines.FindIndex(line => line.Id == message.Id);
        // The player's own line comes back under the server's id.
        if (place < 0 && message.IsMine && message.Text != null)
            place = lines.FindIndex(line => line.IsLocal && line.Text == message.Text);
        if (place >= 0)
            lines.RemoveAt(place);
        lines.Insert(1 + lines.FindLastIndex(line => !line.IsLocal && Follows(message.Id, line.Id)), message);
        if (message.IsMine && message.Help != null)
            TeamHelp.Hear(message);
    }

    void Forget(string id)
    {
        if (lines.RemoveAll(line => line.Id == id) > 0)
            Tell();
    }
}
