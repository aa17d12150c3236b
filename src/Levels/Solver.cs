using CoachHop.Game.Board;

namespace CoachHop.Levels;

/// <summary>
/// Looks for the fewest drops that win a board. It goes on from all good positions of one drop to those of the next and keeps only the
/// most promising ones, so that it finds a short way rather than surely the shortest. Not for use by two threads at once.
/// </summary>
/// <param name="width">How many positions it keeps after each drop. More take longer and find shorter ways.</param>
public sealed class Solver(int width = 300)
{
    readonly HashSet<ulong> seen = [], foundPrints = [];

    /// <summary>Positions as a drop leaves them, before anybody gets in. Most drops lead to one that was tried.</summary>
    readonly HashSet<ulong> tried = [];
    readonly List<(int Cost, ulong Print, Step Step)> found = [];

    /// <summary>How the positions of all layers came about; those of the layer in work begin at <see cref="layer"/>.</summary>
    readonly List<Step> steps = [];
    readonly List<Drop> drops = [];
    int layer;
    List<BoardState> positions = [], next = [];

    /// <summary>The moves that win, or null when none were found within so many drops.</summary>
    /// <param name="start">Stays as it is.</param>
    public List<Move>? Solve(BoardState start, int limit = 40)
    {
        var first = start.Copy();
        first.Settle();
        if (first.IsWon)
            return [];
        (positions, next) = ([first], []);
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
            foundPrints.Clear();
            for (var parent = layer; parent < steps.Count; parent++)
                if (Expand(parent, trial) is { } last)
                    return last.Trace(steps);
            KeepBest();
        }
        return null;
    }

    /// <summary>Tries every drop from a position. Returns the one that wins.</summary>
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
            var print = trial.Fingerprint();
            if (!seen.Contains(print) && foundPrints.Add(print))
                found.Add((4 * (trial.Places - trial.SeatedCount) + 5 * Outlook.Blockers(trial), print, new(parent, drop)));
        }
        return null;
    }

    /// <summary>Makes the best of the found drops once more, to go on from there.</summary>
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
        (positions, next, layer) = (next, positions, begin);
    }
}
