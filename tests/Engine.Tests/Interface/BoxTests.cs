/*
 * Checks the arithmetic of anchored boxes: where a box lands from its parent's size, its anchor,
 * offset and pivot, and which points it contains. No frame runs in these tests, so each result
 * must be right as soon as a property is set. Boxes hang below one canvas box, centred on the
 * origin.
 */
using System.Numerics;

namespace CoachHop.Engine.Tests;

public sealed class BoxTests : IDisposable
{
    readonly TestWorld test = new();
    readonly Box canvas = new SceneObject("canvas").Add<Box>();

    public BoxTests() => canvas.Size = new(View.Width, View.Height);

    public void Dispose() => test.Dispose();

    Box Child(string name, Box parent) => new SceneObject(name, parent.Owner).Add<Box>();

    [Fact]
    public void A_box_has_its_new_position_and_size_immediately_after_its_parent_changes()
    {
        var panel = Child("panel", canvas).Fill(40);
        // The panel's lower right corner is at 500, -920. The offset of -10, 20 puts the button's
        // pivot at 490, -900.
        var button = Child("button", panel).At(new(1, 0), new(-10, 20), new(200, 100));
        button.Pivot = new(1, 0);
        Assert.Equal(new(1000, 1840), panel.Size);
        Assert.Equal(new(490, -900, 0), button.Owner.Position);

        panel.Size = new(500, 600);
        Assert.Equal(new(240, -280, 0), button.Owner.Position);
        // The panel keeps its difference to the canvas width: 2080 - (1080 - 500) = 1500.
        canvas.Size = new(2080, 1920);
        Assert.Equal(new(1500, 600), panel.Size);
        Assert.Equal(new(740, -280, 0), button.Owner.Position);
    }

    [Fact]
    public void Setting_the_world_position_of_a_box_changes_its_anchored_position()
    {
        var icon = Child("icon", canvas).At(new(0, 1), new(50, -50), new(10));
        // The anchor is the canvas corner at -540, 960, so the origin is 540, -960 away from it.
        icon.Owner.Position = Vector3.Zero;
        Assert.Equal(new(540, -960), icon.Offset);

        var bar = Child("bar", canvas).At(new(0.5f, 0), new(0, 100), new(400, 100));
        // A new parent keeps the world position. The bar is at Y -960 + 100 = -860, hence the
        // local 860.
        icon.Owner.SetParent(bar.Owner);
        Assert.Equal(Vector3.Zero, icon.Owner.Position);
        Assert.Equal(new(0, 860, 0), icon.Owner.LocalPosition);
    }

    [Fact]
    public void A_turned_and_scaled_box_knows_which_points_are_inside_it()
    {
        var sign = Child("sign", canvas).At(new(0.5f, 0.5f), new(100, 0), new(200, 20));
        Assert.True(sign.Contains(new(190, 5)));
        // The turned sign covers X 90 to 110 and Y -100 to 100. Doubled, it covers 80 to 120 and
        // -200 to 200.
        sign.Owner.LocalAngles = new(0, 0, 90);
        Assert.False(sign.Contains(new(190, 5)));
        Assert.True(sign.Contains(new(105, 90)));
        sign.Owner.LocalScale = new(2);
        Assert.True(sign.Contains(new(115, 190)));
    }
}
