namespace CoachHop.Game.Social;

/// <summary>
/// What a friends' server prints for everybody who may come: one line, such as
/// "coachhop:192.168.1.20:7443,home.example:7443/FINGERPRINT/CODE".
/// </summary>
/// <param name="Addresses">Where the server may be found.</param>
/// <param name="Fingerprint">Of its certificate: SHA-256, as hexadecimal digits. Nobody else can play the server.</param>
/// <param name="Code">With which a game may hand over its key.</param>
public sealed record ServerInvitation(IReadOnlyList<Uri> Addresses, string Fingerprint, string Code)
{
    const string Start = "coachhop:";

    /// <summary>Line breaks that a mail has added don't matter.</summary>
    /// <returns>Nothing for a text that is none.</returns>
    public static ServerInvitation? Read(string text)
    {
        text = string.Concat(text.Where(letter => !char.IsControl(letter))).Trim();
        if (!text.StartsWith(Start, StringComparison.OrdinalIgnoreCase)
            || text[Start.Length..].Split('/') is not [{ Length: > 0 } hosts, { Length: 64 } fingerprint, { Length: > 0 } code])
            return null;
        var addresses = new List<Uri>();
        foreach (var host in hosts.Split(','))
            if (Uri.TryCreate("https://" + host, UriKind.Absolute, out var address))
                addresses.Add(address);
        return addresses.Count > 0 ? new(addresses, fingerprint.ToUpperInvariant(), code) : null;
    }
}
