using SkiaSharp;

namespace CoachHop.Engine.Tests;

public class BackdropTests
{
    [Fact]
    public void What_lies_behind_is_out_of_focus_and_in_the_shade_and_what_lies_in_front_is_not()
    {
        using var test = new TestWorld();
        var canvas = new SceneObject("Canvas").Add<Canvas>().Owner;
        Box("Behind", 0, SKColors.White);
        new SceneObject("Backdrop", canvas).Add<Engine.Box>().Fill();
        test.Find("Backdrop").Add<Backdrop>(b => b.Tint = SKColors.Gray);
        Box("In front", 400, SKColors.White);
        test.Frame();

        using var seen = SKBitmap.Decode(test.Picture());

        var middle = (X: seen.Width / 2, Y: seen.Height / 2);
        Assert.InRange(seen.GetPixel(middle.X, middle.Y).Red, 120, 134);
        // The edge of the white box has become soft: halfway through it lies on the way to the ground.
        Assert.InRange(seen.GetPixel(middle.X + 50, middle.Y).Red, 50, 110);
        Assert.Equal(255, seen.GetPixel(middle.X, middle.Y - 200).Red);

        void Box(string name, float y, SKColor color)
        {
            new SceneObject(name, canvas).Add<Engine.Box>().At(new(0.5f), new(0, y), new(200));
            test.Find(name).Add<Image>(i => i.Tint = color);
        }
    }
}
