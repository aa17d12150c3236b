using System.Data.Common;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

/// <summary>
/// The publisher's services: they answer the game's requests. This class doesn't depend on a network, so it can run inside the game as well
/// as on a server. It has no timers: whether a contest is running, for example, follows from the current time.
/// </summary>
public sealed partial class Service(Storage storage, PlayerKeys keys, Func<DateTime> now)
{
    const int MaxBodyLength = 1 << 20;

    readonly RequestLimiter requestLimiter = new(atOnce: 300, aSecond: 20);

    /// <summary>The folder with the JSON files from which answers are made.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content", "services");

    long UnixMilliseconds => (long)(now() - DateTime.UnixEpoch).TotalMilliseconds;

    /// <summary>
    /// Answers a request. Any thread may call this. Unreadable requests and trouble with the database lead to answers, not to exceptions.
    /// </summary>
    public Answer Handle(Request request)
    {
        // These requests need no key: those for the time or a picture, and those that only check whether the server can be reached.
        if (request.Path == "/")
            return Json(new { });
        if (request.Path == "/v3/time" && !IsForFriends)
            return Json(new { time = UnixMilliseconds });
        if (request.Path.StartsWith(PicturePath, StringComparison.Ordinal))
            return Pictures(request.Path[PicturePath.Length..]) is { } picture ? new(200) { Picture = picture } : new(404);
        if (request.Body.Length > MaxBodyLength)
            return Refusal(Reason.TooLong, "This is too much.", 413);
        try
        {
            return request.Path == InvitationPath ? AcceptInvitation(request) : AnswerPlayer(request);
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
        if (keys.Find(request.GameId) is not { } key || !key.HasSigned(request))
            return Refusal(Reason.NotKnown, "The server doesn't know you. Paste its invitation again.", 401);
        if (Find(request.Path) is not var (route, subject))
            return new(404);
        if (!requestLimiter.Allows(key.GameId, now()))
            return Refusal(Reason.TooFast, "Not so fast!", 429);
        var (text, record) = Call.Read(request.Body);
        if (PlayerOf(key, (string?)record["user_id"], (string?)record["locale"]) is not { } player)
            return Refusal(Reason.NotKnown, "This player belongs to somebody else's game.", 401);
        var call = new Call(player, text, record, subject);
        var answer = route(call);
        Broadcast(call.News);
        return answer;
    }

    static bool IsUnreadable(Exception e) => e is JsonException or ArgumentException or FormatException or OverflowException;

    static bool IsStorageTrouble(Exception e) => e is DbException or IOException or UnauthorizedAccessException;

    static Answer Json(object answer) => new(200, JsonConvert.SerializeObject(answer));

    /// <summary>Refuses a request, with a text that the player can read.</summary>
    static Answer Refusal(Reason reason, string text, int status = 400) =>
        Json(new { error_code = (int)reason, msg = text }) with { Status = status };

    /// <summary>Answers with the unchanged content of a file from <see cref="ContentFolder"/>.</summary>
    Answer AnswerWithFile(string name) => new(200, Read(name).ToString(Formatting.None));

    JToken Read(string name)
    {
        using var reader = new JsonTextReader(File.OpenText(Path.Combine(ContentFolder, name + ".json"))) { DateParseHandling = DateParseHandling.None };
        return JToken.Load(reader);
    }
}
