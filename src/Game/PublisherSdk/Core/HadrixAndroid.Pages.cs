using CoachHop.Game.Flow;

namespace CoachHop.Game.PublisherSdk;

// Opens web pages. The game has neither a web view nor browser tabs of its own, so pages open in the player's browser. Only the checkout of
// the publisher's web shop opens inside the game.
public static partial class HadrixAndroid
{
    /// <summary>
    /// Opens a web page. If it's the checkout of the web shop, <see cref="Hadrix.OnWebViewClosed"/> is raised when it closes, with the
    /// reason.
    /// </summary>
    public static void openURLInWebView(string url) => Open(url, Hadrix.RaiseWebViewClosed);

    /// <summary>Does the same as <see cref="OpenInBrowser"/>, because the game can't open browser tabs of its own.</summary>
    public static void openURLInChromeCustomTab(string url) => OpenInBrowser(url);

    /// <summary>
    /// Opens a web page in the player's browser, or the checkout of the web shop inside the game. When the checkout closes, the game learns
    /// only that the player is back, not why.
    /// </summary>
    internal static void OpenInBrowser(string url) => Open(url, _ => Hadrix.RaiseFocusGained());

    static void Open(string url, Action<string> closed)
    {
        if (CheckoutPage.Handles(url))
            CheckoutPage.Open(url, closed);
        else
            Links.Open(url);
    }
}
