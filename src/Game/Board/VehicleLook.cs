using CoachHop.Engine;
using CoachHop.Game.Art;

namespace CoachHop.Game.Board;

/// <summary>Draws the vehicle with its floor, the expander's side and the doors.</summary>
public sealed class VehicleLook : Drawn
{
    readonly (Picture? Picture, float Opening)[] doors = new (Picture?, float)[2];
    Picture below = null!, hull = null!, slide = null!;

    public SeatPanel Panel { get; internal set; } = null!;

    /// <summary>The colour it is painted in, unless it has its kind's own.</summary>
    public Tone? Paint { get; set => Choose(field = value); }

    public override void Draw(Painter painter)
    {
        painter.Draw(below);
        painter.Draw(hull);
        if (Panel.Expansion > 0)
            painter.Draw(slide, (1 - Panel.Expansion) * Seats.Cell);
        for (var door = 0; door < Panel.State.DoorCount; door++)
            painter.Draw(DoorOf(door), door == 0 ? 0 : -Panel.Expansion * Seats.Cell);
    }

    protected override void OnCreate()
    {
        DrawLayer = -4;
        Choose(Paint);
    }

    void Choose(Tone? paint)
    {
        below = Bodies.Below(Panel.Vehicle, paint);
        hull = Bodies.Hull(Panel.Vehicle, paint);
        slide = Bodies.Slide(Panel.Vehicle, paint);
        Array.Clear(doors);
    }

    Picture DoorOf(int door)
    {
        ref var known = ref doors[door];
        if (known.Picture == null || known.Opening != Panel.DoorOpening)
            known = (Bodies.Door(Panel.Vehicle, door, Panel.DoorOpening, Paint), Panel.DoorOpening);
        return known.Picture!;
    }
}
