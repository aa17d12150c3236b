using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// Chooses the offers for a player who has lost a level or needs lives. The settings list the offers in order of priority, and say from
/// which level and on which weekdays each is available.
/// </summary>
public static class EndGameOffers
{
    /// <summary>
    /// The number of the pack of coins. It is offered if the player has too few coins to continue the lost level, but would have
    /// enough with this pack.
    /// </summary>
    public const int GoldNumber = 0;

    public const int PassNumber = 2;

    const int LivesNumber = 7;

    static readonly Offer?[] bundles =
        [null, Offer.Starter, null, Offer.Vip, Offer.Super, Offer.Large, Offer.Mini, Offer.Lives, Offer.Season];

    static EGOSettingsSO Settings => Assets.EndGameOffers;

    public static Product GoldPack =>
        Product.Find(RemoteConfig.GetInstance().GetBool("GoldPacksAB", false) ? "tramloop_specialgoldpack2" : "tramloop_specialgoldpack")!;

    public static Offer? BundleOf(int number) => bundles.ElementAtOrDefault(number);

    /// <summary>
    /// The numbers of the offers to show now. Coins come first after a lost level, and lives come first if the player needs lives.
    /// </summary>
    /// <param name="price">The price in coins for continuing the lost level. Null if the player needs lives instead.</param>
    public static List<int> Choose(float? price)
    {
        var first = price == null ? LivesNumber : GoldNumber;
        return [.. Settings.offers.Distinct().Where(number => IsAvailable(number, price))
            .OrderByDescending(number => number == first).Take(Settings.maxOfferCount)];
    }

    static bool IsAvailable(int number, float? price)
    {
        if (Settings.egoList.ElementAtOrDefault(number) is not { } it || LevelManager.CurrentLevel < it.levelUnlock
            || !WindowOf(it).Contains(World.Current.Clock.Now))
            return false;
        var coins = IAPController.Instance!.Money;
        return number switch
        {
            GoldNumber => Catalogue.Has(GoldPack.id) && coins < price && price < coins + GoldPack.CurrentContents.Rewards.money,
            PassNumber => Catalogue.Has(PassOffer.ProductId) && PassOffer.IsForSale,
            _ => BundleOf(number) is { } offer && CanBuy(offer)
        };
    }

    static bool CanBuy(Offer offer)
    {
        if (!Catalogue.Has(offer.Product.id))
            return false;
        if (offer == Offer.Starter)
            return SessionOffers.CanBuyStarter;
        return offer != Offer.Season || SessionOffers.IsSeasonPackForSale;
    }

    static EventWindow WindowOf(EGOSettings it) => EventWindow.Weekly(World.Current.Clock.Now, it.startDay, 0, 24 * it.dayCount);
}
