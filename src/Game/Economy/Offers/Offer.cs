using CoachHop.Art;

namespace CoachHop.Game.Economy;

/// <summary>An offer with a sign and a page in the menu.</summary>
/// <param name="Name">The name in reports and in the list of offers that open by themselves.</param>
/// <param name="Id">
/// The offer's name in the settings that say on which weekdays bundles run. Empty if these settings don't list the offer.
/// </param>
/// <param name="SignName">The name of the sign in the menu, which the settings use to put the signs in order.</param>
/// <param name="Pack">The id of a product, or the name of a pack. A pack can have a different product for each group of players.</param>
/// <param name="PackWithNoAds">
/// The same product with the removal of ads. It is sold instead while the player can still pay to remove ads. Null if there is none.
/// </param>
public sealed record Offer(string Name, string Id, string SignName, Icon Icon, Tone Tone, string Pack, string? PackWithNoAds = null)
{
    public static readonly Offer Season = new("FourthJuly", "", "season", Icon.Star, Tone.Teal, "FourthJuly");
    public static readonly Offer Weekend = new("WeekendPack", "", "weekend", Icon.Calendar, Tone.Orange, "tramloop_weekendbru");
    public static readonly Offer Starter = new("StarterPack", "starterPack", "starter", Icon.Gift, Tone.Purple, "tramloop_starterpackbru");
    public static readonly Offer Lives =
        new("LiveAndCoinBundle", "liveAndCoin", "liveAndCoin", Icon.EndlessHeart, Tone.Pink, "tramloop_nlifeandcoins");
    public static readonly Offer Vip =
        new("VipBundle", "vip", "vip", Icon.Crown, Tone.Yellow, "tramloop_vipbundlebru", "tramloop_nvipbundlebru");
    public static readonly Offer Super =
        new("SuperBundle", "super", "super", Icon.Chest, Tone.Red, "tramloop_superbundlebru", "tramloop_nsuperbundlebru");
    public static readonly Offer Large = new("LargeBundle", "largeBundle", "large", Icon.SilverChest, Tone.Blue, "tramloop_largebundlebru");
    public static readonly Offer Mini = new("MiniBundle", "miniBundle", "mini", Icon.WoodenChest, Tone.Green, "tramloop_minibundlebru");

    /// <summary>Players never get this offer. Only testers can open its page.</summary>
    public static readonly Offer MothersDay = new("MothersDay", "", "mothersDay", Icon.Heart, Tone.Pink, "tramloop_motherday");

    public static IReadOnlyList<Offer> All { get; } = [Season, Weekend, Starter, Lives, Vip, Super, Large, Mini, MothersDay];

    /// <summary>The product that this offer sells now. It removes ads only if the player can still pay for that.</summary>
    public Product Product => Product.Find(BundlePacksData.ProductIdOf(PackWithNoAds != null && NoAds.IsForSale ? PackWithNoAds : Pack))!;
}
