using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// Sells things for coins or money, with a button that shows the price. Everything that costs coins is sold here. A page with a button for
/// coins also shows how many coins the player has.
/// </summary>
public static partial class Sale
{
    const float Width = 640, Height = 210;

    /// <param name="bought">Called after the payment, to give the player the goods.</param>
    /// <param name="source">The name of the goods in reports. If it is null, the payment isn't reported.</param>
    /// <param name="refused">Called if the player has too few coins. The coin shop then opens by itself.</param>
    public static Button CoinButton(SceneObject parent, string text, float price, Action bought, string? source = null,
        Action? refused = null)
    {
        // With a negative price in the settings, the player would get coins for buying.
        price = Math.Max(0, price);
        var button = Ui.Button(parent, "", Tone.Green, () => { }, Width, Height);
        button.Owner.Name = text;
        button.NeedsDeliberateTap = true;
        var face = button.Get<ButtonLook>()!.Face.Owner;
        Ui.Label(face, text, style: TextStyles.On(Tone.Green, 68)).In(Width - 110, 90).At(0, 42);
        var tag = Ui.Row(face, 14).At(0, -46);
        Ui.Icon(tag, Icon.Coin, 74);
        Ui.Label(tag, Counter.FormatAmount((long)price), style: TextStyles.On(Tone.Green, 62));
        button.Tapped = () => SellForCoins(price, bought, source, refused);
        if (parent.GetAbove<Page>() is { } page)
            MoneyGauge.ShowWith(page);
        return button;
    }

    /// <summary>
    /// Sells something for coins without adding a button, for callers that have their own. The parameters are those of
    /// <see cref="CoinButton"/>.
    /// </summary>
    public static void SellForCoins(float price, Action bought, string? source = null, Action? refused = null)
    {
        if (Pay(Math.Max(0, price), source))
        {
            bought();
            return;
        }
        SoundManager.instance?.Error();
        refused?.Invoke();
        CoinShop.Open(needsCoins: true);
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
