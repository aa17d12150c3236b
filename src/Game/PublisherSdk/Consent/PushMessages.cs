using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Asks whether the publisher may send push messages, and reports when the player opens the game through one. As nobody sends push messages
/// for this game, the settings that ship with it postpone the question forever.
/// </summary>
public static class PushMessages
{
    const string AnsweredKey = "push_answered", Tag = "SendPushNotificationOpenEvent";

    /// <summary>Raised when the player has opened the game through a push message.</summary>
    public static event Action? OnNotificationOpened
    {
        add => Listeners.Opened += value;
        remove => Listeners.Opened -= value;
    }

    static Subscribers Listeners => World.Current.Shared<Subscribers>();

    /// <summary>
    /// Whether it's time to ask about push messages: the player hasn't answered yet, and first opened the game long enough ago.
    /// </summary>
    public static bool IsTimeToAsk => !World.Current.Preferences.GetFlag(AnsweredKey) && HadrixCore.Instance is { } core
        && core.installTime + RemoteConfig.GetInstance().GetInt("push_delay_hour", 24) * 3_600_000L < Utils.Timestamp();

    /// <summary>Opens the page that asks whether the publisher may send push messages.</summary>
    public static Page AskPushPermission()
    {
        var page = HadrixPopupManager.Make("News for you?", Tone.Purple, canClose: true);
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
            World.Current.Preferences.SetFlag(AnsweredKey, true);
            Hadrix.Event("push_notification_permission", -1, Params.New().Set("status", isAllowed ? "granted" : "denied"));
            if (isAllowed && HadrixCore.Instance is { } core)
                core.StartRoutine(SendDeviceToken(core, Attribution.Id));
        }
    }

    /// <summary>Reports that the player has opened the game through a push message.</summary>
    /// <param name="combinedIds">
    /// Four values, separated by ";": the ids of the notification, of its text and of the job that sent it, and the time for which it was
    /// planned.
    /// </param>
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

    /// <summary>Registers this installation at the services, so that they can send push messages to it.</summary>
    static IEnumerator<Wait> SendDeviceToken(HadrixCore core, string token)
    {
        yield return Wait.Until(() => core.sdkIsReady);
        var request = new DeviceTokenRequest { device_token = token };
        yield return Wait.For(new GenericNetworkManager<object>().PostWithResponse(
            HadrixThirdPartyIds.Current.NotificationAddress + "/api/v1/register", core.Filled(request).Wrap(),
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
