using System.Numerics;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Art;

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
///     Ui.Label(page.Body, $"You get {Gift.Coins} coins");
///     Ui.Label(page.Body, " ").Follow(() => Timer.FormatText(Gift.End));
///     Ui.Button(page.Body, "Thanks", Tone.Green, page.Close);
///     page.Open();
/// }
/// </code>
/// </example>
public sealed class Page : Component
{
    const float Unseen = 0.004f;

    /// <summary>
    /// Seconds for which what has just opened takes no touch: the second half of a double tap must not reach what nobody has read yet.
    /// </summary>
    public const double Deaf = 0.3;

    /// <summary>The plate: its elements stand one below the other.</summary>
    public SceneObject Body { get; set; } = null!;

    public Backdrop Dim { get; set; } = null!;

    /// <summary>Its title, if it has one.</summary>
    public Label? Title { get; set; }

    /// <summary>The cross in the corner, if it has one. The escape key taps it.</summary>
    public Button? Cross { get; set; }

    public bool IsOpen { get; private set; }

    /// <summary>It can be opened again.</summary>
    internal bool Stays { get; set; }

    /// <summary>Raised when it begins to open and to close.</summary>
    public event Action? Opened, Closed;

    /// <summary>It is closed, but can still be seen.</summary>
    bool IsLeaving => !IsOpen && Owner.On;

    /// <summary>It was opened in this frame.</summary>
    bool IsArriving => IsOpen && Dim.Alpha == Unseen;

    Group Group => Body.Get<Group>()!;
    Image? rays;

    /// <summary>Lets rays of light turn behind it, white unless they get another colour.</summary>
    public Page Shine(SKColor? color = null)
    {
        rays = Ui.Rays(Owner, 800, color).At(0, 200);
        rays.Owner.SiblingIndex = Body.SiblingIndex;
        return this;
    }

    /// <summary>Shows it in front of everything on its canvas.</summary>
    public void Open()
    {
        if (IsOpen || !IsAlive)
            return;
        IsOpen = true;
        StopMoving();
        if (!Owner.On)
        {
            Dim.Alpha = Group.Alpha = Unseen;
            Body.LocalScale = new(0.6f);
            rays?.Alpha = Unseen;
        }
        Owner.SiblingIndex = int.MaxValue;
        Owner.On = true;
        Group.Interactable = false;
        if (Others.FirstOrDefault(panel => panel.IsLeaving) is { } before)
            Relieve(before);
        Start(Appear());
        Opened?.Invoke();
    }

    /// <summary>The first frame draws all its pictures and may take longer, so the panel begins to move in the next.</summary>
    IEnumerator<Wait> Appear()
    {
        yield return Wait.Frame;
        Dim.FadeTo(1, 0.2).RealTime();
        rays?.FadeTo(1, 0.6).RealTime();
        Group.FadeTo(1, 0.12).RealTime();
        Body.ScaleTo(1, 0.34).Ease(Ease.OutBack).RealTime();
        yield return Wait.RealSeconds(Deaf);
        Group.Interactable = true;
    }

    public void Close()
    {
        if (!IsOpen || !IsAlive)
            return;
        IsOpen = false;
        StopMoving();
        Group.Interactable = false;
        if (Others.FirstOrDefault(panel => panel.IsArriving) is { } next)
            next.Relieve(this);
        else
            Dim.FadeTo(0, 0.2).RealTime();
        rays?.FadeTo(0, 0.12).RealTime();
        Group.FadeTo(0, 0.16).RealTime();
        Body.ScaleTo(0.8f, 0.2).Ease(Ease.InBack).RealTime().OnEnd(Leave);
        Closed?.Invoke();
    }

    void Leave()
    {
        if (Stays)
            Owner.On = false;
        else
            Owner.Destroy();
    }

    protected override void OnFrame()
    {
        if (!World.Input.KeyWentDown(Key.Escape) || World.Touch.Focused != null || Cross is not { CanBeUsed: true })
            return;
        // Only the panel in front answers: the one whose cross the finger could reach.
        var at = Cross.Owner.Position.AsVector2();
        if (World.Touch.On && World.Touch.HitsAt(at) is [var top, ..] && top == Cross)
            Cross.Tap();
    }

    IEnumerable<Page> Others => World.FindAll<Page>().Where(panel => panel != this);

    /// <summary>One panel follows another: the background stays as it is, and the old one leaves in front of it.</summary>
    void Relieve(Page before)
    {
        World.Tweens.Kill(before.Dim);
        Dim.TakeOver(before.Dim);
        if (before.Owner.Parent == Owner.Parent)
            before.Owner.SiblingIndex = int.MaxValue;
    }

    void StopMoving()
    {
        StopRoutines();
        if (rays != null)
            World.Tweens.Kill(rays);
        foreach (var target in (ReadOnlySpan<object>)[Dim, Group, Body])
            World.Tweens.Kill(target);
    }
}
