using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>
/// Softens the change of scenes: a picture of the old scene stays in front for a moment, and a hole that grows from the pointer reveals the
/// new one. A scene that is only rebuilt fades into its new version.
/// </summary>
public sealed class SceneWipe : Drawable, IWindowOccluder
{
    const float WipeSeconds = 0.5f, FadeSeconds = 0.3f;

    SKImage? oldPicture;
    Vector2 middle;
    float time;
    long firstFrame;
    bool isRebuildRequested, isRebuilt;

    /// <summary>
    /// Whether the picture of the old scene still covers everything, because the new one can't be drawn without a pause yet.
    /// </summary>
    public bool HidesAllBehind => oldPicture != null && time == 0;

    public bool IsRunning => oldPicture != null;

    /// <summary>Whether the current scene has only been rebuilt, so that nothing in it has to slide or pop in again.</summary>
    public static bool IsSceneRebuilt => World.Current.Instance<SceneWipe>() is { isRebuilt: true };

    /// <summary>Rebuilds the current scene, because what it shows is out of date.</summary>
    public static void RebuildScene()
    {
        World.Current.Instance<SceneWipe>()?.isRebuildRequested = true;
        World.Current.Scenes.Reload();
    }

    public static void Build() => Ui.Canvas("Wipe", Layer.Wipe).Add<SceneWipe>();

    public override void Draw(Painter painter)
    {
        if (oldPicture == null)
            return;
        if (isRebuilt)
        {
            DrawFade(painter.Canvas);
            return;
        }
        var far = World.View.Pixels.Length();
        var radius = far * Ease.InCubic(time / WipeSeconds);
        using var hole = new SKRoundRect(SKRect.Create(middle.X - radius, middle.Y - radius, 2 * radius, 2 * radius), radius);
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.ResetMatrix();
        // The graphics card can cut out a circle by itself, but not one that is smaller than a pixel.
        if (radius >= 1)
            canvas.ClipRoundRect(hole, SKClipOperation.Difference, true);
        canvas.DrawImage(oldPicture, 0, 0, SKSamplingOptions.Default);
        canvas.Restore();
    }

    void DrawFade(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(255 * (1 - time / FadeSeconds))) };
        canvas.Save();
        canvas.ResetMatrix();
        canvas.DrawImage(oldPicture, 0, 0, SKSamplingOptions.Default, paint);
        canvas.Restore();
    }

    protected override void OnCreate()
    {
        if (World.Instance<SceneWipe>() != this)
        {
            Owner.Destroy();
            return;
        }
        Owner.Persist();
        World.Scenes.Leaving += Keep;
    }

    protected override void OnFrame()
    {
        // The frame in which a scene is built has enough to do, so its pictures are prepared later.
        if (oldPicture == null || World.Clock.FrameCount == firstFrame)
            return;
        if (HidesAllBehind && !World.Screen.TryPrepare())
            return;
        // The first frame of a scene takes long. Without this limit, the wipe could end in that frame, and nobody would see it.
        time += Math.Min(World.Clock.RealDelta, 1 / 30f);
        if (time >= (isRebuilt ? FadeSeconds : WipeSeconds))
            Forget();
    }

    protected override void OnDestroy()
    {
        World.Scenes.Leaving -= Keep;
        Forget();
    }

    void Keep(Scene scene)
    {
        isRebuilt = isRebuildRequested;
        isRebuildRequested = false;
        // Without a window, or if the old scene shows nothing, there is no picture to keep.
        if (World.DrawFrame == null || !scene.Objects.Any(it => it.GetBelow<Drawable>() != null))
            return;
        Forget();
        oldPicture = World.Screen.Capture();
        middle = World.View.ToPixel(World.Input.Pointer);
        time = 0;
        firstFrame = World.Clock.FrameCount + 1;
    }

    void Forget()
    {
        oldPicture?.Dispose();
        oldPicture = null;
    }
}
