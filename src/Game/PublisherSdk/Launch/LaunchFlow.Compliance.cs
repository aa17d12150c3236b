using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.PublisherSdk;

// Pages that the services require at the start: about an update, a locked account, terms to accept, and questions to answer.
public sealed partial class LaunchFlow
{
    bool IsForceUpdateNeeded =>
        VersionCheckUtils.CompareVersions(SupportMail.Version, core.openResponse.internal_config.min_app_version) < 0;

    /// <summary>Opens the page that asks for an update. The launch ends there, so the player can't go on with this version.</summary>
    void ShowForceUpdate()
    {
        Report("force_update_seen");
        var texts = Config.GetRecord<ForceUpdateConfig>("force_update_config");
        var usual = new ForceUpdateConfig();
        var text = Dialogs.TextOrDefault(texts.content, usual.content);
        var button = Dialogs.TextOrDefault(texts.buttonText, usual.buttonText);
        var helpText = Dialogs.TextOrDefault(texts.helpDeskText, usual.helpDeskText);
        Dialogs.ShowUpdateNeeded(text, button, OpenStore, helpText, HelpDesk.IsAvailable ? AskForHelp : null, core.userId);

        static void OpenStore()
        {
            Report("force_update_button_click");
            Links.Open(Config.Get("store_address", ""));
        }

        static void AskForHelp()
        {
            Report("force_update_helpdesk_click");
            Hadrix.ShowFAQ();
        }

        static void Report(string name) => Hadrix.Event(name, -1, Params.New().Set("version_seen", SupportMail.Version));
    }

    /// <summary>
    /// Tells the player that the account is locked, and then requests a new one. If that fails, the caller shows the page again.
    /// </summary>
    IEnumerator<Wait> LiftBlock()
    {
        var blocked = Compliance.blocked;
        var isAnswered = false;
        Dialogs.ShowAccountLocked(blocked.title, blocked.content, blocked.warning_text, blocked.button_text, () => isAnswered = true);
        yield return Wait.Until(() => isAnswered);
        yield return Wait.For(CreateOrGetNewUser(Apply));
    }

    /// <summary>
    /// Asks for the required consents, the terms first. If the services send no text for the terms, the usual one is shown.
    /// </summary>
    IEnumerator<Wait> AskForConsents()
    {
        var tos = Compliance.tos;
        var vppa = Compliance.vppa;
        if (tos.required)
        {
            var usual = core.openResponse.internal_config;
            if (tos.content == "")
                tos.content = usual.consent_text_body.Replace("{{name}}", "Coach Hop");
            if (tos.consent_text_action_button == "")
                tos.consent_text_action_button = usual.consent_text_action_button;
            yield return Wait.For(Ask(done => Dialogs.ShowTerms(tos.title, tos.Text, tos.consent_text_action_button, done)));
            core.AddToQueue("/v3/tos/accept", core.Filled(new BaseData()));
            MarkAnswered(tos);
        }
        if (vppa.required && Config.GetBool("show_vppa", true))
        {
            yield return Wait.For(Ask(done => Dialogs.ShowVideoNotice(vppa.title, vppa.Text, vppa.consent_text_action_button, done)));
            core.AddToQueue("/v3/vppa/accept", core.Filled(new BaseData()));
            MarkAnswered(vppa);
        }
        yield return Wait.For(ConsentPlatform.Ask(core));
        core.StartRoutine(AskInFrontOfTheGame(Compliance));
    }

    /// <summary>
    /// Asks the questions about ads one after the other, and then the one about push messages. The game starts without waiting for the
    /// answers.
    /// </summary>
    IEnumerator<Wait> AskInFrontOfTheGame(Compliance compliance)
    {
        if (compliance.ccpa.required)
            yield return Wait.For(AskAboutAds(compliance.ccpa, Consent.SendCcpaStatus));
        if (compliance.gdpr_ad_consent.required)
            yield return Wait.For(AskAboutAds(compliance.gdpr_ad_consent, Consent.SendGdprAdConsentStatus));
        if (PushMessages.IsTimeToAsk)
            PushMessages.AskPushPermission();
    }

    IEnumerator<Wait> AskAboutAds(ComplianceBaseResponse law, Action<bool> answer) => Ask(done =>
        Dialogs.AskAboutPersonalAds(law.title, law.Text, accepted =>
        {
            answer(accepted);
            MarkAnswered(law);
            done();
        }));

    /// <summary>
    /// Marks terms or a question as no longer required in the stored answer of the services. Otherwise, the next start that uses this
    /// answer would ask the player again.
    /// </summary>
    void MarkAnswered(ComplianceBaseResponse law)
    {
        // As the question won't be asked again, the player's answer must not get lost. So the queue is stored: if the game is closed now,
        // the next run can still send the answer.
        core.SaveQueues();
        law.required = false;
        LaunchFiles.OpenResponse = core.openResponse;
    }

    /// <summary>Shows a dialog and waits until it's answered.</summary>
    static IEnumerator<Wait> Ask(Action<Action> show)
    {
        var isAnswered = false;
        show(() => isAnswered = true);
        yield return Wait.Until(() => isAnswered);
    }
}
