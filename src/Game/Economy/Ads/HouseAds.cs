using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Scenes;

namespace CoachHop.Game.Economy;

/// <summary>
/// The game's own ad service. It shows short films of the game's vehicles, which take turns, and earns nothing. With <see cref="Mood"/>,
/// testers can make the service late, silent or faulty.
/// </summary>
public sealed class HouseAds : Component, IAdService
{
    /// <summary>Seconds that a rewarded ad lasts.</summary>
    const double Paying = 5;

    /// <summary>Seconds that an interstitial lasts.</summary>
    const double Between = 3;

    /// <summary>Seconds that an ad usually takes to load.</summary>
    const double Usual = 0.4;

    /// <summary>Seconds that an ad takes to load, and again to appear, in <see cref="AdMood.Late"/>.</summary>
    const double Late = 8;

    /// <summary>The stored key for the vehicle that the next ad shows.</summary>
    const string Turn = "HouseAds_Vehicle";

    /// <summary>
    /// The stored keys of two settings for testers. `MoodKey`: How the ad service behaves. `CentsKey`: Cents that each ad is said to earn.
    /// </summary>
    public const string MoodKey = "HouseAds_Mood", CentsKey = "HouseAds_Cents";

    readonly HashSet<string> loaded = [];
    readonly VehicleDebuts debuts = new();
    AdFilm? next, shown;
    AdBanner? banner;
    Routine? late;

    /// <summary>
    /// The scene in which the next film's pictures were prepared. In another scene they are prepared again, because they may have been
    /// freed.
    /// </summary>
    Scene? drawnIn;

    public event Action<AdNews>? News;

    /// <summary>How the ad service behaves from now on.</summary>
    public AdMood Mood
    {
        get => (AdMood)World.Preferences.GetInt(MoodKey);
        set => World.Preferences.SetInt(MoodKey, (int)value);
    }

    /// <summary>US dollars that each ad is said to earn. In fact, it earns nothing.</summary>
    double Earns => World.Preferences.GetInt(CentsKey) / 100.0;

    public void Start(Action ready)
    {
        Start(Prepare());
        ready();
    }

    public void Load(string unit) => Start(Fetch(unit));

    public bool IsReady(string unit) => loaded.Contains(unit) && next != null && Mood != AdMood.Offline;

    public void Show(string unit, string ad = "", AdPrize? pays = null)
    {
        if (AdIds.Get().IsBanner(unit))
        {
            (banner ??= AdBanner.Build()).Came ??= () => Earn(unit);
            return;
        }
        if (Mood == AdMood.Late)
            late = Start(ShowLater(unit, ad, pays));
        else if (Mood != AdMood.Silent)
            ShowNow(unit, ad, pays);
    }

    public void Hide(string unit)
    {
        late?.Stop();
        shown?.Withdraw();
    }

    public void Destroy(string unit)
    {
        banner?.Owner.Destroy();
        banner = null;
    }

    IEnumerator<Wait> ShowLater(string unit, string ad, AdPrize? pays)
    {
        yield return Wait.RealSeconds(Late);
        ShowNow(unit, ad, pays);
    }

    void ShowNow(string unit, string ad, AdPrize? pays)
    {
        if (!IsReady(unit) || Mood == AdMood.Fails)
        {
            loaded.Remove(unit);
            Say(new(AdEvent.ShowFailed, unit) { Ad = ad, Error = "There is no film." });
            return;
        }
        loaded.Remove(unit);
        (shown, next) = (next, null);
        var isPaying = AdIds.Get().IsPaying(unit);
        World.Preferences.SetInt(Turn, shown!.Vehicle + 1);
        shown.Play(isPaying ? Paying : Between, pays, Begin, End);

        void Begin()
        {
            Say(new(AdEvent.Shown, unit) { Ad = ad });
            Earn(unit);
        }

        void End(bool isWatched)
        {
            shown = null;
            if (isWatched && isPaying)
                Say(new(AdEvent.Rewarded, unit) { Ad = ad });
            if (Mood != AdMood.Forgetful)
                Say(new(AdEvent.Hidden, unit) { Ad = ad });
        }
    }

    public void Tell(string name, string value) => Log.Info($"House ads hear of {name}: {value}");

    public void SetSegments(IReadOnlyDictionary<int, IReadOnlyList<int>> segments) =>
        Tell("segments", string.Join("; ", segments.Select(segment => $"{segment.Key}: {string.Join(", ", segment.Value)}")));

    IEnumerator<Wait> Fetch(string unit)
    {
        yield return Wait.RealSeconds(Mood == AdMood.Late ? Late : Usual);
        if (Mood == AdMood.Offline)
        {
            Say(new(AdEvent.Failed, unit) { Error = "There is no network." });
            yield break;
        }
        loaded.Add(unit);
        Say(new(AdEvent.Loaded, unit));
    }

    /// <summary>
    /// Prepares the next film in advance, so that it can begin without a pause. This starts only when the player can use the menu or a
    /// level.
    /// </summary>
    IEnumerator<Wait> Prepare()
    {
        while (true)
        {
            yield return Wait.Until(() => shown == null && (next == null || drawnIn != World.Scenes.Active) && AllScenes.CanBeTouched);
            if (next == null)
            {
                var vehicles = LevelManager.instance!.Vehicles;
                var vehicle = vehicles[World.Preferences.GetInt(Turn) % vehicles.Count];
                yield return Wait.For(debuts.LookFor(vehicle.Number));
                next = AdFilm.Build(vehicle, debuts[vehicle.Number] is { } level && level > LevelManager.CurrentLevel ? level : null);
            }
            drawnIn = World.Scenes.Active;
            var film = next;
            film.Owner.On = true;
            yield return Wait.Until(() => film != next || World.Screen.TryPrepare(film.Owner));
            if (film == next)
                film.Owner.On = false;
        }
    }

    void Earn(string unit) => Say(new(AdEvent.Paid, unit) { Revenue = Earns, RevenuePrecision = "exact", Network = "House" });

    void Say(AdNews news) => News?.Invoke(news);
}
