/*
 * Draws the sceneries behind the menus, from sea and quay to mountains, airport, station and
 * clouds, as strips that fit together side by side. Each scene paints from back to front around an
 * origin on the ground in the middle of the strip, with heights as negative y, so the order of
 * calls decides what hides what. Shapes that cross an end of the strip go through `DrawWrapped`,
 * or else they would be cut where two strips meet. The window properties hold positions that match
 * the walls drawn here, so a wall and its windows must be moved together.
 */
using SkiaSharp;

namespace CoachHop.Art;

public static partial class MenuBackgrounds
{
    /// <summary>
    /// Areas that cover the whole picture use `Left` and `FullWidth`. Series of repeated shapes
    /// count from `Edge`, the left end of the part that repeats.
    /// </summary>
    const float Left = Art.Town.Left, FullWidth = Art.Town.FullWidth, Edge = -Art.Town.StripWidth / 2;

    /// <summary>
    /// Each row has to fit its wall: the first runs from -516 to -516 + 3 * 58 + 40 = -302, inside
    /// the warehouse from -536 to -278.
    /// </summary>
    static SKRect[] QuayWindows => [.. Row(-516, -150, 4, 58), .. Row(372, -120, 3, 54)];
    /// <summary>
    /// The middle row belongs to the gable of the left chalet. Its top at -206 is above the wall,
    /// which ends at -150, so it has to stay narrow enough for the sloping roof.
    /// </summary>
    static SKRect[] ChaletWindows => [.. Row(-322, -116, 3, 62), .. Row(-292, -206, 2, 62), .. Row(262, -112, 2, 66)];
    /// <summary>
    /// The last window is the wide pane of the control tower, not part of the hall.
    /// </summary>
    static SKRect[] TerminalWindows => [.. Row(-520, -190, 12, 62), SKRect.Create(345, -398, 110, 42)];
    static SKRect[] StationWindows => [.. Row(-508, -196, 5, 62), .. Row(246, -196, 5, 62), .. Row(-508, -108, 5, 62), .. Row(246, -108, 5, 62)];

    /// <summary>Windows side by side.</summary>
    static IEnumerable<SKRect> Row(float x, float y, int count, float step) =>
        Enumerable.Range(0, count).Select(i => SKRect.Create(x + i * step, y, 40, 52));

    /// <summary>The sea with islands, a lighthouse and sails.</summary>
    static void DrawIslands(SKCanvas canvas)
    {
        // The ovals are centred at -140 and `height` is their radius upwards, so the first island
        // rises to -260. The sea, painted later from -150 down, hides their lower halves.
        foreach (var (x, width, height) in ((float, float, float)[])[(-470, 330, 120), (-60, 420, 76), (420, 380, 140)])
            canvas.DrawWrapped(() => canvas.Fill(Shape.Oval(x, -140, width / 2, height), new SKColor(0xFF8FD0B4), new SKColor(0xFFB7E6D2)));
        canvas.Fill(Shape.Of("M-376 -146L-360 -400H-312L-296 -146Z").Expanded(4), SKColors.White, new SKColor(0xFFDCEBFA));
        foreach (var y in (ReadOnlySpan<float>)[-368, -300, -232])
            canvas.Fill(Shape.Box(-366, y, 60, 30, 4), new SKColor(0xFFFF8F88));
        canvas.Fill(Shape.Box(-358, -440, 44, 44, 10), new SKColor(0xFFFFE79A), Tone.Yellow.Light);
        canvas.Fill(Shape.Of("M-366 -438L-336 -466L-306 -438Z").Expanded(4), new SKColor(0xFFF2726E));
        canvas.Fill(Shape.Box(Left, -150, FullWidth, 180, 0), new SKColor(0xFF8ADBF8), new SKColor(0xFF5CBDF0));
        // The remainder scatters the waves without randomness: the first four lie at -128, -81,
        // -124 and -77. Each is 72 wide in a step of 88, so they never touch.
        for (var i = 0; i < 12; i++)
            canvas.Line(Shape.Of($"M{Edge + 30 + i * 88} {-128 + i * 47 % 90}q18 -12 36 0t36 0"), SKColors.White.Fade(0.6f), 5);
        // The boats come after the sea to float in front of it. The second is lower and larger, so
        // it seems nearer.
        DrawSailingBoat(canvas, 40, -130, 1);
        DrawSailingBoat(canvas, 250, -108, 1.3f);
    }

    static void DrawSailingBoat(SKCanvas canvas, float x, float y, float size) => canvas.At(x, y, () =>
    {
        canvas.Fill(Shape.Of("M4 -8V-112Q58 -60 58 -8Z").Expanded(2), SKColors.White, new SKColor(0xFFE0F1FF));
        canvas.Fill(Shape.Of("M-6 -8V-92Q-40 -50 -40 -8Z").Expanded(2), new SKColor(0xFFFFB9A8), new SKColor(0xFFFF9488));
        canvas.Fill(Shape.Of("M-52 0H66L48 24H-34Z").Expanded(3), SKColors.White, new SKColor(0xFFC5DCF2));
    }, scale: size);

    /// <summary>Draws warehouses at both ends of the strip, and a crane. The view of the sea stays open between them.</summary>
    static void DrawQuay(SKCanvas canvas)
    {
        // The walls end at -536 and 536, but the eaves reach 6 further and are then expanded by 7,
        // which is why both houses are wrapped.
        canvas.DrawWrapped(() => DrawHouse(canvas, -536, 258, 190, Tone.Red.Washed(haze, 0.4f), 54));
        canvas.DrawWrapped(() => DrawHouse(canvas, 352, 184, 160, Tone.Blue.Washed(haze, 0.35f), 44));
        DrawWindows(canvas, QuayWindows);
        var crane = Tone.Orange.Washed(haze, 0.25f);
        canvas.Line(Shape.Of("M270 10V-330M326 10V-330M270 -20L326 -110L270 -200L326 -290"), crane.Main, crane.Side, 13);
        canvas.Line(Shape.Of("M130 -330H420M298 -410L160 -334M298 -410L400 -334M298 -410V-330"), crane.Light, crane.Main, 13);
        // The cable hangs at x = 168, the middle of the container below it (128 to 208). Move both
        // together.
        canvas.Line(Shape.Of("M168 -326V-250"), Tone.Navy.Light, 5);
        new Block(new(128, -250, 208, -196), 8, 0, Tone.Teal.Washed(haze, 0.3f)) { Shadow = 0, Gloss = 0.4f }.Draw(canvas);
        // The quay is painted last to cover the feet of the houses and the crane, which reach
        // below the ground to y = 10.
        canvas.Fill(Shape.Box(Left, -14, FullWidth, 40, 0), new SKColor(0xFFF4E3C6), new SKColor(0xFFE2CBA5));
    }

    static void DrawPeaks(SKCanvas canvas)
    {
        // The highest peak is last, so it stands in front of the other two.
        foreach (var (x, width, height) in ((float, float, float)[])[(-400, 460, 330), (330, 520, 380), (-60, 560, 450)])
        {
            var half = width / 2;
            var cap = height * 0.42f;
            // Half the width of the snow at its lower edge, from similar triangles. For the peak
            // of 560 by 450, `cap` is 189 and `side` is 280 * 189 / 450 = 117.6, so the snow
            // follows the slopes.
            var side = half * cap / height;
            var low = -height + cap;
            canvas.DrawWrapped(() =>
            {
                canvas.Fill(Shape.Of($"M{x - half} 20L{x} {-height}L{x + half} 20Z").Expanded(10),
                    new SKColor(0xFF9FC4F2), new SKColor(0xFFCFE6FF));
                // A translucent triangle darkens the right slope. It comes before the snow, which
                // therefore stays white.
                canvas.Fill(Shape.Of($"M{x} {-height}L{x + half} 20H{x + half * 0.2f}Z").Expanded(8), new SKColor(0xFF7FAAE4).Fade(0.5f));
                canvas.Fill(Shape.Of($"M{x} {-height}L{x + side} {low}L{x + side * 0.45f} {low - 26}L{x} {low + 22}"
                    + $"L{x - side * 0.5f} {low - 30}L{x - side} {low}Z")
                    .Expanded(9), SKColors.White, new SKColor(0xFFEAF4FF));
            });
        }
    }

    static void DrawChalets(SKCanvas canvas)
    {
        // The sizes repeat after four trees: 0.95, 1.11, 1.27 and 1.43. The outer trees are wider
        // than the space left at the ends, so they're wrapped.
        for (var i = 0; i < 9; i++)
            canvas.DrawWrapped(() => DrawPine(canvas, -505 + i * 126, 0.95f + i * 5 % 4 * 0.16f));
        DrawChalet(canvas, -230, 270, 150);
        DrawChalet(canvas, 325, 210, 130);
        DrawWindows(canvas, ChaletWindows);
        canvas.Fill(Shape.Box(Left, -12, FullWidth, 40, 0), SKColors.White, new SKColor(0xFFDCE9F8));
    }

    /// <summary>
    /// Here `x` is the middle of the house, whereas `DrawHouse` takes the left edge. The gable
    /// always adds 130 to `height`.
    /// </summary>
    static void DrawChalet(SKCanvas canvas, float x, float width, float height)
    {
        var left = x - width / 2;
        var right = x + width / 2;
        canvas.Fill(Shape.Box(left, -height, width, height + 10, 10), new SKColor(0xFFD79A62), new SKColor(0xFFB9774A));
        canvas.Fill(Shape.Of($"M{left} {-height}L{x} {-height - 130}L{right} {-height}Z").Expanded(4),
            new SKColor(0xFFE3AC74), new SKColor(0xFFC98A58));
        // The snowy roof is a thick line that hides the gable's slanted edges. It overhangs the
        // walls by 34 on each side.
        canvas.Line(Shape.Of($"M{left - 34} {-height + 20}L{x} {-height - 146}L{right + 34} {-height + 20}"),
            SKColors.White, new SKColor(0xFFD5E6FA), 34);
    }

    static void DrawPine(SKCanvas canvas, float x, float size) => canvas.At(x, 0, () =>
    {
        canvas.Line(Shape.Of("M0 0V-50"), new SKColor(0xFF9A6540), 18);
        // Tiers are 104 high but only 62 apart, so each one overlaps the tier below by 42, and the
        // tree gets narrower from 78 to 44.
        for (var i = 0; i < 3; i++)
        {
            var y = -40 - i * 62f;
            var half = 78 - i * 17f;
            canvas.Fill(Shape.Of($"M{-half} {y}L0 {y - 104}L{half} {y}Z").Expanded(8), new SKColor(0xFF63B592), new SKColor(0xFF3E8F74));
            // The snow's corners are 42 below the tip of a tier that is 104 high, where the slope
            // is about 0.4 of `half` wide. Change 0.42 along with these heights.
            canvas.Fill(Shape.Of($"M{-half * 0.42f} {y - 62}L0 {y - 104}L{half * 0.42f} {y - 62}L0 {y - 50}Z").Expanded(7), SKColors.White);
        }
    }, scale: size);

    static void DrawHills(SKCanvas canvas)
    {
        foreach (var (x, width, height) in ((float, float, float)[])[(-430, 640, 210), (380, 700, 250), (-20, 620, 170)])
            canvas.DrawWrapped(() => canvas.Fill(Shape.Oval(x, 20, width / 2, height), new SKColor(0xFF9EDDB8), new SKColor(0xFFC9F0DA)));
        // The tail is on the left, so the negative turn lifts the nose and the plane climbs. Its
        // wing is drawn last, across the body.
        canvas.At(-250, -330, () =>
        {
            canvas.Fill(Shape.Of("M-70 0Q-60 -20 40 -18Q78 -16 84 0Q60 16 -50 14Z").Expanded(3), SKColors.White, new SKColor(0xFFD6E8FA));
            canvas.Fill(Shape.Of("M-66 -6L-88 -48H-68L-38 -14Z").Expanded(2), new SKColor(0xFF7FC0FF));
            canvas.Fill(Shape.Of("M10 2L-34 44H-14L40 6Z").Expanded(2), new SKColor(0xFFB9D6F4));
        }, turn: -8);
    }

    /// <summary>Draws an airport with a long hall of glass and a control tower.</summary>
    static void DrawTerminal(SKCanvas canvas)
    {
        var wall = Tone.Blue.Washed(haze, 0.5f);
        canvas.Fill(Shape.Of("M352 10L370 -350H430L448 10Z").Expanded(4), SKColors.White, new SKColor(0xFFCFE0F4));
        canvas.Fill(Shape.Of("M330 -414H470L448 -340H352Z").Expanded(6), wall.Main, wall.Side);
        canvas.Fill(Shape.Box(322, -430, 156, 24, 12), SKColors.White, new SKColor(0xFFDCE9F8));
        canvas.Line(Shape.Of("M400 -430V-466"), Tone.Red.Light, 8);
        canvas.DrawWrapped(() =>
        {
            canvas.Fill(Shape.Of("M-540 10V-230Q-170 -350 262 -230V10Z"), new SKColor(0xFFE8F2FF), new SKColor(0xFFC5DCF4));
            canvas.Line(Shape.Of("M-556 -222Q-170 -350 282 -222"), SKColors.White, wall.Light, 26);
            canvas.Fill(Shape.Box(-540, -118, 802, 18, 0), wall.Main);
        });
        // This has to follow both the tower and the hall, because the list has windows for each of
        // them.
        DrawWindows(canvas, TerminalWindows);
        for (var i = 0; i < 6; i++)
            canvas.Fill(Shape.Box(-516 + i * 130, -88, 104, 98, 10), new SKColor(0xFF8BCBF2), new SKColor(0xFFE3F6FF));
    }

    /// <summary>Draws a station: a hall with a large arched window and a clock, and a wing on either side.</summary>
    static void DrawStation(SKCanvas canvas)
    {
        var wall = Tone.Orange.Washed(haze, 0.6f);
        var roof = Tone.Teal.Washed(haze, 0.3f);
        // The wings end exactly at -540 and 540. Only their roofs stick out beyond that, so only
        // these are wrapped.
        foreach (var x in (ReadOnlySpan<float>)[-540, 214])
        {
            canvas.Fill(Shape.Box(x, -230, 326, 240, 8), wall.Light, wall.Main);
            canvas.DrawWrapped(() =>
                canvas.Fill(Shape.Of($"M{x - 4} -226L{x + 24} -280H{x + 302}L{x + 330} -226Z").Expanded(5), roof.Light, roof.Main));
        }
        DrawWindows(canvas, StationWindows);
        // The hall comes after the wings to cover the inner ends of their roofs.
        canvas.Fill(Shape.Of("M-214 10V-300Q-214 -420 0 -420Q214 -420 214 -300V10Z").Expanded(6), wall.Light, wall.Main);
        canvas.Line(Shape.Of("M-222 -290Q-214 -428 0 -428Q214 -428 222 -290"), roof.Light, roof.Main, 26);
        DrawArch(canvas, new(0xFF8BCBF2), new(0xFFE3F6FF));
        // The clock must follow the arch: its rim reaches down to -308, over the arch's white
        // frame, whose top is at -325.
        canvas.Fill(Shape.Disc(0, -352, 44), Tone.Navy.Light, Tone.Navy.Main);
        canvas.Fill(Shape.Disc(0, -352, 35), SKColors.White, new SKColor(0xFFE8F0FF));
        canvas.Line(Shape.Of("M0 -376V-352L16 -342"), Tone.Navy.Side, 7);
    }

    /// <summary>
    /// Shares its outline and bars with the arch of the station, so the two match exactly when one
    /// is laid over the other.
    /// </summary>
    static void DrawLitArch(SKCanvas canvas) => DrawArch(canvas, Tone.Yellow.Main, new(0xFFFFE9A6));

    static void DrawArch(SKCanvas canvas, SKColor above, SKColor below)
    {
        var arch = Shape.Of("M-150 10V-190Q-150 -316 0 -316Q150 -316 150 -190V10Z");
        // The larger white shape stays visible around the glass as a frame 9 wide.
        canvas.Fill(arch.Expanded(9), SKColors.White);
        canvas.Fill(arch, above, below);
        // The bars are longer than the opening on purpose; `Inside` trims them to its curved edge.
        canvas.Inside(arch, () => canvas.Line(Shape.Of("M-75 10V-330M0 10V-330M75 10V-330M-160 -190H160"), SKColors.White, 9));
    }

    /// <summary>A bank of clouds far above the ground.</summary>
    static void DrawClouds(SKCanvas canvas, int first, SKColor above, SKColor below)
    {
        const int count = 8;
        for (var row = 0; row < 3; row++)
            // The puffs at one end are repeated at the other, so that strips fit together. Each puff covers a part of the one before.
            for (var i = -1; i <= count; i++)
            {
                // Maps -1 to 7 and 8 to 0, so a repeated puff has the size and height of its twin,
                // 8 * 135 = 1080 away. This distance must equal the strip's width.
                var kind = (i + count) % count;
                var x = Edge + 70 + i * 135;
                // Gives 78, 95, 112 or 129. Even two of the smallest puffs overlap, as neighbours
                // are at most about 145 apart. A negative `first` could make the remainder
                // negative and break this.
                var size = 78 + (kind * 5 + row * 3 + first) % 4 * 17;
                var puff = Shape.Disc(x, -190 + row * 92 - (kind + row + first) % 3 * 26, size);
                canvas.Fill(puff, above, below);
            }
        canvas.Fill(Shape.Box(Left, -20, FullWidth, 50, 0), new SKColor(0xFFDDF0FF));
    }

    /// <summary>
    /// `x` is the left edge, and `roof` is the height of the gable above the wall. The door keeps
    /// its height of 76 whatever the size of the house.
    /// </summary>
    static void DrawHouse(SKCanvas canvas, float x, float width, float height, Tone wall, float roof)
    {
        canvas.Fill(Shape.Box(x, -height, width, height + 10, 6), wall.Light, wall.Main);
        canvas.Fill(Shape.Of($"M{x - 6} {-height}L{x + width / 2} {-height - roof}L{x + width + 6} {-height}Z").Expanded(7), wall.Side, wall.Deep);
        canvas.Fill(Shape.Box(x + width * 0.3f, -76, width * 0.4f, 86, 8), wall.Side);
    }

    static void DrawWindows(SKCanvas canvas, SKRect[] windows)
    {
        foreach (var window in windows)
        {
            // `Inflate` returns a larger copy, so the pane drawn next keeps its size and leaves a
            // frame of 5 around it.
            canvas.Fill(Shape.Box(SKRect.Inflate(window, 5, 5), 11), SKColors.White.Fade(0.9f));
            canvas.Fill(Shape.Box(window, 8), new SKColor(0xFF7FC0EE), new SKColor(0xFFBFE6FF));
        }
    }
}
