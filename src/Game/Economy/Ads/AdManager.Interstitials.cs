using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>Ads between two scenes: rare, not for beginners, and never for those who have bought an end of them.</summary>
partial class AdManager
{
    /// <summary>The key by which testers switch everything on.</summary>
    public const string FullKey = "FullAdvertising";

    Action? interAdShown;
    Routine? adWait;

    /// <summary>Seconds until the next one may come.</summary>
    float adCounter1;

    /// <summary>Ads between two scenes are switched on.</summary>
    public bool AreInterstitialsOn => IsFull || Remote.GetBool("interstitials_active", false);

    /// <summary>A banner is shown to whoever sees ads.</summary>
    public bool vesko_banner_active => IsFull || Remote.GetBool("vesko_banner_active", false);

    /// <summary>The player sees neither banner nor ads between scenes. Ads that pay are there all the same.</summary>
    public bool hasNoAds => NoAds.IsOwned || !Ads.IsAutomatic && !vesko_banner_active && !AreInterstitialsOn;

    bool IsFull => Stored.GetFlag(FullKey);

    static float Interval => Remote.GetFloat("Inter_Frequency", 60);
    static int FirstLevel => Remote.GetInt("Inter_First_Level", 6);

    /// <summary>What holds the next one back, or nothing.</summary>
    public string? HeldBackBy => WhyNot(Ads.isInterstitialReady);

    /// <param name="isLoaded">Asked only when no rule is against it.</param>
    string? WhyNot(Func<bool> isLoaded) =>
        Ads.IsAutomatic ? "The publisher's clock decides"
        : !AreInterstitialsOn ? "They are switched off"
        : hasNoAds ? "The player has no ads"
        : adCounter1 > 0 ? $"{Math.Ceiling(adCounter1)} s to wait"
        : LevelManager.CurrentLevel <= FirstLevel ? $"Only after level {FirstLevel}"
        : !canShowInter ? "The first day is free"
        : !isLoaded() ? "No ad is loaded" : null;

    /// <summary>Shows an ad between two scenes, if one is due, and then goes on.</summary>
    /// <param name="afterInterCall">Runs exactly once in every case.</param>
    public void CallInterstital(InterstitialAdSource source, Action? afterInterCall = null)
    {
        if (interAdShown != null || WhyNot(Ads.AskForInterstitial) is { } reason && Note(reason))
        {
            afterInterCall?.Invoke();
            return;
        }
        interAdShown = afterInterCall ?? (() => { });
        adWait = Start(WaitForAd());
        NoAdsPage.NoteAd();
        Ads.showInterstitial(source);

        static bool Note(string reason)
        {
            Log.Info($"Inter not ready: {reason}");
            return true;
        }
    }

    /// <summary>From now on, the next one has to wait for its full time.</summary>
    public void ResetCounter() => adCounter1 = Interval;

    /// <summary>The next one needs no longer wait.</summary>
    public void EndWait() => adCounter1 = 0;

    void CountDown() => adCounter1 = Math.Max(0, adCounter1 - World.Clock.Delta);

    void InterstitialShown()
    {
        ResetCounter();
        Hadrix.Event("int_ad_impression", LevelManager.CurrentLevel, Params.New().Set("Buffer_Level", EventState.BufferMode), EventState.LevelId);
        GoOn();
    }

    void GoOn()
    {
        adWait?.Stop();
        var action = interAdShown;
        interAdShown = null;
        action?.Invoke();
    }

    IEnumerator<Wait> WaitForAd()
    {
        using (new AdWait())
            yield return Wait.RealSeconds(Patience);
        Ads.Withdraw();
        GoOn();
    }
}
