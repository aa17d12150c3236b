using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Services;
using Microsoft.Data.Sqlite;
using SkiaSharp;
using Database = CoachHop.Disk.Database;

namespace CoachHop.Desktop.Tests;

/// <summary>
/// A simulated player who plays the real game on a screen of their own. The game's progress is kept when the game is killed.
/// </summary>
sealed class Player : IDisposable
{
    readonly DirectoryInfo data = Directory.CreateTempSubdirectory("player");
    readonly VirtualScreen screen = new();
    RunningGame? game;

    /// <param name="prepare">Changes the stored progress before the first start.</param>
    public Player(Action<Preferences> prepare)
    {
        using var test = new TestWorld(new Preferences(Progress, _ => { }));
        Lessons.SkipAll();
        prepare(test.World.Preferences);
        test.World.Preferences.SetFlag("gameStart", true);
    }

    /// <summary>The key by which the services know the player.</summary>
    public PlayerKey Key => PlayerKeys.OfInstallation(Path.Combine(data.FullName, "player.key"));

    /// <summary>The player's id at the services; empty until the game has received it.</summary>
    public string Id => File.Exists(IdFile) ? File.ReadAllText(IdFile) : "";

    string IdFile => Path.Combine(data.FullName, "files", "USER_DB_ID");
    string Progress => Path.Combine(data.FullName, "progress.db");

    /// <summary>Starts the game. If it is already running, it is killed first.</summary>
    public void Start()
    {
        game?.Dispose();
        game = new(data, "", $"DISPLAY={screen.Name}", "SDL_OPENGL_LIBRARY=/none");
    }

    public void Kill() => game!.Kill();

    /// <summary>Taps a position in the window, given in pixels from its upper left corner.</summary>
    public void Tap(int x, int y)
    {
        screen.Do($"mousemove {VirtualScreen.Corner.X + x} {VirtualScreen.Corner.Y + y}");
        screen.Do("click 1");
    }

    /// <summary>
    /// Taps a tab of the menu. If a page has opened by itself, such as a gift, this method only closes that page, and the tab has to be
    /// tapped again. The page is closed with Escape, because a tap that comes too late could start a level.
    /// </summary>
    public void TapTab(int x)
    {
        using var window = See();
        if (window.GetPixel(6, 950) is { Blue: < 130 })
            Write("", "Escape");
        else
            Tap(x, 910);
    }

    /// <inheritdoc cref="RunningGame.Repeat"/>
    public void Tap(int x, int y, Func<bool> effect, string what) => Repeat(() => Tap(x, y), effect, what);

    /// <inheritdoc cref="RunningGame.Repeat"/>
    public void Repeat(Action action, Func<bool> effect, string what) => game!.Repeat(action, effect, what);

    /// <summary>Types a text and then presses a key. Either may be left empty.</summary>
    public void Write(string text, string key = "")
    {
        if (text != "")
            screen.Type(text);
        if (key != "")
            screen.Do($"key {key}");
    }

    /// <summary>Returns a picture of the window as it is now.</summary>
    public SKBitmap See()
    {
        using var whole = screen.Picture();
        var window = new SKBitmap(540, 960);
        using var canvas = new SKCanvas(window);
        canvas.DrawBitmap(whole, -VirtualScreen.Corner.X, -VirtualScreen.Corner.Y, SKSamplingOptions.Default);
        return window;
    }

    /// <summary>Whether a pixel has the colour of the caret, the blinking bar in a text field.</summary>
    public static bool IsCaret(SKColor color) => color is { Red: < 60, Green: > 130 and < 170, Blue: > 235 };

    public void WaitUntil(Func<bool> condition, string what) => game!.WaitUntil(condition, what);

    /// <summary>Returns a number from the progress that is on the disk at this moment, or -1 if there is none.</summary>
    public long Stored(string key) => Read(key) as long? ?? -1;

    public string StoredText(string key) => Read(key) as string ?? "";

    /// <summary>Reads a stored value without asking for a lock, which a running game would refuse.</summary>
    object? Read(string key)
    {
        var file = new SqliteConnection($"Data Source={Progress};Mode=ReadOnly;Vfs=unix-none;Pooling=False");
        try
        {
            file.Open();
            using var command = file.CreateCommand();
            // Without locks, SQLite reads a write-ahead log only if the connection claims to be the only one.
            command.CommandText = "PRAGMA locking_mode = EXCLUSIVE";
            command.ExecuteNonQuery();
            command.CommandText = "SELECT value FROM preferences WHERE key = @key";
            command.Parameters.AddWithValue("@key", key);
            return command.ExecuteScalar();
        }
        finally
        {
            // If this connection were closed normally, it could also delete the write-ahead log, to which the game is still writing.
            Database.Abandon(file);
        }
    }

    public void Dispose()
    {
        game?.Dispose();
        screen.Dispose();
        data.Delete(recursive: true);
    }
}
