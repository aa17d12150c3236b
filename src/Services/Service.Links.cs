using System.Buffers.Text;
using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

/// <summary>Who is connected to the chat, and what each hears. It knows no wire: whoever connects brings a way to send texts.</summary>
public sealed partial class Service
{
    /// <summary>For each key, so that none takes the places of all others. A game has one, and a few in a weak network.</summary>
    const int MostLinks = 20;

    readonly ConcurrentDictionary<ChatLink, string> links = [];

    /// <summary>Opens the chat for the player of a token, which is signed with his key.</summary>
    /// <param name="send">Gets each text for him, from any thread, also while he sends one.</param>
    /// <returns>None when the token is wrong, or its key has too many chats open.</returns>
    public ChatLink? Connect(string token, Action<string> send)
    {
        try
        {
            if (PlayerOf(token) is not var (key, player))
                return null;
            var link = new ChatLink(this, key, player, send);
            links[link] = player;
            if (links.Keys.Count(other => other.Key == key) <= MostLinks)
                return link;
            Leave(link);
            return null;
        }
        catch (Exception e) when (IsUnreadable(e) || IsStorageTrouble(e))
        {
            return null;
        }
    }

    internal void Leave(ChatLink link) => links.TryRemove(link, out _);

    /// <summary>Answers a frame, and then tells others what came of it.</summary>
    internal void Take(ChatLink link, string text)
    {
        var (channel, id, answer, acked) = ("", "", Refusal(Reason.Unknown, "The server didn't understand."), "");
        Call? call = null;
        try
        {
            var frame = Call.Parse(text);
            (channel, id) = ((string?)frame["channel"] ?? "", (string?)frame["id"] ?? "");
            call = new(link.Player, text, frame["payload"] as JObject ?? [], id);
            if (!pace.Allows(link.Player, now()))
                answer = Refusal(Reason.TooFast, "Not so fast!");
            else if (text.Length > LongestFrame || id.Length is 0 or > 64)
                answer = Refusal(Reason.TooLong, "This is too much.");
            else if (Frames.TryGetValue((string?)frame["type"] ?? "", out var way))
            {
                acked = way.Acked;
                answer = storage.InTransaction(() => MemberOf(link.Player) is { } me && channel == ChannelOf(me.Team)
                    ? way.Take(call, me) : Refusal(Reason.NotInTeam, "You aren't in this team."));
            }
        }
        catch (Exception e) when (IsUnreadable(e))
        {
            // The answer says so already.
        }
        catch (Exception e) when (IsStorageTrouble(e))
        {
            answer = Refusal(Reason.Trouble, "The server is having trouble.");
        }
        var said = Call.Parse(answer.Body);
        link.Send(answer.Status == 200
            ? Frame(channel, "acked", new JObject { ["payload_type"] = acked, ["payload"] = said, ["source_event_id"] = id })
            : Frame(channel, "denied", new JObject { ["reason"] = said["msg"], ["source_event_id"] = id }));
        if (answer.Status == 200)
            Spread(call!.News);
    }

    /// <summary>Tells everybody whom it concerns.</summary>
    void Spread(List<News> all)
    {
        foreach (var news in all)
        {
            var members = PlayersIn(news.Team, news.Least).Append(news.Also).ToHashSet();
            var text = Frame(ChannelOf(news.Team), news.Type, news.Message);
            foreach (var (link, player) in links)
                if (members.Contains(player))
                    link.Send(text);
        }
    }

    int OnlineIn(string team) => PlayersIn(team).Intersect(links.Values).Count();

    IEnumerable<string> PlayersIn(string team, Role least = Role.Member) => storage.Rows(
        "SELECT user_id FROM members WHERE team_id = @team AND role >= @least", ("team", team), ("least", (int)least))
        .Select(row => (string)row["user_id"]!);

    static string ChannelOf(string team) => "team_" + team;

    static string Frame(string channel, string type, JObject payload) => new JObject
    {
        ["id"] = Guid.NewGuid().ToString(), ["type"] = type, ["channel"] = channel == "" ? "chat" : channel, ["payload"] = payload
    }.ToString(Formatting.None);

    /// <summary>The player of a web token: header, claims and signature, of which the last is made with his key's secret.</summary>
    (PlayerKey Key, string Player)? PlayerOf(string token)
    {
        if (token.Split('.') is not [var header, var claims, var signature] || (string?)Part(header)["alg"] != "HS256"
            || keys.Find((string?)Part(claims)["iss"] ?? "") is not { } key)
            return null;
        var right = HMACSHA256.HashData(Encoding.UTF8.GetBytes(key.Secret), Encoding.UTF8.GetBytes($"{header}.{claims}"));
        return CryptographicOperations.FixedTimeEquals(right, Base64Url.DecodeFromChars(signature)) && (long?)Part(claims)["exp"] > Seconds
            && pace.Allows(key.GameId, now()) && PlayerOf(key, (string?)Part(claims)["sub"], locale: null) is { } player
            ? (key, player) : null;

        static JObject Part(string text) => Call.Parse(Encoding.UTF8.GetString(Base64Url.DecodeFromChars(text)));
    }
}

/// <summary>Something that a team is told once it has happened.</summary>
/// <param name="Type">The kind of frame.</param>
sealed record News(string Team, string Type, JObject Message)
{
    /// <summary>The lowest rank that hears it. Those who only ask to join never do.</summary>
    public Role Least { get; init; } = Role.Member;

    /// <summary>Somebody who is no member hears it, too.</summary>
    public string? Also { get; init; }
}
