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
    const string Social = "/proxy/api/v1";

    readonly Pace pace = new();

    /// <summary>The folder with the texts it answers with.</summary>
    public string Content { get; init; } = Path.Combine(AppContext.BaseDirectory, "content", "services");

    Dictionary<string, Func<Call, Answer>> Routes => field ??= new()
    {
        ["/health_check"] = _ => Text("Health"),
        ["/v3/open"] = Open,
        ["/v4/user"] = User,
        ["/v3/tos/accept"] = call => Report(call, "tos_accept"),
        ["/v3/vppa/accept"] = call => Report(call, "vppa_accept"),
        ["/v3/ccpa/status"] = call => Report(call, "ccpa_status"),
        ["/v3/gdpr/status"] = call => Report(call, "gdpr_status"),
        ["/api/v1/register"] = call => Report(call, "device_token"),
        ["/v3/gdpr/pin"] = _ => Text("PrivacyNotice"),
        ["/v3/settings"] = _ => Text("Settings"),
        ["/v3/event/retrieve"] = _ => Text("Milestones"),
        ["/v3/event"] = Report,
        ["/v3/ad_event"] = Report,
        ["/v3/session"] = Report,
        ["/v3/monitoring"] = Report,
        ["/v3/transaction"] = Report,
        ["/v3/direct_store/list_products"] = _ => Text("WebStore"),
        ["/v3/direct_store/start_checkout"] = StartCheckout,
        ["/v3/direct_store/list_ds_payments"] = Payments,
        ["/v3/direct_store/mark_ds_payment_processed"] = MarkDelivered,
        ["/checkout-v3"] = Checkout,
        ["/checkout-v3/pay"] = Pay,
        ["/v3/storage/download"] = Download,
        ["/v3/storage/sync"] = Sync,
        ["/api/v2/offers/assets"] = OfferAssets,
        ["/api/v2/offers"] = Offer,
        ["/api/v2/collectibles"] = Collectibles,
        ["/api/v2/collectibles/*/claim"] = Claim,
        [Social + "/player"] = Player,
        [Social + "/player/save"] = SavePlayer,
        [Social + "/player/*/detail"] = OtherPlayer,
        [Social + "/leaderboard/get_user"] = OwnRow,
        [Social + "/leaderboard/*/score"] = Score,
        [Social + "/leaderboard/get_board_ext"] = Board,
        [Social + "/tournament/all"] = AllContests,
        [Social + "/tournament/mine"] = JoinedContests,
        [Social + "/tournament/result"] = ContestResults,
        [Social + "/tournament/join"] = JoinContest,
        [Social + "/tournament/get_board"] = ContestBoard,
        [Social + "/tournament/score"] = AddPoints,
        [Social + "/tournament/scores"] = AddKeptPoints,
        [Social + "/tournament/result/claim"] = ClaimContest,
        [Social + "/tournament/add_match"] = AddMatch,
        [Social + "/tournament/list_matches"] = Matches,
        [Social + "/inbox/get"] = Inbox,
        [Social + "/inbox/mark_as_read"] = MarkAsRead,
        [Social + "/honorwall"] = Honours,
        [Social + "/honorwall/grant"] = GrantHonour,
    };

    long Milliseconds => (long)(now() - DateTime.UnixEpoch).TotalMilliseconds;

    /// <summary>Never fails. Any thread may call it.</summary>
    public Answer Handle(Request request)
    {
        // Anybody may ask whether somebody is there, for the time and for pictures, also before there is a key.
        if (request.Path == "/")
            return Json(new { });
        if (request.Path == "/v3/time")
            return Json(new { time = Milliseconds });
        if (request.Path.StartsWith(PicturePath, StringComparison.Ordinal))
            return Pictures(request.Path[PicturePath.Length..]) is { } picture ? new(200) { Picture = picture } : new(404);
        if (request.Body.Length > LongestBody)
            return new(413);
        if (keys.Find(request.GameId) is not { } key || !key.Signed(request))
            return new(401);
        if (Find(request.Path) is not var (route, subject))
            return new(404);
        try
        {
            var (text, record) = Call.Read(request.Body);
            if (PlayerOf(key, (string?)record["user_id"], (string?)record["locale"]) is not { } player)
                return new(401);
            return pace.Allows(key, now()) ? route(new(player, text, record, subject)) : new(429);
        }
        catch (Exception e) when (e is JsonException or ArgumentException or FormatException or OverflowException)
        {
            return new(400);
        }
        catch (Exception e) when (e is DbException or IOException or UnauthorizedAccessException)
        {
            return new(503, e.Message);
        }
    }

    /// <summary>In addresses such as "/api/v2/collectibles/7/claim" a part is no name but the subject.</summary>
    (Func<Call, Answer> Route, string Subject)? Find(string path)
    {
        if (Routes.TryGetValue(path, out var route))
            return (route, "");
        var parts = path.Split('/');
        for (var i = parts.Length - 1; i > 0; i--)
            if (Routes.TryGetValue(string.Join('/', [.. parts[..i], "*", .. parts[(i + 1)..]]), out route))
                return (route, Uri.UnescapeDataString(parts[i]));
        return null;
    }

    static Answer Json(object answer) => new(200, JsonConvert.SerializeObject(answer));

    /// <summary>A no that players can read.</summary>
    static Answer Refusal(Code code, string text) => Json(new { error_code = (int)code, msg = text }) with { Status = 400 };

    /// <summary>An answer that always is the same.</summary>
    Answer Text(string name) => new(200, Read(name).ToString(Formatting.None));

    JToken Read(string name)
    {
        using var reader = new JsonTextReader(File.OpenText(Path.Combine(Content, name + ".json"))) { DateParseHandling = DateParseHandling.None };
        return JToken.Load(reader);
    }
}
