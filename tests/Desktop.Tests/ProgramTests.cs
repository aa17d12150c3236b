using SkiaSharp;

namespace CoachHop.Desktop.Tests;

public class ProgramTests
{
    /// <summary>With OpenGL, and on a machine that has none.</summary>
    [Theory(SkipUnless = nameof(HasScreen), Skip = "Needs Xvfb and xdotool")]
    [InlineData("SDL_OPENGL_LIBRARY=libGL.so.1", "")]
    [InlineData("SDL_OPENGL_LIBRARY=/none", "OpenGL 3.3 is missing")]
    public void A_real_window_shows_the_game_and_answers_the_finger(string openGl, string complaint)
    {
        using var screen = new VirtualScreen();
        using var game = new RunningGame("--scene Crowd", $"DISPLAY={screen.Name}", openGl);
        // The window opens in the middle of the screen. The pointer is part of the picture, so it rests on a seat before the press.
        screen.Do("mousemove 669 589");
        var (before, looks) = (AroundThePointer(screen), 0);
        game.WaitUntil(() =>
        {
            var now = AroundThePointer(screen);
            looks = now.SequenceEqual(before) && now.Distinct().Count() > 100 ? looks + 1 : 0;
            before = now;
            return looks == 6;
        }, "a seat at rest");

        screen.Do("mousedown 1");
        game.WaitUntil(() => !before.SequenceEqual(AroundThePointer(screen)), "a seat that rises");
        screen.Do("mouseup 1");

        Assert.Equal(0, game.Close());
        Assert.Contains(complaint, game.Errors);
        Assert.True(File.Exists(Path.Combine(game.Data, "window.json")));
    }

    [Fact]
    public void Without_a_display_it_says_so_and_fails()
    {
        using var game = new RunningGame("", "SDL_VIDEO_DRIVER=none");

        Assert.Equal(1, game.WaitForEnd());
        Assert.Contains("no display", game.Errors);
    }

    public static bool HasScreen => VirtualScreen.IsAvailable;

    static SKColor[] AroundThePointer(VirtualScreen screen)
    {
        using var picture = screen.Picture();
        using var part = new SKBitmap();
        picture.ExtractSubset(part, SKRectI.Create(640, 560, 60, 60));
        return part.Pixels;
    }
}
