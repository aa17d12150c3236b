using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

// Tells the ad service who the player is, what the player allows, and how to load ads.
partial class TMBAdvertisementManager
{
    const string Tag = "MEDIATION";

    void ConfigureService()
    {
        Service.SetParameter("sdk_key", ids.sdkKey);
        Service.SetParameter("verbose_logging", Text(Remote.GetBool("quarvel_ads_verbose_logging_enabled", false)));
        // The game decides itself when to load these ad units, so the ad service must not load them on its own.
        if (config.bidfloor_enabled)
        {
            var units = string.Join(',', [.. Interstitials!.All, .. Rewardeds!.All]);
            Service.SetParameter("disable_b2b_ad_unit_ids", units);
            Service.SetParameter("disable_auto_retries", units);
        }
        SendConsent();
        Consent.Changed += SendConsent;
        StartRoutine(SendUserId());
        World.Guard(SetSegmentTargeting, this, "Segment targeting");
    }

    protected override void OnDestroy() => Consent.Changed -= SendConsent;

    /// <summary>
    /// Tells the ad service whether the player allows personalised ads and the sale of personal data. A question that the player hasn't
    /// answered yet is left out.
    /// </summary>
    void SendConsent()
    {
        if (Consent.AllowsDataSale is { } sale)
            Service.SetParameter("do_not_sell", Text(!sale));
        if (Consent.AllowsPersonalAds is { } ads)
            Service.SetParameter("has_user_consent", Text(ads));
    }

    /// <summary>
    /// Tells the ad service the player's ids. New players have no id until the services give them one, so this may have to wait.
    /// </summary>
    IEnumerator<Wait> SendUserId()
    {
        yield return Wait.Until(() => HadrixCore.Instance is { userId: not "", attributionId: not "" });
        Service.SetParameter("user_id", $"{HadrixCore.Instance!.userId}|{HadrixCore.Instance.attributionId}");
    }

    /// <summary>Tells the ad service to which groups of players this one belongs.</summary>
    void SetSegmentTargeting()
    {
        var groups = SegmentConfig.Get().segments;
        if (groups.Count == 0)
        {
            HadrixLog.Log(Tag, "Invalid segment configuration");
            return;
        }
        var player = TamberEventUtils.PlayerStats;
        player["isBuyer"] = LtvManager.GetInstance().IsBuyer;
        var fitting = new Dictionary<int, IReadOnlyList<int>>();
        foreach (var group in groups)
        {
            var categories = group.categories.Where(Fits).Select(category => category.categoryId).ToList();
            if (categories.Count == 0)
                continue;
            fitting[group.segmentId] = categories;
            HadrixLog.Log(Tag, $"Added segment '{group.name}' (ID: {group.segmentId}) with categories: {string.Join(", ", categories)}");
        }
        if (fitting.Count == 0)
        {
            HadrixLog.Log(Tag, "No matching categories found for user in any segment group");
            return;
        }
        Service.SetSegments(fitting);
        HadrixLog.Log(Tag, "Successfully set segment collection");

        bool Fits(SegmentCategory category) => category.condition == "" || ExpressionParser.EvaluateExpression(player, category.condition);
    }

    static string Text(bool value) => value ? "true" : "false";
}
