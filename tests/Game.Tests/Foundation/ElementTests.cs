/*
 * Checks boxes, scroll lists and pointer lookups with plain numbers on one canvas. The Add helper
 * builds the elements, and the expected values follow from their sizes and positions. A frame is
 * run where a result depends on the world having updated, as with scrolling or deleted children.
 */
using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Tests.Foundation;

public sealed class ElementTests : IDisposable
{
    readonly TestWorld test = new();
    readonly SceneObject canvas = new("Canvas");

    public ElementTests() => canvas.Add<Canvas>();

    public void Dispose() => test.Dispose();

    /// <summary>
    /// Places the box relative to its parent's centre, so (0, 0) is the middle and a positive Y
    /// lies above it.
    /// </summary>
    Box Add(SceneObject parent, Vector2 size, Vector2 at = default) =>
        new SceneObject("Element", parent).Add<Box>(box => box.At(new(0.5f), at, size));

    [Fact]
    public void Each_edge_of_a_box_can_be_moved_separately()
    {
        var frame = Add(canvas, new(400, 200));
        var box = Add(frame.Owner, default).Fill();
        // The frame reaches from -200 to 200 and from -100 to 100. Offsets of 50 left, 30 top and
        // 10 elsewhere leave 400-50-10=340 by 200-30-10=160, with the lower left corner at (-150,
        // -90). The pivot at another corner must not change this.
        box.Pivot = new(0, 1);
        box.SetRectOffsets(10);
        box.SetLeft(50);
        box.SetTop(30);

        Assert.Equal(new(340, 160), box.Size);
        var corner = box.Owner.ToWorld(new(box.Corner, 0));
        Assert.Equal(new(-150, -90, 0), corner);
        box.SetRight(0);
        box.SetBottom(0);
        Assert.Equal(new(350, 170), box.Size);
    }

    /// <summary>
    /// The list has ten entries with a height of 100, and its visible part has a height of 300. At first, the list shows its beginning.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(5, 400)]
    [InlineData(9, 700)]
    public void A_list_scrolls_an_entry_as_close_to_its_middle_as_possible(int index, float scrolled)
    {
        var view = Add(canvas, new(200, 300)).Owner;
        var content = Add(view, new(200, 1000));
        var entries = Enumerable.Range(0, 10).Select(i => Add(content.Owner, new(200, 100), new(0, 450 - i * 100))).ToList();
        var scroll = view.Add<ScrollView>(it => it.Content = content);
        test.RunFrame();

        // Entry 5 has its centre 550 below the top, and 550-150=400 brings it to the middle. Entry
        // 0 would need -100 and stays at 0; entry 9 would need 800 and stops at 1000-300=700.
        scroll.FocusOnItemRoutine(entries[index], 0.5);
        test.Run(0.6);
        Assert.Equal(scrolled, scroll.ScrollOffset.Y, 0.1f);
        Assert.True(scroll.IsItemVisible(entries[index]));
        Assert.False(scroll.IsItemVisible(entries[(index + 5) % 10]));
    }

    [Fact]
    public void The_position_in_the_world_below_the_pointer_or_an_element_can_be_found()
    {
        new SceneObject("Camera").Add<Camera>();
        var button = Add(canvas, new(100, 100), new(96, 192)).Owner;
        button.Add<Button>();
        test.RunFrame();
        Assert.Equal(new(1, 0, 2), VeskoUtils.GetWorldPositionOfCanvasElement(button.Box!));
        Assert.Equal((default, false), (VeskoUtils.GetMouseWorldPosition(), VeskoUtils.IsOverUI()));

        button.Position = default;
        // The pointer is at the centre, where it now meets both the button and the crate. It hits
        // the crate at a height of 0.5, but a search in layer 3 passes it and ends at height 0.
        new SceneObject("Crate").Add<Collider>();
        Assert.True(VeskoUtils.IsOverUI());
        Assert.Equal(0.5f, VeskoUtils.GetMouseWorldPosition().Y, 0.001f);
        Assert.Equal(0, VeskoUtils.GetMouseWorldPosition(layer: 3).Y);

        VeskoUtils.DeleteChildren(canvas);
        test.RunFrame();
        Assert.False(VeskoUtils.IsOverUI());
    }
}
