using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Ways out of the game: into the player's browser or mail program.</summary>
public static class Links
{
    /// <summary>Opens an address, or says that it can't be opened. Only web pages and mails are, whoever names the address.</summary>
    public static bool Open(string address)
    {
        var isKnown = Uri.TryCreate(address, UriKind.Absolute, out var link) && link.Scheme is "http" or "https" or "mailto";
        if (isKnown && World.Current.OpenLink?.Invoke(address) == true)
            return true;
        Tell("That didn't open", address.StartsWith("mailto:", StringComparison.Ordinal)
            ? $"Is a mail program set up on this computer?\nYou can write to\n{address["mailto:".Length..].Split('?')[0]}." : address);
        return false;
    }

    /// <summary>Says what went wrong outside the game.</summary>
    public static Page Tell(string title, string text)
    {
        var page = Ui.Page(title, banner: Tone.Orange);
        Ui.Label(page.Body, text, widest: 700);
        Ui.Button(page.Body, "OK", Tone.Green, page.Close);
        page.Open();
        return page;
    }
}
