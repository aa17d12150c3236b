using System.Buffers.Binary;
using System.Security.Cryptography;
using Microsoft.Data.Sqlite;

namespace CoachHop.Disk;

/// <summary>
/// Whose an SQLite file is and how much it knows. Its log and its copies carry the same name, so that those of another file or of an earlier
/// day can be told, as cloud drives, backups and players who copy their folder bring them.
/// </summary>
/// <param name="Name">Drawn at random; 0 in files of older versions, until their next change.</param>
/// <param name="Changes">How often the file has changed.</param>
public readonly record struct FileStamp(uint Name, uint Changes)
{
    /// <summary>Where SQLite keeps "user_version" and "application_id", which are ours to use.</summary>
    const int ChangesAt = 60, NameAt = 68, Length = NameAt + 4;

    /// <summary>Two heads stand in front of the first page in a log. Each change begins with the page that holds the stamp.</summary>
    const int FirstInLog = 32 + 24;

    /// <summary>That of a file without its log. One without SQLite's head has none.</summary>
    public static FileStamp Of(string path) => Read(path, 0);

    /// <summary>The first one in the log of a file.</summary>
    public static FileStamp OfLog(string path) => Read(path + "-wal", FirstInLog);

    /// <summary>The last one of a file with its log.</summary>
    public static FileStamp Of(SqliteConnection connection, SqliteTransaction? transaction = null)
    {
        return new(Ask("application_id"), Ask("user_version"));

        uint Ask(string pragma)
        {
            using var command = new SqliteCommand($"PRAGMA {pragma}", connection, transaction);
            return (uint)(long)command.ExecuteScalar()!;
        }
    }

    /// <summary>Counts a change, once in its transaction, and names a file that has no name yet.</summary>
    public static void Count(SqliteConnection connection, SqliteTransaction transaction)
    {
        var (name, changes) = Of(connection, transaction);
        using var command = new SqliteCommand($"PRAGMA user_version = {changes + 1};{(name == 0 ? Naming : "")}", connection, transaction);
        command.ExecuteNonQuery();
    }

    /// <summary>Gives a file its name.</summary>
    internal static string Naming => $"PRAGMA application_id = {RandomNumberGenerator.GetInt32(1, int.MaxValue)}";

    /// <summary>They can't belong together. Where one has no name, nobody knows.</summary>
    public bool IsOfAnother(FileStamp other) => Name != other.Name && Name != 0 && other.Name != 0;

    static FileStamp Read(string path, int at)
    {
        try
        {
            using var file = File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            file.Position = at;
            Span<byte> head = stackalloc byte[Length];
            return file.ReadAtLeast(head, Length, throwOnEndOfStream: false) == Length && head.StartsWith("SQLite format 3"u8)
                ? new(BinaryPrimitives.ReadUInt32BigEndian(head[NameAt..]), BinaryPrimitives.ReadUInt32BigEndian(head[ChangesAt..])) : default;
        }
        catch (FileNotFoundException)
        {
            return default;
        }
    }
}
