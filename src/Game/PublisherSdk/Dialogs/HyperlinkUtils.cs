using CoachHop.Art;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Where a text says <paramref name="mask"/>, the reader sees <paramref name="text"/>, which leads to <paramref name="url"/>.</summary>
public sealed record HyperlinkData(string mask, string text, string url);

/// <summary>Makes links out of the placeholders in texts that the publisher writes.</summary>
public static class HyperlinkUtils
{
    public const string PRIVACY_MASK = "{{privacy}}", TERMS_MASK = "{{terms}}", DATA_REQUEST_MASK = "{{datarequest}}";

    /// <summary>Replaces each placeholder with a link or, if its address is unknown, with plain text.</summary>
    public static string ProcessHyperlinks(string content, IEnumerable<HyperlinkData> hyperlinks)
    {
        foreach (var (mask, text, url) in hyperlinks)
            content = content.Replace(mask, string.IsNullOrWhiteSpace(url) ? text
                : $"<link=\"{url.Replace(">", "%3E")}\"><color={Tone.Blue.Side}><u>{text}</u></color></link>");
        return content;
    }

    /// <summary>Takes away tabs and the spaces around every line.</summary>
    public static string CleanText(string rawText) => string.Join('\n', rawText.Replace("\t", "").Split('\n').Select(line => line.Trim()));
}
