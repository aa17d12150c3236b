using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// Makes the cards that sell products, in the shop and elsewhere. They show the contents and the price and, for bundles, how much the
/// player saves.
/// </summary>
public static class OfferCard
{
    public const float Width = 980;

    public static readonly Vector2 CoinsSize = new(312, 400);

    const float ButtonWidth = 300;

    /// <summary>The highest number of different contents that fits in one row beside the buy button. More contents fill two rows.</summary>
    const int MaxInRow = 4;

    /// <summary>
    /// Adds the card of a bundle. If the bundle is large, the card also shows a chest: the higher the price, the more precious the chest.
    /// </summary>
    public static SceneObject Bundle(SceneObject parent, Product product, Tone tone, string source = "SHOP")
    {
        var isLarge = product.CurrentContents.CellCount > MaxInRow;
        var height = isLarge ? 420 : 282;
        var card = Ui.Tile(parent, Width, height, tone);
        card.Name = product.name;
        var room = Width - ButtonWidth - 110;
        Ui.Label(card, product.Title, style: TextStyles.On(tone, 58) with { HorizontalAlign = TextAlign.Start }).In(room, 76)
            .At(44 + room / 2, -54, 0, 1);
        var cells = Contents(card, product, 134);
        cells.At(44 + cells.Box!.Size.X / 2, 34 + cells.Box.Size.Y / 2, 0, 0);

        var middle = -ButtonWidth / 2 - 38;
        if (isLarge)
        {
            var chest = product.price switch { < 5 => 0, < 20 => 1, _ => 2 };
            Ui.Icon(card, Rewards.ChestIconsOf(chest).Open, 190).At(middle - 16, -104, 1, 1);
        }
        Sale.MoneyButton(card, product.id, source, ButtonWidth).At(middle, isLarge ? 98 : 108, 1, 0);
        var saved = Bargain.SavedPercent(product);
        if (saved > 0)
        {
            Ui.OldPrice(card, () => VeskoPurchasing.Instance?.GetSeparatePrice(product) ?? "", 180, TextStyles.On(tone, 42))
                .At(middle - 44, isLarge ? 192 : 202, 1, 0);
            Ui.Sticker(card, $"-{saved}%", size: 150).At(-34, -20, 1, 1);
        }
        return card;
    }

    /// <summary>
    /// Shows the contents of a product. If it contains coins and four other things, the cell of the coins is as large as the other four
    /// together.
    /// </summary>
    public static SceneObject Contents(SceneObject card, Product product, float size)
    {
        const float gap = 14;
        var contents = product.CurrentContents;
        if (contents is not { CellCount: MaxInRow + 1, Rewards.money: > 0 })
        {
            var grid = Ui.Grid(card, contents.CellCount > MaxInRow ? 3 : MaxInRow, size, gap);
            contents.Show(grid);
            return grid;
        }
        var all = Ui.Row(card, gap);
        var others = Rewards.Sum([contents.Rewards]);
        others.money = 0;
        var coins = Ui.PrizeCell(Ui.Grid(all, 1, 2 * size + gap), Icon.Coins, Counter.FormatAmount(contents.Rewards.money));
        coins.Child("Face")!.Child(nameof(Icon.Coins))!.Get<Image>()!.Picture = Icons.Pile(PileSizeOf(contents.Rewards.money), size * 1.5f);
        Rewards.Show(Ui.Grid(all, 2, size, gap), others, isForSale: true);
        return all;
    }

    /// <summary>
    /// The size of the pile that stands for an amount of coins. It is the pile of the largest coin pack that doesn't contain more coins.
    /// </summary>
    static int PileSizeOf(int coins) =>
        Math.Max(0, Assets.Products.coins.FindLastIndex(id => Product.Find(id)!.CurrentContents.Rewards.money <= coins));

    /// <summary>
    /// Adds a card at the given scale. The element around the card has the scaled size, so that layouts leave the right room for it.
    /// </summary>
    public static SceneObject Scaled(SceneObject parent, float scale, Func<SceneObject, SceneObject> make)
    {
        var place = Ui.Element(parent, "Place", 0, 0);
        var card = make(place).At(0, 0);
        place.Box!.Size = card.Box!.Size * scale;
        card.LocalScale = new(scale);
        return place;
    }

    /// <param name="size">The size of the pile of coins in the picture, from 0 for the smallest pack.</param>
    public static SceneObject Coins(SceneObject parent, Product product, int size, bool isBest)
    {
        var card = Ui.Tile(parent, CoinsSize.X, CoinsSize.Y);
        card.Name = product.name;
        Ui.Picture(card, Icons.Pile(size, 200)).At(0, -116, 0.5f, 1);
        Ui.Label(card, Counter.FormatAmount(product.CurrentContents.Rewards.money), style: TextStyles.Prize(62)).In(280, 76)
            .At(0, 164, 0.5f, 0);
        Sale.MoneyButton(card, product.id, width: 272, height: 112).At(0, 70, 0.5f, 0);
        if (isBest)
            Ui.Sticker(card, "BEST", Tone.Purple, 140);
        return card;
    }
}
