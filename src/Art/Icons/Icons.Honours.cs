using SkiaSharp;

namespace CoachHop.Art;

/// <summary>What those get who are ahead of others.</summary>
public static partial class Icons
{
    static void Trophy(SKCanvas canvas)
    {
        canvas.Line(Shape.Of("M-24 -28H-38Q-38 -2 -16 0M24 -28H38Q38 -2 16 0"), Tone.Yellow.Deep, 13);
        canvas.Line(Shape.Of("M-24 -28H-38Q-38 -2 -16 0M24 -28H38Q38 -2 16 0"), Tone.Yellow.Light, Tone.Yellow.Main, 8);
        Solid(canvas, Shape.Box(-7, 6, 14, 20, 3), Tone.Yellow, 3);
        Solid(canvas, Shape.Of("M-27 -39H27C27 -10 20 12 0 12C-20 12 -27 -10 -27 -39Z").Swollen(3), Tone.Yellow, 5);
        Solid(canvas, Shape.Box(-25, 24, 50, 15, 5), Tone.Purple, 5);
        canvas.Fill(Shape.Star(0, -17, 11, 5.5f).Swollen(2), new SKColor(0xFFFFF9CF));
        Shine(canvas, "M-20 -30Q-20 -14 -14 -4", 5);
    }

    static void Medal(SKCanvas canvas, Tone tone, char place)
    {
        canvas.Fill(Shape.Of("M-30 -46H-10L6 -8L-8 2Z"), Tone.Blue.Main, Tone.Blue.Side);
        canvas.Fill(Shape.Of("M30 -46H10L-6 -8L8 2Z"), Tone.Blue.Light, Tone.Blue.Main);
        Solid(canvas, Shape.Disc(0, 12, 29), tone, 5);
        canvas.Fill(Shape.Disc(0, 12, 21), tone.Side.Fade(0.45f), tone.Light.Fade(0.4f));
        var figure = Letter(place);
        var small = new SKPath();
        figure.Transform(SKMatrix.CreateScaleTranslation(0.42f, 0.42f, 0, 12), small);
        canvas.Fill(small.Moved(0, 2), tone.Deep);
        canvas.Fill(small, SKColors.White);
    }

    static void Crown(SKCanvas canvas)
    {
        Solid(canvas, Shape.Of("M-34 26L-40 -20L-18 -2L0 -34L18 -2L40 -20L34 26Z").Swollen(4), Tone.Yellow, 6);
        foreach (var (x, y, tone) in ((float, float, Tone)[])[(0, 12, Tone.Red), (-20, 13, Tone.Blue), (20, 13, Tone.Green)])
            canvas.Fill(Shape.Disc(x, y, 6), tone.Light, tone.Side);
        foreach (var (x, y) in ((float, float)[])[(-40, -22), (0, -37), (40, -22)])
            canvas.Fill(Shape.Disc(x, y, 7), Tone.Yellow.Light, Tone.Yellow.Main);
    }

    static void Shield(SKCanvas canvas)
    {
        var shield = Shape.Of("M0 -40C12 -32 24 -30 35 -30C37 6 24 28 0 39C-24 28 -37 6 -35 -30C-24 -30 -12 -32 0 -40Z").Swollen(3);
        Solid(canvas, shield, Tone.Blue, 6);
        canvas.Inside(shield, () => canvas.Fill(Shape.Box(0, -50, 50, 100, 0), Tone.Blue.Side.Fade(0.35f)));
        canvas.Fill(Shape.Star(0, -2, 18, 9).Swollen(3), SKColors.White, new SKColor(0xFFE2F1FF));
    }

    static void Flag(SKCanvas canvas)
    {
        canvas.Line(Shape.Of("M-26 -38V40"), Tone.Grey.Deep, 11);
        canvas.Line(Shape.Of("M-26 -38V40"), SKColors.White, Tone.Grey.Light, 6);
        Solid(canvas, Shape.Of("M-20 -36C-4 -46 8 -26 34 -34V4C8 12 -4 -8 -20 2Z").Swollen(2), Tone.Red, 4);
    }
}
