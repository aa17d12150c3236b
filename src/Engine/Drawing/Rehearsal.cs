using System.Diagnostics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Uses the game's ways of drawing once in advance, tiny and unseen, a few in each frame after the first. A graphics card makes a program
/// for each way when it first meets it, which would otherwise stop the game for a moment.
/// </summary>
sealed class Rehearsal : IDisposable
{
    /// <summary>Time after which a frame rehearses no further way of drawing.</summary>
    static readonly TimeSpan Share = TimeSpan.FromMilliseconds(5);

    /// <summary>The area to which drawings are clipped, or which they fill. The test picture covers one of its corners.</summary>
    static readonly SKRect box = new(1, 1, 15, 15);

    readonly SKPaint sharp = new(), smooth = new() { IsAntialias = true }, faded = new() { Color = SKColors.White.WithAlpha(99) };
    readonly SKPaint pale = new() { IsAntialias = true, Color = SKColors.White.WithAlpha(99) };
    readonly SKPaint tinted = Tinted(), softlyTinted = Tinted();
    readonly SKPaint pen = new() { IsAntialias = true, StrokeWidth = 2, StrokeCap = SKStrokeCap.Round };
    readonly SKImage picture = Square();
    readonly Queue<(Action<SKCanvas> Clip, Action<SKCanvas> Draw)> ways = new();
    bool hasBegun;

    /// <param name="blur">Makes a blurred picture of the canvas.</param>
    public Rehearsal(Action blur)
    {
        softlyTinted.IsAntialias = true;
        var soft = new SKSamplingOptions(SKFilterMode.Linear);
        Action<SKCanvas> whole = canvas => canvas.DrawImage(picture, 5, 5, SKSamplingOptions.Default, sharp);
        Action<SKCanvas> stretched = canvas =>
            canvas.DrawImageNinePatch(picture, new(3, 3, 5, 5), new(4, 4, 15, 15), SKFilterMode.Linear, smooth);
        Action<SKCanvas>[] strokes =
        [
            whole,
            canvas => canvas.DrawImage(picture, 5, 5, SKSamplingOptions.Default, faded),
            canvas => canvas.DrawImage(picture, 4.5f, 4.5f, soft, smooth),
            canvas => canvas.DrawImage(picture, 4.5f, 4.5f, soft, pale),
            stretched,
            canvas => canvas.DrawImage(picture, 5, 5, SKSamplingOptions.Default, tinted),
            canvas => canvas.DrawImage(picture, 4.5f, 4.5f, soft, softlyTinted),
        ];
        // A growing page slightly flattens its round corners. The graphics card clips these in another way than perfectly round ones, and
        // in a third way if the corners differ from each other.
        Action<SKCanvas>[] clips = [_ => { }, canvas => Round(canvas, 4, 4), canvas => Round(canvas, 4, 5), canvas => Round(canvas, 4, 5, 4.5f)];
        foreach (var clip in clips)
            foreach (var stroke in strokes)
                ways.Enqueue((clip, stroke));
        // The hole through which the next scene appears is round or, because of rounding errors, nearly round.
        ways.Enqueue((canvas => Round(canvas, 7, 7, operation: SKClipOperation.Difference), whole));
        ways.Enqueue((canvas => Round(canvas, 6, 6, operation: SKClipOperation.Difference), whole));
        // A stretched picture in a list whose edge lies between two pixels.
        ways.Enqueue((canvas => canvas.ClipRect(new(2.5f, 2.5f, 9.5f, 9.5f), SKClipOperation.Intersect, true), stretched));
        ways.Enqueue((_ => { }, canvas => canvas.DrawRect(box, smooth)));
        ways.Enqueue((_ => { }, canvas => canvas.DrawRoundRect(box, 4, 4, smooth)));
        ways.Enqueue((_ => { }, canvas => canvas.DrawRoundRect(box, 7, 7, smooth)));
        ways.Enqueue((canvas => canvas.Scale(0.9f), canvas => canvas.DrawRoundRect(box, 4, 4, smooth)));
        ways.Enqueue((canvas => canvas.RotateDegrees(8), canvas => canvas.DrawRoundRect(box, 4, 4, smooth)));
        // A slice of a wheel, the same slice while its page grows, the line between two slices, and a picture that turns with the wheel.
        ways.Enqueue((_ => { }, canvas => canvas.DrawArc(box, 20, 70, true, smooth)));
        ways.Enqueue((canvas => canvas.Scale(0.9f), canvas => canvas.DrawArc(box, 20, 70, true, smooth)));
        ways.Enqueue((_ => { }, canvas => canvas.DrawLine(4, 4, 12, 9, pen)));
        ways.Enqueue((canvas => canvas.RotateDegrees(20), canvas => canvas.DrawImage(picture, 5, 5, soft, smooth)));
        ways.Enqueue((_ => { }, _ => blur()));
    }

    /// <summary>Whether no way of drawing is left to rehearse.</summary>
    public bool IsOver => ways.Count == 0;

    /// <param name="canvas">The window's canvas, which is cleared afterwards. A canvas without a graphics card needs no rehearsal.</param>
    public void GoOn(SKCanvas canvas)
    {
        if (canvas.Context is not GRContext card)
            ways.Clear();
        else if (hasBegun)
            for (var begun = Stopwatch.GetTimestamp(); !IsOver && Stopwatch.GetElapsedTime(begun) < Share;)
            {
                var (clip, draw) = ways.Dequeue();
                canvas.ResetMatrix();
                canvas.Save();
                clip(canvas);
                draw(canvas);
                canvas.Restore();
                card.Flush();
            }
        // The first frame rehearses nothing, so that the player sees a picture without delay.
        hasBegun = true;
    }

    public void Dispose()
    {
        foreach (var it in (IDisposable[])[sharp, smooth, faded, pale, tinted, softlyTinted, pen, picture])
            it.Dispose();
    }

    /// <param name="right">Width of the corners on the right. If null, they are as wide as those on the left.</param>
    static void Round(SKCanvas canvas, float x, float y, float? right = null, SKClipOperation operation = SKClipOperation.Intersect)
    {
        using var round = new SKRoundRect();
        round.SetNinePatch(box, x, y, right ?? x, y);
        canvas.ClipRoundRect(round, operation, true);
    }

    /// <summary>
    /// Makes a paint with a tint. The paint is white like those of the game, because the graphics card would draw the usual black in
    /// another way.
    /// </summary>
    static SKPaint Tinted() => new()
    {
        Color = SKColors.White, ColorFilter = SKColorFilter.CreateBlendMode(SKColors.Gray, SKBlendMode.Modulate)
    };

    static SKImage Square()
    {
        using var surface = SKSurface.Create(new SKImageInfo(10, 10));
        surface.Canvas.Clear(SKColors.White);
        return surface.Snapshot();
    }
}
