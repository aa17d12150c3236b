using System.Buffers.Binary;
using Microsoft.Data.Sqlite;

namespace CoachHop.Engine;

/// <summary>Reads preference files in every state: whole ones, damaged ones, and those in folders that take no writing.</summary>
static class SavedRows
{
    const int Corrupt = 11, ShortRead = 522;

    // Without pooling a closed connection lets go of the file at once. The time limit only counts when another program writes to it.
    public static SqliteConnection Connect(string path, SqliteOpenMode mode = SqliteOpenMode.ReadWriteCreate) =>
        new(new SqliteConnectionStringBuilder { DataSource = path, Mode = mode, Pooling = false, DefaultTimeout = 1 }.ToString());

    // 1: our own statements don't fit its tables, 26: no database at all.
    public static bool IsDamage(Exception e) =>
        e is SqliteException { SqliteErrorCode: 1 or Corrupt or 26 } or SqliteException { SqliteExtendedErrorCode: ShortRead };

    /// <summary>Finds damage that would show only later, perhaps on writing.</summary>
    public static void Check(SqliteConnection connection)
    {
        using var command = connection.CreateCommand();
        command.CommandText = "PRAGMA quick_check(1)";
        if (command.ExecuteScalar() is not "ok" and var fault)
            throw new SqliteException($"{fault}", Corrupt);
        // The file never gets shorter. A log that wants it to comes from another moment, and would replace most of what there is.
        command.CommandText = "SELECT page_count * page_size FROM pragma_page_count, pragma_page_size";
        if ((long)command.ExecuteScalar()! < new FileInfo(connection.DataSource).Length)
            throw new SqliteException("The log doesn't belong to the file", Corrupt);
    }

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
        // The second way needs no room for a lock file, but misses what a killed run left in the log.
        foreach (var source in (ReadOnlySpan<string>)[path, new Uri(Path.GetFullPath(path)).AbsoluteUri + "?immutable=1"])
            try
            {
                values.Clear();
                using var connection = Connect(source, SqliteOpenMode.ReadOnly);
                connection.Open();
                Read(connection, values);
                return true;
            }
            catch (SqliteException)
            {
                // The next way may work.
            }
        return false;
    }

    /// <summary>
    /// Reads what is left of a damaged file. The log may be all that is wrong with it: whoever copies both brings them from different moments.
    /// So whichever holds more counts, the file with its log or without it.
    /// </summary>
    public static Dictionary<string, object> Rescue(string path)
    {
        var (whole, alone) = (Rescue(path, withLog: true), Rescue(path, withLog: false));
        return alone.Count > whole.Count ? alone : whole;
    }

    /// <summary>Reads from the first row on up to the damage, and from the last row back to it.</summary>
    static Dictionary<string, object> Rescue(string path, bool withLog)
    {
        var values = new Dictionary<string, object>();
        var copy = path + ".copy";
        File.Copy(path, copy, overwrite: true);
        if (withLog && File.Exists(path + "-wal"))
            File.Copy(path + "-wal", copy + "-wal", overwrite: true);
        FillUp(copy);
        foreach (var backwards in (ReadOnlySpan<bool>)[false, true])
            try
            {
                using var connection = Connect(copy);
                connection.Open();
                Read(connection, values, backwards);
            }
            catch (SqliteException)
            {
                // This is where the damage begins. What was read up to here counts.
            }
        foreach (var file in (ReadOnlySpan<string>)[copy, copy + "-wal", copy + "-shm"])
            File.Delete(file);
        return values;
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

    /// <summary>Gives a damaged file another name, which is returned.</summary>
    public static string PutAside(string path)
    {
        var aside = path + ".damaged";
        for (var number = 2; File.Exists(aside); number++)
            aside = $"{path}.damaged{number}";

        File.Move(path, aside);
        if (File.Exists(path + "-wal"))
            File.Move(path + "-wal", aside + "-wal", overwrite: true);
        File.Delete(path + "-shm");
        return aside;
    }
}
