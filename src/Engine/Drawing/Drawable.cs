using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// A component that can be seen. If its object is below a <see cref="Canvas"/> in the tree of objects, it belongs to the interface and is
/// drawn in the order of the tree. Otherwise it belongs to the world and is seen through the camera, where higher and nearer things cover
/// the others.
/// </summary>
public abstract class Drawable : Component
{
    /// <summary>The layer in the world. Things in a higher layer cover those in a lower one, wherever they are.</summary>
    public int DrawLayer { get; set; }

    /// <summary>
    /// Distance by which a thing of the world counts as nearer to the camera than it is. Used to decide which of two things at the same
    /// height covers the other.
    /// </summary>
    public float DepthBias { get; set; }

    /// <summary>Multiplies the colours of pictures. White changes nothing.</summary>
    public SKColor Tint { get; set; } = SKColors.White;

    public float Alpha { get; set; } = 1;

    /// <summary>
    /// How far the component has dissolved, from 0 to 1. Pictures dissolve grain by grain, but plain boxes and stretched pictures fade.
    /// </summary>
    public float DissolveAmount { get; set; }

    /// <summary>
    /// Draws the component around its object's origin. The y axis points down, and the units are those of <see cref="Picture.Bounds"/>.
    /// This runs in every frame, so keep the pictures that you draw instead of making them again each time.
    /// </summary>
    public abstract void Draw(Painter painter);

    internal Matrix3x2 LastMatrix;

    /// <summary>Frames for which the component and its pictures have kept their sizes.</summary>
    internal int FramesAtSize;

    /// <summary>A hash of the sizes at which the component's pictures were last drawn.</summary>
    internal int LastSizesHash;
}

/// <summary>An element of the interface that can hide everything behind it.</summary>
public interface IWindowOccluder
{
    /// <summary>
    /// Whether nothing behind the element can be seen in this frame, so that drawing can begin with the element. This is ignored while the
    /// element is faded or inside a mask.
    /// </summary>
    bool HidesAllBehind { get; }
}

/// <summary>
/// An element of the interface whose box hides the things behind it, such as the background of a page that slides over another. The element
/// must not be rotated.
/// </summary>
public interface IBoxOccluder;
