using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>
/// Draws the pavement, platform or pier on which passengers wait beside the vehicle's doors. It covers the vehicle's wings, and moves aside
/// when the extra column opens.
/// </summary>
public sealed class WaitingArea : Drawable
{
    /// <summary>
    /// How far an object on the pavement may extend beyond the side of the window, in picture units. Only the edge of the object's shadow
    /// is cut off then.
    /// </summary>
    const float MaxOverhang = 10;

    readonly LaidGround[] sides = [new(), new()];
    SeatPanel? panel;
    SKRect laidArea;
    (SKRect Display, SKRect Window) laidFor;

    public override void Draw(Painter painter)
    {
        if (panel == null || World.Find<Camera>() is not { } camera)
            return;
        var (display, window) = MeasureAreas(panel);
        var isExtended = Street.ExtendToView(ref laidArea, camera);
        if (isExtended || laidFor != (display, window))
        {
            laidFor = (display, window);
            SKRect[] covered = [display, Line(window.Left - MaxOverhang), Line(window.Right + MaxOverhang)];
            for (var door = 0; door < panel.State.DoorCount; door++)
                sides[door].Pieces = Scenery.WaitingArea(panel.Vehicle, door, laidArea, covered, SeasonWeather.CurrentSeason);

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
        panel = vehicle;
        laidArea = default;
    }

    protected override void OnCreate() => DrawLayer = -7;

    float Aside(int door) => door == 0 ? 0 : panel!.Expansion * Seats.CellSize;

    /// <summary>
    /// `Display`: The part of the ground that buttons and vehicle markers cover. `Window`: The part of the ground that the window shows
    /// while the vehicle is in play.
    /// </summary>
    (SKRect Display, SKRect Window) MeasureAreas(SeatPanel vehicle)
    {
        // Both are computed for a closed extra column. When that opens, the window shows more, but nothing on the pavement may jump to
        // another position.
        var view = vehicle.Vehicle.View(expanded: false, vehicle.secondDoor);
        var unit = 2 * view.Size / View.Height * Camera.PictureUnit;
        var corner = (UIManager.instance?.stageLevelUI.CornerSize ?? default) * unit;
        var half = World.View.Size / 2 * unit;
        var middle = Camera.ToPicture(new Vector2(view.X, view.Z));
        var right = middle.X + View.Width / 2 * unit;
        var top = middle.Y - half.Y;
        var display = new SKRect(right - corner.X, top, right, top + corner.Y);
        var window = new SKRect(middle.X - half.X, top, middle.X + half.X, middle.Y + half.Y);
        return (display, window);
    }
}
