using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// A person at a window of the treasure tower, who looks to the side while <see cref="LooksAside"/> returns true, and otherwise straight
/// ahead.
/// </summary>
sealed class TowerGuest : Drawable
{
    public Picture Ahead { get; set; } = null!;
    public Picture Aside { get; set; } = null!;
    public Func<bool> LooksAside { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var looksAside = LooksAside();
        // Draws both pictures, but makes one of them transparent. Otherwise that one wouldn't be ready when the person turns.
        painter.Draw(Ahead, alpha: looksAside ? 0 : 1);
        painter.Draw(Aside, alpha: looksAside ? 1 : 0);
    }
}
