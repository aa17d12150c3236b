using CoachHop.Engine;
using CoachHop.Game.Art;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Says what is kept of the player, and where, and lets the player end it.</summary>
static class PrivacyPage
{
    public static void Open()
    {
        var page = Ui.Page("Privacy", banner: Tone.Blue);
        Dialogs.AddText(page.Body, "All that Coach Hop knows of you stays on this computer: your progress, and reports of how you play.");
        AddSwitches(page.Body);
        if (World.Current.Files.Folder is { } folder)
            Ui.Label(page.Body, $"It lies in {folder}", style: Letters.Plain(34, Letters.Pale), widest: 740);
        Ui.Button(page.Body, "OK", Tone.Green, page.Close);
        page.Open();
    }

    /// <summary>A switch for each kind of report.</summary>
    public static void AddSwitches(SceneObject body)
    {
        var card = Ui.Card(body);
        Ui.Switch(card, "Play reports", Icon.List, Consent.Analytics, isOn => Consent.Analytics = isOn);
        Ui.Switch(card, "Failure reports", Icon.Alert, Consent.CrashReports, isOn => Consent.CrashReports = isOn);
    }
}
