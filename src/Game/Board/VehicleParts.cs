/*
 * Build attaches this drawable only to vehicles for which Bodies gives a height, and Draw then
 * animates the part that Build chose.
 */
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Game.Board;

/// <summary>Draws the moving parts of vehicles: the submarine's propeller and the fire engine's flashing light.</summary>
sealed class VehicleParts : Drawable
{
    bool isPropeller;
    float y;

    public static void Build(SceneObject owner, Vehicle vehicle)
    {
        if (Bodies.MovingPartY(vehicle) is not { } y)
            return;
        // Any other kind with a height gets the beacon, here and in Draw.
        var isPropeller = vehicle.Kind == "submarine";
        owner.Add<VehicleParts>(parts =>
        {
            parts.isPropeller = isPropeller;
            parts.y = y;
            parts.DrawLayer = isPropeller ? -8 : -3;
        });
    }

    public override void Draw(Painter painter)
    {
        // The phase comes from the clock alone, so no progress is stored between frames.
        var time = (float)World.Clock.Time;
        if (isPropeller)
            Bodies.DrawScrew(painter, y, time * 9);
        else
            Bodies.DrawBeacon(painter, y, time * 5);
    }
}
