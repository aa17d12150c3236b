using System.Runtime.InteropServices;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>What the player sees: the world through the camera, and the canvases of the interface above it.</summary>
public sealed partial class Screen : IDisposable
{
    readonly World world;
    readonly Painter painter = new();
    readonly List<Thing> things = [];
    readonly List<Canvas> canvases = [];
    readonly List<Drawable> veils = [], walls = [];
    readonly Steady interfaceScale = new(), worldScale = new();
    GRRecordingContext? card;
    Scene? scene;
    int treeVersion = -1;

    /// <summary>What hides all behind it in this frame. Nothing is drawn before it.</summary>
    Drawable? veil;

    /// <summary>What hides a part of the window. Until it is drawn, nothing else is drawn there.</summary>
    Drawable? wall;

    internal Screen(World world) => this.world = world;

    /// <summary>Seen where nothing else is, also beside the canvas in a window of another shape.</summary>
    public SKColor Background { get; set; } = new(0xFF2A3670);

    /// <summary>The canvases that are on, from the lowest to the topmost.</summary>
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
    /// <param name="still">For a single picture: everything is drawn as sharp as if it had long been at rest.</param>
    public void Draw(SKCanvas canvas, bool still = false)
    {
        using var _ = world.Enter();
        Collect();
        card = canvas.Context;
        painter.BeginFrame(canvas, Background, still);
        var isNewScene = FollowScale(still);
        veil = FindVeil();
        wall = veil == null ? FindWall() : null;
        if (isNewScene && veil == null)
            // All threads draw its pictures together.
            TryPrepare();
        if (veil == null)
            DrawWorld();
        foreach (var one in CollectionsMarshal.AsSpan(canvases))
            DrawInterface(one.Owner, one.AlphaAbove, isRoot: true);
        painter.EndFrame();
        canvas.ResetMatrix();
    }

    /// <summary>All that can be seen now, as a picture that stays where the window is drawn from.</summary>
    public SKImage Keep()
    {
        var size = new SKImageInfo((int)world.View.Pixels.X, (int)world.View.Pixels.Y);
        using var surface = (card == null ? null : SKSurface.Create(card, true, size)) ?? SKSurface.Create(size);
        Draw(surface.Canvas);
        // The graphics card draws it while the next scene is being made.
        (card as GRContext)?.Flush();
        return surface.Snapshot();
    }

    public void Dispose()
    {
        painter.Dispose();
        nowhere.Dispose();
    }

    /// <summary>Another scene or another size of the window needs other pictures.</summary>
    /// <returns>Whether the scene is new.</returns>
    bool FollowScale(bool atOnce)
    {
        var isNewScene = scene != world.Scenes.Active;
        scene = world.Scenes.Active;
        if (interfaceScale.Follow(world.View.Scale, atOnce || isNewScene) | isNewScene)
            painter.Forget();
        if (SeenThrough() is { } camera)
            worldScale.Follow(camera.Scale / Camera.PictureUnit * world.View.Scale, atOnce || isNewScene);
        return isNewScene;
    }

    /// <summary>Finds anew what is to be drawn, if the tree has changed.</summary>
    void Collect()
    {
        if (treeVersion == world.TreeVersion)
            return;
        treeVersion = world.TreeVersion;
        things.Clear();
        canvases.Clear();
        veils.Clear();
        walls.Clear();
        foreach (var scene in world.Scenes.All)
            Collect(scene.Roots);
        Collect(world.Scenes.Persistent.Roots);
        for (var i = 1; i < canvases.Count; i++)
            for (var at = i; at > 0 && canvases[at - 1].DrawOrder > canvases[at].DrawOrder; at--)
                (canvases[at - 1], canvases[at]) = (canvases[at], canvases[at - 1]);
    }

    void Collect(Members<SceneObject> objects, bool inInterface = false)
    {
        foreach (var it in objects)
        {
            if (!it.On)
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
                    if (!below)
                        things.Add(new(drawn, things.Count));
                    else if (drawn is IVeil)
                        veils.Add(drawn);
                    else if (drawn is IWall)
                        walls.Add(drawn);
            Collect(it.Children, below);
        }
    }

    /// <summary>
    /// A scale that is used to bake pictures. A new one is taken over when it has lasted for some frames, or dragging an edge of the window
    /// would bake everything anew in every frame.
    /// </summary>
    sealed class Steady
    {
        const int Frames = 8;

        float last;
        int since;

        public float Used { get; private set; }

        /// <returns>Whether another scale is used from now on.</returns>
        public bool Follow(float scale, bool atOnce)
        {
            since = scale == last ? since + 1 : 0;
            last = scale;
            if (scale == Used || !atOnce && since < Frames && scale <= Used * 2 && scale >= Used / 2)
                return false;
            Used = scale;
            return true;
        }
    }
}
