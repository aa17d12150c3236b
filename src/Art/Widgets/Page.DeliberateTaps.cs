using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Art;

// When a page opens, the player may still be tapping something behind it. Buttons that need a deliberate tap then stay hidden until the
// hand has come to rest, so that nobody buys or loses anything by accident. They can be used as soon as they have their full size.
partial class Page
{
    /// <summary>Seconds without a press after which buttons that need a deliberate tap appear.</summary>
    public const double Rest = 0.5;

    /// <summary>Seconds in which a button that was hidden grows to its full size.</summary>
    public const double Spring = 0.2;

    readonly List<(SceneObject Button, Vector3 Scale, Group Group)> late = [];

    /// <summary>
    /// Whether the player may still be tapping something else when this page opens, or when a page in front of it closes. This is always
    /// set for questions, and for pages that open without a tap. Other pages set it if the player expected something else from the tap, for
    /// example a level and not an offer of lives.
    /// </summary>
    public bool MeetsBusyHand { get; set; }

    void DelayDeliberateButtons()
    {
        if (!MeetsBusyHand || late.Count > 0)
            return;
        foreach (var button in Body.AllBelow<Button>().Where(button => button.NeedsDeliberateTap).Select(button => button.Owner))
        {
            late.Add((button, button.LocalScale, button.Add<Group>(group => group.Interactable = false)));
            button.LocalScale = default;
        }
    }

    IEnumerator<Wait> ReleaseDeliberateButtons()
    {
        if (late.Count == 0)
            yield break;
        for (var rest = 0.0; rest < Rest; rest = World.Input.IsHeld || World.Input.WentUp ? 0 : rest + World.Clock.RealDelta)
            yield return Wait.Frame;
        foreach (var (button, scale, _) in late)
            button.ScaleTo(scale, Spring).Ease(Ease.OutBack).RealTime();
        yield return Wait.RealSeconds(Spring);
        foreach (var (_, _, group) in late)
            group.Destroy();
        late.Clear();
    }

    /// <summary>
    /// After a page in front of this one has closed, briefly hides the buttons that need a deliberate tap, if <see cref="MeetsBusyHand"/>
    /// is set. Otherwise, the second half of a double tap might hit one. Waits a frame first, because this page often closes too, or
    /// another one covers it.
    /// </summary>
    IEnumerator<Wait> ComeBack()
    {
        yield return Wait.Frame;
        if (Ui.OpenPage != this || late.Count > 0)
            yield break;
        DelayDeliberateButtons();
        Start(ReleaseDeliberateButtons());
    }
}
