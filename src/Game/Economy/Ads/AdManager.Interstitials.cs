using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

// The game's own rules for interstitials. They apply unless the publisher's rules in AutoShow do. A minimum time has to pass after each
// interstitial or rewarded ad. Neither beginners nor players who have bought "No ads" see interstitials.
partial class AdManager
{
    /// <summary>The stored key with which testers switch on the banner and interstitials.</summary>
    public const string ForceAdsKey = "FullAdvertising";

    Action? interAdShown;
    Routine? interstitialWait;

    /// <summary>Seconds until the next interstitial may come.</summary>
    float adCounter1;

    public bool AreInterstitialsOn => AreAdsForced || Remote.GetBool("interstitials_active", false);

    /// <summary>Whether the banner is switched on for players who see ads.</summary>
    public bool vesko_banner_active => AreAdsForced || Remote.GetBool("vesko_banner_active", false);

    /// <summary>
    /// Whether this player gets neither the banner nor interstitials: either after buying "No ads", or because the game's own rules apply
    /// and both are switched off. Rewarded ads aren't affected.
    /// </summary>
    public bool hasNoAds => NoAds.IsOwned || (!Ads.IsAutomatic && !vesko_banner_active && !AreInterstitialsOn);

    bool AreAdsForced => Stored.GetFlag(ForceAdsKey);

    static float Interval => Remote.GetFloat("Inter_Frequency", 60);
    static int LastAdFreeLevel => Remote.GetInt("Inter_First_Level", 6);

    /// <summary>A text for testers that says why no interstitial can be shown now. Null if one can be shown.</summary>
    public string? InterstitialBlockReason => FindBlockReason(Ads.isInterstitialReady);

    /// <param name="isLoaded">Returns whether an ad is loaded. Called only if no other rule forbids an interstitial.</param>
    string? FindBlockReason(Func<bool> isLoaded)
    {
        if (Ads.IsAutomatic)
            return "The publisher's clock decides";
        if (!AreInterstitialsOn)
            return "They are switched off";
        if (hasNoAds)
            return "The player has no ads";
        if (adCounter1 > 0)
            return $"{Math.Ceiling(adCounter1)} s to wait";
        if (LevelManager.CurrentLevel <= LastAdFreeLevel)
            return $"Only after level {LastAdFreeLevel}";
        if (!canShowInter)
            return "The first day is free";
        return isLoaded() ? null : "No ad is loaded";
    }

    /// <summary>Shows an interstitial if one is loaded and the rules allow it now.</summary>
    /// <param name="afterInterCall">Called exactly once, whether there is an ad or not.</param>
    public void CallInterstital(InterstitialAdSource source, Action? afterInterCall = null)
    {
        var isWaiting = interAdShown != null;
        if (isWaiting)
        {
            afterInterCall?.Invoke();
            return;
        }
        if (FindBlockReason(Ads.AskForInterstitial) is { } reason)
        {
            Log.Info($"Inter not ready: {reason}");
            afterInterCall?.Invoke();
            return;
        }
        interAdShown = afterInterCall ?? (() => { });
        interstitialWait = StartRoutine(WaitForInterstitial());
        NoAdsPage.NoteAd();
        Ads.showInterstitial(source);
    }

    /// <summary>Restarts the minimum time that has to pass before the next interstitial.</summary>
    public void ResetCounter() => adCounter1 = Interval;

    /// <summary>Ends the minimum time that has to pass before the next interstitial.</summary>
    public void EndInterstitialPause() => adCounter1 = 0;

    void CountDown() => adCounter1 = Math.Max(0, adCounter1 - World.Clock.Delta);

    void OnInterstitialShown()
    {
        ResetCounter();
        Hadrix.Event("int_ad_impression", LevelManager.CurrentLevel, Params.New().Set("Buffer_Level", EventState.BufferMode),
            EventState.LevelId);
        ContinueAfterAd();
    }

    void ContinueAfterAd()
    {
        interstitialWait?.Stop();
        var action = interAdShown;
        interAdShown = null;
        action?.Invoke();
    }

    IEnumerator<Wait> WaitForInterstitial()
    {
        using (new AdWait())
            yield return Wait.RealSeconds(AdTimeout);
        Ads.CancelPending();
        ContinueAfterAd();
    }
}
