using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Art;

// When a page opens, the player may still be tapping something behind it. Buttons that need a deliberate tap then stay hidden until the
// hand has come to rest, so that nobody buys or loses anything by accident. They can be used as soon as they have their full size.
partial class Page
{
    /// <summary>Seconds without a press after which buttons that need a deliberate tap appear.</summary>
    public const double RestSeconds = 0.5;

    /// <summary>Seconds in which a button that was hidden grows to its full size.</summary>
    public const double GrowSeconds = 0.2;

    readonly List<(SceneObject Button, Vector3 Scale, Group Group)> hiddenButtons = [];

    /// <summary>
    /// Whether the player may still be tapping something else when this page opens, or when a page in front of it closes. This is always
    /// set for questions, and for pages that open without a tap. Other pages set it if the player expected something else from the tap, for
    /// example a level and not an offer of lives.
    /// </summary>
    public bool ExpectsStrayTaps { get; set; }

    void DelayDeliberateButtons()
    {
        if (!ExpectsStrayTaps || hiddenButtons.Count > 0)
            return;
        foreach (var button in Body.GetAllBelow<Button>().Where(button => button.NeedsDeliberateTap).Select(button => button.Owner))
        {
            var group = button.Add<Group>(it => it.IsInteractable = false);
            hiddenButtons.Add((button, button.LocalScale, group));
            button.LocalScale = default;
        }
    }

    IEnumerator<Wait> ReleaseDeliberateButtons()
    {
        if (hiddenButtons.Count == 0)
            yield break;
        var restedSeconds = 0.0;
        while (restedSeconds < RestSeconds)
        {
            yield return Wait.Frame;
            var isPressing = World.Input.IsPointerHeld || World.Input.PointerWentUp;
            restedSeconds = isPressing ? 0 : restedSeconds + World.Clock.RealDelta;
        }
        foreach (var (button, scale, _) in hiddenButtons)
            button.ScaleTo(scale, GrowSeconds).Ease(Ease.OutBack).RealTime();
        yield return Wait.RealSeconds(GrowSeconds);
        foreach (var (_, _, group) in hiddenButtons)
            group.Destroy();
        hiddenButtons.Clear();
    }

    /// <summary>
    /// After a page in front of this one has closed, briefly hides the buttons that need a deliberate tap, if
    /// <see cref="ExpectsStrayTaps"/> is set. Otherwise, the second half of a double tap might hit one. Waits a frame first, because this
    /// page often closes too, or another one covers it.
    /// </summary>
    IEnumerator<Wait> ComeBack()
    {
        yield return Wait.Frame;
        if (Ui.TopPage != this || hiddenButtons.Count > 0)
            yield break;
        DelayDeliberateButtons();
        StartRoutine(ReleaseDeliberateButtons());
    }
}
