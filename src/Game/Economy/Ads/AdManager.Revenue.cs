using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

// Adds up the revenue from a new player during the first days, and reports to the attribution service when it reaches certain sums.
// Advertising campaigns use these reports to find players who bring in more than they cost.
partial class AdManager
{
    const int Days = 4;

    /// <summary>US dollars that the first purchase adds to the sum, whatever its price was.</summary>
    const float FirstPurchaseValue = 2;

    /// <summary>
    /// The steps of revenue that are reported. Each is a range in US dollars, with the token that is sent when the player's revenue is
    /// within this range.
    /// </summary>
    static readonly (float From, float To, string Token)[] tiers =
        [(0.10f, 0.15f, "tq3wne"), (0.30f, 0.35f, "p8zoxl"), (0.90f, 1, "fv2nry"), (1.50f, float.PositiveInfinity, "hw9ejd")];

    /// <summary>
    /// US dollars that the player has brought in during the first days: what ads have earned, and a fixed sum for the first purchase.
    /// Nothing is added once the highest sum has been reported.
    /// </summary>
    public float FirstDaysRevenue => Stored.GetFloat("player_LTV_D3");

    bool IsTracking => Stored.GetFlag("player_ltv_track") && !Stored.GetFlag("player_LTV_counter_3")
        && (World.Clock.Now - Stored.GetDate("player_ltv_firstDate", DateTime.MinValue)).TotalDays is >= 0 and < Days;

    /// <summary>Begins to add up revenue when the game is first started.</summary>
    public void UniqueLtvTrack()
    {
        Stored.SetDate("player_ltv_firstDate", World.Clock.Now);
        Stored.SetFlag("player_ltv_track", true);
    }

    /// <summary>
    /// Adds the first purchase to the player's revenue, if it's made in the first days. All steps of revenue then count as reached, and
    /// those not reported yet are reported now.
    /// </summary>
    public void IAP_LTV_Check()
    {
        if (!IsTracking || !Stored.TryMarkFirstTime("player_ltv_iap_check"))
            return;
        Stored.SetFloat("player_LTV_D3", FirstDaysRevenue + FirstPurchaseValue);
        ReportTiers(tiers.Length - 1);
    }

    void CountRevenue(double revenue)
    {
        if (revenue <= 0 || !IsTracking)
            return;
        Stored.SetFloat("player_LTV_D3", FirstDaysRevenue + (float)revenue);
        var sum = FirstDaysRevenue;
        var reached = Array.FindIndex(tiers, tier => tier.From <= sum && sum <= tier.To);
        if (reached >= 0 && !Stored.GetFlag($"player_LTV_counter_{reached}"))
            ReportTiers(reached);
    }

    /// <summary>
    /// Reports that the player's revenue has reached a step. Lower steps that haven't been reported yet are reported as well.
    /// </summary>
    void ReportTiers(int reached)
    {
        for (var tier = reached; tier >= 0; tier--)
            if (Stored.TryMarkFirstTime($"player_LTV_counter_{tier}"))
                TamberEventUtils.SendToAttribution(tiers[tier].Token);
    }
}
