/*
 * Checks in which order the event bus calls its handlers, and when it stops calling them. The
 * handlers First, Second and Plain write to the list `heard`, which a test compares after firing
 * events.
 */
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tests.Foundation;

public sealed class EventBusTests : IDisposable
{
    readonly TestWorld test = new();
    readonly List<string> heard = [];

    public void Dispose() => test.Dispose();

    static EventBus Bus => EventBus.Instance;

    void First(GameTogglePause pause) => heard.Add($"first {pause.IsPause}");
    void Second(GameTogglePause pause) => heard.Add("second");
    void Plain() => heard.Add("plain");

    [Fact]
    public void Handlers_that_take_the_event_run_first_and_a_failing_one_does_not_stop_the_rest()
    {
        // Plain is subscribed first but heard last, because handlers without a parameter run after
        // those that take the event. Within the latter, the order of subscription counts.
        Bus.Subscribe<GameTogglePause>(Plain);
        Bus.Subscribe<GameTogglePause>(First);
        Bus.Subscribe<GameTogglePause>(_ => throw new InvalidOperationException("no mood"));
        Bus.Subscribe<GameTogglePause>(Second);
        test.ExpectError("no mood");

        Bus.Fire(new GameTogglePause(true));
        // Nobody listens to this event, so it must add nothing to the list.
        Bus.Fire(new AllCustomersWillSit());

        Assert.Equal(["first True", "second", "plain"], heard);
    }

    [Fact]
    public void Unsubscribing_a_method_removes_one_of_its_registrations_at_a_time()
    {
        Bus.Subscribe<GameTogglePause>(First);
        Bus.Subscribe<GameTogglePause>(First);
        // This creates a new delegate, so the bus has to find the registration by equal target and
        // method. One of the two registrations stays.
        Bus.Unsubscribe<GameTogglePause>(First);
        Bus.Fire(new GameTogglePause(false));
        Assert.Equal(["first False"], heard);

        Bus.Unsubscribe<GameTogglePause>(First);
        // No registration is left, so a third removal logs an error, which must be announced
        // beforehand.
        test.ExpectError("no event of type GameTogglePause");
        Bus.Unsubscribe<GameTogglePause>(First);
    }

    [Fact]
    public void A_handler_can_unsubscribe_itself_while_it_runs()
    {
        Bus.Subscribe<GameTogglePause>(Once);
        Bus.Fire(new GameTogglePause(true));
        Bus.Fire(new GameTogglePause(true));
        Assert.Equal(["once"], heard);

        void Once(GameTogglePause _)
        {
            heard.Add("once");
            // Changes the registrations while the bus is going through them. The second Fire then
            // finds no handler.
            Bus.Unsubscribe<GameTogglePause>(Once);
        }
    }

    [Fact]
    public void A_component_listens_until_it_is_destroyed()
    {
        var listener = new SceneObject("Listener").Add<Camera>();
        listener.Listen<GameTogglePause>(First);
        listener.Listen<GameTogglePause>(Plain);
        Bus.Fire(new GameTogglePause(true));

        // No frame runs before the next Fire, so destruction must end both subscriptions at once.
        listener.Owner.Destroy();
        Bus.Fire(new GameTogglePause(false));

        Assert.Equal(["first True", "plain"], heard);
    }
}
