/*
 * Checks the tree of objects: copies of templates, changes of parent, the order of siblings and
 * the effect of a switched-off parent. The tests build small trees and compare world positions
 * through Near, which allows for rounding. Expected positions follow from the scale, then the
 * rotation, then the position of the parent.
 */
using System.Numerics;

namespace CoachHop.Engine.Tests;

public sealed class TreeTests : IDisposable
{
    readonly TestWorld test = new();

    public void Dispose() => test.Dispose();

    [Fact]
    public void A_copy_of_a_template_has_its_position_when_its_creation_step_runs()
    {
        Vector3? seen = null;
        var template = new Template("seat", it =>
        {
            // The handler is attached before the belt exists, yet it finds the belt: creation
            // waits until the whole template is built and placed.
            it.Add<Actor>(a => a.Created = me => seen = me.Owner.Child("belt")!.Position);
            new SceneObject("belt", it) { LocalPosition = new(0, 0, 1) };
        });
        var row = new SceneObject("row") { LocalPosition = new(10, 0, 0), LocalScale = new(2) };

        var copy = template.Copy(row, new(3, 0, 0), new(0, 90, 0));

        // The belt is 1 ahead in z, doubled to 2 by the row and turned onto x by the 90 degrees: 3
        // + 2 = 5. The position given to Copy is thus in world space, not relative to the row.
        Near(new(5, 0, 0), seen);
        Near(new(3, 0, 0), copy.Position);
        Near(new(0, 90, 0), copy.Angles);
        Assert.Same(copy, row.Child(0));
        Assert.Null(row.Child(1));
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(30, 200, -50)]
    [InlineData(90, 0, 0)]
    [InlineData(-90, 45, 0)]
    public void An_object_that_gets_a_new_parent_keeps_its_world_or_its_local_position(float x, float y, float z)
    {
        var parent = new SceneObject("parent") { LocalPosition = new(1, 2, 3), LocalAngles = new(0, 90, 0), LocalScale = new(2) };
        var it = new SceneObject("it") { LocalPosition = new(4, 5, 6), LocalAngles = new(x, y, z) };
        // A point away from the centre also shows a change of rotation or scale, which the
        // position alone would hide.
        var tip = it.ToWorld(new(1, 2, 3));

        it.SetParent(parent);
        Near(new(4, 5, 6), it.Position);
        Near(tip, it.ToWorld(new(1, 2, 3)));

        it.SetParent(null, keepPlace: false);
        // Below the parent, (4, 5, 6) minus (1, 2, 3) is (3, 3, 3), turned back by 90 degrees to
        // (-3, 3, 3) and halved. Without keepPlace, these local numbers become the world position.
        Near(new(-1.5f, 1.5f, 1.5f), it.Position);
        Assert.Throws<InvalidOperationException>(() =>
        {
            parent.SetParent(it);
            // Would close a ring, since the parent is now below this object.
            it.SetParent(parent);
        });
    }

    [Fact]
    public void Siblings_can_be_reordered_and_can_be_destroyed_in_a_loop_over_them()
    {
        var row = new SceneObject("row");
        foreach (var name in (string[])["a", "b", "c"])
            new SceneObject(name, row);

        row.Child("c")!.SiblingIndex = 0;
        // An index beyond the end means the last place: a, b, c became c, a, b and now c, b, a.
        row.Child("a")!.SiblingIndex = 99;
        Assert.Equal(["c", "b", "a"], row.Children.Select(c => c.Name));

        // Each Destroy takes the child out of the row, and the loop must neither fail nor skip
        // one.
        foreach (var child in row.Children)
            child.Destroy();
        Assert.Empty(row.Children);
    }

    [Fact]
    public void An_object_is_switched_off_when_it_moves_below_one_that_is_off()
    {
        var story = new List<string>();
        var closed = new SceneObject("closed") { IsActive = false };
        var it = new SceneObject("it").Add<Actor>(a => a.Telling(story, "it")).Owner;
        it.SetParent(closed);
        Assert.False(it.IsActiveInTree);
        it.SetParent(null);

        Assert.Equal(["it created", "it on", "it off", "it on"], story);
    }

    static void Near(Vector3 expected, Vector3? actual) =>
        Assert.True(actual != null && Vector3.Distance(expected, actual.Value) < 0.001f, $"{expected} expected, but it is {actual}");
}
