using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Below a sign in the menu: how many steps of something are done.</summary>
public sealed class MenuGauge : Component
{
    Bar bar = null!;
    Label text = null!;
    int steps;

    public static MenuGauge Build(SceneObject parent, float width, int done, int steps)
    {
        var bar = Ui.Bar(parent, width, done / (float)steps, Tone.Orange, 52);
        var text = Ui.Label(bar);
        return bar.Owner.Add<MenuGauge>(it =>
        {
            (it.bar, it.text, it.steps) = (bar, text, steps);
            it.Write();
        });
    }

    public Tween GoTo(int done, double seconds) => bar.GoTo(done / (float)steps, seconds).Ease(Ease.InOutSine).OnUpdate(Write);

    void Write() => text.Text = $"{(int)MathF.Round(bar.Value * steps)}/{steps}";
}
