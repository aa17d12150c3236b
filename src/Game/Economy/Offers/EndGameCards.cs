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
    const int MaxBeside = 3;

    static readonly Plan beside = new(NameWidth: 520, IconSize: 250, new(-142, -146), StickerSize: 180, new(-142, 96));
    static readonly Plan below = new(NameWidth: 812, IconSize: 170, new(-206, -386), StickerSize: 144, new(-88, 78));

    /// <summary>
    /// The horizontal position of the buy button, from the middle of the card. The contents begin at the left edge of the button.
    /// </summary>
    const float ButtonX = -146;

    /// <summary>Adds the card of an offer, which is given by its number in <see cref="EndGameOffers"/>.</summary>
    public static void Add(SceneObject place, int number, string source)
    {
        if (number == EndGameOffers.PassNumber)
        {
            PassOffer.AddEndGameCard(place, source);
            return;
        }
        var offer = EndGameOffers.BundleOf(number)!;
        var product = offer.Product;
        var contents = product.CurrentContents;
        var plan = PlanOf(contents.CellCount);
        var card = Make(place, product.name, offer.Tone, Icons.Of(offer.Icon, plan.IconSize), product.id, source,
            contents.Show, contents.CellCount);
        var saved = Bargain.SavedPercent(product);
        if (saved > 0)
            Ui.Sticker(card, $"-{saved}%", size: plan.StickerSize).At(plan.StickerAt.X, plan.StickerAt.Y, 1, 0);
    }

    /// <summary>Adds the card with coins that are on offer for a minute, and returns the bar that shows the time left.</summary>
    public static Bar AddGold(SceneObject place, string source)
    {
        var pack = EndGameOffers.GoldPack;
        var coins = Counter.FormatAmount(pack.CurrentContents.Rewards.money);
        var card = Make(place, pack.name, Tone.Teal, Icons.Pile(2, 250), pack.id, source, ShowCoins);
        return Ui.Bar(card, 520, 1, Tone.Yellow, 40).At(288, -132, 0, 1);

        void ShowCoins(SceneObject cells) => Ui.Label(cells.Parent!, $"+{coins}", style: TextStyles.Prize(124)).At(ButtonX, -2);
    }

    /// <param name="fill">Adds the contents of the offer to the given grid.</param>
    /// <param name="cellCount">Number of cells that the contents need.</param>
    public static SceneObject Make(SceneObject place, string name, Tone tone, Picture sign, string product, string source,
        Action<SceneObject> fill, int cellCount = 1)
    {
        const float buttonWidth = 520, maxGridWidth = 812, gap = 14;
        var plan = PlanOf(cellCount);
        var cellSize = Math.Min(164, (maxGridWidth + gap) / cellCount - gap);
        var gridWidth = cellCount * (cellSize + gap) - gap;
        var buttonLeft = ButtonX - buttonWidth / 2;
        var card = Ui.Tile(place, 868, 484, tone).At(0, 20);
        card.Name = name;
        Ui.Label(card, name, style: TextStyles.On(tone, 72) with { HorizontalAlign = TextAlign.Start }).In(plan.NameWidth, 88)
            .At(34 + plan.NameWidth / 2, -62, 0, 1);
        Ui.Picture(card, sign).At(plan.IconAt.X, plan.IconAt.Y, 1, 1);
        fill(Ui.Grid(card, cellCount, cellSize, gap).At(buttonLeft + gridWidth / 2, 30));
        Sale.MoneyButton(card, product, source, buttonWidth, 132).At(ButtonX, 90, 0.5f, 0);
        return card;
    }

    static Plan PlanOf(int cellCount) => cellCount > MaxBeside ? below : beside;

    sealed record Plan(float NameWidth, float IconSize, Vector2 IconAt, float StickerSize, Vector2 StickerAt);
}
