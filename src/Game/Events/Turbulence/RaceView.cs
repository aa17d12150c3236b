using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>Shows the field of the turbulence and what has become of it. It knows the end before it begins, and decides nothing.</summary>
abstract class RaceView : Drawable, IVeil
{
    /// <summary>Of the window's lower part, which belongs to the title and the way on.</summary>
    public const float Dock = 310;

    /// <summary>Says which of them is the player.</summary>
    protected static readonly Picture You = new("race/you", new(-80, -100, 80, 10), canvas =>
    {
        var tag = Shape.Box(-62, -84, 124, 58, 29).And(Shape.Of("M-14 -30H14L0 -8Z").Swollen(3));
        canvas.Shadow(tag, 10, 5, 0.4f);
        canvas.Fill(tag.Swollen(5), SKColors.White);
        canvas.Fill(tag, Tone.Green.Light, Tone.Green.Main);
        using var word = new TextLayout("You", Letters.On(Tone.Green, 42));
        canvas.At(-word.Box.Width / 2, -56 - word.Box.Height / 2, () => word.Draw(canvas));
    });

    /// <summary>How much faster everything goes than by itself.</summary>
    float haste = 1;

    bool isPlaying;

    public TurbulenceNews News { get; set; } = null!;

    /// <summary>Told when it begins to show what has happened.</summary>
    public Action? Started { get; set; }

    /// <summary>Told when the player falls.</summary>
    public Action? Fell { get; set; }

    /// <summary>Told when everything has come to rest.</summary>
    public Action Rested { get; set; } = null!;

    /// <summary>It fills the window.</summary>
    public bool HidesAllBehind => true;

    public void Show() => Start(ShowAll());

    protected override void OnCreate() => Begin();

    protected override void OnFrame()
    {
        if (isPlaying && Ui.IsPressedOn)
            haste = 4;
    }

    /// <summary>Puts everybody where the player has last seen them.</summary>
    protected abstract void Begin();

    /// <summary>Explains the view to somebody who sees it for the first time.</summary>
    protected virtual IEnumerator<Wait> Introduce()
    {
        yield break;
    }

    /// <summary>Plays what has happened since then.</summary>
    protected abstract IEnumerator<Wait> Play();

    /// <summary>Lets time pass. A touch hurries it along.</summary>
    /// <param name="seconds">Without haste.</param>
    /// <param name="show">Gets the part that is over, from 0 to 1.</param>
    protected IEnumerator<Wait> Pass(double seconds, Action<float>? show = null)
    {
        for (var passed = 0.0; passed < seconds;)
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
        Rested();
    }
}
