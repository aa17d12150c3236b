using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace CoachHop.Services;

/// <summary>
/// What becomes of a damaged file. A game's services make no copies: nothing they know is worth a game that doesn't start, so they begin
/// anew. A server for friends holds their only teams.
/// </summary>
public sealed partial class Storage
{
    string CopyPath => path + ".copy";

    bool HasCopy => new FileInfo(CopyPath) is { Exists: true, Length: > 0 };

    /// <summary>Opens the file before anybody asks.</summary>
    public void Begin()
    {
        lock (turn)
            Open();
    }

    /// <summary>Copies everything as it is now. Should the file be damaged later, the copy takes its place.</summary>
    public void Copy()
    {
        var made = CopyPath + ".new";
        // It is as private as the file itself.
        OwnFile.Write(made, []);
        try
        {
            Run("VACUUM INTO @made", ("made", made));
            // After a power cut, the name could else be there without the bytes.
            using (var file = File.OpenWrite(made))
                file.Flush(flushToDisk: true);
            File.Move(made, CopyPath, overwrite: true);
        }
        finally
        {
            // On a full disk, half a copy would take the room that is left.
            File.Delete(made);
        }
    }

    SqliteConnection Open()
    {
        if (connection != null)
            return connection;
        // A power cut may leave an empty file, which would pass for a new one.
        if (path != null && HasCopy && new FileInfo(path) is not { Exists: true, Length: > 0 })
            Replace();
        // The copy may be damaged, too.
        for (var left = 2; ; left--)
            try
            {
                return connection = Connect();
            }
            catch (SqliteException e) when (left > 0 && e.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB)
            {
                Replace();
            }
    }

    /// <summary>Puts what is left of the file aside, and the copy in its place.</summary>
    void Replace()
    {
        var aside = $"{path}.damaged {DateTime.Now:yyyy-MM-dd HH.mm.ss.ffff}";
        foreach (var part in (ReadOnlySpan<string>)["", "-wal"])
            if (new FileInfo(path + part) is { Exists: true, Length: > 0 })
                File.Move(path + part, aside + part);
        File.Delete(path + "-shm");
        var story = "There was no copy, so everything begins anew.";
        if (HasCopy)
        {
            story = $"Everything is as it was at {File.GetLastWriteTime(CopyPath):g}, when it was copied.";
            File.Move(CopyPath, path!, overwrite: true);
        }
        else
            // The new one is as private as the old one was.
            OwnFile.Write(path!, []);
        report?.Invoke($"{path} was damaged or lost. {story}");
    }
}
