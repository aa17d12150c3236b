using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>
/// Compares the price of a product with what its contents would cost if they were bought one by one. Each reward is worth a number of
/// coins, and coins have a price in the shop. "No ads" has a price of its own.
/// </summary>
public static class Bargain
{
    /// <summary>Coins that an hour of endless lives is worth.</summary>
    const int CoinsPerHour = 400;

    /// <summary>
    /// Number of coins in one step of the calculation in <see cref="SeparatePrice"/>. Each coin pack of the shop holds a multiple of it.
    /// </summary>
    const int CoinsPerStep = 500;

    const string NoAdsProduct = "tramloop_noads";

    /// <summary>What the contents would cost in coins.</summary>
    public static float Worth(AnimationElement contents) => contents.money + contents.heartTime * CoinsPerHour / 60f
        + RewardInfo.Boosters.Sum(booster => booster.AmountIn(contents) * BoosterButtonControl.PriceOf(booster.Slot));

    /// <summary>Returns what the contents of a product would cost if they were bought one by one.</summary>
    /// <param name="priceOf">Returns the price of a product.</param>
    public static decimal SeparatePrice(Product product, Func<string, decimal> priceOf)
    {
        var packs = Assets.Products.coins.Select(id => (Steps: StepsIn(id), Price: priceOf(id))).ToList();
        var stepCount = (int)MathF.Ceiling(Worth(product.CurrentContents.Rewards) / CoinsPerStep);
        // At each index n: the lowest price of coin packs that together hold at least n steps of coins.
        var cheapest = new decimal[stepCount + 1];
        for (var steps = 1; steps < cheapest.Length; steps++)
            cheapest[steps] = packs.Min(pack => pack.Price + cheapest[Math.Max(0, steps - pack.Steps)]);
        return cheapest[^1] + (product.noAds ? priceOf(NoAdsProduct) : 0);

        static int StepsIn(string coinPack) => Product.Find(coinPack)!.CurrentContents.Rewards.money / CoinsPerStep;
    }

    /// <summary>
    /// Percent that the player saves by buying a product instead of its contents one by one. 0 if the contents have no price of their own.
    /// </summary>
    public static int SavedPercent(Product product)
    {
        var separatePrice = SeparatePrice(product, id => (decimal)Catalogue.PriceOf(id));
        return separatePrice == 0 ? 0 : (int)Math.Round(100 - 100 * (decimal)Catalogue.PriceOf(product.id) / separatePrice);
    }
}
