using CoachHop.Game.Board;

namespace CoachHop.Game.Tools;

/// <summary>What can be done to the chosen cell, by its tools as well as by keys.</summary>
partial class LevelEditor
{
    /// <summary>A seat as the last one was drawn.</summary>
    SeatData SeatFor(int at, SeatShape shape)
    {
        var seat = new SeatData { seatNumber = at, colorNumber = brush.colorNumber, turnNumber = brush.turnNumber };
        Blueprint.Shape(seat, shape);
        return seat;
    }

    SeatShape BrushShape => brush.Shape() ?? SeatShape.Single;

    /// <summary>
    /// Draws a seat on a cell without one, or takes one of this shape away. Other shapes stay, but a single seat takes the place of a
    /// person's.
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
            Draw(shape);
        else if (seat.Shape() == shape || shape == SeatShape.Single && !seat.doubleSeat)
            Clear();
    }

    void Draw(SeatShape shape)
    {
        Blueprint.Shape(brush, shape);
        Apply(level.Put(SeatFor(cell, shape)));
    }

    /// <summary>Gives the chosen seat another shape, or draws one of it.</summary>
    void ChooseShape(SeatShape shape)
    {
        if (level.SeatOn(cell) is not { } seat)
        {
            Draw(shape);
            return;
        }
        Blueprint.Shape(brush, shape);
        Apply(level.Change(seat, it =>
        {
            if (Blueprint.IsPersonal(it))
                it.colorNumber = brush.colorNumber;
            Blueprint.Shape(it, shape);
        }));
    }

    /// <summary>Paints the chosen seat, or draws one in this colour. Nothing else of it changes.</summary>
    void Paint(int color)
    {
        brush.colorNumber = color;
        if (level.SeatOn(cell) is not { } seat)
            Draw(BrushShape);
        else if (seat.staticSeat)
            Refresh();
        else
            Apply(level.Change(seat, it => it.colorNumber = color));
    }

    /// <summary>The driver's seat or one for the elderly takes the place of what stands there.</summary>
    void Reserve(int person)
    {
        if (level.SeatOn(cell) is { } seat)
            Apply(level.Change(seat, it =>
            {
                Blueprint.Strip(it);
                (it.turnNumber, it.colorNumber) = (0, person);
                Blueprint.Shape(it, SeatShape.Single);
            }));
        else
            Apply(level.Put(new() { seatNumber = cell, colorNumber = person }));
    }

    /// <summary>Turns the chosen seat, or the next one that is drawn.</summary>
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
        // A seat that turns grey loses its colour, and gets the brush's when it's no longer grey.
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

    void Block() => Apply(level.ToggleBlocked(cell));

    void Open(Drawer which)
    {
        drawer = drawer == which ? Drawer.None : which;
        Mark();
        Refresh();
    }
}
