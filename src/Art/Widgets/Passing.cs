using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// Removes its element at the next touch or after some seconds. An element with buttons stays until the player touches something outside
/// it.
/// </summary>
sealed class Passing : Component
{
    const double Shortest = 4, LettersASecond = 12;

    /// <summary>Whether the element has buttons.</summary>
    bool IsOffer => Owner.GetBelow<Button>() != null;

    /// <summary>
    /// Removes an element without buttons after some seconds. Long texts stay longer, so that slow readers can finish them, too.
    /// </summary>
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
