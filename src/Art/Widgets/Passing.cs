using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>A word in passing: the next touch takes it away, wherever that is, and nobody has to.</summary>
sealed class Passing : Component
{
    const double Longest = 4;

    protected override void OnCreate() => Tween.Call(Longest, Owner.Destroy, Owner).RealTime();

    protected override void OnFrame()
    {
        // What offers something to tap stays for that.
        if (World.Input.WentDown && !(Owner.GetBelow<Button>() != null && Owner.Box!.Contains(World.Input.Pointer)))
            Owner.Destroy();
    }
}
