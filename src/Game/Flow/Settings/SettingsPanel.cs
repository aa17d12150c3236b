using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Flow;

/// <summary>
/// The player's settings: a page of their own in the menu, and in a level a pause page with the way out. The open page holds the level.
/// </summary>
public sealed partial class SettingsPanel : Component
{
    public static SettingsPanel? instance => World.Current.Instance<SettingsPanel>();

    /// <summary>Only the menu has one.</summary>
    public Page? settingsPanel { get; set; }

    /// <summary>Only a level has one.</summary>
    public Page? pausePanel { get; set; }

    Preferences Stored => World.Preferences;

    /// <summary>Opens the settings of the menu.</summary>
    public void SettingsButton()
    {
        SettingsControl();
        settingsPanel?.Open();
    }

    /// <summary>Pauses a level, unless it is over.</summary>
    public void _PauseButton()
    {
        if (pausePanel == null || UIManager.instance is not { IsOver: false })
            return;
        SettingsControl();
        pausePanel.Open();
    }

    /// <summary>Closes the open page, and the level goes on. The end of a level does this, too.</summary>
    public void ExitSettings()
    {
        settingsPanel?.Close();
        pausePanel?.Close();
    }

    /// <summary>
    /// Leaves the level. Before the first move nothing is lost, not even the life; afterwards the player is asked first.
    /// </summary>
    public void _PauseQuitButton()
    {
        if (pausePanel is not { IsOpen: true } || UIManager.instance is not { } level)
            return;
        if (level.oyunBasladi)
            level.OpenSettingsBack();
        else
        {
            NoADSControl.instance?.heartControl.GiveHeartBack();
            level.ManuelMainSceneLoad();
        }
        pausePanel.Close();
    }

    public void ToggleAudio() => Flip("Sound", true);
    public void ToggleVibration() => Flip("Vibration", true);

    /// <summary>Gives every colour a sign as well, from the next level on.</summary>
    public void _ColorBindButton()
    {
        Flip("BlindMode", false);
        foreach (var (i, seat) in signsNotice!.AllBelow<Image>().Index())
            seat.Picture = NoticeSeat(i, signs!.Value);
        signsNotice.SiblingIndex = int.MaxValue;
        signsNotice.On = true;
        signsNotice.PunchScale(0.08f, 0.35).RealTime();
    }

    public void ContackButton() => World.OpenLink?.Invoke(SupportMail.Link());

    protected override void OnFrame()
    {
        if (World.Input.WentDown)
            signsNotice?.On = false;
    }

    void Flip(string key, bool usual)
    {
        Stored.SetFlag(key, !Stored.GetFlag(key, usual));
        SoundManager.instance?.ApplySettings();
        SettingsControl();
    }

    /// <summary>Shows what is stored.</summary>
    void SettingsControl()
    {
        var (isLoud, vibrates) = (Stored.GetFlag("Sound", true), Stored.GetFlag("Vibration", true));
        sound?.Value = isLoud;
        vibration?.Value = vibrates;
        signs?.Value = Stored.GetFlag("BlindMode");
        Show(pausedSound, isLoud, Icon.Sound, Icon.SoundOff);
        Show(pausedVibration, vibrates, Icon.Vibration, Icon.VibrationOff);
    }

    static void Show(Button? button, bool isOn, Icon on, Icon off)
    {
        if (button == null)
            return;
        var look = button.Get<ButtonLook>()!;
        look.Tone = isOn ? Tone.Blue : Tone.Grey;
        look.Icon!.Picture = Icons.Of(isOn ? on : off, PauseSign);
    }
}
