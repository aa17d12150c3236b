using System.Text.RegularExpressions;

namespace CoachHop.Game.Social;

/// <summary>
/// The invitation that a friends' server prints for the players who may join it. It is one line, such as
/// "coachhop:192.168.1.20:7443,home.example:7443/FINGERPRINT/CODE".
/// </summary>
/// <param name="Addresses">The addresses at which the server may be reached.</param>
/// <param name="Fingerprint">
/// The SHA-256 hash of the server's certificate, in hexadecimal digits. It prevents others from posing as the server.
/// </param>
/// <param name="Code">The code that allows a game to join the server.</param>
public sealed partial record ServerInvitation(IReadOnlyList<Uri> Addresses, string Fingerprint, string Code)
{
    const string Prefix = "coachhop:";

    /// <summary>
    /// Finds the invitation in a text. People often copy a whole message, so spaces, line breaks and other words are ignored. But if the
    /// server's owner has chosen the code, the text must contain nothing but the invitation.
    /// </summary>
    /// <returns>Null if the text contains no invitation.</returns>
    public static ServerInvitation? Read(string text)
    {
        var bare = WithoutSpaces(text);
        var found = InvitationPattern().Match(bare);
        var parts = found.Success ? [.. found.Groups.Values.Skip(1).Select(part => part.Value)] : PartsOf(text, bare);
        if (parts is not [{ Length: > 0 } hosts, { Length: 64 } fingerprint, { Length: > 0 } code])
            return null;
        var addresses = new List<Uri>();
        foreach (var host in hosts.Split(','))
            if (Uri.TryCreate("https://" + host, UriKind.Absolute, out var address))
                addresses.Add(address);
        return addresses.Count > 0 ? new(addresses, fingerprint.ToUpperInvariant(), code) : null;
    }

    /// <summary>Whether a text in which <see cref="Read"/> finds no invitation seems to contain a part of one.</summary>
    public static bool IsIncomplete(string text) => PartPattern().IsMatch(WithoutSpaces(text));

    static string WithoutSpaces(string text) =>
        string.Concat(text.Where(letter => !char.IsWhiteSpace(letter) && !char.IsControl(letter)));

    /// <summary>
    /// Reads an invitation with a code that the server's owner has chosen. Because such a code may contain spaces, the text must contain
    /// nothing but the invitation.
    /// </summary>
    /// <param name="bare">The text without its spaces, which matter only in the code.</param>
    static string[] PartsOf(string text, string bare)
    {
        var code = string.Concat(text.Split('/')[^1].Where(letter => !char.IsControl(letter))).Trim();
        return bare.StartsWith(Prefix, StringComparison.OrdinalIgnoreCase) ? [.. bare[Prefix.Length..].Split('/').SkipLast(1), code] : [];
    }

    /// <summary>
    /// Matches an invitation with a generated code. If the text contains "coachhop:" several times, the last one counts, because people
    /// also write "Coach Hop:" before an invitation.
    /// </summary>
    [GeneratedRegex($"^.*{Prefix}([^/]+)/([0-9a-f]{{64}})/([0-9a-f]{{24}})", RegexOptions.IgnoreCase)]
    private static partial Regex InvitationPattern();

    /// <summary>Matches the beginning of an invitation, or the fingerprint in its middle.</summary>
    [GeneratedRegex($"{Prefix}|/[0-9a-f]{{64}}/", RegexOptions.IgnoreCase)]
    private static partial Regex PartPattern();
}
