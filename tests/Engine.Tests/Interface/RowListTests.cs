/*
 * Checks a scrolling list that shows 1200 entries with few row objects, by giving rows that leave
 * the view to other entries. The constructor builds a view 1000 high and fills in the row
 * template, the `Bind` callback and the measures before it sets the count and runs a frame. `Bind`
 * names each row after its index, so the tests can tell from names and positions which entries are
 * on show. Jumps, drags and settings then move or change the list.
 */
namespace CoachHop.Engine.Tests;

public sealed class RowListTests : IDisposable
{
    readonly TestWorld test = new();
    readonly ScrollView view;
    readonly RowList list;
    /// <summary>
    /// Counts how often the template has run, and so how many row objects exist, in use or not.
    /// </summary>
    int made;

    public RowListTests()
    {
        var it = new SceneObject("List", new SceneObject("Canvas").Add<Canvas>().Owner);
        it.Add<Box>().At(new(0.5f), default, new(400, 1000));
        view = it.Add<ScrollView>(v => v.Content = new SceneObject("Content", it).Add<Box>());
        list = it.Add<RowList>(l =>
        {
            l.Row = new("Row", row =>
            {
                made++;
                row.Add<Box>();
            });
            l.Bind = (row, index) => row.Name = $"Player {index}";
            // With the spacing, a row takes up 100, so ten rows fill the view and an eleventh can
            // be partly visible.
            l.RowHeight = 90;
            l.Spacing = 10;
            l.PaddingTop = 20;
            l.PaddingBottom = 30;
        });
        list.Count = 1200;
        test.RunFrame();
    }

    /// <summary>The names of the rows that can be seen, from top to bottom, according to their real positions.</summary>
    string[] Seen() => [.. view.Content.Owner.Children.Where(r => r.IsActive && Math.Abs(r.Position.Y - 45) < 500 + 45)
        .OrderByDescending(r => r.Position.Y).Select(r => r.Name)];

    [Fact]
    public void A_long_list_makes_hardly_more_rows_than_can_be_seen()
    {
        Assert.Equal("Player 0", Seen()[0]);
        Assert.InRange(Seen().Length, 10, 11);

        // The five drags alone move the list by 5 * 800 / 100 = 40 rows, so a position above 40
        // shows that it also rolled on.
        for (var i = 0; i < 5; i++)
            test.Drag(new(0, -400), new(0, 400), 0.1);
        test.Run(3);
        // The whole part of the position is the index of the first row in view.
        var first = (int)list.Position;
        Assert.True(first > 40);
        Assert.Equal(Enumerable.Range(first, 10).Select(i => $"Player {i}"), Seen().Take(10));
        Assert.InRange(made, 10, 13);
    }

    [Theory]
    [InlineData(600, 0, 600)]
    [InlineData(600, 0.5f, 595)]
    [InlineData(5000, 1, 1190)]
    [InlineData(-4, 0, 0)]
    public void A_list_jumps_and_scrolls_to_a_row(int row, float align, int first)
    {
        // The alignment says where in the view the row ends up: 0 at the top, 0.5 in the middle, 1
        // at the bottom. Row 600 in the middle has about five rows above it, so 595 comes first.
        // Indices beyond the ends are clamped.
        list.JumpTo(row, align);
        Assert.Contains($"Player {first}", Seen()[..2]);

        list.JumpTo(300);
        list.ScrollTo(row, 0.5, align);
        // Longer than the scroll of 0.5 seconds, so the list has arrived.
        test.Run(0.6);
        Assert.Contains($"Player {first}", Seen()[..2]);
    }

    [Fact]
    public void Rows_of_different_heights_are_all_the_same_distance_apart()
    {
        // Heights run through 60, 100, 140, 180 and 220, 140 on average. With the spacing, that
        // makes 150 per row in the total below, less the spacing after the last row.
        list.HeightOf = index => 60 + index % 5 * 40;
        list.Refresh();
        foreach (var row in (int[])[0, 613, 1199])
        {
            list.JumpTo(row);
            test.RunFrame();
            var seen = view.Content.Owner.Children.Where(it => it.IsActive).OrderByDescending(it => it.Position.Y).ToList();
            Assert.Contains($"Player {row}", seen.Select(it => it.Name));
            Assert.InRange(seen.Count, 6, 9);
            // The upper edge minus the height is the lower edge, and the gap to the next row must
            // be the spacing. One decimal is compared, which leaves room for float rounding at
            // large offsets.
            foreach (var (above, below) in seen.Zip(seen.Skip(1)))
                Assert.Equal(10, above.Position.Y - above.Box!.Size.Y - below.Position.Y, 1);
        }
        Assert.Equal(20 + 1200 * 150 - 10 + 30, view.Content.Size.Y);
    }

    [Fact]
    public void A_finger_stops_a_list_that_scrolls_by_itself()
    {
        list.ScrollTo(600, 1);
        test.Run(0.5);
        // The press comes halfway through the scroll and is held for a second, so a scroll that
        // went on would show.
        test.Press(new(0, 0));
        var at = list.Position;
        test.Run(1);
        test.Release();
        Assert.Equal(at, list.Position, 2);
    }

    [Fact]
    public void A_shortened_list_shows_the_right_rows_immediately()
    {
        // The view is at the far end when the list shrinks. No frame runs before the checks, so
        // old rows must be gone and new ones in place after `Refresh`.
        list.JumpTo(1199, 1);
        list.Count = 3;
        view.Position = new(0, 1);
        list.Refresh();
        Assert.Equal(["Player 0", "Player 1", "Player 2"], Seen());
        Assert.Null(list[1199]);
        Assert.Equal("Player 2", list[2]?.Name);
    }

    public void Dispose() => test.Dispose();

    [Fact]
    public void A_list_that_keeps_all_its_rows_fills_each_only_once()
    {
        // Records each call of `Bind`. Sorted, it must equal 0 to 39, which rules out both missing
        // rows and rows filled twice.
        List<int> filled = [];
        list.Count = 40;
        list.Bind = (row, index) => filled.Add(index);
        list.KeepsAllRows = true;
        list.Refresh();
        test.Run(1);
        foreach (var index in (int[])[39, 0, 20])
        {
            list.JumpTo(index);
            test.RunFrame();
            Assert.True(list[index]!.IsActiveInTree);
        }
        Assert.Equal(Enumerable.Range(0, 40), filled.Order());
        // The content may have changed, so a refresh fills all rows again.
        filled.Clear();
        list.Refresh();
        test.Run(1);
        Assert.Equal(Enumerable.Range(0, 40), filled.Order());
    }
}
