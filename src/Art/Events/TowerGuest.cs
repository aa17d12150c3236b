using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// A person at a window of the treasure tower, who looks to the side while <see cref="Turns"/> returns true, and otherwise straight ahead.
/// </summary>
sealed class TowerGuest : Drawable
{
    public Picture Ahead { get; set; } = null!;
    public Picture Aside { get; set; } = null!;
    public Func<bool> Turns { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var turns = Turns();
        // Draws both pictures, but makes one of them transparent. Otherwise that one wouldn't be ready when the person turns.
        painter.Draw(Ahead, alpha: turns ? 0 : 1);
        painter.Draw(Aside, alpha: turns ? 1 : 0);
    }
}
