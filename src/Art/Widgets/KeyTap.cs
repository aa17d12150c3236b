using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Presses its button when the player hits one of its keys, unless a page is open or a text is being typed.</summary>
public sealed class KeyTap : Component
{
    bool wasFree;

    public Key[] Keys { get; set; } = [];

    // The key that closes a page must not press a button behind it as well. So the keys work only if no page was open in the last frame.
    protected override void OnFrame()
    {
        if (wasFree && World.Touch.Focused == null)
            foreach (var key in Keys)
                if (World.Input.KeyWentDown(key))
                    Get<Button>()!.TapFromKey();
        wasFree = !Ui.IsAnyPageOpen;
    }
}
