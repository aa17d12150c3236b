using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>
/// A pointer that swings over four fields with multipliers. The field at which the player stops it decides how many coins an important
/// passenger pays.
/// </summary>
sealed class VipBar : Component
{
    const float FieldWidth = 176, Height = 104;

    /// <summary>Seconds in which the pointer swings from one end to the other.</summary>
    const double SwingSeconds = 0.95;

    static readonly (float Times, string Text, Tone Tone)[] fields =
        [(1.5f, "1.5x", Tone.Blue), (2, "2x", Tone.Green), (2.5f, "2.5x", Tone.Orange), (3, "3x", Tone.Red)];

    SceneObject pointer = null!;
    double time;

    /// <summary>The multiplier in the field at which the player sees the pointer.</summary>
    public float Multiplier { get; private set; } = fields[0].Times;

    /// <summary>Called after each movement of the pointer, so that a button can show the new number of coins in the same frame.</summary>
    public Action? Moved { get; set; }

    public static VipBar Build(SceneObject parent)
    {
        var it = Ui.Element(parent, "Pointer", fields.Length * FieldWidth, Height + 70);
        foreach (var (i, (_, text, tone)) in fields.Index())
        {
            var field = Ui.Element(it, text, FieldWidth - 8, Height).At(XOf(i + 0.5f), -30);
            field.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, tone));
            Ui.Label(field, text, style: TextStyles.On(tone, 58)).In(FieldWidth - 20, 80).At(0, 2);
        }
        var arrow = Ui.Icon(it, Icon.Up, 96).At(0, 62);
        arrow.Tint = Tone.Purple.Main;
        var hand = arrow.Owner;
        hand.LocalAngles = new(0, 0, 180);
        return it.Add<VipBar>(bar => bar.pointer = hand);
    }

    public void Stop() => IsEnabled = false;

    // Taps are handled before this step, so a tap counts for the field that the player last saw.
    protected override void OnFrame()
    {
        time += World.Clock.RealDelta;
        var part = (1 - Math.Cos(time * Math.PI / SwingSeconds)) / 2 * fields.Length;
        Multiplier = fields[Math.Min((int)part, fields.Length - 1)].Times;
        pointer.At(XOf((float)part), 62);
        Moved?.Invoke();
    }

    static float XOf(float field) => (field - fields.Length / 2f) * FieldWidth;
}
