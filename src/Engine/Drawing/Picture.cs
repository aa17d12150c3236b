using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// A drawing that never changes, so that its bitmaps can be kept and used everywhere. Two pictures with the same name count as the same
/// picture. <see cref="Bounds"/> is the area of everything that is drawn, including blur. Its y axis points down. In the interface, its
/// units are those of the canvas. In the world, <see cref="Camera.PictureUnit"/> of them are one unit of the floor.
/// </summary>
public sealed record Picture(string Name, SKRect Bounds, Action<SKCanvas> Draw)
{
    /// <summary>
    /// The middle part of the picture, which may be stretched while the edges around it keep their size. If null, the picture is scaled as
    /// a whole.
    /// </summary>
    public SKRect? StretchArea { get; init; }

    /// <summary>
    /// Whether the picture is only light or shade, without fine lines. Half the pixels in each direction are enough then, which makes it
    /// faster to draw.
    /// </summary>
    public bool IsSoft { get; init; }

    /// <summary>
    /// The area of the thing itself, without shadow and glow. In the interface, this area fills the element's box. If not set, it is all of
    /// <see cref="Bounds"/>.
    /// </summary>
    public SKRect SolidArea { get => field.IsEmpty ? Bounds : field; init; }

    public bool Equals(Picture? other) => other != null && Name == other.Name;

    public override int GetHashCode() => Name.GetHashCode();
}
