using System.Numerics;

namespace CoachHop.Engine;

// Draws the interface: canvas by canvas, and each canvas in the order of the tree.
public sealed partial class Screen
{
    void DrawInterface(SceneObject it, float alpha, bool isRoot = false)
    {
        if (!it.IsActive)
            return;
        // A canvas inside another one is drawn separately.
        if (!isRoot && it.Get<Canvas>() is { IsRunning: true })
            return;
        Mask? mask = null;
        foreach (var component in it.Components)
            if (component is Group { IsEnabled: true } group)
                alpha *= group.Alpha;
            else if (component is Mask { IsEnabled: true } found)
                mask = found;
        if (alpha <= 0)
            return;

        foreach (var component in it.Components)
            if (component is Drawable { IsRunning: true } drawn && (windowOccluder == null || windowOccluder == drawn))
            {
                windowOccluder = null;
                if (boxOccluder == drawn)
                    painter.Unclip();
                painter.Begin(drawn, ToPixels(it), alpha, interfaceScale.Current);
                Draw(drawn);
            }
        if (it.Children.Count == 0)
            return;
        if (mask != null)
            painter.Clip(mask, ToPixels(it));
        foreach (var child in it.Children)
            DrawInterface(child, alpha);
        if (mask != null)
            painter.Unclip();
    }

    /// <summary>Finds the topmost component that hides everything behind it, if there is one.</summary>
    Drawable? FindWindowOccluder()
    {
        Drawable? found = null;
        var highest = -1;
        foreach (var it in windowOccluders)
        {
            if (!((IWindowOccluder)it).HidesAllBehind || CanvasInFull(it) is not { } canvas)
                continue;
            var height = canvases.IndexOf(canvas);
            if (height >= highest)
                (found, highest) = (it, height);
        }
        return found;
    }

    /// <summary>
    /// Finds the topmost component whose box hides the things behind it, if there is one. Until this component is drawn, nothing is drawn
    /// in the part of the window behind its box, where possible.
    /// </summary>
    Drawable? FindBoxOccluder()
    {
        Drawable? found = null;
        var highest = -1;
        foreach (var it in boxOccluders)
        {
            if (CanvasInFull(it) is not { } canvas)
                continue;
            var height = canvases.IndexOf(canvas);
            if (height >= highest)
                (found, highest) = (it, height);
        }
        if (found != null)
            painter.ClipOut(Painter.ToSkia(ToPixels(found.Owner)).MapRect(found.Owner.Box!.Area));
        return found;
    }

    /// <summary>
    /// Returns the canvas of a component. Null if the component's alpha, a group or a mask may let the player see things behind it.
    /// </summary>
    static Canvas? CanvasInFull(Drawable it)
    {
        if (it.Alpha < 1)
            return null;
        Canvas? canvas = null;
        for (var at = it.Owner; at != null; at = at.Parent)
        {
            if (at.Get<Group>() is { IsEnabled: true, Alpha: < 1 } || at.Get<Mask>() is { IsEnabled: true })
                return null;
            canvas ??= at.Get<Canvas>();
        }
        return canvas;
    }

    /// <summary>Returns the matrix that converts an element's units to the window's pixels. In both, the y axis points down.</summary>
    Matrix3x2 ToPixels(SceneObject it)
    {
        var view = world.View;
        var m = it.Matrix;
        var scale = view.Scale;
        var at = view.ToPixel(new(m.M41, m.M42));
        return new(m.M11 * scale, -m.M12 * scale, -m.M21 * scale, m.M22 * scale, at.X, at.Y);
    }
}
