using System.Data;
using System.Data.Common;
using CoachHop.Disk;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;
using SQLitePCL;

namespace CoachHop.Services;

/// <summary>
/// What the services remember, in a file that is opened at the first question. Any thread may ask. The statements keep to what larger
/// databases understand too: ids are made by the program, and a row that is there already is met by ON CONFLICT.
/// </summary>
public sealed partial class Storage : IDisposable
{
    readonly Lock turn = new();
    readonly string? path;
    readonly Action<string>? report;
    SqliteConnection? connection;
    SqliteTransaction? together;
    bool wasAsked, isCounted;

    /// <param name="path">The file; without one, everything lives in memory, for tests.</param>
    /// <param name="report">Hears what has become of a damaged file.</param>
    public Storage(string? path = null, Action<string>? report = null) => (this.path, this.report) = (path, report);

    /// <summary>Changes rows and says how many.</summary>
    public int Run(string sql, params (string Name, object? Value)[] values) => InTransaction(() =>
    {
        // Steps that belong together are one change.
        if (!isCounted)
            FileStamp.Count(connection!, together!);
        isCounted = true;
        using var command = Command(sql, values);
        return command.ExecuteNonQuery();
    });

    /// <summary>Rows as they go out: their columns have the names of the answer's fields.</summary>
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

    /// <summary>The first row, if there is one.</summary>
    public JObject? Row(string sql, params ReadOnlySpan<(string Name, object? Value)> values) => Rows(sql, values).FirstOrDefault();

    /// <summary>Steps between which nobody else changes anything, and of which all or none are kept.</summary>
    public T InTransaction<T>(Func<T> steps)
    {
        lock (turn)
        {
            if (together != null)
                return steps();
            together = Open().BeginTransaction(IsolationLevel.Serializable);
            isCounted = false;
            try
            {
                var result = steps();
                together.Commit();
                return result;
            }
            finally
            {
                together.Dispose();
                together = null;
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
        command.Transaction = together;
        foreach (var (name, value) in values)
            command.Parameters.AddWithValue("@" + name, value ?? DBNull.Value);
        return command;
    }

    SqliteConnection Connect()
    {
        // Were each question to wait for a file that can't be written, they would queue up.
        var isFirst = !wasAsked;
        wasAsked = true;
        var (alone, log) = path == null ? default : FileRetry.Run(() => (FileStamp.Of(path), FileStamp.OfLog(path)), isFirst);
        var made = path == null ? Database.InMemory() : Database.Open(path, isFirst, report);
        try
        {
            if (path != null && KnowsLessThanCopy(made, alone, log))
                throw new SqliteException("The file is older than its copy", raw.SQLITE_CORRUPT);
            using var command = made.CreateCommand();
            command.CommandText = "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;" + Tables;
            command.ExecuteNonQuery();
            // What was found whole is one from here on. Beside an older file, the log would look at the next start as if changes were missing.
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
