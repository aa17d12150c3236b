using CoachHop.Engine;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Art;

// Sources, from which water comes, and fountains, to which the player leads it. Sources are square and fountains are round, so that their
// shapes tell them apart.
public static partial class Pipework
{
    /// <summary>A source of water of one colour, drawn as a valve.</summary>
    /// <param name="side">The side to which the source is open.</param>
    public static Picture Source(PipeSide side, Tone water, bool hasSymbol = false)
        => Celled($"source/{side}/{water.Name}/{hasSymbol}", canvas =>
    {
        DrawStub(canvas, side, water);
        new Block(new(-53, -40, 53, 60), 26, 15, water) { Gloss = 0, Rim = 2.5f }.Draw(canvas);
        canvas.At(0, -5, () =>
        {
            canvas.Fill(Shape.Disc(0, 2, 43), water.Side.Fade(0.5f));
            canvas.Fill(Shape.Disc(0, 0, 42), SKColors.White, new SKColor(0xFFA9B6D4));
            var eye = Shape.Disc(0, 0, 34);
            canvas.Fill(eye, water.Side, water.Main);
            canvas.Inside(eye, () =>
            {
                for (var i = 0; i < 6; i++)
                    canvas.At(0, 0, () => canvas.Line(Shape.Of("M6 -4Q22 -12 26 -38"), water.Light.Fade(0.55f), 6), i * 60);
                canvas.Line(eye, water.Deep.Fade(0.7f), water.Side.Fade(0.1f), 7);
            });
            canvas.Line(Shape.Of("M-26 -13A29 29 0 0 1 -13 -26"), SKColors.White.Fade(0.85f), 6);
            if (hasSymbol)
            {
                ColorSymbols.Draw(canvas, water, 0, 0, 48);
                return;
            }
            var drop = Shape.Of("M0 -24C7 -11 16 -4 16 7A16 16 0 0 1 -16 7C-16 -4 -7 -11 0 -24Z");
            canvas.Fill(drop.Moved(0, 3).Expanded(3), water.Deep.Fade(0.35f));
            canvas.Fill(drop, SKColors.White, new SKColor(0xFFE6EEFF));
        });
    });

    /// <summary>
    /// A fountain that needs water of one colour. The water that rises from a full fountain is a picture of its own, <see cref="Gush"/>.
    /// </summary>
    public static Picture Fountain(PipeSide side, Tone water, bool isFull, bool hasSymbol = false)
        => Celled($"fountain/{side}/{water.Name}/{isFull}/{hasSymbol}", canvas =>
    {
        DrawStub(canvas, side, isFull ? water : null);
        var rim = Shape.Disc(0, -4, 62);
        canvas.Shadow(rim.Moved(0, 12), 20, 8, 0.35f);
        canvas.Fill(rim.Moved(0, 14).Union(rim.Moved(0, 7)), water.Side, water.Deep, 0.5f, 0.95f);
        canvas.Fill(rim, water.Light, water.Main, 0, 0.5f);
        canvas.Inside(rim, () => canvas.Line(rim, SKColors.White.Fade(0.7f), water.Light.Fade(0.2f), 7));
        var bowl = Shape.Disc(0, -4, 45);
        canvas.Fill(bowl.Expanded(2), water.Side);
        if (isFull)
        {
            canvas.Fill(bowl, water.Side, water.Main);
            canvas.Line(Shape.Disc(0, -4, 38), water.Light.Fade(0.8f), 4);
            canvas.Line(Shape.Disc(0, -4, 27), water.Deep.Fade(0.45f), 5);
            canvas.Fill(Shape.Disc(0, -4, 19), water.Deep.Fade(0.5f));
            return;
        }
        canvas.Fill(bowl, new SKColor(0xFFC0CBE6), new SKColor(0xFFF1F5FF));
        canvas.Inside(bowl, () => canvas.Line(bowl, new SKColor(0xFF8794BC), SKColors.White.Fade(0.5f), 6));
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 6);
            canvas.Fill(Shape.Disc(sin * 34, cos * 34 - 4, 3.5f), new SKColor(0xFF8593C0));
        }
        canvas.Fill(Shape.Disc(0, 1, 25), new SKColor(0xFF8E9CC0));
        canvas.Fill(Shape.Disc(0, -5, 24), new SKColor(0xFFDCE4F4), new SKColor(0xFFB4C0DB));
        if (hasSymbol)
            ColorSymbols.Draw(canvas, water, 0, -5, 38);
        else
            canvas.Fill(Shape.Disc(0, -5, 8), new SKColor(0xFF56648F));
    });

    /// <summary>The water that rises from a fountain, drawn around the nozzle from which it comes.</summary>
    public static Picture Gush(Tone water) => new($"pipes/gush/{water.Name}", new(-70, -106, 70, 26), canvas =>
    {
        var foam = Shape.Disc(-40, -54, 13).Union(Shape.Disc(-22, -65, 15)).Union(Shape.Disc(2, -70, 17)).Union(Shape.Disc(25, -64, 14))
            .Union(Shape.Disc(42, -53, 12)).Union(Shape.Box(-46, -60, 92, 19, 9));
        canvas.Fill(foam.Expanded(2.5f), water.Side);
        canvas.Fill(foam, SKColors.White);
        var column = Shape.Of("M-13 8C-12 -18 -24 -34 -47 -44Q-24 -36 0 -45T47 -44C24 -34 12 -18 13 8Z");
        canvas.Fill(column, Ink.Mix(water.Light, SKColors.White, 0.35f), Ink.Mix(water.Light, SKColors.White, 0.8f));
        canvas.Line(Shape.Of("M0 6V-36M-6 6C-7 -18 -14 -30 -26 -37M6 6C7 -18 14 -30 26 -37"), SKColors.White.Fade(0.9f), 4);
        canvas.Fill(Shape.Disc(-11, 8, 8).Union(Shape.Disc(11, 8, 8)).Union(Shape.Disc(0, 10, 10)), SKColors.White);
    });

    /// <summary>A drop of water that flies out of a fountain.</summary>
    public static Picture Splash(Tone water) => new($"pipes/splash/{water.Name}", new(-10, -10, 10, 10), canvas =>
    {
        canvas.Fill(Shape.Disc(0, 0, 8), water.Side);
        canvas.Fill(Shape.Disc(0, 0, 6), Ink.Mix(water.Light, SKColors.White, 0.6f), water.Light);
    });

    /// <summary>The symbol of a colour, to be drawn in front of the water that rises from a fountain.</summary>
    public static Picture Symbol(Tone water) => new($"pipes/sign/{water.Name}", new(-30, -30, 30, 30),
        canvas => ColorSymbols.Draw(canvas, water, 0, 0, 40));

    /// <summary>Draws the short piece of pipe that joins a source or a fountain to the next cell.</summary>
    static void DrawStub(SKCanvas canvas, PipeSide side, Tone? water) => canvas.At(0, 0, () =>
    {
        var body = Body(PipeSides.Up.Turn((int)side), GlassWidth);
        canvas.Fill(body, water == null ? glass : Ink.Mix(water.Main, water.Light, 0.28f));
        canvas.Line(body, outline, 3);
        DrawCollar(canvas, side);
    });
}
