using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Lets what is written over a scene slide in from above and from below.</summary>
sealed class DisplayEntrance : Entrance
{
    SceneObject top = null!, dock = null!;

    protected override float Length => 0.3f;

    /// <summary>Both fill the window, so that all that hangs on them moves along.</summary>
    public static void Play(SceneObject top, SceneObject dock) =>
        new SceneObject("Entrance").Add<DisplayEntrance>(it => (it.top, it.dock) = (top, dock));

    protected override void Show()
    {
        var away = 1 - Ease.OutQuad(Math.Clamp(Time / Length, 0, 1));
        top.Box!.Anchored = new(0, 300 * away);
        dock.Box!.Anchored = new(0, -420 * away);
    }
}
