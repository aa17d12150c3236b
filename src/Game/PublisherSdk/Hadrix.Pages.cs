namespace CoachHop.Game.PublisherSdk;

/// <summary>Pages of the publisher that the game leads to.</summary>
public static partial class Hadrix
{
    /// <summary>Answers to what players ask.</summary>
    public static void ShowFAQ() => HelpDesk.ShowFAQs();

    /// <summary>Opens a page in the player's browser.</summary>
    public static void OpenURL(string url) => HadrixAndroid.OpenInBrowser(url);

    /// <summary>What is known of the player, and the player's say in it.</summary>
    public static void ShowSettingsView() => PrivacyPage.Open();
}
