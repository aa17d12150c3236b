namespace CoachHop.Levels;

/// <summary>
/// Improves the level table by exchanging designs between levels. The design that suits one level best may be needed more on another. The
/// exchanges also bring new things, such as vehicles, back soon, and keep anything from staying away for long.
/// </summary>
/// <param name="plan">The IDs of the levels' designs, beginning with level 1. <see cref="Improve"/> changes them.</param>
/// <param name="known">The level that introduces each thing, such as a vehicle or a kind of seat.</param>
/// <param name="things">Returns the things that players meet in a design.</param>
/// <param name="misfit">Returns how badly a design suits a level, regardless of the designs on other levels.</param>
/// <param name="likeness">
/// Returns how alike two designs are. Players would find it boring to meet similar ones soon after each other.
/// </param>
sealed class Exchange(List<int> plan, IReadOnlyDictionary<string, int> known, Func<int, string[]> things, Func<int, int, double> misfit,
    Func<int, int, double> likeness, int seed)
{
    /// <summary>
    /// At the beginning of the search, two levels may still be exchanged if that makes the order of the levels worse by about this much. If
    /// only improvements were accepted, the search would soon be stuck.
    /// </summary>
    const double StartTolerance = 5;

    /// <summary>
    /// At the end of the search, two levels may still be exchanged if that makes the order of the levels worse by about this much.
    /// </summary>
    const double EndTolerance = 0.05;

    const int Rounds = 3_000_000;

    /// <summary>Number of levels within which players notice that two designs are alike.</summary>
    public const int Near = 3;

    /// <summary>Number of levels within which players notice that a vehicle comes again.</summary>
    public const int Memory = 15;

    public const double SameVehiclePenalty = 0.25;

    readonly Random random = new(seed);
    readonly Dictionary<string, bool[]> met = [];
    readonly Func<int, int, double> misfit = Remember(misfit), likeness = Remember(likeness);

    /// <param name="free">Levels whose designs may be exchanged.</param>
    /// <param name="spare">Designs that are on no level yet.</param>
    /// <param name="canPlay">Returns whether everything in a design has been introduced before the given level.</param>
    public void Improve(int[] free, int[] spare, Func<int, int, bool> canPlay)
    {
        foreach (var (index, id) in plan.Index())
            Mark(index + 1, id, true);
        for (var round = 0; round < Rounds; round++)
        {
            var level = free[(int)(free.Length * Math.Pow(random.NextDouble(), 2))];
            var other = random.Next(free.Length + spare.Length);
            var old = plan[level - 1];
            var next = other < free.Length ? plan[free[other] - 1] : spare[other - free.Length];
            var partner = other < free.Length ? free[other] : 0;
            if (old == next || !canPlay(next, level) || partner > 0 && !canPlay(old, partner))
                continue;
            var changed = things(old).Union(things(next)).Except(things(old).Intersect(things(next))).ToList();
            var before = Cost();
            Put(next, old);
            var worse = Cost() - before;
            if (worse > 0 && random.NextDouble()
                >= Math.Exp(-worse / (StartTolerance * Math.Pow(EndTolerance / StartTolerance, round / (double)Rounds))))
                Put(old, next);
            else if (partner == 0)
                spare[other - free.Length] = old;

            double Cost() => CostAround(level) + (partner > 0 ? CostAround(partner) : 0) + changed.Sum(PauseCost);

            void Put(int here, int there)
            {
                Move(level, here);
                if (partner > 0)
                    Move(partner, there);
            }
        }
    }

    void Move(int level, int id)
    {
        Mark(level, plan[level - 1], false);
        plan[level - 1] = id;
        Mark(level, id, true);
    }

    void Mark(int level, int id, bool isThere)
    {
        foreach (var thing in things(id))
        {
            if (!met.TryGetValue(thing, out var levels))
                met.Add(thing, levels = new bool[plan.Count + 1]);
            levels[level] = isThere;
        }
    }

    double CostAround(int level)
    {
        var sum = misfit(plan[level - 1], level);
        for (var other = Math.Max(1, level - Memory); other <= Math.Min(plan.Count, level + Memory); other++)
            if (Math.Abs(level - other) is var distance and > 0)
                sum += (distance <= Near ? likeness(plan[level - 1], plan[other - 1]) / distance : 0)
                    + (things(plan[level - 1])[0] == things(plan[other - 1])[0] ? SameVehiclePenalty : 0);
        return sum;
    }

    static Func<int, int, double> Remember(Func<int, int, double> figure)
    {
        var known = new Dictionary<(int, int), double>();
        return (a, b) => known.TryGetValue((a, b), out var old) ? old : known[(a, b)] = figure(a, b);
    }

    double PauseCost(string thing)
    {
        var levels = met[thing];
        var lesson = known.GetValueOrDefault(thing, Array.IndexOf(levels, true));
        var last = lesson;
        var soon = 0;
        var sum = 0.0;
        for (var level = lesson + 1; level <= levels.Length; level++)
            if (level == levels.Length || levels[level])
            {
                soon += level <= lesson + 10 ? 1 : 0;
                sum += 2 * Math.Max(0, level - last - 24);
                last = level;
            }
        return sum + 30 * Math.Max(0, 2 - soon) + (soon == 2 ? 1 : 0);
    }
}
