using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// Removes its element at the next touch or after some seconds. An element with buttons stays until the player touches something outside
/// it.
/// </summary>
sealed class AutoDismiss : Component
{
    const double MinSeconds = 4, LettersASecond = 12;

    bool HasButtons => Owner.GetBelow<Button>() != null;

    /// <summary>
    /// Removes an element without buttons after some seconds. Long texts stay longer, so that slow readers can finish them, too.
    /// </summary>
    protected override void OnStart()
    {
        if (HasButtons)
            return;
        var letters = Owner.GetAllBelow<Label>().Sum(label => label.Text.Length);
        Tween.Call(Math.Max(MinSeconds, letters / LettersASecond), Owner.Destroy, Owner).RealTime();
    }

    protected override void OnFrame()
    {
        if (!World.Input.PointerWentDown)
            return;
        var staysOpen = HasButtons && Owner.Box!.Contains(World.Input.Pointer);
        if (!staysOpen)
            Owner.Destroy();
    }
}
