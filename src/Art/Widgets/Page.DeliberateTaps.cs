using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// A hand may still be busy with what was there before a page. What the player could regret springs up only once the hand has come to rest,
/// and takes it as soon as it stands.
/// </summary>
partial class Page
{
    /// <summary>Seconds without a press, and those in which the buttons spring up.</summary>
    public const double Rest = 0.5, Spring = 0.2;

    readonly List<(SceneObject Button, Vector3 Scale, Group Group)> late = [];

    /// <summary>
    /// Whether the hand may still be busy with something else when the page opens, and again whenever one above it has gone. That is always
    /// so with questions and with pages that open by themselves; others say so if the player hasn't come for what can be had there.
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

    /// <summary>The page above it has closed, perhaps by the first half of a double tap. Often this one closes too, or another covers it.</summary>
    IEnumerator<Wait> ComeBack()
    {
        yield return Wait.Frame;
        if (Ui.OpenPage != this || late.Count > 0)
            yield break;
        DelayDeliberateButtons();
        Start(ReleaseDeliberateButtons());
    }
}
