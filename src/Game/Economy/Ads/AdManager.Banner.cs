using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

// The banner. While it is there, scenes leave the lowest tenth of the window free.
partial class AdManager
{
    const float BannerOran = 10;

    SceneObject? bannerCanvas;

    /// <summary>
    /// Shows or removes the banner. Its conditions are checked in every frame, so that a change takes effect immediately.
    /// </summary>
    void FollowBanner()
    {
        var isWanted = !hasNoAds && (Ads.IsAutomatic ? Ads.Auto is { ShowsBanner: true } : vesko_banner_active);
        if (isWanted == (bannerCanvas != null))
            return;
        World.View.FreeBelow = isWanted ? 1 / BannerOran : 0;
        if (isWanted)
        {
            bannerCanvas = AdBanner.BuildGround();
            Ads.showBanner();
            Hadrix.Event("banner_load_called", EventState.StoredLevel, Params.New().Set("Buffer_Level", EventState.BufferMode),
                EventState.LevelId);
            return;
        }
        bannerCanvas!.Destroy();
        bannerCanvas = null;
        Ads.destroyBanner();
    }
}
