using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>The pavement, platform or pier along the doors. It lies over a vehicle's wings, and makes way for the expander.</summary>
public sealed class WaitingArea : Drawable
{
    /// <summary>What may be cut off at a side of the window: nobody misses the edge of a shadow.</summary>
    const float Shadow = 10;

    readonly LaidGround[] sides = [new(), new()];
    SeatPanel? panel;
    SKRect laid;
    (SKRect Display, SKRect Window) seen;

    public override void Draw(Painter painter)
    {
        if (panel == null || World.Find<Camera>() is not { } camera)
            return;
        var (display, window) = InPlay(panel);
        if (Street.Outgrown(ref laid, camera) || seen != (display, window))
        {
            seen = (display, window);
            SKRect[] covered = [display, Line(window.Left - Shadow), Line(window.Right + Shadow)];
            for (var door = 0; door < panel.State.DoorCount; door++)
                sides[door].Pieces = Scenery.WaitingArea(panel.Vehicle, door, laid, covered, SeasonAir.Now);

            SKRect Line(float x) => new(x, window.Top, x + 1, window.Bottom);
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

    /// <summary>What the window shows of the ground when the vehicle is in play, and what the display covers of that.</summary>
    (SKRect Display, SKRect Window) InPlay(SeatPanel vehicle)
    {
        // With more room the window shows more, but nothing may jump aside then.
        var view = vehicle.Vehicle.View(expanded: false, vehicle.secondDoor);
        var unit = 2 * view.Size / View.Height * Camera.PictureUnit;
        var (corner, half) = ((UIManager.instance?.stageLevelUI.Corner ?? default) * unit, World.View.Size / 2 * unit);
        var middle = Camera.ToPicture(new Vector2(view.X, view.Z));
        var (right, top) = (middle.X + View.Width / 2 * unit, middle.Y - half.Y);
        return (new(right - corner.X, top, right, top + corner.Y), new(middle.X - half.X, top, middle.X + half.X, middle.Y + half.Y));
    }
}
