using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>How a scene begins. The first touch ends it, so that nobody has to wait.</summary>
abstract class Entrance : Component
{
    /// <summary>While the last scene still covers most of the window, nothing would be seen.</summary>
    const float Covered = 0.3f;

    protected abstract float Length { get; }

    /// <summary>Seconds since there is something to see.</summary>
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
