using SkiaSharp;

namespace CoachHop.Engine;

// Prepares pictures in advance, so that they can appear without a pause.
public sealed partial class Screen
{
    /// <summary>
    /// Number of calls of <c>TryPrepare</c> in a row that require every picture to be ready. Later calls ignore new pictures, because a
    /// moving element might need others for ever.
    /// </summary>
    const int FirstLooks = 3;

    readonly SKSurface nowhere = SKSurface.CreateNull(1, 1);

    /// <summary>
    /// For each element that is being prepared, the frame of the last call of <c>TryPrepare</c>, and the number of such calls in a row.
    /// </summary>
    readonly Dictionary<object, (long Frame, int Count)> looks = [];

    /// <summary>
    /// Lets other threads draw the pictures on and below an element, even if it is still faded out. Call this in every frame until it
    /// returns true, so that the element can appear without a pause.
    /// </summary>
    public bool TryPrepare(SceneObject element) => Look(element, () => LookAt(element));

    /// <summary>
    /// Lets other threads draw the pictures of everything that is on, in the world and in the interface. Returns whether they are ready.
    /// </summary>
    public bool TryPrepare() => Look(this, () =>
    {
        LookAtWorld();
        foreach (var canvas in Canvases)
            LookAt(canvas.Owner);
    });

    /// <summary>
    /// Prepares pictures, and returns whether they are ready. That is always so without a window, where nobody waits for them.
    /// </summary>
    bool Look(object of, Action at)
    {
        if (world.Drawing == null)
            return true;
        var frame = world.Clock.Frame;
        foreach (var (other, look) in looks)
            if (look.Frame < frame - 1)
                looks.Remove(other);
        var count = looks.GetValueOrDefault(of).Count + 1;
        looks[of] = (frame, count);
        painter.BeginPreparing(nowhere.Canvas, all: count <= FirstLooks);
        FollowScale(false);
        at();
        return painter.EndPreparing();
    }

    void LookAt(SceneObject element)
    {
        if (!element.On)
            return;
        foreach (var component in element.Components)
            if (component is Drawable { IsRunning: true } drawn)
            {
                painter.Begin(drawn, ToPixels(element), 1, interfaceScale.Used);
                Draw(drawn);
            }
        foreach (var child in element.Children)
            LookAt(child);
    }

    void LookAtWorld()
    {
        Collect();
        if (SeenThrough() is not { } camera)
            return;
        foreach (var thing in things)
        {
            Begin(thing, camera);
            Draw(thing.Drawn);
        }
    }
}
