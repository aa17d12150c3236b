using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Game.Pipes;

/// <summary>
/// Draws moving water in front of the pieces of the pipe game: marks that show where water flows, the front of the water in pipes that fill
/// or run dry, and the water that rises from fountains.
/// </summary>
sealed class PipeWater : Drawable
{
    /// <summary>Speed of the marks that move through the pipes to show where water flows, in units per second.</summary>
    const float Speed = 110;

    /// <summary>Approximate distance between two of the marks that move through the pipes to show where water flows.</summary>
    const float MarkSpacing = 56;

    /// <summary>
    /// How quickly the marks in flowing water fade at both ends of a pipe. They seem to disappear under the metal ring there.
    /// </summary>
    const float FadeRate = 9;

    const double DropSeconds = 0.6;

    static readonly PipeColor[] colors = Enum.GetValues<PipeColor>();

    readonly Picture[] marks = [.. colors.Select(color => Pipework.FlowMark(Tone.Of(color)))];
    readonly Picture[] fronts = [.. colors.Select(color => Pipework.FlowFront(Tone.Of(color)))];
    readonly Picture[] gushes = [.. colors.Select(color => Pipework.Gush(Tone.Of(color)))];
    readonly Picture[] splashes = [.. colors.Select(color => Pipework.Splash(Tone.Of(color)))];
    readonly Picture[] symbols = [.. colors.Select(color => Pipework.Symbol(Tone.Of(color)))];

    /// <summary>For each pipe, the colour of the last water in it, and the time when that water was last there.</summary>
    (PipeColor Water, double Since)[] lastWater = [];

    bool hasSymbols;

    public PipeState Board { get; set; } = null!;

    /// <summary>
    /// Returns the colour of the water in a piece's own picture, in front of which this component draws moving water. A pipe that is
    /// running dry already has the picture of an empty one.
    /// </summary>
    public static PipeColor PictureColorOf(in PipeSpot spot) => spot.IncomingContent == PipeColor.None ? PipeColor.None : spot.Content;

    public override void Draw(Painter painter)
    {
        for (var cell = 0; cell < Board.Layout.CellCount; cell++)
        {
            ref readonly var spot = ref Board[cell];
            if (!spot.IsPiece || spot.Kind == PipeType.Start)
                continue;
            var (x, y) = PositionOf(cell);
            if (spot.Kind == PipeType.End)
                DrawFountain(painter, cell, x, y);
            else
                DrawPipe(painter, cell, x, y);
        }
    }

    protected override void OnCreate()
    {
        hasSymbols = PipeLook.HasSymbols;
        lastWater = new (PipeColor, double)[Board.Layout.CellCount];
    }

    protected override void OnLateFrame()
    {
        for (var cell = 0; cell < lastWater.Length; cell++)
        {
            ref readonly var spot = ref Board[cell];
            var water = spot.Content != PipeColor.None ? spot.Content : spot.IncomingContent;
            if (spot.IsPiece && water != PipeColor.None)
                lastWater[cell] = (water, World.Clock.Time);
        }
    }

    (float X, float Y) PositionOf(int cell)
    {
        var layout = Board.Layout;
        var at = Board.Layout.PositionOf(cell);
        return ((at.x - (layout.Columns - 1) / 2f) * Pipework.CellSize, ((layout.Rows - 1) / 2f - at.y) * Pipework.CellSize);
    }

    void DrawPipe(Painter painter, int cell, float x, float y)
    {
        ref readonly var spot = ref Board[cell];
        var front = (float)Board.FilledPart(cell);
        var angle = PipeLook.AngleOf((float)Board.RemainingTurn(cell));
        if (spot.IsUniform && spot.Content == PipeColor.None)
        {
            var (last, since) = lastWater[cell];
            var age = World.Clock.Time - since;
            if (last != PipeColor.None && age < DropSeconds)
                painter.Draw(Pipework.Drops(spot.Openings, Tone.Of(last)), x, y, 1, angle, (float)(1 - age / DropSeconds));
            return;
        }
        foreach (var side in PipeSideExtensions.All)
        {
            if (side == spot.Inlet || !spot.Openings.Has(side))
                continue;
            var way = new PipeWay(spot.Inlet, side);
            if (!spot.IsUniform)
                DrawFront(painter, spot, way, front, x, y, angle);
            DrawMarks(painter, way, spot.IncomingContent, 0, spot.IsUniform ? 1 : front, x, y, angle);
            if (!spot.IsUniform)
                DrawMarks(painter, way, spot.Content, front, 1, x, y, angle);
        }
    }

    void DrawMarks(Painter painter, PipeWay way, PipeColor water, float from, float to, float x, float y, float angle)
    {
        if (water == PipeColor.None)
            return;
        var count = (int)MathF.Round(way.Length / MarkSpacing);
        var run = (float)(World.Clock.Time * Speed / way.Length % 1);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        for (var i = 0; i < count; i++)
        {
            var part = (run + (float)i / count) % 1;
            if (part < from || part > to)
                continue;
            var (atX, atY, turn) = way.At(part);
            painter.Draw(marks[(int)water], x + atX * cos - atY * sin, y + atX * sin + atY * cos, 1, turn + angle,
                Math.Min(1, FadeRate * Math.Min(part, 1 - part)));
        }
    }

    /// <summary>
    /// Draws the water in a pipe that fills or runs dry. The piece's own picture is visible in the rest of the pipe: empty if the pipe runs
    /// dry, and otherwise as it was before the new water came.
    /// </summary>
    void DrawFront(Painter painter, in PipeSpot spot, PipeWay way, float front, float x, float y, float angle)
    {
        const float bulge = 10;
        var isDrying = spot.IncomingContent == PipeColor.None;
        var water = isDrying ? spot.Content : spot.IncomingContent;
        using var part = isDrying ? way.Part(front, 1, bulge) : way.Part(0, front, bulge);
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(angle);
        canvas.ClipPath(part, SKClipOperation.Intersect, true);
        painter.Draw(Pipework.Pipe(spot.Openings, Tone.Of(water)), x, y, 1, angle);
        canvas.Restore();
        if (isDrying)
            return;
        var (atX, atY, turn) = way.At(front);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        var fade = Math.Min(1, FadeRate * (1 - front));
        painter.Draw(fronts[(int)water], x + atX * cos - atY * sin, y + atX * sin + atY * cos, 1, turn + angle, fade);
    }

    void DrawFountain(Painter painter, int cell, float x, float y)
    {
        ref readonly var spot = ref Board[cell];
        var front = spot.IsUniform ? 1 : (float)Board.FilledPart(cell);
        var height = spot.IncomingContent == PipeColor.None ? 1 - front : front;
        if (height <= 0)
            return;
        var color = (int)spot.Color;
        var beat = (float)World.Clock.Time * 7 + cell;
        painter.Draw(gushes[color], x, y, height * (1 + 0.035f * MathF.Sin(beat)), 2.5f * MathF.Sin(beat * 0.43f));
        if (height >= 1)
            DrawDrops(painter, splashes[color], x, y, beat);
        if (hasSymbols)
            painter.Draw(symbols[color], x, y + 22);
    }

    /// <summary>
    /// Draws drops that fall alternately from the left and the right of the foam onto the rim of the fountain.
    /// </summary>
    static void DrawDrops(Painter painter, Picture drop, float x, float y, float beat)
    {
        for (var i = 0; i < 4; i++)
        {
            var part = (beat * 0.13f + i * 0.27f) % 1;
            var side = i % 2 == 0 ? -1 : 1;
            var aside = side * (44 + 24 * part);
            var down = 130 * part * part - 50 * part - 62;
            painter.Draw(drop, x + aside, y + down, 0.7f + 0.25f * (i / 2), alpha: 1 - part * part);
        }
    }
}
