using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Where the game's events end up: on this computer, the last ones only. The log shows them at its debug level.
/// </summary>
public sealed class EventSink
{
    const int Length = 200;

    readonly Queue<SentEvent> last = [];
    Action? onReady;

    /// <summary>Told of every event.</summary>
    public event Action<SentEvent>? Sent;

    /// <summary>Raised once a run, when the analytics service takes events. Whoever asks later is told at once.</summary>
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

    public IReadOnlyCollection<SentEvent> Last => last;

    public bool IsAnalyticsServiceReady { get; private set; }

    /// <summary>Forgets all events, because the player wants no reports.</summary>
    public void Clear() => last.Clear();

    /// <summary>To be called when everyone who wants to hear of it exists.</summary>
    public void StartAnalyticsService()
    {
        if (IsAnalyticsServiceReady)
            return;
        IsAnalyticsServiceReady = true;
        onReady?.Invoke();
    }

    /// <summary>
    /// Keeps an event, unless the player wants no reports. Never fails: whoever reports something goes on with the game.
    /// </summary>
    public void Add(SentEvent sent)
    {
        if (!Consent.Analytics)
            return;
        if (last.Count == Length)
            last.Dequeue();
        last.Enqueue(sent);
        HadrixLog.Log(sent.Receiver == EventReceiver.Publisher ? "EVENT" : "ANALYTICS", $"Event: {sent}");
        World.Current.Guard(() => Sent?.Invoke(sent), name: "event viewer");
    }
}
