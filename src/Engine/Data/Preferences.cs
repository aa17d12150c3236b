namespace CoachHop.Engine;

/// <summary>
/// Stores the player's progress and settings: numbers and texts, each under a key. Values are read from memory. The changes of a frame are
/// written to a file at its end, in one transaction, so a killed process normally loses only its last frame.
/// </summary>
/// <remarks>
/// If a value was stored as another type than the one that is read, the fallback is returned. Not thread-safe: while a world runs, only its
/// own thread may use its preferences.
/// </remarks>
public sealed class Preferences : IDisposable
{
    const int MillisecondsBetweenTries = 1000;

    readonly HashSet<string> changed = [];
    readonly Action<string> report;
    Dictionary<string, object> values = [];
    string? path;
    PreferenceFile? file;

    /// <summary>
    /// If the file couldn't be opened at the start: the values with which this run began. Null as soon as the file is open.
    /// </summary>
    Dictionary<string, object>? valuesAtStart;
    Action? whenOnDisk;
    bool saveAsked, failing;

    /// <summary>Whether this run must not write to the file, because the file can't be read or contains other progress.</summary>
    bool mustNotWrite;
    long nextTry;

    /// <summary>Keeps the values in memory only, for tests.</summary>
    public Preferences() => report = _ => { };

    /// <summary>
    /// Opens the file, or creates it. A damaged file is renamed, and a new one begins with all values that can still be read. While the
    /// file can't be written, changes wait in memory. If it has progress that can't be read now, this run saves nothing. Such problems are
    /// reported through <paramref name="report"/>.
    /// </summary>
    public Preferences(string path, Action<string> report)
    {
        (this.path, this.report) = (path, report);
        try
        {
            file = new(path, waits: true, values);
        }
        catch (Exception e) when (SavedRows.IsDamage(e))
        {
            Rescue(path);
        }
        catch (Exception e)
        {
            if (!SavedRows.Exist(path) || SavedRows.TryReadWithoutWriting(path, values))
            {
                valuesAtStart = new(values);
                RetryLater(e);
            }
            else
                StopSaving(e);
        }
    }

    /// <summary>Whether this run has read its values from a damaged file, so that some may be missing.</summary>
    public bool IsRescued { get; private set; }

    /// <summary>
    /// Whether changes are written to the file at the end of each frame. If not, they wait in memory until the file can be written, or
    /// won't be saved at all.
    /// </summary>
    public bool CanSave => !failing && !mustNotWrite;

    /// <summary>All values by their keys.</summary>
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

    /// <summary>
    /// Stores a number that may have decimals. "Not a number" is refused, because any sum with it would no longer be a number, either.
    /// </summary>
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
    /// Requests that this frame's changes are brought safely to the disk when the frame ends. After that, they survive even a power cut. If
    /// the process is killed before the end of the frame, none of them is stored.
    /// </summary>
    public void Save() => saveAsked = true;

    /// <summary>
    /// Calls back at the end of a frame, once everything that was set before this call is safely on the disk. Payments are confirmed only
    /// then, because what was bought must survive even a power cut. On a full disk, the callback waits until there is room. In a run that
    /// can't save anything, it's never called.
    /// </summary>
    public void WhenOnDisk(Action then)
    {
        whenOnDisk += then;
        Save();
    }

    /// <summary>Writes the changes of the frame. Called once, after all steps of the frame.</summary>
    public void EndFrame()
    {
        if (path is null)
            changed.Clear();
        else if (changed.Count > 0 && Environment.TickCount64 >= nextTry)
            Write(path, waits: false);

        if (changed.Count > 0)
            return;
        if (saveAsked)
        {
            saveAsked = false;
            file?.FlushLater();
        }
        else if (whenOnDisk != null && !mustNotWrite && file is null or { IsFlushed: true })
        {
            var told = whenOnDisk;
            whenOnDisk = null;
            told();
        }
    }

    /// <summary>Writes the last changes and closes the file.</summary>
    public void Dispose()
    {
        if (path != null && changed.Count > 0)
            Write(path, waits: true);
        EndFrame();
        file?.Dispose();
    }

    void Set(string key, object value)
    {
        values[key] = value;
        changed.Add(key);
    }

    /// <summary>Continues with the values that can still be read from a damaged file.</summary>
    void Rescue(string path)
    {
        try
        {
            values = SavedRows.Rescue(path);
        }
        catch (Exception e)
        {
            StopSaving(e);
            return;
        }
        IsRescued = true;
        changed.UnionWith(values.Keys);
        Write(path, waits: true);
    }

    /// <summary>
    /// Stops saving, because the file contains progress that this run hasn't loaded. Otherwise this run would overwrite that progress.
    /// </summary>
    /// <param name="e">Why the file can't be read. Null if it can be read by now, but has other progress than this run.</param>
    void StopSaving(Exception? e = null)
    {
        var (why, then) = e == null ? ("now holds other progress", "to go on from there.")
            : ("can't be read", $"once that is fixed: {e.Message}");
        report($"Nothing from this session will be saved, because {path} {why}. Start the game again {then}");
        path = null;
        mustNotWrite = true;
    }

    void Write(string path, bool waits)
    {
        try
        {
            if (valuesAtStart != null && !TryOpenLate(path, waits))
                return;
            try
            {
                file ??= new(path, waits);
                file.Write(changed, values);
            }
            catch (Exception e) when (SavedRows.IsDamage(e))
            {
                file?.Dispose();
                file = null;
                // Marks all values as changed. If the damaged file can't be replaced now, a later attempt writes all of them.
                changed.UnionWith(values.Keys);
                var aside = SavedRows.Replace(path, values, waits);
                report($"The stored progress was damaged ({e.Message}). It's kept as {aside}, and a new file takes its place.");
                file = new(path, waits);
            }
            changed.Clear();
            failing = false;
        }
        catch (Exception e)
        {
            RetryLater(e);
        }
    }

    /// <summary>
    /// Opens the file that couldn't be opened at the start. It may contain the player's real progress, for example if it's on a USB stick
    /// that was plugged in late.
    /// </summary>
    /// <returns>False if the file has other progress than this run began with. Such a file is left as it is.</returns>
    bool TryOpenLate(string path, bool waits)
    {
        var found = new Dictionary<string, object>();
        PreferenceFile? opened = null;
        try
        {
            opened = new(path, waits, found);
        }
        catch (Exception e) when (SavedRows.IsDamage(e))
        {
            found = SavedRows.Rescue(path);
        }
        if (found.ToHashSet().SetEquals(valuesAtStart!))
        {
            file = opened;
            valuesAtStart = null;
            return true;
        }
        opened?.Dispose();
        StopSaving();
        return false;
    }

    void RetryLater(Exception e)
    {
        const string empty = "No earlier progress was found. If you have some, plug in its disk or allow reading before you play on.";
        if (!failing)
            report($"""
                {(values.Count == 0 ? empty : "")}
                What you win can't be saved right now; it waits in memory.
                Free some disk space or allow writing while you play, and it's saved at once. Otherwise it's lost when the game closes.
                {path}: {e.Message}
                """.TrimStart());
        failing = true;
        nextTry = Environment.TickCount64 + MillisecondsBetweenTries;
    }
}
