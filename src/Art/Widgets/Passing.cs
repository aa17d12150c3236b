using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>A word in passing: the next touch takes it away, wherever that is, and nobody has to.</summary>
sealed class Passing : Component
{
    const double Shortest = 4, LettersASecond = 12;

    /// <summary>Whoever reads slowly gets to the end, too.</summary>
    protected override void OnStart()
    {
        var letters = Owner.AllBelow<Label>().Sum(label => label.Text.Length);
        Tween.Call(Math.Max(Shortest, letters / LettersASecond), Owner.Destroy, Owner).RealTime();
    }

    protected override void OnFrame()
    {
        // What offers something to tap stays for that.
        if (World.Input.WentDown && !(Owner.GetBelow<Button>() != null && Owner.Box!.Contains(World.Input.Pointer)))
            Owner.Destroy();
    }
}
