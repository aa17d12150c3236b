using System.Text;
using CoachHop.Disk;
using CoachHop.Services;

namespace CoachHop.Desktop;

/// <summary>
/// Where the player goes on while his folder can't be written. It lies among temporary files, so what is won there comes back as soon as it can.
/// </summary>
static class SpareFolder
{
    /// <summary>Says for which folder it stands in, and when the progress was written that it began with.</summary>
    const string Note = "stands in for.txt", Unknown = "unknown", Unfinished = "unfinished", Returning = "returning";

    const string Key = "player.key";

    /// <summary>Files come before their logs, so that a kill in between leaves no log beside a file that knows less.</summary>
    static readonly string[] progress = ["progress.db", "progress.db-wal"], belongings = [.. progress, "services.db", "services.db-wal"];

    /// <summary>Without these, a player would be a stranger to the services, and to his friends.</summary>
    static readonly string[] identity = ["files/USER_DB_ID", Key];

    /// <summary>Lets the player go on from progress that can only be read, or from where he has left off in the spare folder before.</summary>
    public static string TakeAlong(string folder)
    {
        var spare = Of(folder);
        try
        {
            Directory.CreateDirectory(spare);
            // A second game would replace the files with which the first one plays.
            using var claim = DataFolder.Claim(spare);
            var note = NoteIn(spare);
            if (note is [_, var time] && time != Unfinished)
            {
                if (time is Unknown or Returning || IsAsBefore(folder, time))
                    return spare;
                Leave(spare, folder);
                return TakeAlong(folder);
            }
            // Older games left no note. There may be nothing in the folder itself.
            if (note == null && LastWritten(spare) is { } last && !(last < LastWritten(folder)))
            {
                Write(spare, folder, Unknown);
                return spare;
            }
            Write(spare, folder, Unfinished);
            var written = LastWritten(folder);
            Write(spare, folder, CopyAll(folder, spare) ? $"{written:O}" : Unknown);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Nothing can be written there either. The game says so itself.
        }
        return spare;
    }

    /// <summary>Takes back what was won while a folder couldn't be written. If it has gone on by itself since, both stay as they are.</summary>
    /// <exception cref="IOException">There is no room for it.</exception>
    public static void BringBack(string folder)
    {
        var spare = Of(folder);
        if (NoteIn(spare) == null)
            return;
        // A game may still run there, or bring back the same at this moment.
        using var claim = DataFolder.Claim(spare);
        if (NoteIn(spare) is not [_, var time] || time == Unfinished || !File.Exists(Path.Combine(spare, progress[0])))
            return;
        if (time != Returning && !IsAsBefore(folder, time))
        {
            Leave(spare, folder);
            return;
        }
        // Should this end halfway, the next start does it again.
        Write(spare, folder, Returning);
        foreach (var name in belongings)
            Copy(spare, folder, name);
        foreach (var name in identity)
            if (!File.Exists(Path.Combine(folder, name)))
                Copy(spare, folder, name);
        // The note goes first, or the next start would bring back what is missing by then.
        foreach (var name in (string[])[Note, .. belongings])
            Patience.Do(() => File.Delete(Path.Combine(spare, name)));
    }

    /// <summary>The one that stands in for a folder already, or the next that is free.</summary>
    static string Of(string folder)
    {
        var first = Path.Combine(Path.GetTempPath(), $"Coach Hop {Environment.UserName}");
        var spare = first;
        for (var number = 2; NoteIn(spare) is [var home, _] && home != folder; number++)
            spare = $"{first} {number}";
        return spare;
    }

    /// <summary>It stands in for no folder any more, so nobody writes to it.</summary>
    static void Leave(string spare, string folder)
    {
        Write(spare, "", "");
        Notice.Tell($"What was won while {folder} couldn't be written lies in {spare}. "
            + "The game goes on without it, for that folder has progress of its own.");
    }

    static bool CopyAll(string folder, string spare)
    {
        try
        {
            foreach (var name in (string[])[.. belongings, .. identity])
                Copy(folder, spare, name);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Notice.Tell($"The progress in {folder} can't be read: {e.Message}");
            return false;
        }
    }

    static string[]? NoteIn(string spare)
    {
        var note = Path.Combine(spare, Note);
        try
        {
            return File.Exists(note) ? Patience.Do(() => File.ReadAllLines(note)) : null;
        }
        catch (FileNotFoundException)
        {
            // Another game has just brought back what it was about.
            return null;
        }
    }

    static void Write(string spare, string folder, string time) =>
        OwnFile.Write(Path.Combine(spare, Note), Encoding.UTF8.GetBytes($"{folder}\n{time}\n"));

    /// <summary>It has no other progress than that with which the spare folder began.</summary>
    static bool IsAsBefore(string folder, string time) => LastWritten(folder) is not { } written || time == $"{written:O}";

    static DateTime? LastWritten(string folder) =>
        progress.Select(name => Path.Combine(folder, name)).Where(File.Exists).Max(file => (DateTime?)File.GetLastWriteTimeUtc(file));

    static void Copy(string from, string to, string name)
    {
        (from, to) = (Path.Combine(from, name), Path.Combine(to, name));
        Directory.CreateDirectory(Path.GetDirectoryName(to)!);
        if (!File.Exists(from))
        {
            File.Delete(to);
            return;
        }
        try
        {
            OwnFile.Write(to, Patience.Do(() => File.ReadAllBytes(from)));
        }
        catch (Exception e) when (name == Key && e is IOException or UnauthorizedAccessException)
        {
            // Another key does for playing.
        }
    }
}
