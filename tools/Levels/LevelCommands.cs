using System.Collections.Concurrent;

namespace CoachHop.Levels;

/// <summary>Carries out a designer's commands, such as "make", "rate" and "check".</summary>
sealed class LevelCommands(LevelLibrary library, Work work)
{
    /// <summary>Number of orders of the levels that are tried, to find one that keeps every rule.</summary>
    const int OrderCount = 20;

    /// <summary>
    /// Makes the designs of the given recipes, except those that exist already. Each design is stored as soon as it is ready.
    /// </summary>
    public void Make(List<string> names)
    {
        var recipes = Recipe.ReadAll();
        if (names.Find(name => name != "all" && !recipes.Exists(recipe => recipe.Name == name)) is { } unknown)
            throw new ArgumentException($"There is no recipe \"{unknown}\".");
        var missing = recipes.Where(recipe => names.Contains("all") || names.Contains(recipe.Name))
            .SelectMany(recipe => recipe.AllIds().Select(id => (Recipe: recipe, Id: id)))
            .Where(wanted => !library.Levels.ContainsKey(wanted.Id) && !wanted.Recipe.Dropped.Contains(wanted.Id))
            // Take turns between the recipes, so that there are some designs of each if the designer stops early.
            .OrderBy(wanted => wanted.Id - wanted.Recipe.Ids[0]).ToList();
        var known = library.Levels.Values.Select(Key).ToHashSet();
        work.Each("made", missing, (wanted, stop) =>
        {
            for (var seed = wanted.Id; !stop.IsCancellationRequested && seed < wanted.Id + 20_000; seed += 1000)
            {
                if (new Maker(wanted.Recipe, library.Vehicles, seed).Make(stop) is not { } level)
                    continue;
                level.Design.ID = wanted.Id;
                lock (known)
                    if (known.Add(Key(level)))
                    {
                        library.Save(level);
                        return;
                    }
            }
            if (!stop.IsCancellationRequested)
                Console.Error.WriteLine($"\nThe recipe \"{wanted.Recipe.Name}\" gave nothing for {wanted.Id}.");
        });

        string Key(Level level) => Twins.Key(level.Design, library.Vehicles[level.Design.seatPanelNumber]);
    }

    public void Rate(List<string> names)
    {
        Console.WriteLine("   ID  vehicle        seats  drops  planned  preparation  effort  stuck  rush  idle  boarding  difficulty"
            + "  without a difference");
        foreach (var (level, rating) in Ratings(Choose(names)).OrderBy(row => row.Rating.Difficulty))
        {
            var vehicle = library.Vehicles[level.Design.seatPanelNumber];
            Console.WriteLine($"{level.Design.ID,5}  {vehicle.Kind,-14} {level.Design.seatData.Count,5}  {rating.Drops,5}"
                + $"  {rating.ThinkerDrops,7}  {rating.Preparation,11}  {rating.Effort,6:0.0}  {rating.StuckShare,5:0%}"
                + $"  {rating.RushShare,4:0%}  {rating.IdleShare,4:0%}  {rating.BoardingSeconds,6:0} s"
                + $"  {rating.Difficulty,10:0.0}  {string.Join(", ", rating.IdleKinds)}");
        }
    }

    public void Draw(string folder, List<string> names) => Drawing.Write(Choose(names), folder);

    /// <summary>
    /// Writes the level tables and prints figures about them. For each design that no level had before, it also prints the first level that
    /// has it now.
    /// </summary>
    public void WriteTables()
    {
        if (RateAll() is not { } ratings)
            return;
        var (unplayed, leftOut) = FindUnplayed(ratings);
        if (Arrange(ratings) is not { } tables)
            return;
        tables.Write();
        tables.WriteAttempts();
        new Figures(library, ratings).Print();
        foreach (var fault in tables.Faults)
            Console.WriteLine($"None of {OrderCount} orders keeps every rule: {fault}");
        var outcomes = new Outcomes(library.ContentFolder, ratings);
        foreach (var id in unplayed)
            if (outcomes.FirstLevelOf(id) is { } level)
                Console.WriteLine($"Design {id}: first on level {level}");
            else if (!leftOut.Contains(id))
                Console.WriteLine($"Design {id}: on no level");
    }

    /// <summary>
    /// Puts the levels into the usual order if this order keeps all rules. A few new designs can prevent that. Then the first other order
    /// that keeps all rules is taken, or the usual one if there is none.
    /// </summary>
    /// <returns>The tables, or null if the designer has stopped the command.</returns>
    Tables? Arrange(Dictionary<int, Rating> ratings)
    {
        var usual = new Tables(library, ratings, 1);
        if (!usual.Faults.Any())
            return usual;
        var good = new SortedDictionary<int, Tables>();
        work.Each("arranged anew", [.. Enumerable.Range(2, OrderCount - 1)], (seed, _) =>
        {
            // The orders are tried one after the other. When a good one has been found, the check of all earlier ones has already begun, so
            // no later one is needed.
            lock (good)
                if (good.Count > 0)
                    return;
            var tables = new Tables(library, ratings, seed);
            if (!tables.Faults.Any())
                lock (good)
                    good.Add(seed, tables);
        });
        if (work.IsStopped)
            return null;
        return good.Values.FirstOrDefault() ?? usual;
    }

    /// <summary>
    /// Finds the designs that no level uses, and those that were left over when the tables were last written. Both lists are empty if the
    /// tables can't be read, for example after a merge conflict.
    /// </summary>
    (List<int> All, List<int> LeftOut) FindUnplayed(Dictionary<int, Rating> ratings)
    {
        try
        {
            var outcomes = new Outcomes(library.ContentFolder, ratings);
            var unplayed = library.Levels.Keys.Where(id => outcomes.FirstLevelOf(id) == null).ToList();
            var leftOut = LevelLibrary.Read<LeftOut>(Path.Combine(library.ContentFolder, "tables", "LeftOut.json"));
            return (unplayed, leftOut.designs);
        }
        catch (Exception broken) when (broken is FormatException or FileNotFoundException)
        {
            return ([], []);
        }
    }

    sealed class LeftOut
    {
        public List<int> designs = [];
    }

    public void PrintFigures()
    {
        if (RateAll() is not { } ratings)
            return;
        var figures = new Figures(library, ratings);
        figures.PrintStock();
        figures.Print();
    }

    Dictionary<int, Rating>? RateAll()
    {
        var ratings = Ratings([.. library.Levels.Values]).ToDictionary(row => row.Level.Design.ID, row => row.Rating);
        return work.IsStopped ? null : ratings;
    }

    List<(Level Level, Rating Rating)> Ratings(List<Level> levels)
    {
        var rows = new ConcurrentBag<(Level, Rating)>();
        work.Each("rated", levels, (level, _) =>
        {
            if (library.Faults(level).FirstOrDefault() is { } fault)
                throw new FormatException($"Design {level.Design.ID} is faulty: {fault}.");
            var board = library.Build(level.Design);
            var vehicle = library.Vehicles[level.Design.seatPanelNumber];
            var drops = level.Solution.Count;
            var rating = Rating.Of(board, level.Solution, Rating.WandererCount);
            rows.Add((level, rating with
            {
                GreedyGames = SimulatedPlayer.Greedy.Play(board, Rating.GameCount),
                TwoAheadGames = SimulatedPlayer.TwoAhead.Play(board, Rating.GameCount),
                ThinkerGames = SimulatedPlayer.Thinker.Play(board, Rating.GameCount),
                StillShare = Rating.ShareOfStill(board, level.Solution),
                IdleKinds = [.. level.Design.IdleKinds(vehicle, drops, new Solver(1000))],
                IdleShare = level.Design.IdleShare(vehicle, drops, new Solver(150)),
            }));
        });
        return [.. rows];
    }

    public void Solve(List<string> names) => work.Each("solved", Choose(names), (level, _) =>
    {
        var moves = new Solver(3000).Solve(library.Build(level.Design));
        var better = moves is not null && (level.Solution.Count == 0 || moves.Count < level.Solution.Count);
        lock (library)
        {
            if (better)
                library.Save(level with { Solution = moves! });
            if (better || names.Count > 0)
            {
                var result = moves is null ? "no solution found" : $"{moves.Count} drops: {string.Join(' ', moves)}";
                Console.WriteLine($"{level.Design.ID}: {result}");
            }
        }
    });

    /// <summary>Prints every fault and returns whether there was none.</summary>
    public bool Check(List<string> names)
    {
        var levels = Choose(names);
        var faults = new ConcurrentBag<string>();
        work.Each("checked", levels, (level, _) =>
        {
            foreach (var fault in library.Faults(level))
                faults.Add($"{level.Design.ID}: {fault}");
            if (new CasualPlayer(1).FindDeadEnd(library.Build(level.Design), Maker.DeadEndGames) is { } moves)
                faults.Add($"{level.Design.ID}: nobody can get in any more after {string.Join(' ', moves)}");
        });
        foreach (var fault in faults.Order())
            Console.WriteLine(fault);
        Console.WriteLine(faults.IsEmpty
            ? $"All {levels.Count} designs are well and can be won, and nobody got stuck in any random game."
            : $"{faults.Count} faults");
        return faults.IsEmpty && !work.IsStopped;
    }

    List<Level> Choose(List<string> names) => names.Count == 0 ? [.. library.Levels.Values] : names.ConvertAll(Find);

    Level Find(string name) =>
        (int.TryParse(name, out var id) ? library.Find(id) : null) ?? throw new ArgumentException($"There is no design \"{name}\".");
}
