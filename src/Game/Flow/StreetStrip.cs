using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Lays a strip of the street side by side, as often as the window needs it.</summary>
public sealed class StreetStrip : Drawn
{
    public Picture Picture { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var sides = (int)MathF.Ceiling(World.View.Size.X / Owner.WorldScale.X / Town.Strip / 2 - 0.5f);
        for (var i = -sides; i <= sides; i++)
            painter.Draw(Picture, i * Town.Strip);
    }
}
