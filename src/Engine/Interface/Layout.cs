using System.Numerics;
using System.Runtime.InteropServices;

namespace CoachHop.Engine;

public enum Arrangement
{
    /// <summary>The children are side by side, from left to right.</summary>
    Row,

    /// <summary>The children are one below the other, from top to bottom.</summary>
    Column,

    /// <summary>The children are in rows of cells, all of the same size.</summary>
    Grid,
}

/// <summary>
/// Arranges the children of its object, except those that are switched off or ignore the layout (see <see cref="Box.IgnoresLayout"/>).
/// After a change, positions and sizes are right as soon as they are read. While the layout is switched off, the children stay where they
/// are and can be moved one by one.
/// </summary>
public sealed class Layout : Component
{
    readonly List<Box> arranged = [];
    bool isDirty = true, isArranging;

    public Arrangement Arrangement { get; set => Set(ref field, value); }

    /// <summary>Space between neighbouring children: X between columns, Y between rows.</summary>
    public Vector2 Spacing { get; set => Set(ref field, value); }

    /// <summary>Free space inside the box: X on the left and on the right, Y at the top and at the bottom.</summary>
    public Vector2 Padding { get; set => Set(ref field, value); }

    /// <summary>
    /// How the children are aligned, in the box and with each other: (0, 0) is the lower left, (0.5, 1) the upper middle.
    /// </summary>
    public Vector2 Align { get; set => Set(ref field, value); } = new(0.5f, 0.5f);

    /// <summary>The size that a grid gives to every child.</summary>
    public Vector2 CellSize { get; set => Set(ref field, value); } = new(100, 100);

    /// <summary>Cells in a row of a grid; 0 means as many as fit.</summary>
    public int Columns { get; set => Set(ref field, value); }

    /// <summary>Whether the box grows or shrinks to the size that its children need.</summary>
    public bool FitsContent { get; set => Set(ref field, value); }

    /// <summary>Marks the arrangement as outdated. The next read of a position or a size arranges the children again.</summary>
    internal void Invalidate()
    {
        if (isArranging || !IsAlive)
            return;
        isDirty = true;
        foreach (var child in Owner.Children)
            child.InvalidateMatrices();
        if (!FitsContent)
            return;
        Owner.InvalidateMatrices();
        Owner.Parent?.Layout?.Invalidate();
    }

    internal void EnsureArranged()
    {
        if (!isDirty || isArranging || !IsEnabled || !IsAlive || Owner.Box is not { } box)
            return;
        isDirty = false;
        isArranging = true;
        Arrange(box);
        isArranging = false;
    }

    internal override void OnAttached() => Owner.Layout = this;

    protected override void OnActivated() => Invalidate();

    protected override void OnDestroy()
    {
        if (Owner.IsAlive)
            Owner.Layout = null;
    }

    void Arrange(Box box)
    {
        arranged.Clear();
        foreach (var child in Owner.Children)
            if (child is { IsActive: true, Box: { IgnoresLayout: false } inner })
                arranged.Add(inner);
        var all = CollectionsMarshal.AsSpan(arranged);
        if (Arrangement == Arrangement.Grid)
            foreach (var child in all)
                child.Size = CellSize;

        var perLine = Arrangement switch
        {
            Arrangement.Row => Math.Max(1, all.Length),
            Arrangement.Column => 1,
            _ => Columns > 0 ? Columns : CountFittingColumns(box),
        };
        var whole = Vector2.Zero;
        for (var at = 0; at < all.Length; at += perLine)
        {
            var size = Measure(Line(all, at, perLine));
            var spaceAbove = at > 0 ? Spacing.Y : 0;
            whole = new(Math.Max(whole.X, size.X), whole.Y + size.Y + spaceAbove);
        }
        if (FitsContent)
            box.Size = whole + 2 * Padding;

        var room = box.Size - 2 * Padding;
        var y = box.Corner.Y + Padding.Y + whole.Y + (room.Y - whole.Y) * Align.Y;
        for (var at = 0; at < all.Length; at += perLine)
        {
            var line = Line(all, at, perLine);
            var size = Measure(line);
            // The last row of a grid may be shorter, but begins below the first cell of the other rows.
            var width = Arrangement == Arrangement.Grid ? whole.X : size.X;
            var x = box.Corner.X + Padding.X + (room.X - width) * Align.X;
            foreach (var child in line)
            {
                var own = child.Size;
                var corner = new Vector2(x, y - size.Y + (size.Y - own.Y) * Align.Y);
                child.TakeLocalPosition(new(corner + child.Pivot * own, 0));
                x += own.X + Spacing.X;
            }
            y -= size.Y + Spacing.Y;
        }
    }

    int CountFittingColumns(Box box)
    {
        // Each column counts with the space after it. The last one needs none, so the room grows by that much.
        var room = box.Size.X - 2 * Padding.X + Spacing.X;
        return Math.Max(1, (int)(room / (CellSize.X + Spacing.X)));
    }

    static ReadOnlySpan<Box> Line(ReadOnlySpan<Box> all, int first, int length) => all.Slice(first, Math.Min(length, all.Length - first));

    Vector2 Measure(ReadOnlySpan<Box> line)
    {
        var size = new Vector2(Spacing.X * (line.Length - 1), 0);
        foreach (var box in line)
            size = new(size.X + box.Size.X, Math.Max(size.Y, box.Size.Y));
        return size;
    }

    void Set<T>(ref T field, T value)
    {
        if (Equals(field, value))
            return;
        field = value;
        if (Owner != null)
            Invalidate();
    }
}
