using CoachHop.Art;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// A link for the publisher's texts. In place of <paramref name="mask"/>, the player sees <paramref name="text"/>. Tapping it opens
/// <paramref name="url"/>.
/// </summary>
public sealed record HyperlinkData(string mask, string text, string url);

/// <summary>Turns placeholders in the publisher's texts into links.</summary>
public static class HyperlinkUtils
{
    public const string PRIVACY_MASK = "{{privacy}}", TERMS_MASK = "{{terms}}", DATA_REQUEST_MASK = "{{datarequest}}";

    /// <summary>Replaces each placeholder with a link or, if its address is unknown, with plain text.</summary>
    public static string ProcessHyperlinks(string content, IEnumerable<HyperlinkData> hyperlinks)
    {
        foreach (var (mask, text, url) in hyperlinks)
        {
            var link = string.IsNullOrWhiteSpace(url) ? text
                : $"<link=\"{url.Replace(">", "%3E")}\"><color={Tone.Blue.Side}><u>{text}</u></color></link>";
            content = content.Replace(mask, link);
        }
        return content;
    }

    /// <summary>Removes tabs, and the spaces at the beginning and end of each line.</summary>
    public static string CleanText(string rawText) => string.Join('\n', rawText.Replace("\t", "").Split('\n').Select(line => line.Trim()));
}
