using CoachHop.Game.Flow;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Web pages. A desktop has no web view and no tabs of the game's own, so they open in the player's browser.</summary>
public static partial class HadrixAndroid
{
    /// <summary>Shows a page in front of the game, which hears why it was closed.</summary>
    public static void openURLInWebView(string url) => Open(url, Hadrix.TellWebViewClosed);

    /// <summary>Shows a page in a tab of the player's browser.</summary>
    public static void openURLInChromeCustomTab(string url) => OpenInBrowser(url);

    /// <summary>Who comes back from there has the game in front again, which is all that the game hears.</summary>
    internal static void OpenInBrowser(string url) => Open(url, _ => Hadrix.TellFocusGained());

    static void Open(string url, Action<string> closed)
    {
        if (CheckoutPage.Has(url))
            CheckoutPage.Open(url, closed);
        else
            Links.Open(url);
    }
}
