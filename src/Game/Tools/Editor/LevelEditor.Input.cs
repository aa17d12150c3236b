using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Tools;

// What the mouse and the keys do.
partial class LevelEditor
{
    /// <summary>The shape, colour and direction of the next seat that the designer adds.</summary>
    readonly SeatData brush = new();
    int tileColor;

    /// <summary>The index of the door whose line the finger is dragging, or -1.</summary>
    int draggedLine = -1;

    /// <summary>
    /// `heldFrom`: Point of the floor where the finger first touched that line. `heldLast`: Point where the finger was in the last frame.
    /// </summary>
    Vector2 heldFrom, heldLast;

    Image hover = null!;

    protected override void UseMouseAndKeys(bool hasKeys)
    {
        var input = World.Input;
        if (input.PointerWentDown && !World.Touch.IsTaken)
            Press(Pointed);
        else
            DragLine();
        if (input.Wheel != 0)
            ScrollPointedLine(-input.Wheel);
        ShowLanding(hasKeys);
        if (cell < 0)
            return;
        if (input.RightButtonWentDown && level.SeatOn(cell) is { staticSeat: false } seat && !Blueprint.IsPersonal(seat))
            Paint((seat.colorNumber + 1) % Tone.Passengers.Count);
        if (hasKeys && !input.IsKeyHeld(Key.Control))
            PressKeys(input);
    }

    void ScrollPointedLine(float by)
    {
        var pointed = lines.At(Pointed).Door;
        if (pointed >= 0)
            lines.Scroll(pointed, by);
    }

    void Press(Vector2 point)
    {
        if (lines.At(point) is { Door: >= 0 } line)
        {
            draggedLine = line.Door;
            heldFrom = point;
            heldLast = point;
            return;
        }
        var pressed = level.Vehicle.CellAt(point);
        if (pressed >= 0 && (level.ClosedCells >> pressed & 1) != 0)
            return;
        var togglesSingle = World.Input.IsKeyHeld(Key.Control);
        var togglesDouble = World.Input.IsKeyHeld(Key.Shift);
        var paints = World.Input.IsKeyHeld(Key.V);
        var onlyChooses = !togglesSingle && !togglesDouble && !paints;
        if (pressed < 0 || onlyChooses)
        {
            Choose(pressed == cell ? -1 : pressed);
            return;
        }
        if (paints && level.SeatOn(pressed) == null)
            return;
        Choose(pressed);
        if (togglesSingle)
            ToggleSeat(SeatShape.Single);
        else if (togglesDouble)
            ToggleSeat(SeatShape.Double);
        else if (!Blueprint.IsPersonal(level.SeatOn(cell)!))
            Paint(brush.colorNumber);
    }

    void Choose(int newCell, int newDoor = -1, int newPassenger = -1)
    {
        cell = newCell;
        door = newDoor;
        passenger = newPassenger;
        toolSet = ToolSet.None;
        MarkCells();
        Refresh();
    }

    /// <summary>
    /// Scrolls a line with the finger. If the line was only tapped, chooses it together with the passenger at that point.
    /// </summary>
    void DragLine()
    {
        if (draggedLine < 0)
            return;
        var at = Pointed;
        if (World.Input.IsPointerHeld)
        {
            lines.Scroll(draggedLine, at.Y - heldLast.Y);
            heldLast = at;
            return;
        }
        if ((at - heldFrom).Length() < 0.25f)
        {
            var (tapped, who) = lines.At(heldFrom);
            var isChosen = (door, passenger) == (tapped, who);
            Choose(-1, tapped, isChosen ? -1 : who);
        }
        draggedLine = -1;
    }

    void PressKeys(Input input)
    {
        if (input.KeyWentDown(Key.R))
            Turn();
        foreach (var (key, mark) in markKeys)
            if (input.KeyWentDown(key) && level.SeatOn(cell) is { } seat && Blueprint.CanHave(seat, mark))
                Toggle(mark);
        if (input.KeyWentDown(Key.N))
            LayTile(tileColor);
        if (input.KeyWentDown(Key.B))
            ToggleBlocked();
    }

    static readonly (Key, SeatMarks)[] markKeys =
        [(Key.Z, SeatMarks.Grey), (Key.X, SeatMarks.Locked), (Key.C, SeatMarks.Rocket), (Key.M, SeatMarks.Transparent)];

    /// <summary>
    /// Control or Shift and a click add a seat. While the designer holds one of these keys, marks the cells under the mouse to show whether
    /// the seat would have room there.
    /// </summary>
    void ShowLanding(bool hasKeys)
    {
        var input = World.Input;
        SeatShape? shape = !hasKeys ? null
            : input.IsKeyHeld(Key.Control) ? SeatShape.Single
            : input.IsKeyHeld(Key.Shift) ? SeatShape.Double : null;
        var at = shape == null ? -1 : level.Vehicle.CellAt(Pointed);
        hover.IsEnabled = at >= 0 && (level.ClosedCells >> at & 1) == 0 && level.SeatOn(at) == null;
        if (!hover.IsEnabled)
            return;
        var seat = SeatFor(at, shape!.Value);
        var hasRoom = new Blueprint(Blueprint.Copy(level.Design), Vehicles).Put(seat) == null;
        var area = Seats.CellBounds(shape.Value, seat.turnNumber);
        hover.Picture = Floors.Target(area.Width, area.Height, hasRoom);
        hover.Owner.LocalPosition = SeatPanel.OnFloor(level.Vehicle.Centre(at) + shape.Value.Middle(seat.turnNumber) * Vehicle.Pitch);
    }
}
