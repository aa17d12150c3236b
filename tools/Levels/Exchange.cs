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
            // The square makes the first levels more likely.
            var level = free[(int)(free.Length * Math.Pow(random.NextDouble(), 2))];
            // The new design comes from another level, the partner, or it's a spare one. Then the partner is 0.
            var other = random.Next(free.Length + spare.Length);
            var spareIndex = other - free.Length;
            var partner = spareIndex < 0 ? free[other] : 0;
            var old = plan[level - 1];
            var next = partner > 0 ? plan[partner - 1] : spare[spareIndex];
            if (old == next || !canPlay(next, level))
                continue;
            if (partner > 0 && !canPlay(old, partner))
                continue;
            var changed = things(old).Except(things(next)).Concat(things(next).Except(things(old))).ToList();
            var before = Cost();
            SetDesigns(next, old);
            var worse = Cost() - before;
            if (worse > 0 && random.NextDouble() >= ChanceToKeep(worse, round))
                SetDesigns(old, next);
            else if (partner == 0)
                spare[spareIndex] = old;

            double Cost() => CostAround(level) + (partner > 0 ? CostAround(partner) : 0) + changed.Sum(PauseCost);

            void SetDesigns(int here, int there)
            {
                Move(level, here);
                if (partner > 0)
                    Move(partner, there);
            }
        }
    }

    /// <summary>Returns how likely an exchange is kept that makes the order of the levels worse by this much.</summary>
    static double ChanceToKeep(double worse, int round)
    {
        var tolerance = StartTolerance * Math.Pow(EndTolerance / StartTolerance, round / (double)Rounds);
        return Math.Exp(-worse / tolerance);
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
            {
                levels = new bool[plan.Count + 1];
                met.Add(thing, levels);
            }
            levels[level] = isThere;
        }
    }

    double CostAround(int level)
    {
        var id = plan[level - 1];
        var sum = misfit(id, level);
        for (var other = Math.Max(1, level - Memory); other <= Math.Min(plan.Count, level + Memory); other++)
        {
            if (other == level)
                continue;
            var otherId = plan[other - 1];
            var distance = Math.Abs(level - other);
            var likenessPenalty = distance <= Near ? likeness(id, otherId) / distance : 0;
            // The first thing in a design is its vehicle.
            var vehiclePenalty = things(id)[0] == things(otherId)[0] ? SameVehiclePenalty : 0;
            sum += likenessPenalty + vehiclePenalty;
        }
        return sum;
    }

    static Func<int, int, double> Remember(Func<int, int, double> figure)
    {
        var known = new Dictionary<(int, int), double>();
        return (a, b) =>
        {
            if (!known.TryGetValue((a, b), out var result))
            {
                result = figure(a, b);
                known[(a, b)] = result;
            }
            return result;
        };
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
                if (level <= lesson + 10)
                    soon++;
                sum += 2 * Math.Max(0, level - last - 24);
                last = level;
            }
        return sum + 30 * Math.Max(0, 2 - soon) + (soon == 2 ? 1 : 0);
    }
}
