/*
 * Checks what VeskoEvent reports to the publisher and what it copies to the analytics service, and
 * when it asks for a rating. The constructor collects all that passes through EventSink in one
 * list. Once the analytics service has started, a call adds two entries, first the report and then
 * the copy, and the tests rely on that order. They clear the list between calls so that the
 * indexes 0 and 1 stay valid.
 */
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Foundation;

public sealed class VeskoEventTests : IDisposable
{
    readonly TestWorld test = new();
    readonly List<SentEvent> sent = [];
    readonly VeskoEvent events;

    public VeskoEventTests()
    {
        events = new SceneObject("Events").Add<VeskoEvent>();
        // Level 12 appears in reports whose call names no level of its own.
        test.World.Preferences.SetInt("LEVEL", 12);
        EventSink.Current.Sent += sent.Add;
    }

    public void Dispose() => test.Dispose();

    /// <summary>The level in the report to the publisher, and the level in the copy for the analytics service.</summary>
    (int? Publisher, object Copy) Levels() => (sent[0].Level, sent[1].Parameters.First(p => p.Name == "LEVEL").Value);

    [Fact]
    public void The_analytics_service_gets_copies_of_reports_once_it_is_ready()
    {
        events.Event("IAP_Initiliazed");
        Assert.Equal([EventReceiver.Publisher], sent.Select(e => e.Receiver));

        EventSink.Current.StartAnalyticsService();
        sent.Clear();
        events.EventParam("Frame_Selected", "frame", 4, 17);
        // With a whole number as the value, the publisher's report carries the stored level 12 and
        // the copy the level passed in, 17. With a text as the value, both carry 17.
        Assert.Equal((12, 17), Levels());
        sent.Clear();
        events.EventParam("Frame_Selected", "frame", "gold", 17);
        Assert.Equal((17, 17), Levels());
    }

    [Fact]
    public void Each_method_sends_a_report_and_a_copy_with_the_right_parameters()
    {
        // These two parameters surround the others in the reports below, except in those for
        // transactions.
        const string league = "EndGame_Active: 0", buffer = "Buffer_Level: NONE";
        EventSink.Current.StartAnalyticsService();
        foreach (var (call, sent, copied) in ((Action, string, string)[])
        [
            (() => events.Event("E"), $"E, Level: 12 (0), Parameters: {buffer}, {league}", ""),
            (() => events.EventLevel("E", 17), $"E, Level: 17 (0), Parameters: {buffer}, {league}", "LEVEL: 17"),
            (() => events.EventParam("E", "p", 2.5f, 17), $"E, Level: 17 (0), Parameters: {buffer}, p: 2.5, {league}", "LEVEL: 17, p: 2.5"),
            (() => events.EventParam("E", "p", 1, "q", 2, 17),
                $"E, Level: 17 (0), Parameters: {buffer}, p: 1, q: 2, {league}", "LEVEL: 17, p: 1, q: 2"),
            (() => events.CupEventFinished(1, 9, 5, 9, 8, 7),
                $"DriversCup_Finished, Level: 12 (0), Parameters: {buffer}, Rank: 1, CupCount: 9, LevelPassed: 5, FirstCupCount: 9, "
                    + $"SecondCupCount: 8, ThirdCupCount: 7, {league}",
                "Rank: 1, CupCount: 9, LevelPassed: 5"),
            (() => events.TransactionEvent(100, "Shop"),
                "transaction, Level: 12 (), Parameters: type: Gold, amount: -100, final_amount: 0, source: Shop",
                "ItemName: Shop, ItemPrice: -100, MoneyLeft: 0"),
            (() => events.TransactionEventPlus(100, "Shop"),
                "transaction, Level: 12 (), Parameters: type: Gold, amount: 100, final_amount: 0, source: Shop",
                "ItemName: Shop, ItemPrice: -100, MoneyLeft: 0"),
        ])
        {
            // The loop variable named sent hides the field, so the list needs "this".
            this.sent.Clear();
            call();
            Assert.Equal(sent, this.sent[0].ToString());
            // The comparison covers the end of the text alone. An empty expectation therefore
            // demands a copy without parameters.
            Assert.EndsWith($"Parameters: {copied}", this.sent[1].ToString());
        }
    }

    [Fact]
    public void The_player_is_asked_for_a_rating_only_once_and_not_before_level_5()
    {
        var asked = 0;
        events.androidRate = () => asked++;
        RemoteConfig.GetInstance().Set("RateUs_Active", "true");
        // The level is high enough, but the analytics service has not started. The attempt must
        // not use up the one question, which the call for level 5 still gets.
        events.RateUs(9);
        EventSink.Current.StartAnalyticsService();
        events.RateUs(4);
        Assert.Equal(0, asked);

        events.RateUs(5);
        events.RateUs(9);
        Assert.Equal(1, asked);
        // These are the report and the copy of a single question. The list was not cleared before,
        // so the refused calls sent nothing.
        Assert.Equal(["RateUs_Show", "RateUs_Show"], sent.Select(e => e.Name));

        sent.Clear();
        // A score of -1 sends nothing and leaves the next score free to count. After the 5 has
        // been sent, the 4 is ignored.
        events.AndroidRateUs(-1);
        events.AndroidRateUs(5);
        events.AndroidRateUs(4);
        Assert.Equal(["RateUs_Android_Score_5", "RateUs_Android_Score_5"], sent.Select(e => e.Name));
    }
}
