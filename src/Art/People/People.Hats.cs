/*
 * Draws the hats that go on top of a finished head, in the head's own coordinates. WornHat makes
 * the picture and tilts it by 4 degrees towards the side of the gaze, and DrawHat chooses the
 * shape. The crown and the party hat are painted there in full, while the others share DrawBrim
 * and DrawHatTop.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public enum Hat
{
    /// <summary>A hat with stripes and a star. Some passengers wear it on festive days.</summary>
    Festive,
    Crown,
    Top,
    Straw,
    Party,
}

public static partial class People
{
    /// <summary>A hat, drawn around the middle of the head that wears it.</summary>
    public static Picture WornHat(Hat hat, Tone tone, int gaze) => new($"hat/{hat}/{tone.Name}/{gaze}", new(-76, -100, 76, 60),
        canvas => canvas.At(0, 0, () => DrawHat(canvas, hat, tone), gaze switch { 1 => 4, 3 => -4, _ => 0 }));

    /// <summary>
    /// The tone colours the crown's jewels, the party hat's cone, and the bands of the straw and
    /// top hats. The festive hat ignores it and keeps its own colours.
    /// </summary>
    static void DrawHat(SKCanvas canvas, Hat hat, Tone tone)
    {
        switch (hat)
        {
            case Hat.Crown:
                var crown = Shape.Of("M-27 -14L-33 -46L-16 -32L0 -54L16 -32L33 -46L27 -14Q0 -5 -27 -14Z").Expanded(3);
                // A darker copy, 4 lower, peeks out below the crown and gives it thickness.
                canvas.Fill(crown.Moved(0, 4), Tone.Yellow.Deep);
                canvas.Fill(crown, Tone.Yellow.Light, Tone.Yellow.Main);
                // Half of the line's width falls outside the clip, so a light edge of 2.5 remains
                // inside the crown.
                canvas.Inside(crown, () => canvas.Line(crown, SKColors.White.Fade(0.8f), Tone.Yellow.Side.Fade(0.5f), 5));
                foreach (var (x, y) in ((float, float)[])[(-17, -19), (0, -17), (17, -19)])
                    canvas.Fill(Shape.Disc(x, y, 5.5f), tone.Light, tone.Side);
                break;
            case Hat.Party:
                var cone = Shape.Of("M-23 -17L0 -70L23 -17Q0 -7 -23 -17Z").Expanded(3);
                canvas.Fill(cone.Moved(0, 3), tone.Deep);
                canvas.Fill(cone, tone.Light, tone.Main);
                // The stripes run past both sides of the cone, and the clip trims them to its
                // slanted edges.
                canvas.Inside(cone, () =>
                {
                    canvas.Line(Shape.Of("M-30 -20L30 -36M-30 -42L30 -58"), SKColors.White, 8);
                    canvas.Fill(Shape.Of("M8 -80L40 0H14Z"), tone.Side.Fade(0.3f));
                });
                canvas.Fill(Shape.Star(0, -72, 15, 10, 8).Expanded(2), Tone.Yellow.Light, Tone.Yellow.Main);
                break;
            case Hat.Straw:
                // The brim comes first, so that the top of the hat stands on it and hides its
                // middle.
                DrawBrim(canvas, Tone.Wood, 50);
                DrawHatTop(canvas, Shape.Of("M-28 -16C-28 -58 28 -58 28 -16Q0 -8 -28 -16Z"), Tone.Wood, tone);
                break;
            case Hat.Top:
                DrawBrim(canvas, Tone.Navy, 42);
                DrawHatTop(canvas, Shape.Of("M-25 -16L-28 -62Q0 -70 28 -62L25 -16Q0 -8 -25 -16Z"), Tone.Navy, tone);
                break;
            default:
                DrawBrim(canvas, Tone.Blue, 42);
                var top = Shape.Of("M-25 -16L-28 -64Q0 -72 28 -64L25 -16Q0 -8 -25 -16Z");
                DrawHatTop(canvas, top, Tone.Pearl, Tone.Blue);
                // These stripes are painted after the band, so they have to stop where it begins:
                // the middle one ends at -28, and its round tip reaches 4 further, to -24.
                canvas.Inside(top, () => canvas.Line(Shape.Of("M-17 -70V-30M0 -74V-28M17 -70V-30"), Tone.Red.Light, Tone.Red.Main, 8));
                canvas.Fill(Shape.Star(0, -21, 8, 3.8f), SKColors.White);
                break;
        }
    }

    static void DrawBrim(SKCanvas canvas, Tone tone, float half)
    {
        // The lower oval shows only as a dark edge, because the bright one covers it from 4 higher
        // up.
        canvas.Fill(Shape.Oval(0, -10, half, 13), tone.Deep);
        canvas.Fill(Shape.Oval(0, -14, half, 13), tone.Light, tone.Main);
    }

    static void DrawHatTop(SKCanvas canvas, SKPath top, Tone tone, Tone band)
    {
        canvas.Fill(top, tone.Light, tone.Main, 0, 0.7f);
        canvas.Inside(top, () =>
        {
            // The band starts and ends at 34 on either side, outside the hat, so that the clip
            // gives it clean ends on tops of different widths.
            canvas.Line(Shape.Of("M-34 -23Q0 -13 34 -23"), band.Main, band.Side, 13);
            canvas.Line(top, SKColors.White.Fade(0.6f), tone.Side.Fade(0.3f), 5);
        });
    }
}
