using CoachHop.Disk;
using Microsoft.Data.Sqlite;

namespace CoachHop.Engine;

/// <summary>
/// The SQLite file in which <see cref="Preferences"/> are stored. At the end of each frame, its changes are appended to the file's
/// write-ahead log. That takes about 40 µs, and from then on, the changes survive if the process is killed. Another thread copies the log
/// into the file and waits for the disk.
/// </summary>
sealed class PreferenceFile : IDisposable
{
    const int FramesBetweenFlushes = 500, MillisecondsBetweenTries = 1000;

    readonly SqliteConnection writer, flushConnection;
    readonly SqliteCommand set, delete;
    readonly SqliteParameter setKey, setValue, deleteKey;
    readonly AutoResetEvent flushAsked = new(false);
    readonly Thread flushThread;
    volatile bool closing;
    volatile int writeCount, flushedWriteCount;

    /// <summary>Opens the file, or creates it.</summary>
    /// <param name="waits">
    /// Whether to retry for up to half a second while another program locks the file. False during play, because the game would freeze.
    /// </param>
    /// <param name="values">Filled with the stored values. Null if they aren't needed.</param>
    /// <exception cref="SqliteException">The file is damaged, or can't be written now.</exception>
    /// <exception cref="IOException">Another program has locked the file.</exception>
    public PreferenceFile(string path, bool waits, Dictionary<string, object>? values = null)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        SavedRows.EndReplacing(path, waits);
        writer = Database.Open(path, waits);
        flushConnection = Database.ConnectionTo(path);
        try
        {
            // With these settings, a frame doesn't wait for the disk. After a power cut, the disk may therefore contain an outdated log.
            // The game recognises such a log by its stamp.
            Run(writer, "PRAGMA journal_mode = WAL; PRAGMA synchronous = OFF; PRAGMA wal_autocheckpoint = 0");
            Run(writer, "CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value NOT NULL) WITHOUT ROWID");
            if (values != null)
                SavedRows.Read(writer, values);
            flushConnection.Open();
            SavedRows.DeleteNew(path, waits);
        }
        catch
        {
            Database.Abandon(writer);
            flushConnection.Dispose();
            throw;
        }

        set = writer.CreateCommand();
        // A newer version of the game may have added columns to the table. This statement keeps their values.
        set.CommandText = "INSERT INTO preferences (key, value) VALUES ($key, $value) ON CONFLICT (key) DO UPDATE SET value = excluded.value";
        setKey = set.Parameters.Add("$key", SqliteType.Text);
        setValue = set.Parameters.AddWithValue("$value", 0);
        delete = writer.CreateCommand();
        delete.CommandText = "DELETE FROM preferences WHERE key = $key";
        deleteKey = delete.Parameters.Add("$key", SqliteType.Text);

        flushThread = new Thread(FlushWhenAsked) { Name = "Preferences", IsBackground = true };
        flushThread.Start();
    }

    /// <summary>Whether everything written so far is safely on the disk, and in the file itself instead of only in its log.</summary>
    public bool IsFlushed => flushedWriteCount == writeCount;

    /// <summary>Writes the changed keys in one transaction. A key without a value is deleted.</summary>
    public void Write(IEnumerable<string> changed, Dictionary<string, object> values)
    {
        using var transaction = writer.BeginTransaction();
        set.Transaction = delete.Transaction = transaction;
        FileStamp.CountChange(writer, transaction);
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

        if (++writeCount % FramesBetweenFlushes == 0)
            FlushLater();
    }

    /// <summary>Makes another thread bring everything written so far safely to the disk. The game doesn't wait for that.</summary>
    public void FlushLater() => flushAsked.Set();

    public void Dispose()
    {
        if (closing)
            return;
        closing = true;
        FlushLater();
        flushThread.Join();
        set.Dispose();
        delete.Dispose();
        // The connection that closes last writes the log into the file. That must be `flushConnection`, because only it waits for the disk.
        Database.Abandon(writer);
        flushConnection.Dispose();
        flushAsked.Dispose();
    }

    void FlushWhenAsked()
    {
        var (isLast, isDone) = (false, true);
        while (!isLast)
        {
            flushAsked.WaitOne(isDone ? Timeout.Infinite : MillisecondsBetweenTries);
            isLast = closing;
            var all = writeCount;
            isDone = TryCopyLog();
            if (isDone)
                flushedWriteCount = all;
        }
    }

    /// <summary>
    /// Copies the log into the file, and returns whether that has succeeded. It fails on a full disk, or while another program reads the
    /// file. The log then keeps everything until a later attempt.
    /// </summary>
    bool TryCopyLog()
    {
        try
        {
            using var command = new SqliteCommand("PRAGMA wal_checkpoint", flushConnection);
            using var answer = command.ExecuteReader();
            // A checkpoint's answer has three columns: whether something prevented the copying, the number of pages in the log, and how
            // many of these are in the file by now.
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
