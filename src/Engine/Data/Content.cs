using CoachHop.Disk;

namespace CoachHop.Engine;

/// <summary>One text of the content folder. Its path has "/" between folders and no ending: "Levels/7".</summary>
public readonly record struct ContentText(string Path, string Text);

/// <summary>The texts that ship with the game: levels, tables, settings. They lie in the folder "content" beside the program.</summary>
public sealed class Content(string? folder = null)
{
    readonly string root = folder ?? Home;
    readonly Dictionary<(string Folder, string Name), object> records = [];

    /// <summary>Where it lies: beside the program, or among the resources of an app for macOS.</summary>
    public static string Home { get; } = ((string[])["content", "../Resources/content"])
        .Select(place => Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, place))).FirstOrDefault(Directory.Exists) ?? "";

    /// <summary>The text at a path such as "Levels/7", or none.</summary>
    public string? Text(string path, string ending = ".json")
    {
        var file = Path.Combine(root, path + ending);
        return File.Exists(file) ? Read(file) : null;
    }

    /// <summary>Changes a text for this and later runs. Only tools do so.</summary>
    public void Put(string path, string text, string ending = ".json") =>
        FileRetry.Run(() => File.WriteAllText(Path.Combine(root, path + ending), text));

    /// <summary>
    /// The settings record of this name, the same object for everyone who asks: a change of it is seen everywhere and lasts for the run.
    /// A missing or broken text gives the record's own defaults and an error in the log. It's cheap to ask in every frame.
    /// </summary>
    public T Record<T>(string name, string folder = "") where T : class, new()
    {
        if (records.TryGetValue((folder, name), out var known))
            return (T)known;

        var (path, record) = (Path.Combine(folder, name), new T());
        try
        {
            RecordJson.Overwrite(Text(path) ?? throw new FileNotFoundException("There is no such text."), record);
        }
        catch (Exception e)
        {
            Log.Error($"Content \"{path}\" can't be read: {e.Message}");
        }
        records.Add((folder, name), record);
        return record;
    }

    /// <summary>All texts of a folder, ordered by path, the same on every machine.</summary>
    public IReadOnlyList<ContentText> Texts(string folder)
    {
        var directory = Path.Combine(root, folder);
        if (!Directory.Exists(directory))
            return [];

        var files = Directory.GetFiles(directory, "*.json").Order(StringComparer.Ordinal).ToArray();
        var texts = new ContentText[files.Length];
        Parallel.For(0, files.Length, i =>
            texts[i] = new($"{folder}/{Path.GetFileNameWithoutExtension(files[i])}", Read(files[i])));
        return texts;
    }

    /// <summary>Better a game that stands still for a moment than one that ends.</summary>
    static string Read(string file) => FileRetry.Run(() => File.ReadAllText(file));
}
