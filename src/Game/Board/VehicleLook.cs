using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Board;

/// <summary>Draws the vehicle with its floor, its extra column and its doors.</summary>
public sealed class VehicleLook : Drawable
{
    /// <summary>
    /// Objects nearer to the player are drawn over others. An inner wall counts as this much nearer than it is. Otherwise, a seat that
    /// extends past the end of the wall would be drawn over it. Passengers who walk around the wall are still drawn over it.
    /// </summary>
    const float WallDepthBias = Vehicle.Pitch / 2 + 0.01f;

    readonly (Picture? Picture, float Opening)[] doors = new (Picture?, float)[2];
    Picture hull = null!, slide = null!, sill = null!;
    Image underlay = null!;

    public SeatPanel Panel { get; internal set; } = null!;

    /// <summary>The colour in which the vehicle is painted, or null for the usual one of its kind.</summary>
    public Tone? Paint
    {
        get;
        set
        {
            field = value;
            if (IsCreated)
                ChoosePictures(value);
        }
    }

    public override void Draw(Painter painter)
    {
        painter.Draw(hull);
        DrawSlide(painter);
        for (var door = 0; door < doors.Length; door++)
            if (Panel.OpeningOf(door) is { } opening)
                painter.Draw(DoorOf(door, opening), door == 0 ? 0 : -Panel.Expansion * Seats.CellSize);
    }

    protected override void OnCreate()
    {
        DrawLayer = -4;
        // The vehicle's wings and shadow are drawn below the area where people wait.
        underlay = Owner.Add<Image>(image => image.DrawLayer = -8);
        ChoosePictures(Paint);
        VehicleParts.Build(Owner, Panel.Vehicle);
        foreach (var (wall, x, y) in Bodies.Partitions(Panel.Vehicle))
            new SceneObject("Partition", Owner) { LocalPosition = new(x / Camera.PictureUnit, 0, -y / Camera.PictureUnit) }
                .Add<Image>(image => (image.Picture, image.DepthBias) = (wall, WallDepthBias));
    }

    /// <summary>
    /// Draws the extra column, which slides out from under the vehicle's wall. The part that is still inside isn't visible.
    /// </summary>
    void DrawSlide(Painter painter)
    {
        // Both pictures are also drawn while the extra column is shut, but fully transparent. This way, their bitmaps are prepared in
        // advance.
        var seen = Math.Min(1, Panel.Expansion * 10);
        var isMoving = Panel.Expansion is > 0 and < 1;
        if (isMoving)
        {
            painter.Canvas.Save();
            painter.Canvas.ClipRect(slide.Bounds, SKClipOperation.Intersect, true);
        }
        painter.Draw(slide, (1 - Panel.Expansion) * Seats.CellSize, alpha: seen);
        if (isMoving)
            painter.Canvas.Restore();
        painter.Draw(sill, alpha: seen);
    }

    void ChoosePictures(Tone? paint)
    {
        underlay.Picture = Bodies.Underlay(Panel.Vehicle, paint);
        hull = Bodies.Hull(Panel.Vehicle, paint);
        slide = Bodies.SlideOut(Panel.Vehicle, paint);
        sill = Bodies.Sill(Panel.Vehicle, paint);
        Array.Clear(doors);
    }

    Picture DoorOf(int door, float opening)
    {
        ref var known = ref doors[door];
        if (known.Picture == null || known.Opening != opening)
            known = (Bodies.Door(Panel.Vehicle, door, opening, Paint), opening);
        return known.Picture!;
    }
}
