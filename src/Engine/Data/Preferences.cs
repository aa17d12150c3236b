namespace CoachHop.Engine;

/// <summary>
/// The player's progress and settings: whole numbers, reals and texts under a key. They are read from memory and written to a file at
/// the end of every frame that changed one, in one piece, so that a killed process loses at most the frame it died in.
/// </summary>
/// <remarks>A key asked for as another kind than it was stored as reads as absent. Belongs to the thread that runs the world.</remarks>
public sealed class Preferences : IDisposable
{
    const int MillisecondsBetweenTries = 1000;

    readonly HashSet<string> changed = [];
    readonly Action<string> report;
    Dictionary<string, object> values = [];
    string? path;
    PreferenceFile? file;

    /// <summary>What this run has begun with, if it had to begin without opening the file.</summary>
    Dictionary<string, object>? begun;
    Action? whenKept;
    bool saveAsked, failing;

    /// <summary>There is a file with other progress than this run's.</summary>
    bool isLost;
    long nextTry;

    /// <summary>Preferences that live in memory only, for tests.</summary>
    public Preferences() => report = _ => { };

    /// <summary>
    /// Opens the file or makes it. A damaged one is put aside under another name, and what can be read of it goes on in a new one. Where
    /// nothing can be written, changes wait in memory until that is possible. All this goes to <paramref name="report"/>.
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
            if (!SavedRows.AreThere(path) || SavedRows.ReadOnly(path, values))
            {
                begun = new(values);
                Wait(e);
            }
            else
                Lose(e);
        }
    }

    /// <summary>What is stored was read from a damaged file in this run. Some of it may be missing.</summary>
    public bool IsRescued { get; private set; }

    /// <summary>Changes are written at the end of their frame. Else they wait in memory, or won't be kept at all.</summary>
    public bool IsWritten => !failing && !isLost;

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

    /// <summary>
    /// Calls back at the end of a frame once everything that was stored until now lies on the disk itself: whoever confirms a payment to
    /// others must be sure that it outlives even a power cut. On a full disk that takes until there is room, and in a run that can keep
    /// nothing it never comes.
    /// </summary>
    public void WhenKept(Action then)
    {
        whenKept += then;
        Save();
    }

    /// <summary>Writes what the frame changed. The world calls it once, when all steps of the frame are done.</summary>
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
            file?.Settle();
        }
        else if (whenKept != null && !isLost && file is not { IsSettled: false })
        {
            var told = whenKept;
            whenKept = null;
            told();
        }
    }

    /// <summary>Ends the last frame and closes the file.</summary>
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

    /// <summary>Goes on from what can be read of a damaged file.</summary>
    void Rescue(string path)
    {
        try
        {
            values = SavedRows.Rescue(path);
        }
        catch (Exception e)
        {
            Lose(e);
            return;
        }
        IsRescued = true;
        changed.UnionWith(values.Keys);
        Write(path, waits: true);
    }

    /// <summary>Leaves a file alone whose progress isn't in this run. Writing would put a new player's over it.</summary>
    /// <param name="e">Why it can't be read, if it can't.</param>
    void Lose(Exception? e = null)
    {
        var (why, then) = e == null ? ("now holds other progress", "to go on from there.")
            : ("can't be read", $"once that is fixed: {e.Message}");
        report($"Nothing from this session will be saved, because {path} {why}. Start the game again {then}");
        (path, isLost) = (null, true);
    }

    void Write(string path, bool waits)
    {
        try
        {
            if (begun != null && !OpenLate(path, waits))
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
                // Should this fail, all that is known is written as soon as it can be.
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
            Wait(e);
        }
    }

    /// <summary>
    /// Opens the file that couldn't be opened at the start. A stick that was plugged in late, or a folder that can be read by now, may bring
    /// the player's real progress, which stays as it is.
    /// </summary>
    bool OpenLate(string path, bool waits)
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
        if (found.ToHashSet().SetEquals(begun!))
        {
            (file, begun) = (opened, null);
            return true;
        }
        opened?.Dispose();
        Lose();
        return false;
    }

    void Wait(Exception e)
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
