using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>A scroll bar at the right edge of a view. It appears when the content moves and fades out afterwards.</summary>
public sealed class ScrollThumb : Drawable
{
    const float Width = 10, Edge = 4, MinLength = 60;

    /// <summary>Seconds for which the bar stays visible after the content has stopped.</summary>
    const float RestSeconds = 0.8f;

    float opacity, secondsLeft;

    public ScrollView View { get; set; } = null!;

    public ScrollThumb() => Tint = TextStyles.Pale;

    public override void Draw(Painter painter)
    {
        if (opacity <= 0 || View.Range.Y <= 0)
            return;
        var area = Owner.Box!.Area;
        var room = area.Height - 2 * Edge;
        var length = Math.Max(MinLength, room * area.Height / (area.Height + View.Range.Y));
        var top = area.Top + Edge + (room - length) * Math.Clamp(1 - View.Position.Y, 0, 1);
        painter.Fill(new(area.Right - Edge - Width, top, area.Right - Edge, top + length), Width / 2);
    }

    protected override void OnLateFrame()
    {
        var seconds = World.Clock.RealDelta;
        secondsLeft = View.IsMoving ? RestSeconds : secondsLeft - seconds;
        var change = secondsLeft > 0 ? seconds * 8 : -seconds * 3;
        opacity = Math.Clamp(opacity + change, 0, 1);
        Alpha = opacity * 0.8f;
    }
}
