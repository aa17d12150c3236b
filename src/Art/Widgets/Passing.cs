using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>A word in passing: the next touch takes it away, wherever that is, and nobody has to.</summary>
sealed class Passing : Component
{
    const double Shortest = 4, LettersASecond = 12;

    /// <summary>Something to tap waits until the player has decided.</summary>
    bool IsOffer => Owner.GetBelow<Button>() != null;

    /// <summary>Whoever reads slowly gets to the end, too.</summary>
    protected override void OnStart()
    {
        if (IsOffer)
            return;
        var letters = Owner.AllBelow<Label>().Sum(label => label.Text.Length);
        Tween.Call(Math.Max(Shortest, letters / LettersASecond), Owner.Destroy, Owner).RealTime();
    }

    protected override void OnFrame()
    {
        if (World.Input.WentDown && !(IsOffer && Owner.Box!.Contains(World.Input.Pointer)))
            Owner.Destroy();
    }
}
