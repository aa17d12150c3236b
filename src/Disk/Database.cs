using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace CoachHop.Disk;

/// <summary>
/// Opens the SQLite databases of the game and of the friends' server, and detects damage before it spreads. If a write-ahead log doesn't
/// belong to its database, it's renamed and not deleted, so that no data is lost.
/// </summary>
public static class Database
{
    const int SmallestPage = 512;

    /// <summary>Returns a connection to a database. It isn't open yet.</summary>
    /// <remarks>
    /// Without pooling, closing the connection releases the file immediately. The timeout matters while another program writes to the file,
    /// which only Windows allows. On other systems, `unix-excl` keeps the index of the write-ahead log in memory: as a mapped file, it
    /// would crash the program on some full disks.
    /// </remarks>
    public static SqliteConnection ConnectionTo(string path, SqliteOpenMode mode = SqliteOpenMode.ReadWriteCreate) =>
        new(new SqliteConnectionStringBuilder
        {
            DataSource = path, Mode = mode, Pooling = false, DefaultTimeout = 1, Vfs = OperatingSystem.IsWindows() ? null : "unix-excl"
        }.ToString());

    /// <summary>
    /// Opens a database for writing, or creates it. Throws if another program has locked the file, because SQLite would then open it
    /// read-only, and this connection could never write to it. A write-ahead log that belongs to another database, or is older than the
    /// file, is renamed first.
    /// </summary>
    /// <param name="waits">
    /// Whether to retry for half a second while the file is locked. A running game must not, because it would freeze.
    /// </param>
    /// <param name="report">Called with a message if a log was renamed.</param>
    /// <exception cref="SqliteException">The database is damaged, or can't be written now.</exception>
    /// <exception cref="IOException">Another program has locked the file.</exception>
    public static SqliteConnection Open(string path, bool waits = true, Action<string>? report = null) =>
        FileRetry.Run(() => OpenWithoutWaiting(path, report), waits);

    static SqliteConnection OpenWithoutWaiting(string path, Action<string>? report)
    {
        ThrowIfLocked(path);
        // The stamp is read before SQLite opens the file. On Linux, closing a file releases all locks that this process has on it,
        // including those of SQLite.
        var alone = FileStamp.Of(path);
        // SQLite would delete the write-ahead log of an empty database file. So an empty page is written into such a file first, and SQLite
        // then uses the log.
        if (HoldsAnything(path + "-wal") && !HoldsAnything(path))
            File.WriteAllBytes(path, new byte[SmallestPage]);
        var opened = ConnectionTo(path);
        try
        {
            opened.Open();
            // SQLite is called directly here, because a `SqliteCommand` would wait while another program writes to the file. The empty
            // transaction shows whether another program has locked only the log.
            var answer = raw.sqlite3_db_readonly(opened.Handle, "main") == 1
                ? raw.SQLITE_READONLY : raw.sqlite3_exec(opened.Handle, "BEGIN IMMEDIATE; ROLLBACK") & 0xFF;
            if (answer is raw.SQLITE_READONLY or raw.SQLITE_CANTOPEN or raw.SQLITE_BUSY)
                throw new SqliteException("Another program holds the file, or it may only be read.", answer);
            if (!HasMatchingLog(opened, alone))
            {
                // If the path is a symbolic link, the log is beside the file to which the link points.
                var log = opened.DataSource + "-wal";
                var aside = FindUnusedPath(path, "other") + "-wal";
                Abandon(opened);
                File.Move(log, aside);
                report?.Invoke($"{path} goes on without its log, which didn't match it and is kept as {aside}.");
                return Open(path, waits: false);
            }
            ThrowIfDamaged(opened);
            // Until a new file has a write-ahead log, SQLite would use a rollback journal. If another program locked that journal, SQLite
            // couldn't delete it, and would undo the change. So the journal stays in memory.
            if (new FileInfo(path).Length == 0)
                _ = raw.sqlite3_exec(opened.Handle, $"PRAGMA journal_mode = MEMORY; {FileStamp.NewIdSql}");
            return opened;
        }
        catch (Exception e)
        {
            Abandon(opened);
            // The statements above work on any undamaged file, so an ordinary SQL error means damage.
            if (e is SqliteException { SqliteErrorCode: raw.SQLITE_ERROR })
                throw new SqliteException(e.Message, raw.SQLITE_CORRUPT);
            throw;
        }
    }

    /// <summary>Opens a new database in memory. It's gone when the connection is closed.</summary>
    public static SqliteConnection OpenInMemory()
    {
        var opened = ConnectionTo(":memory:");
        opened.Open();
        return opened;
    }

    /// <summary>
    /// Whether an open database has the right write-ahead log, or none. A log is wrong if its stamp names another database, or if it would
    /// make the file older or shorter. The dates of the files prove nothing.
    /// </summary>
    /// <param name="alone">The stamp that identifies the database file, read without the log.</param>
    public static bool HasMatchingLog(SqliteConnection opened, FileStamp alone)
    {
        if (!HoldsAnything(opened.DataSource + "-wal"))
            return true;
        var together = FileStamp.Of(opened);
        if (together.IsOfOtherDatabase(alone) || together.Changes < alone.Changes)
            return false;
        using var command = new SqliteCommand("SELECT page_count * page_size FROM pragma_page_count, pragma_page_size", opened);
        var lengthWithLog = (long)command.ExecuteScalar()!;
        return lengthWithLog >= new FileInfo(opened.DataSource).Length;
    }

    /// <summary>Whether a file exists and isn't empty. A power cut or a full disk can leave empty files.</summary>
    public static bool HoldsAnything(string path) => new FileInfo(path) is { Exists: true, Length: > 0 };

    /// <summary>Returns an unused path beside a file, to which the file and its log can be renamed.</summary>
    public static string FindUnusedPath(string path, string why)
    {
        var aside = $"{path}.{why}";
        for (var number = 2; File.Exists(aside) || File.Exists(aside + "-wal"); number++)
            aside = $"{path}.{why}{number}";
        return aside;
    }

    public static bool IsDamage(Exception e) => e is SqliteException { SqliteErrorCode: raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB }
        or SqliteException { SqliteExtendedErrorCode: raw.SQLITE_IOERR_SHORT_READ };

    /// <summary>Whether a database without a write-ahead log is undamaged.</summary>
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
    /// Closes a database, and leaves its file and its log as they are. Normally, SQLite copies the changes in the log into the file when it
    /// closes a database. But this log may belong to another database, and would then ruin the file.
    /// </summary>
    public static void Abandon(SqliteConnection connection)
    {
        if (connection.Handle is { } handle)
            _ = raw.sqlite3_db_config(handle, raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, out _);
        connection.Dispose();
    }

    /// <summary>
    /// Throws immediately if another program has locked the database, its log or the index of the log. SQLite itself would wait for more
    /// than a second. Only Windows has such locks.
    /// </summary>
    /// <exception cref="IOException">A file is locked.</exception>
    /// <exception cref="UnauthorizedAccessException">A file is read-only.</exception>
    static void ThrowIfLocked(string path)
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
                // SQLite creates the missing file when it's needed.
            }
    }

    /// <summary>Throws if the database has damage that would otherwise show only later, perhaps while writing.</summary>
    static void ThrowIfDamaged(SqliteConnection connection)
    {
        using var command = new SqliteCommand("PRAGMA quick_check(1)", connection);
        var answer = command.ExecuteScalar();
        if (answer is not "ok")
            throw new SqliteException($"{answer}", raw.SQLITE_CORRUPT);
    }
}
