using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// Shows a picture at its own size, with the picture's origin at the element's position. An <see cref="Image"/> would fit it into the
/// element's box.
/// </summary>
public sealed class UnscaledPicture : Drawable
{
    public Picture Picture { get; set; } = null!;

    public override void Draw(Painter painter) => painter.Draw(Picture);
}
