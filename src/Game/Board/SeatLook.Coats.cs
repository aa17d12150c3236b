using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Board;

// The colour of a seat, and how a brush gives it a new one.
partial class SeatLook
{
    /// <summary>How far the brush booster's brush has moved along the seat, from 0 to 1.</summary>
    float brushProgress = 1;

    /// <summary>How far the shaking backrests are from their usual position, or null while they don't shake.</summary>
    float? backSwing;

    Coat coat = null!;

    /// <summary>The pictures of the seat in its new colour while a brush paints it, otherwise null.</summary>
    Coat? newCoat;

    /// <summary>Shows a brush that sweeps along the seat, leaves the new colour behind and vanishes in a few sparks.</summary>
    public void BeginPainting() =>
        new Tween(this, Seat.Panel.State.Times.BrushSweep, null, t => brushProgress = t).Ease(Ease.Linear).OnEnd(ThrowSparksFromBrush);

    void ThrowSparksFromBrush()
    {
        var bounds = CellBoundsOf(Seat.State);
        var brushedWay = IsUpright(bounds) ? new Vector3(0, 0, -bounds.Height) : new(bounds.Width, 0, 0);
        var end = brushedWay / 2 / Camera.PictureUnit;
        Burst.ThrowSparks(Seat.Panel.Owner, Seat.Owner.LocalPosition + end, ToneOf(Seat.State.Color));
    }

    public void ShakeBackrest() =>
        new Tween(this, 0.7, null, t => backSwing = 12 * MathF.Sin(t * 4 * MathF.Tau) * MathF.Sin(t * MathF.PI)).Ease(Ease.Linear)
            .OnEnd(() => backSwing = null);

    /// <summary>Part of the seat that the brush has already painted, from 0 to 1.</summary>
    float PaintedPart => Math.Clamp((brushProgress - 0.2f) / 0.75f, 0, 1);

    Coat ChooseCoat(in BoardSeat seat, SeatKind kind)
    {
        var shape = seat.Shape;
        var facing = seat.Facing;
        var tone = ToneOf(seat.Color);
        // Seats for drivers and for the elderly look the same in all vehicles. Their steering wheel or rail distinguishes them, so they
        // need no colour symbol.
        var isPerson = seat.Color is CustomerF.Driver or CustomerF.Elderly;
        var trim = isPerson ? SeatTrim.Pad : Seat.Panel.Trim;
        var hasSymbol = Seat.Panel.HasSymbols && !isPerson;
        var body = Seats.Body(shape, facing, tone, kind, hasSymbol, trim);
        var front = Seats.BackrestsInFront(shape, facing, tone, kind, trim);
        var arm = Seats.Arm(shape, facing, Seat.Armrest, tone, kind);
        var backs = Seats.Backrests(shape, facing, tone, kind, trim);
        return new(body, front, arm, backs);
    }

    /// <summary>Draws either the parts of the seat behind its passengers or those in front of them.</summary>
    void DrawSeat(Painter painter, in BoardSeat seat, bool before)
    {
        DrawCoat(painter, coat, before);
        if (backSwing is { } swing && before == (coat.Front != null))
        {
            var (x, y) = seat.Facing % 2 == 0 ? (swing, 0f) : (0f, swing);
            painter.Draw(coat.Backs, anchor.X + x, anchor.Y + y);
        }
        if (newCoat == null)
            return;
        ClipToPart(painter, seat, isPainted: true);
        DrawCoat(painter, newCoat, before);
        painter.Canvas.Restore();
    }

    /// <summary>Limits drawing to the part of the seat that the brush has painted, or to the rest, until the canvas is restored.</summary>
    void ClipToPart(Painter painter, in BoardSeat seat, bool isPainted)
    {
        var bounds = CellBoundsOf(seat);
        var edge = EdgeOf(bounds);
        var side = SKRect.Inflate(bounds, 40, 60);
        if (IsUpright(bounds))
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
        if (newCoat == null || brushProgress >= 1)
            return;
        // The bristles are at the upper right of the brush's picture.
        const float ahead = 34;
        var bounds = CellBoundsOf(seat);
        var swing = 16 * MathF.Sin(PaintedPart * 14);
        var size = Math.Min(1, Math.Min(brushProgress, 1 - brushProgress) * 8);
        var edge = EdgeOf(bounds);
        var isUpright = IsUpright(bounds);
        var (x, y) = isUpright ? (bounds.MidX - ahead + swing, edge + ahead) : (edge - ahead, bounds.MidY + 10 + swing);
        painter.Draw(Icons.Of(Icon.Brush, 130), x, y, size, swing);
    }

    SKRect CellBoundsOf(in BoardSeat seat)
    {
        var bounds = Seats.CellBounds(seat.Shape, seat.Facing);
        bounds.Offset(anchor.X, anchor.Y);
        return bounds;
    }

    /// <summary>Whether the brush moves down instead of to the right. It always follows the longer side of the seat.</summary>
    static bool IsUpright(SKRect cells) => cells.Height > cells.Width;

    float EdgeOf(SKRect cells) =>
        IsUpright(cells) ? cells.Top - 20 + (cells.Height + 40) * PaintedPart : cells.Left - 20 + (cells.Width + 40) * PaintedPart;

    /// <summary>
    /// The pictures of a seat in one colour. The front and sometimes the armrest are drawn over the passengers. The backrests also have a
    /// picture of their own, which moves while they shake.
    /// </summary>
    sealed record Coat(Picture Body, Picture? Front, Picture? Arm, Picture Backs);
}
