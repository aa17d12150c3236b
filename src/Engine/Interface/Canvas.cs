namespace CoachHop.Engine;

/// <summary>
/// Makes its object and everything below it in the tree part of the interface. A canvas below another one in the tree is drawn separately,
/// according to its own <see cref="DrawOrder"/>.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>Canvases with a higher number cover the others; among equals the later one in the tree is on top.</summary>
    public int DrawOrder
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (Owner != null)
                World.TreeVersion++;
        }
    }

    /// <summary>The opacity from 0 to 1 with which the canvas is drawn, because groups above it in the tree can fade it.</summary>
    internal float AlphaAbove
    {
        get
        {
            var alpha = 1f;
            for (var at = Owner.Parent; at != null; at = at.Parent)
                if (at.Get<Group>() is { IsEnabled: true } group)
                    alpha *= group.Alpha;
            return alpha;
        }
    }

    /// <summary>Whether the canvas takes touches. A group above it in the tree can let them pass to what is behind the canvas.</summary>
    internal bool CanBeTouched
    {
        get
        {
            for (var at = Owner.Parent; at != null; at = at.Parent)
                if (at.Get<Group>() is { IsEnabled: true, BlocksTouches: false })
                    return false;
            return true;
        }
    }

    internal override void OnAttached()
    {
        if (Owner.Box == null)
            Owner.Add<Box>(box => box.ExtraSize = new(View.Width, View.Height));
    }
}
