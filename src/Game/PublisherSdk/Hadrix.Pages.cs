namespace CoachHop.Game.PublisherSdk;

// Pages of the publisher that the game can open.
public static partial class Hadrix
{
    /// <summary>Opens the page with frequent questions and their answers.</summary>
    public static void ShowFAQ() => HelpDesk.ShowFAQs();

    /// <summary>Opens a web page in the player's browser. Only the checkout of the publisher's web shop opens inside the game.</summary>
    public static void OpenURL(string url) => HadrixAndroid.OpenInBrowser(url);

    /// <summary>Opens the page about the player's privacy.</summary>
    public static void ShowSettingsView() => PrivacyPage.Open();
}
