using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Makes an object an element of the interface: a rectangle held to its parent's rectangle by anchors. Sizes and places are worked out
/// when somebody asks, so they are right at once after any change. Canvas units, y up.
/// </summary>
public sealed class Box : Component
{
    /// <summary>Where in the parent's rectangle the lower left and the upper right corner are held, from 0 to 1.</summary>
    public Vector2 AnchorMin { get; set => Set(ref field, value); } = new(0.5f, 0.5f);

    public Vector2 AnchorMax { get; set => Set(ref field, value); } = new(0.5f, 0.5f);

    /// <summary>The point of the rectangle that is its origin, from 0 to 1.</summary>
    public Vector2 Pivot { get; set => Set(ref field, value); } = new(0.5f, 0.5f);

    /// <summary>From the anchors to the pivot.</summary>
    public Vector2 Anchored
    {
        get
        {
            Owner.Parent?.Layout?.Ensure();
            return field;
        }
        set
        {
            if (field == value || !IsAlive)
                return;
            field = value;
            Owner.Moved();
        }
    }

    /// <summary>How much larger the rectangle is than the span of its anchors.</summary>
    public Vector2 Extra { get; set => Set(ref field, value); } = new(100, 100);

    public Vector2 Size
    {
        get
        {
            Owner.Layout?.Ensure();
            Owner.Parent?.Layout?.Ensure();
            return ParentSize * (AnchorMax - AnchorMin) + Extra;
        }
        set => Extra = value - ParentSize * (AnchorMax - AnchorMin);
    }

    /// <summary>A layout leaves it out: for backgrounds, badges and what moves freely.</summary>
    public bool IsFree
    {
        get;
        set
        {
            field = value;
            Owner.Parent?.Layout?.Change();
        }
    }

    /// <summary>The lower left corner, seen from the pivot.</summary>
    public Vector2 Corner => -Pivot * Size;

    /// <summary>The rectangle as seen from the pivot, y down, for drawing.</summary>
    public SKRect Area
    {
        get
        {
            var (corner, size) = (Corner, Size);
            return new(corner.X, -corner.Y - size.Y, corner.X + size.X, -corner.Y);
        }
    }

    /// <summary>Whether a point of the canvas lies on it, however it is turned and scaled.</summary>
    public bool Contains(Vector2 canvasPoint)
    {
        if (!Matrix4x4.Invert(Owner.Matrix, out var inverse))
            return false;
        var local = Vector3.Transform(new(canvasPoint, Owner.Position.Z), inverse);
        var inside = new Vector2(local.X, local.Y) - Corner;
        return inside.X >= 0 && inside.Y >= 0 && inside.X <= Size.X && inside.Y <= Size.Y;
    }

    /// <summary>Holds it at one point of the parent with a size of its own.</summary>
    public Box At(Vector2 anchor, Vector2 offset, Vector2 size)
    {
        AnchorMin = AnchorMax = anchor;
        Anchored = offset;
        Extra = size;
        return this;
    }

    /// <summary>Spans the whole parent, less a margin at every side.</summary>
    public Box Fill(float margin = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        Anchored = Vector2.Zero;
        Extra = new(-2 * margin);
        return this;
    }

    /// <summary>Spans the whole parent but for what is left free at its upper and lower edge.</summary>
    public Box Fill(float above, float below)
    {
        Fill();
        Anchored = new(0, (below - above) / 2);
        Extra = new(0, -above - below);
        return this;
    }

    internal Vector3 LocalPosition(float z) => new(AnchorPoint + Anchored, z);

    internal void TakeLocalPosition(Vector3 place) => Anchored = new Vector2(place.X, place.Y) - AnchorPoint;

    Box? Above => Owner.Parent?.Box;
    Vector2 ParentSize => Above?.Size ?? Vector2.Zero;

    /// <summary>The place between the anchors where the pivot belongs, seen from the parent's pivot.</summary>
    Vector2 AnchorPoint
    {
        get
        {
            if (Above is not { } above)
                return Vector2.Zero;
            return above.Corner + above.Size * (AnchorMin + (AnchorMax - AnchorMin) * Pivot);
        }
    }

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value || !IsAlive)
            return;
        field = value;
        Owner.Moved();
        Owner.Layout?.Change();
        Owner.Parent?.Layout?.Change();
    }

    protected override void OnDestroy()
    {
        // A destroyed object can still be asked where it was.
        if (Owner.IsAlive)
            Owner.Box = null;
    }

    internal override void Attached()
    {
        Owner.Box = this;
        Owner.Parent?.Layout?.Change();
    }
}
