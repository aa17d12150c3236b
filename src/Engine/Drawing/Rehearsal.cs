using System.Diagnostics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Prepares the graphics card for the game's different ways of drawing, by drawing a tiny, invisible sample of each after the start. The
/// graphics card needs a program for each way, and makes it at the first use. Otherwise, that would stop the game for a moment during play.
/// </summary>
sealed class Rehearsal : IDisposable
{
    /// <summary>Once a frame has spent this time on drawing samples, the other samples wait for later frames.</summary>
    static readonly TimeSpan TimePerFrame = TimeSpan.FromMilliseconds(5);

    /// <summary>
    /// The area that the samples fill, or to which they are clipped. The picture in the samples covers one corner of the area.
    /// </summary>
    static readonly SKRect box = new(1, 1, 15, 15);

    readonly SKPaint sharp = new(), smooth = new() { IsAntialias = true }, faded = new() { Color = SKColors.White.WithAlpha(99) };
    readonly SKPaint pale = new() { IsAntialias = true, Color = SKColors.White.WithAlpha(99) };
    readonly SKPaint tinted = Tinted(), softlyTinted = Tinted();
    readonly SKPaint pen = new() { IsAntialias = true, StrokeWidth = 2, StrokeCap = SKStrokeCap.Round };
    readonly SKImage picture = Square();
    readonly Queue<(Action<SKCanvas> Clip, Action<SKCanvas> Draw)> samples = new();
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
        // While a page grows, its round corners are slightly flattened. The graphics card clips such corners in another way than perfectly
        // round ones, and in a third way if the corners differ from each other.
        Action<SKCanvas>[] clips =
        [
            _ => { },
            canvas => ClipToRoundRect(canvas, 4, 4),
            canvas => ClipToRoundRect(canvas, 4, 5),
            canvas => ClipToRoundRect(canvas, 4, 5, 4.5f),
        ];
        foreach (var clip in clips)
            foreach (var stroke in strokes)
                samples.Enqueue((clip, stroke));
        // The hole through which the next scene appears is round or, because of rounding errors, nearly round.
        samples.Enqueue((canvas => ClipToRoundRect(canvas, 7, 7, operation: SKClipOperation.Difference), whole));
        samples.Enqueue((canvas => ClipToRoundRect(canvas, 6, 6, operation: SKClipOperation.Difference), whole));
        // A stretched picture in a list. The edge of the list is between two pixels.
        samples.Enqueue((canvas => canvas.ClipRect(new(2.5f, 2.5f, 9.5f, 9.5f), SKClipOperation.Intersect, true), stretched));
        samples.Enqueue((_ => { }, canvas => canvas.DrawRect(box, smooth)));
        samples.Enqueue((_ => { }, canvas => canvas.DrawRoundRect(box, 4, 4, smooth)));
        samples.Enqueue((_ => { }, canvas => canvas.DrawRoundRect(box, 7, 7, smooth)));
        samples.Enqueue((canvas => canvas.Scale(0.9f), canvas => canvas.DrawRoundRect(box, 4, 4, smooth)));
        samples.Enqueue((canvas => canvas.RotateDegrees(8), canvas => canvas.DrawRoundRect(box, 4, 4, smooth)));
        // A slice of a wheel, the same slice while its page grows, the line between two slices, and a picture that turns with the wheel.
        samples.Enqueue((_ => { }, canvas => canvas.DrawArc(box, 20, 70, true, smooth)));
        samples.Enqueue((canvas => canvas.Scale(0.9f), canvas => canvas.DrawArc(box, 20, 70, true, smooth)));
        samples.Enqueue((_ => { }, canvas => canvas.DrawLine(4, 4, 12, 9, pen)));
        samples.Enqueue((canvas => canvas.RotateDegrees(20), canvas => canvas.DrawImage(picture, 5, 5, soft, smooth)));
        samples.Enqueue((_ => { }, _ => blur()));
    }

    /// <summary>Whether no samples are left to draw.</summary>
    public bool IsOver => samples.Count == 0;

    /// <param name="canvas">The window's canvas, which is cleared afterwards. Without a graphics card, no samples are needed.</param>
    public void GoOn(SKCanvas canvas)
    {
        if (canvas.Context is not GRContext card)
            samples.Clear();
        else if (hasBegun)
            DrawSamples(canvas, card);
        // The first frame draws no samples, so that the player sees the game without delay.
        hasBegun = true;
    }

    void DrawSamples(SKCanvas canvas, GRContext card)
    {
        var begun = Stopwatch.GetTimestamp();
        while (!IsOver && Stopwatch.GetElapsedTime(begun) < TimePerFrame)
        {
            var (clip, draw) = samples.Dequeue();
            canvas.ResetMatrix();
            canvas.Save();
            clip(canvas);
            draw(canvas);
            canvas.Restore();
            card.Flush();
        }
    }

    public void Dispose()
    {
        foreach (var it in (IDisposable[])[sharp, smooth, faded, pale, tinted, softlyTinted, pen, picture])
            it.Dispose();
    }

    /// <param name="right">Width of the corners on the right. If null, they are as wide as those on the left.</param>
    static void ClipToRoundRect(SKCanvas canvas, float x, float y, float? right = null,
        SKClipOperation operation = SKClipOperation.Intersect)
    {
        using var round = new SKRoundRect();
        round.SetNinePatch(box, x, y, right ?? x, y);
        canvas.ClipRoundRect(round, operation, true);
    }

    /// <summary>
    /// Makes a paint with a tint. The paint is white like those of the game, because the graphics card would draw with black, the default
    /// colour, in another way.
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
