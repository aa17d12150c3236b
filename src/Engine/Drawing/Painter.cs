using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Draws one component after the other onto the window. Pictures are baked into bitmaps at the size in which they are seen and then only
/// copied; those that rest lie exactly on the pixels, so that they are as crisp as a fresh drawing.
/// </summary>
public sealed partial class Painter : IDisposable
{
    /// <summary>How fast a shadow fades while its thing rises, for a unit of height.</summary>
    const float ShadowFade = 0.25f;

    /// <summary>Frames after which a size is worth bitmaps of its own.</summary>
    const int SizeLasts = 10;

    readonly Baker baker = new();
    readonly Ground ground = new();
    readonly Rehearsal rehearsal;
    readonly SKPaint paint = new() { IsAntialias = true };
    readonly Dictionary<SKColor, SKColorFilter> filters = [];
    SKCanvas canvas = null!, window = null!;
    Matrix3x2 place, floor;
    SKRect view;
    SKColor tint;
    float unit, height, dissolved;
    int sizes;
    bool rests, keepsScale, isStill, isReady, needsAll;

    internal Painter() => rehearsal = new(() => Blur(SKColors.Gray, SKColors.Black)?.Dispose());

    /// <summary>What the component and the groups above it leave to be seen, from 0 to 1.</summary>
    public float Alpha { get; private set; }

    /// <summary>The canvas, ready for free drawing in the component's own units. Dear: a still drawing belongs into a picture.</summary>
    public SKCanvas Canvas
    {
        get
        {
            var free = Free;
            free.SetMatrix(ToSkia(place));
            return free;
        }
    }

    /// <summary>The canvas, with all on it that was drawn so far.</summary>
    SKCanvas Free
    {
        get
        {
            if (!IsLooking)
                ground.Close();
            return canvas;
        }
    }

    /// <summary>Draws around a point; the turn is in degrees, clockwise.</summary>
    public void Draw(Picture picture, float x = 0, float y = 0, float scale = 1, float turn = 0, float alpha = 1)
    {
        if (scale == 1 && turn == 0)
            Draw(picture, Matrix3x2.CreateTranslation(x, y) * place, alpha);
        else
            Draw(picture, Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(float.DegreesToRadians(turn))
                * Matrix3x2.CreateTranslation(x, y) * place, alpha);
    }

    /// <summary>Draws so that the solid part of the picture fills a box. Its edges keep their size if it names a middle.</summary>
    public void Draw(Picture picture, SKRect box, float alpha = 1)
    {
        var solid = picture.Solid;
        var wider = box.Width - solid.Width;
        var higher = box.Height - solid.Height;
        if (Math.Abs(wider) < 0.01f && Math.Abs(higher) < 0.01f)
            Draw(picture, Matrix3x2.CreateTranslation(box.MidX - solid.MidX, box.MidY - solid.MidY) * place, alpha);
        else if (picture.Middle is { } middle)
            DrawStretched(picture, middle, new(box.Left + picture.Bounds.Left - solid.Left, box.Top + picture.Bounds.Top - solid.Top,
                box.Right + picture.Bounds.Right - solid.Right, box.Bottom + picture.Bounds.Bottom - solid.Bottom), alpha);
        else
            Draw(picture, Matrix3x2.CreateTranslation(-solid.MidX, -solid.MidY) * Matrix3x2.CreateScale(box.Width / solid.Width,
                box.Height / solid.Height) * Matrix3x2.CreateTranslation(box.MidX, box.MidY) * place, alpha);
    }

    /// <summary>Draws a shadow on the floor below a thing of the world. It stays there, larger and softer, when the thing rises.</summary>
    public void DrawShadow(Picture shadow, float x = 0, float y = 0, float alpha = 1)
    {
        var fade = 1 / (1 + Math.Max(0, height) * ShadowFade);
        Draw(shadow, Matrix3x2.CreateScale(1 + (1 - fade) * 0.3f) * Matrix3x2.CreateTranslation(x, y) * floor, alpha * fade);
    }

    /// <summary>Fills a box with the component's colour.</summary>
    public void Fill(SKRect box, float radius = 0, float alpha = 1)
    {
        var canvas = Canvas;
        paint.Color = tint.WithAlpha((byte)(tint.Alpha * Alpha * alpha * (1 - dissolved)));
        paint.ColorFilter = null;
        if (radius > 0)
            canvas.DrawRoundRect(box, radius, radius, paint);
        else
            canvas.DrawRect(box, paint);
    }

    /// <param name="on">The window's canvas.</param>
    /// <param name="background">The colour that fills it at first.</param>
    /// <param name="still">For a single picture: nothing moves, and everything is as sharp as it can be.</param>
    internal void BeginFrame(SKCanvas on, SKColor background, bool still)
    {
        (canvas, isStill, view) = (on, still, on.DeviceClipBounds);
        Window = on.DeviceClipBounds.Size;
        if (!rehearsal.IsOver && !still)
            rehearsal.GoOn(on);
        on.Clear(background);
        baker.BeginFrame(on.Context as GRContext);
        ground.Begin(on, background, isOpen: !still);
    }

    internal void EndFrame() => ground.End();

    /// <summary>Until <see cref="Unclip"/>, only what lies inside a mask is drawn.</summary>
    /// <param name="mask">The mask.</param>
    /// <param name="at">From its units to pixels.</param>
    internal void Clip(Mask mask, in Matrix3x2 at)
    {
        var canvas = Free;
        canvas.Save();
        canvas.SetMatrix(ToSkia(at));
        mask.Clip(canvas);
        view = canvas.DeviceClipBounds;
    }

    internal void Unclip()
    {
        canvas.Restore();
        view = canvas.DeviceClipBounds;
    }

    /// <summary>Until <see cref="Unclip"/>, nothing is drawn in this area, if it takes a whole side of the window.</summary>
    internal void Hide(SKRect area)
    {
        // Through the pixels at an edge shines what lies behind.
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

    /// <summary>Lets go of the pictures that were not used lately, because from now on others are needed.</summary>
    internal void Forget() => baker.Forget();

    /// <summary>From now on nothing is drawn; other threads prepare the pictures that would be.</summary>
    /// <param name="nowhere">Takes what components draw freely.</param>
    /// <param name="all">Whether also those have to be there that an earlier look hasn't met.</param>
    internal void BeginLook(SKCanvas nowhere, bool all) =>
        (window, canvas, IsLooking, isReady, needsAll) = (canvas, nowhere, true, true, all);

    /// <returns>Whether all of them are there.</returns>
    internal bool EndLook()
    {
        (canvas, IsLooking) = (window, false);
        return isReady && rehearsal.IsOver;
    }

    /// <summary>Prepares for a component.</summary>
    /// <param name="thing">Its tint and its last place count as well.</param>
    /// <param name="at">From the component's units to pixels.</param>
    /// <param name="alpha">What the groups above leave.</param>
    /// <param name="pixels">Pixels for a unit of a picture at the usual size.</param>
    internal void Begin(Drawable thing, in Matrix3x2 at, float alpha, float pixels)
    {
        (height, unit, tint, dissolved, sizes) = (0, pixels, thing.Tint, thing.Dissolved, 0);
        if (IsLooking)
        {
            (place, floor, keepsScale, Alpha) = (at, at, false, 1);
            return;
        }
        Alpha = Math.Clamp(alpha * thing.Alpha, 0, 1);
        ref var last = ref thing.LastPlace;
        var isSameSize = at.M11 == last.M11 && at.M12 == last.M12 && at.M21 == last.M21 && at.M22 == last.M22;
        thing.SizeKept = isSameSize ? thing.SizeKept + 1 : 0;
        keepsScale = isStill || thing.SizeKept >= SizeLasts;
        rests = isStill || isSameSize && at.M31 == last.M31 && at.M32 == last.M32;
        last = place = floor = at;
    }

    /// <summary>Notices whether the pictures of a component change their sizes while it keeps its own.</summary>
    internal void End(Drawable thing)
    {
        if (IsLooking || thing.LastSizes == sizes)
            return;
        thing.LastSizes = sizes;
        thing.SizeKept = 0;
    }

    /// <summary>Nothing is drawn; see <see cref="BeginLook"/>.</summary>
    internal bool IsLooking { get; private set; }

    internal int SaveCount => canvas.SaveCount;
    internal void RestoreTo(int saveCount) => canvas.RestoreToCount(saveCount);

    internal void StandOn(in Matrix3x2 floor, float height) => (this.floor, this.height) = (floor, height);

    public void Dispose()
    {
        baker.Dispose();
        ground.Dispose();
        rehearsal.Dispose();
        paint.Dispose();
    }

    internal static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
