using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Takes the place of an attribution service. Such a service learns through which advertisement players came to a game, and how far they
/// get in it. Nobody advertises this game, so the player's milestones aren't sent: the latest ones are only kept in memory.
/// </summary>
public sealed class Attribution
{
    const int MaxMilestones = 50;

    readonly Queue<(DateTime Time, string Token)> recentMilestones = [];

    public static Attribution Current => World.Current.Shared<Attribution>();

    /// <summary>A random id of this installation, by which an attribution service would recognise it.</summary>
    public static string Id
    {
        get
        {
            var stored = World.Current.Preferences;
            if (!stored.HasKey("attribution_id"))
                stored.SetString("attribution_id", Guid.NewGuid().ToString("N"));
            return stored.GetString("attribution_id");
        }
    }

    /// <summary>The last milestones of this run, the oldest first.</summary>
    public IReadOnlyCollection<(DateTime Time, string Token)> RecentMilestones => recentMilestones;

    /// <summary>US dollars that ads have earned in this run. Ads don't count while the player refuses gameplay reports.</summary>
    public double AdRevenue { get; private set; }

    /// <summary>Logs a payment, and records it as a milestone.</summary>
    public void TrackPurchaseRevenue(string token, double revenue, string currency)
    {
        HadrixLog.Log("ATTRIBUTION", $"Revenue: {revenue} {currency}");
        TrackAttributionEvent(token);
    }

    public void TrackAttributionEvent(string token)
    {
        if (!Consent.AllowsAnalytics)
            return;
        if (recentMilestones.Count == MaxMilestones)
            recentMilestones.Dequeue();
        recentMilestones.Enqueue((World.Current.Clock.Now, token));
        HadrixLog.Log("ATTRIBUTION", $"Event: {token}");
    }

    /// <summary>Records what an ad has earned, and where it was shown.</summary>
    /// <param name="source">The service that delivered the ad.</param>
    public void TrackAdRevenue(string source, double revenue, string currency, string network, string unit, string placement, string format,
        IEnumerable<(string Name, string Value)> more)
    {
        if (!Consent.AllowsAnalytics)
            return;
        AdRevenue += revenue;
        HadrixLog.Log("ATTRIBUTION", $"{format} of {network} by {source}, {unit} {placement}: {revenue} {currency}, "
            + string.Join(", ", more.Select(fact => $"{fact.Name}: {fact.Value}")));
    }
}
