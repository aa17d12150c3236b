using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// Decides which of the offers in <see cref="Offer.All"/> run now. Some always do, others on certain weekdays, on weekends or for two weeks
/// in summer.
/// </summary>
public static class SessionOffers
{
    const int MaxStarterPacks = 2;
    const string BoughtDayKey = "SSO_WeekendPurchaseDay", BoughtWeekendKey = "SSO_WeekendEndDate";

    static Preferences Stored => World.Current.Preferences;
    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static DateTime Now => World.Current.Clock.Now;
    static DateTime UtcNow => World.Current.Clock.UtcNow;

    static SessionOfferSettings Settings => Remote.GetRecord<SessionOfferSettings>("SessionOfferSettings");
    static SessionOfferDateSettingsSO Dates => Remote.GetRecord<SessionOfferDateSettingsSO>("SessionOfferDateSettings");

    /// <summary>The two weeks in which the summer pack is on offer: from 26 June to 10 July, both at 8:00 UTC.</summary>
    static EventWindow Season => new(new DateTime(UtcNow.Year, 6, 26, 8, 0, 0), new DateTime(UtcNow.Year, 7, 10, 8, 0, 0));

    /// <summary>Saturday and Sunday.</summary>
    static EventWindow Weekend => EventWindow.Weekly(Now, (int)DayOfWeek.Saturday, 0, 48);

    /// <summary>
    /// The stored key that marks the summer pack as bought. It contains the year, because the pack can be bought once every summer.
    /// </summary>
    static string SeasonPackBoughtKey => $"SSO_FourthJuly{UtcNow:yy}";

    /// <summary>How many starter packs the player can still buy, such as "1/2 Available".</summary>
    public static string StarterText => $"{Math.Max(0, MaxStarterPacks - StartersBought)}/{MaxStarterPacks} Available";

    public static bool CanBuyStarter => StartersBought < MaxStarterPacks;

    static int StartersBought => Stored.GetInt("IAP_StarterPack_Counter");

    /// <summary>Whether it is the time of the summer pack, even if the player can't buy the pack.</summary>
    public static bool IsSummerSeason => Season.Contains(UtcNow);

    public static bool IsSeasonPackForSale => Remote.GetBool("FourthOfJulyOffer", false)
        && LevelManager.CurrentLevel >= UnlockLevelOf(Offer.Season) && IsSummerSeason && !Stored.GetFlag(SeasonPackBoughtKey);

    public static TimeSpan SeasonTimeLeft => Season.End - UtcNow;

    /// <summary>
    /// The offers that run now, each with the time that it has left. For bundles this time is null, and their pages show no countdown.
    /// </summary>
    public static IReadOnlyList<(Offer Offer, TimeSpan? Left)> Running
    {
        get
        {
            var running = new List<(Offer Offer, TimeSpan? Left)>();
            if (IsSeasonPackForSale)
                running.Add((Offer.Season, SeasonTimeLeft));
            if (IsWeekendPackForSale)
                running.Add((Offer.Weekend, Weekend.End - Now));
            // All bundles are available from the same level on. The two offers above have levels of their own.
            var bundles = RemoteManager.instance?.CanShowBundle() == true ? Dates.bundleList : [];
            foreach (var bundle in bundles)
            {
                if (!WindowOf(bundle.settings).Contains(Now))
                    continue;
                var offer = OfferOf(bundle);
                if (offer != null && !running.Exists(it => it.Offer == offer))
                    running.Add((offer, null));
            }
            // If the publisher has left a product out of the catalogue, its offer doesn't run.
            return [.. running.Where(it => Catalogue.Has(it.Offer.Product.id))];
        }
    }

    /// <summary>
    /// The offer that a bundle in the settings stands for; null if there is none. If the player has bought all starter packs, another
    /// bundle takes their place.
    /// </summary>
    static Offer? OfferOf(Bundle bundle)
    {
        var isSoldOut = bundle.id == Offer.Starter.Id && !CanBuyStarter;
        var id = isSoldOut ? Dates.starterBackup.FirstOrDefault()?.id : bundle.id;
        // Offers without an id aren't bundles.
        if (id == "")
            return null;
        var offer = Offer.All.FirstOrDefault(offer => offer.Id == id);
        return offer == Offer.Starter && !CanBuyStarter ? null : offer;
    }

    /// <summary>Whether the weekend pack is on offer. Players can buy one on Saturday and another one on Sunday.</summary>
    static bool IsWeekendPackForSale =>
        Weekend.Contains(Now) && LevelManager.CurrentLevel >= UnlockLevelOf(Offer.Weekend) && !WasWeekendPackBoughtToday;

    static bool WasWeekendPackBoughtToday =>
        Stored.GetDate(BoughtWeekendKey, DateTime.MinValue) == Weekend.End && Stored.GetInt(BoughtDayKey) == DayOfWeekend;

    static int DayOfWeekend => Now.DayOfWeek == DayOfWeek.Saturday ? 1 : 2;

    /// <summary>
    /// Chooses the offers that open by themselves when the menu first appears after a start of the game. Returns their names in the order
    /// in which they open.
    /// </summary>
    /// <param name="isThere">Returns whether an offer with rules of its own, such as the ladder, runs now.</param>
    public static IReadOnlyList<string> ChoosePopups(Func<string, bool> isThere)
    {
        var settings = Settings;
        var running = Running.Select(it => it.Offer.Name).ToHashSet();
        var chosen = settings.offers.Distinct().Where(name => running.Contains(name) || isThere(name))
            .Take(settings.maxOfferCount).ToList();
        if (chosen.Count < settings.maxOfferCount && running.Contains(Offer.Lives.Name) && !chosen.Contains(Offer.Lives.Name))
            chosen.Add(Offer.Lives.Name);
        return chosen;
    }

    /// <summary>Remembers that the player has bought the weekend pack today. The pack can't be bought again on the same day.</summary>
    public static void MarkWeekendBought()
    {
        Stored.SetDate(BoughtWeekendKey, Weekend.End);
        Stored.SetInt(BoughtDayKey, DayOfWeekend);
    }

    public static void MarkSeasonBought() => Stored.SetFlag(SeasonPackBoughtKey, true);

    public static void MarkMothersDayBought() => Stored.SetFlag("SSO_MothersDay25", true);

    static EventWindow WindowOf(BundleDateSettings settings) => EventWindow.Weekly(Now, settings.startDay, 0, 24 * settings.dayCount);

    static int UnlockLevelOf(Offer offer) => Settings.offerLevels.Find(it => it.offerName == offer.Name)?.levelUnlock ?? int.MaxValue;
}

/// <summary>
/// Which offers open by themselves in the menu, and from which level on the summer pack and the weekend pack are on offer.
/// </summary>
public sealed class SessionOfferSettings
{
    /// <summary>The most offers that open by themselves after one start of the game.</summary>
    public int maxOfferCount = 2;

    /// <summary>Names of the offers that can open by themselves, the most important first.</summary>
    public List<string> offers = [];

    public List<OfferLevel> offerLevels = [];
}

public sealed class OfferLevel
{
    public string offerName = "";
    public int levelUnlock;
}

/// <summary>
/// On which days of the week bundles are on offer, and which bundle is offered instead to players who have bought all their starter packs.
/// </summary>
public sealed class SessionOfferDateSettingsSO
{
    public List<Bundle> bundleList = [], starterBackup = [];
}

public sealed class Bundle
{
    public string id = "";
    public BundleDateSettings settings = new();
}

public sealed class BundleDateSettings
{
    /// <summary>The weekday on which the bundle's offer begins each week; 0 is Sunday.</summary>
    public int startDay;

    /// <summary>Days for which the bundle is on offer each week; with 7 it always is.</summary>
    public int dayCount;
}
