using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Opens links in the player's browser or mail program.</summary>
public static class Links
{
    /// <summary>Opens a web or mail address, or tells the player that it can't be opened. Links of any other kind are refused.</summary>
    public static bool Open(string address)
    {
        var isKnown = Uri.TryCreate(address, UriKind.Absolute, out var link) && link.Scheme is "http" or "https" or "mailto";
        if (isKnown && World.Current.OpenLink?.Invoke(address) == true)
            return true;
        var text = address;
        if (address.StartsWith("mailto:", StringComparison.Ordinal))
        {
            var recipient = address["mailto:".Length..].Split('?')[0];
            text = $"Is a mail program set up on this computer?\nYou can write to\n{recipient}.";
        }
        ShowMessage("That didn't open", text);
        return false;
    }

    /// <summary>Opens a page with a short message, usually about something that went wrong.</summary>
    public static Page ShowMessage(string title, string text)
    {
        var page = Ui.Page(title, banner: Tone.Orange);
        Ui.Label(page.Body, text, maxWidth: 700);
        Ui.Button(page.Body, "OK", Tone.Green, page.Close);
        page.Open();
        return page;
    }
}
