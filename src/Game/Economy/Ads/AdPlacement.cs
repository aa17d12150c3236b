using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>One ad on its way: everything that is reported of it carries the same id.</summary>
sealed record AdPlacement(string Kind, string Source, string Category = "", string Item = "")
{
    public string Id { get; } = World.Current.Random.NextInt64().ToString("x16");

    public void Tell(string what)
    {
        var parameters = Params.New().Set("ad_uuid", Id).Set("source", Source);
        if (Category != "")
            parameters.Set("category", Category).Set("item", Item);
        Hadrix.Event($"ad_placement_{Kind}_ad_{what}", EventState.StoredLevel, parameters);
    }
}
