using System.Globalization;
using CoachHop.Board;
using CoachHop.Disk;
using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Levels;

/// <summary>The levels in the content folder with their solutions. The solution of "7.json" is in "7.moves" beside it.</summary>
public sealed class LevelLibrary
{
    /// <summary>
    /// Designs with this ID or a higher one aren't levels for players, but small boards in the scene "Boards". There, testers try out
    /// special kinds of seats and floors.
    /// </summary>
    public const int FirstSampleId = 3000;

    readonly string folder;

    /// <param name="content">The content folder. If null, the one of the repository that contains the program.</param>
    /// <exception cref="FormatException">Files are broken, or designs have faults. The message names them.</exception>
    public LevelLibrary(string? content = null)
    {
        ContentFolder = content ?? FindContentFolder()
            ?? throw new DirectoryNotFoundException("The repository, whose content folder holds the levels, isn't here.");
        Vehicles = Read(Path.Combine(ContentFolder, "vehicles.json"), Vehicle.ReadAll);
        folder = Path.Combine(ContentFolder, "Levels");
        Directory.CreateDirectory(folder);
        var faults = new List<string>();
        foreach (var file in Directory.GetFiles(folder, "*.json").Order())
        {
            if (IdOf(file) is not { } id)
            {
                IgnoredFiles.Add(Path.GetFileName(file));
                continue;
            }
            if (id >= FirstSampleId)
                continue;
            try
            {
                Levels.Add(id, ReadLevel(file));
            }
            catch (FormatException fault)
            {
                faults.Add(fault.Message);
            }
        }
        if (faults.Count > 0)
            throw new FormatException(string.Join('\n', faults));
    }

    public string ContentFolder { get; }
    public IReadOnlyList<Vehicle> Vehicles { get; }
    public SortedDictionary<int, Level> Levels { get; } = [];

    /// <summary>Level files that are ignored because their names aren't numbers.</summary>
    public List<string> IgnoredFiles { get; } = [];

    /// <summary>Returns the level with this ID, or null if there is none. It can also be one of the testers' boards.</summary>
    /// <exception cref="FormatException">The board's file is broken, or its design has a fault. The message names the file.</exception>
    public Level? Find(int id)
    {
        if (Levels.TryGetValue(id, out var level))
            return level;
        var file = Path.Combine(folder, $"{id}.json");
        return File.Exists(file) ? ReadLevel(file) : null;
    }

    public BoardState Build(LevelDesign design) => new(Vehicles[design.seatPanelNumber], design);

    public void Save(Level level)
    {
        var path = Path.Combine(folder, level.Design.ID.ToString());
        Write(path + ".moves", string.Join(' ', level.Solution));
        Write(path + ".json", RecordJson.WriteChanged(level.Design));
        Levels[level.Design.ID] = level;
    }

    /// <summary>Returns an ID for a new design: the one after the highest or, if there is no room, the lowest that is free.</summary>
    public static int NextId(string content)
    {
        var taken = Directory.GetFiles(Path.Combine(content, "Levels"), "*.json")
            .Select(IdOf).OfType<int>().Where(id => id < FirstSampleId).ToHashSet();
        var next = taken.Count == 0 ? 1 : taken.Max() + 1;
        return next < FirstSampleId ? next : Enumerable.Range(1, FirstSampleId).First(id => !taken.Contains(id));
    }

    /// <summary>What is wrong with a design or with its solution.</summary>
    public IEnumerable<string> Faults(Level level)
    {
        var board = Build(level.Design);
        board.Settle();
        var impossible = level.Solution.FindIndex(move => !move.Play(board));
        if (impossible >= 0)
            return [$"drop {impossible + 1} of its solution is impossible"];
        return board.IsWon ? DesignCheck.FindImbalances(level.Design) : ["its solution doesn't win"];
    }

    /// <exception cref="FormatException">The file is broken, for example by a merge conflict. The message names the file.</exception>
    public static T Read<T>(string file) where T : class => Read(file, ReadRecord<T>);

    internal static T Read<T>(string file, Func<string, T> parse)
    {
        try
        {
            return parse(File.ReadAllText(file));
        }
        catch (Exception broken) when (broken is JsonException or FormatException)
        {
            throw new FormatException($"{file} can't be used: {broken.Message}");
        }
    }

    internal static T ReadRecord<T>(string text) where T : class => RecordJson.Read<T>(text) ?? throw new FormatException("It's empty.");

    Level ReadLevel(string file)
    {
        var design = Read(file, text => ReadDesign(text, Path.GetFileNameWithoutExtension(file)));
        var moves = Path.ChangeExtension(file, ".moves");
        return new(design, File.Exists(moves) ? Read(moves, ReadMoves) : []);
    }

    LevelDesign ReadDesign(string text, string name)
    {
        var design = ReadRecord<LevelDesign>(text);
        if ($"{design.ID}" != name)
            throw new FormatException($"It holds the design {design.ID}.");
        if (DesignCheck.FindFaults(design, Vehicles).FirstOrDefault() is { } fault)
            throw new FormatException(fault);
        return design;
    }

    static List<Move> ReadMoves(string moves) => [.. moves.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries).Select(Move.Parse)];

    static int? IdOf(string file) => int.TryParse(Path.GetFileNameWithoutExtension(file), NumberStyles.None, null, out var id) ? id : null;

    internal static void Write(string path, string text) =>
        FileRetry.Run(() => Files.Replace(path, System.Text.Encoding.UTF8.GetBytes(text + "\n")));

    /// <summary>The content folder of the repository that contains the program, or null if there is none.</summary>
    public static string? FindContentFolder()
    {
        for (var directory = new DirectoryInfo(AppContext.BaseDirectory); directory is not null; directory = directory.Parent)
            if (File.Exists(Path.Combine(directory.FullName, "CoachHop.slnx")))
                return Path.Combine(directory.FullName, "content");
        return null;
    }
}
