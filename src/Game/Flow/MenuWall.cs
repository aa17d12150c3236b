using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>The background of a page that fills the menu: rows of vehicles that drift by, too faint to distract anybody.</summary>
public sealed class MenuWall : Drawable, IBoxOccluder
{
    const float Step = 260;

    readonly Picture bus = Icons.Of(Icon.Bus, 130);

    /// <summary>Height of the lower part that is covered and needn't be drawn.</summary>
    public float CoveredHeight { get; set; }

    public override void Draw(Painter painter)
    {
        var window = World.View.Size;
        var area = Owner.Box!.Area;
        painter.Canvas.Save();
        painter.Canvas.ClipRect(area with { Bottom = area.Bottom - CoveredHeight });
        painter.Draw(WidgetPictures.Wall, area);
        var columns = (int)(window.X / Step / 2) + 2;
        var rows = (int)(window.Y / Step / 2) + 2;
        var shift = (float)(World.Clock.RealTime * 16 % Step);
        for (var row = -rows; row <= rows; row++)
            for (var column = -columns; column <= columns; column++)
                painter.Draw(bus, (column + row % 2 * 0.5f) * Step + shift / 2, row * Step + shift, turn: -14, alpha: 0.13f);
        painter.Canvas.Restore();
    }
}
