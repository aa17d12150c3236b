namespace CoachHop.Services;

/// <summary>
/// What leads friends to a server, as one line to send around: "coachhop:192.168.1.20:7443,home.example:7443/FINGERPRINT/CODE".
/// </summary>
/// <param name="Addresses">Where the server may be found, with its port. The first one that answers is as good as any.</param>
/// <param name="Fingerprint">By which its certificate is known: SHA-256, 64 hexadecimal figures.</param>
/// <param name="Code">With it a game may hand over its key.</param>
public sealed record Invitation(IReadOnlyList<string> Addresses, string Fingerprint, string Code)
{
    public override string ToString() => $"coachhop:{string.Join(',', Addresses)}/{Fingerprint}/{Code}";
}
