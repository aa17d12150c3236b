using System.Globalization;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>The ids by which the service knows this game and its places for ads.</summary>
public sealed record AdIds
{
    public string sdkKey = "", banner = "banner", interstitial = "interstitial", rewarded = "rewarded";

    /// <summary>Units with a price: high, mid and normal.</summary>
    public List<string> interstitials = ["interstitial-high", "interstitial-mid", "interstitial-normal"],
        rewardeds = ["rewarded-high", "rewarded-mid", "rewarded-normal"];

    /// <summary>The same for trying them out.</summary>
    public List<string> testInterstitials = [], testRewardeds = [];

    /// <summary>Those of this game, some of which the publisher may have exchanged.</summary>
    public static AdIds Get()
    {
        var ids = RemoteConfig.GetInstance().GetRecord<AdIds>("ad_units");
        return ids with
        {
            banner = Exchanged("banner", ids.banner), interstitial = Exchanged("interstitial", ids.interstitial),
            rewarded = Exchanged("rewarded", ids.rewarded)
        };
    }

    public bool IsBanner(string unit) => unit == banner;

    /// <summary>Whoever watches it to its end gets something for that.</summary>
    public bool IsPaying(string unit) => unit == rewarded || rewardeds.Contains(unit) || testRewardeds.Contains(unit);

    static string Exchanged(string kind, string usual) =>
        RemoteConfig.GetInstance().Get($"tmb_custom_{kind}_ad_unit_id_android", "") is { Length: > 0 } other ? other : usual;
}

/// <summary>How the publisher wants ads to be fetched.</summary>
public sealed class AdConfig
{
    static readonly int[] usual = [2, 4, 8, 16];

    /// <summary>Several units with a price take turns: at all, between levels, where an ad pays, with the units for trying out.</summary>
    public bool bidfloor_enabled = true, bidfloor_int_enabled = true, bidfloor_rw_enabled = true, bidfloor_test_flow_enabled;

    /// <summary>The publisher hears of everything that happens to an ad.</summary>
    public bool ad_callback_logs;

    /// <summary>Seconds from a failure to the next request, for the first failure, the second and so on.</summary>
    public string retry_periods = "";

    /// <summary>Without any pause the network would be asked without end.</summary>
    public IReadOnlyList<int> Pauses
    {
        get
        {
            var pauses = retry_periods.Split(',')
                .Select(part => int.TryParse(part, CultureInfo.InvariantCulture, out var seconds) ? Math.Max(0, seconds) : 0).ToList();
            return pauses.Exists(pause => pause > 0) ? pauses : usual;
        }
    }

    /// <summary>What the services have said, or what ships with the game.</summary>
    public static AdConfig Get() =>
        HadrixCore.Instance?.openResponse.ad_config ?? RemoteConfig.GetInstance().GetRecord<AdConfig>("ad_config");
}
