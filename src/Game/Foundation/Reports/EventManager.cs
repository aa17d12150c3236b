using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Foundation;

/// <summary>
/// Reports the player's actions to the publisher, with a method for each kind of event. Most methods add facts about the state of the game.
/// The analytics service gets a copy of many events, often with fewer parameters.
/// </summary>
public sealed partial class EventManager : Component
{
    public static EventManager? instance => World.Current.Instance<EventManager>();

    /// <summary>Whether the analytics service accepts events.</summary>
    public bool analyticsServiceReady { get; private set; }

    public void AnalyticsServiceReady() => analyticsServiceReady = true;

    protected override void OnCreate()
    {
        if (!TryBecomeSingleton())
            return;
        EventSink.Current.OnAnalyticsServiceInitialized += AnalyticsServiceReady;
    }

    /// <summary>
    /// Sends an event that also says whether the Champions League runs. The analytics service gets a copy with the same name.
    /// </summary>
    void Report(string name, int level, Params parameters, params (string Name, object Value)[] copy)
    {
        Hadrix.Event(name, ReportedLevel(level), parameters.AddLeague(), LevelId);
        SendToAnalyticsService(name, copy);
    }

    void SendToAnalyticsService(string name, params (string Name, object Value)[] parameters)
    {
        if (analyticsServiceReady)
            EventSink.Current.Add(new(EventReceiver.AnalyticsService, name, null, null, parameters));
    }

    /// <summary>Sends an event with only the given parameters, and without a copy for the analytics service.</summary>
    static void ReportPlain(string name, Params? parameters = null) => Hadrix.Event(name, StoredLevel, parameters, LevelId);
}
