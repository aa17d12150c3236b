using System.Security.Cryptography;
using System.Text;

namespace CoachHop.Services;

public sealed partial class Service
{
    /// <summary>What stands in the invitation to this server; none where nobody is invited.</summary>
    public string? Code { get; init; }

    /// <summary>
    /// With the invitation's "code" a game hands over its key once: its game id, as with all requests, and a "secret" that it keeps for
    /// this server alone. It signs with that from then on, also this request. Who does it again hears yes again.
    /// </summary>
    Answer AcceptInvitation(Request request)
    {
        var (_, record) = Call.Read(request.Body);
        var key = new PlayerKey(request.GameId, (string?)record["secret"] ?? "");
        var code = Encoding.UTF8.GetBytes((string?)record["code"] ?? "");
        if (Code == null || !CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Code), code))
            return Refusal(Reason.WrongInvitation, "This invitation isn't valid any more. Ask for a new one.");
        if (!pace.Allows(Code, now()))
            return Refusal(Reason.TooFast, "Not so fast!", 429);
        return key is { GameId.Length: 64, Secret.Length: 64 } && key.Signed(request) && keys.Add(key)
            ? Json(new { }) : Refusal(Reason.NotAllowed, "The server doesn't know you any more.");
    }
}
