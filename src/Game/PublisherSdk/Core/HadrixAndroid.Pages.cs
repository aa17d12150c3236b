using CoachHop.Game.Flow;

namespace CoachHop.Game.PublisherSdk;

// Web pages. The game has neither a web view nor browser tabs of its own, so pages open in the player's browser. The checkout opens inside
// the game.
public static partial class HadrixAndroid
{
    /// <summary>Opens a page. When the checkout is closed, <see cref="Hadrix.OnWebViewClosed"/> is raised with the reason.</summary>
    public static void openURLInWebView(string url) => Open(url, Hadrix.TellWebViewClosed);

    /// <summary>Opens a page in a tab of the player's browser.</summary>
    public static void openURLInChromeCustomTab(string url) => OpenInBrowser(url);

    /// <summary>
    /// Opens a page in the player's browser. Afterwards, the game isn't told how the page was closed, only that the player is back.
    /// </summary>
    internal static void OpenInBrowser(string url) => Open(url, _ => Hadrix.TellFocusGained());

    static void Open(string url, Action<string> closed)
    {
        if (CheckoutPage.Has(url))
            CheckoutPage.Open(url, closed);
        else
            Links.Open(url);
    }
}
