using System.Collections.Concurrent;

namespace CoachHop.Levels;

/// <summary>Carries out a designer's commands, such as "make", "rate" and "check".</summary>
sealed class Desk(Shelf shelf, Work work)
{
    /// <summary>Number of orders of the levels that are tried, to find one that keeps every rule.</summary>
    const int Orders = 20;

    /// <summary>
    /// Makes the designs of the given recipes, except those that exist already. Each design is stored as soon as it is ready.
    /// </summary>
    public void Make(List<string> names)
    {
        var recipes = Recipe.ReadAll();
        if (names.Find(name => name != "all" && !recipes.Exists(recipe => recipe.Name == name)) is { } unknown)
            throw new ArgumentException($"There is no recipe \"{unknown}\".");
        var missing = recipes.Where(recipe => names.Contains("all") || names.Contains(recipe.Name))
            .SelectMany(recipe => Enumerable.Range(recipe.Ids[0], recipe.Ids[^1] - recipe.Ids[0] + 1).Select(id => (Recipe: recipe, Id: id)))
            .Where(wanted => !shelf.Levels.ContainsKey(wanted.Id) && !wanted.Recipe.Dropped.Contains(wanted.Id))
            // Take turns between the recipes, so that there are some designs of each if the designer stops early.
            .OrderBy(wanted => wanted.Id - wanted.Recipe.Ids[0]).ToList();
        var known = shelf.Levels.Values.Select(Key).ToHashSet();
        work.Each("made", missing, (wanted, stop) =>
        {
            for (var seed = wanted.Id; !stop.IsCancellationRequested && seed < wanted.Id + 20_000; seed += 1000)
            {
                if (new Maker(wanted.Recipe, shelf.Vehicles, seed).Make(stop) is not { } level)
                    continue;
                level.Design.ID = wanted.Id;
                lock (known)
                    if (known.Add(Key(level)))
                    {
                        shelf.Save(level);
                        return;
                    }
            }
            if (!stop.IsCancellationRequested)
                Console.Error.WriteLine($"\nThe recipe \"{wanted.Recipe.Name}\" gave nothing for {wanted.Id}.");
        });

        string Key(Level level) => Twins.Key(level.Design, shelf.Vehicles[level.Design.seatPanelNumber]);
    }

    public void Rate(List<string> names)
    {
        Console.WriteLine("   ID  vehicle        seats  drops  planned  preparation  effort  stuck  rush  idle  boarding  difficulty  without a difference");
        foreach (var (level, rating) in Ratings(Choose(names)).OrderBy(row => row.Rating.Difficulty))
            Console.WriteLine($"{level.Design.ID,5}  {shelf.Vehicles[level.Design.seatPanelNumber].Kind,-14} {level.Design.seatData.Count,5}"
                + $"  {rating.Drops,5}  {rating.Planned,7}  {rating.Preparation,11}  {rating.Effort,6:0.0}  {rating.Stuck,5:0%}  {rating.Rush,4:0%}  {rating.Idle,4:0%}  {rating.Boarding,6:0} s"
                + $"  {rating.Difficulty,10:0.0}  {string.Join(", ", rating.IdleKinds)}");
    }

    public void Draw(string folder, List<string> names) => Drawing.Write(Choose(names), folder);

    /// <summary>
    /// Writes the level tables and prints figures about them. For each design that no level had before, it also prints the first level that
    /// has it now.
    /// </summary>
    public void Table()
    {
        if (RateAll() is not { } ratings)
            return;
        var (unplayed, leftOut) = FindUnplayed(ratings);
        if (Arrange(ratings) is not { } tables)
            return;
        tables.Write();
        tables.WriteAttempts();
        new Figures(shelf, ratings).Print();
        foreach (var fault in tables.Faults)
            Console.WriteLine($"None of {Orders} orders keeps every rule: {fault}");
        var outcomes = new Outcomes(shelf.Content, ratings);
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
        var usual = new Tables(shelf, ratings, 1);
        if (!usual.Faults.Any())
            return usual;
        var good = new SortedDictionary<int, Tables>();
        work.Each("arranged anew", [.. Enumerable.Range(2, Orders - 1)], (seed, _) =>
        {
            // The orders are tried one after the other. When a good one has been found, the check of all earlier ones has already begun, so
            // no later one is needed.
            lock (good)
                if (good.Count > 0)
                    return;
            var tables = new Tables(shelf, ratings, seed);
            if (!tables.Faults.Any())
                lock (good)
                    good.Add(seed, tables);
        });
        return work.Stopped ? null : good.Values.FirstOrDefault() ?? usual;
    }

    /// <summary>
    /// Finds the designs that no level uses, and those that were left over when the tables were last written. Both lists are empty if the
    /// tables can't be read, for example after a merge conflict.
    /// </summary>
    (List<int> All, List<int> LeftOut) FindUnplayed(Dictionary<int, Rating> ratings)
    {
        try
        {
            var outcomes = new Outcomes(shelf.Content, ratings);
            return ([.. shelf.Levels.Keys.Where(id => outcomes.FirstLevelOf(id) == null)],
                Shelf.Read<LeftOut>(Path.Combine(shelf.Content, "tables", "LeftOut.json")).designs);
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

    public void Figures()
    {
        if (RateAll() is not { } ratings)
            return;
        var figures = new Figures(shelf, ratings);
        figures.PrintStock();
        figures.Print();
    }

    Dictionary<int, Rating>? RateAll()
    {
        var ratings = Ratings([.. shelf.Levels.Values]).ToDictionary(row => row.Level.Design.ID, row => row.Rating);
        return work.Stopped ? null : ratings;
    }

    List<(Level Level, Rating Rating)> Ratings(List<Level> levels)
    {
        var rows = new ConcurrentBag<(Level, Rating)>();
        work.Each("rated", levels, (level, _) =>
        {
            if (shelf.Faults(level).FirstOrDefault() is { } fault)
                throw new FormatException($"Design {level.Design.ID} is faulty: {fault}.");
            var board = shelf.Build(level.Design);
            var rating = Rating.Of(board, level.Solution, Rating.Wanderers);
            rows.Add((level, rating with
            {
                Greedy = Person.Greedy.Play(board, Rating.Games),
                TwoAhead = Person.TwoAhead.Play(board, Rating.Games),
                Thinker = Person.Thinker.Play(board, Rating.Games),
                Still = Rating.ShareOfStill(board, level.Solution),
                IdleKinds = [.. level.Design.IdleKinds(shelf.Vehicles[level.Design.seatPanelNumber], level.Solution.Count, new Solver(1000))],
                Idle = level.Design.Idle(shelf.Vehicles[level.Design.seatPanelNumber], level.Solution.Count, new Solver(150)),
            }));
        });
        return [.. rows];
    }

    public void Solve(List<string> names) => work.Each("solved", Choose(names), (level, _) =>
    {
        var moves = new Solver(3000).Solve(shelf.Build(level.Design));
        var better = moves is not null && (level.Solution.Count == 0 || moves.Count < level.Solution.Count);
        lock (shelf)
        {
            if (better)
                shelf.Save(level with { Solution = moves! });
            if (better || names.Count > 0)
                Console.WriteLine($"{level.Design.ID}: " + (moves is null ? "no solution found" : $"{moves.Count} drops: {string.Join(' ', moves)}"));
        }
    });

    /// <summary>Prints every fault and returns whether there was none.</summary>
    public bool Check(List<string> names)
    {
        var (levels, faults) = (Choose(names), new ConcurrentBag<string>());
        work.Each("checked", levels, (level, _) =>
        {
            foreach (var fault in shelf.Faults(level))
                faults.Add($"{level.Design.ID}: {fault}");
            if (new Player(1).FindDeadEnd(shelf.Build(level.Design), Maker.DeadEndGames) is { } moves)
                faults.Add($"{level.Design.ID}: nobody can get in any more after {string.Join(' ', moves)}");
        });
        foreach (var fault in faults.Order())
            Console.WriteLine(fault);
        Console.WriteLine(faults.IsEmpty ? $"All {levels.Count} designs are well and can be won, and nobody got stuck in any random game." : $"{faults.Count} faults");
        return faults.IsEmpty && !work.Stopped;
    }

    List<Level> Choose(List<string> names) =>
        [.. names.Count == 0 ? shelf.Levels.Values : names.Select(name => int.TryParse(name, out var id) && shelf.Levels.TryGetValue(id, out var level)
            ? level
            : throw new ArgumentException($"There is no design \"{name}\"."))];
}
