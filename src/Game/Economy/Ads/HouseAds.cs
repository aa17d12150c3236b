using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Scenes;

namespace CoachHop.Game.Economy;

/// <summary>
/// The game's own ad service. It shows short films of the game's vehicles, which take turns, and earns nothing. With
/// <see cref="Behaviour"/>, testers can make the service late, silent or faulty.
/// </summary>
public sealed class HouseAds : Component, IAdService
{
    const double RewardedSeconds = 5, InterstitialSeconds = 3, LoadSeconds = 0.4;

    /// <summary>Seconds that an ad takes to load, and again to appear, in <see cref="AdBehaviour.Late"/>.</summary>
    const double LateLoadSeconds = 8;

    const string NextVehicleKey = "HouseAds_Vehicle";

    /// <summary>The stored keys of two settings for testers. `CentsKey`: Cents that each ad is said to earn.</summary>
    public const string BehaviourKey = "HouseAds_Mood", CentsKey = "HouseAds_Cents";

    readonly HashSet<string> loaded = [];
    readonly VehicleDebuts debuts = new();
    AdFilm? next, shown;
    AdBanner? banner;
    Routine? lateShow;

    /// <summary>
    /// The scene in which the next film's pictures were prepared. In another scene they are prepared again, because they may have been
    /// freed.
    /// </summary>
    Scene? drawnIn;

    public event Action<AdNews>? News;

    public AdBehaviour Behaviour
    {
        get => (AdBehaviour)World.Preferences.GetInt(BehaviourKey);
        set => World.Preferences.SetInt(BehaviourKey, (int)value);
    }

    bool IsNextPrepared => next != null && drawnIn == World.Scenes.Active;

    /// <summary>US dollars that each ad is said to earn. In fact, it earns nothing.</summary>
    double RevenuePerAd => World.Preferences.GetInt(CentsKey) / 100.0;

    public void Start(Action ready)
    {
        StartRoutine(Prepare());
        ready();
    }

    public void Load(string unit) => StartRoutine(Fetch(unit));

    public bool IsReady(string unit) => loaded.Contains(unit) && next != null && Behaviour != AdBehaviour.Offline;

    public void Show(string unit, string ad = "", AdPrize? prize = null)
    {
        if (AdIds.Get().IsBanner(unit))
        {
            banner ??= AdBanner.Build();
            banner.VehicleEntered ??= () => ReportRevenue(unit);
            return;
        }
        if (Behaviour == AdBehaviour.Late)
            lateShow = StartRoutine(ShowLater(unit, ad, prize));
        else if (Behaviour != AdBehaviour.Silent)
            ShowNow(unit, ad, prize);
    }

    public void Hide(string unit)
    {
        lateShow?.Stop();
        shown?.Withdraw();
    }

    public void DestroyBanner(string unit)
    {
        banner?.Owner.Destroy();
        banner = null;
    }

    IEnumerator<Wait> ShowLater(string unit, string ad, AdPrize? prize)
    {
        yield return Wait.RealSeconds(LateLoadSeconds);
        ShowNow(unit, ad, prize);
    }

    void ShowNow(string unit, string ad, AdPrize? prize)
    {
        if (!IsReady(unit) || Behaviour == AdBehaviour.Fails)
        {
            loaded.Remove(unit);
            RaiseNews(new(AdEvent.ShowFailed, unit) { Ad = ad, Error = "There is no film." });
            return;
        }
        loaded.Remove(unit);
        shown = next;
        next = null;
        var isRewarded = AdIds.Get().IsRewarded(unit);
        World.Preferences.SetInt(NextVehicleKey, shown!.VehicleNumber + 1);
        shown.Play(isRewarded ? RewardedSeconds : InterstitialSeconds, prize, Begin, End);

        void Begin()
        {
            RaiseNews(new(AdEvent.Shown, unit) { Ad = ad });
            ReportRevenue(unit);
        }

        void End(bool isWatched)
        {
            shown = null;
            if (isWatched && isRewarded)
                RaiseNews(new(AdEvent.Rewarded, unit) { Ad = ad });
            if (Behaviour != AdBehaviour.Forgetful)
                RaiseNews(new(AdEvent.Hidden, unit) { Ad = ad });
        }
    }

    public void SetParameter(string name, string value) => Log.Info($"House ads hear of {name}: {value}");

    public void SetSegments(IReadOnlyDictionary<int, IReadOnlyList<int>> segments)
    {
        var texts = segments.Select(segment => $"{segment.Key}: {string.Join(", ", segment.Value)}");
        SetParameter("segments", string.Join("; ", texts));
    }

    IEnumerator<Wait> Fetch(string unit)
    {
        yield return Wait.RealSeconds(Behaviour == AdBehaviour.Late ? LateLoadSeconds : LoadSeconds);
        if (Behaviour == AdBehaviour.Offline)
        {
            RaiseNews(new(AdEvent.LoadFailed, unit) { Error = "There is no network." });
            yield break;
        }
        loaded.Add(unit);
        RaiseNews(new(AdEvent.Loaded, unit));
    }

    /// <summary>
    /// Prepares the next film in advance, so that it can begin without a pause. This starts only when the player can use the menu or a
    /// level.
    /// </summary>
    IEnumerator<Wait> Prepare()
    {
        while (true)
        {
            yield return Wait.Until(() => shown == null && !IsNextPrepared && AllScenes.CanBeTouched);
            if (next == null)
            {
                var vehicles = LevelManager.instance!.Vehicles;
                var vehicle = vehicles[World.Preferences.GetInt(NextVehicleKey) % vehicles.Count];
                yield return Wait.For(debuts.LookFor(vehicle.Number));
                var firstLevel = debuts[vehicle.Number];
                var isNew = firstLevel > LevelManager.CurrentLevel;
                next = AdFilm.Build(vehicle, isNew ? firstLevel : null);
            }
            drawnIn = World.Scenes.Active;
            var film = next;
            film.Owner.IsActive = true;
            yield return Wait.Until(() => film != next || World.Screen.TryPrepare(film.Owner));
            if (film == next)
                film.Owner.IsActive = false;
        }
    }

    void ReportRevenue(string unit) =>
        RaiseNews(new(AdEvent.RevenuePaid, unit) { Revenue = RevenuePerAd, RevenuePrecision = "exact", Network = "House" });

    void RaiseNews(AdNews news) => News?.Invoke(news);
}
