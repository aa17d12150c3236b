namespace CoachHop.Levels;

/// <summary>
/// Rules that the first levels have to keep. The tool searches for an order of the levels that keeps all rules, and tests check the tables
/// that are shipped. Each method returns descriptions of what breaks its rule.
/// </summary>
public static class Rules
{
    static readonly (int First, int Last, double Usual, double VeryHard)[] plans =
        [(21, 49, 2.5, 3.5), (51, 99, 3, 4), (101, 149, 3.5, 4.5), (151, 299, 4, 5)];

    /// <summary>Checks that new things, such as kinds of seats, come back soon, and that nothing stays away for long.</summary>
    /// <param name="levels">The vehicles, kinds of seats and so on that players meet on each level, beginning with the first.</param>
    public static IEnumerable<string> BrokenByPauses(IReadOnlyCollection<IEnumerable<string>> levels) => Encounters.In(levels)
        .Where(thing => thing is not { SoonCount: >= 2, LongestPause: <= 27 })
        .Select(thing => $"{thing.Thing}, new on level {thing.FirstLevel}, comes back {thing.SoonCount} times in the next ten levels "
            + $"and stays away for {thing.LongestPause}.");

    /// <summary>Checks that difficulty comes in waves: the last digit of a level says how hard it is meant to be.</summary>
    /// <param name="levels">The difficulty of each level, beginning with the first.</param>
    public static IEnumerable<string> BrokenByWaves(IEnumerable<double> levels)
    {
        // Leave out the levels in which players still learn the game.
        var rows = levels.Select((difficulty, index) => (Level: index + 1, Difficulty: difficulty)).Skip(24).ToList();
        var waves = rows.ToLookup(row => row.Level % 10, row => row.Difficulty);
        var ordinary = rows.Where(row => row.Level % 10 is not (0 or 5 or 6 or 9)).ToList();
        var usual = ordinary.Average(row => row.Difficulty);

        foreach (var (level, difficulty) in rows.Where(row => row.Level % 10 == 9))
        {
            var usualNearby = ordinary.Where(row => Math.Abs(row.Level - level) < 15).Average(row => row.Difficulty);
            if (difficulty <= usualNearby + 0.5)
                yield return $"Level {level} isn't very hard.";
        }
        var hard = waves[5].Average();
        if (hard <= usual + 0.5 || waves[9].Average() <= hard + 0.3)
            yield return "Hard levels are hardly harder than others.";
        if (waves[0].Average() >= usual - 0.3)
            yield return "Nobody can rest after a very hard level.";
    }

    /// <summary>Checks that later levels need longer plans, so that players have to think further ahead.</summary>
    /// <param name="levels">The <see cref="Rating.Preparation"/> of each level, beginning with the first.</param>
    public static IEnumerable<string> BrokenByPlans(IReadOnlyList<int> levels)
    {
        foreach (var (first, last, usual, veryHard) in plans)
        {
            var usualMean = Mean(digit => digit is not (0 or 5 or 6 or 9));
            var veryHardMean = Mean(digit => digit == 9);
            if (Math.Abs(usualMean - usual) > 0.3 || Math.Abs(veryHardMean - veryHard) > 0.5)
                yield return $"Levels {first} to {last} ask for plans of {usualMean:0.0} drops, very hard ones of {veryHardMean:0.0}.";

            double Mean(Predicate<int> isMeant) => Enumerable.Range(first, last - first + 1)
                .Where(level => isMeant(level % 10)).Average(level => levels[level - 1]);
        }
    }
}
