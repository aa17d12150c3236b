using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Lays a strip of the street side by side, as often as the window needs it.</summary>
public sealed class StreetStrip : Drawn
{
    public Picture Picture { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var (middle, half, wide) = (Owner.Position.X, World.View.Size.X / 2, Town.Strip * Owner.WorldScale.X);
        for (var i = MathF.Round((-half - middle) / wide); i <= MathF.Round((half - middle) / wide); i++)
            painter.Draw(Picture, i * Town.Strip);
    }
}
