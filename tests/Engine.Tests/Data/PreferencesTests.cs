using Microsoft.Data.Sqlite;

namespace CoachHop.Engine.Tests.Data;

public sealed class PreferencesTests : IDisposable
{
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
    [InlineData("This was a database once.")]
    [InlineData("a page in the middle")]
    public void A_damaged_file_is_put_aside_and_the_game_goes_on(string damage)
    {
        using (var preferences = Open())
        {
            for (var i = 0; i < 2000; i++)
                preferences.SetString($"key {i}", "some text to fill a few pages");
        }
        if (damage.StartsWith("This"))
            System.IO.File.WriteAllText(File, damage);
        else
            Scribble(File, at: 5 * 4096, length: 4096);
        var damaged = System.IO.File.ReadAllBytes(File);

        using (var preferences = Open())
        {
            Assert.Contains("damaged", Assert.Single(reports));
            Assert.False(preferences.HasKey("key 1"));
            preferences.SetInt("LEVEL", 2);
        }

        Assert.Equal(damaged, System.IO.File.ReadAllBytes(File + ".damaged"));
        using var again = Open();
        Assert.Equal(2, again.GetInt("LEVEL"));
        Assert.Single(reports);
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

    static void Scribble(string file, int at, int length)
    {
        using var stream = System.IO.File.OpenWrite(file);
        stream.Position = at;
        stream.Write(new byte[length].Select(_ => (byte)0xAB).ToArray());
    }
}
