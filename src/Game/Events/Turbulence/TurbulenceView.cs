using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>
/// Shows what has happened in the race of the turbulence event since the player last saw it. <see cref="News"/> already contains the
/// result, and the view doesn't change it.
/// </summary>
abstract class TurbulenceView : Drawable, IWindowOccluder
{
    /// <summary>Height of the panel at the lower edge of the window while the button on it is shown.</summary>
    public const float DockHeight = 310;

    protected static readonly Picture YouTag = new("race/you", new(-80, -100, 80, 10), canvas =>
    {
        var tag = Shape.Box(-62, -84, 124, 58, 29).Union(Shape.Of("M-14 -30H14L0 -8Z").Expanded(3));
        canvas.Shadow(tag, 10, 5, 0.4f);
        canvas.Fill(tag.Expanded(5), SKColors.White);
        canvas.Fill(tag, Tone.Green.Light, Tone.Green.Main);
        using var word = new TextLayout("You", TextStyles.On(Tone.Green, 42));
        canvas.At(-word.BoxSize.Width / 2, -56 - word.BoxSize.Height / 2, () => word.Draw(canvas));
    });

    /// <summary>How fast the waits of this view pass, compared with real time.</summary>
    float haste = 1;

    bool isPlaying;

    public TurbulenceNews News { get; set; } = null!;

    /// <summary>Called when the introduction is over and the view begins to show what has happened in the race.</summary>
    public Action? Started { get; set; }

    /// <summary>Called when the player is thrown out of the race.</summary>
    public Action? Fell { get; set; }

    /// <summary>Called when the view has shown everything that has happened in the race.</summary>
    public Action Finished { get; set; } = null!;

    /// <summary>Whether the view hides everything behind it. It always does, because it fills the window.</summary>
    public bool HidesAllBehind => true;

    public void Show() => StartRoutine(ShowAll());

    protected override void OnCreate() => PlaceRacers();

    protected override void OnFrame()
    {
        if (isPlaying && Ui.IsSkipPressed)
            haste = 4;
    }

    /// <summary>Puts everybody in the race where the player last saw them.</summary>
    protected abstract void PlaceRacers();

    /// <summary>Explains the race to a player who sees this view for the first time.</summary>
    protected virtual IEnumerator<Wait> Introduce()
    {
        yield break;
    }

    /// <summary>Shows what has happened since the player last saw the race.</summary>
    protected abstract IEnumerator<Wait> Play();

    /// <summary>
    /// Waits for some time. The player can shorten this: after a click or Enter, Space or Escape, this and all further waits of the view
    /// take a quarter of their time.
    /// </summary>
    /// <param name="seconds">Seconds to wait if the player doesn't shorten the time.</param>
    /// <param name="show">Called in each frame with the part of the time that has passed, from 0 to 1.</param>
    protected IEnumerator<Wait> PassTime(double seconds, Action<float>? show = null)
    {
        var passed = 0.0;
        while (passed < seconds)
        {
            yield return Wait.Frame;
            passed += World.Clock.RealDelta * haste;
            show?.Invoke((float)Math.Min(1, passed / seconds));
        }
    }

    IEnumerator<Wait> ShowAll()
    {
        isPlaying = true;
        yield return Wait.For(Introduce());
        Started?.Invoke();
        yield return Wait.For(Play());
        Finished();
    }
}
