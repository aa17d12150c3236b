using Microsoft.Data.Sqlite;

namespace CoachHop.Engine.Tests.Data;

// Tests with damaged progress files, and with a file and a write-ahead log that don't belong together.
public sealed partial class PreferencesTests
{
    [Theory]
    [InlineData("no database", 0)]
    [InlineData("an unknown format", 0)]
    [InlineData("a page in the middle", 1900)]
    [InlineData("cut off", 100)]
    [InlineData("free pages that aren't free", 2000)]
    public void A_damaged_file_is_kept_aside_and_its_readable_values_go_into_a_new_file(string damage, int atLeast)
    {
        using (var preferences = Open())
        {
            for (var i = 0; i < 2000; i++)
                preferences.SetString($"key {i}", "some text to fill a few pages");
            preferences.SetInt("LEVEL", 33);
        }
        Damage(File, damage);
        var damaged = System.IO.File.ReadAllBytes(File);

        using (var preferences = Open())
        {
            Assert.Contains("damaged", Assert.Single(reports));
            Assert.True(preferences.IsRescued);
            Assert.InRange(preferences.All.Count, atLeast, 2001);
            preferences.SetInt("Heart", 2);
        }

        Assert.Equal(damaged, System.IO.File.ReadAllBytes(File + ".damaged"));
        using var again = Open();
        Assert.Equal((atLeast > 0 ? 33 : 0, 2), (again.GetInt("LEVEL"), again.GetInt("Heart")));
        Assert.Single(reports);
    }

    /// <summary>
    /// A player may copy the progress to another computer. If a game was killed there long ago, its write-ahead log may still be in the
    /// folder.
    /// </summary>
    /// <param name="runs">
    /// How often the game that left the log was started. The write-ahead log of its first run contains the whole file. The log of a later
    /// run contains only some pages.
    /// </param>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void The_write_ahead_log_of_another_game_is_put_aside_and_the_progress_stays(int runs)
    {
        Play(File, level: 33);
        for (var run = 1; run <= runs; run++)
            Play(File + ".elsewhere", level: 12 + run, log => System.IO.File.Copy(log, File + "-wal", overwrite: true));
        var log = System.IO.File.ReadAllBytes(File + "-wal");

        using var here = Open();
        Assert.Equal((1001, 33, false), (here.All.Count, here.GetInt("LEVEL"), here.IsRescued));
        Assert.Equal(log, System.IO.File.ReadAllBytes(File + ".other-wal"));
        Assert.Empty(reports);

        void Play(string file, int level, Action<string>? whileItRuns = null)
        {
            using var preferences = new Preferences(file, reports.Add);
            for (var i = 0; i < 1000; i++)
                preferences.SetString($"key {i}", "some text to fill a few pages");
            preferences.SetInt("LEVEL", level);
            preferences.EndFrame();
            whileItRuns?.Invoke(file + "-wal");
        }
    }

    /// <summary>A cloud drive may restore the progress file of one day and the write-ahead log of another.</summary>
    [Theory]
    [InlineData(12, 33)]
    [InlineData(33, 12)]
    public void A_file_and_a_write_ahead_log_from_different_days_give_the_later_progress(int inLog, int inFile)
    {
        for (var level = 1; level <= 33; level++)
            using (var preferences = new Preferences(File + ".other", reports.Add))
            {
                preferences.SetInt("LEVEL", level);
                preferences.EndFrame();
                if (level == inLog)
                    System.IO.File.Copy(File + ".other-wal", File + "-wal");
                preferences.Dispose();
                if (level == inFile)
                    System.IO.File.Copy(File + ".other", File);
            }

        using var here = Open();
        Assert.Equal((33, false), (here.GetInt("LEVEL"), here.IsRescued));
    }

    /// <summary>A backup of a running game may copy the write-ahead log a little earlier than the progress file.</summary>
    [Fact]
    public void A_write_ahead_log_that_is_slightly_older_than_its_file_does_not_undo_progress()
    {
        using (var preferences = Open())
            for (var level = 1; level <= 2; level++)
            {
                preferences.SetInt("LEVEL", level);
                preferences.EndFrame();
                if (level == 1)
                    System.IO.File.Copy(File + "-wal", File + ".early");
            }
        System.IO.File.Move(File + ".early", File + "-wal");

        using var again = Open();
        Assert.Equal(2, again.GetInt("LEVEL"));
    }

    /// <summary>The write-ahead log is newer than the progress file, so its values count even if the file alone has more keys.</summary>
    [Fact]
    public void Progress_that_is_only_in_the_write_ahead_log_survives_damage_to_the_file()
    {
        using (var preferences = new Preferences(File + ".other", reports.Add))
        {
            for (var i = 0; i < 2000; i++)
                preferences.SetString($"key {i}", "some text to fill a few pages");
            preferences.SetInt("LEVEL", 32);
            preferences.Dispose();
            System.IO.File.Copy(File + ".other", File);
        }
        using (var preferences = new Preferences(File + ".other", reports.Add))
        {
            preferences.SetInt("LEVEL", 33);
            preferences.Delete("key 1");
            preferences.EndFrame();
            System.IO.File.Copy(File + ".other-wal", File + "-wal");
        }
        Damage(File, "a page in the middle");

        using var again = Open();
        Assert.Equal((33, true), (again.GetInt("LEVEL"), again.IsRescued));
    }

    /// <summary>
    /// While a new file replaces a damaged one, there is no file under the usual name for a moment. The game may be killed at that moment.
    /// </summary>
    [Fact]
    public void A_new_file_left_by_a_killed_run_is_used_if_needed_and_otherwise_deleted()
    {
        using (var preferences = Open())
            preferences.SetInt("LEVEL", 33);
        System.IO.File.Move(File, File + ".new");
        using (var preferences = Open())
            Assert.Equal(33, preferences.GetInt("LEVEL"));

        System.IO.File.Copy(File, File + ".new");
        Open().Dispose();
        System.IO.File.Delete(File);
        using var anew = Open();
        Assert.Equal(0, anew.GetInt("LEVEL"));
    }

    /// <summary>If the game mistook the player for a new one, it would soon overwrite the earlier progress.</summary>
    /// <param name="left">
    /// The ending of the only file that still contains the progress, after the game was killed or a cloud drive has restored only some
    /// files.
    /// </param>
    [Theory(SkipUnless = nameof(CanHold), Skip = "Here nobody can keep a file from being written")]
    [InlineData(".new")]
    [InlineData("-wal")]
    public void Progress_that_cannot_be_read_at_the_start_is_not_overwritten_later(string left)
    {
        using (var preferences = new Preferences(File + ".other", reports.Add))
        {
            preferences.SetInt("LEVEL", 33);
            preferences.EndFrame();
            if (left == "-wal")
            {
                System.IO.File.Copy(File + ".other-wal", File + left);
                System.IO.File.WriteAllText(File, "");
            }
        }
        if (left == ".new")
            System.IO.File.Move(File + ".other", File + left);

        // Except on Windows, the game could still move or copy an unwritable file to its usual name, so the whole folder is made
        // unwritable.
        using (var held = new HeldFile(left == "-wal" ? File : OperatingSystem.IsWindows() ? File + left : folder))
        using (var preferences = Open())
        {
            Assert.Contains("Nothing from this session will be saved", Assert.Single(reports));
            held.Dispose();
            preferences.SetInt("LEVEL", 1);
        }
        using var again = Open();
        Assert.Equal(33, again.GetInt("LEVEL"));
    }

    [Fact]
    public void A_file_that_is_damaged_during_play_is_written_again_from_memory()
    {
        using (var preferences = Open())
        {
            preferences.SetInt("LEVEL", 33);
            preferences.EndFrame();
            using (var other = new SqliteConnection($"Data Source={File};Pooling=False"))
            {
                other.Open();
                using var command = new SqliteCommand("DROP TABLE preferences", other);
                command.ExecuteNonQuery();
            }
            preferences.SetInt("Heart", 2);
            preferences.EndFrame();
        }

        using var again = Open();
        Assert.Equal((33, 2, false), (again.GetInt("LEVEL"), again.GetInt("Heart"), again.IsRescued));
        Assert.Single(reports);
    }

    /// <summary>
    /// To replace a damaged file, the game has to write other files first. Here a folder has the name of one of them, so writing fails as
    /// on a full disk. In the first case, the game can't copy the damaged file in order to read it. In the second case, it can't write the
    /// new file.
    /// </summary>
    [Theory]
    [InlineData(".alone", "Nothing from this session will be saved")]
    [InlineData(".new", "waits in memory")]
    public void A_damaged_file_stays_until_a_new_one_can_take_its_place(string taken, string complaint)
    {
        using (var preferences = Open())
            preferences.SetInt("LEVEL", 33);
        Damage(File, "free pages that aren't free");
        var damaged = System.IO.File.ReadAllBytes(File);
        Directory.CreateDirectory(File + taken);
        using (var preferences = Open())
        {
            preferences.SetInt("LEVEL", 1);
            Assert.Contains(complaint, Assert.Single(reports));
        }
        Assert.Equal(damaged, System.IO.File.ReadAllBytes(File));

        Directory.Delete(File + taken);
        using var again = Open();
        Assert.Equal((33, true), (again.GetInt("LEVEL"), again.IsRescued));
    }

    [Fact(SkipUnless = nameof(CanHold), Skip = "Here nobody can keep a file from being written")]
    public void A_damaged_file_that_cannot_be_written_at_first_is_replaced_later()
    {
        using (var preferences = Open())
            preferences.SetInt("LEVEL", 33);
        Damage(File, "free pages that aren't free");
        using (var held = new HeldFile(File))
        using (var preferences = Open())
        {
            preferences.SetInt("LEVEL", preferences.GetInt("LEVEL") + 1);
            held.Dispose();
        }
        using var again = Open();
        Assert.Equal(34, again.GetInt("LEVEL"));
    }

    static void Damage(string path, string how)
    {
        using var file = System.IO.File.OpenWrite(path);
        switch (how)
        {
            case "no database":
                file.SetLength(0);
                file.Write("This was a database once."u8);
                break;
            case "an unknown format":
                file.Position = 47;
                file.WriteByte(99);
                break;
            case "a page in the middle":
                file.Position = 5 * 4096;
                file.Write([.. Enumerable.Repeat((byte)0xAB, 4096)]);
                break;
            case "cut off":
                file.SetLength(file.Length / 2 + 1000);
                break;
            default:
                // According to the file's header, the first free page is now beyond the end of the file.
                file.Position = 32;
                file.Write([0, 0, 0x63, 0, 0, 0, 0, 1]);
                break;
        }
    }
}
