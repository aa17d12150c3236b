using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Game.Art;

/// <summary>Shows a picture that is drawn for the very size of its box, so that its rims and gloss are always right.</summary>
public sealed class Plate : Drawn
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
            picture = Make((size = box.Size).X, size.Y);
        painter.Draw(picture, box.Area);
    }
}
