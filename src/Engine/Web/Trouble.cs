namespace CoachHop.Engine;

/// <summary>
/// Simulates faults of everything outside the game, such as the store or a server, for tests and testers. Each of these has a name:
/// "store", or the path of a request, such as "/v3/open". A fault that <see cref="Always"/> sets for <see cref="Network"/> applies to all
/// of them.
/// </summary>
public sealed class Trouble
{
    public const string Network = "network";

    readonly Dictionary<string, Turn> always = [];
    readonly Dictionary<string, Queue<(Turn Turn, Reply? Reply)>> next = [];

    /// <summary>Seconds by which <see cref="Turn.Late"/> delays an answer.</summary>
    public double Lateness { get; set; } = 12;

    /// <summary>Sets how something outside the game behaves from now on.</summary>
    public void Always(string what, Turn turn) => always[what] = turn;

    /// <summary>Sets the results of the next calls, one for each call. Later calls behave as before.</summary>
    public void Then(string what, params ReadOnlySpan<Turn> turns)
    {
        foreach (var turn in turns)
            Queue(what).Enqueue((turn, null));
    }

    /// <summary>Answers the next call with this reply, without sending the request.</summary>
    public void Then(string what, Reply reply) => Queue(what).Enqueue((Turn.Usual, reply));

    /// <summary>How something outside the game behaves if nothing else was set for the next call.</summary>
    public Turn Of(string what) => always.GetValueOrDefault(Network) is not Turn.Usual and var all ? all : always.GetValueOrDefault(what);

    /// <summary>
    /// Returns how the next call will go. Code that simulates something outside the game must call this exactly once for each simulated
    /// call.
    /// </summary>
    public Turn Next(string what) => Next(what, out _);

    internal Turn Next(string what, out Reply? reply)
    {
        reply = null;
        if (!next.TryGetValue(what, out var turns) || !turns.TryDequeue(out var arranged))
            return Of(what);
        reply = arranged.Reply;
        return arranged.Turn;
    }

    Queue<(Turn, Reply?)> Queue(string what)
    {
        if (!next.TryGetValue(what, out var turns))
            next.Add(what, turns = new());
        return turns;
    }
}
