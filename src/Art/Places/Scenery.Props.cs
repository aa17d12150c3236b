/*
 * Draws roadside things such as bushes, rocks, clouds and street furniture, each as a Picture made
 * of a name, bounds and a drawing callback. Coordinates are relative to the point at which the
 * layout code places the picture, and negative y is up. The bounds need to enclose shadows and
 * glows too, because IsSeen tests them to decide whether a piece is laid out. Names include the
 * kind, so variants stay distinct. Callbacks paint from back to front: shadow, darker side, lit
 * face, then highlights.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Scenery
{
    /// <summary>A bush made of round parts, drawn around its foot. Kind 0 has two parts, kind 1 has three, and kind 2 has one.</summary>
    static Picture Bush(int kind) => new($"scenery/bush/{kind}", new(-130, -150, 130, 80), canvas =>
    {
        var light = new SKColor(0xFF86DB6C);
        var main = new SKColor(0xFF55BE52);
        var side = new SKColor(0xFF33943F);
        (float, float, float)[] balls = kind switch
        {
            0 => [(-34, -26, 46), (26, -34, 56)],
            1 => [(-46, -22, 40), (44, -18, 38), (0, -48, 56)],
            _ => [(0, -36, 54)],
        };
        // Shadows get a loop of their own, because in a shared loop the shadow of a later ball
        // would fall on an earlier one.
        foreach (var (x, y, size) in balls)
            canvas.Shadow(Shape.Oval(x, y + size * 0.5f, size, size * 0.7f), 20, 8, 0.35f);
        foreach (var (x, y, size) in balls)
        {
            var ball = Shape.Disc(x, y, size);
            // The same disc 7 units lower; the face painted next hides all but a crescent at the
            // bottom, which looks like thickness.
            canvas.Fill(ball.Moved(0, 7), side);
            canvas.Fill(ball, light, main, 0, 0.8f);
            canvas.Fill(Shape.Oval(x - size * 0.2f, y - size * 0.45f, size * 0.42f, size * 0.24f), SKColors.White.Fade(0.28f));
        }
    });

    static Picture Pine => new("scenery/pine", new(-110, -160, 110, 100), canvas =>
    {
        canvas.Shadow(Shape.Oval(0, 12, 66, 36), 22, 10, 0.35f);
        // The tiers run from the bottom up, so each narrower one overlaps the one below it.
        foreach (var (y, size) in ((float, float)[])[(0, 78), (-34, 60), (-66, 40)])
        {
            var branch = Shape.Star(0, y, size, size * 0.74f, 9, 10);
            canvas.Fill(branch.Expanded(4).Moved(0, 8), new SKColor(0xFF1C6E62));
            canvas.Fill(branch.Expanded(4), new SKColor(0xFF4DB892), new SKColor(0xFF2E9478));
        }
        // At 26 units, the white star is smaller than the top tier's 40, so green still shows
        // around it.
        canvas.Fill(Shape.Star(0, -72, 26, 17, 7).Expanded(3), SKColors.White, new SKColor(0xFFDCEBFB));
    });

    /// <summary>
    /// Kind 0 has two stones, kind 1 has one and any other has three. List order is painting order,
    /// so the small stone at y 30 comes last and lies in front.
    /// </summary>
    static Picture Boulder(int kind) => new($"scenery/boulder/{kind}", new(-150, -120, 150, 100), canvas =>
    {
        (float, float, float)[] stones = kind switch
        {
            0 => [(-38, -6, 66), (46, 14, 44)],
            1 => [(0, 0, 74)],
            _ => [(40, -14, 58), (-44, 4, 48), (6, 30, 26)],
        };
        foreach (var (x, y, size) in stones)
            canvas.Shadow(Shape.Oval(x, y + size * 0.35f, size, size * 0.5f), 20, 8, 0.35f);
        foreach (var (x, y, size) in stones)
        {
            // The box spans from 0.7 sizes above y to 0.5 below. For size 74 that is -51.8 to 37,
            // and the corner radius of 42.9 is almost half the height of 88.8, which rounds the
            // ends.
            var stone = Shape.Box(x - size, y - size * 0.7f, size * 2, size * 1.2f, size * 0.58f);
            canvas.Fill(stone.Moved(0, 12), new SKColor(0xFF3C4780));
            canvas.Fill(stone, new SKColor(0xFF8390CC), new SKColor(0xFF626FB0));
            canvas.Fill(Shape.Oval(x - size * 0.25f, y - size * 0.36f, size * 0.46f, size * 0.16f), SKColors.White.Fade(0.2f));
        }
    });

    static Picture Cloud(int kind) => new($"scenery/cloud/{kind}", new(-240, -140, 240, 150), canvas =>
    {
        // Merging the parts into one outline gives a single shadow and one continuous gradient,
        // without seams. The box levels the underside: for kind 0 it ends at 4 + 62 = 66, like the
        // left disc at 10 + 56.
        var cloud = kind == 0
            ? Shape.Disc(-80, 10, 56).Union(Shape.Disc(0, -20, 78)).Union(Shape.Disc(88, 8, 60)).Union(Shape.Box(-130, 4, 270, 62, 31))
            : Shape.Disc(-40, 0, 52).Union(Shape.Disc(36, -8, 62)).Union(Shape.Box(-100, 0, 210, 52, 26));
        canvas.Shadow(cloud, 24, 40, 0.12f);
        canvas.Fill(cloud.Moved(0, 9), new SKColor(0xFFC6E2F8));
        canvas.Fill(cloud, SKColors.White, new SKColor(0xFFEAF6FF));
    });

    static Picture StopSign => new("scenery/stop", new(-70, -130, 70, 50), canvas =>
    {
        canvas.Shadow(Shape.Oval(0, 6, 30, 14), 12, 4, 0.4f);
        // The post reaches up to -70, behind the sign that is drawn later and starts at -30, so no
        // gap can show between them.
        canvas.Line(Shape.Of("M0 4V-70"), Tone.Grey.Side, 11);
        canvas.Line(Shape.Of("M-2 2V-70"), Tone.Grey.Light, 4);
        new Block(new(-40, -104, 40, -30), 22, 8, Tone.Blue) { Border = 6, Gloss = 0.6f, Shadow = 0.7f }.Draw(canvas);
        canvas.At(0, -76, () => Icons.Of(Icon.Bus, 58).Draw(canvas));
    });

    static Picture Lamp => new("scenery/lamp", new(-110, -174, 110, 60), canvas =>
    {
        // The glow fades to zero alpha at its radius of 100, so the disc has no visible rim. Its
        // top at -170 only just fits the bounds.
        canvas.Glow(Shape.Disc(0, -70, 100), new(0, -70), 100, Tone.Yellow.Light.Fade(0.55f), Tone.Yellow.Light.Fade(0));
        canvas.Shadow(Shape.Oval(0, 8, 30, 14), 12, 4, 0.4f);
        canvas.Fill(Shape.Oval(0, 4, 22, 11), Tone.Navy.Main, Tone.Navy.Deep);
        canvas.Line(Shape.Of("M0 2V-60"), Tone.Navy.Main, 12);
        canvas.Fill(Shape.Disc(0, -66, 30), Tone.Navy.Side);
        canvas.Fill(Shape.Disc(0, -72, 28), SKColors.White, Tone.Yellow.Light);
    });

    static Picture Bollard => new("scenery/bollard", new(-70, -70, 70, 76), canvas =>
    {
        new Block(new(-22, -14, 22, 26), 22, 22, Tone.Navy) { Gloss = 0.5f, Shadow = 0.8f }.Draw(canvas);
        // The bands end at 21 units on either side, just within the block's edges at 22, so both
        // need to change together.
        canvas.Line(Shape.Of("M-21 6Q0 18 21 6M-21 -4Q0 8 21 -4"), Tone.Cream.Main, Tone.Cream.Side, 7);
    });

    static Picture Crates => new("scenery/crates", new(-130, -130, 130, 110), canvas =>
    {
        canvas.At(-46, 10, () => Floors.Obstacle(1).Draw(canvas), scale: 0.8f);
        canvas.At(44, -24, () => Floors.Obstacle(1).Draw(canvas), scale: 0.8f);
    });
}
