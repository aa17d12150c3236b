using System.Numerics;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// A page with something to read or to decide. It either pops up in front of the blurred scene, just large enough for the elements in
/// <see cref="Body"/>, or fills the window. After closing, a page is destroyed.
/// </summary>
/// <example>
/// A function makes a page from top to bottom and opens it. Values that change while the page is open, such as the time left in this
/// example, are passed as functions. To show what a tap has changed, open a new page.
/// <code>
/// static void Open()
/// {
///     var page = Ui.Page("For you!", Tone.Purple).PauseLevel(PauseReason.Offer);
///     Ui.Countdown(page.Body, () => Gift.TimeLeft);
///     Ui.Label(page.Body, $"You get {Gift.Coins} coins");
///     Ui.Button(page.Body, "Thanks", Tone.Green, page.Close);
///     page.Open();
/// }
/// </code>
/// </example>
public sealed partial class Page : Component
{
    /// <summary>
    /// Seconds for which a page ignores touches after it has begun to appear. Otherwise the second half of a double tap could press a
    /// button that the player hasn't read yet.
    /// </summary>
    public const double TouchDelay = 0.3;

    /// <summary>An opacity that is too low for the player to see the background, but high enough for it to be drawn already.</summary>
    const float UnseenAlpha = 0.004f;

    /// <summary>How far the title, and the pictures above it, rise above the page's plate.</summary>
    float heightAbove = 110;

    /// <summary>
    /// The plate of the page, to which its elements are added. They are arranged one below the other, unless the page fills the window.
    /// </summary>
    public SceneObject Body { get; set; } = null!;

    public Backdrop Backdrop { get; set; } = null!;

    public Label? Title { get; set; }

    /// <summary>
    /// The button that closes the page, usually a cross in the corner. The escape key presses it, too, unless the button needs a deliberate
    /// tap. A click beside the page does the same, unless the page is a question.
    /// </summary>
    public Button? CloseButton { get; set; }

    /// <summary>
    /// Whether the buttons are answers to a question. Then a click beside the page doesn't close it, and the escape key doesn't press the
    /// only button.
    /// </summary>
    public bool IsQuestion { get; set; }

    /// <summary>Whether the page fills the window.</summary>
    public bool FillsWindow { get; set; }

    /// <summary>The rays of light that turn behind the page. Null unless <see cref="AddRays"/> has been called.</summary>
    public Image? Rays { get; private set; }

    public bool IsOpen { get; private set; }

    /// <summary>Raised when the page begins to open, before the player sees it.</summary>
    public event Action? Opened;

    /// <summary>Raised when the page begins to close.</summary>
    public event Action? Closed;

    /// <summary>Raised when all pictures of the page are drawn and it begins to appear.</summary>
    public event Action? Appeared;

    /// <summary>
    /// An area above the title for pictures that rise out of the page. It is made when this property is first used, which also moves the
    /// page down.
    /// </summary>
    public SceneObject PictureArea
    {
        get
        {
            // Pictures rarely fill the whole area above the title. So the page moves down less than the full height of the area would need.
            const float height = 330, filled = 248;
            if (field != null)
                return field;
            heightAbove += height;
            Body.Box!.Offset -= new Vector2(0, filled / 2);
            field = Ui.Element(Body, "Art", 930, height).At(0, 100 + height / 2, 0.5f, 1);
            field.SiblingIndex = 0;
            return field;
        }
    }

    /// <summary>Whether the page has been closed but can still be seen.</summary>
    public bool IsLeaving => !IsOpen && Owner.IsActive;

    /// <summary>Whether the page is open but not even its background can be seen yet.</summary>
    bool IsArriving => IsOpen && Backdrop.Alpha <= UnseenAlpha;

    /// <summary>Whether the page fills the window but hasn't faded in completely.</summary>
    bool IsFadingIn => IsOpen && FillsWindow && Group.Alpha < 1;

    IEnumerable<Page> Others => World.FindAll<Page>().Where(page => page != this && page.Owner.Parent == Owner.Parent);
    Group Group => Body.Get<Group>()!;

    /// <summary>
    /// The scale of the page. In a window that is wider than high, a page of the usual size would look lost. So it grows as far as there is
    /// room, up to a limit.
    /// </summary>
    float Scale
    {
        get
        {
            const float max = 1.35f, room = 0.88f * View.Height;
            if (!World.View.IsWide || FillsWindow)
                return 1;
            var height = Body.Box!.Size.Y + heightAbove;
            return Math.Clamp(room / height, 1, max);
        }
    }

    /// <summary>Adds rays of light that turn behind the page. They are white unless another colour is given.</summary>
    /// <param name="height">How far the centre of the rays is above the middle of the window.</param>
    public Page AddRays(SKColor? color = null, float height = 200)
    {
        Rays = Ui.Rays(Owner, 800, color).At(0, height);
        Rays.Owner.SiblingIndex = Body.SiblingIndex;
        return this;
    }

    /// <summary>Opens the page in front of all other open pages on its canvas.</summary>
    public void Open()
    {
        if (Owner.IsActive || !IsAlive)
            return;
        IsOpen = true;
        Backdrop.Alpha = 0;
        Group.Alpha = 0;
        Rays?.Alpha = 0;
        Owner.SiblingIndex = int.MaxValue;
        Owner.IsActive = true;
        Group.IsInteractable = false;
        ExpectsStrayTaps |= IsQuestion || !World.Touch.IsTapping;
        DelayDeliberateButtons();
        if (Others.FirstOrDefault(page => page.IsLeaving) is { } before)
            TakeOverFrom(before);
        StartRoutine(Appear());
        Opened?.Invoke();
    }

    public void Close()
    {
        if (!IsOpen || !IsAlive)
            return;
        var wasInFront = Ui.TopPage == this;
        IsOpen = false;
        if (wasInFront && Ui.TopPage is { } below)
            below.StartRoutine(below.ComeBack());
        StopRoutines();
        World.Tweens.Kill(Backdrop);
        World.Tweens.Kill(Body);
        if (Rays != null)
            World.Tweens.Kill(Rays);
        Group.IsInteractable = false;
        // From now on, no condition shows or hides an element, so the page keeps its shape while it closes. Otherwise a purchase could hide
        // a button and shrink the page.
        foreach (var condition in Body.GetAllBelow<VisibleWhile>())
            condition.Destroy();
        if (Others.FirstOrDefault(page => page.IsArriving) is { } next)
            next.TakeOverFrom(this);
        else
            Backdrop.FadeTo(0, 0.2).RealTime();
        Rays?.FadeTo(0, 0.12).RealTime();
        if (FillsWindow)
        {
            Group.FadeTo(0, 0.25).OnEnd(Owner.Destroy).RealTime();
            Closed?.Invoke();
            return;
        }
        const double seconds = 0.2;
        var box = Body.Box!;
        new Sequence(Body).Append(Body.ScaleTo(Body.LocalScale.X * 0.85f, seconds).Ease(Ease.InQuad))
            .Join(box.MoveYTo(box.Offset.Y - 60, seconds).Ease(Ease.InQuad))
            .Insert(seconds * 2 / 3, Group.FadeTo(0, seconds / 3)).Call(Owner.Destroy).RealTime();
        Closed?.Invoke();
    }

    /// <summary>
    /// Shows the page as soon as all its pictures are drawn. If a page that fills the window is just fading in behind it, this page waits
    /// for that, too.
    /// </summary>
    IEnumerator<Wait> Appear()
    {
        yield return Wait.Until(() => World.Screen.TryPrepare(Owner)
            && !Others.Any(page => page.IsFadingIn && page.Owner.SiblingIndex < Owner.SiblingIndex));
        if (Backdrop.Alpha == 0)
        {
            // This frame only blurs the background. The page begins to move in the next one.
            Backdrop.Alpha = UnseenAlpha;
            yield return Wait.Frame;
        }
        var windowSize = World.View.Size;
        var scale = Scale;
        var place = Body.Box!.Offset;
        Body.Box.Offset = place * scale;
        Backdrop.FadeTo(1, 0.2).RealTime();
        Rays?.FadeTo(1, 0.6).RealTime();
        if (FillsWindow)
            Group.FadeTo(1, 0.25).RealTime();
        else
        {
            Group.Alpha = 1;
            Body.LocalScale = new(0.75f * scale);
            new Sequence(Body).Append(Body.ScaleTo(1.04f * scale, 0.18).Ease(Ease.OutQuad))
                .Append(Body.ScaleTo(scale, 0.12).Ease(Ease.InOutSine)).RealTime();
        }
        Appeared?.Invoke();
        StartRoutine(ReleaseDeliberateButtons());
        yield return Wait.RealSeconds(TouchDelay);
        Group.IsInteractable = true;
        while (true)
        {
            yield return Wait.Until(() => windowSize != World.View.Size);
            windowSize = World.View.Size;
            scale = Scale;
            Body.LocalScale = new(scale);
            Body.Box.Offset = place * scale;
        }
    }

    /// <summary>
    /// Makes this page replace another one that is just closing, and that stays in front until it's gone. If possible, this page takes over
    /// the other one's blurred background, so that the player sees no change behind the pages.
    /// </summary>
    void TakeOverFrom(Page before)
    {
        World.Tweens.Kill(before.Backdrop);
        // Pages that fill the window have a bright background, on which other pages would be hard to read. So a page takes over a
        // background only from a page of the same kind.
        if (FillsWindow == before.FillsWindow)
            Backdrop.TakeOver(before.Backdrop);
        else
            before.Backdrop.FadeTo(0, 0.2).RealTime();
        before.Owner.SiblingIndex = int.MaxValue;
    }
}
