using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

// The chat of teams. The game and the services send each other frames: JSON objects, each with an "id", a "type", a "channel" ("team_" and
// the team's id) and a "payload". The answer to a frame is a frame of the type "acked" or "denied", whose payload repeats the "id" as
// "source_event_id". A frame that is sent again with the same "id" takes effect only once.
//
// connect            {}                               acked "connected"
// history_requested  { from_message_id, limit }       acked "history_delivered": { messages, has_more }, the newest first, beginning with
//                                                     from_message_id itself. Without that, they begin with the latest.
// new_message        { body }                         acked "message_created": the message. It has up to 300 characters. A hundred may
//                                                     come together, then one a second.
// request_help       { requested }                    acked "message_created": the message. Up to 8 lives, once in four hours.
// send_help          { target_message_id }            acked "message_updated": the message
//
// All connected members, including the sender, get each new message as "message_created" and each changed message as "message_updated".
// Besides texts and requests for lives, there are messages about what one player did to another: "join_accept" and "kick". If both are the
// same player, that player has joined an open team, or has left. "join_request" and "join_reject" go only to those who decide about new
// members, and aren't stored.
//
// The ids of messages are texts that sort in the order of time. Times are in milliseconds since 1970. The "source_id" of a message is the
// id of the frame that created it, so that its sender recognises it.
public sealed partial class Service
{
    const int MaxTextLength = 300, MaxLives = 8, MaxHistory = 100, MaxFrameLength = 8192;

    static readonly TimeSpan helpPause = TimeSpan.FromHours(4);

    /// <summary>
    /// Limits how fast a player can write messages. Allows many together, because a game that reconnects sends everything that was written
    /// offline.
    /// </summary>
    readonly RequestLimiter textLimiter = new(atOnce: 100, aSecond: 1);

    Dictionary<string, (string Acked, Func<Call, Member, Answer> Handle)> FrameHandlers => field ??= new()
    {
        ["connect"] = ("connected", (_, _) => Json(new { })),
        ["history_requested"] = ("history_delivered", History),
        ["new_message"] = ("message_created", NewMessage),
        ["request_help"] = ("message_created", RequestHelp),
        ["send_help"] = ("message_updated", SendHelp),
    };

    Answer History(Call call, Member me)
    {
        var from = call.Get<string>("from_message_id") ?? "";
        var limit = Math.Clamp(call.Get<int>("limit"), 1, MaxHistory);
        var rows = storage.Rows("SELECT * FROM messages WHERE team_id = @team AND (@from = '' OR id <= @from) ORDER BY id DESC LIMIT @limit",
            ("team", me.Team), ("from", from), ("limit", limit + 1));
        return Json(new { messages = rows.Take(limit).Select(Message), has_more = rows.Count > limit });
    }

    Answer NewMessage(Call call, Member me)
    {
        var text = call.Get<string>("body")?.Trim() ?? "";
        if (text == "")
            return Refusal(Reason.OutOfRange, "Write something first.");
        if (CountLetters(text) > MaxTextLength)
            return Refusal(Reason.TooLong, $"Use up to {MaxTextLength} letters.");
        if (FindSent(call) is { } sent)
            return Json(sent);
        if (!textLimiter.Allows(call.Player, now()))
            return Refusal(Reason.TooFast, "Not so fast!");
        return Json(PostMessage(call, me.Team, "text", text));
    }

    Answer RequestHelp(Call call, Member me)
    {
        if (call.Get<int>("requested") is < 1 or > MaxLives)
            return Refusal(Reason.OutOfRange, $"Ask for up to {MaxLives} lives.");
        if (FindSent(call) is { } sent)
            return Json(sent);
        var last = storage.Row("SELECT MAX(created_at) AS time FROM messages WHERE user_id = @user_id AND payload_type = 'help_request'",
            ("user_id", call.Player))!["time"]!;
        if (last.Type != JTokenType.Null && Math.Abs(UnixMilliseconds - (long)last) < helpPause.TotalMilliseconds)
            return Refusal(Reason.TooFast, $"You can ask once every {helpPause.Hours} hours.");
        return Json(PostMessage(call, me.Team, "help_request", new JObject { ["requested"] = call.Get<int>("requested") }));
    }

    Answer SendHelp(Call call, Member me)
    {
        var id = call.Get<string>("target_message_id") ?? "";
        if (FindTarget() is not { } target)
            return Refusal(Reason.Unknown, "This request is gone.");
        var given = storage.Row("SELECT source_id FROM helps WHERE message_id = @id AND user_id = @user_id",
            ("id", id), ("user_id", call.Player));
        if (given != null)
            return (string?)given["source_id"] == call.Subject ? Json(target) : Refusal(Reason.AlreadyDone, "You have helped already.");
        if ((string?)target["sender"] == People.SocialId(call.Player))
            return Refusal(Reason.NotAllowed, "Only others can help you.");
        var request = target["payload"]!["help_request"]!;
        if ((int)request["received"]! >= (int)request["requested"]!)
            return Refusal(Reason.AlreadyDone, "Others were faster.");
        storage.Run("INSERT INTO helps (message_id, user_id, source_id, time) VALUES (@id, @user_id, @source, @now)",
            ("id", id), ("user_id", call.Player), ("source", call.Subject), ("now", UnixMilliseconds));
        storage.Run("UPDATE messages SET updated_at = @now, version = version + 1 WHERE id = @id", ("now", UnixMilliseconds), ("id", id));
        Count(me, HelpsStat, 1, NextId());
        target = FindTarget()!;
        call.News.Add(new(me.Team, "message_updated", target));
        return Json(target);

        JObject? FindTarget()
        {
            var row = storage.Row("SELECT * FROM messages WHERE id = @id AND team_id = @team AND payload_type = 'help_request'",
                ("id", id), ("team", me.Team));
            return row == null ? null : Message(row);
        }
    }

    /// <summary>The message that the same frame already created when it was first sent; null if the frame is new.</summary>
    JObject? FindSent(Call call)
    {
        var row = storage.Row("SELECT * FROM messages WHERE user_id = @user_id AND source_id = @source",
            ("user_id", call.Player), ("source", call.Subject));
        return row == null ? null : Message(row);
    }

    /// <summary>Stores a message and sends it to the team.</summary>
    /// <param name="extraReceiver">A player who has just been removed from the team, but still gets this message.</param>
    JObject PostMessage(Call call, string team, string type, JToken payload, string? extraReceiver = null)
    {
        var id = $"{NextId():D19}";
        storage.Run(
            """
            INSERT INTO messages (id, team_id, user_id, source_id, payload_type, payload, created_at, updated_at)
            VALUES (@id, @team, @user_id, @source, @type, @payload, @now, @now)
            """, ("id", id), ("team", team), ("user_id", call.Player), ("source", call.Subject == "" ? id : call.Subject), ("type", type),
            ("payload", Wrapped(type, payload)), ("now", UnixMilliseconds));
        var message = Message(storage.Row("SELECT * FROM messages WHERE id = @id", ("id", id))!);
        call.News.Add(new(team, "message_created", message) { ExtraReceiver = extraReceiver });
        return message;
    }

    /// <summary>Sends a message to members of at least the given rank, without storing it.</summary>
    void NotifyMembers(Call call, string team, string type, JToken payload, Role minimumRole)
    {
        var news = new JObject
        {
            ["id"] = $"{NextId():D19}", ["user_id"] = call.Player, ["payload_type"] = type, ["payload"] = Wrapped(type, payload),
            ["created_at"] = UnixMilliseconds, ["updated_at"] = UnixMilliseconds, ["version"] = 1
        };
        call.News.Add(new(team, "message_created", Message(news)) { MinimumRole = minimumRole });
    }

    /// <summary>Converts a stored message to the form in which games receive it.</summary>
    JObject Message(JObject row)
    {
        var type = (string)row["payload_type"]!;
        var payload = Call.Parse((string)row["payload"]!);
        var sender = ChatProfile((string)row["user_id"]!);
        if (type == "help_request")
        {
            var senders = storage.Rows("SELECT user_id FROM helps WHERE message_id = @id ORDER BY time", ("id", (string?)row["id"]))
                .Select(help => People.SocialId((string)help["user_id"]!)).ToArray();
            var request = payload[type]!;
            request["received"] = senders.Length;
            request["senders"] = new JArray(senders);
        }
        return new()
        {
            ["id"] = row["id"], ["sender"] = sender["social_id"], ["sender_name"] = sender["player_name"],
            ["sender_profile_picture"] = sender["profile_picture"], ["payload_type"] = type, ["payload"] = payload,
            ["created_at"] = row["created_at"], ["updated_at"] = row["updated_at"], ["version"] = row["version"],
            ["source_id"] = row["source_id"]
        };
    }

    static string Wrapped(string type, JToken payload) =>
        new JObject { [type == "text" ? "text_message" : type] = payload }.ToString(Formatting.None);

    /// <summary>The id, name and portrait with which the chat shows a player.</summary>
    JObject ChatProfile(string player) =>
        storage.Row("SELECT social_id, player_name, profile_picture FROM players WHERE user_id = @user_id", ("user_id", player))!;

    JObject MemberNews(string player, string target)
    {
        var deed = ChatProfile(player);
        var other = ChatProfile(target);
        foreach (var about in other.Properties())
            deed["target_" + about.Name] = about.Value;
        return deed;
    }

    /// <summary>A new id for a message. It is higher than those of all stored messages, even after the clock was set back.</summary>
    long NextId() => Math.Max(now().Ticks, 1 + ((long?)storage.Row("SELECT MAX(id) AS id FROM messages")!["id"] ?? 0));
}
