using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>The interface, drawn canvas by canvas in the order of the tree.</summary>
public sealed partial class Screen
{
    void DrawInterface(SKCanvas canvas, SceneObject it, float alpha, float pixels, bool still, bool isRoot = false)
    {
        if (!it.On || !isRoot && it.Get<Canvas>() is { IsRunning: true })
            return;
        Mask? mask = null;
        foreach (var component in it.Components)
            if (component is Group { On: true } group)
                alpha *= group.Alpha;
            else if (component is Mask { On: true } found)
                mask = found;
        if (alpha <= 0)
            return;

        foreach (var component in it.Components)
            if (component is Drawn { IsRunning: true } drawn)
            {
                painter.Begin(drawn, ToPixels(it), alpha, pixels, still);
                Draw(drawn);
            }
        if (it.Children.Count == 0)
            return;
        if (mask != null)
        {
            canvas.Save();
            canvas.SetMatrix(Painter.ToSkia(ToPixels(it)));
            mask.Clip(canvas);
        }
        foreach (var child in it.Children)
            DrawInterface(canvas, child, alpha, pixels, still);
        if (mask != null)
            canvas.Restore();
    }

    /// <summary>From an element's units, y down, to the pixels of the window.</summary>
    Matrix3x2 ToPixels(SceneObject it)
    {
        var view = world.View;
        var m = it.Matrix;
        var scale = view.Scale;
        var at = view.ToPixel(new(m.M41, m.M42));
        return new(m.M11 * scale, -m.M12 * scale, -m.M21 * scale, m.M22 * scale, at.X, at.Y);
    }
}
