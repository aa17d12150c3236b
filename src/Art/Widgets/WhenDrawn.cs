using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// Keeps an element unseen until other threads have drawn its pictures. No frame waits for them then, however many strangers a list brings
/// into sight at once.
/// </summary>
public sealed class WhenDrawn : Component
{
    Group group = null!;

    protected override void OnCreate()
    {
        group = Owner.Add<Group>(it => it.Alpha = 0);
        Look();
    }

    protected override void OnLateFrame() => Look();

    void Look()
    {
        if (!World.Screen.IsReady(Owner))
            return;
        group.Alpha = 1;
        Destroy();
    }
}
