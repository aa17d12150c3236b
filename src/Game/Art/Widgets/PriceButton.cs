/*
 * Builds a green button that shows its action above a coin and a price, and lets it refuse a tap
 * for want of coins. Build makes the labels and hands them to the component, so a price can be set
 * only after that. Refusing shakes the button and swaps its text for a while.
 */
using CoachHop.Engine;

namespace CoachHop.Game.Art;

/// <summary>A button that costs coins: what it does stands above, its price below.</summary>
public sealed class PriceButton : Component
{
    Label text = null!, amount = null!;

    public int Price
    {
        get;
        set
        {
            field = value;
            amount.Text = Counter.Text(value);
        }
    }

    /// <summary>Shakes its head and says for a moment that the player hasn't that many coins.</summary>
    public void Refuse()
    {
        // A shake that is cut short could leave the button tilted, so it returns to rest before
        // the next one starts.
        World.Tweens.Kill(Owner);
        (Owner.LocalAngles, Owner.LocalScale) = (default, new(1));
        Owner.ShakeTurn(3, 0.4, 7).RealTime();
        // Without this, a refusal one second after another would lose its message after 0.6
        // seconds, when the older routine ends.
        StopRoutines();
        Start(SayNo());
    }

    IEnumerator<Wait> SayNo()
    {
        text.Text = "Not enough coins";
        yield return Wait.RealSeconds(1.6);
        // Build stores the text as the object's name, so renaming the object changes what comes
        // back here.
        text.Text = Owner.Name;
    }

    public static PriceButton Build(SceneObject parent, string text, Action action, float width = 640)
    {
        const float height = 210;
        var button = Ui.Button(parent, "", Tone.Green, action, width, height);
        button.Owner.Name = text;
        var face = button.Get<ButtonLook>()!.Face.Owner;
        var sign = Ui.Label(face, text, style: Letters.On(Tone.Green, 68)).In(width - 110, 90).At(0, 42);
        var tag = Ui.Row(face, 14).At(0, -46);
        Ui.Icon(tag, Icon.Coin, 74);
        var label = Ui.Label(tag, "0", style: Letters.On(Tone.Green, 62));
        return button.Owner.Add<PriceButton>(it => (it.text, it.amount) = (sign, label));
    }
}
