/*
 * Paints the trophy, medals, crown, shield, badge and flag in layers, from back to front, around
 * 0,0. Each method works alone and keeps no state; the colour and the figure of a medal come from
 * its caller. Borders are often made by painting a wide dark line or a grown shape first and a
 * smaller light one over it, so the two sizes must be changed together.
 */
using SkiaSharp;

namespace CoachHop.Art;

// Icons for honours, such as trophies and medals.
public static partial class Icons
{
    static void DrawTrophy(SKCanvas canvas)
    {
        var handles = Shape.Of("M-24 -33H-39Q-39 -6 -16 -3M24 -33H39Q39 -6 16 -3");
        // The dark line is 5 units wider than the light one, which leaves a border of 2.5 on each
        // side. The cup, painted later, hides the inner ends of the handles.
        canvas.Line(handles, Tone.Yellow.Deep, 13);
        canvas.Line(handles, Tone.Yellow.Light, Tone.Yellow.Main, 8);
        var stem = Shape.Of("M-11 8H11Q11 17 17 25H-17Q-11 17 -11 8Z");
        canvas.Fill(stem, Tone.Yellow.Side, Ink.Mix(Tone.Yellow.Side, Tone.Yellow.Deep, 0.4f));
        DrawSolid(canvas, Shape.Of("M-27 -40H27C27 -13 18 0 6 0H-6C-18 0 -27 -13 -27 -40Z").Expanded(3), Tone.Yellow, 4);
        // This collar covers the joint between cup and stem, as the foot below covers the stem's
        // lower end at y 25.
        DrawSolid(canvas, Shape.Box(-16, 4, 32, 8, 4), Tone.Yellow, 3);
        DrawSolid(canvas, Shape.Box(-27, 23, 54, 14, 5), Tone.Purple, 6);
        canvas.Fill(Shape.Star(0, -20, 12, 6).Expanded(2), new SKColor(0xFFFFF9CF));
        DrawShine(canvas, "M-20 -33Q-20 -17 -13 -8", 4.5f);
    }

    /// <summary>Draws a medal for the first, second or third place, with that number on it. The ends of its ribbon show below.</summary>
    static void DrawMedal(SKCanvas canvas, Tone tone, char place)
    {
        const float y = -7;
        DrawRibbonEnd(-1);
        DrawRibbonEnd(1);
        DrawSolid(canvas, Shape.Star(0, y, 37, 32, 14).Expanded(1), tone, 6);
        var ground = Shape.Disc(0, y, 27);
        canvas.Fill(ground, Ink.Mix(tone.Side, tone.Main, 0.2f), Ink.Mix(tone.Main, tone.Side, 0.3f));
        canvas.Inside(ground, () => canvas.Line(ground, tone.Deep.Fade(0.5f), tone.Light, 5));
        var figure = Letter(place).Scaled(0.5f).Moved(0, y);
        // The second copy, 3 units lower, makes the figure's border thicker below than above.
        canvas.Fill(figure.Expanded(4).Union(figure.Expanded(4).Moved(0, 3)), tone.Deep);
        canvas.Fill(figure, SKColors.White);

        void DrawRibbonEnd(int side)
        {
            // A side of -1 or 1 mirrors the points: the outer corner is at x -33 or 33. The end is
            // drawn before the star, which hides its top.
            var end = Shape.Of($"M{side * 6} 20L{side * 27} 26L{side * 33} 51L{side * 21} 46L{side * 12} 52Z").Moved(0, y);
            canvas.Fill(end, Tone.Red.Light, Tone.Red.Side, 0.3f);
        }
    }

    static void DrawCrown(SKCanvas canvas)
    {
        DrawSolid(canvas, Shape.Of("M-34 26L-40 -20L-18 -2L0 -34L18 -2L40 -20L34 26Z").Expanded(4), Tone.Yellow, 6);
        foreach (var (x, y, tone) in ((float, float, Tone)[])[(0, 12, Tone.Red), (-20, 13, Tone.Blue), (20, 13, Tone.Green)])
            canvas.Fill(Shape.Disc(x, y, 6), tone.Light, tone.Side);
        // The balls sit on the three tips of the outline above, so they must move with it.
        foreach (var (x, y) in ((float, float)[])[(-40, -22), (0, -37), (40, -22)])
            canvas.Fill(Shape.Disc(x, y, 7), Tone.Yellow.Light, Tone.Yellow.Main);
    }

    static void DrawShield(SKCanvas canvas)
    {
        // The same outline as in Crests, grown by 3 rather than 8. The two are separate strings,
        // so a change to one does not reach the other.
        var shield = Shape.Of("M0 -40C12 -32 24 -30 35 -30C37 6 24 28 0 39C-24 28 -37 6 -35 -30C-24 -30 -12 -32 0 -40Z").Expanded(3);
        DrawSolid(canvas, shield, Tone.Blue, 6);
        canvas.Inside(shield, () => canvas.Fill(Shape.Box(0, -50, 50, 100, 0), Tone.Blue.Side.Fade(0.35f)));
        canvas.Fill(Shape.Star(0, -2, 18, 9).Expanded(3), SKColors.White, new SKColor(0xFFE2F1FF));
    }

    /// <summary>Draws the icon for badge points.</summary>
    static void DrawBadge(SKCanvas canvas)
    {
        DrawSolid(canvas, Shape.Star(0, 0, 41, 32, 12).Expanded(2), Tone.Yellow, 6);
        var ground = Shape.Disc(0, 0, 26);
        // Half of this line, 2.5 units, stays visible as a rim once the disc is painted over its
        // inner half.
        canvas.Line(ground, Tone.Yellow.Deep.Fade(0.6f), 5);
        canvas.Fill(ground, Tone.Purple.Light, Tone.Purple.Main, 0, 0.65f);
        canvas.Fill(Shape.Star(0, 0, 14, 7).Expanded(3), SKColors.White, new SKColor(0xFFE9EFFF));
    }

    static void DrawFlag(SKCanvas canvas)
    {
        canvas.Line(Shape.Of("M-26 -38V40"), Tone.Grey.Deep, 11);
        canvas.Line(Shape.Of("M-26 -38V40"), SKColors.White, Tone.Grey.Light, 6);
        // The lower edge is the upper one moved down by 38 and followed backwards, so both wave
        // alike. Growing the cloth by 2 makes it overlap the pole.
        DrawSolid(canvas, Shape.Of("M-20 -36C-4 -46 8 -26 34 -34V4C8 12 -4 -8 -20 2Z").Expanded(2), Tone.Red, 4);
    }
}
