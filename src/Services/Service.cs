using System.Data.Common;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

/// <summary>
/// The publisher's services: what a request is answered with. It knows no wire, so it can sit inside the game as well as behind a port,
/// and it has no timers: whatever begins or ends does so by the clock.
/// </summary>
public sealed partial class Service(Storage storage, PlayerKeys keys, Func<DateTime> now)
{
    const int LongestBody = 1 << 20;

    readonly Pace pace = new(atOnce: 300, aSecond: 20);

    /// <summary>The folder with the texts it answers with.</summary>
    public string Content { get; init; } = Path.Combine(AppContext.BaseDirectory, "content", "services");

    long Milliseconds => (long)(now() - DateTime.UnixEpoch).TotalMilliseconds;

    /// <summary>Never fails. Any thread may call it.</summary>
    public Answer Handle(Request request)
    {
        // Anybody may ask whether somebody is there, for the time and for pictures, also before there is a key.
        if (request.Path == "/")
            return Json(new { });
        if (request.Path == "/v3/time" && !IsForFriends)
            return Json(new { time = Milliseconds });
        if (request.Path.StartsWith(PicturePath, StringComparison.Ordinal))
            return Pictures(request.Path[PicturePath.Length..]) is { } picture ? new(200) { Picture = picture } : new(404);
        if (request.Body.Length > LongestBody)
            return Refusal(Reason.TooLong, "This is too much.", 413);
        try
        {
            return request.Path == Invitation ? AcceptInvitation(request) : AnswerPlayer(request);
        }
        catch (Exception e) when (IsUnreadable(e))
        {
            return new(400);
        }
        catch (Exception e) when (IsStorageTrouble(e))
        {
            return new(503, e.Message);
        }
    }

    Answer AnswerPlayer(Request request)
    {
        if (keys.Find(request.GameId) is not { } key || !key.Signed(request))
            return Refusal(Reason.NotKnown, "The server doesn't know you. Paste its invitation again.", 401);
        if (Find(request.Path) is not var (route, subject))
            return new(404);
        if (!pace.Allows(key.GameId, now()))
            return Refusal(Reason.TooFast, "Not so fast!", 429);
        var (text, record) = Call.Read(request.Body);
        if (PlayerOf(key, (string?)record["user_id"], (string?)record["locale"]) is not { } player)
            return Refusal(Reason.NotKnown, "This player belongs to somebody else's game.", 401);
        var call = new Call(player, text, record, subject);
        var answer = route(call);
        Spread(call.News);
        return answer;
    }

    static bool IsUnreadable(Exception e) => e is JsonException or ArgumentException or FormatException or OverflowException;

    static bool IsStorageTrouble(Exception e) => e is DbException or IOException or UnauthorizedAccessException;

    static Answer Json(object answer) => new(200, JsonConvert.SerializeObject(answer));

    /// <summary>A no that players can read.</summary>
    static Answer Refusal(Reason reason, string text, int status = 400) =>
        Json(new { error_code = (int)reason, msg = text }) with { Status = status };

    /// <summary>An answer that always is the same.</summary>
    Answer Text(string name) => new(200, Read(name).ToString(Formatting.None));

    JToken Read(string name)
    {
        using var reader = new JsonTextReader(File.OpenText(Path.Combine(Content, name + ".json"))) { DateParseHandling = DateParseHandling.None };
        return JToken.Load(reader);
    }
}
