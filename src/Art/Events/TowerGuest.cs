using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// A guest in a window of the tower, who looks aside while <see cref="Turns"/> returns true, and otherwise straight ahead.
/// </summary>
sealed class TowerGuest : Drawable
{
    public Picture Ahead { get; set; } = null!;
    public Picture Aside { get; set; } = null!;
    public Func<bool> Turns { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var turns = Turns();
        // Both pictures are drawn, one of them invisibly. Otherwise the other one wouldn't be ready when the guest turns.
        painter.Draw(Ahead, alpha: turns ? 0 : 1);
        painter.Draw(Aside, alpha: turns ? 1 : 0);
    }
}
