using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>Fog that covers the upper part of the window for a while, when a vehicle drives off into a tunnel or a cloud.</summary>
public sealed class Fog : Drawable
{
    const double FadeSeconds = 0.7, StaySeconds = 2.2;

    /// <summary>Seconds for which the fog stays if another vehicle follows. The fog has cleared when that vehicle arrives.</summary>
    const double ShortStaySeconds = 0.5;

    Picture picture = null!;
    double stay;

    /// <summary>Shows the fog into which a vehicle drives off. Most vehicles have none, and then this does nothing.</summary>
    public static void ShowFor(SeatPanel vehicle)
    {
        if (Scenery.FogOf(vehicle.Vehicle) is { } color)
            new SceneObject("Fog").Add<Fog>(fog =>
            {
                fog.picture = Scenery.Fog(color);
                fog.stay = Manager.instance is { WaitingVehicles.Count: > 0 } ? ShortStaySeconds : StaySeconds;
            });
    }

    public override void Draw(Painter painter)
    {
        if (World.Find<Camera>() is not { } camera)
            return;
        var visibleArea = camera.VisibleArea;
        painter.Draw(picture, visibleArea with { Bottom = visibleArea.Top + visibleArea.Height * 0.45f });
    }

    protected override void OnCreate()
    {
        DrawLayer = 6;
        Alpha = 0;
        new Sequence(Owner).Append(this.FadeTo(1, FadeSeconds)).Wait(stay).Append(this.FadeTo(0, FadeSeconds)).Call(Owner.Destroy);
    }
}
