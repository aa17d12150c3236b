using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// The sliding doors that close over the whole window between two stages of the pipe game.
public static partial class Harbour
{
    const float PortholeRadius = 150;

    /// <summary>One of the two sliding doors, with half of the porthole. The edge where the doors meet is at x = 0.</summary>
    public static Picture Door(bool isLeft, float width, float height)
    {
        var bounds = new SKRect(isLeft ? -width : -160, -height / 2, isLeft ? 160 : width, height / 2);
        return new($"harbour/door/{isLeft}/{width:0}/{height:0}", bounds, canvas =>
        {
            canvas.Scale(isLeft ? -1 : 1, 1);
            canvas.Fill(Shape.Box(-14, -height / 2, 18, height, 0), Ink.Shade.Fade(0.28f));
            DrawPlanks(canvas, new(0, -height / 2, width, height / 2), 78);
            DrawBeam(canvas, -height * 0.33f, width);
            DrawBeam(canvas, height * 0.33f, width);
            DrawEdge(canvas, height);
            DrawPorthole(canvas);
        });
    }

    /// <summary>Draws a horizontal beam with a row of bolts.</summary>
    static void DrawBeam(SKCanvas canvas, float y, float width)
    {
        var beam = Shape.Box(0, y - 34, width, 68, 0);
        canvas.Shadow(beam, 20, 12, 0.35f);
        canvas.Fill(beam, new SKColor(0xFF6FEDE0), new SKColor(0xFF2FC3BA));
        canvas.Fill(Shape.Box(0, y - 34, width, 5, 0), SKColors.White.Fade(0.6f));
        for (var x = 116f; x < width; x += 117)
        {
            canvas.Fill(Shape.Disc(x, y + 4, 14), Tone.Teal.Side);
            canvas.Fill(Shape.Disc(x, y, 13), SKColors.White, Tone.Steel.Main);
        }
    }

    /// <summary>Draws the edge where the doors meet, with yellow and navy warning stripes.</summary>
    static void DrawEdge(SKCanvas canvas, float height)
    {
        var edge = Shape.Box(0, -height / 2, 46, height, 0);
        canvas.Fill(Shape.Box(46, -height / 2, 8, height, 0), Ink.Shade.Fade(0.25f));
        canvas.Fill(edge, Tone.Yellow.Main);
        canvas.Inside(edge, () =>
        {
            for (var y = -height / 2 - 60; y < height / 2; y += 76)
                canvas.Fill(Shape.Of($"M0 {y + 40}L46 {y}V{y + 36}L0 {y + 76}Z"), Tone.Navy.Side);
        });
        canvas.Fill(Shape.Box(42, -height / 2, 5, height, 0), Tone.Orange.Side);
        canvas.Fill(Shape.Box(0, -height / 2, 4, height, 0), Ink.Shade.Fade(0.5f));
    }

    /// <summary>Draws the door's half of the porthole, through which the sea can be seen.</summary>
    static void DrawPorthole(SKCanvas canvas)
    {
        canvas.Save();
        canvas.ClipRect(new(0, -400, 400, 400));
        canvas.Shadow(Shape.Disc(0, 0, PortholeRadius), 30, 16, 0.45f);
        canvas.Fill(Shape.Disc(0, 0, PortholeRadius), SKColors.White, new SKColor(0xFFA9B6D6));
        canvas.Line(Shape.Disc(0, 0, PortholeRadius - 2), new SKColor(0xFF7C8AB4).Fade(0.7f), 4);
        for (var i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 12);
            canvas.Fill(Shape.Disc(sin * 130, cos * 130 + 2, 8), new SKColor(0xFF7C8AB4));
            canvas.Fill(Shape.Disc(sin * 130, cos * 130, 7), SKColors.White, new SKColor(0xFFC3CDE4));
        }
        var glass = Shape.Disc(0, 0, 112);
        canvas.Fill(glass, new SKColor(0xFF8FDCFF), new SKColor(0xFF4DB4F2));
        canvas.Inside(glass, () =>
        {
            canvas.Fill(Shape.Of("M-120 52Q-90 34 -60 52T0 52T60 52T120 52V130H-120Z"), new SKColor(0xFF2D92E0));
            canvas.Line(Shape.Of("M-120 52Q-90 34 -60 52T0 52T60 52T120 52"), SKColors.White.Fade(0.85f), 7);
            canvas.Line(glass, new SKColor(0xFF47609E), SKColors.White.Fade(0.4f), 14);
        });
        canvas.Restore();
    }
}
