/*
 * Checks that ServiceLocator finds a service of a scene while that scene is open and forgets it
 * afterwards. The test registers two scenes, then opens the level, the menu and the level again,
 * so the steps build on one another.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tests.Foundation;

public sealed class ServiceLocatorTests : IDisposable
{
    readonly TestWorld test = new();

    public void Dispose() => test.Dispose();

    [Fact]
    public void A_service_of_the_level_scene_disappears_with_it_and_the_next_level_has_a_new_one()
    {
        test.World.Scenes.Register("Menu", () => { });
        test.World.Scenes.Register("Level", () => RocketMeter.Build(Ui.Canvas("Display")));
        Assert.Null(ServiceLocator.Get<RocketBoosterManager>());

        test.Open("Level");
        var first = ServiceLocator.Get<RocketBoosterManager>();
        Assert.NotNull(first);

        test.Open("Menu");
        Assert.Null(ServiceLocator.Get<RocketBoosterManager>());

        test.Open("Level");
        Assert.NotNull(ServiceLocator.Get<RocketBoosterManager>());
        Assert.NotSame(first, ServiceLocator.Get<RocketBoosterManager>());
        Assert.DoesNotContain(test.LogLines, line => line.StartsWith("Service already exists"));

        // The level is still open, so this second meter meets the manager already registered. One
        // log line reports it, and the check above shows that reopening the scene caused none.
        RocketMeter.Build(Ui.Canvas("Another display"));
        Assert.Single(test.LogLines, line => line.StartsWith("Service already exists"));
    }
}
