using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>The striped awning at the top of the shop, as wide as the window. The goods scroll under it.</summary>
public sealed class ShopAwning : Drawable
{
    public override void Draw(Painter painter)
    {
        const float width = WidgetPictures.AwningWidth;
        var pieces = (int)(World.View.Size.X / width / 2) + 1;
        for (var piece = -pieces; piece <= pieces; piece++)
            painter.Draw(WidgetPictures.Awning, piece * width);
    }
}
