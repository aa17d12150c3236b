using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>The next vehicle: it arrives when the menu opens, and then keeps trembling or swaying at its stop.</summary>
public sealed class WaitingCoach : Drawable
{
    const float ArrivalSeconds = 1.25f;

    double since;

    public Coach Coach { get; set; } = null!;

    /// <summary>Whether the lights of the vehicle are on, because it is dark.</summary>
    public bool HasLights { get; set; }

    public override void Draw(Painter painter)
    {
        var time = (float)(World.Clock.RealTime - since);
        var x = -(World.View.Size.X / 2 + 600) * (1 - Ease.OutCubic(Math.Min(1, time / ArrivalSeconds)));
        Coach.DrawAtStop(painter, x, time, ArrivalSeconds, hasLights: HasLights);
    }

    // After the loading screen, and in a rebuilt menu, the vehicle has arrived already.
    protected override void OnCreate()
    {
        var hasArrived = SceneWipe.IsSceneRebuilt || LoadingControl.instance is { IsActiveInTree: true };
        since = World.Clock.RealTime - (hasArrived ? ArrivalSeconds : 0);
    }
}
