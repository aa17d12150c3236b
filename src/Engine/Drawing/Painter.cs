using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Draws the components onto the window, one after the other. Their pictures are drawn as bitmaps first, and then only copied. A bitmap
/// that doesn't move is placed on whole pixels, so that it looks as sharp as a fresh drawing.
/// </summary>
public sealed partial class Painter : IDisposable
{
    /// <summary>How strongly a shadow fades for each unit that the thing above it rises.</summary>
    const float ShadowFade = 0.25f;

    /// <summary>Frames for which a component must keep its size before its pictures get bitmaps of exactly that size.</summary>
    const int FramesUntilExact = 10;

    readonly Baker baker = new();
    readonly StaticLayer staticLayer = new();
    readonly Rehearsal rehearsal;
    readonly SKPaint paint = new() { IsAntialias = true };
    readonly Dictionary<SKColor, SKColorFilter> filters = [];
    SKCanvas canvas = null!, windowCanvas = null!;
    Matrix3x2 matrix, groundMatrix;
    SKRect clipBounds;
    SKColor tint;
    float pixelsPerUnit, heightAboveFloor, dissolveAmount;
    int sizesHash;
    bool isAtRest, keepsScale, isStill, isReady, needsAll;

    internal Painter() => rehearsal = new(() => Blur(SKColors.Gray, SKColors.Black)?.Dispose());

    /// <summary>The opacity of the component that is being drawn, from 0 to 1, groups above it included.</summary>
    public float Alpha { get; private set; }

    /// <summary>
    /// The canvas, for drawing freely in the component's own units. That is slow, so put a drawing that doesn't change into a picture.
    /// </summary>
    public SKCanvas Canvas
    {
        get
        {
            var directCanvas = DirectCanvas;
            directCanvas.SetMatrix(ToSkia(matrix));
            return directCanvas;
        }
    }

    /// <summary>
    /// The canvas with everything on it that was drawn so far. Using it ends the part of the frame that <see cref="StaticLayer"/> can
    /// combine into one picture.
    /// </summary>
    SKCanvas DirectCanvas
    {
        get
        {
            if (!IsPreparing)
                staticLayer.Close();
            return canvas;
        }
    }

    /// <summary>Draws a picture around a point. The turn is in degrees, clockwise.</summary>
    public void Draw(Picture picture, float x = 0, float y = 0, float scale = 1, float turn = 0, float alpha = 1)
    {
        if (scale == 1 && turn == 0)
            Draw(picture, Matrix3x2.CreateTranslation(x, y) * matrix, alpha);
        else
            Draw(picture, Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(float.DegreesToRadians(turn))
                * Matrix3x2.CreateTranslation(x, y) * matrix, alpha);
    }

    /// <summary>
    /// Draws a picture so that the thing in it, without shadow and glow, fills a box. If the picture has a
    /// <see cref="Picture.StretchArea"/>, its edges keep their size.
    /// </summary>
    public void Draw(Picture picture, SKRect box, float alpha = 1)
    {
        var solid = picture.SolidArea;
        var wider = box.Width - solid.Width;
        var higher = box.Height - solid.Height;
        if (Math.Abs(wider) < 0.01f && Math.Abs(higher) < 0.01f)
            Draw(picture, Matrix3x2.CreateTranslation(box.MidX - solid.MidX, box.MidY - solid.MidY) * matrix, alpha);
        else if (picture.StretchArea is { } middle)
        {
            var bounds = picture.Bounds;
            var boxWithGlow = new SKRect(box.Left + bounds.Left - solid.Left, box.Top + bounds.Top - solid.Top,
                box.Right + bounds.Right - solid.Right, box.Bottom + bounds.Bottom - solid.Bottom);
            DrawStretched(picture, middle, boxWithGlow, alpha);
        }
        else
        {
            var fit = Matrix3x2.CreateTranslation(-solid.MidX, -solid.MidY)
                * Matrix3x2.CreateScale(box.Width / solid.Width, box.Height / solid.Height)
                * Matrix3x2.CreateTranslation(box.MidX, box.MidY);
            Draw(picture, fit * matrix, alpha);
        }
    }

    /// <summary>
    /// Draws a shadow on the floor below a thing of the world. When the thing rises, the shadow stays there and gets larger and fainter.
    /// </summary>
    public void DrawShadow(Picture shadow, float x = 0, float y = 0, float alpha = 1)
    {
        var fade = 1 / (1 + Math.Max(0, heightAboveFloor) * ShadowFade);
        var size = 1 + (1 - fade) * 0.3f;
        Draw(shadow, Matrix3x2.CreateScale(size) * Matrix3x2.CreateTranslation(x, y) * groundMatrix, alpha * fade);
    }

    /// <summary>Fills a box with the component's colour.</summary>
    public void Fill(SKRect box, float radius = 0, float alpha = 1)
    {
        var canvas = Canvas;
        paint.Color = tint.WithAlpha((byte)(tint.Alpha * Alpha * alpha * (1 - dissolveAmount)));
        paint.ColorFilter = null;
        if (radius > 0)
            canvas.DrawRoundRect(box, radius, radius, paint);
        else
            canvas.DrawRect(box, paint);
    }

    /// <param name="on">The window's canvas.</param>
    /// <param name="background">The colour that fills the window before anything is drawn.</param>
    /// <param name="still">Whether this is a single picture, in which nothing moves and everything is as sharp as possible.</param>
    internal void BeginFrame(SKCanvas on, SKColor background, bool still)
    {
        canvas = on;
        isStill = still;
        clipBounds = on.DeviceClipBounds;
        WindowSize = on.DeviceClipBounds.Size;
        if (!rehearsal.IsOver && !still)
            rehearsal.GoOn(on);
        on.Clear(background);
        baker.BeginFrame(on.Context as GRContext);
        staticLayer.Begin(on, background, isOpen: !still);
    }

    internal void EndFrame() => staticLayer.End();

    /// <summary>Limits drawing to the inside of a mask until <see cref="Unclip"/> is called.</summary>
    /// <param name="at">The matrix from the mask's units to the window's pixels.</param>
    internal void Clip(Mask mask, in Matrix3x2 at)
    {
        var canvas = DirectCanvas;
        canvas.Save();
        canvas.SetMatrix(ToSkia(at));
        mask.Clip(canvas);
        clipBounds = canvas.DeviceClipBounds;
    }

    internal void Unclip()
    {
        canvas.Restore();
        clipBounds = canvas.DeviceClipBounds;
    }

    /// <summary>
    /// Leaves an area out of all drawing until <see cref="Unclip"/> is called. This only works for an area at the left or right edge of the
    /// window that is as high as the window. Any other area is drawn as usual.
    /// </summary>
    internal void ClipOut(SKRect area)
    {
        // Pixels at the edge of the area that are still drawn. The edge is soft, so the things behind it shine through.
        const int soft = 2;
        canvas.Save();
        canvas.ResetMatrix();
        var seen = canvas.DeviceClipBounds;
        if (area.Top > seen.Top || area.Bottom < seen.Bottom)
            return;
        if (area.Right >= seen.Right)
            seen.Right = Math.Clamp((int)area.Left + soft, seen.Left, seen.Right);
        else if (area.Left <= seen.Left)
            seen.Left = Math.Clamp((int)area.Right - soft, seen.Left, seen.Right);
        canvas.ClipRect(seen);
    }

    /// <summary>Frees bitmaps that weren't used lately, because other pictures are needed from now on.</summary>
    internal void FreeUnused() => baker.FreeUnused();

    /// <summary>
    /// Begins to prepare pictures. Until <see cref="EndPreparing"/> is called, components draw nothing that can be seen, but other threads
    /// make the bitmaps of their pictures.
    /// </summary>
    /// <param name="nullCanvas">An invisible canvas, for whatever components draw without using pictures.</param>
    /// <param name="preparesAll">
    /// Whether pictures that are requested for the first time must be ready, too. Otherwise the result ignores them.
    /// </param>
    internal void BeginPreparing(SKCanvas nullCanvas, bool preparesAll)
    {
        windowCanvas = canvas;
        canvas = nullCanvas;
        IsPreparing = true;
        isReady = true;
        needsAll = preparesAll;
    }

    /// <returns>Whether the pictures are ready, and <see cref="Rehearsal"/> has prepared the graphics card.</returns>
    internal bool EndPreparing()
    {
        canvas = windowCanvas;
        IsPreparing = false;
        return isReady && rehearsal.IsOver;
    }

    /// <summary>Prepares to draw a component.</summary>
    /// <param name="objectMatrix">The matrix from the component's units to the window's pixels.</param>
    /// <param name="alpha">The combined opacity of the groups that contain the component, from 0 to 1.</param>
    /// <param name="pixels">Pixels for each unit of a picture at its usual size.</param>
    internal void Begin(Drawable thing, in Matrix3x2 objectMatrix, float alpha, float pixels)
    {
        heightAboveFloor = 0;
        pixelsPerUnit = pixels;
        tint = thing.Tint;
        dissolveAmount = thing.DissolveAmount;
        sizesHash = 0;
        if (IsPreparing)
        {
            matrix = objectMatrix;
            groundMatrix = objectMatrix;
            keepsScale = false;
            Alpha = 1;
            return;
        }
        Alpha = Math.Clamp(alpha * thing.Alpha, 0, 1);
        ref var last = ref thing.LastMatrix;
        var isSameSize = objectMatrix.M11 == last.M11 && objectMatrix.M12 == last.M12
            && objectMatrix.M21 == last.M21 && objectMatrix.M22 == last.M22;
        thing.FramesAtSize = isSameSize ? thing.FramesAtSize + 1 : 0;
        keepsScale = isStill || thing.FramesAtSize >= FramesUntilExact;
        isAtRest = isStill || (isSameSize && objectMatrix.M31 == last.M31 && objectMatrix.M32 == last.M32);
        last = matrix = groundMatrix = objectMatrix;
    }

    /// <summary>
    /// Ends the drawing of a component. If its pictures have changed their sizes, the component counts as changed in size, too.
    /// </summary>
    internal void End(Drawable thing)
    {
        if (IsPreparing || thing.LastSizesHash == sizesHash)
            return;
        thing.LastSizesHash = sizesHash;
        thing.FramesAtSize = 0;
    }

    /// <summary>Whether pictures are only prepared and nothing is drawn; see <see cref="BeginPreparing"/>.</summary>
    internal bool IsPreparing { get; private set; }

    internal int SaveCount => canvas.SaveCount;
    internal void RestoreTo(int saveCount) => canvas.RestoreToCount(saveCount);

    internal void SetFloor(in Matrix3x2 groundMatrix, float height)
    {
        this.groundMatrix = groundMatrix;
        heightAboveFloor = height;
    }

    public void Dispose()
    {
        baker.Dispose();
        staticLayer.Dispose();
        rehearsal.Dispose();
        paint.Dispose();
    }

    internal static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
