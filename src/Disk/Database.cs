using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace CoachHop.Disk;

/// <summary>
/// Opens the SQLite files in which progress and teams lie, and finds damage before it spreads. Nothing that lay there is deleted or overwritten:
/// what is of no use gets another name.
/// </summary>
public static class Database
{
    const int ShortRead = raw.SQLITE_IOERR | 2 << 8, SmallestPage = 512;

    /// <summary>A file that is there, but not opened yet.</summary>
    /// <remarks>
    /// Without pooling, a closed one lets go of the file at once. The time limit only counts when another program writes to it, which only
    /// Windows allows. Elsewhere the index of its log lies in memory alone, for as a mapped file it ends the program on some full disks.
    /// </remarks>
    public static SqliteConnection ConnectionTo(string path, SqliteOpenMode mode = SqliteOpenMode.ReadWriteCreate) =>
        new(new SqliteConnectionStringBuilder
        {
            DataSource = path, Mode = mode, Pooling = false, DefaultTimeout = 1, Vfs = OperatingSystem.IsWindows() ? null : "unix-excl"
        }.ToString());

    /// <summary>
    /// Opens a file for writing, or makes it. Where another program holds it at that moment, SQLite would open it for reading only, and never
    /// write to it again. A log that isn't its own, or knows less than the file, is put aside first.
    /// </summary>
    /// <param name="waits">Tries for half a second. A running game must not.</param>
    /// <param name="report">Hears of such a log.</param>
    /// <exception cref="SqliteException">It is damaged, or can't be written now.</exception>
    /// <exception cref="IOException">Another program holds it.</exception>
    public static SqliteConnection Open(string path, bool waits = true, Action<string>? report = null) => FileRetry.Run(() =>
    {
        RefuseHeld(path);
        // Read first, for whoever closes a file on Linux ends the locks of its connections.
        var alone = FileStamp.Of(path);
        // SQLite would delete the log of an empty file. Beside an empty page, it takes it in.
        if (HoldsAnything(path + "-wal") && !HoldsAnything(path))
            File.WriteAllBytes(path, new byte[SmallestPage]);
        var opened = ConnectionTo(path);
        try
        {
            opened.Open();
            // A command would wait for a file in which another program writes. The log may be held alone.
            var answer = raw.sqlite3_db_readonly(opened.Handle, "main") == 1
                ? raw.SQLITE_READONLY : raw.sqlite3_exec(opened.Handle, "BEGIN IMMEDIATE; ROLLBACK") & 0xFF;
            if (answer is raw.SQLITE_READONLY or raw.SQLITE_CANTOPEN or raw.SQLITE_BUSY)
                throw new SqliteException("Another program holds the file, or it may only be read.", answer);
            if (!FitsLog(opened, alone))
            {
                // Where the path is a link, the log lies beside the file itself.
                var (log, aside) = (opened.DataSource + "-wal", Aside(path, "other") + "-wal");
                Abandon(opened);
                File.Move(log, aside);
                report?.Invoke($"{path} goes on without its log, which didn't match it and is kept as {aside}.");
                return Open(path, waits: false);
            }
            Check(opened);
            // Until it has a log, a new file would have a journal, and one that others hold can't be deleted: whatever it was for is undone.
            if (new FileInfo(path).Length == 0)
                _ = raw.sqlite3_exec(opened.Handle, $"PRAGMA journal_mode = MEMORY; {FileStamp.Naming}");
            return opened;
        }
        catch (Exception e)
        {
            Abandon(opened);
            // What was asked so far fits every whole file.
            if (e is SqliteException { SqliteErrorCode: raw.SQLITE_ERROR })
                throw new SqliteException(e.Message, raw.SQLITE_CORRUPT);
            throw;
        }
    }, waits);

    /// <summary>One that is gone when it's closed.</summary>
    public static SqliteConnection InMemory()
    {
        var opened = ConnectionTo(":memory:");
        opened.Open();
        return opened;
    }

    /// <summary>
    /// A log belongs to its file unless it has another name, or would make the file older or shorter, which ours never get. Times say nothing.
    /// </summary>
    /// <param name="alone">The file's stamp without its log.</param>
    public static bool FitsLog(SqliteConnection opened, FileStamp alone)
    {
        if (!HoldsAnything(opened.DataSource + "-wal"))
            return true;
        var together = FileStamp.Of(opened);
        using var command = new SqliteCommand("SELECT page_count * page_size FROM pragma_page_count, pragma_page_size", opened);
        return !together.IsOfAnother(alone) && together.Changes >= alone.Changes
            && (long)command.ExecuteScalar()! >= new FileInfo(opened.DataSource).Length;
    }

    /// <summary>A power cut or a full disk leaves files without anything in them.</summary>
    public static bool HoldsAnything(string path) => new FileInfo(path) is { Exists: true, Length: > 0 };

    /// <summary>A name beside a file under which neither it nor its log was put aside before.</summary>
    public static string Aside(string path, string why)
    {
        var aside = $"{path}.{why}";
        for (var number = 2; File.Exists(aside) || File.Exists(aside + "-wal"); number++)
            aside = $"{path}.{why}{number}";
        return aside;
    }

    public static bool IsDamage(Exception e) =>
        e is SqliteException { SqliteErrorCode: raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB } or SqliteException { SqliteExtendedErrorCode: ShortRead };

    /// <summary>Nothing is wrong with a file that has no log, or none any more.</summary>
    public static bool IsWhole(string path)
    {
        try
        {
            Open(path).Dispose();
            return true;
        }
        catch (SqliteException e) when (IsDamage(e))
        {
            return false;
        }
    }

    /// <summary>
    /// Closes a file in which something is wrong. Closed as usual, it would take in its log, and one that doesn't belong to it ruins it.
    /// </summary>
    public static void Abandon(SqliteConnection connection)
    {
        if (connection.Handle is { } handle)
            _ = raw.sqlite3_db_config(handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);
        connection.Dispose();
    }

    /// <summary>
    /// Complains at once about a file that another program holds: SQLite itself would wait for more than a second. Only Windows has such files.
    /// </summary>
    /// <exception cref="IOException">It is held.</exception>
    /// <exception cref="UnauthorizedAccessException">It may only be read.</exception>
    static void RefuseHeld(string path)
    {
        if (!OperatingSystem.IsWindows())
            return;
        foreach (var part in (ReadOnlySpan<string>)["", "-wal", "-shm"])
            try
            {
                File.Open(path + part, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite | FileShare.Delete).Dispose();
            }
            catch (FileNotFoundException)
            {
                // It is made when it's needed.
            }
    }

    /// <summary>Finds damage that would show only later, perhaps on writing.</summary>
    static void Check(SqliteConnection connection)
    {
        using var command = new SqliteCommand("PRAGMA quick_check(1)", connection);
        if (command.ExecuteScalar() is not "ok" and var fault)
            throw new SqliteException($"{fault}", raw.SQLITE_CORRUPT);
    }
}
