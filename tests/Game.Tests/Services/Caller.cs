using System.Security.Cryptography;
using System.Text;
using CoachHop.Services;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Services;

/// <summary>Asks the services as a game does, with a clock of its own.</summary>
sealed class Caller(Storage storage, string start) : IDisposable
{
    readonly PlayerKey key = PlayerKey.New();
    Service? service;

    public DateTime Now { get; set; } = Time(start);
    public string Player { get; set; } = "Anna's id";
    public string Locale { get; set; } = "de-DE";

    /// <summary>The status of the last answer.</summary>
    public int Status { get; private set; }

    public static DateTime Time(string text) => DateTime.SpecifyKind(DateTime.Parse(text), DateTimeKind.Utc);

    /// <summary>Sends what an anonymous object holds, and gives the answer.</summary>
    public JToken Ask(string path, object? body = null)
    {
        var record = JObject.FromObject(body ?? new { });
        (record["user_id"], record["locale"]) = (Player, Locale);
        record["request_id"] ??= (long)(Now - DateTime.UnixEpoch).TotalMilliseconds;
        var bytes = Encoding.UTF8.GetBytes(record.ToString(Formatting.None));
        service ??= new(storage, new(key), () => Now);
        var answer = service.Handle(new(path.StartsWith("/v") ? path : "/proxy/api/v1" + path, key.GameId,
            Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key.Secret), bytes)), bytes));
        Status = answer.Status;
        return answer.Body == "" ? new JObject() : JToken.Parse(answer.Body);
    }

    /// <summary>By this the others know the player.</summary>
    public string SocialId => (string)Ask("/player")["social_id"]!;

    public void Dispose() => storage.Dispose();
}
