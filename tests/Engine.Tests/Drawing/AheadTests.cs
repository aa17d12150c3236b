/*
 * Checks when pictures are drawn into bitmaps, on which thread, and which ones are skipped because
 * nobody could see them. Pictures made by Counted raise the shared counters whenever their drawing
 * code runs, so a reused bitmap leaves the counters unchanged. The test world draws its screen to
 * a window of 540 by 960 pixels for every frame, and the tests compare the counters after some
 * frames. Small drawables stand in for curtains and walls, or note which area they were allowed to
 * draw in.
 */
using SkiaSharp;

namespace CoachHop.Engine.Tests;

/// <summary>
/// Drawing a picture takes long, and on the world's thread it also holds up the frames. So these tests count how often pictures are drawn,
/// and how many of them on that thread.
/// </summary>
public sealed class AheadTests : IDisposable
{
    readonly TestWorld test = new();
    readonly SKSurface window = SKSurface.Create(new SKImageInfo(540, 960));
    int drawn, drawnHere;

    public AheadTests() => test.World.DrawFrame = () => test.World.Screen.Draw(window.Canvas);

    public void Dispose()
    {
        test.Dispose();
        window.Dispose();
    }

    Picture Counted(string name)
    {
        // Remembers the thread that makes the picture, which is the test's own. The drawing code
        // may run later on another thread.
        var here = Environment.CurrentManagedThreadId;
        return new(name, new(-50, -50, 50, 50), canvas =>
        {
            // Several pictures may be drawn at the same time on different threads, so a plain
            // increment could lose counts.
            Interlocked.Increment(ref drawn);
            drawnHere += Environment.CurrentManagedThreadId == here ? 1 : 0;
            canvas.Clear(SKColors.Red);
        });
    }

    static SceneObject Element(SceneObject parent, Picture picture)
    {
        var it = new SceneObject(picture.Name, parent);
        it.Add<Box>().At(new(0.5f), default, new(100));
        it.Add<Image>().Picture = picture;
        return it;
    }

    static SceneObject Canvas() => new SceneObject("canvas").Add<Canvas>().Owner;

    [Fact]
    public void A_page_that_was_prepared_while_hidden_appears_without_a_pause()
    {
        var page = new SceneObject("page", Canvas());
        page.Add<Group>().Alpha = 0;
        for (var i = 0; i < 30; i++)
            Element(page, Counted($"prize {i}"));

        // Wait runs only while TryPrepare returns false. Its pause gives other threads time to
        // draw, and its false makes the loop go on.
        test.RunUntil(() => test.World.Screen.TryPrepare(page) || Wait(), atMost: 60);
        Assert.Equal((30, 0), (drawn, drawnHere));
        page.Get<Group>()!.Alpha = 1;
        test.Run(0.5);
        // Still 30 after half a second in view, so the page shows the bitmaps prepared while its
        // Alpha was 0.
        Assert.Equal((30, 0), (drawn, drawnHere));

        static bool Wait()
        {
            Thread.Sleep(1);
            return false;
        }
    }

    [Fact]
    public void A_picture_that_grows_while_it_flies_needs_few_bitmaps()
    {
        new SceneObject("Camera").Add<Camera>();
        new SceneObject("Pieces").Add<LoosePieces>(it =>
        {
            it.Pieces = [new(Counted("spark"), new(200, 0)) { Growth = 1 }];
            it.Seconds = 2;
        });
        // Stops just before the two seconds are over, while the piece still exists. It changes
        // size all the time, so a bitmap for every size would push the count far above 3.
        test.Run(1.9);
        Assert.InRange(drawn, 1, 3);
    }

    /// <summary>
    /// Claims to hide everything behind it, in the world as well as on the canvas.
    /// </summary>
    sealed class Curtain : Drawable, IWindowOccluder
    {
        public bool HidesAllBehind { get; set; } = true;

        public override void Draw(Painter painter) => painter.Fill(Owner.Box!.Area);
    }

    [Fact]
    public void Pictures_that_cannot_be_seen_are_not_drawn()
    {
        new SceneObject("Camera").Add<Camera>();
        new SceneObject("thing").Add<Image>().Picture = Counted("thing");
        var canvas = Canvas();
        Element(canvas, Counted("behind"));
        var curtain = new SceneObject("curtain", canvas).Add<Box>().Owner.Add<Curtain>();
        Element(canvas, Counted("in front"));
        Element(canvas, Counted("beside the window")).LocalPosition = new(1000, 0, 0);
        var list = new SceneObject("list", canvas);
        list.Add<Box>().At(new(0.5f), default, new(400));
        list.Add<Mask>();
        Element(list, Counted("scrolled out of sight")).LocalPosition = new(0, 300, 0);
        // Stands at the same height as the element in the list. That one lies outside the mask,
        // which ends 200 units from the middle, but this one is not in the list and must be drawn.
        Element(canvas, Counted("after the list")).LocalPosition = new(0, 300, 0);

        test.RunFrame();
        // Only "in front" and "after the list" count. The curtain hides "thing" and "behind", and
        // the other two are out of sight.
        Assert.Equal(2, drawn);
        // A curtain that lets light through hides nothing, though HidesAllBehind is still true.
        // "thing" and "behind" are now drawn as well, and the first two keep their bitmaps.
        curtain.Alpha = 0.9f;
        test.RunFrame();
        Assert.Equal(4, drawn);
    }

    /// <summary>Notes the left and right edge, in pixels, of the area in which this element may draw.</summary>
    sealed class Witness : Drawable
    {
        public (int Left, int Right) Seen { get; private set; }

        public override void Draw(Painter painter) =>
            Seen = (painter.Canvas.DeviceClipBounds.Left, painter.Canvas.DeviceClipBounds.Right);
    }

    /// <summary>
    /// Hides only what lies behind its own box, unlike the curtain.
    /// </summary>
    sealed class Wall : Drawable, IBoxOccluder
    {
        public override void Draw(Painter painter) => painter.Fill(Owner.Box!.Area);
    }

    /// <summary>
    /// Two units make one pixel, and x = 0 is at pixel 270. In the first case, the wall's left edge
    /// is at 300 - 540 = -240, which is pixel 150. The area behind it ends at 152, so two pixels of
    /// overlap remain. The last wall reaches from -600 to 600 and covers the whole width.
    /// </summary>
    [Theory]
    [InlineData(300, 1080, 0, 152)] // The wall comes in from the right.
    [InlineData(-300, 1080, 388, 540)] // It leaves to the left.
    [InlineData(300, 200, 0, 540)] // Both sides are open, so nothing is left out.
    [InlineData(0, 1200, 0, 0)]
    public void Things_are_not_drawn_behind_a_wall_that_reaches_an_edge_of_the_window(float x, float width, int left, int right)
    {
        var canvas = Canvas();
        var behind = new SceneObject("behind", canvas).Add<Witness>();
        var list = new SceneObject("list", canvas).Add<Box>().Owner.Add<Mask>().Owner;
        new SceneObject("row", list);
        new SceneObject("wall", canvas).Add<Box>().At(new(0.5f), new(x, 0), new(width, 2000)).Owner.Add<Wall>();
        var before = new SceneObject("before", canvas).Add<Witness>();
        Element(canvas, Counted("before"));
        // The second frame must give the same areas as the first and reuse the bitmap of the
        // counted picture.
        for (var frame = 0; frame < 2; frame++)
        {
            test.RunFrame();
            Assert.Equal((left, right), behind.Seen);
            Assert.Equal((0, 540), before.Seen);
        }
        Assert.Equal(1, drawn);
    }
}
