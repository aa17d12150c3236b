using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

// Shows and removes the banner ad. While there is one, scenes leave the lowest tenth of the window free for it.
partial class AdManager
{
    /// <summary>The window's height, divided by the height that scenes leave free for the banner.</summary>
    const float BannerOran = 10;

    SceneObject? bannerCanvas;

    /// <summary>Whether players who see ads get the banner now, by the publisher's rules or the game's own.</summary>
    bool IsBannerOn => Ads.IsAutomatic ? Ads.Auto is { ShowsBanner: true } : vesko_banner_active;

    /// <summary>
    /// Shows the banner ad if the rules allow it, and otherwise removes it. The rules are checked in every frame, so that a change takes
    /// effect immediately.
    /// </summary>
    void FollowBanner()
    {
        var isWanted = !hasNoAds && IsBannerOn;
        var isThere = bannerCanvas != null;
        if (isWanted == isThere)
            return;
        World.View.FreeBottomShare = isWanted ? 1 / BannerOran : 0;
        if (isWanted)
        {
            bannerCanvas = AdBanner.BuildBackground();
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
