/*
 * Tests how Preferences carries values from one run of the game to the next, and what becomes of
 * them when the file is locked, missing, unwritable or of another shape. A typical test opens
 * Preferences on a file in a temporary folder, changes values, closes it and opens it again to see
 * what was kept. EndFrame and closing are the moments at which changes can reach the file, so
 * several tests free the file between the two. Messages to the player are gathered in a shared
 * list, and the tests check its content as strictly as the values.
 */
using Microsoft.Data.Sqlite;

namespace CoachHop.Engine.Tests.Data;

public sealed partial class PreferencesTests : IDisposable
{
    /// <summary>
    /// xUnit reads this property by name through SkipUnless, so it has to stay public and static.
    /// </summary>
    public static bool CanHold => HeldFile.IsPossible;

    /// <summary>
    /// xUnit makes a new instance for every test case, so no two cases share a folder or a list of
    /// reports.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("coachhop-").FullName;
    readonly List<string> reports = [];

    /// <summary>
    /// This name hides the File class inside the tests, which is why they write System.IO.File in
    /// full.
    /// </summary>
    string File => Path.Combine(folder, "preferences.db");

    /// <summary>
    /// Runs after the test method has ended, when its using declarations have already closed the
    /// files in the folder.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Values_of_every_kind_survive_a_restart()
    {
        using (var preferences = Open())
        {
            preferences.SetInt("LEVEL", 12);
            preferences.SetFloat("Player_Money", 1234.1f);
            preferences.SetString("Name", "Zoë 🚌 \"'); DROP TABLE preferences");
            preferences.SetString("Nothing", null);
            preferences.SetInt("Gone", 1);
            // Writes "Gone" before it is deleted, so the deletion has to reach the file through
            // closing alone.
            preferences.EndFrame();
            preferences.Delete("Gone");
        }

        using var again = Open();
        Assert.Equal(12, again.GetInt("LEVEL"));
        Assert.Equal(1234.1f, again.GetFloat("Player_Money"));
        Assert.Equal("Zoë 🚌 \"'); DROP TABLE preferences", again.GetString("Name"));
        // A null string is stored as an empty one. If the key were left out, the fallback "?"
        // would come back.
        Assert.Equal("", again.GetString("Nothing", "?"));
        Assert.False(again.HasKey("Gone"));

        again.DeleteAll();
        again.SetInt("Heart", 5);
        // The file must be closed before it is opened again. The using declaration disposes the
        // same object once more at the end, so a second Dispose must do no harm.
        again.Dispose();
        using var cleared = Open();
        Assert.Equal((1, 5), (cleared.GetInt("LEVEL", 1), cleared.GetInt("Heart")));
        Assert.Empty(reports);
    }

    [Fact]
    public void A_missing_key_or_one_of_another_kind_reads_as_the_fallback_value()
    {
        // Without a path, the values live only in memory.
        using var preferences = new Preferences();
        preferences.SetFloat("Player_Money", 80);

        Assert.Equal((7, 0), (preferences.GetInt("LEVEL", 7), preferences.GetInt("LEVEL")));
        // The stored 80 is a float. It is not converted for GetInt, which returns the fallback 3.
        Assert.Equal(3, preferences.GetInt("Player_Money", 3));
        // A refused value must leave the old one in place, as the next line checks.
        Assert.Throws<ArgumentException>(() => preferences.SetFloat("Player_Money", float.NaN));
        Assert.Equal(80, preferences.GetFloat("Player_Money"));
    }

    /// <summary>
    /// Another program locks either the progress file or the write-ahead log that a killed run has left. It releases the file after a
    /// moment, or only when the game is already running.
    /// </summary>
    [Theory(SkipUnless = nameof(CanHold), Skip = "Here nobody can keep a file from being written")]
    [InlineData("", false)]
    [InlineData("-wal", false)]
    [InlineData("", true)]
    [InlineData("-wal", true)]
    public void A_file_that_is_locked_at_the_start_is_written_once_it_is_free(string part, bool isLong)
    {
        using (var preferences = new Preferences(File + ".other", reports.Add))
        {
            preferences.SetInt("LEVEL", 33);
            preferences.EndFrame();
            // The copies are made while the game is still running, because SQLite normally removes
            // the write-ahead log when the last connection closes. Together they look like the
            // files of a killed run.
            foreach (var ending in (string[])["", "-wal"])
                System.IO.File.Copy(File + ".other" + ending, File + ending);
        }
        using var held = new HeldFile(File + part);
        // A separate thread releases the file. While many tests are running, a task could do so too late.
        if (!isLong)
            new Thread(() =>
            {
                Thread.Sleep(100);
                held.Dispose();
            }).Start();

        using (var preferences = Open())
        {
            // If the locked progress could not be read, GetInt would return 0 and the file would
            // end with 1 instead of 34.
            preferences.SetInt("LEVEL", preferences.GetInt("LEVEL") + 1);
            // A lock of about 100 milliseconds has to be waited out without a word. Only the lock
            // that outlasts the opening may cause a report.
            Assert.Equal(isLong, reports.Count > 0);
            preferences.EndFrame();
            // In the long case, this frees the file while the preferences are still open, so
            // closing them is the chance to write the 34.
            held.Dispose();
        }
        using var again = Open();
        Assert.Equal(34, again.GetInt("LEVEL"));
    }

    /// <summary>
    /// A game that is closed while the disk is full leaves its write-ahead log behind. SQLite usually keeps an index of this log in another
    /// file. The next start may find no room for the index, and even if there is enough at first, the game could crash at the next win.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Progress_that_is_only_in_the_write_ahead_log_is_read_and_saved_without_an_index_file(bool isReadOnly)
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Nobody may make such a link there.");
        Assert.SkipUnless(CanHold || !isReadOnly, "Here nobody can keep a file from being written");
        using (var preferences = new Preferences(File + ".other", reports.Add))
        {
            preferences.SetInt("LEVEL", 33);
            preferences.EndFrame();
            foreach (var ending in (string[])["", "-wal"])
                System.IO.File.Copy(File + ".other" + ending, File + ending);
        }
        // SQLite names the index file with the ending -shm. A link that leads nowhere takes that
        // name, so the index can't be created there.
        System.IO.File.CreateSymbolicLink(File + "-shm", "/nowhere");
        using (var held = isReadOnly ? new HeldFile(File) : null)
        using (var preferences = Open())
        {
            Assert.Equal(33, preferences.GetInt("LEVEL"));
            preferences.SetInt("LEVEL", 34);
            preferences.EndFrame();
            // Only the held file delays saving. A missing index alone must not cause this report.
            Assert.Equal(isReadOnly, reports.Exists(text => text.Contains("waits in memory")));
            held?.Dispose();
        }
        using var again = Open();
        Assert.Equal(34, again.GetInt("LEVEL"));
    }

    /// <summary>
    /// While another program is writing to the file, the game reads it through a URI, in which characters such as % and # have a special
    /// meaning.
    /// </summary>
    [Fact]
    public void Progress_is_read_from_a_folder_with_special_characters_in_its_name()
    {
        // If the path went into the URI unescaped, %41 would turn into A, and # or ? would end the
        // path early. Windows doesn't allow a question mark in a name.
        var file = Path.Combine(folder, "%41 #1 Zoë 🚌" + (OperatingSystem.IsWindows() ? "" : "?"), "preferences.db");
        using (var preferences = new Preferences(file, reports.Add))
            preferences.SetInt("LEVEL", 33);
        using var other = new SqliteConnection($"Data Source={file};Pooling=False");
        other.Open();
        // Microsoft.Data.Sqlite takes the write lock as soon as this transaction begins, so the
        // game can read but CanSave is false.
        using var busy = other.BeginTransaction();
        using var here = new Preferences(file, reports.Add);
        Assert.Equal((33, false), (here.GetInt("LEVEL"), here.CanSave));
    }

    /// <summary>On a full disk, a new player's first start leaves an empty file, or one that has no table yet.</summary>
    [Theory(SkipUnless = nameof(CanHold), Skip = "Here nobody can keep a file from being written")]
    [InlineData("SELECT 1")]
    [InlineData("PRAGMA application_id = 7")]
    public void The_progress_of_a_new_player_is_written_once_there_is_room(string begun)
    {
        // SELECT 1 writes nothing and leaves an empty file. Setting the application_id writes a
        // database header but no table.
        using (var other = new SqliteConnection($"Data Source={File};Pooling=False"))
        {
            other.Open();
            using var command = new SqliteCommand(begun, other);
            command.ExecuteNonQuery();
        }
        using (var full = new HeldFile(File))
        using (var preferences = Open())
        {
            Assert.Contains("waits in memory", Assert.Single(reports));
            // There is room again before the value is set, so closing the preferences must create
            // what is missing and save the 2.
            full.Dispose();
            preferences.SetInt("LEVEL", 2);
        }
        using var again = Open();
        Assert.Equal(2, again.GetInt("LEVEL"));
    }

    /// <summary>A USB stick that is plugged in late, or a folder that becomes readable, may bring the player's real progress.</summary>
    [Theory]
    [InlineData("nothing", 2)]
    [InlineData("progress", 33)]
    [InlineData("damaged progress", 33)]
    public void Progress_that_appears_while_the_game_runs_is_not_overwritten(string late, int level)
    {
        // The progress is made in "stick", moved to "away" before the game starts, and moved back
        // while it runs.
        var stick = Path.Combine(folder, "stick");
        var away = Path.Combine(folder, "away");
        var file = Path.Combine(stick, "preferences.db");
        if (late != "nothing")
            using (var preferences = new Preferences(file, reports.Add))
                preferences.SetInt("LEVEL", 33);
        if (late == "damaged progress")
            Damage(file, "free pages that aren't free");
        if (Directory.Exists(stick))
            Directory.Move(stick, away);
        // A file with the folder's name keeps the game from making the folder.
        System.IO.File.WriteAllText(stick, "");

        using (var preferences = new Preferences(file, reports.Add))
        {
            preferences.SetInt("LEVEL", 1);
            // Gives the game a chance to save while the folder can't be made. The 1 must not be
            // written later over progress that has turned up since.
            preferences.EndFrame();
            System.IO.File.Delete(stick);
            if (Directory.Exists(away))
                Directory.Move(away, stick);
            preferences.SetInt("LEVEL", 2);
        }
        // With nothing to protect, the new file gets the 2 and no such report is made. Otherwise
        // the 33 stays, and the player is told to start again. Damaged progress must also be left
        // alone, so that the next start can rescue it.
        Assert.Equal(level == 33, reports.Exists(text => text.Contains("Start the game again")));
        using var again = new Preferences(file, reports.Add);
        Assert.Equal(level, again.GetInt("LEVEL"));
    }

    [Fact]
    public void A_file_of_a_newer_version_with_another_column_is_read_and_written()
    {
        using (var newer = new SqliteConnection($"Data Source={File};Pooling=False"))
        {
            newer.Open();
            // An INSERT that gives two values without naming their columns would fail on this
            // table of three columns. The extra column must not pass for damage either, so no
            // report is allowed.
            using var command = new SqliteCommand("""
                CREATE TABLE preferences (key TEXT PRIMARY KEY, value NOT NULL, day TEXT) WITHOUT ROWID;
                INSERT INTO preferences VALUES ('LEVEL', 33, 'Monday');
                """, newer);
            command.ExecuteNonQuery();
        }
        using (var preferences = Open())
            preferences.SetInt("LEVEL", preferences.GetInt("LEVEL") + 1);
        using var again = Open();
        Assert.Equal(34, again.GetInt("LEVEL"));
        Assert.Empty(reports);
    }

    [Fact]
    public void WhenKept_calls_back_only_once_and_not_immediately()
    {
        using var preferences = Open();
        var kept = 0;
        preferences.SetInt("LEVEL", 2);
        // The callback must not run inside this call, even if the value could be written at once.
        preferences.WhenOnDisk(() => kept++);
        Assert.Equal(0, kept);
        // Calls EndFrame repeatedly for up to five seconds, because the value may reach the disk
        // only some frames later.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            preferences.EndFrame();
            return kept > 0;
        }, 5000));
        preferences.EndFrame();
        Assert.Equal(1, kept);
    }

    [Fact]
    public void Preferences_stay_in_memory_and_say_so_if_their_file_cannot_be_used()
    {
        // A folder under the file's name keeps SQLite from opening or creating a database there.
        Directory.CreateDirectory(File);

        using var preferences = Open();
        preferences.SetInt("LEVEL", 2);
        preferences.EndFrame();

        Assert.Equal(2, preferences.GetInt("LEVEL"));
        Assert.Contains(File, Assert.Single(reports));
    }

    [Fact]
    public void Changes_that_could_not_be_written_are_written_later()
    {
        using (var preferences = Open())
        {
            using (var other = new SqliteConnection($"Data Source={File};Pooling=False"))
            {
                other.Open();
                // Holds the write lock over two frames. Both attempts to save fail, but the player
                // should be told only once.
                using var busy = other.BeginTransaction();
                preferences.SetInt("LEVEL", 2);
                preferences.EndFrame();
                preferences.EndFrame();
            }
            Assert.Single(reports);
        }

        using var again = Open();
        Assert.Equal(2, again.GetInt("LEVEL"));
    }

    Preferences Open() => new(File, reports.Add);
}
