using Microsoft.Data.Sqlite;

namespace CoachHop.Engine.Tests.Data;

/// <summary>Files that were damaged, or brought from another day.</summary>
public sealed partial class PreferencesTests
{
    [Theory]
    [InlineData("no database", 0)]
    [InlineData("an unknown format", 0)]
    [InlineData("a page in the middle", 1900)]
    [InlineData("cut off", 100)]
    [InlineData("free pages that aren't free", 2000)]
    public void A_damaged_file_is_put_aside_and_what_can_be_read_of_it_goes_on(string damage, int atLeast)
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

    /// <summary>Whoever takes his progress to another computer may find the log of a game there that was killed long ago.</summary>
    /// <param name="runs">The first run's log holds all there was, later ones some pages.</param>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Another_game_s_log_is_put_aside(int runs)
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

    /// <summary>Cloud drives bring the file of one day and the log of another.</summary>
    [Theory]
    [InlineData(12, 33)]
    [InlineData(33, 12)]
    public void Of_a_file_and_its_log_from_different_days_the_later_one_counts(int inLog, int inFile)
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

    /// <summary>Backups of a running game copy both one after the other.</summary>
    [Fact]
    public void A_log_that_is_some_moments_older_than_its_file_takes_nothing_back()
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

    /// <summary>Its log is the newest there is, however few keys it has left.</summary>
    [Fact]
    public void A_damaged_file_keeps_what_only_its_log_knows()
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

    /// <summary>While a new file takes the place of a damaged one, there is none for a moment.</summary>
    [Fact]
    public void A_new_file_takes_the_place_that_a_killed_run_has_left_free_and_never_comes_back_later()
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

    /// <summary>Whoever is taken for a new player writes over it as soon as he can.</summary>
    /// <param name="left">All that a killed run or a cloud drive has left of the progress.</param>
    [Theory(SkipUnless = nameof(CanHold), Skip = "Here nobody can keep a file from being written")]
    [InlineData(".new")]
    [InlineData("-wal")]
    public void Progress_that_can_not_be_reached_at_the_start_stays_as_it_is(string left)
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

        // On Linux, a file that can't be renamed would be copied.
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
    public void A_file_damaged_during_play_is_written_anew_from_memory()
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

    /// <summary>As on a full disk, there is no room to see what is left, or to write it down.</summary>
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
    public void A_damaged_file_that_can_only_be_read_at_the_start_is_replaced_as_soon_as_it_can_be()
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
                // The head of the file then names a page beyond its end as the first free one.
                file.Position = 32;
                file.Write([0, 0, 0x63, 0, 0, 0, 0, 1]);
                break;
        }
    }
}
