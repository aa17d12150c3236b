using CoachHop.Engine;

namespace CoachHop.Game.Events;

/// <summary>Shows the field of the turbulence and what has become of it. It knows the end before it begins, and decides nothing.</summary>
abstract class RaceView : Drawn, IVeil
{
    /// <summary>How much faster everything goes than by itself.</summary>
    float haste = 1;

    bool isPlaying;

    public TurbulenceNews News { get; set; } = null!;

    /// <summary>Told when it begins to show what has happened.</summary>
    public Action? Started { get; set; }

    /// <summary>Told when everything has come to rest.</summary>
    public Action Rested { get; set; } = null!;

    /// <summary>It fills the window.</summary>
    public bool HidesAllBehind => true;

    public void Show() => Start(ShowAll());

    protected override void OnCreate() => Begin();

    protected override void OnFrame()
    {
        if (isPlaying && World.Input.WentDown)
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
