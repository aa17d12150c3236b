using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Stands for the service that knows which campaign a player came by and how far such players get. Nobody advertises for a game at home,
/// so the milestones stay here.
/// </summary>
public sealed class Attribution
{
    const int Length = 50;

    readonly Queue<(DateTime Time, string Token)> last = [];

    public static Attribution Current => World.Current.Shared<Attribution>();

    /// <summary>By which the service would know this installation again: made by chance, and of no use elsewhere.</summary>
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
    public IReadOnlyCollection<(DateTime Time, string Token)> Last => last;

    /// <summary>What ads have earned in this run, in US dollars.</summary>
    public double AdRevenue { get; private set; }

    /// <summary>The player has paid for something.</summary>
    public void TrackPurchaseRevenue(string token, double revenue, string currency)
    {
        HadrixLog.Log("ATTRIBUTION", $"Revenue: {revenue} {currency}");
        TrackAttributionEvent(token);
    }

    public void TrackAttributionEvent(string token)
    {
        if (!Consent.Analytics)
            return;
        if (last.Count == Length)
            last.Dequeue();
        last.Enqueue((World.Current.Clock.Now, token));
        HadrixLog.Log("ATTRIBUTION", $"Event: {token}");
    }

    /// <summary>Hears what an ad has earned, and at which place.</summary>
    /// <param name="source">Who has brought the ad.</param>
    public void TrackAdRevenue(string source, double revenue, string currency, string network, string unit, string placement, string format,
        IEnumerable<(string Name, string Value)> more)
    {
        if (!Consent.Analytics)
            return;
        AdRevenue += revenue;
        HadrixLog.Log("ATTRIBUTION", $"{format} of {network} by {source}, {unit} {placement}: {revenue} {currency}, "
            + string.Join(", ", more.Select(fact => $"{fact.Name}: {fact.Value}")));
    }
}
