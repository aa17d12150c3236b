using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Events;

namespace CoachHop.Game.Economy;

/// <summary>
/// Makes the cards of the offers on the fail panel and on the lives page. There is little room between the buttons of these pages, so a
/// card shows only what the player must see immediately.
/// </summary>
static class EndGameCards
{
    /// <summary>
    /// The highest number of different contents that fits beside an offer's picture. If there are more, they take the whole width of the
    /// card, and the picture is below them.
    /// </summary>
    const int MostBeside = 3;

    static readonly Plan beside = new(Name: 520, Sign: 250, new(-142, -146), Sticker: 180, new(-142, 96));
    static readonly Plan below = new(Name: 812, Sign: 170, new(-206, -386), Sticker: 144, new(-88, 78));

    /// <summary>
    /// The horizontal position of the buy button, from the middle of the card. The contents begin at the left edge of the button.
    /// </summary>
    const float Left = -146;

    /// <summary>Adds the card of an offer, which is given by its number in <see cref="EndGameOffers"/>.</summary>
    public static void Add(SceneObject place, int number, string source)
    {
        if (number == EndGameOffers.Pass)
        {
            PassOffer.AddPage(place, source);
            return;
        }
        var offer = EndGameOffers.BundleOf(number)!;
        var (product, gives) = (offer.Product, offer.Product.Gives);
        var plan = PlanOf(gives.Kinds);
        var card = Make(place, product.name, offer.Tone, Icons.Of(offer.Icon, plan.Sign), product.id, source, gives.Show, gives.Kinds);
        if (Bargain.Percent(product) is > 0 and var saved)
            Ui.Sticker(card, $"-{saved}%", size: plan.Sticker).At(plan.StickerAt.X, plan.StickerAt.Y, 1, 0);
    }

    /// <summary>Adds the card with coins that are on offer for a minute, and returns the bar that shows the time left.</summary>
    public static Bar AddGold(SceneObject place, string source)
    {
        var pack = EndGameOffers.GoldPack;
        var card = Make(place, pack.name, Tone.Teal, Icons.Pile(2, 250), pack.id, source,
            cells => Ui.Label(cells.Parent!, $"+{Counter.Text(pack.Gives.Rewards.money)}", style: Letters.Prize(124)).At(Left, -2));
        return Ui.Bar(card, 520, 1, Tone.Yellow, 40).At(288, -132, 0, 1);
    }

    /// <param name="fill">Adds the contents of the offer to the given grid.</param>
    /// <param name="kinds">Number of cells that the contents need.</param>
    public static SceneObject Make(SceneObject place, string name, Tone tone, Picture sign, string product, string source,
        Action<SceneObject> fill, int kinds = 1)
    {
        const float width = 520, whole = 812, gap = 14;
        var (plan, cell) = (PlanOf(kinds), Math.Min(164, (whole + gap) / kinds - gap));
        var card = Ui.Tile(place, 868, 484, tone).At(0, 20);
        card.Name = name;
        Ui.Label(card, name, style: Letters.On(tone, 72) with { Across = TextAlign.Start }).In(plan.Name, 88)
            .At(34 + plan.Name / 2, -62, 0, 1);
        Ui.Picture(card, sign).At(plan.SignAt.X, plan.SignAt.Y, 1, 1);
        fill(Ui.Grid(card, kinds, cell, gap).At(Left - width / 2 + (kinds * (cell + gap) - gap) / 2, 30));
        Sale.Money(card, product, source, width, 132).At(Left, 90, 0.5f, 0);
        return card;
    }

    static Plan PlanOf(int kinds) => kinds > MostBeside ? below : beside;

    /// <param name="Name">The width of the offer's name.</param>
    /// <param name="Sign">The size of the offer's picture.</param>
    /// <param name="Sticker">The size of the sticker that says how much the player saves.</param>
    sealed record Plan(float Name, float Sign, Vector2 SignAt, float Sticker, Vector2 StickerAt);
}
