using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>Reports to the services what happens to one ad. All reports about the same ad contain the same id.</summary>
sealed record AdPlacement(string Kind, string Source, string Category = "", string Item = "")
{
    public string Id { get; } = World.Current.Random.NextInt64().ToString("x16");

    /// <summary>Details of the ad that the attribution service gets together with the ad's revenue.</summary>
    public IEnumerable<(string Name, string Value)> Facts => Category == ""
        ? [("ad_uuid", Id), ("ad_placement_source", Source)]
        : [("ad_uuid", Id), ("ad_placement_category", Category), ("ad_placement_source", Source), ("ad_placement_item", Item)];

    /// <summary>The ad's result so far. Until there is one, it counts as failed.</summary>
    public TMBRewardedAdResult Result { get; set; } = TMBRewardedAdResult.Failed;

    /// <param name="network">The network that the ad came from, if it's known.</param>
    public void Report(string what, string network = "")
    {
        var type = $"ad_placement_{Kind}_ad_{what}";
        var level = HadrixCore.Instance?.Monitoring.CurrentLevel ?? new();
        if (Category == "")
            Hadrix.InterstitialEvent(type, level, Source, Id, (int)Result, network);
        else
            Hadrix.RewardedEvent(type, level, Category, Source, Item, Id, (int)Result, network);
    }
}
