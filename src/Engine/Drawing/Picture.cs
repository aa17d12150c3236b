using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// A drawing that never changes, so that its bitmaps can be kept and used everywhere. Two pictures with the same name count as the same
/// picture. <see cref="Bounds"/> holds all that is drawn, blur included, y down. Its units are those of the canvas or, in the world,
/// <see cref="Camera.PictureUnit"/> to a unit of the floor.
/// </summary>
public sealed record Picture(string Name, SKRect Bounds, Action<SKCanvas> Draw)
{
    /// <summary>
    /// The middle part of the picture, which may be stretched while the edges around it keep their size. If null, the picture is scaled as
    /// a whole.
    /// </summary>
    public SKRect? Middle { get; init; }

    /// <summary>
    /// Whether the picture is only light or shade, without fine lines. Half the pixels in each direction are enough then, which makes it
    /// faster to draw.
    /// </summary>
    public bool IsSoft { get; init; }

    /// <summary>
    /// The area of the thing itself, without shadow and glow, which fills the box of an element. If not set, this is all of
    /// <see cref="Bounds"/>.
    /// </summary>
    public SKRect Solid { get => field.IsEmpty ? Bounds : field; init; }

    public bool Equals(Picture? other) => other != null && Name == other.Name;

    public override int GetHashCode() => Name.GetHashCode();
}
