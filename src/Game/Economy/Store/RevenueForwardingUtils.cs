using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// Adds up what ads earn, and reports the sum to a social network as one purchase. The first report needs a high sum within 24 hours of the
/// first start. If that isn't reached in time, there are no reports. After the first report, smaller sums are enough.
/// </summary>
/// <param name="threshold">US dollars that the first report needs.</param>
/// <param name="frequencyPercentage">Percent of the threshold that each later report needs.</param>
public sealed class RevenueForwardingUtils(double threshold, int frequencyPercentage)
{
    const string TotalKey = "ltv_storage_key", PendingKey = "revenue_to_send_key", HasForwardedKey = "first_forward_key";
    static readonly TimeSpan firstDay = TimeSpan.FromHours(24);

    readonly double step = frequencyPercentage * threshold / 100;

    static Preferences Stored => World.Current.Preferences;

    /// <summary>US dollars that ads have earned in total.</summary>
    public static float AdRevenue => Stored.GetFloat(TotalKey);

    /// <summary>Whether a sum has been reported before, possibly in an earlier run.</summary>
    static bool HasForwarded => bool.TryParse(Stored.GetString(HasForwardedKey), out var value) && value;

    static bool IsInFirst24Hours => long.TryParse(Utils.ReadFromFile("FIRST_OPEN_TS"), out var first)
        && DateTime.UnixEpoch.AddMilliseconds(first) + firstDay > World.Current.Clock.UtcNow;

    /// <summary>Returns the object that the whole game shares in this run. It uses the publisher's settings.</summary>
    public static RevenueForwardingUtils GetInstance() => World.Current.Shared<Holder>().Forwarding;

    /// <summary>Adds the revenue of an ad, and reports the sum if it's high enough.</summary>
    public void UpdateRevenue(double revenue)
    {
        var total = AdRevenue + revenue;
        var pending = Stored.GetFloat(PendingKey) + revenue;
        Stored.SetFloat(TotalKey, (float)total);
        Stored.SetFloat(PendingKey, (float)pending);
        var goal = HasForwarded ? step : threshold;
        if (pending < goal)
            return;
        if (!HasForwarded && !IsInFirst24Hours)
            return;
        EventSink.Current.Add(new(EventReceiver.SocialNetwork, "Purchase", null, null, [("value", (float)pending), ("currency", "USD")]));
        Hadrix.Event("social_revenue_forwarding", LevelManager.CurrentLevel, Params.New().Set("lifetime_revenue", total)
            .Set("revenue_to_send", pending).Set("frequency", step).Set("threshold", goal));
        Stored.SetFloat(PendingKey, 0);
        Stored.SetString(HasForwardedKey, "True");
    }

    sealed class Holder
    {
        public readonly RevenueForwardingUtils Forwarding = new(RemoteConfig.GetInstance().GetDouble("rev_fw_threshold", 1000),
            RemoteConfig.GetInstance().GetInt("rev_fw_frequency_percentage", 10));
    }
}
