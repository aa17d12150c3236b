using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Tools;

/// <summary>
/// The level that a designer is working on. Every change is stored, so the draft is still there after a trial, a change of scene or a
/// crash.
/// </summary>
/// <param name="key">The name under which the draft is stored.</param>
/// <param name="begin">Creates an empty draft.</param>
sealed class Draft<T>(string key, Func<T> begin) where T : class
{
    string SavedKey => key + "_Saved";
    string WrittenKey => key + "_Written";
    string NumberKey => key + "_Number";

    static Preferences Stored => World.Current.Preferences;

    /// <summary>
    /// Reads the draft as it was last stored. If there is none that can be read, returns an empty one. Each call returns a new object.
    /// </summary>
    public T Read()
    {
        try
        {
            if (RecordJson.Read<T>(Stored.GetString(key)) is { } stored)
                return stored;
        }
        catch (Newtonsoft.Json.JsonException broken)
        {
            Log.Warning($"The work in {key} can't be read: {broken.Message}");
        }
        return begin();
    }

    /// <summary>
    /// Returns the draft on which the designer continues to work. A draft that can't be shown is replaced with an empty one. Otherwise, the
    /// editor would stay blank for good.
    /// </summary>
    /// <param name="faults">Returns the reasons why a draft can't be shown. That a level is unfinished isn't a reason.</param>
    public T Resume(Func<T, IEnumerable<string>> faults)
    {
        var work = Read();
        if (faults(work).FirstOrDefault() is not { } fault)
            return work;
        Log.Warning($"The work in {key} is damaged: {fault}");
        return Begin(begin());
    }

    /// <summary>
    /// Whether the draft has no changes that could be lost: all of it is in a file, or nothing was changed since it was begun.
    /// </summary>
    public bool IsSaved => !Stored.HasKey(key) || Stored.GetString(key) == Stored.GetString(SavedKey);

    public void Store(T work) => Stored.SetString(key, RecordJson.WriteChanged(work));

    /// <summary>
    /// Whether this draft was saved to a file, and nobody has changed the file since. The text is what the file contains now. If the result
    /// is false, the designer is asked before the file is replaced.
    /// </summary>
    public bool HasWritten(string text) => Stored.GetFlag(WrittenKey) && text == Stored.GetString(SavedKey);

    /// <summary>
    /// Number of drafts that have been begun so far. It shows whether the designer has begun another draft while one was being saved.
    /// </summary>
    public int Number => Stored.GetInt(NumberKey);

    /// <summary>Begins a new draft with this content, which counts as saved.</summary>
    public T Begin(T work)
    {
        Store(work);
        MarkSaved(work);
        Stored.Delete(WrittenKey);
        Stored.SetInt(NumberKey, Number + 1);
        return work;
    }

    /// <summary>Notes that a draft was saved with this content. Does nothing if another draft was begun meanwhile.</summary>
    public void MarkWritten(int number, T work)
    {
        if (number != Number)
            return;
        MarkSaved(work);
        Stored.SetFlag(WrittenKey, true);
    }

    void MarkSaved(T work) => Stored.SetString(SavedKey, RecordJson.WriteChanged(work));
}
