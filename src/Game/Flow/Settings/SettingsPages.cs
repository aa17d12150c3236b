using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>The player's settings: a page of their own in the menu, and in a level a pause page with the way out.</summary>
static class SettingsPages
{
    static Preferences Stored => World.Current.Preferences;

    public static void Open()
    {
        var page = Ui.Page("Settings", banner: Tone.Blue);
        var card = Ui.Card(page.Body);
        AddSwitch("Sound", Icon.Sound, "Sound", usual: true);
        AddSwitch("Vibration", Icon.Vibration, "Vibration", usual: true);
        AddSwitch("Colour signs", Icon.Eye, StoredPreferencesManager.COLOUR_SIGNS, usual: false).Changed += isOn => TellOfSigns(page.Owner, isOn);
        var ways = Ui.Row(page.Body, 24);
        if (HelpDesk.IsOpen && RemoteConfig.GetInstance().GetBool("HelpDesk_Active", false))
            Ui.Button(ways, "Help", Tone.Blue, Hadrix.ShowFAQ, 368, icon: Icon.Question);
        Ui.Button(ways, "Privacy", Tone.Blue, Hadrix.ShowSettingsView, 368, icon: Icon.Person);
        Ui.Button(page.Body, "Contact us", Tone.Blue, () => Links.Open(SupportMail.Link()), 560, icon: Icon.Mail);
        // Only the end of ads is bought for good.
        if (VeskoPurchasing.Instance is { } shop && (NoAds.IsSold || shop.HasReceipts))
            Ui.Button(page.Body, "Restore purchases", Tone.Blue, shop._RestorePurchase, 560, 112);
        Ui.Label(page.Body, $"Version {SupportMail.Version}", style: Letters.Plain(34, Letters.Pale));
        page.Open();

        Switch AddSwitch(string name, Icon icon, string key, bool usual) =>
            Ui.Switch(card, name, icon, Stored.GetFlag(key, usual), isOn => Set(key, isOn));
    }

    /// <summary>Pauses a level, unless it is over.</summary>
    public static void Pause(UIManager level)
    {
        if (level.IsOver)
            return;
        var page = Ui.Page("Paused", banner: Tone.Blue).Holding(PauseReason.PausePage);
        var row = Ui.Row(Ui.Card(page.Body), 72);
        AddButton("Sound", Icon.Sound, Icon.SoundOff);
        AddButton("Vibration", Icon.Vibration, Icon.VibrationOff);
        Ui.Button(page.Body, "Continue", Tone.Green, page.Close, 640, 170, Icon.Play);
        Ui.Button(page.Body, "Quit", Tone.Red, () =>
        {
            page.Close();
            Leave(level);
        }, 400, 120);
        page.Open();

        void AddButton(string key, Icon on, Icon off)
        {
            Ui.Button(row, on, Tone.Blue, () => Set(key, false), 170).While(() => Stored.GetFlag(key, true)).Owner.Name = key;
            Ui.Button(row, off, Tone.Grey, () => Set(key, true), 170).While(() => !Stored.GetFlag(key, true)).Owner.Name = key;
        }
    }

    /// <summary>Before the first move nothing is lost, not even the life; afterwards the player is asked first.</summary>
    static void Leave(UIManager level)
    {
        if (level.oyunBasladi)
        {
            level.OpenSettingsBack();
            return;
        }
        NoADSControl.instance?.heartControl.GiveHeartBack();
        level.ManuelMainSceneLoad();
    }

    static void Set(string key, bool isOn)
    {
        Stored.SetFlag(key, isOn);
        SoundManager.instance?.ApplySettings();
    }

    /// <summary>Shows what the signs on colours are for, until the next touch.</summary>
    static void TellOfSigns(SceneObject page, bool isOn)
    {
        var notice = Ui.Tile(page, 820, 250).At(0, -620).Passing();
        foreach (var (i, tone) in Tone.Passengers.Index())
            Ui.Picture(notice, Seats.Body(SeatShape.Single, 2, tone, signs: isOn)).At((i - 3) * 108, 40).Owner.LocalScale = new(0.7f);
        Ui.Label(notice, "From the next level on", 42).In(760, 60).At(0, -78);
        notice.PunchScale(0.08f, 0.35).RealTime();
    }
}
