using System.Buffers.Text;
using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

// Connections to the chat, and what is sent over them. This doesn't depend on a network: each connection brings its own function for
// sending.
public sealed partial class Service
{
    /// <summary>
    /// Number of chat connections that one player's key may have. Otherwise, a single player could use up all connections of the server. A
    /// game has one connection, or a few in a weak network.
    /// </summary>
    const int MaxConnections = 20;

    readonly ConcurrentDictionary<ChatLink, string> links = [];

    /// <summary>Connects a player to the chat. The token names the player and is signed with the player's key.</summary>
    /// <param name="send">
    /// Called with each text that must be sent to the player's game. This may happen on any thread, even while the game is sending one.
    /// </param>
    /// <returns>Null if the token isn't accepted, if its key has too many connections, or if the database is in trouble.</returns>
    public ChatLink? Connect(string token, Action<string> send)
    {
        try
        {
            if (PlayerOf(token) is not var (key, player))
                return null;
            var link = new ChatLink(this, key, player, send);
            // Add the connection before counting. Otherwise, several that are made at the same time could exceed the limit.
            links[link] = player;
            var connectionCount = links.Keys.Count(other => other.Key == key);
            if (connectionCount > MaxConnections)
            {
                Disconnect(link);
                return null;
            }
            return link;
        }
        catch (Exception e) when (IsUnreadable(e) || IsStorageTrouble(e))
        {
            return null;
        }
    }

    internal void Disconnect(ChatLink link) => links.TryRemove(link, out _);

    /// <summary>Answers a frame that came over the chat's connection, and then sends the resulting news to the team.</summary>
    internal void Receive(ChatLink link, string text)
    {
        var channel = "";
        var id = "";
        var answer = Refusal(Reason.Unknown, "The server didn't understand.");
        var acked = "";
        Call? call = null;
        try
        {
            var frame = Call.Parse(text);
            channel = (string?)frame["channel"] ?? "";
            id = (string?)frame["id"] ?? "";
            call = new(link.Player, text, frame["payload"] as JObject ?? [], id);
            if (!requestLimiter.Allows(link.Player, now()))
                answer = Refusal(Reason.TooFast, "Not so fast!");
            else if (text.Length > MaxFrameLength || id.Length is 0 or > 64)
                answer = Refusal(Reason.TooLong, "This is too much.");
            else if (FrameHandlers.TryGetValue((string?)frame["type"] ?? "", out var handler))
            {
                acked = handler.Acked;
                answer = storage.InTransaction(() => AnswerFrame(call, channel, handler.Handle));
            }
        }
        catch (Exception e) when (IsUnreadable(e))
        {
            // Nothing to do: from the start, `answer` says that the server didn't understand.
        }
        catch (Exception e) when (IsStorageTrouble(e))
        {
            answer = Refusal(Reason.Trouble, "The server is having trouble.");
        }
        var said = Call.Parse(answer.Body);
        if (answer.Status != 200)
        {
            link.Send(Frame(channel, "denied", new JObject { ["reason"] = said["msg"], ["source_event_id"] = id }));
            return;
        }
        link.Send(Frame(channel, "acked", new JObject { ["payload_type"] = acked, ["payload"] = said, ["source_event_id"] = id }));
        Broadcast(call!.News);
    }

    Answer AnswerFrame(Call call, string channel, Func<Call, Member, Answer> handle)
    {
        if (MemberOf(call.Player) is not { } me || channel != ChannelOf(me.Team))
            return Refusal(Reason.NotInTeam, "You aren't in this team.");
        return handle(call, me);
    }

    /// <summary>Sends news to the connected players for whom it is meant.</summary>
    void Broadcast(List<News> all)
    {
        foreach (var news in all)
        {
            var members = PlayersIn(news.Team, news.MinimumRole).Append(news.ExtraReceiver).ToHashSet();
            var text = Frame(ChannelOf(news.Team), news.Type, news.Message);
            foreach (var (link, player) in links)
                if (members.Contains(player))
                    link.Send(text);
        }
    }

    int OnlineIn(string team) => PlayersIn(team).Intersect(links.Values).Count();

    IEnumerable<string> PlayersIn(string team, Role minimumRole = Role.Member) => storage.Rows(
        "SELECT user_id FROM members WHERE team_id = @team AND role >= @least", ("team", team), ("least", (int)minimumRole))
        .Select(row => (string)row["user_id"]!);

    static string ChannelOf(string team) => "team_" + team;

    static string Frame(string channel, string type, JObject payload) => new JObject
    {
        ["id"] = Guid.NewGuid().ToString(), ["type"] = type, ["channel"] = channel == "" ? "chat" : channel, ["payload"] = payload
    }.ToString(Formatting.None);

    /// <summary>The player whom a JSON web token names, and the key that signed it. Null if the token isn't accepted.</summary>
    (PlayerKey Key, string Player)? PlayerOf(string token)
    {
        if (token.Split('.') is not [var header, var body, var signature] || (string?)Part(header)["alg"] != "HS256")
            return null;
        var claims = Part(body);
        if (keys.Find((string?)claims["iss"] ?? "") is not { } key)
            return null;
        var right = HMACSHA256.HashData(Encoding.UTF8.GetBytes(key.Secret), Encoding.UTF8.GetBytes($"{header}.{body}"));
        if (!CryptographicOperations.FixedTimeEquals(right, Base64Url.DecodeFromChars(signature)))
            return null;
        var isStillValid = (long?)claims["exp"] > UnixSeconds;
        if (!isStillValid || !requestLimiter.Allows(key.GameId, now()))
            return null;
        return PlayerOf(key, (string?)claims["sub"], locale: null) is { } player ? (key, player) : null;

        static JObject Part(string text) => Call.Parse(Encoding.UTF8.GetString(Base64Url.DecodeFromChars(text)));
    }
}

/// <summary>News for a team, sent after something has happened there.</summary>
/// <param name="Type">The type of the frame: "message_created" or "message_updated".</param>
sealed record News(string Team, string Type, JObject Message)
{
    /// <summary>
    /// The lowest rank whose members get the news. By default, players who have only asked to join the team don't get it.
    /// </summary>
    public Role MinimumRole { get; init; } = Role.Member;

    /// <summary>A player who gets the news without being a member; null for nobody.</summary>
    public string? ExtraReceiver { get; init; }
}
