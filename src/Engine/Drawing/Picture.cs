using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// A drawing that never changes, so that it can be baked into a bitmap once and used everywhere. Two pictures of the same name
/// are the same picture. <see cref="Bounds"/> holds all that is drawn, blur included, in canvas units, y down.
/// </summary>
public sealed record Picture(string Name, SKRect Bounds, Action<SKCanvas> Draw)
{
    /// <summary>
    /// Where the picture may be stretched: the middle part of its bounds. The edges around it keep their size. None: it is not stretched.
    /// </summary>
    public SKRect? Middle { get; init; }

    /// <summary>
    /// It is light or shade without fine lines. Half the pixels in each direction are enough then, and a large one holds nothing up.
    /// </summary>
    public bool IsSoft { get; init; }

    /// <summary>The thing itself without its shadow and glow: this part fills the box of an element.</summary>
    public SKRect Solid { get => field.IsEmpty ? Bounds : field; init; }

    public bool Equals(Picture? other) => other != null && Name == other.Name;

    public override int GetHashCode() => Name.GetHashCode();
}
