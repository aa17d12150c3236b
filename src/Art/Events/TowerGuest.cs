using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Somebody in a window, who looks out of it and sometimes aside.</summary>
sealed class TowerGuest : Drawable
{
    public Picture Ahead { get; set; } = null!;
    public Picture Aside { get; set; } = null!;
    public Func<bool> Turns { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var turns = Turns();
        // Both are drawn, so that the other one is there when it's needed.
        painter.Draw(Ahead, alpha: turns ? 0 : 1);
        painter.Draw(Aside, alpha: turns ? 1 : 0);
    }
}
