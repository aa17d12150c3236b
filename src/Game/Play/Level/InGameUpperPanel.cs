using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>The panel above the vehicle, with the time left, the number of the level and the pause button.</summary>
public sealed class InGameUpperPanel : Component
{
    /// <summary>From this number of seconds on, the clock ticks aloud and flashes every second.</summary>
    const int LastSeconds = 10;

    /// <summary>How far up the panel with the clock moves to be out of sight.</summary>
    const float HiddenOffset = 260;

    static readonly SKColor[] colors = [Tone.Green.Main, Tone.Yellow.Main, Tone.Red.Main];

    Label timer = null!, level = null!, word = null!;
    Image fill = null!, alarm = null!;
    UnscaledPicture ice = null!;
    SceneObject clock = null!, clockIcon = null!;
    Group title = null!;
    Plate pill = null!;

    /// <summary>Called when the player presses the pause button.</summary>
    public Action? PauseTapped { get; set; }

    /// <summary>The digits of the clock. When the player gets extra seconds, these fly there.</summary>
    public SceneObject Timer => timer.Owner;

    public static InGameUpperPanel Build(SceneObject canvas) =>
        Ui.Edges(canvas, "Upper panel").Add<InGameUpperPanel>(panel => panel.Build());

    /// <summary>Shows the number of the level. The colours tell how hard the level is.</summary>
    public void Show(int number, LevelDifficulty difficulty)
    {
        level.Text = $"{number}";
        var tone = ToneOf(difficulty);
        pill.Make = (width, height) => WidgetPictures.Pill(width, height, tone);
        timer.Style = timer.Style with { Outline = tone.Deep };
        level.Style = level.Style with { Outline = tone.Deep };
        word.Style = word.Style with { Outline = tone.Deep };
    }

    /// <summary>Returns the colours of the panel in a level of this difficulty.</summary>
    public static Tone ToneOf(LevelDifficulty difficulty) =>
        difficulty is LevelDifficulty.Hard or LevelDifficulty.VeryHard ? Tone.Of(difficulty, Tone.Navy).Shaded : Tone.Navy;

    /// <summary>Shows or hides the number of the level. It's hidden while a page shows the player's coins in the same place.</summary>
    public void ShowTitle(bool isShown)
    {
        World.Tweens.Kill(title);
        title.FadeTo(isShown ? 1 : 0, 0.2).RealTime();
    }

    /// <summary>Moves the panel with the clock: 0 is its usual place, 1 is out of sight above the window.</summary>
    public void Slide(float away) => Owner.Box!.Offset = new(0, HiddenOffset * away);

    /// <summary>Moves the panel out of sight when the level is won.</summary>
    public void Leave() => Owner.Box!.MoveYTo(HiddenOffset, 0.4).Ease(Ease.InBack).Delay(0.35);

    public void SetTimer(int seconds, int total)
    {
        timer.Text = $"{seconds / 60:00}:{seconds % 60:00}";
        SetTimerFill(total == 0 ? 0 : seconds / (float)total);
    }

    /// <summary>
    /// Shows on the clock's bar how much of the time is left, from 0 to 1. As the bar shrinks, it turns from green to yellow and then to
    /// red.
    /// </summary>
    public void SetTimerFill(float part)
    {
        fill.FillAmount = Math.Clamp(part, 0, 1);
        var at = (1 - fill.FillAmount) * (colors.Length - 1);
        var from = Math.Min((int)at, colors.Length - 2);
        fill.Tint = Ink.Mix(colors[from], colors[from + 1], at - from);
    }

    /// <summary>
    /// Animates the clock when a second has passed: the digits pulse, and when little time is left, the clock also ticks and flashes.
    /// </summary>
    public void Tick(int seconds)
    {
        var isLast = seconds <= LastSeconds;
        if (isLast && seconds > 0)
            SoundManager.instance?.ClockTicks(seconds);
        TimerTextScaleAnimation(isLast ? 1.16f : 1.05f);
        if (!isLast && seconds is not (20 or 30))
            return;
        World.Tweens.Kill(alarm);
        alarm.Alpha = 0;
        alarm.FadeTo(1, 0.4).Ease(Ease.OutSine).Loop(2, andBack: true);
        clockIcon.ShakeTurn(isLast ? 16 : 9, 0.6, 8);
    }

    /// <summary>Covers the clock with ice, or removes the ice.</summary>
    public void Freeze(bool isOn)
    {
        World.Tweens.Kill(ice);
        ice.FadeTo(isOn ? 1 : 0, 0.5);
        clock.PunchScale(0.12f, 0.4);
    }

    public void TimerTextScaleAnimation(float to = 1.05f)
    {
        World.Tweens.Kill(Timer);
        Timer.LocalScale = new(1);
        Timer.ScaleTo(to, 0.25).Ease(Ease.OutSine).Loop(2, andBack: true);
    }

    void Build()
    {
        clock = Ui.Element(Owner, "Clock", 330, 100).At(186, -92, 0, 1);
        var plate = Ui.Element(clock, "Pill", 290, 92).At(20, 0);
        pill = plate.Add<Plate>(p => p.Make = (width, height) => WidgetPictures.Pill(width, height));
        alarm = Ui.Picture(plate, WidgetPictures.Pill(290, 92, Tone.Red)).At(0, 0);
        alarm.Alpha = 0;
        Ui.Element(plate, "Groove", 168, 12).At(30, -27).Add<Image>(i => (i.Tint, i.Radius) = (Tone.Navy.Deep, 6));
        fill = Ui.Element(plate, "Time", 168, 12).At(30, -27).Add<Image>(i => i.Radius = 6);
        timer = Ui.Label(plate, "00:00", style: TextStyles.On(Tone.Navy, 58) with { HasTabularDigits = true }).In(200, 66).At(30, 8);
        ice = Ui.UnscaledPicture(plate, Frost.Coat(290, 92)).Get<UnscaledPicture>()!;
        ice.Alpha = 0;
        clockIcon = Ui.Icon(clock, Icon.Clock, 118).At(48, 4, 0).Owner;

        var top = Ui.Element(Owner, "Title", 300, 180).At(0, -90, 0.5f, 1);
        title = top.Add<Group>();
        word = Ui.Label(top, "LEVEL", style: new(42, Tone.Yellow.Light) { Outline = Tone.Navy.Deep }).In(240, 50).At(0, 38);
        level = Ui.Label(top, "", style: TextStyles.On(Tone.Navy, 92)).In(300, 104).At(0, -26);
        Ui.Button(Owner, Icon.Pause, Tone.Blue, () => PauseTapped?.Invoke(), 128).WithKeys(Key.Escape).At(-96, -92, 1, 1);
        NoAdsPage.AddButton(Owner);
    }
}
