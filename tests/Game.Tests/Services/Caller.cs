using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using CoachHop.Services;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Services;

/// <summary>The publisher's services, with a clock that the test sets. Players send them requests as the game does.</summary>
sealed class Town : IDisposable
{
    readonly Storage storage = new();

    public Town(string start)
    {
        Now = Time(start);
        Keys = new(storage);
        Service = new(storage, Keys, () =>
        {
            Meanwhile?.Invoke();
            return Now;
        }) { InvitationCode = "come in" };
    }

    public Service Service { get; }
    public StoredKeys Keys { get; }
    public DateTime Now { get; set; }

    /// <summary>Called whenever the service reads its clock, so that something can happen during a request.</summary>
    public Action? Meanwhile { get; set; }

    public static DateTime Time(string text) => DateTime.SpecifyKind(DateTime.Parse(text), DateTimeKind.Utc);

    /// <summary>
    /// The contents of the tables for players, teams and chat, as one text. If a request changes nothing there, the text stays the same.
    /// </summary>
    public string Done => string.Join('\n', ((string[])["keys", "players", "teams", "members", "messages", "helps", "counts"])
        .SelectMany(table => storage.Rows($"SELECT * FROM {table}")));

    /// <summary>Returns a new player whose key the service accepts.</summary>
    public Caller Player(string name)
    {
        var player = new Caller(this, name);
        Keys.Add(player.Key);
        return player;
    }

    public void Dispose() => storage.Dispose();
}

/// <summary>A player who sends requests to the service.</summary>
sealed class Caller(Town town, string name)
{
    public PlayerKey Key { get; set; } = PlayerKey.New();
    public string Id { get; set; } = name + "'s id";
    public string Locale { get; set; } = "de-DE";

    /// <summary>The HTTP status of the last answer.</summary>
    public int Status { get; private set; }

    /// <summary>The id by which other players know this one.</summary>
    public string SocialId => (string)Ask("/player")["social_id"]!;

    public DateTime Now
    {
        get => town.Now;
        set => town.Now = value;
    }

    /// <summary>Sends a signed request with the properties of an object, and returns the answer.</summary>
    /// <param name="change">Changes the body after it was signed; null to leave it as it is.</param>
    public JToken Ask(string path, object? body = null, Func<string, string>? change = null)
    {
        var record = JObject.FromObject(body ?? new { });
        record["user_id"] = Id;
        record["locale"] = Locale;
        record["request_id"] ??= (long)(Now - DateTime.UnixEpoch).TotalMilliseconds;
        var text = record.ToString(Formatting.None);
        var answer = town.Service.Handle(new(path.StartsWith("/v") ? path : "/proxy/api/v1" + path, Key.GameId, Convert.ToHexStringLower(Sign(text)),
            Encoding.UTF8.GetBytes(change?.Invoke(text) ?? text)));
        Status = answer.Status;
        return answer.Body == "" ? new JObject() : JToken.Parse(answer.Body);
    }

    /// <summary>Connects to the chat. Returns null if the service refuses.</summary>
    /// <param name="days">Days until the token for the chat expires; negative if it has already expired.</param>
    public Chatter? Chat(string algorithm = "HS256", int days = 1)
    {
        var chatter = new Chatter();
        var header = Part(new { alg = algorithm, typ = "JWT" });
        var claims = Part(new { sub = Id, iss = Key.GameId, exp = (Now.AddDays(days) - DateTime.UnixEpoch).TotalSeconds });
        chatter.Link = town.Service.Connect($"{header}.{claims}.{Base64Url.EncodeToString(Sign($"{header}.{claims}"))}", chatter.Hear)!;
        return chatter.Link == null ? null : chatter;

        static string Part(object record) => Base64Url.EncodeToString(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(record)));
    }

    byte[] Sign(string text) => HMACSHA256.HashData(Encoding.UTF8.GetBytes(Key.Secret), Encoding.UTF8.GetBytes(text));
}

/// <summary>A player's open connection to the chat.</summary>
sealed class Chatter
{
    int frames;

    public ChatLink Link { get; set; } = null!;

    /// <summary>All frames that have arrived, the oldest first.</summary>
    public List<JObject> Heard { get; } = [];

    /// <summary>The text of each message that has arrived; null for a message without one, such as a request for lives.</summary>
    public IEnumerable<string?> Texts => Heard.Where(frame => (string?)frame["type"] == "message_created")
        .Select(frame => (string?)frame["payload"]!["payload"]!["text_message"]);

    public void Hear(string text) =>
        Heard.Add(JsonConvert.DeserializeObject<JObject>(text, new JsonSerializerSettings { DateParseHandling = DateParseHandling.None })!);

    /// <summary>Sends a frame, and returns the answer to it.</summary>
    public JObject Send(string team, string type, object payload, string? id = null)
    {
        id ??= $"{GetHashCode()} {frames++}";
        Link.Receive(JsonConvert.SerializeObject(new { id, type, channel = "team_" + team, payload }));
        return Heard.Last(frame => (string?)frame["payload"]!["source_event_id"] == id);
    }
}
