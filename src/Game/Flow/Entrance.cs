using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Animates the beginning of a scene. The first touch ends the animation, so that nobody has to wait.</summary>
abstract class Entrance : Component
{
    /// <summary>
    /// Seconds by which an entrance is delayed after a change of scene. At first, the old scene still covers most of the window.
    /// </summary>
    const float CoveredSeconds = 0.3f;

    protected abstract float Duration { get; }

    /// <summary>Seconds since the animation began. Negative while the old scene still covers most of the window.</summary>
    protected float Time { get; private set; }

    protected abstract void Show();

    protected override void OnCreate()
    {
        if (World.Find<SceneWipe>() is { IsRunning: true })
            Time = -CoveredSeconds;
        Show();
    }

    protected override void OnFrame()
    {
        if (World.Find<SceneWipe>() is { HidesAllBehind: true })
            return;
        Time += World.Clock.Delta;
        if (World.Input.PointerWentDown)
            Time = Duration;
        Show();
        if (Time >= Duration)
            Owner.Destroy();
    }
}
