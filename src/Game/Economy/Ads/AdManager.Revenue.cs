using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// Adds up what ads earn in the first days after the first start. At certain sums, whoever brought the player hears of it: that's how
/// campaigns find players who are worth their price.
/// </summary>
partial class AdManager
{
    const int Days = 4;

    /// <summary>What the first purchase counts for, in US dollars.</summary>
    const float Purchase = 2;

    /// <summary>The sums, each from and up to, and the token that reports them.</summary>
    static readonly (float From, float To, string Token)[] tiers =
        [(0.10f, 0.15f, "tq3wne"), (0.30f, 0.35f, "p8zoxl"), (0.90f, 1, "fv2nry"), (1.50f, float.PositiveInfinity, "hw9ejd")];

    /// <summary>What ads have earned so far, in US dollars.</summary>
    public float Revenue => Stored.GetFloat("player_LTV_D3");

    bool IsTracking => Stored.GetFlag("player_ltv_track") && !Stored.GetFlag("player_LTV_counter_3")
        && (World.Clock.Now - Stored.GetDate("player_ltv_firstDate", DateTime.MinValue)).TotalDays is >= 0 and < Days;

    /// <summary>The game begins for the first time.</summary>
    public void UniqueLtvTrack()
    {
        Stored.SetDate("player_ltv_firstDate", World.Clock.Now);
        Stored.SetFlag("player_ltv_track", true);
    }

    /// <summary>The player has paid for something. Only the first time counts.</summary>
    public void IAP_LTV_Check()
    {
        if (!IsTracking || !Stored.IsFirst("player_ltv_iap_check"))
            return;
        Stored.SetFloat("player_LTV_D3", Revenue + Purchase);
        ReportTiers(tiers.Length - 1);
    }

    void CountRevenue(double revenue)
    {
        if (revenue <= 0 || !IsTracking)
            return;
        Stored.SetFloat("player_LTV_D3", Revenue + (float)revenue);
        var reached = Array.FindIndex(tiers, tier => Revenue >= tier.From && Revenue <= tier.To);
        if (reached >= 0 && !Stored.GetFlag($"player_LTV_counter_{reached}"))
            ReportTiers(reached);
    }

    /// <summary>Reports a sum and all smaller ones that were skipped.</summary>
    void ReportTiers(int reached)
    {
        for (var tier = reached; tier >= 0; tier--)
            if (Stored.IsFirst($"player_LTV_counter_{tier}"))
                TamberEventUtils.SendToAttribution(tiers[tier].Token);
    }
}
