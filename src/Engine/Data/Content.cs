using CoachHop.Disk;

namespace CoachHop.Engine;

/// <summary>A text from the content folder. Its path has "/" between folders and no file extension, as in "Levels/7".</summary>
public readonly record struct ContentText(string Path, string Text);

/// <summary>Reads the texts that ship with the game, such as levels, tables and settings.</summary>
public sealed class Content(string? folder = null)
{
    readonly string root = folder ?? DefaultFolder;
    readonly Dictionary<(string Folder, string Name), object> records = [];

    /// <summary>
    /// The path of the folder "content", which is beside the program or, on macOS, among the app's resources. Empty if it's missing.
    /// </summary>
    public static string DefaultFolder { get; } = ((string[])["content", "../Resources/content"])
        .Select(place => Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, place))).FirstOrDefault(Directory.Exists) ?? "";

    /// <summary>Returns the text at a path such as "Levels/7", or null if there is none.</summary>
    public string? ReadText(string path, string ending = ".json")
    {
        var file = Path.Combine(root, path + ending);
        return File.Exists(file) ? Read(file) : null;
    }

    /// <summary>Changes a text in the content folder. Only the level editors do so.</summary>
    public void Write(string path, string text, string ending = ".json") =>
        FileRetry.Run(() => File.WriteAllText(Path.Combine(root, path + ending), text));

    /// <summary>
    /// Returns the settings record of this name. All callers get the same object, so a change to it has an effect everywhere until the end
    /// of the run. If the text is missing or broken, an error is logged, and the record has its defaults. This is cheap enough to call in
    /// every frame.
    /// </summary>
    public T GetRecord<T>(string name, string folder = "") where T : class, new()
    {
        if (records.TryGetValue((folder, name), out var known))
            return (T)known;

        var path = Path.Combine(folder, name);
        var record = new T();
        try
        {
            RecordJson.Overwrite(ReadText(path) ?? throw new FileNotFoundException("There is no such text."), record);
        }
        catch (Exception e)
        {
            Log.Error($"Content \"{path}\" can't be read: {e.Message}");
        }
        records.Add((folder, name), record);
        return record;
    }

    /// <summary>Returns all JSON texts of a folder, ordered by path. Their order is the same on every computer.</summary>
    public IReadOnlyList<ContentText> ReadFolder(string folder)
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

    /// <summary>Waits for a locked file, even during play: a game that freezes for a moment is better than one that crashes.</summary>
    static string Read(string file) => FileRetry.Run(() => File.ReadAllText(file));
}
