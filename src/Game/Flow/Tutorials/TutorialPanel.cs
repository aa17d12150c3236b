using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>
/// Plays lessons: it darkens the screen, lifts the elements of a lesson above the dark background, and points at them. These are the real
/// elements. They work as always, and go back exactly to where they were. Each scene gets its own panel with its first lesson.
/// </summary>
public sealed class TutorialPanel : Component
{
    const float DarkAlpha = 0.72f, Nod = 50, BubbleEdge = 45, Margin = 20;

    readonly List<LiftedElement> lifted = [];
    Group group = null!, hints = null!;
    SceneObject layer = null!, arrow = null!, hand = null!, bubble = null!;
    Label text = null!;
    TutorialStepData? step;

    /// <summary>Offset of the speech bubble from its target, corrected so that the bubble stays inside the window.</summary>
    Vector2 bubbleOffset;

    /// <summary>Size of the window when the elements were lifted.</summary>
    Vector2 window;

    bool isPlaying, isTapped;
    double stepStartTime;

    public static TutorialPanel instance =>
        World.Current.Instance<TutorialPanel>() ?? Ui.Canvas("Tutorial", Layer.Lessons).Add<TutorialPanel>();

    /// <summary>Whether a lesson is going on.</summary>
    public static bool IsPlaying => World.Current.Instance<TutorialPanel>() is { isPlaying: true };

    /// <summary>Whether a lesson has taken any element out of its usual place.</summary>
    public static bool HasLifted => World.Current.Instance<TutorialPanel>() is { lifted.Count: > 0 };

    /// <summary>Plays a lesson from its first step to its end. Another lesson must not be going on.</summary>
    public void ShowUITutorial(Tutorial tutorial) => StartRoutine(Play(tutorial));

    /// <summary>Ends the lesson immediately, without calling <see cref="Tutorial.OnTutorialComplete"/>.</summary>
    public void HideAll()
    {
        StopRoutines();
        End();
        isPlaying = false;
    }

    protected override void OnCreate()
    {
        ServiceLocator.Add(this);
        group = Owner.Add<Group>(g => (g.Alpha, g.BlocksTouches) = (0, false));
        var dark = Ui.Element(Owner, "Dark", 0, 0);
        dark.Box!.Fill(-3000);
        dark.Add<Image>(i => (i.Tint, i.Alpha) = (new SKColor(0xFF131A42), DarkAlpha));
        dark.Add<TouchBlocker>(c => c.Tapped = TryEndStep);
        layer = Ui.Element(Owner, "Lifted", View.Width, View.Height);
        // Arrow, hand and text are in front of the lifted elements, but let touches through to them.
        var front = Ui.Element(Owner, "Signs", View.Width, View.Height);
        hints = front.Add<Group>(g => g.BlocksTouches = false);
        arrow = Ui.Element(front, "Arrow", 0, 0);
        AddPointer(arrow, Hints.Arrow);
        hand = Ui.Element(front, "Hand", 0, 0);
        AddPointer(hand, Hints.Hand).ScaleTo(0.88f, 0.45).Ease(Ease.InOutSine).Loop(-1, andBack: true).RealTime();
        bubble = Ui.Element(front, "Bubble", 600, 200);
        text = Ui.Label(bubble, "", 46).In(500, 100, wrap: true).At(0, 0);
        End();
    }

    /// <summary>
    /// Puts the lifted elements back when the size of the window has changed, so that they get their new positions. Later in the same
    /// frame, they are lifted again.
    /// </summary>
    protected override void OnFrame()
    {
        if (step != null && window != World.View.Size)
            PutBack();
    }

    /// <summary>Keeps arrow, hand and text at their targets, even while the window changes its size.</summary>
    protected override void OnLateFrame()
    {
        if (step == null)
            return;
        if (window != World.View.Size)
            Lift(step);
        PlacePointers(step);
        // Keys are checked last in the frame. Otherwise the same key would also reach what the lesson covers.
        var isKeyDown = World.Input.KeyWentDown(Key.Escape) || World.Input.KeyWentDown(Key.Enter) || World.Input.KeyWentDown(Key.Space);
        if (isKeyDown && World.Touch.Focused == null)
            TryEndStep();
    }

    /// <summary>Ends a step without a condition, unless it began so recently that the player can't have seen it.</summary>
    void TryEndStep() => isTapped = World.Clock.RealTime - stepStartTime > Page.TouchDelay;

    /// <summary>Adds the picture of the arrow or the hand, with the picture's origin at the parent's position.</summary>
    static SceneObject AddPointer(SceneObject parent, Picture picture)
    {
        var it = Ui.UnscaledPicture(parent, picture);
        it.Name = "Sign";
        return it;
    }

    IEnumerator<Wait> Play(Tutorial tutorial)
    {
        isPlaying = true;
        var steps = tutorial.TutorialStepDatas;
        var next = 0;
        while (next < steps.Count)
        {
            var now = steps[next];
            next++;
            if (now.Delay > 0)
                yield return Wait.Seconds(now.Delay);
            Begin(now);
            var branch = now.ConditionalTutorial;
            yield return Wait.Until(() => (now.NextStepCondition?.Invoke() ?? isTapped) || branch?.Condition() == true);
            var isBranching = branch?.Condition() == true;
            End();
            now.OnStepComplete?.Invoke();
            if (isBranching)
            {
                steps = branch!.Tutorial.TutorialStepDatas;
                next = 0;
            }
        }
        isPlaying = false;
        tutorial.OnTutorialComplete?.Invoke();
    }

    void Begin(TutorialStepData now)
    {
        isTapped = false;
        stepStartTime = World.Clock.RealTime;
        arrow.IsActive = now.ArrowTarget != null;
        hand.IsActive = now.HandTarget != null;
        bubble.IsActive = now.PanelTarget != null;
        Lift(now);
        step = now;
        PlacePointers(now);

        // A step that shows nothing only waits, and leaves the screen as it is.
        if (lifted.Count == 0 && !arrow.IsActive && !hand.IsActive && !bubble.IsActive)
            return;
        group.BlocksTouches = true;
        World.Tweens.Kill(group);
        group.FadeTo(1, 0.2).RealTime();
        // If a page is still closing, arrow, hand and text wait for a moment. Otherwise the player would see both together.
        var wait = World.Any<Page>(page => !page.IsOpen) ? 0.2 : 0;
        World.Tweens.Kill(hints);
        hints.Alpha = 0;
        hints.FadeTo(1, 0.1).Delay(wait).RealTime();
        bubble.LocalScale = new(0.6f);
        bubble.ScaleTo(1, 0.34).Ease(Ease.OutBack).Delay(wait).RealTime();
        var sign = arrow.Child(0)!;
        World.Tweens.Kill(sign);
        sign.LocalPosition = default;
        if (now.IsArrowAnim)
            sign.MoveLocalYTo(-Nod, 0.5).Ease(Ease.InOutSine).Loop(-1, andBack: true).RealTime();
    }

    void End()
    {
        step = null;
        PutBack();
        World.Tweens.Kill(group);
        group.Alpha = 0;
        group.BlocksTouches = false;
    }

    void Lift(TutorialStepData now)
    {
        window = World.View.Size;
        foreach (var element in now.TutorialObjects.Where(element => element.IsAlive))
            lifted.Add(new(element));
        foreach (var element in lifted.OrderBy(e => e.SiblingIndex))
            element.MoveTo(layer);
        ShapeBubble(now);
    }

    void PutBack()
    {
        foreach (var element in lifted)
            element.PutBack();
        lifted.Clear();
    }

    void ShapeBubble(TutorialStepData now)
    {
        var target = now.PanelTarget?.Position.X ?? 0;
        var reach = (World.View.Size.X - now.PanelWidth) / 2 - Margin;
        var x = Math.Clamp(target + now.PanelOffset.X, -reach, reach);
        bubbleOffset = now.PanelOffset with { X = x - target };
        text.Text = now.PanelText;
        var room = now.PanelWidth - 2 * BubbleEdge;
        var height = TextLayout.Measure(now.PanelText, text.Style, room).Height;
        text.Owner.Box!.Size = new(room, height + 4);
        bubble.Box!.Size = new(now.PanelWidth, height + 100);
        var isAbove = now.PanelOffset.Y >= 0;
        text.Owner.Box.Offset = new(0, isAbove ? 15 : -15);
        var tail = isAbove ? Tail.Down : Tail.Up;
        (bubble.Get<Plate>() ?? bubble.Add<Plate>()).Make = (w, h) => WidgetPictures.Speech(w, h, tail, -bubbleOffset.X);
    }

    void PlacePointers(TutorialStepData now)
    {
        Place(arrow, now.ArrowTarget, now.ArrowOffset, now.ArrowRotation);
        Place(hand, now.HandTarget, now.HandOffset, now.HandRotation);
        Place(bubble, now.PanelTarget, bubbleOffset, 0);
    }

    static void Place(SceneObject sign, SceneObject? target, Vector2 offset, float turn)
    {
        if (target is not { IsAlive: true })
            return;
        sign.Position = target.Position + new Vector3(offset, 0);
        sign.LocalAngles = new(0, 0, turn);
    }
}
