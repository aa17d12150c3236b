using System.Numerics;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Something to read or to decide, over a background out of focus. It grows with what is put into <see cref="Body"/> and springs up when it
/// opens. Once closed, nothing of it is left.
/// </summary>
/// <example>
/// A function makes a page from top to bottom and opens it. What changes meanwhile follows; what a tap changes is shown by a new page.
/// <code>
/// static void Open()
/// {
///     var page = Ui.Page("For you!", Tone.Purple).Holding(PauseReason.Offer);
///     Ui.Time(page.Body, () => Gift.Left);
///     Ui.Label(page.Body, $"You get {Gift.Coins} coins");
///     Ui.Button(page.Body, "Thanks", Tone.Green, page.Close);
///     page.Open();
/// }
/// </code>
/// </example>
public sealed partial class Page : Component
{
    /// <summary>
    /// Seconds for which what has just opened takes no touch: the second half of a double tap must not reach what nobody has read yet.
    /// </summary>
    public const double Deaf = 0.3;

    /// <summary>So little that nobody sees it, and yet it is drawn.</summary>
    const float Unseen = 0.004f;

    Vector2 window;

    /// <summary>How far the title and what stands on it reach above the plate.</summary>
    float above = 110;

    /// <summary>The plate: its elements stand one below the other.</summary>
    public SceneObject Body { get; set; } = null!;

    public Backdrop Behind { get; set; } = null!;

    /// <summary>Its title, if it has one.</summary>
    public Label? Title { get; set; }

    /// <summary>The cross in the corner, if it has one. The escape key taps it, and a click beside the page unless that is a question.</summary>
    public Button? Cross { get; set; }

    /// <summary>Its buttons are answers. The escape key doesn't press the only one for the player, nor does a click beside it the cross.</summary>
    public bool IsQuestion { get; set; }

    /// <summary>It fills the window, like a place of its own.</summary>
    public bool FillsWindow { get; set; }

    /// <summary>The light that turns behind it, if it shines.</summary>
    public Image? Rays { get; private set; }

    public bool IsOpen { get; private set; }

    /// <summary>Raised when it begins to open and to close.</summary>
    public event Action? Opened, Closed;

    /// <summary>Raised when all its pictures are there and the player begins to see it.</summary>
    public event Action? Appeared;

    /// <summary>Room above the title, as wide as the page, for what breaks out of it. The page moves down to make it.</summary>
    public SceneObject Art
    {
        get
        {
            // Hardly anything fills all of it.
            const float height = 330, filled = 248;
            if (field != null)
                return field;
            above += height;
            Body.Box!.Anchored -= new Vector2(0, filled / 2);
            field = Ui.Element(Body, "Art", 930, height).At(0, 100 + height / 2, 0.5f, 1);
            field.SiblingIndex = 0;
            return field;
        }
    }

    /// <summary>It has been closed and can still be seen.</summary>
    public bool IsLeaving => !IsOpen && Owner.On;

    /// <summary>Nobody has seen it yet.</summary>
    bool IsArriving => IsOpen && Behind.Alpha <= Unseen;

    /// <summary>It will fill the window, and can't be seen well yet.</summary>
    bool IsFadingIn => IsOpen && FillsWindow && Group.Alpha < 1;

    IEnumerable<Page> Others => World.FindAll<Page>().Where(page => page != this && page.Owner.Parent == Owner.Parent);
    Group Group => Body.Get<Group>()!;

    /// <summary>In a window that is wider than high a page would look lost, so it grows as far as there is room.</summary>
    float Size
    {
        get
        {
            const float most = 1.35f, room = 0.88f * View.Height;
            window = World.View.Size;
            return World.View.IsWide && !FillsWindow ? Math.Clamp(room / (Body.Box!.Size.Y + above), 1, most) : 1;
        }
    }

    /// <summary>Lets rays of light turn behind it, white unless they get another colour.</summary>
    /// <param name="height">Where they come from, above the middle of the window.</param>
    public Page Shine(SKColor? color = null, float height = 200)
    {
        Rays = Ui.Rays(Owner, 800, color).At(0, height);
        Rays.Owner.SiblingIndex = Body.SiblingIndex;
        return this;
    }

    /// <summary>Shows it in front of all others.</summary>
    public void Open()
    {
        if (Owner.On || !IsAlive)
            return;
        IsOpen = true;
        Behind.Alpha = 0;
        Group.Alpha = 0;
        Rays?.Alpha = 0;
        Owner.SiblingIndex = int.MaxValue;
        Owner.On = true;
        Group.Interactable = false;
        MeetsBusyHand |= IsQuestion || !World.Touch.IsTapping;
        DelayDeliberateButtons();
        if (Others.FirstOrDefault(page => page.IsLeaving) is { } before)
            Relieve(before);
        Start(Appear());
        Opened?.Invoke();
    }

    public void Close()
    {
        if (!IsOpen || !IsAlive)
            return;
        var wasInFront = Ui.OpenPage == this;
        IsOpen = false;
        if (wasInFront && Ui.OpenPage is { } below)
            below.Start(below.ComeBack());
        StopRoutines();
        World.Tweens.Kill(Behind);
        World.Tweens.Kill(Body);
        if (Rays != null)
            World.Tweens.Kill(Rays);
        Group.Interactable = false;
        // It keeps its shape on its way out, whatever has just changed.
        foreach (var condition in Body.AllBelow<Condition>())
            condition.Destroy();
        if (Others.FirstOrDefault(page => page.IsArriving) is { } next)
            next.Relieve(this);
        else
            Behind.FadeTo(0, 0.2).RealTime();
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
            .Join(box.MoveYTo(box.Anchored.Y - 60, seconds).Ease(Ease.InQuad))
            .Insert(seconds * 2 / 3, Group.FadeTo(0, seconds / 3)).Call(Owner.Destroy).RealTime();
        Closed?.Invoke();
    }

    /// <summary>It begins to move when all its pictures are there, and over a place that is just coming in when that stands.</summary>
    IEnumerator<Wait> Appear()
    {
        yield return Wait.Until(() => World.Screen.TryPrepare(Owner)
            && !Others.Any(page => page.IsFadingIn && page.Owner.SiblingIndex < Owner.SiblingIndex));
        if (Behind.Alpha == 0)
        {
            // What lies behind goes out of focus in a frame of its own.
            Behind.Alpha = Unseen;
            yield return Wait.Frame;
        }
        var (size, place) = (Size, Body.Box!.Anchored);
        Body.Box.Anchored = place * size;
        Behind.FadeTo(1, 0.2).RealTime();
        Rays?.FadeTo(1, 0.6).RealTime();
        if (FillsWindow)
            Group.FadeTo(1, 0.25).RealTime();
        else
        {
            Group.Alpha = 1;
            Body.LocalScale = new(0.75f * size);
            new Sequence(Body).Append(Body.ScaleTo(1.04f * size, 0.18).Ease(Ease.OutQuad))
                .Append(Body.ScaleTo(size, 0.12).Ease(Ease.InOutSine)).RealTime();
        }
        Appeared?.Invoke();
        Start(ReleaseDeliberateButtons());
        yield return Wait.RealSeconds(Deaf);
        Group.Interactable = true;
        while (true)
        {
            yield return Wait.Until(() => window != World.View.Size);
            size = Size;
            (Body.LocalScale, Body.Box.Anchored) = (new(size), place * size);
        }
    }

    protected override void OnFrame()
    {
        if (World.Touch.Focused != null)
            return;
        if (World.Input.KeyWentDown(Key.Escape))
            (Cross ?? FindOnlyButton())?.TapFromKey();
        else if (World.Input.KeyWentDown(Key.Enter) || World.Input.KeyWentDown(Key.Space))
            FindMainButton()?.TapFromKey();
    }

    /// <summary>
    /// Where there is but one way on, it is also the way out. A film doesn't count, but a button that can't be used just
    /// now does.
    /// </summary>
    Button? FindOnlyButton() =>
        !IsQuestion && Body.AllBelow<Button>().Where(button => button.IsOnInTree && button.Get<FilmBar>() == null).Take(2).ToList()
            is [var only] ? only : null;

    /// <summary>The green button that is larger than every other; where two are alike, the player has to choose.</summary>
    Button? FindMainButton()
    {
        var bySize = Body.AllBelow<ButtonLook>().Where(look => look.Tone == Tone.Green && look.Owner.IsOnInTree).GroupBy(Area);
        return bySize.MaxBy(looks => looks.Key)?.ToList() is [var only] ? only.Get<Button>() : null;

        static float Area(ButtonLook look) => look.Owner.Box!.Size.X * look.Owner.Box.Size.Y;
    }

    /// <summary>One page follows another: the background stays as it is, and the old one leaves in front of it.</summary>
    void Relieve(Page before)
    {
        World.Tweens.Kill(before.Behind);
        // A place lies over a bright background, which would make a page hard to read.
        if (FillsWindow == before.FillsWindow)
            Behind.TakeOver(before.Behind);
        else
            before.Behind.FadeTo(0, 0.2).RealTime();
        before.Owner.SiblingIndex = int.MaxValue;
    }
}
