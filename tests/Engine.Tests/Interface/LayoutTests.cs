/*
 * Checks where a layout puts its children, how a nested layout resizes its own box and how the
 * safe area shrinks. The constructor builds a group of 1000 × 400 with three children of 100 × 50,
 * and the tests change children or settings and read positions. Apart from the screen margins,
 * changes must take effect without a frame.
 */
using System.Numerics;

namespace CoachHop.Engine.Tests;

public sealed class LayoutTests : IDisposable
{
    readonly TestWorld test = new();
    readonly SceneObject group;
    readonly Layout layout;

    public LayoutTests()
    {
        group = new SceneObject("Group", new SceneObject("Canvas").Add<Canvas>().Owner);
        group.Add<Box>().At(new(0.5f), default, new(1000, 400));
        layout = group.Add<Layout>(l => l.Spacing = new(20, 10));
        for (var i = 0; i < 3; i++)
            new SceneObject($"{i}", group).Add<Box>().Size = new(100, 50);
    }

    /// <summary>
    /// Leaves out inactive children, which get no place in the layout, so the indices here can
    /// differ from those in `group.Children`.
    /// </summary>
    float[] Xs() => [.. group.Children.Where(c => c.IsActive).Select(c => c.Position.X)];

    [Fact]
    public void A_layout_arranges_its_children_again_immediately_after_a_change()
    {
        // The row is centred: 3 * 100 + 2 * 20 = 340 wide, so it starts at -170 and the first
        // middle is at -120.
        Assert.Equal([-120, 0, 120], Xs());
        group.Children[1].IsActive = false;
        Assert.Equal([-60, 60], Xs());
        group.Children[0].Box!.Size = new(300, 50);
        // Now the row is 300 + 20 + 100 = 420 wide and starts at -210, which puts the middles at
        // -60 and 160.
        Assert.Equal([-60, 160], Xs());
        new SceneObject("new", group).Add<Box>().Size = new(100, 50);
        Assert.Equal([-120, 100, 220], Xs());
        group.Children[0].Destroy();
        Assert.Equal([-60, 60], Xs());

        // While the layout is off, neither a move nor a destroyed neighbour makes it arrange
        // anything. Switching it on does so at once. The inactive child still counts in
        // `Children`, so the moved one slips from index 2 to 1.
        layout.IsEnabled = false;
        group.Children[2].LocalPosition = new(400, 0, 0);
        group.Children[1].Destroy();
        Assert.Equal(400, group.Children[1].Position.X);
        layout.IsEnabled = true;
        Assert.Equal(0, group.Children[1].Position.X);
    }

    [Fact]
    public void A_column_that_grows_with_its_content_pushes_its_neighbours_away()
    {
        var inner = new SceneObject("inner", group);
        inner.Add<Box>().Size = new(100, 50);
        inner.Add<Layout>(l =>
        {
            l.Arrangement = Arrangement.Column;
            l.FitsContent = true;
            l.Padding = new(5, 5);
        });
        new SceneObject("a", inner).Add<Box>().Size = new(190, 40);
        Assert.Equal(new Vector2(200, 50), inner.Get<Box>()!.Size);
        // The padding makes the column 190 + 2 * 5 = 200 wide, and the whole row 560.
        Assert.Equal([-230, -110, 10, 180], Xs());

        new SceneObject("b", inner).Add<Box>().Size = new(290, 40);
        // The row grows by 100 and starts 50 further left. The column's middle stays at 180,
        // because half its width also grows by 50.
        Assert.Equal([-280, -160, -40, 180], Xs());
        Assert.Equal(90, inner.Get<Box>()!.Size.Y);
        Assert.True(inner.Children[0].Position.Y > inner.Children[1].Position.Y);
    }

    [Fact]
    public void A_grid_fills_one_row_after_another()
    {
        layout.Arrangement = Arrangement.Grid;
        layout.CellSize = new(100, 100);
        layout.Columns = 2;
        layout.Align = new(0, 1);
        // The first cell touches the left edge: -500 + 50 = -450. The next is 100 + 20 further
        // right, and the second row is 100 + 10 lower.
        Assert.Equal([-450, -330, -450], Xs());
        Assert.Equal([150, 150, 40], group.Children.Select(c => c.Position.Y));
    }

    [Fact]
    public void The_safe_area_leaves_out_the_hidden_edges_of_the_screen()
    {
        var area = new SceneObject("Safe", group.Parent).Add<Box>();
        area.Owner.Add<SafeArea>();
        Assert.Equal(new Vector2(1080, 1920), area.Size);
        // The height loses 100 + 40, and the middle moves by (40 - 100) / 2 = -30.
        test.World.View.ScreenMargins = (0, 100, 0, 40);
        test.RunFrame();
        Assert.Equal(new Vector2(1080, 1780), area.Size);
        Assert.Equal(new Vector2(0, -30), area.Owner.Position.AsVector2());
    }

    public void Dispose() => test.Dispose();
}
