/*
 * Paints vehicles that don't run on ordinary coach wheels, each by one method that draws straight
 * onto the canvas it is given. The order of calls is the depth order: whatever is painted later
 * covers what came before, so legs, fins, masts and shafts come first and the hull then hides
 * their ends. Bands and shading are drawn larger than the hull and kept to its outline by Inside.
 * Coordinates are fixed numbers with the ground near y = 0 and negative y upwards, so parts that
 * touch must be moved together. Door, spray and chimney helpers serve the larger drawings.
 */
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Coaches
{
    /// <summary>
    /// The legs start at y = -120 and the fin's foot reaches down to -330, both within the body's
    /// outline. The body is filled after them and hides these ends, so painting it earlier would
    /// leave them lying on top of it.
    /// </summary>
    static void DrawAeroplane(SKCanvas canvas, Tone tone)
    {
        canvas.Shadow(Shape.Oval(0, 4, 440, 20), 34, 0, 0.45f);
        canvas.Line(Shape.Of("M-58 -120V-30M300 -120V-30"), Tone.Grey.Side, 16);
        var fin = Shape.Of("M-440 -560H-360L-238 -330H-430Z").Expanded(8);
        canvas.Fill(fin, Tone.Blue.Light, Tone.Blue.Main);
        // The stripe runs from x = -470 to -200, past both edges of the fin, so that its cut ends
        // follow the fin's slanted sides.
        canvas.Inside(fin, () => canvas.Line(Shape.Of("M-470 -500H-200"), SKColors.White, 14));
        var body = Shape.Of("M-470 -350C-380 -372 -320 -378 -240 -378H240C380 -378 470 -310 496 -246C476 -172 380 -108 220 -108H-120"
            + "C-300 -112 -420 -250 -470 -350Z").Expanded(6);
        canvas.Fill(body, SKColors.White, tone.Main, 0, 0.6f);
        canvas.Inside(body, () =>
        {
            canvas.Fill(Shape.Of("M-480 -196C-200 -226 200 -226 520 -196V-80H-480Z"), Tone.Blue.Light, Tone.Blue.Main);
            canvas.Line(Shape.Of("M-480 -198C-200 -228 200 -228 520 -198"), SKColors.White, 9);
            canvas.Fill(Shape.Box(-480, -140, 1000, 60, 0), Tone.Blue.Side.Fade(0.6f));
            // The stroke is centred on the outline and its outer half is cut away, so a width of
            // 10 leaves a rim of 5.
            canvas.Line(body, SKColors.White, Tone.Blue.Side.Fade(0.3f), 10);
        });
        for (var i = 0; i < 6; i++)
        {
            // Windows 62 wide stand 88 apart, which leaves gaps of 26. The last one starts at 140
            // and ends at 202, short of the door at 240. Windows 1 and 4 get riders 3 and 6,
            // placed at x + 24, a little left of the pane's middle at x + 31.
            var x = -300 + i * 88;
            DrawWindow(canvas, Shape.Box(x, -338, 62, 86, 28), tone, i is 1 or 4 ? Rider(i + 2) : null, x + 24);
        }
        DrawWindow(canvas, Shape.Of("M340 -340H372C410 -326 434 -300 446 -270H340Z").Expanded(6), tone, (Look.Driver, Tone.Navy, 1),
            378, -192);
        DrawHatch(canvas, tone, 240, -344, 196);
        var engine = Shape.Box(-40, -140, 190, 84, 40);
        canvas.Fill(engine, Tone.Blue.Light, Tone.Blue.Side);
        canvas.Fill(Shape.Oval(138, -98, 20, 37), SKColors.White, Tone.Grey.Main);
        canvas.Fill(Shape.Oval(140, -98, 12, 28), Tone.Navy.Deep);
        var wing = Shape.Of("M150 -190L-40 -196L-270 -92L-210 -84Z").Expanded(9);
        // The same outline, 8 units lower and in a darker colour, shows below the wing as its
        // thickness. It has to be painted before the wing itself.
        canvas.Fill(wing.Moved(0, 8), tone.Side);
        canvas.Fill(wing, SKColors.White, tone.Main);
    }

    /// <summary>
    /// Builds the ship from top to bottom, so that each part hides the foot of the one before: the
    /// upper deck starts at -440, above the chimney's foot at -430, the lower deck overlaps the
    /// upper one by 10, and the hull overlaps the lower deck by 14. The spray comes last, over the
    /// hull's bottom edge.
    /// </summary>
    static void DrawFerry(SKCanvas canvas, Tone tone)
    {
        DrawChimney(canvas, -150);
        DrawDeck(new(-250, -440, 190, -330), 3, 102);
        DrawDeck(new(-340, -340, 290, -200), 5, 126);
        DrawWindow(canvas, Shape.Of("M80 -422H148L163 -354H80Z").Expanded(5), Tone.Blue, (Look.Driver, Tone.Navy, 1), 112, -276);
        var hull = Shape.Of("M-470 -214H400C440 -214 476 -232 504 -250C492 -150 440 -40 390 -8H-410"
            + "C-450 -40 -470 -130 -470 -214Z").Expanded(6);
        canvas.Fill(hull, SKColors.White, tone.Main);
        canvas.Inside(hull, () =>
        {
            canvas.Fill(Shape.Box(-500, -186, 1040, 26, 0), Tone.Blue.Light, Tone.Blue.Main);
            canvas.Fill(Shape.Box(-500, -70, 1040, 80, 0), Tone.Red.Main, Tone.Red.Side);
            canvas.Line(hull, SKColors.White, tone.Side.Fade(0.4f), 10);
        });
        for (var i = 0; i < 6; i++)
        {
            canvas.Fill(Shape.Disc(-360 + i * 124, -116, 26), Tone.Blue.Side);
            canvas.Fill(Shape.Disc(-360 + i * 124, -116, 19), new SKColor(0xFF7FC8F5), new SKColor(0xFFD9F4FF));
        }
        DrawSpray(canvas, 420);

        // Uses the canvas and tone of the enclosing method. The caller must choose a count and
        // spacing that fit the box, as nothing here limits them: 5 windows 126 apart in the lower
        // deck end at x = 265, inside its right edge at 290.
        void DrawDeck(SKRect box, int windows, int apart)
        {
            var deck = Shape.Box(box, 24);
            canvas.Fill(deck, SKColors.White, tone.Main);
            canvas.Inside(deck, () => canvas.Line(deck, SKColors.White, tone.Side, 10));
            for (var i = 0; i < windows; i++)
            {
                // Each window is centred in its own slot. On the upper deck, -250 + 0.5 * 102 puts
                // the first middle at -199, and the next ones follow at -97 and 5.
                var x = box.Left + (i + 0.5f) * apart;
                var pane = Shape.Box(x - 38, box.Top + 22, 76, 66, 16);
                // Odd windows are occupied. Adding the window count gives the decks different
                // riders: 4 on the upper deck, 6 and 8 on the lower one. The feet are measured
                // from the top of the deck, so people move with it.
                DrawWindow(canvas, pane, Tone.Blue, i % 2 == 1 ? Rider(i + windows) : null, x - 8, box.Top + 156);
            }
        }
    }

    /// <summary>
    /// The tower's foot at -320 lies below the body's top at -346, and the tail's tip at x = -400
    /// lies inside the body. Both must therefore be painted before the body.
    /// </summary>
    static void DrawSubmarine(SKCanvas canvas, Tone tone)
    {
        canvas.Line(Shape.Of("M-20 -420V-510H40"), tone.Side, 20);
        canvas.Fill(Shape.Box(34, -528, 26, 38, 10), Tone.Navy.Main, Tone.Navy.Deep);
        var tower = Shape.Of("M-130 -320L-100 -440H90L130 -320Z").Expanded(12);
        canvas.Fill(tower, Tone.Red.Light, Tone.Red.Main);
        // The two blades are centred 52 above and below the shaft at y = -176. As they reach 48
        // from their middles, a gap of 8 stays between them.
        foreach (var turn in (ReadOnlySpan<int>)[-1, 1])
            canvas.Fill(Shape.Oval(-502, -176 + turn * 52, 17, 48), Tone.Orange.Light, Tone.Orange.Side);
        canvas.Fill(Shape.Of("M-400 -176L-486 -290V-62Z").Expanded(10), Tone.Red.Light, Tone.Red.Side);
        var body = Shape.Of("M-470 -176C-440 -300 -260 -346 -60 -346H180C380 -346 488 -270 488 -176C488 -82 380 -10 180 -10H-60"
            + "C-260 -10 -440 -52 -470 -176Z");
        canvas.Fill(body, tone.Light, tone.Main, 0, 0.6f);
        canvas.Inside(body, () =>
        {
            canvas.Fill(Shape.Box(-500, -84, 1000, 90, 0), tone.Side.Fade(0.7f), tone.Deep.Fade(0.7f));
            canvas.Line(body, SKColors.White.Fade(0.8f), tone.Side.Fade(0.2f), 14);
        });
        DrawPorthole(-270, 60, (Look.Of(3), Tone.Pink, 1), -86);
        DrawPorthole(-110, 60, null, -86);
        DrawPorthole(50, 60, (Look.Of(8), Tone.Green, 2), -86);
        DrawPorthole(230, 86, (Look.Driver, Tone.Navy, 1), -76);
        DrawSpray(canvas, 400);

        // Paints the ring first, 12 wider than the glass, so that the window leaves only its rim
        // visible. The rings just fit side by side: 16 units lie between the small ones and 10
        // before the large one, so a larger radius needs new positions too.
        void DrawPorthole(float x, float radius, (Look, Tone, int)? person, float feet)
        {
            canvas.Fill(Shape.Disc(x, -190, radius + 12), SKColors.White, Tone.Grey.Main);
            DrawWindow(canvas, Shape.Disc(x, -190, radius), tone, person, x, feet);
        }
    }

    static void DrawCableCar(SKCanvas canvas, Tone tone)
    {
        canvas.Shadow(Shape.Oval(0, 30, 330, 16), 40, 0, 0.35f);
        // The lower ends at -404 disappear behind the cabin and the upper ones at -530 behind the
        // bar, both of which are painted later.
        canvas.Line(Shape.Of("M-150 -404L-60 -530M150 -404L60 -530"), Tone.Navy.Main, 18);
        canvas.Fill(Shape.Box(-110, -560, 220, 40, 18), Tone.Navy.Light, Tone.Navy.Side);
        foreach (var x in (ReadOnlySpan<float>)[-76, 76])
            canvas.Fill(Shape.Disc(x, -566, 24), SKColors.White, Tone.Grey.Side);
        var cabin = Shape.Of("M-330 -410H330C380 -320 380 -170 330 -60H-330C-380 -170 -380 -320 -330 -410Z").Expanded(14);
        canvas.Fill(cabin, tone.Light, tone.Main, 0, 0.5f);
        canvas.Inside(cabin, () =>
        {
            canvas.Fill(Shape.Box(-400, -176, 800, 24, 0), SKColors.White);
            canvas.Fill(Shape.Box(-400, -100, 800, 80, 0), tone.Side.Fade(0.7f), tone.Deep.Fade(0.7f));
            canvas.Line(cabin, SKColors.White.Fade(0.8f), tone.Side.Fade(0.2f), 14);
        });
        // The index picks the person and the value places the window. The middle window stays
        // empty, and the others get looks 6 and 8 with clothes 1 and 3.
        foreach (var (i, x) in new[] { -316, -166, 30 }.Index())
            DrawWindow(canvas, Shape.Box(x, -376, 128, 160, 28), tone, i == 1 ? null : (Look.Of(i + 6), Tone.Passengers[i + 1], 2), x + 64);
        canvas.At(22, 0, () => DrawDoor(canvas, tone));
    }

    static void DrawAirship(SKCanvas canvas, Tone tone)
    {
        canvas.Shadow(Shape.Oval(0, 34, 380, 16), 44, 0, 0.3f);
        foreach (var way in (ReadOnlySpan<int>)[-1, 1])
        {
            // The sign of way mirrors the fin about the hull's axis at y = -390: -1 puts its outer
            // corners at -540 and -520, and 1 puts them at -240 and -260.
            var fin = Shape.Of($"M-300 -390L-500 {-390 + way * 150}L-540 {-390 + way * 130}L-470 -390Z").Expanded(10);
            canvas.Fill(fin, Tone.Blue.Light, Tone.Blue.Main);
        }
        var hull = Shape.Oval(0, -390, 520, 172);
        canvas.Fill(hull, tone.Light, tone.Main, 0, 0.6f);
        canvas.Inside(hull, () =>
        {
            foreach (var half in (ReadOnlySpan<float>)[34, 112])
            {
                // A ring between two ovals of equal length but different height is thick in the
                // middle and tapers to nothing at both ends, like a stripe on a rounded hull. For
                // 34 the half heights are 56 and 18, so the band is 38 thick at the middle.
                var band = Shape.Oval(0, -390, 520, half + 22).Without(Shape.Oval(0, -390, 520, half - 16));
                canvas.Fill(band, SKColors.White, Tone.Cream.Main);
            }
            // Taking away a copy raised by 46 leaves a crescent along the underside, which serves
            // as shading.
            canvas.Fill(hull.Without(hull.Moved(0, -46)), tone.Deep.Fade(0.35f));
            canvas.Line(hull, SKColors.White.Fade(0.85f), tone.Side.Fade(0.3f), 14);
        });
        canvas.Line(Shape.Of("M-190 -236V-180M210 -236V-180"), Tone.Navy.Main, 12);
        var gondola = Shape.Of("M-290 -196H290C330 -196 330 -150 300 -100C280 -64 250 -50 210 -50H-230"
            + "C-270 -50 -290 -120 -290 -196Z").Expanded(8);
        canvas.Fill(gondola, Tone.Blue.Light, Tone.Blue.Main);
        canvas.Inside(gondola, () => canvas.Line(gondola, SKColors.White.Fade(0.8f), Tone.Blue.Side, 12));
        for (var i = 0; i < 3; i++)
        {
            var x = -262 + i * 108;
            DrawWindow(canvas, Shape.Box(x, -176, 92, 82, 20), Tone.Blue, i % 2 == 0 ? Rider(i) : null, x + 46, -26);
        }
        DrawWindow(canvas, Shape.Of("M176 -172H286Q302 -130 276 -96H176Z").Expanded(6), Tone.Blue, (Look.Driver, Tone.Navy, 1), 226, -20);
        DrawHatch(canvas, Tone.Pearl, 71, -182, 118);
    }

    /// <summary>Draws a single door with a small window.</summary>
    static void DrawHatch(SKCanvas canvas, Tone tone, float x, float y, float height)
    {
        // The position is the door's upper left corner. The pane keeps its size and offset
        // whatever the height is: 16 + 42 + 16 fills the width of 74, and the pane ends 72 below
        // the top, so a door must be taller than that.
        var door = Shape.Box(x, y, 74, height, 26);
        canvas.Fill(door.Expanded(5), tone.Side);
        canvas.Fill(door, SKColors.White, tone.Main);
        canvas.Fill(Shape.Box(x + 16, y + 22, 42, 50, 16), new SKColor(0xFF7FC8F5), new SKColor(0xFFC9EEFF));
    }

    /// <summary>
    /// Only x can be chosen, because the heights are fixed to suit the ferry's upper deck. The top
    /// is shifted 12 to the left of the foot, so the chimney leans backwards. Both bands are wider
    /// than the chimney and are trimmed to its slanted sides.
    /// </summary>
    static void DrawChimney(SKCanvas canvas, float x)
    {
        var chimney = Shape.Of($"M{x - 40} -430L{x - 52} -540H{x + 28}L{x + 40} -430Z").Expanded(6);
        canvas.Fill(chimney, Tone.Red.Light, Tone.Red.Main);
        canvas.Inside(chimney, () =>
        {
            canvas.Fill(Shape.Box(x - 80, -500, 160, 24, 0), SKColors.White);
            canvas.Fill(Shape.Box(x - 80, -560, 160, 28, 0), Tone.Navy.Deep);
        });
    }

    /// <summary>Draws the waves that cover the keel, and the foam at the bow.</summary>
    static void DrawSpray(SKCanvas canvas, float bow)
    {
        // Each "t80 0" adds a wave 80 wide whose control point mirrors the one before, so the
        // surface swings evenly about y = -16. Twelve of them lead from -480 to 480, where the
        // closing curve begins. Another count or width needs a new closing curve.
        var crest = "M-570 8Q-540 -30 -480 -16" + string.Concat(Enumerable.Repeat("t80 0", 12)) + "Q540 -30 570 8";
        canvas.Fill(Shape.Of(crest + "Z"), new SKColor(0xFF48A8EC), new SKColor(0xFF2E93E6));
        // The crest is left open here, so the white line follows the surface and not the straight
        // lower edge that closes the filled shape.
        canvas.Line(Shape.Of(crest), SKColors.White.Fade(0.85f), 9);
        var foam = Shape.Disc(bow, -16, 22).Union(Shape.Disc(bow + 32, -30, 28)).Union(Shape.Disc(bow + 70, -16, 20));
        canvas.Fill(foam, SKColors.White, new SKColor(0xFFCDEBFC));
    }
}
