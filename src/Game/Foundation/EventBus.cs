using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>
/// Tells one part of the game what happens in another. Components subscribe with <see cref="Listeners.Listen{T}(Component, Action{T})"/>,
/// which also unsubscribes them when they are destroyed. All other code must unsubscribe itself, because the bus outlives every scene. To
/// do so, it passes the same method again; the delegate itself needn't be kept.
/// </summary>
/// <example>
/// <code>
/// public readonly record struct ChestOpened(int Number) : IEvent;
///
/// EventBus.Instance.Fire(new ChestOpened(3));
///
/// protected override void OnStart() => this.Listen&lt;ChestOpened&gt;(chest => Show(chest.Number));
/// </code>
/// </example>
public sealed class EventBus
{
    readonly Dictionary<Type, List<Delegate>> typed = [], plain = [];

    public static EventBus Instance => World.Current.Shared<EventBus>();

    public void Subscribe<T>(Action<T> action) where T : struct, IEvent => Add<T>(typed, action);

    /// <summary>Subscribes a handler that doesn't need the event itself. It is called after all handlers that do.</summary>
    public void Subscribe<T>(Action action) where T : struct, IEvent => Add<T>(plain, action);

    public void Unsubscribe<T>(Action<T> action) where T : struct, IEvent => Remove<T>(typed, action);
    public void Unsubscribe<T>(Action action) where T : struct, IEvent => Remove<T>(plain, action);

    /// <summary>
    /// Calls the handlers immediately: first those that take the event, then the others, in the order in which they subscribed. If one
    /// throws an exception, this is logged, and the next one is called.
    /// </summary>
    public void Fire<T>(T payload) where T : struct, IEvent
    {
        Call(typed, payload, static (handler, payload) => ((Action<T>)handler)(payload));
        Call(plain, payload, static (handler, _) => ((Action)handler)());
    }

    static void Add<T>(Dictionary<Type, List<Delegate>> handlers, Delegate action)
    {
        if (!handlers.TryGetValue(typeof(T), out var list))
            handlers[typeof(T)] = list = [];
        list.Add(action);
    }

    static void Remove<T>(Dictionary<Type, List<Delegate>> handlers, Delegate action)
    {
        if (!handlers.TryGetValue(typeof(T), out var list))
        {
            Log.Error($"EventBus: Unsubscribe failed, no event of type {typeof(T).Name}");
            return;
        }
        list.Remove(action);
        if (list.Count == 0)
            handlers.Remove(typeof(T));
    }

    // Looks the list up again for each handler, because a handler may subscribe or unsubscribe others. When the last one is unsubscribed,
    // the list is removed.
    static void Call<T>(Dictionary<Type, List<Delegate>> handlers, T payload, Action<Delegate, T> call)
    {
        for (var i = 0; handlers.TryGetValue(typeof(T), out var list) && i < list.Count; i++)
        {
            try
            {
                call(list[i], payload);
            }
            catch (Exception failure)
            {
                Log.Error(failure, $"handler of {typeof(T).Name}");
            }
        }
    }
}

public static class Listeners
{
    /// <summary>Calls a handler at every event of this type, for as long as the component lives.</summary>
    public static void Listen<T>(this Component listener, Action<T> handler) where T : struct, IEvent
    {
        var bus = EventBus.Instance;
        bus.Subscribe(handler);
        listener.Gone += () => bus.Unsubscribe(handler);
    }

    /// <inheritdoc cref="Listen{T}(Component, Action{T})"/>
    public static void Listen<T>(this Component listener, Action handler) where T : struct, IEvent
    {
        var bus = EventBus.Instance;
        bus.Subscribe<T>(handler);
        listener.Gone += () => bus.Unsubscribe<T>(handler);
    }
}

/// <summary>Marks the types of events that the <see cref="EventBus"/> can carry.</summary>
public interface IEvent;
