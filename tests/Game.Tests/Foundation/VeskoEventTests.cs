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
        test.World.Preferences.SetInt("LEVEL", 12);
        EventSink.Current.Sent += sent.Add;
    }

    public void Dispose() => test.Dispose();

    /// <summary>The level that the publisher hears, and the one in the copy.</summary>
    (int? Publisher, object Copy) Levels() => (sent[0].Level, sent[1].Parameters.First(p => p.Name == "LEVEL").Value);

    [Fact]
    public void Copies_go_out_once_the_service_is_ready()
    {
        events.Event("IAP_Initiliazed");
        Assert.Equal([EventReceiver.Publisher], sent.Select(e => e.Receiver));

        EventSink.Current.StartAnalyticsService();
        sent.Clear();
        events.EventParam("Frame_Selected", "frame", 4, 17);
        Assert.Equal((12, 17), Levels());
        sent.Clear();
        events.EventParam("Frame_Selected", "frame", "gold", 17);
        Assert.Equal((17, 17), Levels());
    }

    [Fact]
    public void The_player_is_asked_for_a_rating_once_and_not_before_the_level()
    {
        var asked = 0;
        events.androidRate = new("Rate us", _ => asked++);
        RemoteConfig.GetInstance().Set("RateUs_Active", "true");
        events.RateUs(9);
        EventSink.Current.StartAnalyticsService();
        events.RateUs(4);
        Assert.Equal(0, asked);

        events.RateUs(5);
        events.RateUs(9);
        Assert.Equal(1, asked);
        Assert.Equal(["RateUs_Show", "RateUs_Show"], sent.Select(e => e.Name));

        sent.Clear();
        events.AndroidRateUs(-1);
        events.AndroidRateUs(5);
        events.AndroidRateUs(4);
        Assert.Equal(["RateUs_Android_Score_5", "RateUs_Android_Score_5"], sent.Select(e => e.Name));
    }
}
