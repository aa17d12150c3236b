using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Fills its element's box with a picture that is made for that size, so that rims and corners aren't distorted.</summary>
public sealed class Plate : Drawable
{
    Picture? picture;
    Vector2 size;

    /// <summary>Returns the picture for a width and a height.</summary>
    public Func<float, float, Picture> Make
    {
        get;
        set
        {
            field = value;
            picture = null;
        }
    } = null!;

    public override void Draw(Painter painter)
    {
        var box = Owner.Box!;
        if (picture == null || size != box.Size)
        {
            size = box.Size;
            picture = Fit(Make, size);
        }
        painter.Draw(picture, box.Area);
    }

    /// <summary>
    /// Makes a picture for a box. If the picture can be stretched, it's drawn small and stretched to the size of the box later. So plates
    /// of different sizes can share one drawing.
    /// </summary>
    internal static Picture Fit(Func<float, float, Picture> make, Vector2 box)
    {
        const float maxMiddle = 40;
        var whole = make(box.X, box.Y);
        if (whole.StretchArea is not { } middle)
            return whole;
        var width = Math.Min(box.X, box.X - middle.Width + maxMiddle);
        var canGrowHigher = middle.Height < whole.SolidArea.Height;
        var height = canGrowHigher ? Math.Min(box.Y, box.Y - middle.Height + maxMiddle) : box.Y;
        return make(width, height);
    }
}
