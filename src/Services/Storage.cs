using System.Data;
using System.Data.Common;
using CoachHop.Disk;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;
using SQLitePCL;

namespace CoachHop.Services;

/// <summary>
/// The database of the services, in a file that is opened at the first query. Any thread may use it. The services' SQL is kept simple
/// enough for larger database systems: the program makes the ids, and `ON CONFLICT` takes care of rows that already exist.
/// </summary>
public sealed partial class Storage : IDisposable
{
    readonly Lock turn = new();
    readonly string? path;
    readonly Action<string>? report;
    SqliteConnection? connection;
    SqliteTransaction? transaction;
    bool hasTriedConnecting, isCounted;

    /// <param name="path">The file; null to keep everything in memory, for tests.</param>
    /// <param name="report">Called with a message about what was done with a damaged file.</param>
    public Storage(string? path = null, Action<string>? report = null) => (this.path, this.report) = (path, report);

    /// <summary>Runs an SQL statement that changes rows, and returns how many it has changed.</summary>
    public int Run(string sql, params (string Name, object? Value)[] values) => InTransaction(() =>
    {
        // The number of changes shows whether the file or its copy is newer. A transaction counts as one change, however many statements it
        // has.
        if (!isCounted)
            FileStamp.CountChange(connection!, transaction!);
        isCounted = true;
        using var command = Command(sql, values);
        return command.ExecuteNonQuery();
    });

    /// <summary>
    /// Runs an SQL query and returns its rows as JSON objects. Columns have the names of the fields in answers, so that a row can be sent
    /// as it is.
    /// </summary>
    public List<JObject> Rows(string sql, params ReadOnlySpan<(string Name, object? Value)> values)
    {
        lock (turn)
        {
            using var command = Command(sql, values);
            using var reader = command.ExecuteReader();
            var rows = new List<JObject>();
            while (reader.Read())
            {
                var row = new JObject();
                for (var i = 0; i < reader.FieldCount; i++)
                    row[reader.GetName(i)] = reader.IsDBNull(i) ? JValue.CreateNull() : new JValue(reader.GetValue(i));
                rows.Add(row);
            }
            return rows;
        }
    }

    /// <summary>The first row that an SQL query finds, or null if there is none.</summary>
    public JObject? Row(string sql, params ReadOnlySpan<(string Name, object? Value)> values) => Rows(sql, values).FirstOrDefault();

    /// <summary>
    /// Runs several steps in one transaction: all or none of them are stored, and nobody else changes anything in between.
    /// </summary>
    public T InTransaction<T>(Func<T> steps)
    {
        lock (turn)
        {
            if (transaction != null)
                return steps();
            transaction = Open().BeginTransaction(IsolationLevel.Serializable);
            isCounted = false;
            try
            {
                var result = steps();
                transaction.Commit();
                return result;
            }
            finally
            {
                transaction.Dispose();
                transaction = null;
            }
        }
    }

    public void Dispose()
    {
        lock (turn)
            connection?.Dispose();
    }

    DbCommand Command(string sql, ReadOnlySpan<(string Name, object? Value)> values)
    {
        var command = Open().CreateCommand();
        command.CommandText = sql;
        command.Transaction = transaction;
        foreach (var (name, value) in values)
            command.Parameters.AddWithValue("@" + name, value ?? DBNull.Value);
        return command;
    }

    SqliteConnection Connect()
    {
        // Only the first attempt waits for a locked file. Otherwise, queries would pile up while the file is locked.
        var isFirst = !hasTriedConnecting;
        hasTriedConnecting = true;
        var (alone, log) = path == null ? default : FileRetry.Run(() => (FileStamp.Of(path), FileStamp.OfLog(path)), isFirst);
        var made = path == null ? Database.OpenInMemory() : Database.Open(path, isFirst, report);
        try
        {
            if (path != null && IsOlderThanCopy(made, alone, log))
                throw new SqliteException("The file is older than its copy", raw.SQLITE_CORRUPT);
            using var command = made.CreateCommand();
            command.CommandText = "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;" + CreateTablesSql;
            command.ExecuteNonQuery();
            // The file and its log are both undamaged, so the log is written into the file now. Otherwise, changes would seem to be missing
            // between the two at the next start.
            _ = raw.sqlite3_exec(made.Handle, "PRAGMA wal_checkpoint");
            return made;
        }
        catch
        {
            Database.Abandon(made);
            throw;
        }
    }
}
