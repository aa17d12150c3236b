using CoachHop.Engine;
using CoachHop.Game.Events;

namespace CoachHop.Game.Economy;

/// <summary>
/// What products give besides their contents in Products.json. A feature that sells something of its own has a line for each product: the
/// action runs in the frame in which the purchase is stored, in whatever scene, and gets the place at which it was asked for.
/// </summary>
/// <example>
/// <code>
/// ["tramloop_battlepass"] = new(BattlePass.Unlock, PassOffer.ShowContents, Kinds: 3),
/// </code>
/// </example>
public static class ProductExtras
{
    public static IReadOnlyDictionary<string, ProductExtra> All { get; } = new Dictionary<string, ProductExtra>
    {
        [PassOffer.Product] = new(BattlePass.Unlock, PassOffer.ShowContents, Kinds: 3),
        ["tramloop_ladder1_offer1"] = Step("tramloop_ladder1_offer1"),
        ["tramloop_ladder1_offer2"] = Step("tramloop_ladder1_offer2"),
        ["tramloop_ladder2_offer1"] = Step("tramloop_ladder2_offer1"),
        ["tramloop_ladder2_offer2"] = Step("tramloop_ladder2_offer2"),
        ["tramloop_ladder2_offer3"] = Step("tramloop_ladder2_offer3"),
        ["tramloop_ladder2_offer4"] = Step("tramloop_ladder2_offer4"),
        [Offer.Weekend.Pack] = new(_ => SessionOffers.BuyWeekend()),
        [Offer.MothersDay.Pack] = new(_ => SessionOffers.BuyMothersDay()),
        ["tramloop_blackfriday1"] = new(_ => SessionOffers.BuySeason()),
        ["tramloop_blackfriday2"] = new(_ => SessionOffers.BuySeason()),
        ["tramloop_blackfriday3"] = new(_ => SessionOffers.BuySeason()),
        ["tramloop_blackfriday4"] = new(_ => SessionOffers.BuySeason()),
    };

    static ProductExtra Step(string product) => new(_ => Ladder.Buy(product), Contents: () => Ladder.ContentsOf(product));
}

/// <param name="Give">Stores it, and shows nothing.</param>
/// <param name="Show">Puts cells for it into a row.</param>
/// <param name="Kinds">How many cells that are.</param>
/// <param name="Contents">Its rewards, where they stand in another table than Products.json.</param>
public sealed record ProductExtra(Action<string> Give, Action<SceneObject>? Show = null, int Kinds = 0, Func<AnimationElement>? Contents = null);
