using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>One ad on its way: everything that is reported of it carries the same id.</summary>
sealed record AdPlacement(string Kind, string Source, string Category = "", string Item = "")
{
    public string Id { get; } = World.Current.Random.NextInt64().ToString("x16");

    /// <summary>What those hear of it who count its impression.</summary>
    public IEnumerable<(string Name, string Value)> Facts => Category == ""
        ? [("ad_uuid", Id), ("ad_placement_source", Source)]
        : [("ad_uuid", Id), ("ad_placement_category", Category), ("ad_placement_source", Source), ("ad_placement_item", Item)];

    /// <summary>What has come of it so far.</summary>
    public TMBRewardedAdResult Result { get; set; } = TMBRewardedAdResult.Failed;

    /// <param name="network">Whose ad it was, if that is known.</param>
    public void Tell(string what, string network = "")
    {
        var (type, level) = ($"ad_placement_{Kind}_ad_{what}", HadrixCore.Instance?.Monitoring.CurrentLevel ?? new());
        if (Category == "")
            Hadrix.InterstitialEvent(type, level, Source, Id, (int)Result, network);
        else
            Hadrix.RewardedEvent(type, level, Category, Source, Item, Id, (int)Result, network);
    }
}
