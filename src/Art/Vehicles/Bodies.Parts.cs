using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Bodies
{
    static readonly SKColor glassLight = new(0xFFD3F3FF), glass = new(0xFF7FCBF6), glassDeep = new(0xFF3C86C4), rubber = new(0xFF1C2552);

    static void DrawShadow(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var box = plan.Body;
        box.Bottom += SideHeight;
        canvas.Shadow(Shape.Box(box, 70), 44, 20, 0.42f);
    }

    /// <summary>
    /// Draws a vehicle's body, or a part of it such as a fin, from above: the top, the near side, and a highlight along the rim.
    /// </summary>
    static void DrawShell(SKCanvas canvas, SKPath outline, Tone tone, float height = SideHeight)
    {
        var side = outline.Moved(0, height).Union(outline.Moved(0, height / 2));
        canvas.Fill(side, tone.Side, tone.Deep, 0.6f, 1);
        canvas.Fill(outline, Ink.Mix(tone.Light, tone.Main, 0.2f), tone.Main, 0, 0.5f);
        canvas.Inside(outline, () =>
        {
            canvas.Line(outline, SKColors.White.Fade(0.85f), tone.Light.Fade(0.7f), 9);
            canvas.Fill(outline.Without(outline.Moved(0, -7)), tone.Side.Fade(0.35f));
        });
    }

    /// <summary>
    /// Draws the sunken floor with its cells. <paramref name="cover"/> draws what is on cells that are closed for the whole level. Without
    /// it, the floor leaves out those cells.
    /// </summary>
    static void DrawFloor(SKCanvas canvas, BodyPlan plan, Tone tone, Action<SKCanvas, SKRect>? cover = null)
    {
        var vehicle = plan.Vehicle;
        var cells = vehicle.Floor & ~vehicle.ExpanderCells;
        if (cover == null)
            cells &= ~vehicle.ClosedCells;
        DrawWell(canvas, plan.Outline(cells), tone);
        foreach (var cell in plan.Cells(cells))
            DrawPlate(canvas, plan.Middle(cell), vehicle.Column(cell) + vehicle.Row(cell));
        if (cover != null)
            foreach (var cell in plan.Cells(vehicle.ClosedCells))
                cover(canvas, plan.CellBounds(cell));
    }

    static void DrawWell(SKCanvas canvas, SKPath open, Tone tone)
    {
        canvas.Fill(open.Expanded(5), tone.Side, tone.Deep.Fade(0.8f));
        canvas.Line(open.Expanded(6), tone.Deep.Fade(0.25f), SKColors.White.Fade(0.6f), 3);
        canvas.Fill(open, new SKColor(0xFFB4C1E4), new SKColor(0xFFC6D0EC), 0, 0.1f);
        // Lines of growing width make a soft edge. A blur of such a large shape would take longer to draw.
        var shade = open.Moved(0, 6);
        canvas.Inside(open, () =>
        {
            for (var width = 6; width < 40; width += 5)
                canvas.Line(shade, Ink.Shade.Fade(0.07f), width);
        });
    }

    static void DrawPlate(SKCanvas canvas, SKPoint at, int number)
        => canvas.At(at.X, at.Y, () => Floors.Plate(number % 2 == 0).Draw(canvas));

    static void DrawSlideOut(SKCanvas canvas, BodyPlan plan, SKRect area, Tone tone)
    {
        var outer = new SKRect(area.Left - WallWidth, area.Top - 24, area.Right + SlideEndWidth, area.Bottom + 20);
        // The shadow of the extra column fades out before it meets the shadow of the body. Otherwise, an edge would be visible there.
        canvas.Shadow(Shape.Box(outer with { Right = area.Right - WallWidth - 24 }, 40), 30, 24, 0.42f);
        DrawShell(canvas, Shape.Box(outer, 40), tone);
        canvas.Save();
        canvas.ClipRect(outer);
        DrawWell(canvas, Shape.Box(new(area.Left - 7, area.Top - 7, area.Right + 70, area.Bottom + 7), 26), tone);
        canvas.Restore();
        for (var row = 0; row < plan.Vehicle.Rows; row++)
        {
            var top = plan.RowTop(row);
            var isInArea = top >= area.Top - 1 && top < area.Bottom - 1;
            if (!isInArea)
                continue;
            DrawPlate(canvas, new(area.MidX, top + CellSize / 2), plan.Vehicle.Columns - 1 + row);
            DrawSideWindow(canvas, area.Left - WallWidth / 2 - 4, top);
        }
    }

    /// <summary>Draws the sill between the ordinary floor and the extra column, flat and pale so that nobody takes it for a wall.</summary>
    static void DrawSill(SKCanvas canvas, float x, float top, float bottom)
    {
        canvas.Fill(Shape.Box(x - 8, top, 16, bottom - top, 0), new SKColor(0xFF9DABD6), new SKColor(0xFFA9B6DD));
        for (var y = top + 16; y < bottom - 16; y += 24)
            canvas.Fill(Shape.Box(x - 2.5f, y, 5, 10, 2.5f), new SKColor(0xFF7281B8));
        foreach (var y in (ReadOnlySpan<float>)[top, bottom])
        {
            canvas.Fill(Shape.Box(x - 50, y - 10, 64, 20, 10), new SKColor(0xFF56639A), new SKColor(0xFF343F78));
            canvas.Fill(Shape.Box(x - 42, y - 6, 48, 4, 2), SKColors.White.Fade(0.35f));
        }
    }

    /// <summary>
    /// Draws a door around the point at which its middle meets the floor: two leaves that fold away, a grooved step, and a rail on either
    /// side.
    /// </summary>
    static void DrawDoor(SKCanvas canvas, Tone tone, float open)
    {
        const float half = 60;
        var well = Shape.Box(-8, -half, WallWidth + 14, half * 2, 10);
        canvas.Fill(well, new SKColor(0xFFB9C5E6), new SKColor(0xFFDDE5F8));
        canvas.Inside(well, () => canvas.Shadow(Shape.Box(-20, -half - 30, 100, 34, 0), 14, 4, 0.5f));
        for (var i = 0; i < 4; i++)
            canvas.Line(Shape.Of($"M{4 + i * 11} {-half + 20}V{half - 20}"), Tone.Yellow.Main, Tone.Yellow.Side, 5);

        var length = half * (1 - open * 0.82f);
        var right = WallWidth + 2 + open * 14;
        DrawLeaf(canvas, new(-2, -half, right, -half + length - 1), tone);
        DrawLeaf(canvas, new(-2, half - length + 1, right, half), tone);
        DrawRail(canvas, -half - 6);
        DrawRail(canvas, half + 6);
    }

    static void DrawLeaf(SKCanvas canvas, SKRect leaf, Tone tone)
    {
        var panel = Shape.Box(leaf, 9);
        canvas.Fill(panel.Moved(0, 5), tone.Deep);
        canvas.Fill(panel, tone.Light, tone.Main);
        var pane = SKRect.Inflate(leaf, -12, -Math.Min(9, leaf.Height * 0.3f));
        if (pane.Height > 6)
            DrawGlass(canvas, pane, 7);
        canvas.Inside(panel, () => canvas.Line(panel, SKColors.White.Fade(0.8f), tone.Light.Fade(0.4f), 5));
    }

    static void DrawRail(SKCanvas canvas, float y)
    {
        var rail = Shape.Box(-10, y - 11, WallWidth + 46, 20, 10);
        canvas.Shadow(rail, 10, 10, 0.4f);
        canvas.Fill(rail.Moved(0, 6), glassDeep);
        canvas.Fill(rail, glassLight, glass);
        canvas.Fill(Shape.Box(0, y - 7, WallWidth + 26, 5, 2.5f), SKColors.White.Fade(0.85f));
    }

    static void DrawGlass(SKCanvas canvas, SKRect box, float radius)
    {
        var pane = Shape.Box(box, radius);
        canvas.Fill(pane, glassLight, glass);
        canvas.Inside(pane, () => canvas.Line(pane, SKColors.White.Fade(0.9f), glassDeep.Fade(0.35f), 4));
    }

    static void DrawSideWindow(SKCanvas canvas, float x, float top) =>
        DrawGlass(canvas, SKRect.Create(x - 8, top + 9, 16, CellSize - 18), 8);

    /// <summary>Draws a window on both sides of each row from <paramref name="first"/> to <paramref name="last"/>.</summary>
    static void DrawSideWindows(SKCanvas canvas, BodyPlan plan, int first = 0, int last = 99)
    {
        for (var row = first; row <= Math.Min(last, plan.Vehicle.Rows - 1); row++)
        {
            DrawSideWindow(canvas, plan.Floor.Left - WallWidth / 2 - 4, plan.RowTop(row));
            DrawSideWindow(canvas, plan.Floor.Right + WallWidth / 2 + 4, plan.RowTop(row));
        }
    }

    /// <summary>Draws a wide windscreen that reflects the sky. <paramref name="bend"/> makes it curved.</summary>
    static void DrawWindscreen(SKCanvas canvas, SKRect box, float bend = 0)
    {
        var l = box.Left;
        var t = box.Top;
        var r = box.Right;
        var b = box.Bottom;
        var pane = bend == 0 ? Shape.Box(box, 20)
            : Shape.Of($"M{l} {t + bend}Q{box.MidX} {t - bend} {r} {t + bend}L{r - 14} {b + bend}"
                + $"Q{box.MidX} {b - bend} {l + 14} {b + bend}Z").Expanded(6);
        canvas.Fill(pane.Moved(0, 5), rubber.Fade(0.35f));
        canvas.Fill(pane, glassLight, glass, 0.1f, 0.95f);
        canvas.Inside(pane, () =>
        {
            foreach (var (at, width) in ((float, float)[])[(0.18f, 44), (0.27f, 14), (0.72f, 26)])
            {
                var x = l + box.Width * at;
                canvas.Fill(Shape.Of($"M{x + 40} {t - 40}h{width}L{x + width - 40} {b + 40}h{-width}Z"), SKColors.White.Fade(0.6f));
            }
            canvas.Line(pane, SKColors.White, glassDeep.Fade(0.4f), 6);
        });
    }

    /// <summary>
    /// Draws the driver's cab: a dark hollow with the windscreen, the driver and, unless <paramref name="sign"/> is null, a sign on the
    /// other side.
    /// </summary>
    static void DrawCab(SKCanvas canvas, SKRect box, Tone tone, string? sign = null, float driver = 0.2f)
    {
        var hollow = Shape.Box(box, 44);
        canvas.Fill(hollow, Ink.Mix(tone.Deep, Tone.Navy.Side, 0.65f), Ink.Mix(tone.Side, Tone.Navy.Main, 0.6f));
        canvas.Inside(hollow, () =>
        {
            canvas.Shadow(Shape.Box(box.Left - 20, box.Top - 40, box.Width + 40, 58, 0), 20, 8, 0.5f);
            canvas.Line(hollow, tone.Deep.Fade(0.5f), SKColors.White.Fade(0.45f), 6);
        });
        DrawWindscreen(canvas, new(box.Left + 8, box.Top + 4, box.Right - 8, box.Top + 52));
        if (driver > 0)
            DrawDriver(canvas, box.Left + box.Width * driver, box.Bottom - 54);
        if (sign != null)
            DrawSign(canvas, sign, box.Right - 34, box.Bottom - 34);
    }

    static void DrawDriver(SKCanvas canvas, float x, float y)
    {
        canvas.At(x, y, () => People.Of(Look.Driver, Tone.Navy, 2, Pose.Sit).Draw(canvas), scale: 0.86f);
        canvas.At(x, y + 27, () => Seats.SteeringWheel.Draw(canvas), scale: 0.8f);
    }

    /// <summary>Draws an illuminated sign whose right edge is at <paramref name="right"/>.</summary>
    static void DrawSign(SKCanvas canvas, string text, float right, float y)
    {
        using var layout = new TextLayout(text, new(32, Tone.Yellow.Light));
        var width = layout.BoxSize.Width + 44;
        var box = Shape.Box(right - width, y - 25, width, 50, 15);
        canvas.Fill(box.Moved(0, 4), SKColors.White.Fade(0.25f));
        canvas.Fill(box, new SKColor(0xFF171D42), new SKColor(0xFF222B5A));
        canvas.At(right - width + 22, y - layout.BoxSize.Height / 2, () => layout.Draw(canvas));
    }

    static void DrawWheels(SKCanvas canvas, SKRect body, params ReadOnlySpan<float> rows)
    {
        foreach (var y in rows)
            foreach (var x in (ReadOnlySpan<float>)[body.Left, body.Right])
            {
                var tyre = Shape.Box(x - 19, y - 62, 38, 130, 16);
                canvas.Fill(tyre, new SKColor(0xFF39457E), rubber);
                for (var i = 0; i < 7; i++)
                    canvas.Line(Shape.Of($"M{x - 17} {y - 46 + i * 16}h34"), SKColors.Black.Fade(0.25f), 4);
            }
    }

    static void DrawMirrors(SKCanvas canvas, SKRect body, float y, Tone tone)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side < 0 ? body.Left : body.Right;
            canvas.Line(Shape.Of($"M{x - side * 8} {y + 6}L{x + side * 16} {y}"), rubber, 9);
            var mirror = Shape.Box(x + side * 17 - 12, y - 26, 24, 50, 11);
            canvas.Shadow(mirror, 10, 10, 0.35f);
            canvas.Fill(mirror.Moved(0, 5), tone.Deep);
            canvas.Fill(mirror, tone.Light, tone.Main);
            canvas.Line(Shape.Of($"M{x + side * 17 - 4} {y - 16}v22"), SKColors.White.Fade(0.8f), 4);
        }
    }

    /// <summary>Draws two lamps, one on either side of <paramref name="middle"/>.</summary>
    static void DrawLamps(SKCanvas canvas, float middle, float reach, float y, float width, Tone tone, float height = 20)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var lamp = Shape.Box(middle + side * reach - width / 2, y - height / 2, width, height, height / 2);
            canvas.Shadow(lamp, 16, 0, 0.5f, tone.Light);
            canvas.Fill(lamp.Expanded(3), tone.Deep.Fade(0.7f));
            canvas.Fill(lamp, Ink.Mix(tone.Light, SKColors.White, 0.5f), tone.Main);
        }
    }

    /// <summary>Draws a coloured band around the whole body, <paramref name="inset"/> inside its edge.</summary>
    static void DrawBand(SKCanvas canvas, SKPath shell, float inset, float width, SKColor color)
        => canvas.Inside(shell, () => canvas.Fill(shell.Stroked(inset * 2 + width).Without(shell.Stroked(inset * 2 - width)), color));
}
