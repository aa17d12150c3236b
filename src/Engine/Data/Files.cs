namespace CoachHop.Engine;

/// <summary>
/// Texts and pictures that the game keeps beside its preferences, by plain names such as "weekly contest". A file is always whole: a
/// process killed while writing leaves the one from before.
/// </summary>
public sealed class Files
{
    readonly string? folder;
    readonly Dictionary<string, byte[]> memory = [];
    readonly Dictionary<string, Preferences> values = [];
    Task writing = Task.CompletedTask;

    /// <summary>Files that live in memory only, for tests.</summary>
    public Files() { }

    public Files(string folder) => this.folder = folder;

    /// <summary>Where they lie; none when they live in memory.</summary>
    public string? Folder => folder;

    public bool Exists(string name) => folder is null ? memory.ContainsKey(name) : File.Exists(PathOf(name));

    /// <summary>The text of a file, or none when there is no such file.</summary>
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

    /// <summary>Writes a file anywhere. Whoever is stopped meanwhile leaves the old one.</summary>
    public static void Replace(string path, byte[] bytes)
    {
        File.WriteAllBytes(path + ".new", bytes);
        File.Move(path + ".new", path, overwrite: true);
    }

    /// <summary>Makes and writes a text beside the running game, for one that is long or changes often.</summary>
    public Task WriteLater(string name, Func<string> make) => WriteLater(name, () => System.Text.Encoding.UTF8.GetBytes(make()));

    /// <inheritdoc cref="WriteLater(string, Func{string})"/>
    public Task WriteLater(string name, Func<byte[]> make)
    {
        if (folder is not null)
            return writing = writing.ContinueWith(_ => Write(name, make()), TaskScheduler.Default);
        Write(name, make());
        return Task.CompletedTask;
    }

    /// <summary>Waits until all of this is written.</summary>
    internal void Settle() => writing.ContinueWith(_ => { }, TaskScheduler.Default).Wait();

    /// <summary>The names of all files in one of the folders that names can have.</summary>
    public IEnumerable<string> In(string subfolder) =>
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
    /// Stored values of something that stands apart from the player's progress. Who opens them also ends their frames and closes them.
    /// </summary>
    public Preferences Values(string name, Action<string> report)
    {
        if (folder is not null)
            return new(PathOf(name), report);
        if (!values.TryGetValue(name, out var known))
            values.Add(name, known = new());
        return known;
    }

    /// <summary>Where a file lies. A name may have a folder of its own before "/", but never leads out of the game's folder.</summary>
    string PathOf(string name)
    {
        var path = Path.GetFullPath(Path.Combine(folder!, name));
        return path.StartsWith(Path.GetFullPath(folder!) + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            ? path
            : throw new ArgumentException($"\"{name}\" lies outside the game's folder.", nameof(name));
    }
}
