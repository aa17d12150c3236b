using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Shows a picture that is made for the size of its box, so that its rims and gloss are always right.</summary>
public sealed class Plate : Drawable
{
    Picture? picture;
    Vector2 size;

    /// <summary>Draws it for a width and a height.</summary>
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
            picture = Fit(Make, size = box.Size);
        painter.Draw(picture, box.Area);
    }

    /// <summary>
    /// Makes a picture for a box, but with no more of a stretchable middle than it needs: plates of one kind then share one small drawing,
    /// whatever their sizes.
    /// </summary>
    internal static Picture Fit(Func<float, float, Picture> make, Vector2 box)
    {
        const float least = 40;
        var whole = make(box.X, box.Y);
        if (whole.Middle is not { } middle)
            return whole;
        return make(Math.Min(box.X, box.X - middle.Width + least),
            middle.Height < whole.Solid.Height ? Math.Min(box.Y, box.Y - middle.Height + least) : box.Y);
    }
}
