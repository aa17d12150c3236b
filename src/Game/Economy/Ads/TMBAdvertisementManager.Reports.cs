using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json;

namespace CoachHop.Game.Economy;

// Reports to the publisher what becomes of each ad, if the settings ask for that.
partial class TMBAdvertisementManager
{
    /// <summary>The names of the reported events, by the kind of ad and what has happened to it.</summary>
    static readonly Dictionary<(string Format, AdEvent What), string> names = new()
    {
        [(TMBAdFormat.Interstitial, AdEvent.Loaded)] = "OnInterstitialLoadedEvent",
        [(TMBAdFormat.Interstitial, AdEvent.LoadFailed)] = "OnInterstitialFailedEvent",
        [(TMBAdFormat.Interstitial, AdEvent.Shown)] = "OnInterstitialShownEvent",
        [(TMBAdFormat.Interstitial, AdEvent.ShowFailed)] = "OnInterstitialFailedToShowEvent",
        [(TMBAdFormat.Interstitial, AdEvent.Hidden)] = "OnInterstitialDismissedEvent",
        [(TMBAdFormat.RewardedAd, AdEvent.Loaded)] = "OnRewardedVideoLoadedEvent",
        [(TMBAdFormat.RewardedAd, AdEvent.LoadFailed)] = "OnRewardedVideoFailedEvent",
        [(TMBAdFormat.RewardedAd, AdEvent.Shown)] = "OnRewardedVideoShownEvent",
        [(TMBAdFormat.RewardedAd, AdEvent.ShowFailed)] = "OnRewardedVideoFailedToPlayEvent",
        [(TMBAdFormat.RewardedAd, AdEvent.Rewarded)] = "OnRewardedVideoReceivedRewardEvent",
        [(TMBAdFormat.RewardedAd, AdEvent.Hidden)] = "OnRewardedVideoClosedEvent",
        [(TMBAdFormat.Banner, AdEvent.Loaded)] = "OnAdLoadedEvent",
        [(TMBAdFormat.Banner, AdEvent.LoadFailed)] = "OnAdFailedEvent"
    };

    /// <summary>
    /// Whether there is an interstitial to show now. Call this only when the game wants to show one, because the answer is reported.
    /// </summary>
    internal bool AskForInterstitial()
    {
        var unit = Interstitials?.Best;
        var cycle = Interstitials?.Cycle ?? 0;
        Report("OnInterstitialUserShowCall", new() { adUnitId = unit ?? "", cycleId = cycle, isReadyToShow = unit != null });
        return unit != null;
    }

    void Report(AdNews ad, string format)
    {
        if (names.TryGetValue((format, ad.What), out var name))
            Report(name, new()
            {
                revenue = ad.Revenue, networkName = ad.Network, adUnitId = ad.Unit, placement = ad.Placement, creativeId = ad.Creative,
                networkPlacement = ad.NetworkPlacement, adFormat = format, cycleId = CycleOf(format),
                isReadyToShow = ad.What == AdEvent.Loaded, errorMessage = ad.Error
            });
    }

    int CycleOf(string format) => format switch
    {
        TMBAdFormat.Interstitial => Interstitials!.Cycle, TMBAdFormat.RewardedAd => Rewardeds!.Cycle, _ => bannerCycle
    };

    void ReportRequest(string format, string unit, int cycle)
    {
        var name = format switch
        {
            TMBAdFormat.Interstitial => "OnInterstitialRequested",
            TMBAdFormat.RewardedAd => "OnRewardedRequested",
            _ => "OnBannerRequested"
        };
        Report(name, new() { adUnitId = unit, adFormat = format, cycleId = cycle });
    }

    void Report(string name, Ilrd record)
    {
        if (config.ad_callback_logs)
            Hadrix.AdEventV2(name, JsonConvert.SerializeObject(record));
    }

    /// <summary>Details of an ad in a report.</summary>
    sealed class Ilrd
    {
        public double? revenue;
        public string networkName = "", adUnitId = "", placement = "", networkPlacement = "", creativeId = "", adFormat = "";

        /// <summary>Number of rounds of requests for this kind of ad. Each round begins with the first ad unit.</summary>
        public int cycleId;

        public bool isReadyToShow;
        public string errorMessage = "", adLoadFailInfo = "";
    }
}
