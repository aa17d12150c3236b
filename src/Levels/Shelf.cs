/*
 * Loads the level designs and their solutions from the content folder into a dictionary sorted by
 * ID, and writes levels back. The constructor reads everything at once, so an empty or misnamed
 * design stops it with an exception. Build makes a board from a design, and Faults replays a
 * solution on such a board. Save doesn't run Faults itself.
 */
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Levels;

/// <summary>The designs of the content folder. The solution of "7.json" is the text "7.moves" beside it.</summary>
public sealed class Shelf
{
    /// <summary>Designs from this ID on are not for players: they show one thing each in the gallery.</summary>
    const int Samples = 3000;

    readonly string folder;

    /// <param name="content">The content folder; the one of this repository when left out.</param>
    public Shelf(string? content = null)
    {
        Content = content ?? FindContent();
        Vehicles = Vehicle.ReadAll(new Content(Content).Text("vehicles"));
        folder = Path.Combine(Content, "Levels");
        Directory.CreateDirectory(folder);
        foreach (var file in Directory.GetFiles(folder, "*.json"))
        {
            // The number comes from the file name, so samples are skipped unread, and a name that
            // is no whole number throws.
            if (int.Parse(Path.GetFileNameWithoutExtension(file)) >= Samples)
                continue;
            var design = RecordJson.Read<LevelDesign>(File.ReadAllText(file)) ?? throw new FormatException($"{file} is empty.");
            // Compared as text, so "07.json" is refused for ID 7. Save builds its path from the ID
            // and would write to "7.json" instead.
            if (Path.GetFileNameWithoutExtension(file) != design.ID.ToString())
                throw new FormatException($"{file} holds the design {design.ID}.");
            var moves = Path.ChangeExtension(file, ".moves");
            Levels.Add(design.ID, new(design, File.Exists(moves) ? Read(File.ReadAllText(moves)) : []));
        }
    }

    public string Content { get; }
    public IReadOnlyList<Vehicle> Vehicles { get; }
    public SortedDictionary<int, Level> Levels { get; } = [];

    public BoardState Build(LevelDesign design) => new(Vehicles[design.seatPanelNumber], design);

    public void Save(Level level)
    {
        var path = Path.Combine(folder, level.Design.ID.ToString());
        File.WriteAllText(path + ".moves", string.Join(' ', level.Solution) + "\n");
        File.WriteAllText(path + ".json", RecordJson.WriteChanged(level.Design) + "\n");
        Levels[level.Design.ID] = level;
    }

    /// <summary>What is wrong with a design or with its solution.</summary>
    public IEnumerable<string> Faults(Level level)
    {
        // Design faults come first, because Build uses the design's numbers unchecked, such as the
        // index into Vehicles.
        var reasons = DesignCheck.Reasons(level.Design, Vehicles).ToList();
        if (reasons.Count > 0)
            return reasons;
        var board = Build(level.Design);
        // Play settles the board only after a move, so passengers who can sit down at once must do
        // so here.
        board.Settle();
        // Play changes the board, so this search also makes the moves. At -1 all of them were
        // possible, and the board shows the final position.
        var bad = level.Solution.FindIndex(move => !move.Play(board));
        return bad >= 0 ? [$"drop {bad + 1} of its solution is impossible"]
            : board.IsWon ? DesignCheck.Imbalance(level.Design) : ["its solution doesn't win"];
    }

    static List<Move> Read(string moves) => [.. moves.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries).Select(Move.Parse)];

    static string FindContent()
    {
        for (var directory = new DirectoryInfo(AppContext.BaseDirectory); directory is not null; directory = directory.Parent)
            if (File.Exists(Path.Combine(directory.FullName, "CoachHop.slnx")))
                return Path.Combine(directory.FullName, "content");
        throw new DirectoryNotFoundException("The tool must lie in the repository, whose content folder it works on.");
    }
}
