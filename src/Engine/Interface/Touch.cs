using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// Passes touches on to the elements of the interface. A press goes to the topmost element under the finger. When the finger then moves, an
/// element above that one in the tree may take over: a list, for example, takes a drag that began on one of its buttons.
/// </summary>
public sealed class Touch
{
    /// <summary>How far the finger must move before a press can become a drag.</summary>
    public const float DragDistance = 20;

    /// <summary>
    /// How far the finger must move before the press on a button that needs a deliberate tap is cancelled. The distance allows for an
    /// unsteady hand.
    /// </summary>
    public const float CancelDistance = 50;

    readonly World world;
    readonly List<Touchable> hits = [];
    Scene? disabledIn;
    Touchable? pressed, holder;
    Vector2 pressedAt;
    bool isDrag;

    internal Touch(World world) => this.world = world;

    /// <summary>
    /// Whether the interface takes touches. While this is off, touches are only for elements that can act on an early tap later (see
    /// <see cref="Touchable.TakesEarlyTaps"/>). It's on again when another scene is loaded, and always on while something like an ad covers
    /// the game (see <see cref="World.Foreground"/>).
    /// </summary>
    public bool IsEnabled
    {
        get => disabledIn == null || disabledIn != world.Scenes.Active || world.Foreground != null;
        set
        {
            disabledIn = value ? null : world.Scenes.Active;
            if (!value && holder is not { TakesEarlyTaps: true })
                Cancel();
        }
    }

    /// <summary>
    /// Whether the interface has taken the current press, or a press that ended in this frame. If so, the scene behind the interface must
    /// ignore the press.
    /// </summary>
    public bool IsTaken { get; private set; }

    /// <summary>Whether the actions of a tapped button are running at the moment.</summary>
    public bool IsTapping { get; private set; }

    /// <summary>The element that receives what the player types; null if there is none.</summary>
    public Touchable? Focused
    {
        get => field is { IsActiveInTree: true } ? field : null;
        set
        {
            if (field == value)
                return;
            var before = field;
            field = value;
            before?.OnFocusChanged(false);
            value?.OnFocusChanged(true);
        }
    }

    /// <summary>
    /// Raised when a button is tapped, before its own actions run. All buttons get their sound and their haptic tick through this event.
    /// </summary>
    public event Action<Button>? Tapped;

    /// <summary>All touchable elements at a point of the canvas, topmost first. The next call changes the returned list.</summary>
    public IReadOnlyList<Touchable> HitsAt(Vector2 point)
    {
        hits.Clear();
        var canvases = world.Screen.Canvases;
        for (var i = canvases.Count - 1; i >= 0; i--)
            if (canvases[i].CanBeTouched)
                Collect(canvases[i].Owner, point, isRoot: true);
        return hits;
    }

    internal void RaiseTapped(Button button) => world.Guard(() => Tapped?.Invoke(button), button);

    internal void WhileTapping(Action act)
    {
        var before = IsTapping;
        IsTapping = true;
        act();
        IsTapping = before;
    }

    /// <summary>Ends the current press without a tap, because something else takes the touches from now on.</summary>
    internal void AbandonPress()
    {
        Cancel();
        pressed = null;
    }

    internal void BeginFrame()
    {
        var input = world.Input;
        if (holder is { CanBeUsed: false })
            Cancel();
        if (input.PointerWentDown)
            Press(input.Pointer);
        else if (input.IsPointerHeld)
            Move(input.Pointer);
        else if (input.PointerWentUp)
            Release(input.Pointer);
        else
            IsTaken = false;
        if (input.Wheel != 0 && IsEnabled)
            ScrollWheel(input.Wheel);
    }

    void Press(Vector2 at)
    {
        Cancel();
        pressed = HitsAt(at) is [var top, ..] ? top : null;
        IsTaken = pressed is { LetsThrough: false };
        pressedAt = at;
        isDrag = false;
        if (!IsEnabled && pressed is not { TakesEarlyTaps: true })
            return;
        if (Focused != pressed)
            Focused = null;
        if (pressed is { CanBeUsed: true })
            Give(pressed, at);
    }

    void Move(Vector2 at)
    {
        if (!isDrag && pressed != null && IsEnabled && (at - pressedAt).Length() >= DragDistance)
            HandOver(at);
        CancelIfMovedAway(at);
        if (holder is not { CanBeUsed: true } it)
            return;
        it.IsPressed = it.Owner.Box?.Contains(at) ?? false;
        Tell(it, it.OnMove, at);
    }

    /// <summary>Ends the press on a button that needs a deliberate tap if the finger has moved too far.</summary>
    void CancelIfMovedAway(Vector2 at)
    {
        if (holder is Button { NeedsDeliberateTap: true } && (at - pressedAt).Length() >= CancelDistance)
            Cancel();
    }

    /// <summary>
    /// Passes the press to the first element that reacts to this kind of drag. The search begins with the pressed element and goes upwards
    /// in the tree.
    /// </summary>
    void HandOver(Vector2 at)
    {
        for (var above = pressed!.Owner; above != null; above = above.Parent)
        {
            if (above.Get<Touchable>() is not { CanBeUsed: true } wanting || !wanting.WantsDrag(at - pressedAt))
                continue;
            isDrag = true;
            if (wanting == holder)
                return;
            Cancel();
            Give(wanting, at);
            return;
        }
    }

    void Give(Touchable to, Vector2 at)
    {
        holder = to;
        to.IsPressed = true;
        Tell(to, to.OnPress, at);
    }

    void Release(Vector2 at)
    {
        // A quick finger may have moved away and been lifted within one frame. Then `Move` wasn't called.
        CancelIfMovedAway(at);
        if (holder is not { } it)
            return;
        holder = null;
        if (!it.CanBeUsed)
            return;
        it.IsPressed = false;
        // If something has covered the element since the press, the player no longer sees the element. So lifting the finger doesn't count
        // as a tap.
        var isTap = HitsAt(at) is [var top, ..] && top == it;
        Tell(it, point => it.OnRelease(point, isTap), at);
    }

    void ScrollWheel(float up)
    {
        if (HitsAt(world.Input.Pointer) is not [var top, ..])
            return;
        for (var above = top.Owner; above != null; above = above.Parent)
            if (above.Get<Touchable>() is { CanBeUsed: true } turned && turned.OnWheel(up))
                return;
    }

    /// <summary>Ends the press on the current element without a tap.</summary>
    void Cancel()
    {
        if (holder is not { } it)
            return;
        holder = null;
        it.IsPressed = false;
        if (it.IsAlive)
            Tell(it, at => it.OnRelease(at, false), world.Input.Pointer);
    }

    void Tell(Touchable it, Action<Vector2> what, Vector2 at)
    {
        try
        {
            what(at);
        }
        catch (Exception failure)
        {
            Log.Error(failure, $"touch of {it}");
        }
    }

    void Collect(SceneObject it, Vector2 point, bool isRoot = false)
    {
        if (!it.IsActive)
            return;
        var isCut = false;
        foreach (var component in it.Components)
            switch (component)
            {
                case Canvas { IsRunning: true } when !isRoot:
                case Group { IsEnabled: true, BlocksTouches: false }:
                    return;
                case Mask { IsEnabled: true }:
                    isCut = it.Box?.Contains(point) != true;
                    break;
            }
        if (!isCut)
            for (var i = it.Children.Count - 1; i >= 0; i--)
                Collect(it.Children[i], point);
        foreach (var component in it.Components)
            if (component is Touchable { IsRunning: true } touchable && it.Box?.Contains(point) == true)
                hits.Add(touchable);
    }
}
