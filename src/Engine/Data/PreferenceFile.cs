using CoachHop.Disk;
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
    volatile int written, settled;

    /// <summary>Opens the file or makes it.</summary>
    /// <param name="waits">Tries for half a second while another program holds the file. A running game must not.</param>
    /// <param name="values">Gets what is stored, if anybody wants it.</param>
    /// <exception cref="SqliteException">It is damaged, or can't be written now.</exception>
    /// <exception cref="IOException">Another program holds it.</exception>
    public PreferenceFile(string path, bool waits, Dictionary<string, object>? values = null)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        writer = Database.Open(path, waits);
        settler = Database.At(path);
        try
        {
            Run(writer, "PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA wal_autocheckpoint = 0");
            Run(writer, "CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value NOT NULL) WITHOUT ROWID");
            if (values != null)
                SavedRows.Read(writer, values);
            settler.Open();
        }
        catch
        {
            Database.Abandon(writer);
            settler.Dispose();
            throw;
        }

        set = writer.CreateCommand();
        // A newer version's file may have further columns.
        set.CommandText = "INSERT INTO preferences (key, value) VALUES ($key, $value) ON CONFLICT (key) DO UPDATE SET value = excluded.value";
        setKey = set.Parameters.Add("$key", SqliteType.Text);
        setValue = set.Parameters.AddWithValue("$value", 0);
        delete = writer.CreateCommand();
        delete.CommandText = "DELETE FROM preferences WHERE key = $key";
        deleteKey = delete.Parameters.Add("$key", SqliteType.Text);

        settling = new Thread(SettleWhenAsked) { Name = "Preferences", IsBackground = true };
        settling.Start();
    }

    /// <summary>Everything written so far lies on the disk itself, and in the file without its log.</summary>
    public bool IsSettled => settled == written;

    /// <summary>Writes the changed keys in one transaction; a key without a value is deleted.</summary>
    public void Write(IEnumerable<string> changed, Dictionary<string, object> values)
    {
        using var transaction = writer.BeginTransaction();
        set.Transaction = delete.Transaction = transaction;
        Database.MarkChange(writer, transaction);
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

        if (++written % FramesBetweenSettles == 0)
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
        bool isLast;
        do
        {
            settleAsked.WaitOne();
            isLast = closing;
            try
            {
                var all = written;
                Run(settler, "PRAGMA wal_checkpoint");
                settled = all;
            }
            catch (SqliteException)
            {
                // The log keeps everything until a later turn succeeds.
            }
        }
        while (!isLast);
    }

    static void Run(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }
}
