using CoachHop.Art;

namespace CoachHop.Game.Economy;

/// <summary>Something that is on offer in the menu for a while, with a sign of its own.</summary>
/// <param name="Name">What popups and reports call it.</param>
/// <param name="Id">What its weekly window is called, if it has one.</param>
/// <param name="Sign">Its sign in the menu.</param>
/// <param name="Pack">A product, or a pack with a product for each segment of players.</param>
/// <param name="WhileAdsRun">The same together with an end of ads, for players who see some.</param>
public sealed record Offer(string Name, string Id, string Sign, Icon Icon, Tone Tone, string Pack, string? WhileAdsRun = null)
{
    public static readonly Offer Season = new("FourthJuly", "", "season", Icon.Star, Tone.Teal, "FourthJuly");
    public static readonly Offer Weekend = new("WeekendPack", "", "weekend", Icon.Calendar, Tone.Orange, "tramloop_weekendbru");
    public static readonly Offer Starter = new("StarterPack", "starterPack", "starter", Icon.Gift, Tone.Purple, "tramloop_starterpackbru");
    public static readonly Offer Lives =
        new("LiveAndCoinBundle", "liveAndCoin", "liveAndCoin", Icon.EndlessHeart, Tone.Pink, "tramloop_nlifeandcoins");
    public static readonly Offer Vip = new("VipBundle", "vip", "vip", Icon.Crown, Tone.Yellow, "tramloop_vipbundlebru", "tramloop_nvipbundlebru");
    public static readonly Offer Super =
        new("SuperBundle", "super", "super", Icon.Chest, Tone.Red, "tramloop_superbundlebru", "tramloop_nsuperbundlebru");
    public static readonly Offer Large = new("LargeBundle", "largeBundle", "large", Icon.SilverChest, Tone.Blue, "tramloop_largebundlebru");
    public static readonly Offer Mini = new("MiniBundle", "miniBundle", "mini", Icon.WoodenChest, Tone.Green, "tramloop_minibundlebru");

    /// <summary>No calendar opens it: only testers see its page.</summary>
    public static readonly Offer MothersDay = new("MothersDay", "", "mothersDay", Icon.Heart, Tone.Pink, "tramloop_motherday");

    public static IReadOnlyList<Offer> All { get; } = [Season, Weekend, Starter, Lives, Vip, Super, Large, Mini, MothersDay];

    /// <summary>What the player gets. Once ads have ended, nobody pays for that again.</summary>
    public Product Product => Product.Find(BundlePacksData.Offered(WhileAdsRun != null && NoAds.IsForSale ? WhileAdsRun : Pack))!;
}
