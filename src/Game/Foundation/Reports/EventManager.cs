using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Foundation;

/// <summary>
/// Everything the game reports of what the player does, one operation each. An operation reads the state it needs, tells the publisher,
/// and sends a smaller copy to the analytics service once that is ready.
/// </summary>
public sealed partial class EventManager : Component
{
    public static EventManager? instance => World.Current.Instance<EventManager>();

    /// <summary>The analytics service takes copies.</summary>
    public bool analyticsServiceReady { get; private set; }

    public void AnalyticsServiceReady() => analyticsServiceReady = true;

    protected override void OnCreate()
    {
        if (!StayAlone())
            return;
        EventSink.Current.OnAnalyticsServiceInitialized += AnalyticsServiceReady;
    }

    /// <summary>Sends an event that says whether the league runs, and its copy under the same name.</summary>
    void Report(string name, int level, Params parameters, params (string Name, object Value)[] copy)
    {
        Hadrix.Event(name, LevelOf(level), parameters.AddLeague(), LevelId);
        Copy(name, copy);
    }

    void Copy(string name, params (string Name, object Value)[] parameters)
    {
        if (analyticsServiceReady)
            EventSink.Current.Add(new(EventReceiver.AnalyticsService, name, null, null, parameters));
    }

    /// <summary>Sends an event that stands for itself.</summary>
    static void ReportPlain(string name, Params? parameters = null) => Hadrix.Event(name, StoredLevel, parameters, LevelId);
}
