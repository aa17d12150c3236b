using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// Decides by the publisher's rules when the banner and interstitials are shown. These rules replace the game's own if
/// <see cref="TMBAdvertisementManager.IsAutomatic"/> is set. Interstitials come either after levels or at regular intervals. New players
/// see neither interstitials nor the banner until they have played for long enough.
/// </summary>
sealed class AutoShow : Component
{
    const string Tag = "AUTO-SHOW";

    double unlocksAt, askedAt, shownAt;
    int shownLevel;

    public TMBAdvertisementManager Ads { get; set; } = null!;

    /// <summary>Whether the banner is switched on, and the player has played for long enough to see it.</summary>
    public bool ShowsBanner { get; private set; }

    /// <summary>
    /// Whether today is one of the first days after the installation, on which there is neither a banner nor an interstitial. If the
    /// installation seems to be in the future, the clock was ahead then, and today doesn't count as one of these days.
    /// </summary>
    public static bool IsAdFreeDay
    {
        get
        {
            if (HadrixCore.Instance is not { } core)
                return false;
            var milliseconds = Utils.Timestamp() - core.firstInstallTime;
            return milliseconds >= 0 && milliseconds / TimeSpan.MillisecondsPerDay < Remote.GetInt("ad_free_days", 7);
        }
    }

    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static int Interval => Remote.GetInt("quarvel_ads_interstitial_display_interval", 30);
    static int Level => MetaDataUtils.CurrentLevel;

    /// <summary>
    /// Whether an interstitial may come at this level: the player has passed the first levels, which have no interstitials, and enough
    /// levels have passed since the last one. If the setting for one of these rules is -1, that rule is switched off.
    /// </summary>
    static bool IsLevelAllowed(int level, int last)
    {
        var first = Remote.GetInt("quarvel_ads_interstitial_first_level_to_display", 1);
        if (first != -1 && level <= first)
            return false;
        var every = Remote.GetInt("quarvel_ads_interstitial_level_frequency", 2);
        return every == -1 || level - last >= every;
    }

    bool IsLocked => World.Clock.RealTime < unlocksAt;
    bool IsLevelReady => !IsLocked && IsLevelAllowed(Level, shownLevel);
    bool IsTimerReady => !IsLocked && (shownAt == 0 || World.Clock.RealTime - shownAt > Interval - 1);

    /// <summary>
    /// Notes that an interstitial has appeared. The wait for the next one counts from the moment when the game told the ad service to show
    /// this one, because the service's report can come much later.
    /// </summary>
    public void NoteShown() => (shownAt, shownLevel) = (askedAt, Level);

    protected override void OnStart()
    {
        if (Remote.GetBool("quarvel_banner_enabled", false))
            StartRoutine(WaitForBanner(SecondsUntil("quarvel_ads_first_banner_delay")));
        if (!Remote.GetBool("quarvel_interstitial_enabled", true))
            return;
        HadrixLog.Log(Tag, "Initializing Auto-Show Interstitials");
        unlocksAt = World.Clock.RealTime + SecondsUntil("quarvel_ads_first_interstitial_delay");
        if (Remote.Get("quarvel_ads_display_logic", "level_based") == "incremental")
            StartRoutine(ShowAtIntervals());
        else
            Hadrix.OnLevelCompleted += ShowAfterLevel;
    }

    protected override void OnDestroy() => Hadrix.OnLevelCompleted -= ShowAfterLevel;

    /// <summary>
    /// Seconds that the player still has to play until the total play time reaches a setting. All sessions count together.
    /// </summary>
    static double SecondsUntil(string delay) =>
        Math.Max(0, Remote.GetInt(delay, 1200) - (HadrixCore.Instance?.timeSpend ?? 0) / 1000);

    IEnumerator<Wait> WaitForBanner(double seconds)
    {
        yield return Wait.RealSeconds(seconds);
        ShowsBanner = true;
    }

    IEnumerator<Wait> ShowAtIntervals()
    {
        yield return Wait.RealSeconds(Remote.GetInt("quarvel_ads_interstitial_first_int_display_after_start", 90));
        while (true)
        {
            if (IsTimerReady)
                Show(InterstitialAdSource.Other);
            else
                HadrixLog.Log(Tag, "LOCKED on ShowInterstitial");
            yield return Wait.RealSeconds(Math.Max(1, Interval));
        }
    }

    void ShowAfterLevel()
    {
        var isLevelReady = IsLevelReady;
        var isTimerReady = IsTimerReady;
        var isReady = isLevelReady && isTimerReady;
        var facts = Params.New().Set("time_since_last_time_ad_displayed", World.Clock.RealTime - shownAt)
            .Set("last_displayed_ad_time", shownAt).Set("added_time_value", 0)
            .Set("is_interstitial_ready", Ads.isInterstitialReady() ? 1 : 0);
        if (isReady)
            Show(InterstitialAdSource.LevelComplete);
        else
            facts.Set("is_level_ready", $"{isLevelReady}").Set("is_timer_ready", $"{isTimerReady}");
        Hadrix.Event(isReady ? "InterstitialEvent_ShowCalled" : "InterstitialEvent_NotShowCalled", Level, facts);
    }

    /// <summary>Shows an interstitial if one is loaded, but not to players who have bought "No ads".</summary>
    void Show(InterstitialAdSource source)
    {
        if (NoAds.IsOwned || !Ads.AskForInterstitial())
            return;
        askedAt = World.Clock.RealTime;
        Ads.showInterstitial(source);
    }
}
