/*
 * Draws one frame of a rounded square centred on the pointer, in a lighter orange while the input
 * is held.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Desktop;

/// <summary>A seat that follows the finger.</summary>
static class Demo
{
    public static void Draw(World world, SKCanvas canvas)
    {
        canvas.Clear(new SKColor(0x5A, 0x6C, 0xB4));
        var at = world.View.ToPixel(world.Input.Pointer);
        var side = 150 * world.View.Scale;
        using var paint = new SKPaint { IsAntialias = true, Color = new(0xCC, 0x5B, 0x00) };
        // The darker shape is a tenth taller, so it shows below the next one: at scale 1, 165
        // against 150.
        canvas.DrawRoundRect(at.X - side / 2, at.Y - side / 2, side, side * 1.1f, side / 4, side / 4, paint);
        paint.Color = world.Input.IsHeld ? new(0xFF, 0xB8, 0x60) : new(0xFF, 0x84, 0x12);
        canvas.DrawRoundRect(at.X - side / 2, at.Y - side / 2, side, side, side / 4, side / 4, paint);
    }
}
