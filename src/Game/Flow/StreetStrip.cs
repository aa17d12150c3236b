using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Repeats a picture of the street, such as a row of houses, side by side until it fills the width of the window.</summary>
public sealed class StreetStrip : Drawable
{
    public Picture Picture { get; set; } = null!;

    /// <summary>How far the picture moves to the left in each second.</summary>
    public float Speed { get; set; }

    public override void Draw(Painter painter)
    {
        var way = (float)World.Clock.RealTime * Speed % Town.StripWidth;
        var scale = Owner.WorldScale.X;
        var half = World.View.Size.X / 2;
        var middle = Owner.Position.X - way * scale;
        var wide = Town.StripWidth * scale;
        for (var i = MathF.Round((-half - middle) / wide); i <= MathF.Round((half - middle) / wide); i++)
            painter.Draw(Picture, i * Town.StripWidth - way);
    }
}
