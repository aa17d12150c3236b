using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>
/// Decides which design is played on which level and for how long, and writes the level tables. Difficulty rises in waves of ten levels:
/// levels that end in 5 are hard, those that end in 9 are very hard, and an easy one follows.
/// </summary>
sealed partial class Tables
{
    /// <summary>Number of rows in the ordinary level table.</summary>
    public const int RowCount = 1350;

    /// <summary>Number of levels at the beginning that all have different designs.</summary>
    public const int FreshLevelCount = 300;

    /// <summary>
    /// The fewest levels between two uses of the same design. Up to level <see cref="FreshLevelCount"/>, no design is used twice.
    /// </summary>
    public const int MinReuseDistance = 150;

    /// <summary>
    /// Number of rows in the table that can give a level several vehicles. The game never plays its last row, so it has one row more than
    /// the ordinary level table.
    /// </summary>
    const int StagedRowCount = RowCount + 1;

    /// <summary>Number of rows in each table that starts over after its last level.</summary>
    const int LoopRowCount = 100;

    /// <summary>Number of vehicles in a convoy, which is a level with several vehicles.</summary>
    public const int ConvoySize = 3;

    const int FirstConvoyLevel = 36;

    /// <summary>
    /// The designs of the first levels, which teach the game. They have been tried out in this order, so new designs never replace them.
    /// </summary>
    static readonly int[] beginning = [1, 611, 30, 2, 599, 40, 3, 47, 600, 4, 49, 748, 1628, 5, 752, 604, 601, 6, 755, 46];

    readonly LevelLibrary library;
    readonly IReadOnlyDictionary<int, Rating> ratings;
    readonly List<Recipe> recipes = Recipe.ReadAll();
    readonly Dictionary<int, int> lessons;
    readonly Dictionary<string, int> known = [];
    readonly List<int[]> convoys;
    readonly List<int> stock;
    readonly int easyConvoyCount, seed;
    readonly Dictionary<int, int> lastPlayed = [];
    readonly Dictionary<int, int[]> followers = [];
    Pauses pauses;

    /// <param name="seed">Each seed leads to another order of the levels.</param>
    public Tables(LevelLibrary library, IReadOnlyDictionary<int, Rating> ratings, int seed)
    {
        (this.library, this.ratings, this.seed) = (library, ratings, seed);
        lessons = recipes.Where(recipe => recipe.Level > 0).ToDictionary(recipe => recipe.Level, recipe => recipe.Ids[0]);
        foreach (var lesson in recipes.Where(recipe => recipe.Level > 0).OrderBy(recipe => recipe.Level))
            foreach (var feature in FeaturesOf(lesson.Ids[0]))
                known.TryAdd(feature, lesson.Level);
        pauses = new(known);
        var stagedRecipes = recipes.Where(recipe => recipe.Staged).ToList();
        convoys = MakeConvoys([.. stagedRecipes.SelectMany(Made).Where(IsFair)]);
        easyConvoyCount = stagedRecipes.Where(recipe => recipe.Preparation == 1).SelectMany(Made).Count() / (ConvoySize - 1);
        var stagedIds = stagedRecipes.SelectMany(recipe => recipe.AllIds());
        stock = [.. library.Levels.Keys.Except(stagedIds).Except(lessons.Values).Where(IsFair).Order()];
        for (var level = 1; level <= FreshLevelCount; level++)
            Plan.Add(Choose(level));
        Improve();
        for (var level = FreshLevelCount + 1; level <= StagedRowCount; level++)
            Plan.Add(Choose(level));
    }

    /// <summary>
    /// The ID of the design on each level, beginning with the first. If a level has several vehicles, it's the design of the first one.
    /// </summary>
    public List<int> Plan { get; } = [];

    /// <summary>Descriptions of the rules that the first levels break in their current order.</summary>
    public IEnumerable<string> Faults
    {
        get
        {
            var first = Plan.Take(FreshLevelCount).ToList();
            return Rules.BrokenByPauses(first.ConvertAll(ThingsOf))
                .Concat(Rules.BrokenByWaves(first.ConvertAll(id => ratings[id].Difficulty)))
                .Concat(Rules.BrokenByPlans(first.ConvertAll(id => ratings[id].Preparation)));
        }
    }

    /// <summary>
    /// Returns the time limit for a design on a level, in seconds. The first levels have plenty of time. Later, it's about one and a half
    /// times what people who think ahead usually need, and enough for their slow games, too. The game gives such people a tenth less,
    /// because they win most levels at the first try.
    /// </summary>
    public int Seconds(int id, int level)
    {
        var rating = ratings[id];
        var thinking = Math.Max(rating.ThinkerSeconds * (level % 10 is 5 or 9 ? 1.5 : 1.6), rating.SlowThinkerSeconds * 1.15);
        if (level > beginning.Length)
            return Math.Clamp(RoundUp(thinking), 50, SimulatedPlayer.Patience);
        var drops = rating.Drops + (rating.Effort - rating.Drops) * 0.5;
        var patience = level <= 5 ? 3 : 2.2;
        var least = level switch { <= 5 => 180, <= 10 => 120, _ => 80 };
        var seconds = Math.Max(20 + rating.BoardingSeconds + patience * CasualPlayer.DropTime * drops, thinking);
        return Math.Clamp(RoundUp(seconds), least, SimulatedPlayer.Patience);

        static int RoundUp(double seconds) => (int)Math.Ceiling(seconds / 5) * 5;
    }

    /// <summary>IDs of the recipe's designs that have already been made.</summary>
    IEnumerable<int> Made(Recipe recipe) => recipe.AllIds().Where(library.Levels.ContainsKey);

    /// <summary>Combines designs into levels with several vehicles.</summary>
    List<int[]> MakeConvoys(List<int> designs)
    {
        // In a level with several vehicles, the last one is among those for which players have to plan furthest ahead.
        var last = designs.OrderByDescending(id => ratings[id].Preparation).Take(designs.Count / ConvoySize)
            .OrderBy(id => ratings[id].Preparation).ThenBy(id => ratings[id].Difficulty).ToList();
        var others = designs.Except(last).Chunk(ConvoySize - 1).Select(ids => ids.OrderBy(id => ratings[id].Difficulty));
        return [.. others.Zip(last, (first, id) => first.Append(id).ToArray())];
    }

    int Choose(int level)
    {
        var id = FixedDesign(level) ?? stock.Where(id => CanPlay(id, level)).MinBy(id => Misfit(id, level));
        if (IsConvoy(level))
            followers.TryAdd(id, ConvoyOf(level)[1..]);
        Note(id, level);
        return id;
    }

    void Note(int id, int level)
    {
        lastPlayed[id] = level;
        pauses.Meet(level, ThingsOf(id));
    }

    /// <summary>
    /// Exchanges designs between the first levels. They were chosen one after the other, and now that all are known, some suit another
    /// level better.
    /// </summary>
    void Improve()
    {
        var things = library.Levels.Keys.ToDictionary(id => id, ThingsOf);
        var free = Enumerable.Range(1, FreshLevelCount).Where(level => FixedDesign(level) is null);
        var exchange = new Exchange(Plan, known, id => things[id], OwnMisfit, Likeness, seed);
        exchange.Improve([.. free], [.. stock.Except(Plan)], CanPlay);
        lastPlayed.Clear();
        pauses = new(known);
        foreach (var (index, id) in Plan.Index())
            Note(id, index + 1);

        bool CanPlay(int id, int level) => things[id].All(thing => IsKnown(thing, level));
    }

    /// <summary>
    /// The vehicles and special features in a design, and in the designs that follow it if its level has several vehicles.
    /// </summary>
    string[] ThingsOf(int id) => [.. followers.GetValueOrDefault(id, []).Prepend(id).SelectMany(FeaturesOf).Distinct()];

    /// <summary>
    /// The design that a level must have, because the level is one of the first, introduces something or has several vehicles. Null for all
    /// other levels, whose designs are chosen to go with these.
    /// </summary>
    int? FixedDesign(int level) => level <= beginning.Length ? beginning[level - 1]
        : lessons.TryGetValue(level, out var lesson) ? lesson
        : IsConvoy(level) ? ConvoyOf(level)[0]
        : null;

    /// <summary>
    /// Returns the designs of a level with several vehicles. The easy groups of vehicles come first, once each, and bring back vehicles
    /// that were introduced before. After that, all other groups take turns.
    /// </summary>
    int[] ConvoyOf(int level)
    {
        var number = (level - FirstConvoyLevel) / 10;
        if (number < easyConvoyCount)
            return convoys[number];
        var otherCount = convoys.Count - easyConvoyCount;
        return convoys[easyConvoyCount + (number - easyConvoyCount) % otherCount];
    }

    IEnumerable<string> FeaturesOf(int id) => Features.Of(library.Levels[id].Design, library.Vehicles);

    bool IsConvoy(int level) => level >= FirstConvoyLevel && level % 10 == 6 && !lessons.ContainsKey(level);

    bool CanPlay(int id, int level)
    {
        var returnsTooSoon = lastPlayed.TryGetValue(id, out var last) && (level <= FreshLevelCount || level - last < MinReuseDistance);
        return !returnsTooSoon && FeaturesOf(id).All(feature => IsKnown(feature, level));
    }

    /// <summary>
    /// Whether a thing was introduced before a level. Things without an introduction count as known after the first 100 levels.
    /// </summary>
    bool IsKnown(string thing, int level) => known.GetValueOrDefault(thing, 100) < level;

    /// <summary>
    /// Returns how badly a design would suit a level, given the designs that have already been chosen for the levels around it.
    /// </summary>
    double Misfit(int id, int level)
    {
        var design = library.Levels[id].Design;
        var misfit = OwnMisfit(id, level) - pauses.Missed(level, FeaturesOf(id)) * (level % 10 == 9 ? 0.5 : 1);
        for (var distance = 1; distance <= Exchange.Near; distance++)
        {
            if (level > distance)
                misfit += Likeness(id, Plan[level - distance - 1]) / distance;
            if (FixedDesign(level + distance) is { } next)
                misfit += Likeness(id, next) / distance;
        }
        misfit += Exchange.SameVehiclePenalty * Plan.TakeLast(Exchange.Memory).Count(recent =>
            library.Levels[recent].Design.seatPanelNumber == design.seatPanelNumber);
        // Players should meet every design before any comes back, so a design that was played before fits worse.
        return lastPlayed.TryGetValue(id, out var last) ? misfit + 6 + 2.0 * MinReuseDistance / (level - last) : misfit;
    }

    /// <summary>
    /// Returns how badly a design suits a level, regardless of the designs on other levels. It may be too hard or too easy, or have seats
    /// that don't matter.
    /// </summary>
    double OwnMisfit(int id, int level)
    {
        var design = library.Levels[id].Design;
        var (preparation, drops, difficulty) = TargetDifficulty.Of(level);
        var rating = ratings[id];
        // In a good level every seat matters, and most of them have to move.
        var nearestGoodDrops = Math.Clamp(rating.Drops, drops - 1, drops + 1);
        var misfit = 4 * Math.Abs(rating.Preparation - preparation) + Math.Abs(rating.Drops - nearestGoodDrops)
            + 0.7 * Math.Abs(rating.Difficulty - difficulty) + rating.IdleShare + 1.5 * rating.StillShare + 4 * rating.IdleKinds.Length;
        // The game announces levels that end in 5 or 9 as hard, so they must be.
        if (level % 10 is 5 or 9)
            misfit += 8 * Math.Max(0, difficulty - 0.2 - rating.Difficulty);
        // Before level 60, somebody who sees only two moves ahead should win at least half of the games.
        if (level < 60)
        {
            var wins = rating.TwoAheadGames.Count(game => game.Seconds <= Seconds(id, level));
            misfit += 8 * Math.Max(0, 0.5 - wins / (double)Rating.GameCount);
        }
        // Levels that end in 0 are a rest after a very hard one, so players should see at a glance what there is to do.
        if (level % 10 == 0)
            misfit += 0.15 * Math.Max(0, design.seatData.Count - 7);
        // The game announces special vehicles, above all those on levels that end in 5 and 9. So ordinary vehicles fit worse there.
        var isOrdinaryVehicle = design.seatPanelNumber is < 5 or 11 or 16;
        if (level > 24 && level % 10 is 5 or 9 && isOrdinaryVehicle)
            misfit += 0.4;
        return misfit;
    }

    /// <summary>Returns how alike two designs are. Players would find it boring to meet similar ones soon after each other.</summary>
    double Likeness(int id, int otherId)
    {
        var design = library.Levels[id].Design;
        var other = library.Levels[otherId].Design;
        var sameVehicle = other.seatPanelNumber == design.seatPanelNumber ? 1 : 0;
        var sharedColors = Colors(other).Intersect(Colors(design)).Count();
        var sharedKinds = Features.Kinds(other).Intersect(Features.Kinds(design)).Count(kind => kind != "double seats");
        return sameVehicle + 0.1 * sharedColors + 0.15 * sharedKinds;

        static IEnumerable<int> Colors(LevelDesign design) => design.seatData.Select(seat => seat.colorNumber).Where(color => color < 7);
    }

    /// <summary>The time limit of a level in seconds, for all of its vehicles together.</summary>
    int TotalSeconds(int id, int level) => Seconds(id, level) + followers.GetValueOrDefault(id, []).Sum(next => Seconds(next, level));

    /// <summary>Whether people who think ahead have won all their simulated games of a design.</summary>
    bool IsFair(int id) => double.IsFinite(ratings[id].SlowThinkerSeconds);
}
