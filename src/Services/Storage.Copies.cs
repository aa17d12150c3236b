using CoachHop.Disk;
using Microsoft.Data.Sqlite;

namespace CoachHop.Services;

/// <summary>
/// What becomes of a damaged file. A game's services make no copies: nothing they know is worth a game that doesn't start, so they begin
/// anew. A server for friends holds their only teams.
/// </summary>
public sealed partial class Storage
{
    string CopyPath => path + ".copy";

    /// <summary>Looks through all of it, for a damaged one must not take the place of what is whole.</summary>
    bool HasCopy => Database.HoldsAnything(CopyPath) && Database.IsWhole(CopyPath);

    static FileStamp StampOf(string file) => FileRetry.Run(() => FileStamp.Of(file));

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
            // Not by Run, whose transaction would forbid it.
            FileRetry.Run(() => Rows("VACUUM INTO @made", ("made", made)));
            // After a power cut, the name could else be there without the bytes.
            using (var file = FileRetry.Run(() => File.OpenWrite(made)))
                file.Flush(flushToDisk: true);
            // It may hold the only teams of somebody who has moved this server's file to another one's.
            if (Database.HoldsAnything(CopyPath) && StampOf(CopyPath).Name != StampOf(made).Name)
                FileRetry.Run(() => File.Move(CopyPath, Database.Aside(CopyPath, "other")));
            FileRetry.Run(() => File.Move(made, CopyPath, overwrite: true));
        }
        finally
        {
            // On a full disk, half a copy would take the room that is left.
            FileRetry.Run(() => File.Delete(made));
        }
    }

    SqliteConnection Open()
    {
        if (connection != null)
            return connection;
        // A power cut may leave an empty file, which would pass for a new one. Its log may still hold everything.
        if (path != null && !Database.HoldsAnything(path) && !Database.HoldsAnything(path + "-wal") && HasCopy)
            Replace();
        // Without its log, the file may still be damaged.
        for (var left = 2; ; left--)
            try
            {
                return connection = Connect();
            }
            catch (SqliteException e) when (left > 0 && Database.IsDamage(e))
            {
                Replace();
            }
    }

    /// <summary>The copy knows more of the same teams.</summary>
    /// <param name="opened">The file with its log.</param>
    /// <param name="alone">The file's stamp without its log.</param>
    /// <param name="log">The log's first one. Where changes are missing between both, what the log adds doesn't count.</param>
    bool KnowsLessThanCopy(SqliteConnection opened, FileStamp alone, FileStamp log)
    {
        var known = FileStamp.Of(opened);
        // Older servers left gaps themselves, and gave no names. A file without a stamp has nothing but its log.
        if (log.Name != 0 && alone != default && log.Changes > alone.Changes + 1)
            known = known with { Changes = alone.Changes };
        return IsCopyNewer(known);
    }

    bool IsCopyNewer(FileStamp than) => StampOf(CopyPath) is var copy && copy.Name == than.Name && copy.Changes > than.Changes && HasCopy;

    /// <summary>Puts aside what is damaged, and the copy in its place.</summary>
    void Replace()
    {
        var aside = Database.Aside(path!, "damaged");
        var hadLog = PutAside("-wal");
        FileRetry.Run(() => File.Delete(path + "-shm"));
        var own = StampOf(path!);
        // The log may be all that is wrong.
        if (hadLog && Database.HoldsAnything(path!) && !IsCopyNewer(own) && Database.IsWhole(path!))
        {
            report?.Invoke($"{path} goes on without its log, which was damaged and is kept as {aside}-wal. "
                + "The latest changes may be missing.");
            return;
        }
        PutAside("");
        var story = "There was no backup, so everything starts from scratch.";
        if (HasCopy && !StampOf(CopyPath).IsOfAnother(own))
        {
            story = $"It was restored from the backup of {File.GetLastWriteTime(CopyPath):g}; anything newer is gone.";
            FileRetry.Run(() => File.Move(CopyPath, path!, overwrite: true));
        }
        else
            // The new one is as private as the old one was.
            OwnFile.Write(path!, []);
        report?.Invoke($"{path} was damaged, lost or too old. {story}");

        bool PutAside(string part)
        {
            if (!Database.HoldsAnything(path + part))
                return false;
            FileRetry.Run(() => File.Move(path + part, aside + part));
            return true;
        }
    }
}
