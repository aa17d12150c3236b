using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Services;
using Microsoft.Data.Sqlite;
using SkiaSharp;
using Database = CoachHop.Disk.Database;

namespace CoachHop.Desktop.Tests;

/// <summary>Somebody before a computer of his own, with a game whose progress stays when it is killed.</summary>
sealed class Player : IDisposable
{
    readonly DirectoryInfo data = Directory.CreateTempSubdirectory("player");
    readonly VirtualScreen screen = new();
    RunningGame? game;

    /// <param name="prepare">Changes what has been played.</param>
    public Player(Action<Preferences> prepare)
    {
        using var test = new TestWorld(new Preferences(Progress, _ => { }));
        Lessons.LearnAll();
        prepare(test.World.Preferences);
        test.World.Preferences.SetFlag("gameStart", true);
    }

    /// <summary>By which the player's services know him.</summary>
    public PlayerKey Key => PlayerKeys.OfInstallation(Path.Combine(data.FullName, "player.key"));

    /// <inheritdoc cref="Key"/>
    public string Id => File.Exists(IdFile) ? File.ReadAllText(IdFile) : "";

    string IdFile => Path.Combine(data.FullName, "files", "USER_DB_ID");
    string Progress => Path.Combine(data.FullName, "progress.db");

    /// <summary>Starts the game, after killing the one that runs.</summary>
    public void Start()
    {
        game?.Dispose();
        game = new(data, "", $"DISPLAY={screen.Name}", "SDL_OPENGL_LIBRARY=/none");
    }

    public void Kill() => game!.Kill();

    /// <summary>Taps a place in the window, in points.</summary>
    public void Tap(int x, int y)
    {
        screen.Do($"mousemove {VirtualScreen.Corner.X + x} {VirtualScreen.Corner.Y + y}");
        screen.Do("click 1");
    }

    /// <summary>
    /// Taps a tab of the menu. Whatever has opened by itself, such as a gift, is closed first, with a key that begins no level should it come
    /// too late.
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

    /// <summary>Types a text, and presses a key after it.</summary>
    public void Write(string text, string key = "")
    {
        if (text != "")
            screen.Type(text);
        if (key != "")
            screen.Do($"key {key}");
    }

    /// <summary>What the window shows now.</summary>
    public SKBitmap See()
    {
        using var whole = screen.Picture();
        var window = new SKBitmap(540, 960);
        using var canvas = new SKCanvas(window);
        canvas.DrawBitmap(whole, -VirtualScreen.Corner.X, -VirtualScreen.Corner.Y, SKSamplingOptions.Default);
        return window;
    }

    /// <summary>The bar that blinks in a text field.</summary>
    public static bool IsCaret(SKColor color) => color is { Red: < 60, Green: > 130 and < 170, Blue: > 235 };

    public void WaitUntil(Func<bool> condition, string what) => game!.WaitUntil(condition, what);

    /// <summary>A number in the stored progress, as it is on the disk at this moment.</summary>
    public long Stored(string key) => Read(key) as long? ?? -1;

    public string StoredText(string key) => Read(key) as string ?? "";

    /// <summary>A running game keeps all others out who ask for locks.</summary>
    object? Read(string key)
    {
        var file = new SqliteConnection($"Data Source={Progress};Mode=ReadOnly;Vfs=unix-none;Pooling=False");
        try
        {
            file.Open();
            using var command = file.CreateCommand();
            // Without locks, SQLite reads a log only for whoever says that he is alone.
            command.CommandText = "PRAGMA locking_mode = EXCLUSIVE";
            command.ExecuteNonQuery();
            command.CommandText = "SELECT value FROM preferences WHERE key = @key";
            command.Parameters.AddWithValue("@key", key);
            return command.ExecuteScalar();
        }
        finally
        {
            // Who is alone also takes the log away, which the game still writes.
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
