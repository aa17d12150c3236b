namespace CoachHop.Levels;

/// <summary>
/// Helps to choose designs for the levels, so that new things, such as kinds of seats, come back soon and nothing stays away for long.
/// </summary>
/// <param name="known">The level that introduces each thing, such as a vehicle or a kind of seat.</param>
sealed class Pauses(IReadOnlyDictionary<string, int> known)
{
    /// <summary>How often players should meet a new thing in the levels after its introduction.</summary>
    const int MinEncounters = 3;

    /// <summary>Number of levels after an introduction in which players should meet the new thing again.</summary>
    const int SoonLevelCount = 10;

    /// <summary>Number of levels without a thing after which players begin to miss it.</summary>
    const int Short = 12;

    /// <summary>Number of levels without a thing after which it becomes urgent to bring the thing back.</summary>
    const int Long = 20;

    readonly Dictionary<string, List<int>> met = [];

    public void Meet(int level, IEnumerable<string> things)
    {
        foreach (var thing in things)
            if (!met.TryGetValue(thing, out var levels))
                met.Add(thing, [level]);
            else if (levels[^1] != level)
                levels.Add(level);
    }

    /// <summary>
    /// Returns how much players miss some things when they reach a level. The higher the result, the better a design with these things fits
    /// there.
    /// </summary>
    public double Missed(int level, IEnumerable<string> things) => things.Sum(thing =>
    {
        if (!met.TryGetValue(thing, out var levels))
            return 0;
        var pause = level - levels[^1];
        var missed = 0.2 * Math.Max(0, pause - Short) + Math.Min(1.5 * Math.Max(0, pause - Long), 15);
        // A thing that has just been introduced becomes more urgent with each level, until players have met it often enough.
        if (known.TryGetValue(thing, out var lesson) && level - lesson <= SoonLevelCount)
        {
            var encounters = levels.Count(met => met > lesson);
            missed += Math.Max(0, MinEncounters - encounters) * (0.8 + 0.5 * (level - lesson));
        }
        return missed;
    });
}
