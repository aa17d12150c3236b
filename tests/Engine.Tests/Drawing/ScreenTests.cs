/*
 * Checks the pixels that Screen produces for things in the world and for elements on canvases:
 * their order, fading, masks, stretching and effects. Most tests build a small scene with Thing or
 * Element, then call At, which draws the scene to the window and reads one pixel. Others compare
 * the window with TakePicture, which has to show the same scene whatever the window has drawn
 * before. Points and sizes on a canvas are in units from its middle, with y pointing up, and two
 * units make one pixel in the usual window.
 */
using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine.Tests;

public sealed class ScreenTests : IDisposable
{
    readonly TestWorld test = new();
    readonly SKSurface window = SKSurface.Create(new SKImageInfo(540, 960));

    static Picture Square(string name, SKColor color, float size = 120) => new(name, new(-size / 2, -size / 2, size / 2, size / 2),
        canvas => canvas.Clear(color));

    /// <summary>
    /// Places a square in the world, where z is the distance that decides between things of equal
    /// layer and height.
    /// </summary>
    Image Thing(string name, SKColor color, float x, float height, float z)
    {
        var image = new SceneObject(name).Add<Image>(i => i.Picture = Square(name, color));
        image.Owner.Position = new(x, height, z);
        return image;
    }

    /// <summary>
    /// The box is anchored to the middle of its parent, so (0, 0) is the parent's centre.
    /// </summary>
    Image Element(SceneObject parent, SKColor color, Vector2 at, Vector2 size)
    {
        var image = new SceneObject("element", parent).Add<Image>(i => i.Tint = color);
        image.Owner.Add<Box>().At(new(0.5f), at, size);
        return image;
    }

    void Camera() => new SceneObject("Camera").Add<Camera>(c => c.HalfHeight = 8);

    /// <summary>The colour seen at a point of the canvas.</summary>
    SKColor At(float x, float y)
    {
        // Draws anew on every call, so a test can change the scene and call At again without
        // running a frame.
        test.World.Screen.Draw(window.Canvas);
        using var image = window.Snapshot();
        using var pixels = image.PeekPixels();
        // In the usual window, the point (50, 0) becomes pixel (295, 480).
        var at = test.World.View.ToPixel(new(x, y));
        return pixels.GetPixelColor((int)at.X, (int)at.Y);
    }

    [Fact]
    public void Layer_then_height_then_nearness_decides_which_thing_is_in_front()
    {
        Camera();
        // Layer and height are equal here, so the smaller z of "near" wins.
        var far = Thing("far", SKColors.Red, 0, 0, 0.1f);
        var near = Thing("near", SKColors.Lime, 0, 0, 0);
        Assert.Equal(SKColors.Lime, At(0, 0));

        // Both now have z = 0, and the greater height puts "far" in front.
        far.Owner.Position = new(0, 1, 0);
        Assert.Equal(SKColors.Red, At(0, 60));

        // The higher layer wins although "far" is still higher up. Red appears at the same point
        // once "near" is gone, which proves that the two overlap there.
        near.DrawLayer = 1;
        Assert.Equal(SKColors.Lime, At(0, 20));

        near.Owner.Destroy();
        Assert.Equal(SKColors.Red, At(0, 20));
    }

    /// <summary>
    /// Fails in the worst state: the canvas is saved but not restored, and clipped to a single
    /// pixel. Unless the screen undoes this, everything drawn later stays invisible.
    /// </summary>
    sealed class Torn : Drawable
    {
        public override void Draw(Painter painter)
        {
            painter.Canvas.Save();
            painter.Canvas.ClipRect(new(0, 0, 1, 1));
            throw new InvalidOperationException("out of paint");
        }
    }

    [Fact]
    public void A_thing_that_fails_to_draw_does_not_keep_others_from_being_seen()
    {
        Camera();
        new SceneObject("torn").Add<Torn>();
        // The smaller z puts this square in front, so it is drawn after the failure.
        Thing("near", SKColors.Lime, 0, 0, -0.1f);
        test.ExpectError("out of paint");
        Assert.Equal(SKColors.Lime, At(20, 20));
    }

    [Fact]
    public void Canvases_cover_the_world_and_each_other_in_their_draw_order()
    {
        Camera();
        Thing("thing", SKColors.Red, 0, 0, 0);
        // Made first but expected on top, so DrawOrder has to count more than the order of
        // creation.
        var upper = new SceneObject("upper").Add<Canvas>(c => c.DrawOrder = 5);
        var lower = new SceneObject("lower").Add<Canvas>();
        var first = Element(upper.Owner, SKColors.Lime, default, new(100));
        Element(lower.Owner, SKColors.Blue, default, new(100));
        Assert.Equal(SKColors.Lime, At(0, 0));

        lower.DrawOrder = 6;
        Assert.Equal(SKColors.Blue, At(0, 0));

        lower.Owner.IsActive = false;
        Assert.Equal(SKColors.Lime, At(0, 0));

        // Switching off the only image of the upper canvas uncovers the thing in the world.
        first.IsEnabled = false;
        Assert.Equal(SKColors.Red, At(0, 0));
    }

    [Fact]
    public void Groups_fade_the_elements_inside_them_and_masks_cut_them_off()
    {
        test.World.Screen.Background = SKColors.Black;
        var panel = new SceneObject("panel", new SceneObject("canvas").Add<Canvas>().Owner);
        panel.Add<Box>().At(new(0.5f), default, new(200));
        panel.Add<Mask>();
        panel.Add<Group>().Alpha = 0.5f;
        // The element reaches from x = 0 to 200, but the panel's mask ends at 100. So the point at
        // 50 shows white at half strength, about 127, and the point at 150 shows only the
        // background.
        Element(panel, SKColors.White, new(100, 0), new(200));

        Assert.InRange(At(50, 0).Red, 126, 129);
        Assert.Equal(0, At(150, 0).Red);
    }

    /// <param name="seen">
    /// What is seen of the image when it is three eighths full, at one point in each quarter: upper left, upper right, lower left, lower
    /// right. "x" is filled, "-" is empty.
    /// </param>
    [Theory]
    [InlineData(FillFrom.Left, "x-x-")]
    [InlineData(FillFrom.Right, "-x-x")]
    [InlineData(FillFrom.Top, "xx--")]
    [InlineData(FillFrom.Bottom, "--xx")]
    [InlineData(FillFrom.Clockwise, "-x--")]
    public void An_image_fills_up_in_the_chosen_direction(FillFrom from, string seen)
    {
        test.World.Screen.Background = SKColors.Black;
        var image = Element(new SceneObject("canvas").Add<Canvas>().Owner, SKColors.White, default, new(400));
        // From the left, 0.375 of 400 units fills x = -200 to -50. Clockwise, it fills 135 degrees
        // from the top. The lower right point (90, -110) lies at about 141 degrees and is still
        // empty.
        image.FillAmount = 0.375f;
        image.FillFrom = from;
        Assert.Equal(seen, string.Concat(new[] { At(-100, 90), At(100, 110), At(-100, -110), At(90, -110) }.Select(c => c.Red > 0 ? 'x' : '-')));
    }

    [Fact]
    public void A_stretched_picture_keeps_its_edges()
    {
        var frame = new Picture("frame", new(-50, -50, 50, 50), canvas =>
        {
            canvas.Clear(SKColors.Red);
            canvas.DrawRect(new(-30, -30, 30, 30), new SKPaint { Color = SKColors.Lime });
        }) { StretchArea = new(-30, -30, 30, 30) };
        var image = Element(new SceneObject("canvas").Add<Canvas>().Owner, SKColors.White, default, new(600, 300));
        image.Picture = frame;
        // The red edge must stay 20 units wide. The points lie 15 and 30 units inside the left and
        // upper edges. If the whole picture were stretched, the edges would be 120 and 60 units
        // wide, and all four points would be red.
        Assert.Equal([SKColors.Red, SKColors.Lime, SKColors.Red, SKColors.Lime], new[] { At(-285, 0), At(-270, 0), At(0, 135), At(0, 120) });
    }

    /// <summary>In a low window, the part that may be stretched is so small that its size in pixels is rounded to zero.</summary>
    [Fact]
    public void A_stretched_picture_keeps_its_edges_even_in_a_low_window()
    {
        test.World.View.Resize(540, 360);
        var frame = new Picture("frame", new(-50, -50, 50, 50), canvas =>
        {
            canvas.Clear(SKColors.Red);
            canvas.DrawRect(new(-4, -50, 4, 50), new SKPaint { Color = SKColors.Lime });
        }) { StretchArea = new(-4, -50, 4, 50) };
        var image = Element(new SceneObject("canvas").Add<Canvas>().Owner, SKColors.White, default, new(600, 300));
        image.Picture = frame;
        // The left edge of 46 units should end at -254, between the two points. Stretching the
        // whole picture would make it 276 units wide and turn the second point red.
        Assert.Equal([SKColors.Red, SKColors.Lime], new[] { At(-270, 0), At(-230, 0) });
    }

    [Fact]
    public void A_picture_of_the_same_state_has_the_same_bytes_whatever_was_drawn_before()
    {
        var canvas = new SceneObject("canvas").Add<Canvas>();
        var label = new SceneObject("label", canvas.Owner).Add<Label>(l => l.Text = "Hop!");
        // The broken numbers put the text between whole pixels, where a bitmap left over from
        // another position would change the bytes.
        label.Owner.Add<Box>().At(new(0.5f), new(0.3f, 500), new(400, 100));
        test.World.Screen.Draw(window.Canvas);
        label.Owner.MoveLocalYTo(-20.7f, 1);
        // Runs a little longer than the move of one second, so the label is at rest in both
        // pictures.
        test.Run(1.1);
        test.World.Screen.Draw(window.Canvas);

        var first = test.TakePicture();
        label.Owner.LocalScale = new(1.3f);
        // Draws the label at another size, then the old size is restored. Nothing remembered from
        // this drawing may affect the second picture.
        test.World.Screen.Draw(window.Canvas);
        label.Owner.LocalScale = new(1);
        Assert.Equal(first, test.TakePicture());
    }

    [Fact]
    public void Things_that_have_rested_for_long_show_a_change_immediately()
    {
        Camera();
        var land = Thing("land", SKColors.Red, 0, 0, 2);
        var road = Thing("road", SKColors.Lime, 0, 0, 1);
        var coach = Thing("coach", SKColors.Blue, 0, 0, 0);
        foreach (var it in new[] { land, road })
            it.Owner.LocalScale = new(20);
        coach.Owner.LocalScale = new(5);
        // The changes add up, so their order matters: the road can't be recoloured after it is
        // destroyed. The empty first change checks the scene at rest itself.
        foreach (var change in (Action[])
            [() => { }, () => coach.Owner.Position = new(1, 0, 0), () => road.Tint = SKColors.Gray, () => land.Picture = null, road.Owner.Destroy,
                () => test.World.Screen.Background = SKColors.White, coach.Owner.Destroy])
        {
            // Gives the screen time to treat the scene as resting, so that anything it keeps for
            // reuse is in use when the change comes.
            for (var i = 0; i < 100; i++)
                test.World.Screen.Draw(window.Canvas);
            change();
            // A single drawing has to show the change. A second one would hide a delay.
            test.World.Screen.Draw(window.Canvas);
            using var seen = SKBitmap.FromImage(window.Snapshot());
            using var wanted = SKBitmap.Decode(test.TakePicture());
            Assert.Equal(wanted.Pixels, seen.Pixels);
        }
    }

    [Fact]
    public void Drawing_a_scene_at_rest_allocates_hardly_any_memory()
    {
        Camera();
        for (var i = 0; i < 40; i++)
            Thing("thing" + i % 5, SKColors.Red, i % 7, 0, i);
        var canvas = new SceneObject("canvas").Add<Canvas>();
        for (var i = 0; i < 20; i++)
        {
            var label = new SceneObject("label", canvas.Owner).Add<Label>(l => l.Text = "Label " + i);
            label.Owner.Add<Box>().At(new(0.5f), new(0, i * 40), new(400, 100));
        }
        // Fills whatever the screen keeps between drawings, so that the first, costly ones are not
        // measured.
        for (var i = 0; i < 100; i++)
            test.World.Screen.Draw(window.Canvas);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            test.World.Screen.Draw(window.Canvas);
        // An average of at most 64 bytes for each drawing. Memory allocated on other threads is
        // not counted.
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / 100, 0, 64);
    }

    public void Dispose()
    {
        window.Dispose();
        test.Dispose();
    }

    [Fact]
    public void A_dissolving_image_disappears_little_by_little()
    {
        var it = Element(new SceneObject("Canvas").Add<Canvas>().Owner, SKColors.White, default, new(400, 400));
        it.Picture = Square("large", SKColors.Red, 400);

        int Seen(float dissolveAmount)
        {
            it.DissolveAmount = dissolveAmount;
            test.World.Screen.Draw(window.Canvas);
            using var picture = SKBitmap.FromImage(window.Snapshot());
            // Red and white both have a red value of 255, so the same count works with the picture
            // and, later, with the plain white box.
            return picture.Pixels.Count(color => color.Red > 200);
        }

        var left = new[] { 0, 0.3f, 0.6f, 1 }.Select(Seen).ToArray();
        // An image of 400 by 400 units covers 200 by 200 pixels. It must be complete at 0 and gone
        // at 1.
        Assert.Equal((200 * 200, 0), (left[0], left[3]));
        // Together with the next line, this demands that fewer pixels are left at 0.6 than at 0.3,
        // but still some.
        Assert.InRange(left[1], left[2] + 1, left[0] - 1);
        Assert.InRange(left[2], 1, left[1]);
        it.Picture = null;
        Assert.Equal((200 * 200, 0), (Seen(0), Seen(1)));
    }

    [Fact]
    public void Loose_pieces_fly_and_fall_and_their_object_is_destroyed_at_the_end()
    {
        Camera();
        var pieces = new SceneObject("Pieces").Add<LoosePieces>(it =>
        {
            it.Pieces = [new(Square("splinter", SKColors.Red, 40), new(200, 0))];
            it.Seconds = 1;
            it.FallDistance = 400;
        });
        test.Run(0.5);
        // After half a second at 200 units per second, x is 100. The fall grows with the square of
        // the time, so half the time gives a quarter of 400, which is 100 units down.
        Assert.Equal(SKColors.Red, At(100, -100));
        test.Run(0.6);
        Assert.False(pieces.Owner.IsAlive);
    }
}
