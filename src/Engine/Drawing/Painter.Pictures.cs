using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

// Turns pictures into bitmaps and draws these onto the window.
public sealed partial class Painter
{
    void Draw(Picture picture, Matrix3x2 at, float alpha)
    {
        if (!TrySetOpacity(alpha) || Bake(picture, at, picture.Bounds) is not { } baked)
            return;
        var sharp = 1 / baked.Scale;
        at = Matrix3x2.CreateScale(sharp) * at;
        var filter = SKFilterMode.Linear;
        if (isAtRest && KeepsSize(at))
        {
            at = Matrix3x2.CreateTranslation(MathF.Round(at.M31), MathF.Round(at.M32));
            filter = SKFilterMode.Nearest;
        }
        if (dissolveAmount > 0)
        {
            DirectCanvas.SetMatrix(ToSkia(at));
            Grains.Draw(canvas, baked, dissolveAmount, paint);
            return;
        }
        var stamp = new Stamp(baked.Image, Matrix3x2.CreateTranslation(baked.Left, baked.Top) * at, filter, paint.Color, paint.ColorFilter);
        if (!staticLayer.TrySkip(stamp))
            stamp.Draw(canvas, paint);
    }

    /// <summary>Whether a matrix neither turns nor scales, apart from rounding errors.</summary>
    static bool KeepsSize(in Matrix3x2 at) =>
        at.M12 == 0 && at.M21 == 0 && Math.Abs(at.M11 - 1) < 0.002f && Math.Abs(at.M22 - 1) < 0.002f;

    void DrawStretched(Picture picture, SKRect middle, SKRect box, float alpha)
    {
        if (!TrySetOpacity(alpha * (1 - dissolveAmount)) || Bake(picture, matrix, box) is not { } baked)
            return;
        var scale = baked.Scale;
        var at = Matrix3x2.CreateScale(1 / scale) * matrix;
        var inner = new SKRectI((int)(middle.Left * scale) - baked.Left, (int)(middle.Top * scale) - baked.Top,
            (int)(middle.Right * scale) - baked.Left, (int)(middle.Bottom * scale) - baked.Top);
        // The part that is stretched must be at least one pixel wide and high. Otherwise the edges around it would be stretched, too.
        inner.Right = Math.Max(inner.Right, inner.Left + 1);
        inner.Bottom = Math.Max(inner.Bottom, inner.Top + 1);
        var outer = new SKRect(
            MathF.Round(box.Left * scale), MathF.Round(box.Top * scale), MathF.Round(box.Right * scale), MathF.Round(box.Bottom * scale));
        if (isAtRest)
            (at.M31, at.M32) = (MathF.Round(at.M31), MathF.Round(at.M32));
        var canvas = DirectCanvas;
        canvas.SetMatrix(ToSkia(at));
        canvas.DrawImageNinePatch(baked.Image, inner, outer, SKFilterMode.Linear, paint);
    }

    /// <summary>Sets the opacity and the tint of the next picture. Returns whether the picture can be seen at all.</summary>
    bool TrySetOpacity(float alpha)
    {
        if (IsPreparing)
            return true;
        var opacity = (byte)(Math.Clamp(Alpha * alpha, 0, 1) * tint.Alpha + 0.5f);
        paint.Color = SKColors.White.WithAlpha(opacity);
        var opaqueTint = tint.WithAlpha(255);
        paint.ColorFilter = opaqueTint == SKColors.White ? null : Filter(opaqueTint);
        return opacity > 0;
    }

    /// <summary>
    /// Finds the bitmap to draw for a picture. If the picture has kept its size for a while, it gets a bitmap of exactly that size. While
    /// it grows or shrinks, it is drawn from a bitmap of the usual size, or of one of a few larger sizes.
    /// </summary>
    /// <param name="at">The matrix from the picture's units to the window's pixels.</param>
    /// <param name="reach">The area that is drawn, in the picture's units.</param>
    /// <returns>Null if there is nothing to draw: the picture is empty, too small, out of sight, or only being prepared.</returns>
    BakedPicture? Bake(Picture picture, in Matrix3x2 at, SKRect reach)
    {
        const int stepsPerUnit = 64;
        var pixelsAcross = new Vector2(at.M11, at.M12).Length();
        var pixelsDown = new Vector2(at.M21, at.M22).Length();
        var scale = Math.Max(pixelsAcross, pixelsDown) / pixelsPerUnit;
        if (scale < 0.004f)
        {
            if (!IsPreparing)
                return null;
            // A thing that is still this small is expected to grow, so the usual size is prepared.
            scale = 1;
        }
        var steps = Math.Max(1, (int)MathF.Round(scale * stepsPerUnit));
        sizesHash = sizesHash * 31 + steps;
        scale = keepsScale ? steps / (float)stepsPerUnit : ScaleWhileResizing(scale);
        scale *= picture.IsSoft ? pixelsPerUnit / 2 : pixelsPerUnit;
        if (IsPreparing)
        {
            var canAppear = baker.TryPrepare(picture, scale) ?? !needsAll;
            if (!canAppear)
                isReady = false;
            return null;
        }
        if (!ToSkia(at).MapRect(reach).IntersectsWith(clipBounds))
            return null;
        return isStill ? baker.GetExact(picture, scale) : baker.GetOrSubstitute(picture, scale);
    }

    /// <summary>The scale of the bitmap for a picture that grows or shrinks: 1 or, for larger pictures, a power of 2.</summary>
    static float ScaleWhileResizing(float scale) => scale <= 1.25f ? 1 : MathF.Pow(2, MathF.Ceiling(MathF.Log2(scale) - 0.25f));

    SKColorFilter Filter(SKColor color)
    {
        if (filters.TryGetValue(color, out var filter))
            return filter;
        if (filters.Count >= 256)
        {
            foreach (var old in filters.Values)
                old.Dispose();
            filters.Clear();
        }
        return filters[color] = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
    }
}
