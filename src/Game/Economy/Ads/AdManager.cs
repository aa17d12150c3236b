using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// Decides when there is an ad, and gives exactly one answer to everybody who waits for one, whatever the service does.
/// </summary>
public sealed partial class AdManager : Component
{
    /// <summary>Seconds in which an ad has to come. Later nobody wants it any more.</summary>
    const double Patience = 5;

    Action<bool>? returnAction;
    Routine? filmWait;
    (string Name, int Level) asked;
    bool isShown;

    public static AdManager? instance => World.Current.Instance<AdManager>();

    static TMBAdvertisementManager Ads => TMBAdvertisementManager.Instance!;
    static RemoteConfig Remote => RemoteConfig.GetInstance();
    Preferences Stored => World.Preferences;

    /// <summary>Whether an ad that pays can be watched now. Its button is hidden otherwise.</summary>
    public bool RwReady() => returnAction == null && Ads.isRewardedVideoAvailable();

    /// <summary>Shows an ad that pays.</summary>
    /// <param name="adFunction">Told exactly once whether it was watched to its end.</param>
    /// <param name="paramName">The place at which it was asked for, as analytics know it.</param>
    /// <param name="pays">What the player gets for it, to be seen meanwhile.</param>
    public void Event(Action<bool> adFunction, string paramName, int lvl, RewardedAdCategory category = RewardedAdCategory.Other,
        RewardedAdSource source = RewardedAdSource.Other, AdPrize? pays = null)
    {
        if (!RwReady())
        {
            Hadrix.Event("ad_is_not_ready", lvl, Params.New().Set("ad_type", "rewarded").Set("source", paramName), EventState.LevelId);
            AdWait.Tell("No video right now");
            adFunction(false);
            return;
        }
        (returnAction, asked, isShown) = (adFunction, (paramName, lvl), false);
        ResetCounter();
        Report("rw_tapped_", withLevel: true);
        Ads.showRewardedVideo(category, source, paramName, pays);
        filmWait = Start(WaitForFilm());
    }

    protected override void OnCreate()
    {
        if (!StayAlone())
            return;
        Ads.init();
        Start(CountFirstPlay());
        ResetCounter();
        Ads.OnTamberAdsRewardedShownEvent += () => isShown = true;
        Ads.OnTamberAdsInterstitialShownEvent += InterstitialShown;
        Ads.OnTamberAdsInterstitialAdShowFailedEvent += GoOn;
        Ads.rewardedAdResultCallback += Answer;
        Ads.ImpressionPaid += CountRevenue;
    }

    protected override void OnFrame()
    {
        CountDown();
        FollowBanner();
    }

    /// <summary>The level stands still until the film has come and gone. Of one that came there is always an end to hear.</summary>
    IEnumerator<Wait> WaitForFilm()
    {
        Manager.instance?.Pause(PauseReason.Film);
        using var cover = new AdWait();
        yield return Wait.Until(Within(Patience, () => isShown));
        if (!isShown)
        {
            Ads.Withdraw();
            Answer(TMBRewardedAdResult.Failed);
        }
        cover.GiveWay();
        yield return Wait.Until(() => returnAction == null);
    }

    void Answer(TMBRewardedAdResult result)
    {
        if (returnAction is not { } action)
            return;
        returnAction = null;
        filmWait?.Stop();
        Manager.instance?.Resume(PauseReason.Film);
        Report(result switch
        {
            TMBRewardedAdResult.Finished => "rw_successful_",
            TMBRewardedAdResult.Skipped => "rw_skipped_",
            _ => "rw_failed_"
        }, withLevel: result == TMBRewardedAdResult.Finished);
        action(result == TMBRewardedAdResult.Finished);
    }

    /// <summary>Holds when something does, or when so many seconds are over.</summary>
    Func<bool> Within(double seconds, Func<bool> holds)
    {
        var end = World.Clock.RealTime + seconds;
        return () => holds() || World.Clock.RealTime >= end;
    }

    void Report(string what, bool withLevel)
    {
        var (name, level) = asked;
        Hadrix.Event(what + name, level, Params.New().Set("Buffer_Level", EventState.BufferMode), EventState.LevelId);
        if (withLevel)
            VeskoEvent.AnalyticsServiceEvent(what + name, ("Level", level));
        else
            VeskoEvent.AnalyticsServiceEvent(what + name);
    }
}
