using CoachHop.Disk;
using Microsoft.Data.Sqlite;

namespace CoachHop.Services;

// Backup copies of the database, and what happens if its file is damaged. Services inside a game make no copies and begin again with an
// empty file, because the game can go on without their data. A friends' server makes copies, because nobody else has its teams.
public sealed partial class Storage
{
    string CopyPath => path + ".copy";

    /// <summary>
    /// Whether there is an undamaged copy of the database. The whole copy is checked, so that a damaged one doesn't replace a good file.
    /// </summary>
    bool HasCopy => Database.HoldsAnything(CopyPath) && Database.IsWhole(CopyPath);

    static FileStamp StampOf(string file) => FileRetry.Run(() => FileStamp.Of(file));

    /// <summary>Opens the database immediately, and not only at the first query.</summary>
    public void OpenNow()
    {
        lock (turn)
            Open();
    }

    /// <summary>Copies the whole database. If its file is damaged later, the copy can replace it.</summary>
    public void Copy()
    {
        var made = CopyPath + ".new";
        // The copy is written into this empty file, which only its owner may read.
        PrivateFile.Write(made, []);
        try
        {
            // `Run` would begin a transaction, in which `VACUUM` isn't allowed.
            FileRetry.Run(() => Rows("VACUUM INTO @made", ("made", made)));
            // Otherwise the copy could be empty after a power cut.
            using (var file = FileRetry.Run(() => File.OpenWrite(made)))
                file.Flush(flushToDisk: true);
            // The existing copy may be from another server whose file has been replaced with this one. It may be all that is left of that
            // server's teams, so it is kept under another name.
            if (Database.HoldsAnything(CopyPath) && StampOf(CopyPath).Id != StampOf(made).Id)
                FileRetry.Run(() => File.Move(CopyPath, Database.FindUnusedPath(CopyPath, "other")));
            FileRetry.Run(() => File.Move(made, CopyPath, overwrite: true));
        }
        finally
        {
            // On a full disk, an unfinished copy would take up the remaining space.
            FileRetry.Run(() => File.Delete(made));
        }
    }

    SqliteConnection Open()
    {
        if (connection != null)
            return connection;
        // A power cut may leave an empty file, which would be taken for a new database. So the copy replaces it, unless there is a
        // write-ahead log, which may still contain everything.
        if (path != null && !Database.HoldsAnything(path) && !Database.HoldsAnything(path + "-wal") && HasCopy)
            Repair();
        // Two repairs may be necessary: after a damaged log is removed, the file itself may prove to be damaged, too.
        for (var repairsLeft = 2; ; repairsLeft--)
            try
            {
                connection = Connect();
                return connection;
            }
            catch (SqliteException e) when (repairsLeft > 0 && Database.IsDamage(e))
            {
                Repair();
            }
    }

    /// <summary>Whether the copy of the database is newer than its file.</summary>
    /// <param name="opened">The database file, opened together with its write-ahead log.</param>
    /// <param name="alone">The stamp in the file alone, without its log: the id of the database and its number of changes.</param>
    /// <param name="log">The first stamp in the log. It shows whether the log continues where the file ends.</param>
    bool IsOlderThanCopy(SqliteConnection opened, FileStamp alone, FileStamp log)
    {
        var known = FileStamp.Of(opened);
        // If changes are missing between the file and its log, those in the log don't count. This can't be told if the database has no
        // id, because older versions of the server left such gaps themselves, or if the file has no stamp, because everything is in its
        // log.
        if (log.Id != 0 && alone != default && log.Changes > alone.Changes + 1)
            known = known with { Changes = alone.Changes };
        return IsCopyNewer(known);
    }

    bool IsCopyNewer(FileStamp than)
    {
        var copy = StampOf(CopyPath);
        return copy.Id == than.Id && copy.Changes > than.Changes && HasCopy;
    }

    /// <summary>
    /// Renames the files of a damaged database, and puts the backup in their place. If there is no backup, the database starts empty.
    /// </summary>
    void Repair()
    {
        var aside = Database.FindUnusedPath(path!, "damaged");
        var hadLog = PutAside("-wal");
        FileRetry.Run(() => File.Delete(path + "-shm"));
        var own = StampOf(path!);
        // Perhaps only the log was damaged. Then the file is used without its log.
        if (hadLog && Database.HoldsAnything(path!) && !IsCopyNewer(own) && Database.IsWhole(path!))
        {
            report?.Invoke($"{path} goes on without its log, which was damaged and is kept as {aside}-wal. "
                + "The latest changes may be missing.");
            return;
        }
        PutAside("");
        var story = "There was no backup, so everything starts from scratch.";
        if (HasCopy && !StampOf(CopyPath).IsOfOtherDatabase(own))
        {
            story = $"It was restored from the backup of {File.GetLastWriteTime(CopyPath):g}; anything newer is gone.";
            FileRetry.Run(() => File.Move(CopyPath, path!, overwrite: true));
        }
        else
            // The new file must be private, too: on a server it holds the players' secrets.
            PrivateFile.Write(path!, []);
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
