using CoachHop.Board;

namespace CoachHop.Game.Tools;

// What tools and keys do to the chosen cell.
partial class LevelEditor
{
    /// <summary>Creates a seat with the colour and direction that the designer has chosen last.</summary>
    SeatData SeatFor(int at, SeatShape shape)
    {
        var seat = new SeatData { seatNumber = at, colorNumber = brush.colorNumber, turnNumber = brush.turnNumber };
        Blueprint.SetShape(seat, shape);
        return seat;
    }

    SeatShape BrushShape => brush.Shape() ?? SeatShape.Single;

    /// <summary>
    /// Adds a seat of this shape to the chosen cell. If there is a seat already, removes it: <see cref="SeatShape.Double"/> removes only a
    /// double seat, and <see cref="SeatShape.Single"/> any other seat. But a seat for the driver or an elderly passenger becomes an
    /// ordinary single one.
    /// </summary>
    void ToggleSeat(SeatShape shape)
    {
        var seat = level.SeatOn(cell);
        if (seat != null && shape == SeatShape.Single && Blueprint.IsPersonal(seat))
        {
            level.Remove(seat);
            seat = null;
        }
        if (seat == null)
            PutSeat(shape);
        else if (seat.Shape() == shape || (shape == SeatShape.Single && !seat.doubleSeat))
            Clear();
    }

    void PutSeat(SeatShape shape)
    {
        Blueprint.SetShape(brush, shape);
        Apply(level.Put(SeatFor(cell, shape)));
    }

    /// <summary>Gives the seat on the chosen cell this shape. If there is no seat, adds one of this shape.</summary>
    void ChooseShape(SeatShape shape)
    {
        if (level.SeatOn(cell) is not { } seat)
        {
            PutSeat(shape);
            return;
        }
        Blueprint.SetShape(brush, shape);
        Apply(level.Change(seat, it =>
        {
            if (Blueprint.IsPersonal(it))
                it.colorNumber = brush.colorNumber;
            Blueprint.SetShape(it, shape);
        }));
    }

    /// <summary>
    /// Gives the seat on the chosen cell this colour. If there is no seat, adds one in this colour. A grey seat stays as it is.
    /// </summary>
    void Paint(int color)
    {
        brush.colorNumber = color;
        if (level.SeatOn(cell) is not { } seat)
            PutSeat(BrushShape);
        else if (seat.staticSeat)
            Refresh();
        else
            Apply(level.Change(seat, it => it.colorNumber = color));
    }

    /// <summary>Puts a seat for the driver or an elderly passenger on the chosen cell, in place of any other seat.</summary>
    void PutPersonalSeat(int person)
    {
        if (level.SeatOn(cell) is { } seat)
            Apply(level.Change(seat, it =>
            {
                Blueprint.Strip(it);
                it.turnNumber = 0;
                it.colorNumber = person;
                Blueprint.SetShape(it, SeatShape.Single);
            }));
        else
            Apply(level.Put(new() { seatNumber = cell, colorNumber = person }));
    }

    /// <summary>
    /// Turns the seat on the chosen cell. If there is none, changes the direction of the next seat that the designer adds.
    /// </summary>
    void Turn()
    {
        if (level.SeatOn(cell) is not { } seat)
        {
            brush.turnNumber = (brush.turnNumber + 1) % 4;
            Refresh();
            return;
        }
        if (Blueprint.IsPersonal(seat))
            return;
        var refusal = level.Turn(seat);
        if (refusal == null)
        {
            cell = seat.seatNumber;
            brush.turnNumber = level.SeatOn(cell)!.turnNumber;
        }
        Apply(refusal);
    }

    void Toggle(SeatMarks mark)
    {
        var seat = level.SeatOn(cell)!;
        // A seat that turns grey loses its colour. Remembers the colour, so that the seat can get it back when it's no longer grey.
        if (mark == SeatMarks.Grey && !seat.staticSeat)
            brush.colorNumber = seat.colorNumber;
        Apply(level.Change(seat, it => Blueprint.Toggle(it, mark, brush.colorNumber)));
    }

    void Clear()
    {
        level.Clear(cell);
        Apply();
    }

    void LayTile(int color)
    {
        tileColor = color;
        level.SetTile(cell, color);
        Apply();
    }

    void ToggleBlocked() => Apply(level.ToggleBlocked(cell));

    void Open(ToolSet which)
    {
        toolSet = toolSet == which ? ToolSet.None : which;
        MarkCells();
        Refresh();
    }
}
