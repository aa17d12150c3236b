using System.Globalization;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>The ids by which the ad service knows this game and its ad units.</summary>
public sealed record AdIds
{
    public string sdkKey = "", banner = "banner", interstitial = "interstitial", rewarded = "rewarded";

    /// <summary>Ids of the ad units with minimum prices, in this order: high, medium and normal price.</summary>
    public List<string> interstitials = ["interstitial-high", "interstitial-mid", "interstitial-normal"],
        rewardeds = ["rewarded-high", "rewarded-mid", "rewarded-normal"];

    /// <summary>
    /// Ids of ad units for testing minimum prices, in the same order. <see cref="AdConfig.bidfloor_test_flow_enabled"/> says when they
    /// replace the usual units.
    /// </summary>
    public List<string> testInterstitials = [], testRewardeds = [];

    /// <summary>
    /// Returns this game's ids. The banner's and those of the units without a minimum price can be replaced by settings of their own.
    /// </summary>
    public static AdIds Get()
    {
        var ids = RemoteConfig.GetInstance().GetRecord<AdIds>("ad_units");
        return ids with
        {
            banner = OverrideOr("banner", ids.banner), interstitial = OverrideOr("interstitial", ids.interstitial),
            rewarded = OverrideOr("rewarded", ids.rewarded)
        };
    }

    public bool IsBanner(string unit) => unit == banner;

    public bool IsRewarded(string unit) => unit == rewarded || rewardeds.Contains(unit) || testRewardeds.Contains(unit);

    static string OverrideOr(string kind, string usual) =>
        RemoteConfig.GetInstance().Get($"tmb_custom_{kind}_ad_unit_id_android", "") is { Length: > 0 } other ? other : usual;
}

/// <summary>The publisher's settings for loading ads.</summary>
public sealed class AdConfig
{
    static readonly int[] usualPauses = [2, 4, 8, 16];

    /// <summary>
    /// Whether the game uses several ad units with different minimum prices. Otherwise, each kind of ad has a single unit without a minimum
    /// price.
    /// </summary>
    public bool bidfloor_enabled = true;

    /// <summary>Whether interstitials use units with minimum prices, if <see cref="bidfloor_enabled"/> is set.</summary>
    public bool bidfloor_int_enabled = true;

    /// <summary>Whether rewarded ads use units with minimum prices, if <see cref="bidfloor_enabled"/> is set.</summary>
    public bool bidfloor_rw_enabled = true;

    /// <summary>
    /// Whether test units replace the usual ad units. This also requires that <see cref="bidfloor_enabled"/> is set and that all test units
    /// have ids.
    /// </summary>
    public bool bidfloor_test_flow_enabled;

    /// <summary>Whether the game reports to the publisher which ads it has requested, and what has become of them.</summary>
    public bool ad_callback_logs;

    /// <summary>
    /// Seconds to wait before the next request when an ad couldn't be loaded, separated by commas. The first number applies after the first
    /// failure, and so on. After the last number, the list starts over.
    /// </summary>
    public string retry_periods = "";

    /// <summary>
    /// The numbers of <see cref="retry_periods"/>. If none is above 0, the default applies, because without pauses the game would send one
    /// request after the other.
    /// </summary>
    public IReadOnlyList<int> Pauses
    {
        get
        {
            var pauses = retry_periods.Split(',').Select(ReadSeconds).ToList();
            return pauses.Exists(pause => pause > 0) ? pauses : usualPauses;

            static int ReadSeconds(string text) =>
                int.TryParse(text, CultureInfo.InvariantCulture, out var seconds) ? Math.Max(0, seconds) : 0;
        }
    }

    /// <summary>Returns the settings that the services sent at the start, or else those of <see cref="RemoteConfig"/>.</summary>
    public static AdConfig Get() =>
        HadrixCore.Instance?.openResponse.ad_config ?? RemoteConfig.GetInstance().GetRecord<AdConfig>("ad_config");
}
