/*
 * Checks which collider a ray finds in a world made anew for each test. Block puts a named object
 * with a collider into that world, and Below casts a ray straight down and returns the name of
 * what it hits. Objects are then moved, turned, scaled or switched off with no frame run in
 * between, so the colliders must follow at once.
 */
using System.Numerics;

namespace CoachHop.Engine.Tests;

public sealed class RayTests : IDisposable
{
    readonly TestWorld test = new();

    public void Dispose() => test.Dispose();

    static SceneObject Block(string name, Vector3 at, int layer = 0, SceneObject? parent = null)
    {
        var block = new SceneObject(name, parent) { LocalPosition = at, CollisionLayer = layer };
        block.Add<Collider>();
        return block;
    }

    /// <summary>
    /// The ray starts at height 10, so blocks must lie below that to be found. The result is null
    /// when nothing is hit within the length or on the given layer.
    /// </summary>
    string? Below(float x, float z, int? layer = null, float length = 1500) =>
        test.World.CastRay(Ray.Down(new(x, 10, z)), layer, length)?.Owner.Name;

    [Fact]
    public void A_ray_hits_the_nearest_object_and_can_be_limited_to_a_layer()
    {
        Block("cell", Vector3.Zero, layer: 6);
        Block("seat", new(0, 2, 0), layer: 7);

        Assert.Equal("seat", Below(0, 0));
        Assert.Equal("cell", Below(0, 0, layer: 6));
        Assert.Null(Below(0, 0, layer: 5));
        // A new collider reaches 0.5 from its centre, so 0.6 is just beside both blocks.
        Assert.Null(Below(0.6f, 0));
        // Seven units down from height 10 end at 3, above the top of the seat at 2.5.
        Assert.Null(Below(0, 0, length: 7));
        Assert.Equal(new(0, 2.5f, 0), test.World.CastRay(Ray.Down(new(0, 10, 0)))!.Value.Point);
    }

    [Fact]
    public void A_collider_follows_its_object_immediately()
    {
        var row = new SceneObject("row");
        var seat = Block("seat", Vector3.Zero, parent: row);
        var collider = seat.Get<Collider>()!;
        Assert.Equal("seat", Below(0, 0));

        row.LocalPosition = new(5, 0, 0);
        Assert.Null(Below(0, 0));
        Assert.Equal("seat", Below(5, 0));

        collider.Size = new(3, 1, 1);
        // The seat is at 5 and now 3 wide, so it ends at 6.5. The quarter turn below swaps its
        // long side from x to z, and the scale of the row then doubles that reach from 1.5 to 3.
        Assert.Equal("seat", Below(6.4f, 0));
        seat.LocalAngles = new(0, 90, 0);
        Assert.Null(Below(6.4f, 0));
        Assert.Equal("seat", Below(5, 1.4f));
        row.LocalScale = new(2);
        Assert.Equal("seat", Below(5, 2.9f));

        row.IsActive = false;
        Assert.Null(Below(5, 0));
        row.IsActive = true;
        collider.IsEnabled = false;
        Assert.Null(Below(5, 0));
        collider.IsEnabled = true;
        Assert.Equal("seat", Below(5, 0));
        row.Destroy();
        Assert.Null(Below(5, 0));
    }

    [Fact]
    public void Adjacent_tiles_leave_no_gap_for_a_ray()
    {
        for (var x = 0; x < 5; x++)
            Block($"{x}", new(x * 1.1f, 0, 0)).Get<Collider>()!.Size = new(1.1f, 0.1f, 1.1f);
        // The tiles cover -0.55 to 4.95. The small step makes rays fall on and near the shared
        // edges, such as 0.55, where rounding could open a gap.
        for (var x = -0.5f; x < 4.9f; x += 0.01f)
            Assert.NotNull(Below(x, 0));
    }

    [Fact]
    public void A_ray_from_a_point_of_the_canvas_hits_the_object_that_the_player_sees_there()
    {
        var camera = new SceneObject("camera").Add<Camera>();
        Block("cell", new(1, 0, 2));
        Block("seat", new(1, 3, 2));

        // The point goes from the world to the canvas and back out as a ray, so both conversions
        // must agree. The cell lies straight below the seat, yet its own canvas point must lead
        // past the seat.
        Assert.Equal("seat", test.World.CastRay(camera.RayAt(camera.ToCanvas(new(1, 3, 2))))?.Owner.Name);
        Assert.Equal("cell", test.World.CastRay(camera.RayAt(camera.ToCanvas(new(1, 0, 2))))?.Owner.Name);
    }
}
