namespace CoachHop.Engine;

/// <summary>
/// Makes all that lies below its object part of the interface. One below another canvas is drawn on its own, in its own place of the order.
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

    /// <summary>What the groups above leave of it.</summary>
    internal float AlphaAbove
    {
        get
        {
            var alpha = 1f;
            for (var at = Owner.Parent; at != null; at = at.Parent)
                if (at.Get<Group>() is { On: true } group)
                    alpha *= group.Alpha;
            return alpha;
        }
    }

    /// <summary>Whether no group above it lets the finger through.</summary>
    internal bool CanBeTouched
    {
        get
        {
            for (var at = Owner.Parent; at != null; at = at.Parent)
                if (at.Get<Group>() is { On: true, Blocks: false })
                    return false;
            return true;
        }
    }

    internal override void Attached()
    {
        if (Owner.Box == null)
            Owner.Add<Box>(box => box.Extra = new(View.Width, View.Height));
    }
}
