using System.Buffers.Binary;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace CoachHop.Disk;

/// <summary>
/// Opens the SQLite files in which progress and teams lie, and finds damage before it spreads. That may be a log that doesn't belong to its
/// file: cloud drives, backups and players who copy their folder bring both from different days.
/// </summary>
public static class Database
{
    const int ShortRead = raw.SQLITE_IOERR | 2 << 8;

    /// <summary>Where "user_version" stands in a file, and in a log, which begins with the number of a page and the page itself.</summary>
    const int MarkInFile = 60, FirstInLog = 32, MarkInLog = FirstInLog + 24 + MarkInFile;

    /// <summary>A file that is there, but not opened yet.</summary>
    /// <remarks>Without pooling, a closed one lets go of the file at once. The time limit only counts when another program writes to it.</remarks>
    public static SqliteConnection At(string path, SqliteOpenMode mode = SqliteOpenMode.ReadWriteCreate) =>
        new(new SqliteConnectionStringBuilder { DataSource = path, Mode = mode, Pooling = false, DefaultTimeout = 1 }.ToString());

    /// <summary>
    /// Opens a file for writing, or makes it. Where another program holds it at that moment, SQLite would open it for reading only, and never
    /// write to it again.
    /// </summary>
    /// <param name="waits">Tries for half a second. A running game must not.</param>
    /// <exception cref="SqliteException">It is damaged, or can't be written now.</exception>
    /// <exception cref="IOException">Another program holds it.</exception>
    public static SqliteConnection Open(string path, bool waits = true) => Patience.Do(() =>
    {
        RefuseHeld(path);
        // Read first, for whoever closes a file on Linux ends the locks of its connections.
        var (mark, first) = (Number(path, MarkInFile), Number(path + "-wal", FirstInLog) == 1 ? Number(path + "-wal", MarkInLog) : 0);
        var opened = At(path);
        try
        {
            opened.Open();
            // A command would wait for a file in which another program writes. The log may be held alone.
            var answer = raw.sqlite3_db_readonly(opened.Handle, "main") == 1
                ? raw.SQLITE_READONLY : raw.sqlite3_exec(opened.Handle, "BEGIN IMMEDIATE; ROLLBACK") & 0xFF;
            if (answer is raw.SQLITE_READONLY or raw.SQLITE_CANTOPEN or raw.SQLITE_BUSY)
                throw new SqliteException("Another program holds the file, or it may only be read.", answer);
            Check(opened, mark, first);
            // Until it has a log, a new file would have a journal, and one that others hold can't be deleted: whatever it was for is undone.
            if (new FileInfo(path).Length == 0)
                _ = raw.sqlite3_exec(opened.Handle, "PRAGMA journal_mode = MEMORY");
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
        var opened = At(":memory:");
        opened.Open();
        return opened;
    }

    /// <summary>
    /// Marks a change with the next number. Each has one, so that a log can be told from those of other moments, be they some seconds away.
    /// </summary>
    public static void MarkChange(SqliteConnection connection, SqliteTransaction? transaction = null)
    {
        using var command = connection.CreateCommand();
        command.Transaction = transaction;
        command.CommandText = $"PRAGMA user_version = {MarkOf(connection, transaction) + 1}";
        command.ExecuteNonQuery();
    }

    /// <summary>The last mark that a file has taken in, without its log.</summary>
    public static uint MarkOf(string path) => Patience.Do(() => Number(path, MarkInFile));

    /// <summary>The last mark of a file with its log.</summary>
    public static uint MarkOf(SqliteConnection connection, SqliteTransaction? transaction = null)
    {
        using var command = connection.CreateCommand();
        command.Transaction = transaction;
        command.CommandText = "PRAGMA user_version";
        return (uint)(long)command.ExecuteScalar()!;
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
    public static void RefuseHeld(string path)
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
    /// <param name="mark">That of the file without its log.</param>
    /// <param name="first">The first one in the log, which goes on from there.</param>
    static void Check(SqliteConnection connection, uint mark, uint first)
    {
        using var command = connection.CreateCommand();
        command.CommandText = "PRAGMA quick_check(1)";
        if (command.ExecuteScalar() is not "ok" and var fault)
            throw new SqliteException($"{fault}", raw.SQLITE_CORRUPT);
        command.CommandText = "SELECT page_count * page_size FROM pragma_page_count, pragma_page_size";
        // Our files never get shorter either.
        if (first > mark + 1 || MarkOf(connection) < mark
            || new FileInfo(connection.DataSource) is { Exists: true, Length: var length } && (long)command.ExecuteScalar()! < length)
            throw new SqliteException("The log doesn't belong to the file", raw.SQLITE_CORRUPT);
    }

    static uint Number(string path, int at)
    {
        try
        {
            using var file = File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            file.Position = at;
            Span<byte> number = stackalloc byte[4];
            return file.ReadAtLeast(number, number.Length, throwOnEndOfStream: false) < number.Length
                ? 0 : BinaryPrimitives.ReadUInt32BigEndian(number);
        }
        catch (FileNotFoundException)
        {
            return 0;
        }
    }
}
