using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Board;

/// <summary>Draws the vehicle with its floor, the expander's side and the doors.</summary>
public sealed class VehicleLook : Drawn
{
    readonly (Picture? Picture, float Opening)[] doors = new (Picture?, float)[2];
    Picture hull = null!, slide = null!;
    Image ground = null!;

    public SeatPanel Panel { get; internal set; } = null!;

    /// <summary>The colour it is painted in, unless it has its kind's own.</summary>
    public Tone? Paint
    {
        get;
        set
        {
            field = value;
            if (IsCreated)
                Choose(value);
        }
    }

    public override void Draw(Painter painter)
    {
        painter.Draw(hull);
        if (Panel.Expansion > 0)
            DrawSlide(painter);
        for (var door = 0; door < doors.Length; door++)
            if (Panel.OpeningOf(door) is { } opening)
                painter.Draw(DoorOf(door, opening), door == 0 ? 0 : -Panel.Expansion * Seats.Cell);
    }

    protected override void OnCreate()
    {
        DrawLayer = -4;
        // Wings and shadow pass below the place where people wait.
        ground = Owner.Add<Image>(image => image.DrawLayer = -8);
        Choose(Paint);
        VehicleParts.Build(Owner, Panel.Vehicle);
    }

    /// <summary>It comes out of the wall: what has still to come is inside and can't be seen.</summary>
    void DrawSlide(Painter painter)
    {
        var seen = slide.Bounds;
        if (Panel.Expansion < 1)
            seen.Right -= BodyPlan.Seam;
        painter.Canvas.Save();
        painter.Canvas.ClipRect(seen, SKClipOperation.Intersect, true);
        painter.Draw(slide, (1 - Panel.Expansion) * Seats.Cell);
        painter.Canvas.Restore();
    }

    void Choose(Tone? paint)
    {
        ground.Picture = Bodies.Below(Panel.Vehicle, paint);
        hull = Bodies.Hull(Panel.Vehicle, paint);
        slide = Bodies.Slide(Panel.Vehicle, paint);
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
