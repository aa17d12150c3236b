using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Messages that the publisher sends to players who want them. Nobody can send one to a computer at home, so nobody is asked there: the
/// settings put the question off for ever.
/// </summary>
public static class PushMessages
{
    const string Answered = "push_answered", Tag = "SendPushNotificationOpenEvent";

    /// <summary>The player has come by a message.</summary>
    public static event Action? OnNotificationOpened
    {
        add => Listeners.Opened += value;
        remove => Listeners.Opened -= value;
    }

    static Subscribers Listeners => World.Current.Shared<Subscribers>();

    /// <summary>Whether the player has known the game for long enough to be asked, once.</summary>
    public static bool IsTimeToAsk => !World.Current.Preferences.GetFlag(Answered) && HadrixCore.Instance is { } core
        && core.installTime + RemoteConfig.GetInstance().GetInt("push_delay_hour", 24) * 3_600_000L < Utils.Timestamp();

    /// <summary>Asks whether messages may come.</summary>
    public static Page AskPushPermission()
    {
        var page = HadrixPopupManager.Make("News for you?", Tone.Purple, closes: true);
        Ui.Token(page.Body, Icon.Mail, Tone.Purple, 180);
        Dialogs.AddText(page.Body, "May we tell you when a new event begins?");
        var row = Ui.Row(page.Body, 24);
        Ui.Button(row, "No", Tone.Blue, () => Answer(isAllowed: false), 368);
        Ui.Button(row, "Yes", Tone.Green, () => Answer(isAllowed: true), 368);
        page.Open();
        return page;

        void Answer(bool isAllowed)
        {
            page.Close();
            World.Current.Preferences.SetFlag(Answered, true);
            Hadrix.Event("push_notification_permission", -1, Params.New().Set("status", isAllowed ? "granted" : "denied"));
            if (isAllowed && HadrixCore.Instance is { } core)
                core.Start(SendDeviceToken(core, Attribution.Id));
        }
    }

    /// <summary>The player has come by a message, whose ids are these four: its own, its text's, its job's and its time.</summary>
    public static void SendPushNotificationOpenEvent(string combinedIds)
    {
        Listeners.Opened?.Invoke();
        if (combinedIds.Split(';') is not [var notification, var message, var job, var time, ..])
        {
            HadrixLog.Log(Tag, "Invalid combinedIds format");
            return;
        }
        Hadrix.Event("hadrix_push_notification_open", -1, Params.New().Set("notification_id", notification).Set("message_id", message)
            .Set("job_id", job).Set("scheduled_at", time));
    }

    /// <summary>Tells the services where messages reach this player.</summary>
    static IEnumerator<Wait> SendDeviceToken(HadrixCore core, string token)
    {
        yield return Wait.Until(() => core.sdkIsReady);
        yield return Wait.For(new GenericNetworkManager<object>().PostWithResponse(
            HadrixThirdPartyIds.Current.NotificationAddress + "/api/v1/register", core.Filled(new DeviceTokenRequest { device_token = token }).Wrap(),
            _ => Hadrix.Event("hadrix_send_device_token", -1, Params.New().Set("device_token", token)),
            error => HadrixLog.Log(Tag, error)));
    }

    sealed class DeviceTokenRequest : BaseData
    {
        public string device_token = "";
    }

    sealed class Subscribers
    {
        public Action? Opened;
    }
}
