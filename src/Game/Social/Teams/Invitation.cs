using System.Buffers.Text;
using System.Text;
using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>What a friends' server prints for everybody who may come: a word that is copied and pasted.</summary>
/// <param name="addresses">Where the server may be reached, such as "https://192.168.1.20:7443", the nearest first.</param>
/// <param name="fingerprint">Of its certificate: SHA-256, as hexadecimal digits. Nobody else can play the server.</param>
/// <param name="code">With which a game may hand over its key.</param>
public sealed record Invitation(string[] addresses, string fingerprint, string code)
{
    const string Start = "coach-hop:";

    /// <returns>Nothing for a text that is none.</returns>
    public static Invitation? Read(string text)
    {
        text = string.Concat(text.Where(letter => !char.IsWhiteSpace(letter)));
        if (!text.StartsWith(Start, StringComparison.Ordinal))
            return null;
        try
        {
            var invitation = JsonConvert.DeserializeObject<Invitation>(Encoding.UTF8.GetString(Base64Url.DecodeFromChars(text.AsSpan(Start.Length))));
            return invitation is { addresses.Length: > 0, fingerprint.Length: 64, code.Length: > 0 }
                && invitation.addresses.All(address => Uri.TryCreate(address, UriKind.Absolute, out var it) && it.Scheme == Uri.UriSchemeHttps)
                ? invitation : null;
        }
        catch (Exception e) when (e is JsonException or FormatException)
        {
            return null;
        }
    }

    /// <summary>As the server prints it.</summary>
    public override string ToString() => Start + Base64Url.EncodeToString(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(this)));
}
