using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>The finish of a river race: a bridge from bank to bank, under which the canoes pass.</summary>
public static class Finish
{
    /// <summary>
    /// Distance from the middle of the bridge's deck to its upper edge (`BackDistance`) or to the lower edge of the board before it
    /// (`FrontDistance`).
    /// </summary>
    public const float BackDistance = 70, FrontDistance = 126;

    /// <param name="half">Distance from the middle of the river to each end of the bridge.</param>
    public static Picture Bridge(float half) => new($"finish/bridge/{half:0}", new(-half - 40, -BackDistance - 60, half + 40, FrontDistance + 110), canvas =>
    {
        var deck = SKRect.Create(-half, -BackDistance, half * 2, 140);
        canvas.Shadow(Shape.Box(deck with { Bottom = FrontDistance }, 8), 36, 46, 0.45f);
        DrawRail(canvas, half, -BackDistance + 4);
        canvas.Fill(Shape.Box(deck, 14), Tone.Wood.Side);
        canvas.Inside(Shape.Box(deck, 14), () =>
        {
            var plank = 0;
            for (var x = deck.Left; x < deck.Right; x += 54)
            {
                var above = Ink.Mix(Tone.Wood.Light, Tone.Wood.Main, plank % 3 * 0.35f);
                canvas.Fill(Shape.Box(x + 2, deck.Top, 50, 150, 7), above, Tone.Wood.Main);
                plank++;
            }
        });
        DrawBoard(canvas, half);
    });

    /// <summary>A flag whose left end is fixed to its pole.</summary>
    public static Picture Flag(Tone tone) => new($"finish/flag/{tone.Name}", new(-20, -60, 120, 60), canvas =>
    {
        var cloth = Shape.Of("M0 -38C32 -54 62 -20 102 -36V22C62 40 32 6 0 24Z");
        canvas.Fill(cloth.Moved(4, 12), Ink.Shade.Fade(0.22f));
        canvas.Fill(cloth, tone.Light, tone.Main);
        canvas.Inside(cloth, () =>
        {
            canvas.Line(Shape.Of("M0 -8C32 -24 62 10 102 -6"), SKColors.White.Fade(0.9f), 14);
            canvas.Line(cloth, SKColors.White.Fade(0.6f), tone.Side.Fade(0.5f), 6);
        });
    });

    public static Picture Pole { get; } = new("finish/pole", new(-40, -260, 40, 40), canvas =>
    {
        canvas.Shadow(Shape.Oval(0, 6, 20, 10), 10, 3, 0.4f);
        canvas.Line(Shape.Of("M0 4V-226"), SKColors.White, Tone.Steel.Side, 14);
        canvas.Line(Shape.Of("M0 -30V-50M0 -84V-104M0 -138V-158M0 -192V-212"), Tone.Red.Main, 14);
        canvas.Fill(Shape.Disc(0, -236, 13), Tone.Yellow.Light, Tone.Yellow.Main);
    });

    static void DrawRail(SKCanvas canvas, float half, float y)
    {
        for (var x = -half + 20; x <= half; x += (half * 2 - 40) / 12)
            canvas.Line(Shape.Of($"M{x} {y}V{y - 34}"), Tone.Wood.Side, 12);
        canvas.Line(Shape.Of($"M{-half + 8} {y - 34}H{half - 8}"), SKColors.White, Tone.Pearl.Side, 13);
    }

    /// <summary>Draws the chequered board at the front, which is also the railing on that side.</summary>
    static void DrawBoard(SKCanvas canvas, float half)
    {
        const float square = 26, top = 54;
        var board = Shape.Box(-half, top, half * 2, FrontDistance - top, 10);
        canvas.Fill(board.Moved(0, 8), Tone.Navy.Deep);
        canvas.Fill(board, SKColors.White);
        canvas.Inside(board, () =>
        {
            for (var row = 0; row < 3; row++)
                for (var column = 0; column < half * 2 / square; column++)
                    if ((row + column) % 2 == 0)
                        canvas.Fill(Shape.Box(-half + column * square, top + row * square, square, square, 0), Tone.Navy.Side);
        });
        new Block(SKRect.Create(-190, top - 14, 380, 96), 30, 10, Tone.Red) { Shadow = 0.6f, Gloss = 0.5f }.Draw(canvas);
        using var word = new TextLayout("FINISH", TextStyles.On(Tone.Red, 66));
        canvas.At(-word.BoxSize.Width / 2, top + 24 - word.BoxSize.Height / 2, () => word.Draw(canvas));
    }
}
