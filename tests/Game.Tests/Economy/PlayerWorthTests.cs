using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Economy;

/// <summary>
/// The prices that a player has paid decide which size of an offer the player sees. What ads earn is added up, and reported as a sum.
/// </summary>
public sealed class PlayerWorthTests
{
    const string Segments = "User_Segment_Save_Data";

    /// <summary>
    /// Each run of the game begins with the date that the services send, or "?" if they send none. Then come the prices that the player
    /// pays in this run. After the arrow are the player's segment, the previous segment, and the one that decides about offers in this run.
    /// The computer's own clock shows the same date in all runs.
    /// </summary>
    [Theory]
    [InlineData("03-01: 4.99 9.99 4.99 -> 1 after 0, offers 0; 03-30: -> 1 after 0, offers 1; 04-01: -> 0 after 1, offers 0")]
    [InlineData("03-01: 39.99 -> 3 after 0, offers 0; 03-02: 0.99 -> 3 after 0, offers 3; 04-09: 0.99 -> 0 after 3, offers 0")]
    [InlineData("?: 17.99 -> 2 after 0, offers 0; 03-20: -> 2 after 0, offers 2; 04-10: -> 2 after 0, offers 2; 04-20: -> 0 after 2, offers 0")]
    public void The_highest_price_that_a_player_has_paid_decides_the_segment_for_a_month(string runs)
    {
        var saved = "";
        foreach (var run in runs.Split("; "))
        {
            using var test = new TestWorld();
            test.World.Preferences.SetString(Segments, saved);
            RemoteConfig.GetInstance().InitShipped();
            var day = run.Split(": ")[0];
            var rest = run.Split(": ")[1].Split("-> ");
            if (day != "?")
            {
                var moment = DateTime.Parse($"2026-{day}", CultureInfo.InvariantCulture) - DateTime.UnixEpoch;
                test.World.Web.Trouble.SetNext("/v3/time", new Reply(200, $$"""{"time":{{moment.TotalMilliseconds}}}"""));
            }
            var segments = new SceneObject("Segments").Add<SegmentationManager>();
            new SceneObject("Time").Add<VeskoTimeUtil>();
            test.Run(0.1);
            foreach (var price in rest[0].Split(' ', StringSplitOptions.RemoveEmptyEntries))
                segments.NewPurchase(float.Parse(price, CultureInfo.InvariantCulture));
            Assert.Equal((run, rest[1]), (run, $"{segments.CurrentSegment} after {segments.LastSegment}, offers {segments.StartSegment}"));
            saved = test.World.Preferences.GetString(Segments);
        }
    }

    /// <summary>
    /// For the first report, ads must earn a high sum within 24 hours of the first start. If they do, smaller sums are reported later
    /// without a time limit.
    /// </summary>
    [Theory]
    [InlineData(0, "6 3.9 0.2 0.9 0.2", "10.1 1.1")]
    [InlineData(25, "6 5 20", "")]
    public void What_ads_earn_is_added_up_and_reported_when_the_sum_is_high_enough(int hours, string sums, string reported)
    {
        using var test = new TestWorld();
        test.World.Files.WriteText("FIRST_OPEN_TS", $"{(test.StartTime.AddHours(-hours) - DateTime.UnixEpoch).TotalMilliseconds}");
        var forwarding = new RevenueForwardingUtils(threshold: 10, frequencyPercentage: 10);
        foreach (var sum in sums.Split(' '))
            forwarding.UpdateRevenue(double.Parse(sum, CultureInfo.InvariantCulture));
        Assert.Equal(reported, string.Join(' ', EventSink.Current.RecentEvents.Where(sent => sent.Name == "social_revenue_forwarding")
            .Select(sent => $"{sent.Parameters.Single(one => one.Name == "revenue_to_send").Value:0.##}")));
    }
}
