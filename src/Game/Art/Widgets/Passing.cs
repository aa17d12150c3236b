using CoachHop.Engine;

namespace CoachHop.Game.Art;

/// <summary>A word in passing: the next touch takes it away, wherever that is.</summary>
sealed class Passing : Component
{
    protected override void OnFrame()
    {
        if (World.Input.WentDown)
            Owner.Destroy();
    }
}
