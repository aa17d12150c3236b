namespace CoachHop.Engine;

/// <summary>
/// Stores texts and pictures as files, separately from the player's progress. If the process is killed while it writes a file, the previous
/// version of the file remains.
/// </summary>
public sealed class Files
{
    readonly string? folder;
    readonly Dictionary<string, byte[]> memory = [];
    readonly Dictionary<string, Preferences> values = [];
    Task writing = Task.CompletedTask;

    /// <summary>Keeps the files in memory only, for tests.</summary>
    public Files() { }

    public Files(string folder) => this.folder = folder;

    /// <summary>The folder of the files. Null if they are kept in memory.</summary>
    public string? Folder => folder;

    public bool Exists(string name) => folder is null ? memory.ContainsKey(name) : File.Exists(PathOf(name));

    /// <summary>Returns the text of a file, or null if there is no such file.</summary>
    public string? ReadText(string name) => Read(name) is { } bytes ? System.Text.Encoding.UTF8.GetString(bytes) : null;

    public void WriteText(string name, string text) => Write(name, System.Text.Encoding.UTF8.GetBytes(text));

    public byte[]? Read(string name)
    {
        if (folder is null)
            return memory.GetValueOrDefault(name);
        var path = PathOf(name);
        return File.Exists(path) ? File.ReadAllBytes(path) : null;
    }

    public void Write(string name, byte[] bytes)
    {
        if (folder is null)
        {
            memory[name] = bytes;
            return;
        }
        var path = PathOf(name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        Replace(path, bytes);
    }

    /// <summary>Writes a file at any path. If the process is killed meanwhile, the old file remains.</summary>
    public static void Replace(string path, byte[] bytes)
    {
        File.WriteAllBytes(path + ".new", bytes);
        File.Move(path + ".new", path, overwrite: true);
    }

    /// <summary>
    /// Makes and writes a file on another thread. Use this for contents that take so long to make or write that they would delay the game's
    /// frames.
    /// </summary>
    public Task WriteLater(string name, Func<string> make) => WriteLater(name, () => System.Text.Encoding.UTF8.GetBytes(make()));

    /// <inheritdoc cref="WriteLater(string, Func{string})"/>
    public Task WriteLater(string name, Func<byte[]> make)
    {
        if (folder is not null)
            return writing = writing.ContinueWith(_ => Write(name, make()), TaskScheduler.Default);
        Write(name, make());
        return Task.CompletedTask;
    }

    /// <summary>Waits until `WriteLater` has nothing left to write.</summary>
    internal void FinishWriting() => writing.ContinueWith(_ => { }, TaskScheduler.Default).Wait();

    /// <summary>Returns the names of all files in a subfolder. Each name begins with the subfolder.</summary>
    public IEnumerable<string> ListNames(string subfolder) =>
        folder is null ? memory.Keys.Where(name => name.StartsWith(subfolder + "/", StringComparison.Ordinal))
        : !Directory.Exists(PathOf(subfolder)) ? []
        : Directory.EnumerateFiles(PathOf(subfolder)).Select(path => $"{subfolder}/{Path.GetFileName(path)}");

    public void Delete(string name)
    {
        memory.Remove(name);
        if (folder is not null)
            File.Delete(PathOf(name));
    }

    /// <summary>
    /// Opens a store of values that is separate from the player's progress. The caller must call `EndFrame` in each frame, and dispose of
    /// the store at the end.
    /// </summary>
    public Preferences OpenPreferences(string name, Action<string> report)
    {
        if (folder is not null)
            return new(PathOf(name), report);
        if (!values.TryGetValue(name, out var known))
            values.Add(name, known = new());
        return known;
    }

    /// <summary>Returns the path of a file. Its name may contain a subfolder, but mustn't lead out of the game's folder.</summary>
    string PathOf(string name)
    {
        var path = Path.GetFullPath(Path.Combine(folder!, name));
        return path.StartsWith(Path.GetFullPath(folder!) + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            ? path
            : throw new ArgumentException($"\"{name}\" lies outside the game's folder.", nameof(name));
    }
}
