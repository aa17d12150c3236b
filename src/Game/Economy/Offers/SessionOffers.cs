using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>What is on offer right now: some things always, others on certain days, on weekends or for two weeks in summer.</summary>
public static class SessionOffers
{
    /// <summary>Starter packs for every player.</summary>
    const int StarterPacks = 2;

    const string BoughtOn = "SSO_WeekendPurchaseDay", BoughtWeekend = "SSO_WeekendEndDate";

    static Preferences Stored => World.Current.Preferences;
    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static DateTime Now => World.Current.Clock.Now;
    static DateTime UtcNow => World.Current.Clock.UtcNow;

    static SessionOfferSettings Settings => Remote.GetRecord<SessionOfferSettings>("SessionOfferSettings");
    static SessionOfferDateSettingsSO Dates => Remote.GetRecord<SessionOfferDateSettingsSO>("SessionOfferDateSettings");

    /// <summary>From 26 June to 10 July, at eight o'clock.</summary>
    static EventWindow Season => new(new DateTime(UtcNow.Year, 6, 26, 8, 0, 0), new DateTime(UtcNow.Year, 7, 10, 8, 0, 0));

    /// <summary>Saturday and Sunday.</summary>
    static EventWindow Weekend => EventWindow.Weekly(Now, (int)DayOfWeek.Saturday, 0, 48);

    /// <summary>It is sold once a summer.</summary>
    static string SeasonKey => $"SSO_FourthJuly{UtcNow:yy}";

    /// <summary>How many of all starter packs the player can still buy.</summary>
    public static string StarterText => $"{Math.Max(0, StarterPacks - StartersBought)}/{StarterPacks} Available";

    public static bool HasStarter => StartersBought < StarterPacks;

    static int StartersBought => Stored.GetInt("IAP_StarterPack_Counter");

    /// <summary>These days are a feast, also for those who have bought what is sold on them.</summary>
    public static bool IsFeast => Season.Holds(UtcNow);

    public static bool IsSeason => Remote.GetBool("FourthOfJulyOffer", false) && LevelManager.CurrentLevel >= LevelOf(Offer.Season)
        && IsFeast && !Stored.GetFlag(SeasonKey);

    public static TimeSpan SeasonLeft => Season.End - UtcNow;

    /// <summary>Everything on offer now, with the time it has left: null for what the shop sells every day.</summary>
    public static IReadOnlyList<(Offer Offer, TimeSpan? Left)> Running
    {
        get
        {
            var running = new List<(Offer Offer, TimeSpan? Left)>();
            if (IsSeason)
                running.Add((Offer.Season, SeasonLeft));
            if (IsWeekend)
                running.Add((Offer.Weekend, Weekend.End - Now));
            // The packs above have levels of their own.
            foreach (var bundle in RemoteManager.instance?.CanShowBundle() == true ? Dates.bundleList : [])
                if (WindowOf(bundle.settings).Holds(Now) && InPlaceOf(bundle) is { } offer && !running.Exists(it => it.Offer == offer))
                    running.Add((offer, null));
            // The publisher can leave products out of the catalogue.
            return [.. running.Where(it => Catalogue.Has(it.Offer.Product.id))];
        }
    }

    /// <summary>What is sold as this bundle: another one when the starter packs are sold out.</summary>
    static Offer? InPlaceOf(Bundle bundle)
    {
        var id = bundle.id == Offer.Starter.Id && !HasStarter ? Dates.starterBackup.FirstOrDefault()?.id : bundle.id;
        return Offer.All.FirstOrDefault(offer => offer.Id == id && id != "" && (offer != Offer.Starter || HasStarter));
    }

    /// <summary>Whoever buys it on Saturday can have another one on Sunday.</summary>
    static bool IsWeekend => Weekend.Holds(Now) && LevelManager.CurrentLevel >= LevelOf(Offer.Weekend)
        && !(Stored.GetDate(BoughtWeekend, DateTime.MinValue) == Weekend.End && Stored.GetInt(BoughtOn) == DayOfWeekend);

    static int DayOfWeekend => Now.DayOfWeek == DayOfWeek.Saturday ? 1 : 2;

    /// <summary>The names of what may open by itself at the first visit of a run, in order.</summary>
    /// <param name="isThere">Tells for offers that are known elsewhere whether they run.</param>
    public static IReadOnlyList<string> ChoosePopups(Func<string, bool> isThere)
    {
        var (settings, running) = (Settings, Running.Select(it => it.Offer.Name).ToHashSet());
        var chosen = settings.offers.Distinct().Where(name => running.Contains(name) || isThere(name)).Take(settings.maxOfferCount).ToList();
        if (chosen.Count < settings.maxOfferCount && running.Contains(Offer.Lives.Name) && !chosen.Contains(Offer.Lives.Name))
            chosen.Add(Offer.Lives.Name);
        return chosen;
    }

    /// <summary>The weekend's pack was bought. It comes with the purchase.</summary>
    public static void MarkWeekendBought()
    {
        Stored.SetDate(BoughtWeekend, Weekend.End);
        Stored.SetInt(BoughtOn, DayOfWeekend);
    }

    public static void MarkSeasonBought() => Stored.SetFlag(SeasonKey, true);

    public static void MarkMothersDayBought() => Stored.SetFlag("SSO_MothersDay25", true);

    static EventWindow WindowOf(BundleDateSettings settings) => EventWindow.Weekly(Now, settings.startDay, 0, 24 * settings.dayCount);

    static int LevelOf(Offer offer) => Settings.offerLevels.Find(it => it.offerName == offer.Name)?.levelUnlock ?? int.MaxValue;
}

/// <summary>What opens by itself at the first visit to the menu.</summary>
public sealed class SessionOfferSettings
{
    /// <summary>The most popups in a run.</summary>
    public int maxOfferCount = 2;

    /// <summary>The names of offers, the most wanted first.</summary>
    public List<string> offers = [];

    public List<OfferLevel> offerLevels = [];
}

public sealed class OfferLevel
{
    public string offerName = "";
    public int levelUnlock;
}

/// <summary>On which days of the week bundles are on offer, and what comes instead of a sold-out starter pack.</summary>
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
    /// <summary>From Sunday, 0.</summary>
    public int startDay;

    /// <summary>Seven days are always.</summary>
    public int dayCount;
}
