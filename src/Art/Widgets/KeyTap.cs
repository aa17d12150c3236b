using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Keys that do what a tap on the same button does, while no page is open.</summary>
public sealed class KeyTap : Component
{
    bool wasFree;

    public Key[] Keys { get; set; } = [];

    // The key that closes a page must not do something behind it as well.
    protected override void OnFrame()
    {
        if (wasFree && World.Touch.Focused == null)
            foreach (var key in Keys)
                if (World.Input.KeyWentDown(key))
                    Get<Button>()!.TapFromKey();
        wasFree = !Ui.IsAnyPageOpen;
    }
}
