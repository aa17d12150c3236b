using System.Security.Cryptography;
using System.Text;

namespace CoachHop.Services;

public sealed partial class Service
{
    /// <summary>The secret code in the invitation to this server; null if nobody can be invited.</summary>
    public string? InvitationCode { get; init; }

    /// <summary>
    /// Accepts the key of a game that knows the invitation's "code". The key consists of the game id, which every request has, and a
    /// "secret" that the game uses only for this server. The game signs this request and all later ones with that secret. A repeated
    /// request is answered in the same way.
    /// </summary>
    Answer AcceptInvitation(Request request)
    {
        var (_, record) = Call.Read(request.Body);
        var key = new PlayerKey(request.GameId, (string?)record["secret"] ?? "");
        if (InvitationCode == null || !IsSameCode(InvitationCode, (string?)record["code"] ?? ""))
            return Refusal(Reason.WrongInvitation, "Copy the whole invitation again, or ask for a new one.");
        if (!requestLimiter.Allows(InvitationCode, now()))
            return Refusal(Reason.TooFast, "Not so fast!", 429);
        var isAccepted = key is { GameId.Length: 64, Secret.Length: 64 } && key.HasSigned(request) && keys.Add(key);
        return isAccepted ? Json(new { }) : Refusal(Reason.NotAllowed, "The server doesn't know you any more.");
    }

    /// <summary>
    /// Compares codes without their spaces and line breaks. If the server's owner has chosen a code with spaces, a mail program may have
    /// broken the line there, and the game removes line breaks.
    /// </summary>
    static bool IsSameCode(string code, string sent)
    {
        return CryptographicOperations.FixedTimeEquals(Bare(code), Bare(sent));

        static byte[] Bare(string text) => Encoding.UTF8.GetBytes(string.Concat(text.Where(letter => !char.IsWhiteSpace(letter))));
    }
}
