using Microsoft.Data.Sqlite;

namespace CoachHop.Engine;

/// <summary>
/// The SQLite file under <see cref="Preferences"/>. A frame's changes are appended to its log, which a killed process can't lose and
/// which costs the frame some 40 µs; a thread of its own carries the log into the file and waits for the disk.
/// </summary>
sealed class PreferenceFile : IDisposable
{
    const int FramesBetweenSettles = 500;

    readonly SqliteConnection writer, settler;
    readonly SqliteCommand set, delete;
    readonly SqliteParameter setKey, setValue, deleteKey;
    readonly AutoResetEvent settleAsked = new(false);
    readonly Thread settling;
    volatile bool closing;
    int frames;

    PreferenceFile(string path, Dictionary<string, object> values)
    {
        writer = Connect(path);
        settler = Connect(path);
        try
        {
            writer.Open();
            Run(writer, "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 0");
            Run(writer, "CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value NOT NULL) WITHOUT ROWID");
            Read(values);
            settler.Open();
        }
        catch
        {
            writer.Dispose();
            settler.Dispose();
            throw;
        }

        set = writer.CreateCommand();
        set.CommandText = "INSERT OR REPLACE INTO preferences VALUES ($key, $value)";
        setKey = set.Parameters.Add("$key", SqliteType.Text);
        setValue = set.Parameters.AddWithValue("$value", 0);
        delete = writer.CreateCommand();
        delete.CommandText = "DELETE FROM preferences WHERE key = $key";
        deleteKey = delete.Parameters.Add("$key", SqliteType.Text);

        settling = new Thread(SettleWhenAsked) { Name = "Preferences", IsBackground = true };
        settling.Start();
    }

    /// <summary>Opens the file and fills <paramref name="values"/> from it. Gives none when no file can be used at this path.</summary>
    public static PreferenceFile? Open(string path, Dictionary<string, object> values, Action<string> report)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            try
            {
                return new(path, values);
            }
            catch (SqliteException e) when (IsDamage(e))
            {
                values.Clear();
                report($"The stored progress is damaged ({e.Message}). It's kept as {PutAside(path)}, and a new file takes its place.");
                return new(path, values);
            }
        }
        catch (Exception e)
        {
            report($"Nothing of this run will be kept, because {path} can't be used: {e.Message}");
            return null;
        }
    }

    /// <summary>Writes the changed keys in one transaction; a key without a value is deleted.</summary>
    public void Write(IEnumerable<string> changed, Dictionary<string, object> values)
    {
        using var transaction = writer.BeginTransaction();
        set.Transaction = delete.Transaction = transaction;
        foreach (var key in changed)
        {
            if (values.TryGetValue(key, out var value))
            {
                setKey.Value = key;
                setValue.Value = value;
                set.ExecuteNonQuery();
            }
            else
            {
                deleteKey.Value = key;
                delete.ExecuteNonQuery();
            }
        }
        transaction.Commit();

        if (++frames % FramesBetweenSettles == 0)
            Settle();
    }

    /// <summary>Has everything written so far carried through to the disk, beside the running game.</summary>
    public void Settle() => settleAsked.Set();

    public void Dispose()
    {
        if (closing)
            return;
        closing = true;
        Settle();
        settling.Join();
        set.Dispose();
        delete.Dispose();
        settler.Dispose();
        writer.Dispose();
        settleAsked.Dispose();
    }

    void SettleWhenAsked()
    {
        while (!closing)
        {
            settleAsked.WaitOne();
            try
            {
                Run(settler, "PRAGMA wal_checkpoint");
            }
            catch (SqliteException)
            {
                // The log keeps everything until a later turn succeeds.
            }
        }
    }

    void Read(Dictionary<string, object> values)
    {
        using var command = writer.CreateCommand();
        command.CommandText = "SELECT key, value FROM preferences";
        using var reader = command.ExecuteReader();
        while (reader.Read())
        {
            values[reader.GetString(0)] = reader.GetValue(1) switch
            {
                long number => (int)number,
                double real => (float)real,
                var other => other
            };
        }
    }

    // Without pooling a closed connection lets go of the file at once. The time limit only counts when another program writes to it.
    static SqliteConnection Connect(string path) =>
        new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ToString());

    static void Run(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    // 1: our own statements don't fit its tables, 11: a broken page, 26: no database at all.
    static bool IsDamage(SqliteException e) => e.SqliteErrorCode is 1 or 11 or 26;

    static string PutAside(string path)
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
