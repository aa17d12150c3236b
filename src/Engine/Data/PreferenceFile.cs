using CoachHop.Disk;
using Microsoft.Data.Sqlite;

namespace CoachHop.Engine;

/// <summary>
/// The SQLite file under <see cref="Preferences"/>. A frame's changes are appended to its log, which a killed process can't lose and
/// which costs the frame some 40 µs; a thread of its own carries the log into the file and waits for the disk.
/// </summary>
sealed class PreferenceFile : IDisposable
{
    const int FramesBetweenSettles = 500, MillisecondsBetweenTries = 1000;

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
        SavedRows.EndReplacing(path, waits);
        writer = Database.Open(path, waits);
        settler = Database.ConnectionTo(path);
        try
        {
            // A frame never waits for the disk. After a power cut an old log may lie there again, which shows by its stamp.
            Run(writer, "PRAGMA journal_mode = WAL; PRAGMA synchronous = OFF; PRAGMA wal_autocheckpoint = 0");
            Run(writer, "CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value NOT NULL) WITHOUT ROWID");
            if (values != null)
                SavedRows.Read(writer, values);
            settler.Open();
            SavedRows.DeleteNew(path, waits);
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
        FileStamp.Count(writer, transaction);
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
        // Whoever closes last takes in the log, and must wait for the disk.
        Database.Abandon(writer);
        settler.Dispose();
        settleAsked.Dispose();
    }

    void SettleWhenAsked()
    {
        var (isLast, isDone) = (false, true);
        while (!isLast)
        {
            settleAsked.WaitOne(isDone ? Timeout.Infinite : MillisecondsBetweenTries);
            isLast = closing;
            var all = written;
            isDone = TakesInLog();
            if (isDone)
                settled = all;
        }
    }

    /// <summary>Not on a full disk, or while another program reads the file. The log keeps everything until a later turn succeeds.</summary>
    bool TakesInLog()
    {
        try
        {
            using var command = new SqliteCommand("PRAGMA wal_checkpoint", settler);
            using var answer = command.ExecuteReader();
            // Whether somebody else does it, the pages in the log, and those of them that lie in the file by now.
            return answer.Read() && answer.GetInt32(0) == 0 && answer.GetInt32(1) == answer.GetInt32(2);
        }
        catch (SqliteException)
        {
            return false;
        }
    }

    static void Run(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }
}
