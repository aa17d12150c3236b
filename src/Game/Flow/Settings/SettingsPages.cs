using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>
/// The pages with the player's settings: a settings page in the menu, and a pause page in a level, where the player can also quit.
/// </summary>
static class SettingsPages
{
    public static void Open()
    {
        var page = Ui.Page("Settings", banner: Tone.Blue);
        var card = Ui.Card(page.Body);
        Ui.Switch(card, "Sound", Icon.Sound, SoundManager.IsSoundOn, isOn => SoundManager.IsSoundOn = isOn);
        Ui.Switch(card, "Vibration", Icon.Vibration, SoundManager.IsVibrationOn, isOn => SoundManager.IsVibrationOn = isOn);
        Ui.Switch(card, "Colour symbols", Icon.Eye, StoredPreferencesManager.HasSymbols, isOn =>
        {
            StoredPreferencesManager.HasSymbols = isOn;
            PreviewSymbols(page.Owner, isOn);
        });
        var ways = Ui.Row(page.Body, 20);
        if (HelpDesk.IsAvailable && RemoteConfig.GetInstance().GetBool("HelpDesk_Active", false))
            Ui.Button(ways, "Help", Tone.Blue, Hadrix.ShowFAQ, 380, icon: Icon.Question);
        Ui.Button(ways, "Privacy", Tone.Blue, Hadrix.ShowSettingsView, 380, icon: Icon.Person);
        Ui.Button(page.Body, "Contact us", Tone.Blue, () => Links.Open(SupportMail.Link()), 560, icon: Icon.Mail);
        // The only purchases that can be restored are those that remove ads forever.
        if (VeskoPurchasing.Instance is { } shop && (NoAds.IsForSale || shop.HasReceipts))
            Ui.Button(page.Body, "Restore purchases", Tone.Blue, shop._RestorePurchase, 560, 112);
        Ui.Label(page.Body, $"Version {SupportMail.Version}", style: TextStyles.Plain(34, TextStyles.Pale));
        page.Open();
    }

    /// <summary>Pauses a level, unless it is over.</summary>
    public static void Pause(UIManager level)
    {
        if (level.IsOver)
            return;
        var page = Ui.Page("Paused", banner: Tone.Blue).PauseLevel(PauseReason.PausePage);
        var row = Ui.Row(Ui.Card(page.Body), 72);
        AddButton("Sound", Icon.Sound, Icon.SoundOff, () => SoundManager.IsSoundOn, isOn => SoundManager.IsSoundOn = isOn);
        AddButton("Vibration", Icon.Vibration, Icon.VibrationOff,
            () => SoundManager.IsVibrationOn, isOn => SoundManager.IsVibrationOn = isOn);
        Ui.Button(page.Body, "Continue", Tone.Green, page.Close, 640, 170, Icon.Play);
        Ui.Button(page.Body, "Quit", Tone.Red, () =>
        {
            page.Close();
            Leave(level);
        }, 400, 120);
        page.Open();

        void AddButton(string name, Icon on, Icon off, Func<bool> isOn, Action<bool> set)
        {
            Ui.Button(row, on, Tone.Blue, () => set(false), 170).ShowWhile(isOn).Owner.Name = name;
            Ui.Button(row, off, Tone.Grey, () => set(true), 170).ShowWhile(() => !isOn()).Owner.Name = name;
        }
    }

    /// <summary>
    /// Leaves the level. Before the first move this costs nothing, not even the life. Afterwards the player is asked first.
    /// </summary>
    static void Leave(UIManager level)
    {
        if (level.oyunBasladi)
        {
            level.OpenSettingsBack();
            return;
        }
        Attempt.GiveBack();
        level.ManuelMainSceneLoad();
    }

    /// <summary>Shows what seats look like with or without colour symbols, until the next touch.</summary>
    static void PreviewSymbols(SceneObject page, bool isOn)
    {
        var notice = Ui.Tile(page, 820, 250).At(0, -620).AutoDismiss();
        foreach (var (i, tone) in Tone.Passengers.Index())
            Ui.Picture(notice, Seats.Body(SeatShape.Single, 2, tone, hasSymbol: isOn)).At((i - 3) * 108, 40).Owner.LocalScale = new(0.7f);
        Ui.Label(notice, "From the next level on", 42).In(760, 60).At(0, -78);
        notice.PunchScale(0.08f, 0.35).RealTime();
    }
}
