using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Animates the beginning of a scene. The first touch ends the animation, so that nobody has to wait.</summary>
abstract class Entrance : Component
{
    /// <summary>
    /// Seconds by which an entrance is delayed after a change of scene. At first, the old scene still covers most of the window.
    /// </summary>
    const float Covered = 0.3f;

    protected abstract float Length { get; }

    /// <summary>Seconds since the animation began. Negative while the old scene still covers most of the window.</summary>
    protected float Time { get; private set; }

    protected abstract void Show();

    protected override void OnCreate()
    {
        if (World.Find<SceneWipe>() is { IsRunning: true })
            Time = -Covered;
        Show();
    }

    protected override void OnFrame()
    {
        if (World.Find<SceneWipe>() is { HidesAllBehind: true })
            return;
        Time += World.Clock.Delta;
        if (World.Input.WentDown)
            Time = Length;
        Show();
        if (Time >= Length)
            Owner.Destroy();
    }
}
