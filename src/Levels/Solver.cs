using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>
/// Searches for the fewest moves that win a level. After each move, the search keeps only the most promising positions and goes on from
/// them. It can therefore miss the shortest solution. Two threads can't use the same solver at the same time.
/// </summary>
/// <param name="width">Number of positions kept after each move. With more, the search takes longer and can find shorter solutions.</param>
public sealed class Solver(int width = 300)
{
    readonly HashSet<ulong> seen = [], foundFingerprints = [];

    /// <summary>
    /// Fingerprints of positions right after a move, before any passenger sets off. Many moves lead to a position that was already tried.
    /// The search skips them.
    /// </summary>
    readonly HashSet<ulong> tried = [];
    readonly List<(int Cost, ulong Print, Step Step)> found = [];

    /// <summary>
    /// For each position kept so far, the step that led to it. The positions after the latest move begin at <see cref="layer"/>.
    /// </summary>
    readonly List<Step> steps = [];
    readonly List<Drop> drops = [];
    int layer;
    List<BoardState> positions = [], next = [];

    /// <summary>Returns the moves that win, or null if no solution with at most <paramref name="limit"/> moves is found.</summary>
    /// <param name="start">The board to solve. It isn't changed.</param>
    public List<Move>? Solve(BoardState start, int limit = 40)
    {
        var first = start.Copy();
        first.Settle();
        if (first.IsWon)
            return [];
        positions = [first];
        next = [];
        tried.Clear();
        seen.Clear();
        seen.Add(first.Fingerprint());
        steps.Clear();
        steps.Add(default);
        layer = 0;
        var trial = start.Copy();
        for (; limit > 0 && layer < steps.Count; limit--)
        {
            found.Clear();
            foundFingerprints.Clear();
            for (var parent = layer; parent < steps.Count; parent++)
                if (Expand(parent, trial) is { } last)
                    return last.Trace(steps);
            KeepBest();
        }
        return null;
    }

    /// <summary>Tries every move from a position. Returns the move that wins, or null if none does.</summary>
    Step? Expand(int parent, BoardState trial)
    {
        var position = positions[parent - layer];
        var start = position.Fingerprint();
        Drop.Find(position, drops);
        foreach (var drop in drops)
        {
            if (!tried.Add(position.FingerprintWith(drop.Seat, drop.Move.To, start)))
                continue;
            drop.Play(position, trial);
            if (trial.IsWon)
                return new(parent, drop);
            var fingerprint = trial.Fingerprint();
            if (seen.Contains(fingerprint) || !foundFingerprints.Add(fingerprint))
                continue;
            var freePlaceCount = trial.PlaceCount - trial.SeatedCount;
            var cost = 4 * freePlaceCount + 5 * Obstruction.CountBlockers(trial);
            found.Add((cost, fingerprint, new(parent, drop)));
        }
        return null;
    }

    /// <summary>Makes the most promising moves again, so that the search can go on from the positions after them.</summary>
    void KeepBest()
    {
        found.Sort(static (a, b) => a.Cost != b.Cost ? a.Cost.CompareTo(b.Cost) : a.Print.CompareTo(b.Print));
        var count = Math.Min(found.Count, width);
        var begin = steps.Count;
        for (var i = 0; i < count; i++)
        {
            var step = found[i].Step;
            var parent = positions[step.Parent - layer];
            if (next.Count == i)
                next.Add(parent.Copy());
            step.Drop.Play(parent, next[i]);
            steps.Add(step);
            seen.Add(found[i].Print);
        }
        (positions, next) = (next, positions);
        layer = begin;
    }
}
