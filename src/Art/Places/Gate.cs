using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>The gate through which the player enters the Champions League. All of it is drawn around the middle of its foot.</summary>
public static class Gate
{
    /// <summary>Half the width of the opening, and its height up to the top of its arch.</summary>
    const float HalfWidth = 234, Height = 554;

    /// <summary>
    /// The shape of an open half of the gate. `Narrow`: its width, as a share of its width when shut. `Growth`: how much further its free
    /// edge reaches at the top and at the bottom.
    /// </summary>
    const float Narrow = 0.28f, Growth = 46;

    const float TowerX = 344, TowerWidth = 152;

    static readonly SKColor stone = new(0xFFB9C6E6);

    static string Arch => $"V-340Q{-HalfWidth} {-Height} 0 {-Height}Q{HalfWidth} {-Height} {HalfWidth} -340V0";

    static SKPath Opening => Shape.Of($"M{-HalfWidth} 0{Arch}Z");

    /// <summary>Both towers with the wall between them, which leaves the opening free.</summary>
    public static Picture Towers { get; } = new("gate/towers", new(-500, -850, 500, 60), canvas =>
    {
        var wall = Shape.Box(-TowerX, -650, TowerX * 2, 654, 0).Without(Opening);
        canvas.Fill(wall, SKColors.White, new SKColor(0xFFD3DCF2));
        canvas.Line(Shape.Of($"M{-HalfWidth} 0{Arch}"), Tone.Yellow.Light, Tone.Yellow.Side, 18);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            canvas.At(side * TowerX, 0, () => DrawTower(canvas, side));
    });

    /// <summary>The view through the open gate: light, and one of the league's cities far away.</summary>
    public static Picture ViewThrough(int city) => new(
        $"gate/inside/{city}", new(-HalfWidth - 4, -Height - 4, HalfWidth + 4, 4), canvas => canvas.Inside(Opening, () =>
    {
        canvas.Fill(Opening, new SKColor(0xFFFFC860), new SKColor(0xFFFFF6D8));
        canvas.At(0, -40, () => WidgetPictures.Rays(620, SKColors.White.Fade(0.5f)).Draw(canvas));
        canvas.At(0, 0, () => Cities.Skyline(city, Hour.Evening).Draw(canvas), scale: 0.8f);
        canvas.Fill(Opening, new SKColor(0xFFFFEFC0).Fade(0.35f), new SKColor(0xFFFFFBEA).Fade(0.75f));
    }));

    /// <summary>The carpet that leads from the gate towards the viewer. It's long enough for very tall windows.</summary>
    public static Picture Carpet { get; } = new("gate/carpet", new(-660, -4, 660, 2244), canvas =>
    {
        canvas.Fill(Shape.Of("M-200 0H200L640 1400V2240H-640V1400Z"), Tone.Red.Main, Tone.Red.Light, 0, 0.3125f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Fill(Shape.Of($"M{side * 200} 0H{side * 188}L{side * 601} 1400H{side * 640}Z"), Tone.Red.Side.Fade(0.7f));
            canvas.Fill(Shape.Of($"M{side * 186} 0H{side * 177}L{side * 566} 1400H{side * 595}Z"), Tone.Yellow.Light, Tone.Yellow.Main);
        }
        canvas.Fill(Shape.Of("M-200 0H200L212 40H-212Z"), Ink.Shade.Fade(0.35f), Ink.Shade.Fade(0));
    });

    /// <summary>One half of the gate's door, shut.</summary>
    public static Picture Door(bool isLeft) =>
        new($"gate/wing/{isLeft}", new(-HalfWidth - 4, -Height - 4, HalfWidth + 4, 4), canvas => DrawDoor(canvas, isLeft, 0));

    /// <param name="open">How far the gate is open, from 0 (shut) to 1.</param>
    public static void DrawDoor(SKCanvas canvas, bool isLeft, float open)
    {
        canvas.Save();
        canvas.Scale(isLeft ? 1 : -1, 1);
        canvas.Translate(-HalfWidth, -Height / 2);
        if (open > 0)
        {
            // Each half opens towards the viewer, so its free edge looks larger.
            var nearer = 1 + open * 2 * Growth / Height;
            canvas.Concat(new SKMatrix
            {
                ScaleX = (1 + (Narrow - 1) * open) / nearer, ScaleY = 1, Persp0 = (1 / nearer - 1) / HalfWidth, Persp2 = 1
            });
        }
        canvas.Translate(HalfWidth, Height / 2);
        canvas.ClipRect(new(-HalfWidth - 4, -Height - 4, 0, 4));
        canvas.ClipPath(Opening, SKClipOperation.Intersect, true);
        var darker = Ink.Mix(Tone.Purple.Main, Tone.Purple.Side, 0.35f);
        for (var i = 0; i < 6; i++)
        {
            var plank = Shape.Box(-HalfWidth + i * HalfWidth / 6, -Height, HalfWidth / 6 + 1, Height, 0);
            canvas.Fill(plank, i % 2 == 0 ? Tone.Purple.Main : darker, Tone.Purple.Side);
        }
        canvas.Fill(Shape.Box(-HalfWidth, -Height, HalfWidth, 260, 0), Tone.Purple.Deep.Fade(0.55f), Tone.Purple.Deep.Fade(0));
        foreach (var y in (ReadOnlySpan<float>)[-400, -84])
        {
            canvas.Fill(Shape.Box(-HalfWidth, y + 6, HalfWidth, 30, 0), Tone.Purple.Deep.Fade(0.5f));
            canvas.Fill(Shape.Box(-HalfWidth, y, HalfWidth, 30, 0), Tone.Yellow.Light, Tone.Yellow.Side);
            foreach (var x in (ReadOnlySpan<float>)[-200, -118, -36])
                canvas.Fill(Shape.Disc(x, y + 15, 6), Tone.Yellow.Deep.Fade(0.6f));
        }
        canvas.Fill(Shape.Box(-8, -Height, 8, Height, 0), Tone.Yellow.Light, Tone.Yellow.Main);
        canvas.Restore();
    }

    static void DrawTower(SKCanvas canvas, int side)
    {
        var body = Shape.Box(-TowerWidth / 2, -680, TowerWidth, 684, 8);
        canvas.Shadow(body, 30, 10, 0.3f);
        canvas.Fill(Shape.Of("M-92 -676Q-38 -720 0 -806Q38 -720 92 -676Z").Expanded(6), Tone.Purple.Light, Tone.Purple.Main);
        canvas.Fill(Shape.Disc(0, -816, 21), Tone.Yellow.Light, Tone.Yellow.Side);
        canvas.Fill(body, SKColors.White, new SKColor(0xFFD9E1F5));
        canvas.Inside(body, () =>
        {
            var shadedEdge = side < 0 ? TowerWidth / 2 - 26 : -TowerWidth / 2;
            canvas.Fill(Shape.Box(shadedEdge, -680, 26, 690, 0), stone.Fade(0.5f));
            for (var i = 0; i < 10; i++)
                canvas.Line(Shape.Of($"M{-60 + i * 47 % 70} {-640 + i * 64}h42"), stone.Fade(0.8f), 6);
        });
        var pennant = Shape.Of("M-42 -474H42V-300L0 -334L-42 -300Z");
        canvas.Shadow(pennant, 10, 6, 0.35f);
        canvas.Fill(pennant, Tone.Purple.Light, Tone.Purple.Main);
        canvas.Inside(pennant, () => canvas.Line(pennant, Tone.Yellow.Main, 12));
        canvas.At(0, -410, () => Icons.Of(Icon.Trophy, 70).Draw(canvas));
        new Block(new(-90, -40, 90, 8), 12, 12, Tone.Pearl) { Shadow = 0.6f, Gloss = 0.4f }.Draw(canvas);
    }
}
