using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.PublisherSdk;

/// <summary>What has to be settled with the player before the game may go on.</summary>
public sealed partial class LaunchFlow
{
    bool IsForceUpdateNeeded =>
        VersionCheckUtils.CompareVersions(SupportMail.Version, core.openResponse.internal_config.min_app_version) < 0;

    /// <summary>The game stays on this page; only another version leads on.</summary>
    void ShowForceUpdate()
    {
        Tell("force_update_seen");
        var (texts, usual) = (Config.GetRecord<ForceUpdateConfig>("force_update_config"), new ForceUpdateConfig());
        Dialogs.ForceUpdate(Dialogs.Or(texts.content, usual.content), Dialogs.Or(texts.buttonText, usual.buttonText), () =>
        {
            Tell("force_update_button_click");
            Links.Open(Config.Get("store_address", ""));
        }, Dialogs.Or(texts.helpDeskText, usual.helpDeskText), HelpDesk.IsOpen ? AskForHelp : null, core.userId);

        static void AskForHelp()
        {
            Tell("force_update_helpdesk_click");
            Hadrix.ShowFAQ();
        }

        static void Tell(string name) => Hadrix.Event(name, -1, Params.New().Set("version_seen", SupportMail.Version));
    }

    /// <summary>A locked player can go on as a new one. When that fails, the page comes back.</summary>
    IEnumerator<Wait> LiftBlock()
    {
        var (blocked, isAnswered) = (Compliance.blocked, false);
        Dialogs.Blocked(blocked.title, blocked.content, blocked.warning_text, blocked.button_text, () => isAnswered = true);
        yield return Wait.Until(() => isAnswered);
        yield return Wait.For(CreateOrGetNewUser(Take));
    }

    /// <summary>The terms come first. Nothing that isn't required is shown, and an answer without texts holds nobody up.</summary>
    IEnumerator<Wait> AskForConsents()
    {
        var (tos, vppa) = (Compliance.tos, Compliance.vppa);
        if (tos.required)
        {
            var usual = core.openResponse.internal_config;
            if (tos.content == "")
                tos.content = usual.consent_text_body.Replace("{{name}}", "Coach Hop");
            if (tos.consent_text_action_button == "")
                tos.consent_text_action_button = usual.consent_text_action_button;
            yield return Wait.For(Ask(done => Dialogs.Terms(tos.title, tos.Text, tos.consent_text_action_button, done)));
            core.AddToQueue("/v3/tos/accept", core.Filled(new BaseData()));
            Settle(tos);
        }
        if (vppa.required && Config.GetBool("show_vppa", true))
        {
            yield return Wait.For(Ask(done => Dialogs.VideoNotice(vppa.title, vppa.Text, vppa.consent_text_action_button, done)));
            core.AddToQueue("/v3/vppa/accept", core.Filled(new BaseData()));
            Settle(vppa);
        }
        yield return Wait.For(ConsentPlatform.Ask(core));
        core.Start(AskInFrontOfTheGame(Compliance));
    }

    /// <summary>Questions that need no answer before the game goes on, one after the other.</summary>
    IEnumerator<Wait> AskInFrontOfTheGame(Compliance compliance)
    {
        foreach (var (law, answer) in ((ComplianceBaseResponse, Action<bool>)[])
            [(compliance.ccpa, Consent.SendCcpaStatus), (compliance.gdpr_ad_consent, Consent.SendGdprAdConsentStatus)])
            if (law.required)
                yield return Wait.For(Ask(done => Dialogs.PersonalAds(law.title, law.Text, accepted =>
                {
                    answer(accepted);
                    Settle(law);
                    done();
                })));
        if (PushMessages.IsTimeToAsk)
            PushMessages.AskPushPermission();
    }

    /// <summary>Nobody is asked again at a start without the services, where their last answer holds.</summary>
    void Settle(ComplianceBaseResponse law)
    {
        // Whoever closes the game now isn't asked again, so the services must hear of it in the next run.
        core.SaveQueues();
        law.required = false;
        LaunchFiles.OpenResponse = core.openResponse;
    }

    /// <summary>Shows a dialog and goes on when it's answered.</summary>
    static IEnumerator<Wait> Ask(Action<Action> show)
    {
        var isAnswered = false;
        show(() => isAnswered = true);
        yield return Wait.Until(() => isAnswered);
    }
}
