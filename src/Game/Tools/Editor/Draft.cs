using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Tools;

/// <summary>
/// What a designer works on, stored with each change: it's there again after a trial, another scene or a killed program.
/// </summary>
/// <param name="key">Under which name it is stored.</param>
/// <param name="begin">Makes the one to begin with.</param>
sealed class Draft<T>(string key, Func<T> begin) where T : class
{
    string SavedKey => key + "_Saved";
    string WrittenKey => key + "_Written";
    string NumberKey => key + "_Number";

    static Preferences Stored => World.Current.Preferences;

    /// <summary>The work as it was stored last. Each call makes a record of its own.</summary>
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

    /// <summary>The work to go on with. What can't be shown gives way to an empty one, or the editor would stay blank for good.</summary>
    /// <param name="faults">Tells why not. What is merely unfinished is no fault.</param>
    public T Resume(Func<T, IEnumerable<string>> faults)
    {
        var work = Read();
        if (faults(work).FirstOrDefault() is not { } fault)
            return work;
        Log.Warning($"The work in {key} is damaged: {fault}");
        return Begin(begin());
    }

    /// <summary>Whether a file holds all of it, or there is nothing in it that could be lost.</summary>
    public bool IsSaved => !Stored.HasKey(key) || Stored.GetString(key) == Stored.GetString(SavedKey);

    public void Store(T work) => Stored.SetString(key, RecordJson.WriteChanged(work));

    /// <summary>Whether a file still holds what this work has written. Whatever others have written isn't replaced unasked.</summary>
    public bool HasWritten(string text) => Stored.GetFlag(WrittenKey) && text == Stored.GetString(SavedKey);

    /// <summary>Each work that is begun has another one.</summary>
    public int Number => Stored.GetInt(NumberKey);

    /// <summary>Takes what lies in a file, or nothing at all, as the work to go on with.</summary>
    public T Begin(T work)
    {
        Store(work);
        MarkSaved(work);
        Stored.Delete(WrittenKey);
        Stored.SetInt(NumberKey, Number + 1);
        return work;
    }

    /// <summary>The work of this number was written, as it was then. Another one may have been begun meanwhile.</summary>
    public void MarkWritten(int number, T work)
    {
        if (number != Number)
            return;
        MarkSaved(work);
        Stored.SetFlag(WrittenKey, true);
    }

    void MarkSaved(T work) => Stored.SetString(SavedKey, RecordJson.WriteChanged(work));
}
