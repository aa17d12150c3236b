namespace CoachHop.Services;

/// <summary>
/// The data that friends need to join a server. They receive it as one line:
/// "coachhop:192.168.1.20:7443,home.example:7443/FINGERPRINT/CODE".
/// </summary>
/// <param name="Addresses">Addresses at which the server may be reached, with their ports. Games use the first one that answers.</param>
/// <param name="Fingerprint">The SHA-256 hash of the server's certificate, as 64 hexadecimal digits.</param>
/// <param name="Code">A secret code. The server accepts the keys of new players only from games that know it.</param>
public sealed record Invitation(IReadOnlyList<string> Addresses, string Fingerprint, string Code)
{
    public override string ToString() => $"coachhop:{string.Join(',', Addresses)}/{Fingerprint}/{Code}";
}
