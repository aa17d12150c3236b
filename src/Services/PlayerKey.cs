using System.Buffers;
using System.Security.Cryptography;
using System.Text;

namespace CoachHop.Services;

/// <summary>
/// The key with which an installation of the game proves to the services who it is. Anybody who has the secret can act as its player.
/// </summary>
public sealed record PlayerKey(string GameId, string Secret)
{
    public static PlayerKey New() =>
        new(RandomNumberGenerator.GetHexString(64, lowercase: true), RandomNumberGenerator.GetHexString(64, lowercase: true));

    /// <summary>Whether the request's body was signed with this key's secret.</summary>
    public bool HasSigned(Request request)
    {
        Span<byte> sent = stackalloc byte[HMACSHA256.HashSizeInBytes], right = stackalloc byte[HMACSHA256.HashSizeInBytes];
        HMACSHA256.HashData(Encoding.UTF8.GetBytes(Secret), request.Body, right);
        return request.Signature.Length == 2 * sent.Length
            && Convert.FromHexString(request.Signature, sent, out _, out _) == OperationStatus.Done
            && CryptographicOperations.FixedTimeEquals(sent, right);
    }
}
