using System.Buffers.Binary;
using System.Security.Cryptography;
using Microsoft.Data.Sqlite;

namespace CoachHop.Disk;

/// <summary>
/// Tells which SQLite database a file belongs to, and how recent the file is. A database, its write-ahead log and its copies all have the
/// same random id, and a number that grows with each change. So a log or a copy can be recognised if it's outdated or from another
/// database. Cloud drives, backups and players who copy their folder may leave such a file beside the database.
/// </summary>
/// <param name="Id">
/// A random number that identifies the database, or 0 if the file has none. A file from an older version of the program gets its number
/// when it is next changed.
/// </param>
/// <param name="Changes">The number of transactions that have changed rows of the database.</param>
public readonly record struct FileStamp(uint Id, uint Changes)
{
    /// <summary>
    /// `ChangesOffset`, `IdOffset`: Where the header of a file contains the two parts of the stamp. `Length`: How many bytes of the header
    /// must be read for them. SQLite itself doesn't use these two fields, "user_version" and "application_id".
    /// </summary>
    const int ChangesOffset = 60, IdOffset = 68, Length = IdOffset + 4;

    /// <summary>
    /// Bytes before the first page in a write-ahead log: the header of the log and the header of that page. The page normally contains the
    /// stamp, because a transaction writes it first.
    /// </summary>
    const int LogPageOffset = 32 + 24;

    /// <summary>
    /// Reads the stamp of a file without its log. Returns an empty stamp if the file is missing or isn't an SQLite database.
    /// </summary>
    public static FileStamp Of(string path) => Read(path, 0);

    /// <summary>Reads the first stamp in the log of a file.</summary>
    public static FileStamp OfLog(string path) => Read(path + "-wal", LogPageOffset);

    /// <summary>Reads the latest stamp of an open database, which may still be in the log.</summary>
    public static FileStamp Of(SqliteConnection connection, SqliteTransaction? transaction = null)
    {
        return new(Ask("application_id"), Ask("user_version"));

        uint Ask(string pragma)
        {
            using var command = new SqliteCommand($"PRAGMA {pragma}", connection, transaction);
            return (uint)(long)command.ExecuteScalar()!;
        }
    }

    /// <summary>
    /// Adds 1 to the number of changes in a database's stamp, and gives the database a random id if it has none. Called once in each
    /// transaction that changes something.
    /// </summary>
    public static void CountChange(SqliteConnection connection, SqliteTransaction transaction)
    {
        var (id, changes) = Of(connection, transaction);
        using var command = new SqliteCommand($"PRAGMA user_version = {changes + 1};{(id == 0 ? NewIdSql : "")}",
            connection, transaction);
        command.ExecuteNonQuery();
    }

    internal static string NewIdSql => $"PRAGMA application_id = {RandomNumberGenerator.GetInt32(1, int.MaxValue)}";

    /// <summary>Whether two stamps are from different databases. False if either has no id, because nobody can tell then.</summary>
    public bool IsOfOtherDatabase(FileStamp other) => Id != other.Id && Id != 0 && other.Id != 0;

    static FileStamp Read(string path, int at)
    {
        try
        {
            using var file = File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            file.Position = at;
            Span<byte> head = stackalloc byte[Length];
            var readLength = file.ReadAtLeast(head, Length, throwOnEndOfStream: false);
            if (readLength < Length || !head.StartsWith("SQLite format 3"u8))
                return default;
            var id = BinaryPrimitives.ReadUInt32BigEndian(head[IdOffset..]);
            var changes = BinaryPrimitives.ReadUInt32BigEndian(head[ChangesOffset..]);
            return new(id, changes);
        }
        catch (FileNotFoundException)
        {
            return default;
        }
    }
}
