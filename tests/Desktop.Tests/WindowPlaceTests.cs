/*
 * Saves a never-moved window's full-screen state to a temporary folder and checks that loading it
 * gives back an equal value.
 */
namespace CoachHop.Desktop.Tests;

public class WindowPlaceTests
{
    [Fact]
    public void A_window_that_was_never_moved_fills_the_screen_again_at_the_next_start()
    {
        var folder = Directory.CreateTempSubdirectory("window");
        var left = WindowPlace.New((540, 960)) with { FullScreen = true };
        left.Save(folder.FullName);
        Assert.Equal(left, WindowPlace.Load(folder.FullName));
        folder.Delete(recursive: true);
    }
}
