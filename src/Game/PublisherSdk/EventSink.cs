using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Keeps the latest events that the game has reported, in memory only. The log shows them at its debug level.</summary>
public sealed class EventSink
{
    const int MaxEvents = 200;

    readonly Queue<SentEvent> recentEvents = [];
    Action? onReady;

    /// <summary>Raised when an event was added.</summary>
    public event Action<SentEvent>? Sent;

    /// <summary>
    /// Raised once in a run, when the analytics service begins to accept events. Later subscribers are called immediately.
    /// </summary>
    public event Action OnAnalyticsServiceInitialized
    {
        add
        {
            onReady += value;
            if (IsAnalyticsServiceReady)
                value();
        }
        remove => onReady -= value;
    }

    public static EventSink Current => World.Current.Shared<EventSink>();

    public IReadOnlyCollection<SentEvent> RecentEvents => recentEvents;

    public bool IsAnalyticsServiceReady { get; private set; }

    /// <summary>Forgets all events, because the player wants no reports.</summary>
    public void Clear() => recentEvents.Clear();

    /// <summary>Notes that the analytics service accepts events from now on. Only the first call has an effect.</summary>
    public void StartAnalyticsService()
    {
        if (IsAnalyticsServiceReady)
            return;
        IsAnalyticsServiceReady = true;
        onReady?.Invoke();
    }

    /// <summary>
    /// Adds an event, unless the player wants no reports. If a subscriber fails, that is only logged, so that it doesn't disturb the game.
    /// </summary>
    public void Add(SentEvent sent)
    {
        if (!Consent.AllowsAnalytics)
            return;
        if (recentEvents.Count == MaxEvents)
            recentEvents.Dequeue();
        recentEvents.Enqueue(sent);
        HadrixLog.Log(sent.Receiver == EventReceiver.Publisher ? "EVENT" : "ANALYTICS", $"Event: {sent}");
        World.Current.Guard(() => Sent?.Invoke(sent), name: "event viewer");
    }
}
