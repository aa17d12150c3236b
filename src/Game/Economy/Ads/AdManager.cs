using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>Shows ads when the game's rules allow them, and gives each caller exactly one answer, whatever the ad service does.</summary>
public sealed partial class AdManager : Component
{
    /// <summary>Seconds that the player waits for an ad to appear. After that, the ad is cancelled and the game goes on.</summary>
    const double AdTimeout = 5;

    Action<bool>? returnAction;
    Routine? adTimeout;
    (string Name, int Level) request;
    bool isShown;

    public static AdManager? instance => World.Current.Instance<AdManager>();

    static TMBAdvertisementManager Ads => TMBAdvertisementManager.Instance!;
    static RemoteConfig Remote => RemoteConfig.GetInstance();
    Preferences Stored => World.Preferences;

    /// <summary>Whether the player can watch a rewarded ad now.</summary>
    public bool RwReady() => returnAction == null && Ads.isRewardedVideoAvailable();

    /// <summary>Shows a rewarded ad, or tells the player that there is none.</summary>
    /// <param name="adFunction">Called exactly once: with true if the player has earned the reward, and otherwise with false.</param>
    /// <param name="paramName">The name that analytics use for the place where the player chose the ad.</param>
    /// <param name="prize">The reward, which the ad can show.</param>
    public void Event(Action<bool> adFunction, string paramName, int lvl, RewardedAdCategory category = RewardedAdCategory.Other,
        RewardedAdSource source = RewardedAdSource.Other, AdPrize? prize = null)
    {
        if (!RwReady())
        {
            Hadrix.Event("ad_is_not_ready", lvl, Params.New().Set("ad_type", "rewarded").Set("source", paramName), EventState.LevelId);
            AdWait.ShowMessage("No video right now");
            adFunction(false);
            return;
        }
        returnAction = adFunction;
        request = (paramName, lvl);
        isShown = false;
        ResetCounter();
        Report("rw_tapped_", withLevel: true);
        Ads.showRewardedVideo(category, source, paramName, prize);
        adTimeout = StartRoutine(WaitForFilm());
    }

    protected override void OnCreate()
    {
        if (!TryBecomeSingleton())
            return;
        Ads.init();
        StartRoutine(CountPlayTime());
        ResetCounter();
        Ads.OnTamberAdsRewardedShownEvent += () => isShown = true;
        Ads.OnTamberAdsInterstitialShownEvent += OnInterstitialShown;
        Ads.OnTamberAdsInterstitialAdShowFailedEvent += ContinueAfterAd;
        Ads.rewardedAdResultCallback += Answer;
        Ads.ImpressionPaid += CountRevenue;
    }

    protected override void OnFrame()
    {
        CountDown();
        FollowBanner();
    }

    /// <summary>
    /// Pauses the level until the rewarded ad is over. The time limit here is only for the ad to appear. Once it has appeared,
    /// <see cref="TMBAdvertisementManager"/> ends it, even if the ad service never reports that it's over.
    /// </summary>
    IEnumerator<Wait> WaitForFilm()
    {
        Manager.instance?.Pause(PauseReason.Film);
        using var cover = new AdWait();
        yield return Wait.Until(WithTimeout(AdTimeout, () => isShown));
        if (!isShown)
        {
            Ads.CancelPending();
            Answer(TMBRewardedAdResult.Failed);
        }
        cover.HideMessage();
        yield return Wait.Until(() => returnAction == null);
    }

    void Answer(TMBRewardedAdResult result)
    {
        if (returnAction is not { } action)
            return;
        returnAction = null;
        adTimeout?.Stop();
        Manager.instance?.Resume(PauseReason.Film);
        var name = result switch
        {
            TMBRewardedAdResult.Finished => "rw_successful_",
            TMBRewardedAdResult.Skipped => "rw_skipped_",
            _ => "rw_failed_"
        };
        var isEarned = result == TMBRewardedAdResult.Finished;
        Report(name, withLevel: isEarned);
        action(isEarned);
    }

    /// <summary>
    /// Returns a condition that is true as soon as <paramref name="condition"/> is true or the given seconds have passed.
    /// </summary>
    Func<bool> WithTimeout(double seconds, Func<bool> condition)
    {
        var end = World.Clock.RealTime + seconds;
        return () => condition() || World.Clock.RealTime >= end;
    }

    void Report(string what, bool withLevel)
    {
        var (name, level) = request;
        Hadrix.Event(what + name, level, Params.New().Set("Buffer_Level", EventState.BufferMode), EventState.LevelId);
        if (withLevel)
            VeskoEvent.AnalyticsServiceEvent(what + name, ("Level", level));
        else
            VeskoEvent.AnalyticsServiceEvent(what + name);
    }
}
