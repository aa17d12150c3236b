using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Something that can be seen. Below a <see cref="Canvas"/> it belongs to the interface and is drawn in the order of the tree. Anywhere
/// else it stands in the world and is seen through the camera: what lies higher or nearer covers the rest.
/// </summary>
public abstract class Drawable : Component
{
    /// <summary>In the world, a higher layer covers a lower one whatever the places.</summary>
    public int DrawLayer { get; set; }

    /// <summary>In the world, counts as this much nearer than it is when things of one height are put in order.</summary>
    public float Nearer { get; set; }

    /// <summary>Multiplies all colours; white changes nothing.</summary>
    public SKColor Tint { get; set; } = SKColors.White;

    public float Alpha { get; set; } = 1;

    /// <summary>How much of it has gone, grain by grain: 0 is all there, 1 has vanished. Plain and stretched boxes fade instead.</summary>
    public float Dissolved { get; set; }

    /// <summary>
    /// Draws around the object's origin in canvas units, y down. Runs every frame: keep the pictures that you draw instead of asking for
    /// them anew.
    /// </summary>
    public abstract void Draw(Painter painter);

    /// <summary>Where it was drawn in the last frame.</summary>
    internal Matrix3x2 LastPlace;

    /// <summary>For how many frames it and its pictures have had the sizes in which they were last drawn.</summary>
    internal int SizeKept;

    /// <summary>Stands for the sizes of all its pictures in the last frame.</summary>
    internal int LastSizes;
}

/// <summary>An element of the interface that can lie over everything behind it.</summary>
public interface IVeil
{
    /// <summary>Nothing behind it can be seen in this frame, so none of it needs to be drawn. A faded one never hides anything.</summary>
    bool HidesAllBehind { get; }
}

/// <summary>
/// An upright element of the interface behind whose box nothing can be seen, such as the ground of a page that glides over another.
/// </summary>
public interface IWall;
