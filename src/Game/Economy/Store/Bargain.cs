using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>
/// What a product saves. Everything it gives has its worth in coins, and these have their price in the shop; the end of ads has its own.
/// </summary>
public static class Bargain
{
    /// <summary>Coins that an hour of endless lives is worth.</summary>
    const int Hour = 400;

    /// <summary>All packs hold a multiple of this.</summary>
    const int Step = 500;

    const string NoAds = "tramloop_noads";

    /// <summary>What the contents would cost in coins.</summary>
    public static float Worth(AnimationElement contents) => contents.money + contents.heartTime * Hour / 60f
        + RewardRow.Boosters.Sum(booster => booster.In(contents) * BoosterButtonControl.PriceOf(booster.Slot));

    /// <summary>The price of the same things bought one by one.</summary>
    /// <param name="priceOf">The price of a product.</param>
    public static decimal SinglePrice(Product product, Func<string, decimal> priceOf)
    {
        var packs = Assets.Products.coins.Select(id => (Steps: Product.Find(id)!.Gives.Rewards.money / Step, Price: priceOf(id))).ToList();
        // The cheapest packs that hold at least so many steps.
        var cheapest = new decimal[(int)MathF.Ceiling(Worth(product.Gives.Rewards) / Step) + 1];
        for (var steps = 1; steps < cheapest.Length; steps++)
            cheapest[steps] = packs.Min(pack => pack.Price + cheapest[Math.Max(0, steps - pack.Steps)]);
        return cheapest[^1] + (product.noAds ? priceOf(NoAds) : 0);
    }

    /// <summary>What it saves, in percent. A single thing saves nothing.</summary>
    public static int Percent(Product product)
    {
        var single = SinglePrice(product, id => (decimal)Catalogue.PriceOf(id));
        return single == 0 ? 0 : (int)Math.Round(100 - 100 * (decimal)Catalogue.PriceOf(product.id) / single);
    }
}
