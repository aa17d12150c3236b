using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>A fire of three flames, which burns behind one end of a title.</summary>
sealed class TitleFire : Drawable
{
    static readonly (float X, float Size)[] flames = [(0, 2), (-46, 1.35f), (44, 1.5f)];

    /// <summary>Lights a fire at each end of the title, at a safe distance from the people who cheer in the middle.</summary>
    public static void Light(Page page, double delay)
    {
        AddFire(-362);
        AddFire(362);

        void AddFire(float x)
        {
            var it = Ui.Element(page.Body, "Fire", 0, 0).At(x, 118, 0.5f, 1);
            it.SiblingIndex = 0;
            it.Add<TitleFire>();
            it.PopUp(delay);
        }
    }

    public override void Draw(Painter painter)
    {
        // The two fires of a page have different positions. Adding the position to the time keeps them from flickering alike.
        var time = (float)World.Clock.RealTime + Owner.Position.X;
        for (var i = 0; i < flames.Length; i++)
        {
            var (x, size) = flames[i];
            var flicker = MathF.Sin(time * (9 + i * 2) + i) * 0.08f + MathF.Sin(time * (17 + i * 3)) * 0.05f;
            painter.Draw(Pieces.Flame, x, 0, size * (1 + flicker), 180 + MathF.Sin(time * (5 + i)) * 5);
        }
    }
}
