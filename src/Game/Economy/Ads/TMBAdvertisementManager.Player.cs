using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

// Tells the ad service who the player is, what the player allows, and how to load ads.
partial class TMBAdvertisementManager
{
    const string Tag = "MEDIATION";

    void Introduce()
    {
        Service.Tell("sdk_key", ids.sdkKey);
        Service.Tell("verbose_logging", Text(Remote.GetBool("quarvel_ads_verbose_logging_enabled", false)));
        // The game decides itself when to load these ad units, so the ad service must not load them on its own.
        if (config.bidfloor_enabled)
            foreach (var parameter in (string[])["disable_b2b_ad_unit_ids", "disable_auto_retries"])
                Service.Tell(parameter, string.Join(',', [.. Interstitials!.All, .. Rewardeds!.All]));
        TellPrivacy();
        Consent.Changed += TellPrivacy;
        Start(TellUser());
        World.Guard(SetSegmentTargeting, this, "Segment targeting");
    }

    protected override void OnDestroy() => Consent.Changed -= TellPrivacy;

    /// <summary>
    /// Tells the ad service whether the player allows personalised ads and the sale of personal data. A question that the player hasn't
    /// answered yet is left out.
    /// </summary>
    void TellPrivacy()
    {
        if (Consent.Sale is { } sale)
            Service.Tell("do_not_sell", Text(!sale));
        if (Consent.PersonalAds is { } ads)
            Service.Tell("has_user_consent", Text(ads));
    }

    /// <summary>
    /// Tells the ad service the player's ids. New players have no id until the services give them one, so this may have to wait.
    /// </summary>
    IEnumerator<Wait> TellUser()
    {
        yield return Wait.Until(() => HadrixCore.Instance is { userId: not "", attributionId: not "" });
        Service.Tell("user_id", $"{HadrixCore.Instance!.userId}|{HadrixCore.Instance.attributionId}");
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
        var player = TamberEventUtils.Numbers;
        player["isBuyer"] = LtvManager.GetInstance().IsBuyer;
        var fitting = new Dictionary<int, IReadOnlyList<int>>();
        foreach (var group in groups)
            if (group.categories.Where(Fits).Select(category => category.categoryId).ToList() is { Count: > 0 } categories)
            {
                fitting[group.segmentId] = categories;
                HadrixLog.Log(Tag, $"Added segment '{group.name}' (ID: {group.segmentId}) with categories: "
                    + string.Join(", ", categories));
            }
        if (fitting.Count > 0)
            Service.SetSegments(fitting);
        HadrixLog.Log(Tag, fitting.Count > 0
            ? "Successfully set segment collection" : "No matching categories found for user in any segment group");

        bool Fits(SegmentCategory category) => category.condition == "" || ExpressionParser.EvaluateExpression(player, category.condition);
    }

    static string Text(bool value) => value ? "true" : "false";
}
