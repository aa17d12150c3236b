using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// Heaps of coins in several sizes.
public static partial class Icons
{
    /// <summary>
    /// The stacks of coins in a heap without a chest, whose size is 0, 1 or 2. <c>Height</c>: Number of coins in the stack; the size of the
    /// heap is added to it. <c>From</c>: 1 for a stack in heaps of every size, 2 for one in sizes 1 and 2, and 3 for one in size 2 alone.
    /// </summary>
    static readonly (float X, float Y, int Height, int From)[] stacks =
    [
        (-14, -6, 4, 1), (14, -8, 5, 2), (-32, 4, 3, 2), (34, 2, 4, 3), (0, 6, 3, 1), (-18, 14, 2, 3), (20, 14, 2, 1),
    ];

    /// <summary>A heap of coins.</summary>
    /// <param name="size">From 0 (a few coins) to 5 (an overflowing golden chest).</param>
    public static Picture Pile(int size, float width) => new(
        $"pile/{size}/{width:0.#}", new(-width * 0.6f, -width * 0.6f, width * 0.6f, width * 0.6f),
        canvas => canvas.At(0, 0, () => DrawPile(canvas, size), scale: width / DesignSize))
    {
        SolidArea = new(-width / 2, -width / 2, width / 2, width / 2),
    };

    static void DrawPile(SKCanvas canvas, int size)
    {
        canvas.Shadow(Shape.Oval(0, 34, 44, 9), 10, 2, 0.3f);
        if (size < 3)
            DrawStacks(canvas, size);
        else
            DrawFullChest(canvas, size - 3);
    }

    /// <summary>Draws an open chest full of coins, with more coins beside it.</summary>
    /// <param name="kind">0 for wood, 1 for silver, 2 for gold.</param>
    static void DrawFullChest(SKCanvas canvas, int kind)
    {
        var (wood, metal) = kind switch { 0 => (Tone.Wood, Tone.Grey), 1 => (Tone.Steel, Tone.Blue), _ => (Tone.Orange, Tone.Yellow) };
        canvas.At(0, -2, () =>
        {
            DrawOpenChest(canvas, wood, metal);
            for (var i = 0; i < 9; i++)
                DrawLyingCoin(canvas, (i - 4) * 8, -9 - 9 * MathF.Cos((i - 4) * 0.36f) + i % 2 * 4);
            DrawChestBox(canvas, wood, metal);
            DrawSolid(canvas, Shape.Box(-9, -3, 18, 14, 5), Tone.Yellow, 3);
        }, scale: 0.82f + kind * 0.07f);
        for (var i = 0; i <= kind; i++)
        {
            DrawStack(canvas, -40 + i * 5, 24 + i * 7, 3 - i);
            DrawStack(canvas, 40 - i * 5, 24 + i * 7, 4 - i);
        }
        DrawCoin(canvas, 14, 31, 13);
        DrawCoin(canvas, -15, 33, 11);
    }

    static void DrawStacks(SKCanvas canvas, int size)
    {
        canvas.At(0, 12, () =>
        {
            foreach (var (x, y, height, from) in stacks)
                if (size >= from - 1)
                    DrawStack(canvas, x, y, height + size);
        });
        DrawCoin(canvas, -10, 24, 15);
        if (size > 0)
            DrawCoin(canvas, 26, 27, 13);
        if (size > 1)
            DrawCoin(canvas, -34, 27, 12);
    }

    static void DrawStack(SKCanvas canvas, float x, float y, int height)
    {
        for (var i = 0; i < height; i++)
            DrawLyingCoin(canvas, x + MathF.Sin(i * 2.3f + x), y - i * 6);
    }

    static void DrawLyingCoin(SKCanvas canvas, float x, float y)
    {
        var face = Shape.Oval(x, y, 15, 7);
        canvas.Fill(face.Moved(0, 6).Union(Shape.Box(x - 15, y, 30, 6, 0)).Union(face), Tone.Yellow.Side, Tone.Yellow.Deep);
        canvas.Fill(face, Tone.Yellow.Light, Tone.Yellow.Main);
        canvas.Line(Shape.Oval(x, y, 10, 4), new SKColor(0xFFF0A400), 1.6f);
    }
}
