namespace CoachHop.Engine;

/// <summary>
/// Simulates faults of everything outside the game, such as the store or a server, for tests and testers. Each of these has a name:
/// "store", or the path of a request, such as "/v3/open". A fault that <see cref="SetAlways"/> sets for <see cref="Network"/> applies to
/// all of them.
/// </summary>
public sealed class Trouble
{
    public const string Network = "network";

    readonly Dictionary<string, CallOutcome> always = [];
    readonly Dictionary<string, Queue<(CallOutcome Outcome, Reply? Reply)>> next = [];

    /// <summary>Seconds by which <see cref="CallOutcome.Late"/> delays an answer.</summary>
    public double Lateness { get; set; } = 12;

    /// <summary>Sets how something outside the game behaves from now on.</summary>
    public void SetAlways(string what, CallOutcome outcome) => always[what] = outcome;

    /// <summary>Sets the results of the next calls, one for each call. Later calls behave as before.</summary>
    public void SetNext(string what, params ReadOnlySpan<CallOutcome> outcomes)
    {
        foreach (var outcome in outcomes)
            Queue(what).Enqueue((outcome, null));
    }

    /// <summary>Answers the next call with this reply, without sending the request.</summary>
    public void SetNext(string what, Reply reply) => Queue(what).Enqueue((CallOutcome.Usual, reply));

    /// <summary>How something outside the game behaves if nothing else was set for the next call.</summary>
    public CallOutcome GetDefault(string what)
    {
        var ofNetwork = always.GetValueOrDefault(Network);
        return ofNetwork != CallOutcome.Usual ? ofNetwork : always.GetValueOrDefault(what);
    }

    /// <summary>
    /// Returns how the next call will go. Code that simulates something outside the game must call this exactly once for each simulated
    /// call.
    /// </summary>
    public CallOutcome TakeNext(string what) => TakeNext(what, out _);

    internal CallOutcome TakeNext(string what, out Reply? reply)
    {
        reply = null;
        if (!next.TryGetValue(what, out var outcomes) || !outcomes.TryDequeue(out var arranged))
            return GetDefault(what);
        reply = arranged.Reply;
        return arranged.Outcome;
    }

    Queue<(CallOutcome, Reply?)> Queue(string what)
    {
        if (!next.TryGetValue(what, out var outcomes))
            next.Add(what, outcomes = new());
        return outcomes;
    }
}
