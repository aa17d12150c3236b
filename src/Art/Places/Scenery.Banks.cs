/*
 * Paints the waiting areas, one strip at a time. In a strip, x = 0 is the edge towards the
 * vehicle, width is the far side, and y runs from 0 to TileSize. A surface starts with DrawBank
 * for floor and edge, then gets slabs or planks, and finally a hedge or a wall where there is one,
 * because later calls cover earlier ones. Floors run 4 units past both ends, so neighbouring
 * strips overlap, whereas the shadows of hedges and walls are cut to the strip by WithinStrip.
 */
using SkiaSharp;

namespace CoachHop.Art;

// The areas where passengers wait beside a vehicle. Some end with a hedge or a wall on the side away from the vehicle.
public static partial class Scenery
{
    static Action<SKCanvas, float> Pavement(Season season) => (canvas, width) =>
    {
        var isWhite = season == Season.Winter;
        DrawBank(canvas, width, new(isWhite ? 0xFFDCE6F4 : 0xFFF3E0C0), SKColors.White, new(0xFFC9D1EC));
        DrawSlabs(canvas, width, new(isWhite ? 0xFFF1F6FD : 0xFFFAEBD0), new(isWhite ? 0xFFE9F0FA : 0xFFF7E6C8), 40);
        DrawHedge(canvas, width, season);
    };

    static Action<SKCanvas, float> Platform(Season season) => (canvas, width) =>
    {
        DrawPlatform(canvas, width);
        DrawHedge(canvas, width, season);
    };

    static void DrawUnderground(SKCanvas canvas, float width)
    {
        DrawPlatform(canvas, width);
        DrawWall(canvas, width, Tone.Navy);
    }

    static void DrawPlatform(SKCanvas canvas, float width)
    {
        DrawBank(canvas, width, new(0xFFDDD9EC), SKColors.White, new(0xFFB7BEDD));
        DrawSlabs(canvas, width, new(0xFFEDEAF8), new(0xFFE7E3F4), 68);
        // The stripe spans 36 to 62. It fits between the edge, which ends at 32, and the slabs,
        // which start at 68 here.
        canvas.Fill(Shape.Box(36, -4, 26, TileSize + 8, 0), Tone.Yellow.Main);
        for (var y = 12; y < TileSize; y += 24)
            canvas.Fill(Shape.Disc(43, y, 3.5f).Union(Shape.Disc(55, y, 3.5f)), Tone.Yellow.Side.Fade(0.7f));
    }

    static void DrawTerminal(SKCanvas canvas, float width)
    {
        DrawBank(canvas, width, new(0xFFD3E3F6), SKColors.White, Tone.Blue.Main);
        DrawSlabs(canvas, width, new(0xFFE6F0FC), new(0xFFDFEBFA), 40);
        DrawWall(canvas, width, Tone.Blue);
    }

    static void DrawPier(SKCanvas canvas, float width)
    {
        DrawBank(canvas, width, new(0xFFD8B283), new(0xFFFBE6C4), Tone.Wood.Side);
        for (var row = 0; row < 8; row++)
        {
            // Each plank takes 54 of its 60 units, so 6 stay free between two planks, and the
            // nails at 30 sit on its middle.
            var plank = Shape.Box(38, row * 60 + 3, width - 50, 54, 8);
            canvas.Fill(plank, new(row % 3 == 1 ? 0xFFEFD2A6 : 0xFFF5DDB6), new(0xFFEFD3A8));
        }
        foreach (var x in (ReadOnlySpan<float>)[56, width - 30])
            for (var row = 0; row < 8; row++)
                canvas.Fill(Shape.Disc(x, row * 60 + 30, 4), new SKColor(0xFFCFA672));
    }

    static void DrawDeck(SKCanvas canvas, float width)
    {
        DrawBank(canvas, width, new(0xFFC4CFE8), Tone.Yellow.Main, Tone.Navy.Side);
        DrawSlabs(canvas, width, new(0xFFD8E1F3), new(0xFFD1DBF0), 40);
        canvas.Fill(Shape.Box(width - 32, -4, 24, TileSize + 8, 0), Tone.Yellow.Main);
        // Each slanted stripe is 30 long and repeats after 60, so navy and yellow alternate
        // evenly. The stripes are as wide as the yellow bands beneath them, which start at 8 and
        // at width - 32.
        foreach (var x in (ReadOnlySpan<float>)[8, width - 32])
            for (var y = 0; y < TileSize; y += 60)
                canvas.Fill(Shape.Of($"M{x} {y + 30}L{x + 24} {y}V{y + 30}L{x} {y + 60}Z"), Tone.Navy.Side);
        canvas.Fill(Shape.Box(width - 10, -4, 10, TileSize + 8, 0), Tone.Navy.Side);
    }

    static void DrawSlabs(SKCanvas canvas, float width, SKColor light, SKColor dark, float from)
    {
        canvas.Save();
        // Odd rows start 100 further left, so without the clip their first slab would run over the
        // edge. With from = 40, it starts at -56. The rectangle takes left, top, right and bottom,
        // so width is its right edge here.
        canvas.ClipRect(new(from, -4, width, TileSize + 8));
        for (var row = 0; row < 4; row++)
            for (var column = 0; column < 4; column++)
                canvas.Fill(Shape.Box(from + column * 200 - row % 2 * 100 + 4, row * 120 + 4, 192, 112, 16), (row + column) % 3 == 0 ? dark : light);
        canvas.Restore();
    }

    /// <summary>
    /// Draws a straight hedge. The length of a strip is a multiple of the distance between leaves. Otherwise, the joints between strips
    /// would be visible.
    /// </summary>
    static void DrawHedge(SKCanvas canvas, float width, Season season)
    {
        const float step = 40;
        var isWhite = season == Season.Winter;
        var (main, side) = isWhite ? (new SKColor(0xFF7CC4B0), new SKColor(0xFF3F9480)) : (new SKColor(0xFF5FC457), new SKColor(0xFF33943F));
        WithinStrip(canvas, () => canvas.Shadow(Shape.Box(width - 34, -60, 68, TileSize + 120, 0), 16, 0, 0.35f));
        DrawRow(34, 20, side);
        DrawRow(27, 18, main);
        // In the other seasons, light leaves are spread by a fixed formula, so strips look alike:
        // i * 29 % 49 gives 0, 29, 9 and so on, which keeps them within 24 units of the hedge's
        // middle.
        if (isWhite)
            DrawRow(22, 17, SKColors.White);
        else
            for (var i = 0; i < 24; i++)
                canvas.Fill(Shape.Oval(width - 24 + i * 29 % 49, i * 20 + 10, 8, 5), new SKColor(0xFF86DB6C));

        // Leaves on the right sit half a step lower than those on the left. The loop includes y =
        // TileSize, so the leaf on a joint is drawn by both strips.
        void DrawRow(float half, float leaf, SKColor color)
        {
            canvas.Fill(Shape.Box(width - half, -4, half * 2, TileSize + 8, 0), color);
            for (var y = 0f; y <= TileSize; y += step)
                canvas.Fill(Shape.Disc(width - half + leaf * 0.5f, y, leaf).Union(Shape.Disc(width + half - leaf * 0.5f, y + step / 2, leaf)), color);
        }
    }

    /// <summary>Draws a wall seen from above, with a row of windows.</summary>
    static void DrawWall(SKCanvas canvas, float width, Tone tone)
    {
        WithinStrip(canvas, () => canvas.Shadow(Shape.Box(width - 34, -60, 50, TileSize + 120, 0), 18, 0, 0.35f));
        canvas.Fill(Shape.Box(width - 34, -4, 50, TileSize + 8, 0), tone.Side);
        canvas.Fill(Shape.Box(width - 26, -4, 42, TileSize + 8, 0), SKColors.White);
        for (var y = 8; y < TileSize; y += 120)
            canvas.Fill(Shape.Box(width - 20, y, 24, 104, 8), tone.Light, tone.Main);
    }
}
