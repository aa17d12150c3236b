using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>The pavement, platform or pier along the doors. It lies over a vehicle's wings, and makes way for the expander.</summary>
public sealed class WaitingArea : Drawn
{
    readonly LaidGround[] sides = [new(), new()];
    SeatPanel? panel;
    SKRect laid, covered;

    public override void Draw(Painter painter)
    {
        if (panel == null || World.Find<Camera>() is not { } camera)
            return;
        var display = Display(panel);
        if (Street.Outgrown(ref laid, camera) || covered != display)
        {
            covered = display;
            for (var door = 0; door < panel.State.DoorCount; door++)
                sides[door].Pieces = Scenery.WaitingArea(panel.Vehicle, door, laid, covered, SeasonAir.Now);
        }
        for (var door = 0; door < sides.Length; door++)
            sides[door].Draw(painter, World.Clock.Time, Aside(door));
    }

    internal void Fit(SeatPanel vehicle)
    {
        if (panel != null)
            for (var door = 0; door < sides.Length; door++)
                sides[door].Renew(World.Clock.Time, Aside(door));
        (panel, laid) = (vehicle, default);
    }

    protected override void OnCreate() => DrawLayer = -7;

    float Aside(int door) => door == 0 ? 0 : panel!.Expansion * Seats.Cell;

    /// <summary>What the display covers of the ground when the vehicle is in play.</summary>
    SKRect Display(SeatPanel vehicle)
    {
        var view = vehicle.View;
        var unit = 2 * view.Size / View.Height;
        var corner = (UIManager.instance?.stageLevelUI.Corner ?? default) * unit;
        var (right, top) = (view.X + View.Width / 2 * unit, -view.Z - World.View.Size.Y / 2 * unit);
        const float scale = Camera.PictureUnit;
        return new((right - corner.X) * scale, top * scale, right * scale, (top + corner.Y) * scale);
    }
}
