/*
 * Builds the widgets of two alternative pages, one for the menu and one for a level. Each build
 * method fills only its own page and fields, so the other page's fields stay null, and the code
 * that refreshes the widgets has to accept that. Taps flip the stored flags, from which the
 * widgets are then set again.
 */
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;
using CoachHop.Game.Play;

namespace CoachHop.Game.Flow;

/// <summary>How the pages look.</summary>
partial class SettingsPanel
{
    const float PauseSign = 96;

    Switch? sound, vibration, signs;
    Button? pausedSound, pausedVibration;

    /// <summary>Says what the signs on colours are for, until the next tap.</summary>
    SceneObject? signsNotice;

    public static SettingsPanel BuildForMenu() => Ui.Canvas("Settings", Layer.Pages).Add<SettingsPanel>(it => it.BuildSettings());

    /// <param name="canvas">Holds the other pages of a level, which can follow this one.</param>
    public static SettingsPanel BuildForLevel(SceneObject canvas) => canvas.Add<SettingsPanel>(it => it.BuildPause());

    void BuildSettings()
    {
        settingsPanel = Ui.Panel(Owner, "Settings", Tone.Blue);
        var card = Ui.Card(settingsPanel.Body);
        // The switch's new value is ignored, because the handler flips the stored flag. The
        // initial values here are replaced by the stored ones before the page opens.
        sound = Ui.Switch(card, "Sound", Icon.Sound, true, _ => ToggleAudio());
        vibration = Ui.Switch(card, "Vibration", Icon.Vibration, true, _ => ToggleVibration());
        signs = Ui.Switch(card, "Colour signs", Icon.Eye, false, _ => _ColorBindButton());
        Ui.Button(settingsPanel.Body, "Contact us", Tone.Green, ContackButton, 560, icon: Icon.Mail);
        Ui.Label(settingsPanel.Body, $"Version {SupportMail.Version}", style: Letters.Plain(34, Letters.Pale));

        signsNotice = Ui.Tile(Owner, 820, 250).At(0, -620);
        // Centres five seats 140 apart, from -280 to 280. _ColorBindButton takes each image's
        // index below the notice as its colour, so the order must stay.
        for (var i = 0; i < 5; i++)
            Ui.Picture(signsNotice, NoticeSeat(i, true)).At((i - 2) * 140, 40).Owner.LocalScale = new(0.8f);
        Ui.Label(signsNotice, "From the next level on", 42).In(760, 60).At(0, -78);
        // Stays hidden until _ColorBindButton shows it.
        signsNotice.On = false;
    }

    static Picture NoticeSeat(int color, bool withSign) => Seats.Body(SeatShape.Single, 2, Tone.Passengers[color], signs: withSign);

    void BuildPause()
    {
        pausePanel = Ui.Panel(Owner, "Paused", Tone.Blue).Holding(PauseReason.PausePage);
        var row = Ui.Row(Ui.Card(pausePanel.Body), 72);
        pausedSound = Ui.Button(row, Icon.Sound, Tone.Blue, ToggleAudio, 170);
        pausedVibration = Ui.Button(row, Icon.Vibration, Tone.Blue, ToggleVibration, 170);
        Ui.Button(pausePanel.Body, "Continue", Tone.Green, pausePanel.Close, 640, 170, Icon.Play);
        Ui.Button(pausePanel.Body, "Quit", Tone.Red, _PauseQuitButton, 400, 120);
    }
}
