using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Says which data about the player is kept, and where, and lets the player stop the reports. The services can add buttons to the page.
/// </summary>
static class PrivacyPage
{
    const string Title = "Privacy";

    /// <summary>Seconds that the page waits for the services to say which buttons they add.</summary>
    const float AnswerTimeout = 1;

    static HadrixThirdPartyIds Addresses => HadrixThirdPartyIds.Current;

    public static void Open()
    {
        if (HadrixCore.Instance is { } core)
            core.StartRoutine(AskAndShow(core));
        else
            Show([]);
    }

    /// <summary>Adds a switch for each kind of report.</summary>
    public static void AddSwitches(SceneObject body)
    {
        var card = Ui.Card(body);
        Ui.Switch(card, "Gameplay reports", Icon.List, Consent.AllowsAnalytics, isOn => Consent.AllowsAnalytics = isOn)
            .ReadValue = () => Consent.AllowsAnalytics;
        Ui.Label(Ui.Element(card, "Note", 700, 76), "Without these, your wins don't\ncount for the hall of fame.",
            style: TextStyles.Plain(34, TextStyles.Pale) with { HorizontalAlign = TextAlign.Start }).In(570, 76).At(405, 10, 0);
        Ui.Switch(card, "Crash reports", Icon.Alert, Consent.AllowsCrashReports, isOn => Consent.AllowsCrashReports = isOn)
            .ReadValue = () => Consent.AllowsCrashReports;
    }

    static IEnumerator<Wait> AskAndShow(HadrixCore core)
    {
        SettingsResponse? settings = null;
        yield return Wait.For(new GenericNetworkManager<SettingsResponse>().PostWithResponse(Addresses.ApiAddress + "/v3/settings",
            core.Filled(new BaseData()).Wrap(), response => settings = response.data, _ => { }, AnswerTimeout));
        Show(settings?.actions ?? []);
    }

    static void Show(SettingsAction[] actions)
    {
        // If the player taps again before the page appears, it must not open twice.
        if (Ui.TopPage?.Title?.Text == Title)
            return;
        var page = Ui.Page(Title, banner: Tone.Blue);
        Dialogs.AddText(page.Body, FriendServerClient.IsJoined
            ? InvitationView.DataNotice + " The rest of your progress, and reports on how you play, stay on this computer."
            : "Everything Coach Hop knows about you stays on this computer: your progress, and reports on how you play. "
                + "Only a friends' server that you join sees some of it, and keeps that when you leave.");
        AddSwitches(page.Body);
        var ways = page.Body;
        // The page has room for two buttons of the services. If there are more, they scroll.
        if (actions.Length > 2)
        {
            ways = Ui.ScrollCard(page.Body, 780, 250);
            ways.Get<Layout>()!.Padding = new(0, 14);
        }
        foreach (var action in actions)
            Ui.Button(ways, action.title, Tone.Blue, () => Do(action), 560, 120);
        if (World.Current.Files.Folder is { } folder)
            Ui.Label(page.Body, $"Your data is kept in {Path.GetDirectoryName(folder)}", style: TextStyles.Plain(34, TextStyles.Pale),
                maxWidth: 740);
        if (HadrixCore.Instance is { userId: { Length: > 0 } id })
            AddId(page.Body, id);
        Ui.Button(page.Body, "OK", Tone.Green, page.Close, 560);
        page.Open();
    }

    /// <summary>
    /// Adds a row with the player's id and a button that copies it. Players need the id when they write to the publisher about their data.
    /// </summary>
    static void AddId(SceneObject body, string id)
    {
        var clock = World.Current.Clock;
        var text = $"Player {id}";
        var copiedAt = double.NegativeInfinity;
        var row = Ui.Row(body, 20);
        Ui.Label(row, text, style: TextStyles.Plain(34, TextStyles.Pale)).In(640, 60)
            .BindText(() => clock.RealTime < copiedAt + 1.5 ? "Copied!" : text);
        Ui.Button(row, Icon.Copy, Tone.Blue, () =>
        {
            World.Current.Input.WriteClipboard(id);
            copiedAt = clock.RealTime;
        }, 88);
    }

    static void Do(SettingsAction action)
    {
        switch (action.action.ToUpperInvariant())
        {
            case "URL":
                Links.Open(JSON.FromJson<LinkPayload>(action.payload).url);
                break;
            case "DATA_REQUEST" when HadrixCore.Instance is { } core:
                core.StartRoutine(ShowNotice(core));
                break;
            case "CCPA":
                AskAboutAds(action, Consent.SendCcpaStatus);
                break;
            case "GDPR_AD_CONSENT":
                AskAboutAds(action, Consent.SendGdprAdConsentStatus);
                break;
            default:
                HadrixLog.Log("SETTINGS", $"Unknown action type: {action.action}");
                break;
        }
    }

    static void AskAboutAds(SettingsAction action, Action<bool> answer)
    {
        var law = JSON.FromJson<ComplianceBaseResponse>(action.payload);
        Dialogs.AskAboutPersonalAds(law.title, law.Text, answer, canClose: true);
    }

    /// <summary>Asks the services for their notice about the player's data, and shows it.</summary>
    static IEnumerator<Wait> ShowNotice(HadrixCore core)
    {
        var isOver = false;
        var since = core.World.Clock.RealTime;
        Pin? notice = null;
        core.StartRoutine(new GenericNetworkManager<Pin>().PostWithResponse(Addresses.ApiAddress + "/v3/gdpr/pin",
            core.Filled(new BaseData()).Wrap(), Receive, _ => isOver = true, timeout: 5));
        // A page that says "loading" appears only if the answer takes a while. Otherwise it would just flash up.
        yield return Wait.Until(() => isOver || core.World.Clock.RealTime > since + 0.3);
        if (!isOver)
            Dialogs.ShowLoading();
        yield return Wait.Until(() => isOver);
        if (notice == null)
            Dialogs.ShowError();
        else
            Dialogs.ShowPrivacyNotice(notice.Text, "Go Back");

        void Receive(GenericResponse<Pin> response)
        {
            notice = response.data;
            isOver = true;
        }
    }

    sealed class SettingsResponse
    {
        public SettingsAction[] actions { get; set; } = [];
    }

    sealed class SettingsAction
    {
        public string title { get; set; } = "Unknown Action";
        public string action { get; set; } = "";
        public string payload { get; set; } = "";
    }
}

/// <summary>The web page that a button on the privacy page opens.</summary>
public sealed class LinkPayload
{
    public string url = "";
}

/// <summary>A notice about the player's data, with a link for requesting that data.</summary>
public sealed class Pin : ComplianceBaseResponse
{
    public string data_request_text = "data request", data_request_url = "";

    public override string Text =>
        HyperlinkUtils.ProcessHyperlinks(base.Text, [new(HyperlinkUtils.DATA_REQUEST_MASK, data_request_text, data_request_url)]);
}
