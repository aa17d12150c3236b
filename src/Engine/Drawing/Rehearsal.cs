using System.Diagnostics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// A graphics card makes a program for each way of drawing when it first meets it, and the game stands still meanwhile. So all ways come
/// once, tiny and unseen, a few in each of the first frames.
/// </summary>
sealed class Rehearsal : IDisposable
{
    /// <summary>What a frame may spend on it, but for the way that goes beyond.</summary>
    static readonly TimeSpan Share = TimeSpan.FromMilliseconds(5);

    /// <summary>Where a picture is cut; it reaches over one corner.</summary>
    static readonly SKRect box = new(1, 1, 15, 15);

    readonly SKPaint sharp = new(), smooth = new() { IsAntialias = true }, faded = new() { Color = SKColors.White.WithAlpha(99) };
    readonly SKPaint pale = new() { IsAntialias = true, Color = SKColors.White.WithAlpha(99) };
    readonly SKPaint tinted = Tinted(), softlyTinted = Tinted();
    readonly SKPaint pen = new() { IsAntialias = true, StrokeWidth = 2, StrokeCap = SKStrokeCap.Round };
    readonly SKImage picture = Square();
    readonly Queue<(Action<SKCanvas> Clip, Action<SKCanvas> Draw)> ways = new();
    bool hasBegun;

    /// <param name="blur">Puts the canvas out of focus.</param>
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
        // Corners that a growing page has made a little flat are cut in another way than round ones, and in a third if they differ.
        Action<SKCanvas>[] clips = [_ => { }, canvas => Round(canvas, 4, 4), canvas => Round(canvas, 4, 5), canvas => Round(canvas, 4, 5, 4.5f)];
        foreach (var clip in clips)
            foreach (var stroke in strokes)
                ways.Enqueue((clip, stroke));
        // A hole is round or, where its numbers were cut off, nearly so.
        ways.Enqueue((canvas => Round(canvas, 7, 7, operation: SKClipOperation.Difference), whole));
        ways.Enqueue((canvas => Round(canvas, 6, 6, operation: SKClipOperation.Difference), whole));
        // A stretched picture in a list whose edge lies between two pixels.
        ways.Enqueue((canvas => canvas.ClipRect(new(2.5f, 2.5f, 9.5f, 9.5f), SKClipOperation.Intersect, true), stretched));
        ways.Enqueue((_ => { }, canvas => canvas.DrawRect(box, smooth)));
        ways.Enqueue((_ => { }, canvas => canvas.DrawRoundRect(box, 4, 4, smooth)));
        ways.Enqueue((_ => { }, canvas => canvas.DrawRoundRect(box, 7, 7, smooth)));
        ways.Enqueue((canvas => canvas.Scale(0.9f), canvas => canvas.DrawRoundRect(box, 4, 4, smooth)));
        ways.Enqueue((canvas => canvas.RotateDegrees(8), canvas => canvas.DrawRoundRect(box, 4, 4, smooth)));
        // A slice of a wheel, also while its page grows, the line between two of them, and a picture that turns with them.
        ways.Enqueue((_ => { }, canvas => canvas.DrawArc(box, 20, 70, true, smooth)));
        ways.Enqueue((canvas => canvas.Scale(0.9f), canvas => canvas.DrawArc(box, 20, 70, true, smooth)));
        ways.Enqueue((_ => { }, canvas => canvas.DrawLine(4, 4, 12, 9, pen)));
        ways.Enqueue((canvas => canvas.RotateDegrees(20), canvas => canvas.DrawImage(picture, 5, 5, soft, smooth)));
        ways.Enqueue((_ => { }, _ => blur()));
    }

    /// <summary>No way of drawing is new any more.</summary>
    public bool IsOver => ways.Count == 0;

    /// <param name="canvas">What is on it gets lost. One without a graphics card needs no rehearsal.</param>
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
        // The very first picture comes without delay.
        hasBegun = true;
    }

    public void Dispose()
    {
        foreach (var it in (IDisposable[])[sharp, smooth, faded, pale, tinted, softlyTinted, pen, picture])
            it.Dispose();
    }

    /// <param name="right">How wide the corners on the right are, if not as those on the left.</param>
    static void Round(SKCanvas canvas, float x, float y, float? right = null, SKClipOperation operation = SKClipOperation.Intersect)
    {
        using var round = new SKRoundRect();
        round.SetNinePatch(box, x, y, right ?? x, y);
        canvas.ClipRoundRect(round, operation, true);
    }

    /// <summary>Black, which a paint is by itself, would be drawn in another way than the white of the game's.</summary>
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
