namespace CoachHop.Engine;

/// <summary>One text of the content folder. Its path has "/" between folders and no ending: "Levels/7".</summary>
public readonly record struct ContentText(string Path, string Text);

/// <summary>The texts that ship with the game: levels, tables, settings. They lie in the folder "content" beside the program.</summary>
public sealed class Content(string? folder = null)
{
    readonly string root = folder ?? Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The text at a path such as "Levels/7", or none.</summary>
    public string? Text(string path)
    {
        var file = Path.Combine(root, path + ".json");
        return File.Exists(file) ? File.ReadAllText(file) : null;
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
            texts[i] = new($"{folder}/{Path.GetFileNameWithoutExtension(files[i])}", File.ReadAllText(files[i])));
        return texts;
    }
}
