using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Shows a picture around its own origin instead of filling a box with it.</summary>
public sealed class Figure : Drawable
{
    public Picture Picture { get; set; } = null!;

    public override void Draw(Painter painter) => painter.Draw(Picture);
}
