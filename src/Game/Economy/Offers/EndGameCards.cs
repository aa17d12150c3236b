using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Events;

namespace CoachHop.Game.Economy;

/// <summary>The pages of the offers at a level's end.</summary>
static class EndGameCards
{
    /// <summary>Shows an offer by its number.</summary>
    public static void Add(SceneObject place, int number, string source)
    {
        var left = EndGameOffers.LeftOf(number);
        if (number == EndGameOffers.Pass)
        {
            PassOffer.AddPage(place, source);
            return;
        }
        var offer = EndGameOffers.BundleOf(number)!;
        var product = offer.Product;
        var card = Make(place, product.name, offer.Tone, Icons.Of(offer.Icon, 210), product.id, source, product.Gives.Show, product.Gives.Kinds);
        if (left is { } time)
            AddTime(card, time);
        if (Bargain.Percent(product) is not (> 0 and var saved))
            return;
        Ui.OldPrice(card, () => VeskoPurchasing.Instance?.GetSinglePrice(product) ?? "", 200, Letters.On(offer.Tone, 50)).At(-316, 88, 0.5f, 0);
        Ui.Sticker(card, $"-{saved}%", size: 156).At(-108, 86, 1, 0);
    }

    /// <summary>Shows the coins that are offered for a minute, and returns the bar of the time.</summary>
    public static Bar AddGold(SceneObject place, string source)
    {
        var pack = EndGameOffers.GoldPack;
        var card = Make(place, pack.name, Tone.Teal, Icons.Pile(2, 250), pack.id, source,
            cells => Ui.Label(cells.Parent!, $"+{Counter.Text(pack.Gives.Rewards.money)}", style: Letters.Prize(124)).At(-90, 6));
        return Ui.Bar(card, 520, 1, Tone.Yellow, 44).At(304, -138, 0, 1);
    }

    /// <param name="fill">Puts the contents into a row.</param>
    /// <param name="kinds">So many cells.</param>
    public static SceneObject Make(SceneObject place, string name, Tone tone, Picture sign, string product, string source,
        Action<SceneObject> fill, int kinds = 1)
    {
        var card = Ui.Tile(place, 868, 484, tone).At(0, 20);
        card.Name = name;
        Ui.Label(card, name, style: Letters.On(tone, 68) with { Across = TextAlign.Start }).In(560, 84).At(324, -62, 0, 1);
        Ui.Picture(card, sign).At(-130, -104, 1, 1);
        fill(Ui.Grid(card, kinds, kinds switch { <= 2 => 160, <= 5 => 148, _ => 130 }, 10).At(0, 4));
        Sale.Money(card, product, source, 380, 124).At(0, 88, 0.5f, 0);
        return card;
    }

    public static void AddTime(SceneObject card, TimeSpan left) => Ui.Time(card, left).At(194, -140, 0, 1);
}
