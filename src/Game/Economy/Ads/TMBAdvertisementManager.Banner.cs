using CoachHop.Engine;

namespace CoachHop.Game.Economy;

// Loads the banner ad, and shows it for as long as the game wants one.
partial class TMBAdvertisementManager
{
    /// <summary>Seconds after which an unanswered request for a banner is repeated.</summary>
    const double BannerTimeout = 60;

    bool wantsBanner;
    int bannerFailures, bannerCycle;
    Routine? bannerFetch;

    /// <summary>Loads the banner, and shows it as soon as it's there.</summary>
    public void showBanner()
    {
        wantsBanner = true;
        if (IsReady)
            FetchBanner(readyAt + 2 * RequestSpacing - World.Clock.RealTime);
    }

    /// <summary>Removes the banner. The next one has to be loaded again.</summary>
    public void destroyBanner()
    {
        wantsBanner = false;
        bannerFetch?.Stop();
        Service.DestroyBanner(ids.banner);
    }

    void HandleBanner(AdEvent what)
    {
        if (what == AdEvent.Loaded)
        {
            bannerFailures = 0;
            bannerFetch?.Stop();
            if (wantsBanner)
                Service.Show(ids.banner);
        }
        else if (what == AdEvent.LoadFailed)
        {
            var pauses = config.Pauses;
            var pause = pauses[bannerFailures % pauses.Count];
            bannerFailures++;
            FetchBanner(pause);
        }
    }

    void FetchBanner(double after)
    {
        bannerFetch?.Stop();
        if (wantsBanner)
            bannerFetch = StartRoutine(LoadBanner(after));
    }

    IEnumerator<Wait> LoadBanner(double after)
    {
        yield return Wait.RealSeconds(after);
        while (true)
        {
            bannerCycle++;
            ReportRequest(TMBAdFormat.Banner, ids.banner, bannerCycle);
            Service.Load(ids.banner);
            yield return Wait.RealSeconds(BannerTimeout);
        }
    }
}
