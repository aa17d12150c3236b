using System.Buffers.Binary;
using CoachHop.Disk;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace CoachHop.Engine;

/// <summary>Reads the values of preference files, even of those that are damaged or can't be written, and replaces damaged files.</summary>
static class SavedRows
{
    /// <summary>The ending of a new file's name until the file replaces a damaged one.</summary>
    const string NewSuffix = ".new";

    /// <summary>
    /// Whether the file is damaged. SQLite's error 1 also counts, because it means that the game's own statements don't fit the tables.
    /// </summary>
    public static bool IsDamage(Exception e) => Database.IsDamage(e) || e is SqliteException { SqliteErrorCode: 1 };

    public static void Read(SqliteConnection connection, Dictionary<string, object> values, bool backwards = false)
    {
        using var command = connection.CreateCommand();
        command.CommandText = $"SELECT key, value FROM preferences ORDER BY key {(backwards ? "DESC" : "")}";
        using var reader = command.ExecuteReader();
        while (reader.Read())
        {
            if (reader.GetValue(0) is not string key)
                continue;
            // A damaged row can contain anything. Values that the game can't have written are skipped. Otherwise a null, for example, would
            // make every later attempt to save fail.
            object? value = reader.GetValue(1) switch
            {
                long number => (int)number,
                double real => (float)real,
                string text => text,
                _ => null
            };
            if (value != null)
                values[key] = value;
        }
    }

    /// <summary>
    /// Whether there is stored progress. Even if the file itself is missing, the progress may be in its log, or in a new file that was to
    /// replace a damaged one. A killed run or a cloud drive can cause that.
    /// </summary>
    public static bool Exist(string path) =>
        Database.HoldsAnything(path) || Database.HoldsAnything(path + "-wal") || Database.HoldsAnything(path + NewSuffix);

    /// <summary>Reads a file that can't be written, for example because the disk is full. Returns false if reading fails, too.</summary>
    public static bool TryReadWithoutWriting(string path, Dictionary<string, object> values)
    {
        // SQLite would delete the log of an empty file.
        if (!Database.HoldsAnything(path))
            return false;
        var address = "file:" + Uri.EscapeDataString(path);
        // Without locks, SQLite creates no lock file. Such a file would need free space and permission, and the game might be unable to
        // write to it later.
        var accessWithoutLocks = OperatingSystem.IsWindows() ? "win32-none" : "unix-none";
        if (TryRead($"{address}?vfs={accessWithoutLocks}"))
            return true;
        // `immutable` makes SQLite ignore the log, which may belong to another file.
        return TryRead($"{address}?immutable=1");

        bool TryRead(string source)
        {
            var connection = Database.ConnectionTo(source, SqliteOpenMode.ReadOnly);
            try
            {
                values.Clear();
                var alone = FileStamp.Of(path);
                connection.Open();
                _ = raw.sqlite3_exec(connection.Handle, "PRAGMA locking_mode = EXCLUSIVE");
                if (!Database.HasMatchingLog(connection, alone))
                    return false;
                using var tables = new SqliteCommand("SELECT 1 FROM sqlite_master", connection);
                // If a new player's disk was full, the file may have no table yet.
                if (tables.ExecuteScalar() != null)
                    Read(connection, values);
                return true;
            }
            catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
            {
                return false;
            }
            finally
            {
                Database.Abandon(connection);
            }
        }
    }

    /// <summary>
    /// Reads what is left of a damaged file, once with its log and once without it. The result with more changes takes precedence, and the
    /// other one fills its gaps.
    /// </summary>
    /// <exception cref="Exception">The file can't be read now, for example because the disk is full. It hasn't changed.</exception>
    public static Dictionary<string, object> Rescue(string path)
    {
        // SQLite may have left a lock file when it found the damage. On a full disk, the lock file must be deleted to make room for a copy
        // of the damaged file.
        FileRetry.Run(() => File.Delete(path + "-shm"));
        var (valuesWithoutLog, changesWithoutLog) = ReadDamaged(path, withLog: false);
        if (!File.Exists(path + "-wal"))
            return valuesWithoutLog;
        var (valuesWithLog, changesWithLog) = ReadDamaged(path, withLog: true);
        return changesWithLog >= changesWithoutLog
            ? FillGaps(valuesWithLog, valuesWithoutLog)
            : FillGaps(valuesWithoutLog, valuesWithLog);
    }

    static Dictionary<string, object> FillGaps(Dictionary<string, object> values, Dictionary<string, object> others)
    {
        foreach (var (key, value) in others)
            values.TryAdd(key, value);
        return values;
    }

    /// <summary>Reads the rows in order until the damage, and then backwards from the last row to the damage.</summary>
    static (Dictionary<string, object> Values, uint Changes) ReadDamaged(string path, bool withLog)
    {
        var values = new Dictionary<string, object>();
        var changes = 0u;
        var copy = path + (withLog ? ".copy" : ".alone");
        // Deletes what an earlier run may have left of such a copy. Otherwise the old log might be applied to the new copy.
        Delete(copy);
        try
        {
            FileRetry.Run(() => File.Copy(path, copy, overwrite: true));
            if (withLog)
                FileRetry.Run(() => File.Copy(path + "-wal", copy + "-wal", overwrite: true));
            FileRetry.Run(() => RestoreLength(copy));
            if (!TryReadAll(backwards: false))
                TryReadAll(backwards: true);
            return (values, changes);
        }
        finally
        {
            Delete(copy);
        }

        bool TryReadAll(bool backwards)
        {
            try
            {
                FileRetry.Run(() =>
                {
                    using var connection = Database.ConnectionTo(copy);
                    connection.Open();
                    changes = FileStamp.Of(connection).Changes;
                    Read(connection, values, backwards);
                });
                return true;
            }
            catch (SqliteException e) when (IsDamage(e)
                || e.SqliteErrorCode is not (raw.SQLITE_IOERR or raw.SQLITE_FULL or raw.SQLITE_CANTOPEN))
            {
                // Reading has reached the damage. The rows that were read before it are kept.
                return false;
            }
        }
    }

    static void Delete(string path, bool waits = true)
    {
        foreach (var part in (ReadOnlySpan<string>)["", "-wal", "-shm"])
        {
            var file = path + part;
            FileRetry.Run(() => File.Delete(file), waits);
        }
    }

    /// <summary>Restores the full length of a file that was cut off. Otherwise SQLite wouldn't open it at all.</summary>
    static void RestoreLength(string path)
    {
        using var file = File.Open(path, FileMode.Open);
        Span<byte> head = stackalloc byte[32];
        var readLength = file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false);
        if (readLength < head.Length || !head.StartsWith("SQLite format 3"u8))
            return;
        const int maxPlausibleLength = 1 << 26;
        var pageSize = BinaryPrimitives.ReadUInt16BigEndian(head[16..]);
        var pageCount = BinaryPrimitives.ReadUInt32BigEndian(head[28..]);
        var length = pageSize * (long)pageCount;
        if (length > file.Length && length < maxPlausibleLength)
            file.SetLength(length);
    }

    /// <summary>
    /// Replaces a damaged file with a new one, and returns the name under which the damaged one is kept. If there is no room for both, the
    /// damaged file stays in its place.
    /// </summary>
    public static string Replace(string path, Dictionary<string, object> values, bool waits)
    {
        var made = path + NewSuffix;
        Delete(made, waits);
        try
        {
            var file = new PreferenceFile(made, waits);
            using (file)
                file.Write(values.Keys, values);
            if (!file.IsFlushed)
                throw new IOException("There is no room for a new file.");

            var aside = Database.FindUnusedPath(path, "damaged");
            FileRetry.Run(() => File.Move(path, aside), waits);
            ReplaceWithNew(path, aside, waits);
            return aside;
        }
        finally
        {
            if (File.Exists(path))
                Delete(made, waits);
        }
    }

    /// <summary>
    /// Finishes a replacement during which the game was killed. If the damaged file has already been renamed, the new one is complete.
    /// </summary>
    public static void EndReplacing(string path, bool waits)
    {
        if (File.Exists(path + NewSuffix) && !File.Exists(path))
            ReplaceWithNew(path, Database.FindUnusedPath(path, "damaged"), waits);
    }

    /// <summary>
    /// Deletes the new file that an unfinished replacement has left. Otherwise its old progress would return if the real file were missing
    /// months later.
    /// </summary>
    public static void DeleteNew(string path, bool waits)
    {
        try
        {
            Delete(path + NewSuffix, waits);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The next start tries again to delete the new file.
        }
    }

    static void ReplaceWithNew(string path, string aside, bool waits)
    {
        // The damaged file's log is renamed, too. Otherwise SQLite would apply it to the new file and ruin that.
        if (File.Exists(path + "-wal"))
            FileRetry.Run(() => File.Move(path + "-wal", aside + "-wal"), waits);
        FileRetry.Run(() => File.Delete(path + "-shm"), waits);
        FileRetry.Run(() => File.Move(path + NewSuffix, path), waits);
    }
}
