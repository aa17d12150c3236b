using System.Runtime.InteropServices;
using CoachHop.Engine;
using CoachHop.Engine.Tests.Data;
using CoachHop.Game.Scenes;
using SkiaSharp;

namespace CoachHop.Desktop.Tests;

public class ProgramTests
{
    const string WithoutOpenGl = "SDL_OPENGL_LIBRARY=/none";

    static readonly SKPointI corner = VirtualScreen.Corner;

    /// <summary>A path that can't be written to, because it treats a file as a folder.</summary>
    static readonly string nowhere = Path.Combine(Environment.ProcessPath!, "none");

    public static bool HasScreen => VirtualScreen.IsAvailable;
    public static bool IsWindows => OperatingSystem.IsWindows();

    /// <summary>The first case uses OpenGL, the second runs as on a computer without it.</summary>
    [Theory(SkipUnless = nameof(HasScreen), Skip = "Needs Xvfb and xdotool")]
    [InlineData("SDL_OPENGL_LIBRARY=libGL.so.1", "")]
    [InlineData(WithoutOpenGl, "OpenGL 3.3 is missing")]
    public void A_real_window_shows_the_game_and_responds_to_a_press(string openGl, string complaint)
    {
        var seat = SKRectI.Create(270, 528, 60, 60);
        var recording = Path.GetTempFileName();
        using var screen = new VirtualScreen();
        using var game = new RunningGame(
            "--scene Crowd", $"DISPLAY={screen.Name}", openGl, "SDL_AUDIO_DRIVER=disk", $"SDL_AUDIO_DISK_OUTPUT_FILE={recording}");
        // Pictures of the screen include the pointer, so it has to be on the seat before the first picture is taken.
        MoveTo(screen, seat.MidX, seat.MidY);
        var before = WaitForRest(game, screen, seat);

        screen.Do("mousedown 1");
        game.WaitUntil(() => !before.SequenceEqual(Seen(screen, seat)), "a seat that rises");
        game.WaitUntil(() => Loudest(recording) > 0.1, "the sound of it");
        screen.Do("mouseup 1");

        Assert.Equal(0, game.Close());
        Assert.Contains(complaint, game.Errors);
        Assert.True(File.Exists(Path.Combine(game.Data, "window.json")));
        File.Delete(recording);
    }

    [Fact(SkipUnless = nameof(HasScreen), Skip = "Needs Xvfb and xdotool")]
    public void The_same_taps_and_letters_give_the_same_picture_in_a_window_and_in_a_test()
    {
        SKPointI gear = new(493, 45), field = new(270, 581);
        var title = SKRectI.Create(60, 221, 380, 60);
        using var screen = new VirtualScreen();
        using var game = new RunningGame("--scene Showcase", $"DISPLAY={screen.Name}", WithoutOpenGl);
        WaitForRest(game, screen, SKRectI.Create(470, 30, 40, 30));
        Tap(screen, gear);
        WaitForRest(game, screen, title);
        // On a busy computer, the page may seem to be at rest before it has opened completely, so the tap is repeated.
        game.Repeat(() => Tap(screen, field), () => Seen(screen, SKRectI.Create(60, field.Y, 200, 1)).Any(Player.IsCaret), "the caret");
        screen.Do("type Ada");
        screen.Do("key Return");

        using var test = new TestWorld();
        AllScenes.Register(test.World);
        test.Open("Showcase");
        test.Tap(test.World.View.ToCanvas(new(gear.X, gear.Y)));
        test.Run(1);
        test.Tap(test.World.View.ToCanvas(new(field.X, field.Y)));
        test.World.Input.TypeText("Ada");
        test.RunFrame();
        test.World.Input.PressKey(Key.Enter);
        test.Run(1);

        Assert.Contains(test.World.FindAll<Label>(), label => label.Text == "Hi, Ada!");
        using var expected = SKBitmap.Decode(test.TakePicture());
        game.WaitUntil(() => Seen(screen, title).SequenceEqual(Part(expected, title)), "the greeting that the test world shows");
    }

    [Fact]
    public void The_game_ends_with_an_error_if_there_is_no_display()
    {
        using var game = new RunningGame("", "SDL_VIDEO_DRIVER=none");

        Assert.Equal(1, game.WaitForEnd());
        Assert.Contains("no display", game.Errors);
    }

    [Fact]
    public void A_second_run_of_the_game_refuses_to_use_the_progress_of_the_first()
    {
        using var first = new RunningGame("", "SDL_VIDEO_DRIVER=dummy");
        first.WaitUntil(() => File.Exists(Path.Combine(first.Data, "progress.db")), "the first game");
        using (HeldFile.IsPossible && !IsWindows ? new HeldFile(first.Data) : null)
        using (var second = new RunningGame($"--data \"{first.Data}\"", "SDL_VIDEO_DRIVER=dummy"))
        {
            Assert.Equal(1, second.WaitForEnd());
            Assert.Contains("already running", second.Errors);
        }
        first.Kill();

        // A running game marks its data folder with a file named "in use". If this file can't be made, here because a folder already has
        // that name, the game still starts.
        var mark = Path.Combine(first.Data, "in use");
        File.Delete(mark);
        Directory.CreateDirectory(mark);
        using var next = new RunningGame($"--frames 2 --data \"{first.Data}\"", "SDL_VIDEO_DRIVER=dummy");
        Assert.Equal(0, next.WaitForEnd());
    }

    /// <summary>In some countries, numbers have a decimal comma or a different minus sign.</summary>
    [Fact(SkipWhen = nameof(IsWindows), Skip = "Windows has the country among its settings, for all programs")]
    public void The_game_looks_the_same_with_the_settings_of_other_countries()
    {
        var usual = PictureIn("C");
        Assert.Equal(usual, PictureIn("de_DE.UTF-8"));
        Assert.Equal(usual, PictureIn("fa_IR.UTF-8"));

        static byte[] PictureIn(string country)
        {
            using var game = new RunningGame("--scene Boards --picture board.png", $"LC_ALL={country}");
            Assert.Equal(0, game.WaitForEnd());
            return File.ReadAllBytes(Path.Combine(game.Data, "board.png"));
        }
    }

    [Fact]
    public void A_picture_that_cannot_be_written_ends_the_program_with_an_error_but_no_crash()
    {
        using var game = new RunningGame($"--frames 1 --picture \"{nowhere}\"");

        Assert.Equal(1, game.WaitForEnd());
        Assert.DoesNotContain("Unhandled", game.Errors);
    }

    [Fact]
    public void The_game_says_that_nothing_can_be_saved_and_plays_on()
    {
        using var game = new RunningGame($"--frames 2 --data \"{nowhere}\"", "SDL_VIDEO_DRIVER=dummy");

        Assert.Equal(0, game.WaitForEnd());
        Assert.Contains("waits in memory", game.Errors);
    }

    /// <summary>A message box says that nothing can be saved. Before closing it, the player can plug in a USB stick, for example.</summary>
    [Fact(SkipUnless = nameof(HasScreen), Skip = "Needs Xvfb and xdotool")]
    public void Progress_is_kept_if_its_missing_folder_comes_back_before_the_warning_is_closed()
    {
        using var screen = new VirtualScreen();
        var place = Directory.CreateTempSubdirectory("stick");
        var stick = Path.Combine(place.FullName, "stick");
        var away = place.CreateSubdirectory("away");
        File.WriteAllText(Path.Combine(away.CreateSubdirectory("files").FullName, "USER_DB_ID"), "Ada");
        using (var stored = new Preferences(Path.Combine(away.FullName, "progress.db"), Assert.Fail))
            stored.SetInt("LEVEL", 33);
        // A file with the folder's name keeps the game from making the folder.
        File.WriteAllText(stick, "");

        // Without PATH, the game can't find zenity, which would show the message box with its button in another position.
        using (var game = new RunningGame(place, $"--data \"{stick}\"", $"DISPLAY={screen.Name}", WithoutOpenGl, "TERM=", "PATH="))
        {
            game.WaitUntil(() => game.Errors.Contains("waits in memory"), "what can't be done");
            File.Delete(stick);
            Directory.Move(away.FullName, stick);
            game.Repeat(() =>
            {
                // Without a window manager, the message box opens too far to the right. The height of its button depends on the text, so
                // the test clicks at several heights.
                for (var y = 470; y < 560; y += 10)
                    screen.Do($"mousemove {2 * corner.X + 270} {y} click 1");
            }, () => File.Exists(Path.Combine(stick, "files", "CACHED_OPEN_RESPONSE")), "a game that knows its player");
            Assert.Equal(0, game.Close());
            Assert.DoesNotContain("Start the game again", game.Errors);
        }
        Assert.Equal("Ada", File.ReadAllText(Path.Combine(stick, "files", "USER_DB_ID")));
        using (var stored = new Preferences(Path.Combine(stick, "progress.db"), Assert.Fail))
            Assert.Equal(33, stored.GetInt("LEVEL"));
        place.Delete(recursive: true);
    }

    static void MoveTo(VirtualScreen screen, int x, int y) => screen.Do($"mousemove {corner.X + x} {corner.Y + y}");

    static void Tap(VirtualScreen screen, SKPointI at)
    {
        MoveTo(screen, at.X, at.Y);
        screen.Do("click 1");
    }

    /// <summary>Waits until a part of the window shows something that no longer changes, and returns its pixels.</summary>
    static SKColor[] WaitForRest(RunningGame game, VirtualScreen screen, SKRectI part)
    {
        var before = Seen(screen, part);
        var looks = 0;
        game.WaitUntil(() =>
        {
            var now = Seen(screen, part);
            looks = now.SequenceEqual(before) && now.Distinct().Count() > 50 ? looks + 1 : 0;
            before = now;
            return looks == 6;
        }, "a picture at rest");
        return before;
    }

    static float Loudest(string recording)
    {
        using var file = new FileStream(recording, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var samples = new float[file.Length / sizeof(float)];
        file.ReadExactly(MemoryMarshal.AsBytes(samples.AsSpan()));
        return samples.Select(Math.Abs).DefaultIfEmpty().Max();
    }

    static SKColor[] Seen(VirtualScreen screen, SKRectI part)
    {
        using var picture = screen.Picture();
        part.Offset(corner);
        return Part(picture, part);
    }

    static SKColor[] Part(SKBitmap picture, SKRectI area)
    {
        using var part = new SKBitmap();
        picture.ExtractSubset(part, area);
        return part.Pixels;
    }
}
