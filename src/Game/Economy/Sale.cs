using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// The only way to spend coins: a button that says what it does and what that costs. While its page is open, the player sees how many
/// coins there are.
/// </summary>
public static partial class Sale
{
    const float Width = 640, Height = 210;

    /// <param name="bought">Gives what has just been paid for.</param>
    /// <param name="source">What is paid for, as analytics know it; without it they don't hear of it.</param>
    /// <param name="refused">Told when the coins don't suffice. The way to more of them opens by itself.</param>
    public static Button Button(SceneObject parent, string text, float price, Action bought, string? source = null, Action? refused = null)
    {
        // Nobody gets coins for buying, whatever the settings say.
        price = Math.Max(0, price);
        var button = Ui.Button(parent, "", Tone.Green, () => { }, Width, Height);
        button.Owner.Name = text;
        button.NeedsDeliberateTap = true;
        var face = button.Get<ButtonLook>()!.Face.Owner;
        Ui.Label(face, text, style: Letters.On(Tone.Green, 68)).In(Width - 110, 90).At(0, 42);
        var tag = Ui.Row(face, 14).At(0, -46);
        Ui.Icon(tag, Icon.Coin, 74);
        Ui.Label(tag, Counter.Text((long)price), style: Letters.On(Tone.Green, 62));
        button.Tapped = () => Take(price, bought, source, refused);
        if (parent.GetAbove<Page>() is { } page)
            MoneyGauge.ShowWith(page);
        return button;
    }

    /// <summary>Takes coins for something that has a button of its own. The rest is as with <see cref="Button"/>.</summary>
    public static void Take(float price, Action bought, string? source = null, Action? refused = null)
    {
        if (Pay(Math.Max(0, price), source))
        {
            bought();
            return;
        }
        SoundManager.instance?.Error();
        refused?.Invoke();
        CoinShop.Open(isMissing: true);
    }

    static bool Pay(float price, string? source)
    {
        var coins = IAPController.Instance!;
        if (coins.Money < price)
            return false;
        coins.AddMoney(-price, animActive: false, source);
        return true;
    }
}
