using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Makes an object an element of the interface: a rectangle that is placed relative to its parent's rectangle and can grow with it.
/// Position and size are worked out when they are read, so they are right immediately after any change. Lengths are in canvas units, and y
/// goes up.
/// </summary>
public sealed class Box : Component
{
    /// <summary>
    /// The anchor to which the lower left corner is tied: a point of the parent's rectangle, from its lower left at (0, 0) to its upper
    /// right at (1, 1).
    /// </summary>
    public Vector2 AnchorMin { get; set => Set(ref field, value); } = new(0.5f, 0.5f);

    /// <summary>The anchor to which the upper right corner is tied, also a point of the parent's rectangle.</summary>
    public Vector2 AnchorMax { get; set => Set(ref field, value); } = new(0.5f, 0.5f);

    /// <summary>The point of the rectangle that is the object's origin: (0, 0) is the lower left corner, (1, 1) the upper right.</summary>
    public Vector2 Pivot { get; set => Set(ref field, value); } = new(0.5f, 0.5f);

    /// <summary>
    /// The pivot's offset from the anchors. If the two anchors differ, the offset counts from the point between them that corresponds to
    /// the pivot: for a pivot in the middle, from the middle.
    /// </summary>
    public Vector2 Offset
    {
        get
        {
            Owner.Parent?.Layout?.EnsureArranged();
            return field;
        }
        set
        {
            if (field == value || !IsAlive)
                return;
            field = value;
            Owner.InvalidateMatrices();
        }
    }

    /// <summary>How much larger the rectangle is than the area between its anchors. Negative values make it smaller.</summary>
    public Vector2 ExtraSize { get; set => Set(ref field, value); } = new(100, 100);

    public Vector2 Size
    {
        get
        {
            Owner.Layout?.EnsureArranged();
            Owner.Parent?.Layout?.EnsureArranged();
            return ParentSize * (AnchorMax - AnchorMin) + ExtraSize;
        }
        set => ExtraSize = value - ParentSize * (AnchorMax - AnchorMin);
    }

    /// <summary>
    /// Whether the parent's layout leaves this element where it is. Meant for backgrounds, badges and elements that move freely.
    /// </summary>
    public bool IgnoresLayout
    {
        get;
        set
        {
            field = value;
            Owner.Parent?.Layout?.Invalidate();
        }
    }

    /// <summary>The position of the lower left corner, relative to the pivot.</summary>
    public Vector2 Corner => -Pivot * Size;

    /// <summary>The rectangle for drawing, relative to the pivot. Here, y goes down.</summary>
    public SKRect Area
    {
        get
        {
            var (corner, size) = (Corner, Size);
            return new(corner.X, -corner.Y - size.Y, corner.X + size.X, -corner.Y);
        }
    }

    /// <summary>Whether a point of the canvas is inside the rectangle, which may be turned and scaled.</summary>
    public bool Contains(Vector2 canvasPoint)
    {
        if (!Matrix4x4.Invert(Owner.Matrix, out var inverse))
            return false;
        var local = Vector3.Transform(new(canvasPoint, Owner.Position.Z), inverse);
        var inside = new Vector2(local.X, local.Y) - Corner;
        return inside.X >= 0 && inside.Y >= 0 && inside.X <= Size.X && inside.Y <= Size.Y;
    }

    /// <summary>Gives the rectangle a fixed size and ties it to one point of the parent, the anchor.</summary>
    public Box At(Vector2 anchor, Vector2 offset, Vector2 size)
    {
        AnchorMin = AnchorMax = anchor;
        Offset = offset;
        ExtraSize = size;
        return this;
    }

    /// <summary>Fills the parent's rectangle except for a margin on every side.</summary>
    public Box Fill(float margin = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        Offset = Vector2.Zero;
        ExtraSize = new(-2 * margin);
        return this;
    }

    /// <summary>
    /// Fills the parent's rectangle except for a strip at its upper and one at its lower edge, which have the given heights.
    /// </summary>
    public Box Fill(float above, float below)
    {
        Fill();
        Offset = new(0, (below - above) / 2);
        ExtraSize = new(0, -above - below);
        return this;
    }

    internal Vector3 LocalPosition(float z) => new(AnchorPoint + Offset, z);

    internal void TakeLocalPosition(Vector3 place) => Offset = new Vector2(place.X, place.Y) - AnchorPoint;

    Box? ParentBox => Owner.Parent?.Box;
    Vector2 ParentSize => ParentBox?.Size ?? Vector2.Zero;

    /// <summary>The pivot's position while <see cref="Offset"/> is zero, relative to the parent's pivot.</summary>
    Vector2 AnchorPoint
    {
        get
        {
            if (ParentBox is not { } above)
                return Vector2.Zero;
            return above.Corner + above.Size * (AnchorMin + (AnchorMax - AnchorMin) * Pivot);
        }
    }

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value || !IsAlive)
            return;
        field = value;
        Owner.InvalidateMatrices();
        Owner.Layout?.Invalidate();
        Owner.Parent?.Layout?.Invalidate();
    }

    protected override void OnDestroy()
    {
        // A destroyed object keeps its box, so that its last position can still be read.
        if (Owner.IsAlive)
            Owner.Box = null;
    }

    internal override void OnAttached()
    {
        Owner.Box = this;
        Owner.Parent?.Layout?.Invalidate();
    }
}
