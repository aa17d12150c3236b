/*
 * Takes a picture of a canvas with one white box behind a gray Backdrop and one in front, and
 * compares the brightness at three points.
 */
using SkiaSharp;

namespace CoachHop.Engine.Tests;

public class BackdropTests
{
    [Fact]
    public void A_backdrop_blurs_and_darkens_what_is_behind_it_but_not_what_is_in_front()
    {
        using var test = new TestWorld();
        var canvas = new SceneObject("Canvas").Add<Canvas>().Owner;
        // Elements made later are drawn over earlier ones, so this box must come before the
        // backdrop.
        Box("Behind", 0, SKColors.White);
        new SceneObject("Backdrop", canvas).Add<Engine.Box>().Fill();
        test.Find("Backdrop").Add<Backdrop>(b => b.Tint = SKColors.Gray);
        Box("In front", 400, SKColors.White);
        test.RunFrame();

        using var seen = SKBitmap.Decode(test.TakePicture());

        var middle = (X: seen.Width / 2, Y: seen.Height / 2);
        // White times the gray tint of 128 gives about 128. The point is far enough inside the box
        // for the blur not to matter.
        Assert.InRange(seen.GetPixel(middle.X, middle.Y).Red, 120, 134);
        // The edge of the white box is blurred, so its brightness is between that of the box and that of the background.
        Assert.InRange(seen.GetPixel(middle.X + 50, middle.Y).Red, 50, 110);
        Assert.Equal(255, seen.GetPixel(middle.X, middle.Y - 200).Red);

        void Box(string name, float y, SKColor color)
        {
            new SceneObject(name, canvas).Add<Engine.Box>().At(new(0.5f), new(0, y), new(200));
            test.Find(name).Add<Image>(i => i.Tint = color);
        }
    }
}
