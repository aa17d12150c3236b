using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>What will soon be seen is drawn ahead, so that it can appear without a pause.</summary>
public sealed partial class Screen
{
    /// <summary>Looks in a row that find all that has to be there. What moves may go on asking for new pictures for ever.</summary>
    const int FirstLooks = 3;

    readonly SKSurface nowhere = SKSurface.CreateNull(1, 1);

    /// <summary>For each that is being waited for, when it was last looked at and how often in a row.</summary>
    readonly Dictionary<object, (long Frame, int Count)> looks = [];

    /// <summary>
    /// Lets other threads draw what lies on and below an element, unseen as it may be. Ask in every frame until it's true; then the element
    /// can appear, however full it is.
    /// </summary>
    public bool TryPrepare(SceneObject element) => Look(element, () => LookAt(element));

    /// <summary>The same for all that is on in the world and on its canvases.</summary>
    public bool TryPrepare() => Look(this, () =>
    {
        LookAtWorld();
        foreach (var canvas in Canvases)
            LookAt(canvas.Owner);
    });

    /// <summary>Without a window nobody waits.</summary>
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
        painter.BeginLook(nowhere.Canvas, all: count <= FirstLooks);
        FollowScale(false);
        at();
        return painter.EndLook();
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
