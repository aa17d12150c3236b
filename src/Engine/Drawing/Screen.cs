using System.Runtime.InteropServices;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>Draws what the player sees: the world through the camera, and the canvases of the interface above it.</summary>
public sealed partial class Screen : IDisposable
{
    readonly World world;
    readonly Painter painter = new();
    readonly List<Thing> things = [];
    readonly List<Canvas> canvases = [];
    readonly List<Drawable> windowOccluders = [], boxOccluders = [];
    readonly SteadyScale interfaceScale = new(), worldScale = new();
    GRRecordingContext? gpu;
    Scene? scene;
    int treeVersion = -1;

    /// <summary>
    /// The component that hides everything behind it in this frame. Nothing is drawn before this component. Null if there is none, or once
    /// it has been reached.
    /// </summary>
    Drawable? windowOccluder;

    /// <summary>
    /// The component that hides a part of the window in this frame. Until this component is drawn, nothing is drawn in that part, where
    /// possible.
    /// </summary>
    Drawable? boxOccluder;

    internal Screen(World world) => this.world = world;

    /// <summary>The colour that is seen where nothing is drawn, also beside the canvas in a window of another shape.</summary>
    public SKColor Background { get; set; } = new(0xFF2A3670);

    /// <summary>The canvases that are switched on, from the lowest to the topmost.</summary>
    public IReadOnlyList<Canvas> Canvases
    {
        get
        {
            Collect();
            return canvases;
        }
    }

    /// <summary>Draws everything onto a canvas of the window's size in pixels.</summary>
    /// <param name="canvas">Its origin is the top left corner of the window.</param>
    /// <param name="still">Whether this is a single picture, in which everything is as sharp as if it hadn't moved for a while.</param>
    public void Draw(SKCanvas canvas, bool still = false)
    {
        using var _ = world.Enter();
        Collect();
        gpu = canvas.Context;
        painter.BeginFrame(canvas, Background, still);
        var isNewScene = FollowScale(still);
        windowOccluder = FindWindowOccluder();
        boxOccluder = windowOccluder == null ? FindBoxOccluder() : null;
        if (isNewScene && windowOccluder == null)
            // Makes other threads help to draw the pictures of the new scene.
            TryPrepare();
        if (windowOccluder == null)
            DrawWorld();
        foreach (var one in CollectionsMarshal.AsSpan(canvases))
            DrawInterface(one.Owner, one.AlphaAbove, isRoot: true);
        painter.EndFrame();
        canvas.ResetMatrix();
    }

    /// <summary>Returns a picture of all that can be seen now. It stays on the graphics card, if there is one.</summary>
    public SKImage Capture()
    {
        var size = new SKImageInfo((int)world.View.Pixels.X, (int)world.View.Pixels.Y);
        var onCard = gpu == null ? null : SKSurface.Create(gpu, true, size);
        using var surface = onCard ?? SKSurface.Create(size);
        Draw(surface.Canvas);
        // Makes the graphics card start now, so that it draws the picture while the next scene is being made.
        (gpu as GRContext)?.Flush();
        return surface.Snapshot();
    }

    public void Dispose()
    {
        painter.Dispose();
        nowhere.Dispose();
    }

    /// <summary>
    /// Adapts the scales of pictures to the window and the camera. Frees old bitmaps if the scene or the interface's scale has changed.
    /// </summary>
    /// <returns>Whether the scene is new.</returns>
    bool FollowScale(bool atOnce)
    {
        var isNewScene = scene != world.Scenes.Active;
        scene = world.Scenes.Active;
        atOnce |= isNewScene;
        var isNewScale = interfaceScale.Follow(world.View.Scale, atOnce);
        if (isNewScale || isNewScene)
            painter.FreeUnused();
        if (FindCamera() is { } camera)
            worldScale.Follow(camera.Scale / Camera.PictureUnit * world.View.Scale, atOnce);
        return isNewScene;
    }

    /// <summary>Collects the components to draw, if the tree has changed since the last time.</summary>
    void Collect()
    {
        if (treeVersion == world.TreeVersion)
            return;
        treeVersion = world.TreeVersion;
        things.Clear();
        canvases.Clear();
        windowOccluders.Clear();
        boxOccluders.Clear();
        foreach (var scene in world.Scenes.All)
            Collect(scene.Roots);
        Collect(world.Scenes.Persistent.Roots);
        for (var i = 1; i < canvases.Count; i++)
            for (var at = i; at > 0 && canvases[at - 1].DrawOrder > canvases[at].DrawOrder; at--)
                (canvases[at - 1], canvases[at]) = (canvases[at], canvases[at - 1]);
    }

    void Collect(SnapshotList<SceneObject> objects, bool inInterface = false)
    {
        foreach (var it in objects)
        {
            if (!it.IsActive)
                continue;
            var below = inInterface;
            foreach (var component in it.Components)
                if (component is Canvas { IsRunning: true } canvas)
                {
                    canvases.Add(canvas);
                    below = true;
                }
            foreach (var component in it.Components)
                if (component is Drawable { IsRunning: true } drawn)
                    Collect(drawn, below);
            Collect(it.Children, below);
        }
    }

    void Collect(Drawable drawn, bool inInterface)
    {
        if (!inInterface)
            things.Add(new(drawn, things.Count));
        else if (drawn is IWindowOccluder)
            windowOccluders.Add(drawn);
        else if (drawn is IBoxOccluder)
            boxOccluders.Add(drawn);
    }

    /// <summary>
    /// The scale at which pictures are drawn as bitmaps. A new scale usually has to last for some frames before it is used. Otherwise,
    /// dragging an edge of the window would draw all pictures again in every frame.
    /// </summary>
    sealed class SteadyScale
    {
        const int Frames = 8;

        float last;
        int unchangedFrames;

        public float Current { get; private set; }

        /// <returns>Whether the scale in use has changed.</returns>
        public bool Follow(float scale, bool atOnce)
        {
            unchangedFrames = scale == last ? unchangedFrames + 1 : 0;
            last = scale;
            if (scale == Current)
                return false;
            var isSimilar = scale <= Current * 2 && scale >= Current / 2;
            if (isSimilar && unchangedFrames < Frames && !atOnce)
                return false;
            Current = scale;
            return true;
        }
    }
}
