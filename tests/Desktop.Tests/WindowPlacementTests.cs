/*
 * Checks which window position survives until the next start. One test saves and loads a placement
 * directly, one lets the real program start from a saved window.json and reads what it leaves
 * there, and one asks IsWithin about two screens side by side.
 */
using Newtonsoft.Json;

namespace CoachHop.Desktop.Tests;

public class WindowPlacementTests
{
    [Fact]
    public void A_full_screen_window_that_was_never_moved_fills_the_screen_again_next_time()
    {
        var folder = Directory.CreateTempSubdirectory("window");
        var left = WindowPlacement.ForNewWindow((540, 960)) with { FullScreen = true };
        left.Save(folder.FullName);
        Assert.Equal(left, WindowPlacement.Load(folder.FullName));
        folder.Delete(recursive: true);
    }

    /// <summary>SDL's dummy driver, which this test uses, has a screen of 1024 × 768 points.</summary>
    [Theory]
    [InlineData(600, 60, 400, 700, 600, 60, 400, 700)]
    [InlineData(600, 100, 400, 700, 312, 34, 400, 700)]
    [InlineData(600, 100, 800, 1600, 332, 23, 360, 721)]
    public void A_window_opens_in_the_middle_if_its_last_position_does_not_fit_the_screen(
        int x, int y, int width, int height, int newX, int newY, int newWidth, int newHeight)
    {
        var data = Directory.CreateTempSubdirectory("window");
        // The first window ends at 60 + 700 = 760, within 768, and stays. The second would end at
        // 800, so it is centred: (1024 - 400) / 2 = 312. The third is also shrunk, keeping its
        // proportions.
        new WindowPlacement(x, y, width, height).Save(data.FullName);
        using (var game = new RunningGame(data, "--frames 2", "SDL_VIDEO_DRIVER=dummy"))
            Assert.Equal(0, game.WaitForEnd());

        var placement = JsonConvert.DeserializeObject<WindowPlacement>(File.ReadAllText(Path.Combine(data.FullName, "window.json")));
        Assert.Equal(new(newX, newY, newWidth, newHeight), placement);
        data.Delete(recursive: true);
    }

    /// <summary>
    /// At x = 1700, 220 points of the width remain visible and suffice; at 1800, the 120 left
    /// don't.
    /// </summary>
    [Theory]
    [InlineData(-1900, 10, true)]
    [InlineData(-200, 10, true)]
    [InlineData(1700, 10, true)]
    [InlineData(1800, 10, false)]
    [InlineData(-200, 300, false)]
    [InlineData(-2200, 10, false)]
    public void A_window_stays_in_its_position_if_it_can_be_used_on_either_of_two_screens(int x, int y, bool stays) =>
        Assert.Equal(stays, new WindowPlacement(x, y, 400, 800).IsWithin(
            [new() { x = -1920, w = 1920, h = 1080 }, new() { w = 1920, h = 1080 }]));
}
