using SkiaSharp;

namespace CoachHop.Desktop.Tests;

public class ProgramTests
{
    /// <summary>With OpenGL, and on a machine that has none.</summary>
    [Theory(SkipUnless = nameof(HasScreen), Skip = "Needs Xvfb and xdotool")]
    [InlineData("SDL_OPENGL_LIBRARY=libGL.so.1", "")]
    [InlineData("SDL_OPENGL_LIBRARY=/none", "OpenGL 3.3 is missing")]
    public void ARealWindowShowsTheGameAndAnswersTheFinger(string openGl, string complaint)
    {
        using var screen = new VirtualScreen();
        using var game = new RunningGame("", $"DISPLAY={screen.Name}", openGl);
        game.WaitUntil(() => Colours(screen) > 2, "a picture");

        // The pointer is part of the picture, so it has to rest on its place before the press.
        screen.Do("mousemove 640 600");
        Thread.Sleep(300);
        using var before = screen.Picture();
        Thread.Sleep(300);
        Assert.False(Differs(screen, before));

        screen.Do("mousedown 1");
        game.WaitUntil(() => Differs(screen, before), "a change under the finger");
        screen.Do("mouseup 1");

        Assert.Equal(0, game.Close());
        Assert.Contains(complaint, game.Errors);
        Assert.True(File.Exists(Path.Combine(game.Data, "window.json")));
    }

    [Fact]
    public void WithoutADisplayItSaysSoAndFails()
    {
        using var game = new RunningGame("", "SDL_VIDEO_DRIVER=none");

        Assert.Equal(1, game.WaitForEnd());
        Assert.Contains("no display", game.Errors);
    }

    public static bool HasScreen => VirtualScreen.IsAvailable;

    static int Colours(VirtualScreen screen)
    {
        using var picture = screen.Picture();
        return picture.Pixels.Distinct().Count();
    }

    static bool Differs(VirtualScreen screen, SKBitmap from)
    {
        using var picture = screen.Picture();
        return !picture.GetPixelSpan().SequenceEqual(from.GetPixelSpan());
    }
}
