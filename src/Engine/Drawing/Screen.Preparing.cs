using SkiaSharp;

namespace CoachHop.Engine;

// Prepares pictures in advance, so that they can appear without a pause.
public sealed partial class Screen
{
    /// <summary>
    /// For this many calls in a row, <c>TryPrepare</c> requires every picture to be ready. Later calls ignore pictures that are requested
    /// for the first time. Otherwise, a moving element that always needs new pictures might never be ready.
    /// </summary>
    const int StrictAttempts = 3;

    readonly SKSurface nowhere = SKSurface.CreateNull(1, 1);

    /// <summary>
    /// For each element that is being prepared, the frame of the last call of <c>TryPrepare</c>, and the number of such calls in a row.
    /// </summary>
    readonly Dictionary<object, (long Frame, int Count)> attempts = [];

    /// <summary>
    /// Makes other threads draw the pictures of an element and of everything below it in the tree, even if the element is still invisible.
    /// Call this in every frame until it returns true, so that the element can appear without a pause.
    /// </summary>
    public bool TryPrepare(SceneObject element) => Prepare(element, () => PrepareElement(element));

    /// <summary>
    /// Makes other threads draw the pictures of everything that is switched on, in the world and in the interface. Returns whether they are
    /// ready.
    /// </summary>
    public bool TryPrepare() => Prepare(this, () =>
    {
        PrepareWorld();
        foreach (var canvas in Canvases)
            PrepareElement(canvas.Owner);
    });

    /// <summary>
    /// Prepares pictures, and returns whether they are ready. Without a window, nobody waits for pictures, so the result is always true.
    /// </summary>
    bool Prepare(object of, Action at)
    {
        if (world.DrawFrame == null)
            return true;
        var frame = world.Clock.FrameCount;
        foreach (var (other, look) in attempts)
            if (look.Frame < frame - 1)
                attempts.Remove(other);
        var count = attempts.GetValueOrDefault(of).Count + 1;
        attempts[of] = (frame, count);
        painter.BeginPreparing(nowhere.Canvas, preparesAll: count <= StrictAttempts);
        FollowScale(false);
        at();
        return painter.EndPreparing();
    }

    void PrepareElement(SceneObject element)
    {
        if (!element.IsActive)
            return;
        foreach (var component in element.Components)
            if (component is Drawable { IsRunning: true } drawn)
            {
                painter.Begin(drawn, ToPixels(element), 1, interfaceScale.Current);
                Draw(drawn);
            }
        foreach (var child in element.Children)
            PrepareElement(child);
    }

    void PrepareWorld()
    {
        Collect();
        if (FindCamera() is not { } camera)
            return;
        foreach (var thing in things)
        {
            Begin(thing, camera);
            Draw(thing.Drawn);
        }
    }
}
