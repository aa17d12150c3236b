using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Asks the player at the start of the game which reports may be kept, if the remote settings require that. The settings that ship with the
/// game don't, because the reports stay on this computer. The privacy page has the same switches.
/// </summary>
static class ConsentPlatform
{
    const string AnsweredKey = "consent_answered";

    static RemoteConfig Config => RemoteConfig.GetInstance();

    public static IEnumerator<Wait> Ask(HadrixCore core)
    {
        // Any other status, such as "denied", means that the player has already refused to be tracked.
        var isKnown = core.consentStatus is not ("NotDetermined" or "authorized");
        var isEea = Utils.IsEeaCountry(core.openResponse.user_country);
        var isRequired = Config.GetBool("cmp_forced", false) || (isEea && Config.GetBool("cmp_enabled", true));
        if (!isRequired)
            yield break;
        if (isKnown && Utils.Timestamp() <= core.installTime + Config.GetInt("cmp_delay_hour", 24) * 3_600_000L)
            yield break;

        var mustCollect = Config.GetBool("cmp_collects", false) && !World.Current.Preferences.GetFlag(AnsweredKey);
        Hadrix.Event("cmp_popup_ready_to_display", -1, Params.New().Set("shouldCollectConsent", $"{mustCollect}"));
        if (mustCollect && isKnown && Config.GetBool("is_auto_deny_enabled", true))
        {
            Consent.AllowsCrashReports = false;
            Consent.AllowsAnalytics = false;
        }
        else if (mustCollect)
            yield return Wait.For(Collect());
        LaunchFiles.TCString = Consent.Text;
    }

    /// <summary>Opens the page that asks which reports may be kept.</summary>
    public static Page ShowChoice(Action saved)
    {
        var page = HadrixPopupManager.Make("Your choice", Tone.Blue, canClose: true);
        Dialogs.AddText(page.Body, "Reports on how you play help make the game better. Which ones may we keep?");
        PrivacyPage.AddSwitches(page.Body);
        Ui.Button(page.Body, "Save", Tone.Green, () =>
        {
            saved();
            page.Close();
        }, 600, 168);
        page.Open();
        return page;
    }

    /// <summary>
    /// Asks which reports may be kept. If the player closes the page without saving, the question comes again at the next start.
    /// </summary>
    static IEnumerator<Wait> Collect()
    {
        var (isClosed, isAnswered) = (false, false);
        var page = ShowChoice(saved: () => isAnswered = true);
        page.Closed += () => isClosed = true;
        yield return Wait.Until(() => isClosed);
        if (isAnswered)
            World.Current.Preferences.SetFlag(AnsweredKey, true);
        Hadrix.Event("cmp_popup_dismissed", -1, Params.New().Set("user_interaction", isAnswered ? 1 : 0));
    }
}
