using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// Shows the banner and ads between levels by itself, where the publisher wants that in place of the game's own rules: after levels or by
/// the clock, and only to players who have played for long enough.
/// </summary>
sealed class AutoShow : Component
{
    const string Tag = "AUTO-SHOW";

    double unlocksAt, askedAt, shownAt;
    int shownIn;

    public TMBAdvertisementManager Ads { get; set; } = null!;

    /// <summary>The player has played for long enough to see a banner.</summary>
    public bool ShowsBanner { get; private set; }

    /// <summary>The first days are free of ads. Whoever seems to come from the future has had them.</summary>
    public static bool IsAdFreeDay => HadrixCore.Instance is { } core && Utils.Timestamp() - core.firstInstallTime is >= 0 and var here
        && here / 86_400_000 < Remote.GetInt("ad_free_days", 7);

    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static int Interval => Remote.GetInt("quarvel_ads_interstitial_display_interval", 30);
    static int Level => MetaDataUtils.CurrentLevel;

    /// <summary>The level is past the first ones, and so many have gone by since the last ad. -1 switches either rule off.</summary>
    static bool Fits(int level, int last) =>
        Remote.GetInt("quarvel_ads_interstitial_first_level_to_display", 1) is var first && (first == -1 || level > first)
        && Remote.GetInt("quarvel_ads_interstitial_level_frequency", 2) is var every && (every == -1 || level - last >= every);

    bool IsLocked => World.Clock.RealTime < unlocksAt;
    bool IsLevelReady => !IsLocked && Fits(Level, shownIn);
    bool IsTimerReady => !IsLocked && (shownAt == 0 || World.Clock.RealTime - shownAt > Interval - 1);

    /// <summary>An ad between levels has been seen. The game hears of it late, so its time counts from when it was asked for.</summary>
    public void NoteShown() => (shownAt, shownIn) = (askedAt, Level);

    protected override void OnStart()
    {
        if (Remote.GetBool("quarvel_banner_enabled", false))
            Start(WaitForBanner(SecondsUntil("quarvel_ads_first_banner_delay")));
        if (!Remote.GetBool("quarvel_interstitial_enabled", true))
            return;
        HadrixLog.Log(Tag, "Initializing Auto-Show Interstitials");
        unlocksAt = World.Clock.RealTime + SecondsUntil("quarvel_ads_first_interstitial_delay");
        if (Remote.Get("quarvel_ads_display_logic", "level_based") == "incremental")
            Start(ShowNowAndThen());
        else
            Hadrix.OnLevelCompleted += ShowAfterLevel;
    }

    protected override void OnDestroy() => Hadrix.OnLevelCompleted -= ShowAfterLevel;

    /// <summary>Seconds until the player has played for as long as a setting wants, in all sessions together.</summary>
    static double SecondsUntil(string delay) =>
        Math.Max(0, Remote.GetInt(delay, 1200) - (HadrixCore.Instance?.timeSpend ?? 0) / 1000);

    IEnumerator<Wait> WaitForBanner(double seconds)
    {
        yield return Wait.RealSeconds(seconds);
        ShowsBanner = true;
    }

    IEnumerator<Wait> ShowNowAndThen()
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
        var (isLevelReady, isTimerReady) = (IsLevelReady, IsTimerReady);
        var facts = Params.New().Set("time_since_last_time_ad_displayed", World.Clock.RealTime - shownAt)
            .Set("last_displayed_ad_time", shownAt).Set("added_time_value", 0)
            .Set("is_interstitial_ready", Ads.isInterstitialReady() ? 1 : 0);
        if (isLevelReady && isTimerReady)
            Show(InterstitialAdSource.LevelComplete);
        else
            facts.Set("is_level_ready", $"{isLevelReady}").Set("is_timer_ready", $"{isTimerReady}");
        Hadrix.Event(isLevelReady && isTimerReady ? "InterstitialEvent_ShowCalled" : "InterstitialEvent_NotShowCalled", Level, facts);
    }

    /// <summary>Whoever has bought an end of ads sees none here either.</summary>
    void Show(InterstitialAdSource source)
    {
        if (NoAds.IsOwned || !Ads.AskForInterstitial())
            return;
        askedAt = World.Clock.RealTime;
        Ads.showInterstitial(source);
    }
}
