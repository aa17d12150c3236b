using System.Text.RegularExpressions;

namespace CoachHop.Game.Social;

/// <summary>
/// What a friends' server prints for everybody who may come: one line, such as
/// "coachhop:192.168.1.20:7443,home.example:7443/FINGERPRINT/CODE".
/// </summary>
/// <param name="Addresses">Where the server may be found.</param>
/// <param name="Fingerprint">Of its certificate: SHA-256, as hexadecimal digits. Nobody else can play the server.</param>
/// <param name="Code">With which a game may hand over its key.</param>
public sealed partial record ServerInvitation(IReadOnlyList<Uri> Addresses, string Fingerprint, string Code)
{
    const string Start = "coachhop:";

    /// <summary>Spaces, line breaks and words around it don't matter: people copy whole messages.</summary>
    /// <returns>Nothing for a text that is none.</returns>
    public static ServerInvitation? Read(string text)
    {
        var bare = string.Concat(text.Where(letter => !char.IsWhiteSpace(letter) && !char.IsControl(letter)));
        var found = Printed().Match(bare);
        var parts = found.Success ? [.. found.Groups.Values.Skip(1).Select(part => part.Value)] : PartsOf(text, bare);
        if (parts is not [{ Length: > 0 } hosts, { Length: 64 } fingerprint, { Length: > 0 } code])
            return null;
        var addresses = new List<Uri>();
        foreach (var host in hosts.Split(','))
            if (Uri.TryCreate("https://" + host, UriKind.Absolute, out var address))
                addresses.Add(address);
        return addresses.Count > 0 ? new(addresses, fingerprint.ToUpperInvariant(), code) : null;
    }

    /// <summary>A host can have chosen a code of his own, with spaces in it. Then there is nothing around the line.</summary>
    /// <param name="bare">The text without its spaces, which count only in the code.</param>
    static string[] PartsOf(string text, string bare)
    {
        var code = string.Concat(text.Split('/')[^1].Where(letter => !char.IsControl(letter))).Trim();
        return bare.StartsWith(Start, StringComparison.OrdinalIgnoreCase) ? [.. bare[Start.Length..].Split('/').SkipLast(1), code] : [];
    }

    /// <summary>The last one counts, since people also write "Coach Hop:" before it.</summary>
    [GeneratedRegex($"^.*{Start}([^/]+)/([0-9a-f]{{64}})/([0-9a-f]{{24}})", RegexOptions.IgnoreCase)]
    private static partial Regex Printed();
}
