using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>The banner takes a tenth of the window from all scenes alike, as long as the player is to see it.</summary>
partial class AdManager
{
    const float BannerOran = 10;

    SceneObject? bannerCanvas;

    /// <summary>What has switched it on or off is looked at in every frame, so that it follows at once.</summary>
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
