namespace CoachHop.Levels;

/// <summary>Sees to it that what was new comes back soon, and that nothing stays away for long.</summary>
/// <param name="known">The level that introduced each thing.</param>
sealed class Pauses(IReadOnlyDictionary<string, int> known)
{
    /// <summary>Whoever has learned something meets it so often within the next levels.</summary>
    const int Meetings = 3, Soon = 10;

    /// <summary>After so many levels a thing begins to be missed, and after so many it must come.</summary>
    const int Short = 12, Long = 20;

    readonly Dictionary<string, List<int>> met = [];

    public void Meet(int level, IEnumerable<string> things)
    {
        foreach (var thing in things)
            if (!met.TryGetValue(thing, out var levels))
                met.Add(thing, [level]);
            else if (levels[^1] != level)
                levels.Add(level);
    }

    /// <summary>How glad players would be to meet these things again.</summary>
    public double Missed(int level, IEnumerable<string> things) => things.Sum(thing =>
    {
        if (!met.TryGetValue(thing, out var levels))
            return 0;
        var pause = level - levels[^1];
        var missed = 0.2 * Math.Max(0, pause - Short) + Math.Min(1.5 * Math.Max(0, pause - Long), 15);
        // What was just explained is wanted the more, the longer it doesn't come.
        if (known.TryGetValue(thing, out var lesson) && level - lesson <= Soon)
            missed += Math.Max(0, Meetings - levels.Count(met => met > lesson)) * (0.8 + 0.5 * (level - lesson));
        return missed;
    });
}
