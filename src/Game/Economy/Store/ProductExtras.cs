using CoachHop.Game.Events;

namespace CoachHop.Game.Economy;

/// <summary>
/// What products give besides their contents in Products.json. A feature that sells its own products adds a line for each of them. The
/// action in that line runs in the same frame in which the purchase is stored, whatever scene is open. The action gets the name of the
/// place where the player chose the product.
/// </summary>
/// <example>
/// <code>
/// [PassOffer.ProductId] = new(BattlePass.Unlock, PassOffer.Contents, () => PassLook.Current.Name),
/// </code>
/// </example>
public static class ProductExtras
{
    public static IReadOnlyDictionary<string, ProductExtra> All { get; } = new Dictionary<string, ProductExtra>
    {
        [PassOffer.ProductId] = new(BattlePass.Unlock, PassOffer.Contents, () => PassLook.Current.Name),
        ["tramloop_ladder1_offer1"] = LadderStep("tramloop_ladder1_offer1"),
        ["tramloop_ladder1_offer2"] = LadderStep("tramloop_ladder1_offer2"),
        ["tramloop_ladder2_offer1"] = LadderStep("tramloop_ladder2_offer1"),
        ["tramloop_ladder2_offer2"] = LadderStep("tramloop_ladder2_offer2"),
        ["tramloop_ladder2_offer3"] = LadderStep("tramloop_ladder2_offer3"),
        ["tramloop_ladder2_offer4"] = LadderStep("tramloop_ladder2_offer4"),
        [Offer.Weekend.Pack] = new(_ => SessionOffers.MarkWeekendBought()),
        [Offer.MothersDay.Pack] = new(_ => SessionOffers.MarkMothersDayBought()),
        ["tramloop_blackfriday1"] = new(_ => SessionOffers.MarkSeasonBought()),
        ["tramloop_blackfriday2"] = new(_ => SessionOffers.MarkSeasonBought()),
        ["tramloop_blackfriday3"] = new(_ => SessionOffers.MarkSeasonBought()),
        ["tramloop_blackfriday4"] = new(_ => SessionOffers.MarkSeasonBought()),
    };

    static ProductExtra LadderStep(string product) => new(_ => Ladder.ClimbFor(product), () => new(Ladder.ContentsOf(product)));
}

/// <param name="Give">Stores what the product gives, and shows nothing.</param>
/// <param name="Contents">Returns what the player would get now. Null if Products.json lists the contents.</param>
/// <param name="Name">Returns the current name of a product whose name changes. Null for others.</param>
public sealed record ProductExtra(Action<string> Give, Func<ProductContents>? Contents = null, Func<string>? Name = null);
