namespace CoachHop.Engine;

/// <summary>
/// Makes things outside the game behave badly, for tests and testers. Each such thing has a name: "store", or the path of a request, such
/// as "/v3/open". A turn that is set for <see cref="Network"/> with <see cref="Always"/> applies to all of them.
/// </summary>
public sealed class Trouble
{
    public const string Network = "network";

    readonly Dictionary<string, Turn> always = [];
    readonly Dictionary<string, Queue<(Turn Turn, Reply? Reply)>> next = [];

    /// <summary>Seconds by which <see cref="Turn.Late"/> delays an answer.</summary>
    public double Lateness { get; set; } = 12;

    /// <summary>Sets how an outside thing behaves from now on.</summary>
    public void Always(string what, Turn turn) => always[what] = turn;

    /// <summary>Sets how the next calls go, one after the other. Calls after these go as before.</summary>
    public void Then(string what, params ReadOnlySpan<Turn> turns)
    {
        foreach (var turn in turns)
            Queue(what).Enqueue((turn, null));
    }

    /// <summary>Answers the next call with this reply, without sending the request.</summary>
    public void Then(string what, Reply reply) => Queue(what).Enqueue((Turn.Usual, reply));

    /// <summary>How an outside thing behaves when nothing else was set for the next call.</summary>
    public Turn Of(string what) => always.GetValueOrDefault(Network) is not Turn.Usual and var all ? all : always.GetValueOrDefault(what);

    /// <summary>How the next call goes. Code that plays the outside thing must ask this exactly once for each call.</summary>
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
