using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Slides the texts and buttons of a scene in from the top and the bottom of the window.</summary>
sealed class DisplayEntrance : Entrance
{
    SceneObject top = null!, dock = null!;

    protected override float Duration => 0.3f;

    /// <summary>Slides the first object in from the top of the window and the second from the bottom, with everything in them.</summary>
    public static void Play(SceneObject top, SceneObject dock) =>
        new SceneObject("Entrance").Add<DisplayEntrance>(it => (it.top, it.dock) = (top, dock));

    protected override void Show()
    {
        var away = 1 - Ease.OutQuad(Math.Clamp(Time / Duration, 0, 1));
        top.Box!.Offset = new(0, 300 * away);
        dock.Box!.Offset = new(0, -420 * away);
    }
}
