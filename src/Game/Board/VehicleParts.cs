using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Board;

/// <summary>Draws the moving parts of vehicles: the submarine's propeller and the fire engine's flashing light.</summary>
sealed class VehicleParts : Drawable
{
    bool isScrew;
    float y;

    public static void Build(SceneObject owner, Vehicle vehicle)
    {
        if (Bodies.MovingPart(vehicle) is not { } y)
            return;
        var isScrew = vehicle.Kind == "submarine";
        owner.Add<VehicleParts>(parts => (parts.isScrew, parts.y, parts.DrawLayer) = (isScrew, y, isScrew ? -8 : -3));
    }

    public override void Draw(Painter painter)
    {
        var time = (float)World.Clock.Time;
        if (isScrew)
            Bodies.DrawScrew(painter, y, time * 9);
        else
            Bodies.DrawBeacon(painter, y, time * 5);
    }
}
