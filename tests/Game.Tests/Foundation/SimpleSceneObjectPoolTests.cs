/*
 * Checks how SimpleSceneObjectPool hands out, takes back and resets scene objects, and how it
 * notifies their components. The pool builds an object from a Template when it has no returned
 * one, which the tests observe through a counter or through the calls a Listener records. xUnit
 * creates a new instance of the class for each test, so the counter starts at 0.
 */
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Tests.Foundation;

public sealed class SimpleSceneObjectPoolTests : IDisposable
{
    readonly TestWorld test = new();
    readonly SimpleSceneObjectPool pool = new SceneObject("Pool").Add<SimpleSceneObjectPool>();
    int made;

    public void Dispose() => test.Dispose();

    [Fact]
    public void Objects_returned_to_a_pool_are_reset_and_used_again_in_the_order_of_their_return()
    {
        var template = new Template("Seat", seat => seat.LocalPosition = new(++made, 0, 0));
        var taken = Enumerable.Range(0, 6).Select(_ => pool.GetObject(template)).ToList();
        Assert.Equal((6, 6), (made, taken.Distinct().Count()));

        taken[3].IsActive = taken[1].IsActive = true;
        taken[3].LocalPosition = new(0, 9, 0);
        pool.ReturnObject(taken[3]);
        // The repeated return must have no effect. If the seat were queued twice, the second
        // GetObject below would give taken[3] again and not taken[1].
        pool.ReturnObject(taken[3]);
        // Of the objects still out, taken[1] alone was made active, and it alone comes back. Two
        // takes therefore empty the pool, and the third has to build object number 7.
        pool.ReturnAllClones(template);
        Assert.False(taken[1].IsActive);
        Assert.Same(taken[3], pool.GetObject(template));
        Assert.Equal(0, taken[3].LocalPosition.Y);
        Assert.Same(taken[1], pool.GetObject(template));
        pool.GetObject(template);
        Assert.Equal(7, made);
    }

    sealed class Listener : Component, IObjectPoolItem
    {
        public string Heard = "";

        public void OnCreated() => Heard += "created ";
        public void OnSpawned() => Heard += "taken ";
        public void OnDespawned() => Heard += "returned ";
    }

    [Fact]
    public void An_object_of_a_pool_is_notified_when_it_is_created_taken_and_returned()
    {
        var template = new Template("Seat", seat => seat.Add<Listener>());
        pool.CreateNewPool(template, size: 1);
        var seat = pool.GetObject(template);
        pool.ReturnObject(seat);
        Assert.Same(seat, pool.GetObject(template));
        // OnCreated is heard once, however often the seat is reused. The seat is still out in the
        // next line, so the pool of size 1 has to create another.
        Assert.Equal("created taken returned taken ", seat.Get<Listener>()!.Heard);
        Assert.Equal("created taken ", pool.GetObject(template).Get<Listener>()!.Heard);
    }

    [Fact]
    public void A_pool_can_also_be_found_by_the_type_of_its_objects()
    {
        pool.CreateNewPool(new("Seat", _ => { }), ObjectPoolType.PlaneSeat, size: 1);
        Assert.Equal("Seat", pool.GetObject(ObjectPoolType.PlaneSeat)?.Name);
        Assert.Null(pool.GetObject(ObjectPoolType.TrainSeat));
        Assert.Null(pool.GetObject(ObjectPoolType.NONE));
    }
}
