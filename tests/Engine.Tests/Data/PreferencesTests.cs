using Microsoft.Data.Sqlite;

namespace CoachHop.Engine.Tests.Data;

public sealed class PreferencesTests : IDisposable
{
    public static bool CanHold => HeldFile.IsPossible;

    readonly string folder = Directory.CreateTempSubdirectory("coachhop-").FullName;
    readonly List<string> reports = [];

    string File => Path.Combine(folder, "preferences.db");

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
            preferences.EndFrame();
            preferences.Delete("Gone");
        }

        using var again = Open();
        Assert.Equal(12, again.GetInt("LEVEL"));
        Assert.Equal(1234.1f, again.GetFloat("Player_Money"));
        Assert.Equal("Zoë 🚌 \"'); DROP TABLE preferences", again.GetString("Name"));
        Assert.Equal("", again.GetString("Nothing", "?"));
        Assert.False(again.HasKey("Gone"));

        again.DeleteAll();
        again.SetInt("Heart", 5);
        again.Dispose();
        using var cleared = Open();
        Assert.Equal((1, 5), (cleared.GetInt("LEVEL", 1), cleared.GetInt("Heart")));
        Assert.Empty(reports);
    }

    [Fact]
    public void An_absent_key_and_a_key_of_another_kind_read_as_what_the_caller_falls_back_on()
    {
        using var preferences = new Preferences();
        preferences.SetFloat("Player_Money", 80);

        Assert.Equal((7, 0), (preferences.GetInt("LEVEL", 7), preferences.GetInt("LEVEL")));
        Assert.Equal(3, preferences.GetInt("Player_Money", 3));
        Assert.Throws<ArgumentException>(() => preferences.SetFloat("Player_Money", float.NaN));
        Assert.Equal(80, preferences.GetFloat("Player_Money"));
    }

    [Theory]
    [InlineData("no database", 0)]
    [InlineData("an unknown format", 0)]
    [InlineData("a page in the middle", 1900)]
    [InlineData("cut off", 100)]
    [InlineData("free pages that aren't free", 2000)]
    [InlineData("the log of its first run", 2001)]
    [InlineData("the log of a later run", 2001)]
    public void A_damaged_file_is_put_aside_and_what_can_be_read_of_it_goes_on(string damage, int atLeast)
    {
        using (var preferences = Open())
        {
            for (var i = 0; i < 2000; i++)
                preferences.SetString($"key {i}", "some text to fill a few pages");
            preferences.SetInt("LEVEL", 33);
        }
        Damage(damage);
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

    /// <summary>Whoever takes his progress to another computer may find the log of a game there that was killed long ago, or in a newer one.</summary>
    [Theory]
    [InlineData(12, 33)]
    [InlineData(33, 12)]
    public void A_log_that_fits_the_file_but_belongs_to_another_one_changes_nothing(int inLog, int inFile)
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
        Assert.Equal(inFile, here.GetInt("LEVEL"));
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

    /// <summary>The file itself, or the log that a killed run has left beside it.</summary>
    [Theory(SkipUnless = nameof(CanHold), Skip = "Here nobody can keep a file from being written")]
    [InlineData("", 100)]
    [InlineData("-wal", 100)]
    [InlineData("", 1200)]
    [InlineData("-wal", 1200)]
    public async Task What_others_hold_at_the_start_is_written_as_soon_as_they_let_go(string part, int milliseconds)
    {
        using (var preferences = new Preferences(File + ".other", reports.Add))
        {
            preferences.SetInt("LEVEL", 33);
            preferences.EndFrame();
            foreach (var ending in (string[])["", "-wal"])
                System.IO.File.Copy(File + ".other" + ending, File + ending);
        }
        var held = new HeldFile(File + part);
        var release = Task.Run(async () =>
        {
            await Task.Delay(milliseconds);
            held.Dispose();
        });

        using (var preferences = Open())
        {
            preferences.SetInt("LEVEL", preferences.GetInt("LEVEL") + 1);
            Assert.Equal(milliseconds > 1000, reports.Count > 0);
            preferences.EndFrame();
            await release;
        }
        using var again = Open();
        Assert.Equal(34, again.GetInt("LEVEL"));
    }

    /// <summary>Closing a game on a full disk leaves its log, and the next start may have no room for the lock file without which SQLite reads none.</summary>
    [Fact]
    public void What_only_the_log_knows_is_read_without_room_for_a_lock_file()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Nobody may make such a link there.");
        using (var preferences = new Preferences(File + ".other", reports.Add))
        {
            preferences.SetInt("LEVEL", 33);
            preferences.EndFrame();
            foreach (var ending in (string[])["", "-wal"])
                System.IO.File.Copy(File + ".other" + ending, File + ending);
        }
        System.IO.File.CreateSymbolicLink(File + "-shm", "/nowhere");
        using (var preferences = Open())
        {
            Assert.Equal(33, preferences.GetInt("LEVEL"));
            Assert.Contains("waits in memory", Assert.Single(reports));
            preferences.SetInt("LEVEL", 34);
            System.IO.File.Delete(File + "-shm");
        }
        using var again = Open();
        Assert.Equal(34, again.GetInt("LEVEL"));
    }

    /// <summary>As on a full disk, there is no room to see what is left, or to write it down.</summary>
    [Theory]
    [InlineData(".alone", "Nothing of this run will be kept")]
    [InlineData(".new", "waits in memory")]
    public void A_damaged_file_stays_until_a_new_one_can_take_its_place(string taken, string complaint)
    {
        using (var preferences = Open())
            preferences.SetInt("LEVEL", 33);
        Damage("free pages that aren't free");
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

    [Fact]
    public void A_newer_version_s_file_with_another_column_is_read_and_written()
    {
        using (var newer = new SqliteConnection($"Data Source={File};Pooling=False"))
        {
            newer.Open();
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
    public void Whoever_must_be_sure_hears_when_everything_lies_on_the_disk()
    {
        using var preferences = Open();
        var kept = 0;
        preferences.SetInt("LEVEL", 2);
        preferences.WhenKept(() => kept++);
        Assert.Equal(0, kept);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            preferences.EndFrame();
            return kept > 0;
        }, 5000));
        preferences.EndFrame();
        Assert.Equal(1, kept);
    }

    [Fact]
    public void Without_a_usable_file_the_game_plays_on_in_memory()
    {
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

    void Damage(string how)
    {
        using var file = System.IO.File.OpenWrite(File);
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
            case "the log of its first run":
                BringLog(runs: 1);
                break;
            case "the log of a later run":
                BringLog(runs: 2);
                break;
            default:
                // The head of the file then names a page beyond its end as the first free one.
                file.Position = 32;
                file.Write([0, 0, 0x63, 0, 0, 0, 0, 1]);
                break;
        }
    }

    /// <summary>A cloud drive can bring file and log from different days. The first run's log holds all there was, later ones some pages.</summary>
    void BringLog(int runs)
    {
        var earlier = File + ".earlier";
        for (var run = 1; run <= runs; run++)
            using (var preferences = new Preferences(earlier, reports.Add))
            {
                for (var i = 0; i < 1000; i++)
                    preferences.SetString($"key {i}", "some text to fill a few pages");
                preferences.SetInt("LEVEL", run);
                preferences.EndFrame();
                System.IO.File.Copy(earlier + "-wal", File + "-wal", overwrite: true);
            }
    }
}
