using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>Comes up before a vehicle that drives into a tunnel or a cloud, and goes again.</summary>
public sealed class Fog : Drawable
{
    const double Rise = 0.7, Stay = 2.2;

    /// <summary>Before the next vehicle of a row is there.</summary>
    const double ShortStay = 0.5;

    Picture picture = null!;
    double stay;

    /// <summary>Where there is no fog, nothing happens.</summary>
    public static void Take(SeatPanel vehicle)
    {
        if (Scenery.FogOf(vehicle.Vehicle) is { } color)
            new SceneObject("Fog").Add<Fog>(fog =>
            {
                fog.picture = Scenery.Fog(color);
                fog.stay = Manager.instance is { WaitingVehicles.Count: > 0 } ? ShortStay : Stay;
            });
    }

    public override void Draw(Painter painter)
    {
        if (World.Find<Camera>() is not { } camera)
            return;
        var seen = camera.Seen;
        painter.Draw(picture, seen with { Bottom = seen.Top + seen.Height * 0.45f });
    }

    protected override void OnCreate()
    {
        (DrawLayer, Alpha) = (6, 0);
        new Sequence(Owner).Append(this.FadeTo(1, Rise)).Wait(stay).Append(this.FadeTo(0, Rise)).Call(Owner.Destroy);
    }
}
