using System.Buffers.Binary;
using CoachHop.Disk;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace CoachHop.Engine;

/// <summary>Reads preference files in every state: whole ones, damaged ones, and those in folders that take no writing.</summary>
static class SavedRows
{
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

    /// <summary>Reads a file that can't be written, such as one on a full disk. Gives false where even that fails.</summary>
    public static bool ReadOnly(string path, Dictionary<string, object> values)
    {
        return Works(path, SqliteOpenMode.ReadOnly)
            // This needs no room for a lock file.
            || Works(path, SqliteOpenMode.ReadWrite)
            // This needs no rights either, but misses what a killed run left in the log.
            || Works(new Uri(Path.GetFullPath(path)).AbsoluteUri + "?immutable=1", SqliteOpenMode.ReadOnly);

        bool Works(string source, SqliteOpenMode mode)
        {
            var connection = Database.At(source, mode);
            try
            {
                values.Clear();
                // Only the first way is for a file that others hold.
                if ((source, mode) != (path, SqliteOpenMode.ReadOnly))
                    Database.RefuseHeld(path);
                connection.Open();
                if (mode == SqliteOpenMode.ReadWrite)
                    _ = raw.sqlite3_exec(connection.Handle, "PRAGMA locking_mode = EXCLUSIVE");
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
    /// Reads what is left of a damaged file. The log may be all that is wrong with it. Else whichever holds more counts, the file with its log or
    /// without it.
    /// </summary>
    /// <exception cref="Exception">It can't be read now, as on a full disk. The file is as it was.</exception>
    public static Dictionary<string, object> Rescue(string path)
    {
        // There may be room for the copy only without the locks that whoever has found the damage left.
        Patience.Do(() => File.Delete(path + "-shm"));
        var (alone, isWhole) = Rescue(path, withLog: false);
        if (isWhole)
            return alone;
        var (all, _) = Rescue(path, withLog: true);
        return alone.Count > all.Count ? alone : all;
    }

    /// <summary>Reads from the first row on up to the damage, and from the last row back to it.</summary>
    static (Dictionary<string, object> Values, bool IsWhole) Rescue(string path, bool withLog)
    {
        var values = new Dictionary<string, object>();
        var copy = path + (withLog ? ".copy" : ".alone");
        // What an earlier run has left must not mix with this one.
        Delete(copy);
        try
        {
            Patience.Do(() => File.Copy(path, copy, overwrite: true));
            if (withLog && File.Exists(path + "-wal"))
                Patience.Do(() => File.Copy(path + "-wal", copy + "-wal", overwrite: true));
            var isWhole = Database.IsWhole(copy);
            Patience.Do(() => FillUp(copy));
            foreach (var backwards in (ReadOnlySpan<bool>)[false, true])
                try
                {
                    Patience.Do(() =>
                    {
                        using var connection = Database.At(copy);
                        connection.Open();
                        Read(connection, values, backwards);
                    });
                    break;
                }
                catch (SqliteException e) when (IsDamage(e) || e.SqliteErrorCode is not (raw.SQLITE_IOERR or raw.SQLITE_FULL or raw.SQLITE_CANTOPEN))
                {
                    // This is where the damage begins. What was read up to here counts.
                }
            return (values, isWhole);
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
            Patience.Do(() => File.Delete(file), waits);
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
        var (made, aside) = (path + ".new", path + ".damaged");
        for (var number = 2; File.Exists(aside); number++)
            aside = $"{path}.damaged{number}";
        Delete(made, waits);
        try
        {
            PreferenceFile file;
            using (file = new(made, waits))
                file.Write(values.Keys, values);
            if (!file.IsSettled)
                throw new IOException("There is no room for a new file.");

            // Beside the new file, the old log would ruin it.
            if (File.Exists(path + "-wal"))
                Patience.Do(() => File.Move(path + "-wal", aside + "-wal", overwrite: true), waits);
            Patience.Do(() => File.Delete(path + "-shm"), waits);
            Patience.Do(() => File.Move(path, aside), waits);
            Patience.Do(() => File.Move(made, path), waits);
            return aside;
        }
        finally
        {
            Delete(made, waits);
        }
    }
}
