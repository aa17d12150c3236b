namespace CoachHop.Engine;

/// <summary>
/// The player's progress and settings: whole numbers, reals and texts under a key. They are read from memory and written to a file at
/// the end of every frame that changed one, in one piece, so that a killed process loses at most the frame it died in.
/// </summary>
/// <remarks>A key asked for as another kind than it was stored as reads as absent. Belongs to the thread that runs the world.</remarks>
public sealed class Preferences : IDisposable
{
    const int MillisecondsBetweenTries = 1000;

    readonly Dictionary<string, object> values = [];
    readonly HashSet<string> changed = [];
    readonly PreferenceFile? file;
    readonly Action<string> report;
    bool saveAsked, failing;
    long nextTry;

    /// <summary>Preferences that live in memory only, for tests.</summary>
    public Preferences() => report = _ => { };

    /// <summary>
    /// Opens the file or makes it. A damaged one is put aside under another name; where none can be made, this run's changes live in
    /// memory only. Both go to <paramref name="report"/>.
    /// </summary>
    public Preferences(string path, Action<string> report)
    {
        this.report = report;
        file = PreferenceFile.Open(path, values, report);
    }

    /// <summary>Everything that is stored.</summary>
    public IReadOnlyDictionary<string, object> All => values;

    public int GetInt(string key, int fallback = 0) => values.GetValueOrDefault(key) is int value ? value : fallback;

    public float GetFloat(string key, float fallback = 0) => values.GetValueOrDefault(key) is float value ? value : fallback;

    public string GetString(string key, string fallback = "") => values.GetValueOrDefault(key) is string value ? value : fallback;

    public bool HasKey(string key) => values.ContainsKey(key);

    public void SetInt(string key, int value)
    {
        if (values.GetValueOrDefault(key) is not int old || old != value)
            Set(key, value);
    }

    /// <summary>Stores a real. "Not a number" is refused, because every sum made with it later would be lost too.</summary>
    public void SetFloat(string key, float value)
    {
        if (float.IsNaN(value))
            throw new ArgumentException($"\"{key}\" would no longer be a number.", nameof(value));
        if (values.GetValueOrDefault(key) is not float old || old != value)
            Set(key, value);
    }

    public void SetString(string key, string? value)
    {
        if (values.GetValueOrDefault(key) is not string old || old != (value ?? ""))
            Set(key, value ?? "");
    }

    public void Delete(string key)
    {
        if (values.Remove(key))
            changed.Add(key);
    }

    public void DeleteAll()
    {
        changed.UnionWith(values.Keys);
        values.Clear();
    }

    /// <summary>
    /// Sends this frame's changes through to the disk itself as soon as the frame ends, so that they outlive a power cut too. They still
    /// go in one piece: a step that saves halfway and dies leaves nothing behind.
    /// </summary>
    public void Save() => saveAsked = true;

    /// <summary>Writes what the frame changed. The world calls it once, when all steps of the frame are done.</summary>
    public void EndFrame()
    {
        if (file is null)
            changed.Clear();
        else if (changed.Count > 0 && Environment.TickCount64 >= nextTry)
            Write(file);

        if (saveAsked && changed.Count == 0)
        {
            saveAsked = false;
            file?.Settle();
        }
    }

    /// <summary>Ends the last frame and closes the file.</summary>
    public void Dispose()
    {
        nextTry = 0;
        EndFrame();
        file?.Dispose();
    }

    void Set(string key, object value)
    {
        values[key] = value;
        changed.Add(key);
    }

    void Write(PreferenceFile file)
    {
        try
        {
            file.Write(changed, values);
            changed.Clear();
            failing = false;
        }
        catch (Exception e)
        {
            if (!failing)
                report($"Progress can't be written and waits in memory: {e.Message}");
            failing = true;
            nextTry = Environment.TickCount64 + MillisecondsBetweenTries;
        }
    }
}
