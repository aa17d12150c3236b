namespace CoachHop.Engine;

/// <summary>
/// Lets what lies outside the game behave badly, for tests and testers. Each outside thing has a name: "store", "ads", or the path of a
/// request, such as "/v3/open". <see cref="Network"/> stands for all of them.
/// </summary>
public sealed class Trouble
{
    public const string Network = "network";

    readonly Dictionary<string, Turn> always = [];
    readonly Dictionary<string, Queue<(Turn Turn, Reply? Reply)>> next = [];

    /// <summary>Seconds by which something late is late. Nobody here waits for that long.</summary>
    public double Lateness { get; set; } = 12;

    /// <summary>From now on it behaves like this.</summary>
    public void Always(string what, Turn turn) => always[what] = turn;

    /// <summary>The next calls go like this, one after the other, and all others as before.</summary>
    public void Then(string what, params ReadOnlySpan<Turn> turns)
    {
        foreach (var turn in turns)
            Queue(what).Enqueue((turn, null));
    }

    /// <summary>The next call gets this answer, and nobody else is asked.</summary>
    public void Then(string what, Reply reply) => Queue(what).Enqueue((Turn.Usual, reply));

    /// <summary>How it behaves when nothing was arranged for the next call.</summary>
    public Turn Of(string what) => always.GetValueOrDefault(Network) is not Turn.Usual and var all ? all : always.GetValueOrDefault(what);

    /// <summary>To be asked once for each call by whoever plays the outside thing.</summary>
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
