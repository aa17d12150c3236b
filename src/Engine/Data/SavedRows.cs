using System.Buffers.Binary;
using CoachHop.Disk;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace CoachHop.Engine;

/// <summary>Reads preference files in every state: whole ones, damaged ones, and those in folders that take no writing.</summary>
static class SavedRows
{
    /// <summary>What a new file is called until it takes the place of a damaged one.</summary>
    const string New = ".new";

    /// <summary>1: our own statements don't fit its tables.</summary>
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
            // Damage can leave anything in a row. What the game can't have written would end all saving.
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

    /// <summary>There is progress, though a killed run or a cloud drive may have left it without the file itself.</summary>
    public static bool AreThere(string path) =>
        Database.HoldsAnything(path) || Database.HoldsAnything(path + "-wal") || Database.HoldsAnything(path + New);

    /// <summary>Reads a file that can't be written, such as one on a full disk. Gives false where even that fails.</summary>
    public static bool ReadOnly(string path, Dictionary<string, object> values)
    {
        // SQLite would delete the log of an empty one.
        if (!Database.HoldsAnything(path))
            return false;
        var address = "file:" + Uri.EscapeDataString(path);
        // This needs neither room nor rights for a lock file, and leaves none that can't be written later.
        return Works($"{address}?vfs={(OperatingSystem.IsWindows() ? "win32" : "unix")}-none")
            // This leaves out a log that isn't the file's own.
            || Works($"{address}?immutable=1");

        bool Works(string source)
        {
            var connection = Database.ConnectionTo(source, SqliteOpenMode.ReadOnly);
            try
            {
                values.Clear();
                var alone = FileStamp.Of(path);
                connection.Open();
                _ = raw.sqlite3_exec(connection.Handle, "PRAGMA locking_mode = EXCLUSIVE");
                if (!Database.FitsLog(connection, alone))
                    return false;
                using var tables = new SqliteCommand("SELECT 1 FROM sqlite_master", connection);
                // A new player's full disk may have had no room for one.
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
    /// Reads what is left of a damaged file, with its log and without it. Whichever knows more changes leads, and the other fills its gaps.
    /// </summary>
    /// <exception cref="Exception">It can't be read now, as on a full disk. The file is as it was.</exception>
    public static Dictionary<string, object> Rescue(string path)
    {
        // There may be room for the copy only without the locks that whoever has found the damage left.
        FileRetry.Run(() => File.Delete(path + "-shm"));
        var (leading, changes) = Rescue(path, withLog: false);
        if (!File.Exists(path + "-wal"))
            return leading;
        var (other, latest) = Rescue(path, withLog: true);
        if (latest >= changes)
            (leading, other) = (other, leading);
        foreach (var (key, value) in other)
            leading.TryAdd(key, value);
        return leading;
    }

    /// <summary>Reads from the first row on up to the damage, and from the last row back to it.</summary>
    static (Dictionary<string, object> Values, uint Changes) Rescue(string path, bool withLog)
    {
        var (values, changes) = (new Dictionary<string, object>(), 0u);
        var copy = path + (withLog ? ".copy" : ".alone");
        // What an earlier run has left must not mix with this one.
        Delete(copy);
        try
        {
            FileRetry.Run(() => File.Copy(path, copy, overwrite: true));
            if (withLog)
                FileRetry.Run(() => File.Copy(path + "-wal", copy + "-wal", overwrite: true));
            FileRetry.Run(() => FillUp(copy));
            foreach (var backwards in (ReadOnlySpan<bool>)[false, true])
                try
                {
                    FileRetry.Run(() =>
                    {
                        using var connection = Database.ConnectionTo(copy);
                        connection.Open();
                        changes = FileStamp.Of(connection).Changes;
                        Read(connection, values, backwards);
                    });
                    break;
                }
                catch (SqliteException e) when (IsDamage(e) || e.SqliteErrorCode is not (raw.SQLITE_IOERR or raw.SQLITE_FULL or raw.SQLITE_CANTOPEN))
                {
                    // This is where the damage begins. What was read up to here counts.
                }
            return (values, changes);
        }
        finally
        {
            Delete(copy);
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

    /// <summary>A file that was cut off isn't opened at all until it has its length again.</summary>
    static void FillUp(string path)
    {
        using var file = File.Open(path, FileMode.Open);
        Span<byte> head = stackalloc byte[32];
        if (file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) < head.Length || !head.StartsWith("SQLite format 3"u8))
            return;
        var length = BinaryPrimitives.ReadUInt16BigEndian(head[16..]) * (long)BinaryPrimitives.ReadUInt32BigEndian(head[28..]);
        if (length > file.Length && length < 1 << 26)
            file.SetLength(length);
    }

    /// <summary>
    /// Puts a new file in the place of a damaged one, which gets another name. That is returned. Where there is no room for both, the damaged
    /// one stays.
    /// </summary>
    public static string Replace(string path, Dictionary<string, object> values, bool waits)
    {
        var made = path + New;
        Delete(made, waits);
        try
        {
            PreferenceFile file;
            using (file = new(made, waits))
                file.Write(values.Keys, values);
            if (!file.IsSettled)
                throw new IOException("There is no room for a new file.");

            var aside = Database.Aside(path, "damaged");
            FileRetry.Run(() => File.Move(path, aside), waits);
            TakeNew(path, aside, waits);
            return aside;
        }
        finally
        {
            if (File.Exists(path))
                Delete(made, waits);
        }
    }

    /// <summary>Ends what a killed run had begun: the new file was whole before the damaged one got another name.</summary>
    public static void EndReplacing(string path, bool waits)
    {
        if (File.Exists(path + New) && !File.Exists(path))
            TakeNew(path, Database.Aside(path, "damaged"), waits);
    }

    /// <summary>Else it would come back months later, should the file be missing then.</summary>
    public static void DeleteNew(string path, bool waits)
    {
        try
        {
            Delete(path + New, waits);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The next start tries again.
        }
    }

    static void TakeNew(string path, string aside, bool waits)
    {
        // Beside the new file, the old log would ruin it.
        if (File.Exists(path + "-wal"))
            FileRetry.Run(() => File.Move(path + "-wal", aside + "-wal"), waits);
        FileRetry.Run(() => File.Delete(path + "-shm"), waits);
        FileRetry.Run(() => File.Move(path + New, path), waits);
    }
}
