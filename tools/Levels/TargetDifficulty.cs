namespace CoachHop.Levels;

static class TargetDifficulty
{
    /// <summary>
    /// Returns the figures that the <see cref="Rating"/> of a level's design should have. They grow slowly, and also rise and fall within
    /// every ten levels.
    /// </summary>
    public static (int Preparation, int Drops, double Difficulty) Of(int level)
    {
        // If the target is between 2 and 3 moves, some levels get 2 and others 3, evenly mixed.
        var mixed = level * 0.618 % 1;
        var preparation = (int)(Between(level, (36, 2.4), (50, 3.6), (100, 3.7), (149, 3.9), (150, 4.5), (300, 5)) + mixed);
        // The number of moves in a hard level until the next passengers can board. It's slightly smaller than in ordinary levels, because
        // hard levels take more moves in all. In very hard levels, it's greater by one.
        var hard = (int)(Between(level, (36, 2), (50, 3.2), (110, 3.4), (150, 4), (300, 4.5), (Tables.RowCount, 4.8)) + mixed);
        var difficulty = Between(level, (12, 3), (24, 3.4), (150, 4.8), (300, 5.4));
        return (level % 10, level) switch
        {
            (5, >= 25) => (hard, 8, difficulty + 1.2),
            (9, >= 29) => (hard + 1, 9, Math.Max(difficulty + 2, 6.5)),
            (0, >= 30) => (Math.Min(preparation - 1, 2), 5, difficulty - 1.4),
            _ => (preparation, 6, difficulty),
        };
    }

    /// <summary>Returns the figure for a level. Between two levels whose figures are given, it changes evenly.</summary>
    static double Between(int level, params ReadOnlySpan<(int Level, double Figure)> points)
    {
        var next = 0;
        while (next < points.Length && points[next].Level <= level)
            next++;
        if (next == 0 || next == points.Length)
            return points[Math.Max(next - 1, 0)].Figure;
        var (from, to) = (points[next - 1], points[next]);
        return from.Figure + (to.Figure - from.Figure) * (level - from.Level) / (to.Level - from.Level);
    }
}
