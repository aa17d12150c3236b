using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// Connects the game with the ad service: starts the service, keeps ads loaded, shows them when the game's rules say so, and reports what
/// becomes of them. It also starts the analytics service, even if there are no ads.
/// </summary>
public sealed partial class TMBAdvertisementManager : Component
{
    /// <summary>
    /// Seconds between the start of the ad service and the first request for a rewarded ad. The same time passes again before the first
    /// requests for an interstitial and for the banner. Without these pauses, all requests would come together at the start of the game.
    /// </summary>
    const double RequestSpacing = 1;

    AdIds ids = new();
    AdConfig config = new();
    bool isRewarded;
    double readyAt;
    AdPlacement? interstitial, rewarded;

    public static TMBAdvertisementManager? Instance => World.Current.Instance<TMBAdvertisementManager>();

    public IAdService Service { get; set; } = null!;

    /// <summary>Whether the ad service accepts requests.</summary>
    public bool IsReady { get; private set; }

    internal AdUnits? Interstitials { get; private set; }
    internal AdUnits? Rewardeds { get; private set; }

    public event Action? OnTamberAdsSdkInitializedEvent, OnTamberAdsInterstitialShownEvent, OnTamberAdsInterstitialAdShowFailedEvent,
        OnTamberAdsRewardedShownEvent;

    /// <summary>Called with the result of each rewarded ad.</summary>
    public Action<TMBRewardedAdResult>? rewardedAdResultCallback { get; set; }

    /// <summary>Raised when the revenue of an impression is known, with that revenue in US dollars.</summary>
    public event Action<double>? ImpressionPaid;

    /// <summary>Whether <see cref="AutoShow"/> decides about the banner and interstitials, instead of the game's own rules.</summary>
    public bool IsAutomatic { get; private set; }

    /// <summary>
    /// Decides about the banner and interstitials if <see cref="IsAutomatic"/> is set. Null until the first ads have been requested. If
    /// <see cref="AutoShow.IsAdFreeDay"/> is true at that moment, this stays null for the whole run.
    /// </summary>
    internal AutoShow? Auto { get; private set; }

    static RemoteConfig Remote => RemoteConfig.GetInstance();

    /// <summary>
    /// Finds out whether the publisher's rules or the game's own decide about ads. The ad service itself is started later, in
    /// <see cref="OnStart"/>.
    /// </summary>
    public void init()
    {
        IsAutomatic = Remote.GetBool("quarvel_ads_enabled", false);
        if (IsAutomatic)
            HadrixLog.Log(nameof(TMBAdvertisementManager), "Auto show is enabled, don't manual init.");
        else
            StartAdManager();
    }

    /// <summary>Reads from the settings which ad units there are, and how long to wait after failed requests.</summary>
    void StartAdManager()
    {
        (ids, config) = (AdIds.Get(), AdConfig.Get());
        var isTest = config is { bidfloor_enabled: true, bidfloor_test_flow_enabled: true } && HasTestUnits();
        Interstitials = MakeUnits(config.bidfloor_int_enabled, isTest ? ids.testInterstitials : ids.interstitials, ids.interstitial,
            TMBAdFormat.Interstitial);
        Rewardeds = MakeUnits(config.bidfloor_rw_enabled, isTest ? ids.testRewardeds : ids.rewardeds, ids.rewarded, TMBAdFormat.RewardedAd);
    }

    public bool isInterstitialReady() => Interstitials?.Best != null;

    public void showInterstitial(InterstitialAdSource source)
    {
        var unit = Interstitials!.Best ?? Interstitials.All[^1];
        interstitial = new("interstitial", source.ToString());
        interstitial.Report("show_called");
        Interstitials.Show(unit, interstitial.Id);
    }

    public bool isRewardedVideoAvailable() => IsReady && Rewardeds?.Best != null;

    public void showRewardedVideo(RewardedAdCategory category, RewardedAdSource source, string placement, AdPrize? prize = null)
    {
        if (!isRewardedVideoAvailable())
            return;
        rewarded = new("rewarded", source.ToString(), category.ToString(), placement);
        rewarded.Report("tapped");
        isRewarded = false;
        Rewardeds!.Show(Rewardeds.Best!, rewarded.Id, prize);
    }

    /// <summary>Cancels interstitials and rewarded ads that haven't appeared yet, and ends one that is on the screen.</summary>
    public void CancelPending()
    {
        HideAll(Interstitials);
        HideAll(Rewardeds);

        void HideAll(AdUnits? units)
        {
            foreach (var unit in units?.All ?? [])
                Service.Hide(unit);
        }
    }

    protected override void OnCreate()
    {
        if (TryBecomeSingleton())
            Service.News += news => World.Post(() => HandleNews(news));
    }

    protected override void OnStart()
    {
        EventSink.Current.StartAnalyticsService();
        HadrixLog.LogCustomKey("user_tag", Remote.UserTag);
        if (IsAutomatic)
            StartAdManager();
        if (Interstitials == null)
            return;
        if (HadrixCore.Instance is { openResponse.internal_config.ads_disabled: true })
        {
            HadrixLog.Log(Tag, "Ads are disabled via config");
            return;
        }
        ConfigureService();
        Service.Start(() => World.Post(() => StartRoutine(Begin())));
    }

    protected override void OnFrame()
    {
        EndLost(Interstitials);
        EndLost(Rewardeds);
    }

    /// <summary>
    /// Ends an ad that the service seems to have forgotten. Otherwise, the game could wait for ever until the ad is over.
    /// </summary>
    void EndLost(AdUnits? units)
    {
        if (units?.OnScreen is not { } ad)
            return;
        ad.AddFrame(World);
        if (!ad.IsOver)
            return;
        Service.Hide(ad.Unit);
        var end = ad.IsShown ? AdEvent.Hidden : AdEvent.ShowFailed;
        HandleNews(new(end, ad.Unit) { Ad = ad.Id, Error = "Nothing was heard of it." });
    }

    IEnumerator<Wait> Begin()
    {
        IsReady = true;
        readyAt = World.Clock.RealTime;
        OnTamberAdsSdkInitializedEvent?.Invoke();
        Hadrix.Event("OnSdkInitializedEvent", -1, null);
        if (wantsBanner)
            showBanner();
        yield return Wait.RealSeconds(RequestSpacing);
        Rewardeds!.Request();
        yield return Wait.RealSeconds(RequestSpacing);
        Interstitials!.Request();
        if (IsAutomatic && !AutoShow.IsAdFreeDay)
            Auto = Owner.Add<AutoShow>(auto => auto.Ads = this);
    }

    void HandleNews(AdNews news)
    {
        var units = FindUnits(news.Unit);
        if (units?.IsPast(news) == true)
        {
            HadrixLog.Log(Tag, $"Too late: {news.What} of {news.Unit}");
            return;
        }
        var format = FormatOf(units);
        units?.HandleNews(news);
        Report(news, format);
        if (news.What == AdEvent.RevenuePaid)
            LogRevenue(news, format);
        else if (units == null)
            HandleBanner(news.What);
        else if (units == Interstitials)
            HandleInterstitial(news.What);
        else
            HandleRewarded(news.What);
    }

    /// <summary>The ad units to which this one belongs. Null for the banner's unit.</summary>
    AdUnits? FindUnits(string unit)
    {
        if (Interstitials!.Has(unit))
            return Interstitials;
        return Rewardeds!.Has(unit) ? Rewardeds : null;
    }

    string FormatOf(AdUnits? units)
    {
        if (units == null)
            return TMBAdFormat.Banner;
        return units == Interstitials ? TMBAdFormat.Interstitial : TMBAdFormat.RewardedAd;
    }

    void HandleInterstitial(AdEvent what)
    {
        if (what == AdEvent.Shown)
        {
            Auto?.NoteShown();
            OnTamberAdsInterstitialShownEvent?.Invoke();
        }
        else if (what == AdEvent.ShowFailed)
        {
            interstitial?.Report("show_failed");
            OnTamberAdsInterstitialAdShowFailedEvent?.Invoke();
        }
        else if (what == AdEvent.Hidden)
        {
            interstitial?.Report("closed");
            TamberEventUtils.GetInstance().SendInterstitialEvents();
        }
    }

    void HandleRewarded(AdEvent what)
    {
        switch (what)
        {
            case AdEvent.Shown:
                OnTamberAdsRewardedShownEvent?.Invoke();
                break;
            case AdEvent.Rewarded:
                isRewarded = true;
                rewarded?.Result = TMBRewardedAdResult.Finished;
                break;
            case AdEvent.Hidden:
                if (isRewarded)
                    TamberEventUtils.GetInstance().SendRewardedEvents();
                else if (rewarded != null)
                {
                    rewarded.Result = TMBRewardedAdResult.Skipped;
                    rewarded.Report("skipped");
                }
                rewardedAdResultCallback?.Invoke(isRewarded ? TMBRewardedAdResult.Finished : TMBRewardedAdResult.Skipped);
                break;
            case AdEvent.ShowFailed:
                rewarded?.Report("show_failed");
                rewardedAdResultCallback?.Invoke(TMBRewardedAdResult.Failed);
                break;
        }
    }

    /// <summary>
    /// Makes the ad units for one kind of ad: several units with minimum prices, or a single one without a minimum price.
    /// </summary>
    AdUnits MakeUnits(bool haveFloor, List<string> floors, string plain, string format)
    {
        var usesFloors = config.bidfloor_enabled && haveFloor && floors.Count > 0;
        var units = new AdUnits(this, Service, usesFloors ? floors : [plain], config.Pauses);
        units.Requested += (unit, cycle) => ReportRequest(format, unit, cycle);
        return units;
    }

    /// <summary>Whether all test units have ids. If a single id is missing, the game uses no test units.</summary>
    bool HasTestUnits()
    {
        var missing = Missing("TestInterstitial", ids.testInterstitials).Concat(Missing("TestRewarded", ids.testRewardeds)).ToList();
        if (missing.Count == 0)
        {
            Hadrix.Event("bidfloor_test_flow_enabled", -1, null);
            return true;
        }
        var list = string.Join(",", missing);
        HadrixLog.Log("BIDFLOOR", $"Bid floor test flow disabled due to missing IDs: {list}");
        Hadrix.Event("bidfloor_test_flow_disabled", -1, Params.New().Set("missing_ids", list));
        return false;

        static IEnumerable<string> Missing(string kind, List<string> units) => ((string[])["High", "Mid", "Normal"])
            .Where((_, place) => string.IsNullOrEmpty(units.ElementAtOrDefault(place))).Select(price => $"{kind}{price}AdUnitAndroid");
    }
}
