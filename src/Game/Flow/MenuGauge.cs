using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>A bar below a sign in the menu, which shows how many steps are done.</summary>
public sealed class MenuGauge : Component
{
    Bar bar = null!;
    Label text = null!;
    int steps;

    public static MenuGauge Build(SceneObject parent, float width, int done, int steps, Tone? tone = null)
    {
        const float height = 56, rim = 4;
        var ring = Ui.Element(parent, "Gauge", width, height);
        ring.Add<Image>(it => it.Radius = height / 2);
        tone ??= Tone.Orange;
        var bar = Ui.Bar(ring, width - 2 * rim, done / (float)steps, tone, height - 2 * rim).At(0, 0);
        bar.MinVisibleValue = 0.15f;
        // The numbers on the bar have a thin outline. A thick one would hide the bar's filling, and without an outline nobody could read
        // them.
        var style = TextStyles.On(tone, 38) with { Bold = true, OutlineWidth = 0.05f };
        var text = Ui.Label(bar.Owner, " ", style: style).In(width - 24, height).At(0, 1);
        return ring.Add<MenuGauge>(it =>
        {
            (it.bar, it.text, it.steps) = (bar, text, steps);
            it.Write();
        });
    }

    public Tween GoTo(int done, double seconds) => bar.GoTo(done / (float)steps, seconds).Ease(Ease.InOutSine).OnUpdate(Write);

    /// <summary>Calls an action as soon as the bar is shown full.</summary>
    public void OnceFull(Action action)
    {
        StartRoutine(WaitToAct());

        IEnumerator<Wait> WaitToAct()
        {
            yield return Wait.Until(() => bar.Value >= 1);
            action();
        }
    }

    void Write() => text.Text = $"{(int)MathF.Round(bar.Value * steps)}/{steps}";
}
