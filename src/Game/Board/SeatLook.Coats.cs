using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Board;

/// <summary>The colour of a seat, and how a brush gives it a new one.</summary>
partial class SeatLook
{
    /// <summary>How far the brush is, from 0 to 1.</summary>
    float brush = 1;

    /// <summary>How far the backrests have slid along themselves while they shake.</summary>
    float? backSwing;

    Coat coat = null!;

    /// <summary>The colour that comes out under the brush.</summary>
    Coat? fresh;

    /// <summary>The brush comes, sweeps along the seat, leaves its own colour behind and is gone in a few sparks.</summary>
    public void BeginPainting() => new Tween(this, Seat.Panel.State.Times.BrushSweep, null, t => brush = t).Ease(Ease.Linear).OnEnd(() =>
    {
        var cells = CellsOf(Seat.State);
        var end = (IsUpright(cells) ? new Vector3(0, 0, -cells.Height) : new(cells.Width, 0, 0)) / 2 / Camera.PictureUnit;
        Burst.Sparks(Seat.Panel.Owner, Seat.Owner.LocalPosition + end, ToneOf(Seat.State.Color));
    });

    /// <summary>The backrest shakes like a head that says no.</summary>
    public void ShakeBack() =>
        new Tween(this, 0.7, null, t => backSwing = 12 * MathF.Sin(t * 4 * MathF.Tau) * MathF.Sin(t * MathF.PI)).Ease(Ease.Linear)
            .OnEnd(() => backSwing = null);

    /// <summary>What the brush has passed, from 0 to 1.</summary>
    float Painted => Math.Clamp((brush - 0.2f) / 0.75f, 0, 1);

    Coat ChooseCoat(in BoardSeat seat, SeatKind kind)
    {
        var (shape, facing, tone) = (seat.Shape, seat.Facing, ToneOf(seat.Color));
        // Seats for one person are known by wheel and rail, and alike in all vehicles.
        var isPerson = seat.Color is CustomerF.Driver or CustomerF.Elderly;
        var trim = isPerson ? SeatTrim.Pad : Seat.Panel.Trim;
        return new(Seats.Body(shape, facing, tone, kind, Seat.Panel.HasSigns && !isPerson, trim),
            Seats.Front(shape, facing, tone, kind, trim), Seats.Arm(shape, facing, Seat.Armrest, tone, kind),
            Seats.Backs(shape, facing, tone, kind, trim));
    }

    /// <summary>Draws what stands behind the passengers, or what stands before them.</summary>
    void DrawSeat(Painter painter, in BoardSeat seat, bool before)
    {
        DrawCoat(painter, coat, before);
        if (backSwing is { } swing && before == (coat.Front != null))
            painter.Draw(coat.Backs, anchor.X + (seat.Facing % 2 == 0 ? swing : 0), anchor.Y + (seat.Facing % 2 == 0 ? 0 : swing));
        if (fresh == null)
            return;
        KeepToSide(painter, seat, isPainted: true);
        DrawCoat(painter, fresh, before);
        painter.Canvas.Restore();
    }

    /// <summary>Until the canvas is restored, only what the brush has passed is drawn, or only what it hasn't.</summary>
    void KeepToSide(Painter painter, in BoardSeat seat, bool isPainted)
    {
        var cells = CellsOf(seat);
        var (edge, side) = (EdgeOf(cells), SKRect.Inflate(cells, 40, 60));
        if (IsUpright(cells))
            side = isPainted ? side with { Bottom = edge } : side with { Top = edge };
        else
            side = isPainted ? side with { Right = edge } : side with { Left = edge };
        painter.Canvas.Save();
        painter.Canvas.ClipRect(side, SKClipOperation.Intersect, true);
    }

    void DrawCoat(Painter painter, Coat coat, bool before)
    {
        if (!before)
            painter.Draw(coat.Body, anchor.X, anchor.Y);
        if (before && coat.Front != null)
            painter.Draw(coat.Front, anchor.X, anchor.Y);
        if (coat.Arm != null && before == Seats.IsNear(Seat.Armrest, Seat.State.Facing))
            painter.Draw(coat.Arm, anchor.X, anchor.Y);
    }

    void DrawBrush(Painter painter, in BoardSeat seat)
    {
        if (fresh == null || brush >= 1)
            return;
        // The bristles are at the upper right of the picture.
        const float ahead = 34;
        var cells = CellsOf(seat);
        var swing = 16 * MathF.Sin(Painted * 14);
        var size = Math.Min(1, Math.Min(brush, 1 - brush) * 8);
        var (edge, isUpright) = (EdgeOf(cells), IsUpright(cells));
        var (x, y) = isUpright ? (cells.MidX - ahead + swing, edge + ahead) : (edge - ahead, cells.MidY + 10 + swing);
        painter.Draw(Icons.Of(Icon.Brush, 130), x, y, size, swing);
    }

    SKRect CellsOf(in BoardSeat seat)
    {
        var cells = Seats.Cells(seat.Shape, seat.Facing);
        cells.Offset(anchor.X, anchor.Y);
        return cells;
    }

    /// <summary>The brush follows the longer side, to the right or down.</summary>
    static bool IsUpright(SKRect cells) => cells.Height > cells.Width;

    float EdgeOf(SKRect cells) =>
        IsUpright(cells) ? cells.Top - 20 + (cells.Height + 40) * Painted : cells.Left - 20 + (cells.Width + 40) * Painted;

    /// <summary>
    /// A seat in one colour. Its front and sometimes its armrest stand before who sits there; its backrests can shake by themselves.
    /// </summary>
    sealed record Coat(Picture Body, Picture? Front, Picture? Arm, Picture Backs);
}
