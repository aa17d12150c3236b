using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// Gives the finger to the elements of the interface. A press belongs to the topmost element under it; when the finger then moves, an
/// element above it in the tree may take over, as a list does from the button on which a drag began.
/// </summary>
public sealed class Touch
{
    /// <summary>A finger that moves less than this far still taps.</summary>
    public const float Slack = 20;

    /// <summary>One that moves on as far as this didn't come for a binding button. A hand that isn't quite still stays within it.</summary>
    public const float Grip = 50;

    readonly World world;
    readonly List<Touchable> hits = [];
    Scene? offIn;
    Touchable? pressed, holder;
    Vector2 pressedAt;
    bool isDrag;

    internal Touch(World world) => this.world = world;

    /// <summary>
    /// Off: only patient elements of the interface feel the finger, until it is switched on again or another scene is loaded.
    /// </summary>
    public bool On
    {
        get => offIn == null || offIn != world.Scenes.Active || world.Foreground != null;
        set
        {
            offIn = value ? null : world.Scenes.Active;
            if (!value && holder is not { IsPatient: true })
                Cancel();
        }
    }

    /// <summary>Whether the press that goes on, or ends in this frame, began on the interface. The level leaves it alone.</summary>
    public bool IsTaken { get; private set; }

    /// <summary>What happens now, happens because the player has tapped a button.</summary>
    public bool IsTapping { get; private set; }

    /// <summary>The element that takes what is typed.</summary>
    public Touchable? Focused
    {
        get => field is { IsOnInTree: true } ? field : null;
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

    /// <summary>Told of every button that was tapped, before its own actions. For the sound and the tick that all buttons share.</summary>
    public event Action<Button>? Tapped;

    /// <summary>All elements under a point of the canvas, topmost first. The list is used again by the next call.</summary>
    public IReadOnlyList<Touchable> HitsAt(Vector2 point)
    {
        hits.Clear();
        var canvases = world.Screen.Canvases;
        for (var i = canvases.Count - 1; i >= 0; i--)
            if (canvases[i].CanBeTouched)
                Collect(canvases[i].Owner, point, isRoot: true);
        return hits;
    }

    internal void TellTapped(Button button) => world.Guard(() => Tapped?.Invoke(button), button);

    internal void WhileTapping(Action act)
    {
        var before = IsTapping;
        IsTapping = true;
        act();
        IsTapping = before;
    }

    /// <summary>Something else takes the finger from now on.</summary>
    internal void LetGo()
    {
        Cancel();
        pressed = null;
    }

    internal void BeginFrame()
    {
        var input = world.Input;
        if (holder is { CanBeUsed: false })
            Cancel();
        if (input.WentDown)
            Press(input.Pointer);
        else if (input.IsHeld)
            Move(input.Pointer);
        else if (input.WentUp)
            Release(input.Pointer);
        else
            IsTaken = false;
        if (input.Wheel != 0 && On)
            Turn(input.Wheel);
    }

    void Press(Vector2 at)
    {
        Cancel();
        pressed = HitsAt(at) is [var top, ..] ? top : null;
        IsTaken = pressed is { LetsThrough: false };
        pressedAt = at;
        isDrag = false;
        if (!On && pressed is not { IsPatient: true })
            return;
        if (Focused != pressed)
            Focused = null;
        if (pressed is { CanBeUsed: true })
            Give(pressed, at);
    }

    void Move(Vector2 at)
    {
        if (!isDrag && pressed != null && On && (at - pressedAt).Length() >= Slack)
            HandOver(at);
        SpareBinding(at);
        if (holder is not { CanBeUsed: true } it)
            return;
        it.IsPressed = it.Owner.Box?.Contains(at) ?? false;
        Tell(it, it.OnMove, at);
    }

    /// <summary>Takes a finger that has moved on away from a button that it didn't come for.</summary>
    void SpareBinding(Vector2 at)
    {
        if (holder is Button { NeedsDeliberateTap: true } && (at - pressedAt).Length() >= Grip)
            Cancel();
    }

    /// <summary>Gives a finger that has begun to move to the first who wants it, from the pressed element up.</summary>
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
        // A quick finger goes all its way in this one frame.
        SpareBinding(at);
        if (holder is not { } it)
            return;
        holder = null;
        if (!it.CanBeUsed)
            return;
        it.IsPressed = false;
        // What has come over it since then is what the player sees now.
        var isTap = HitsAt(at) is [var top, ..] && top == it;
        Tell(it, point => it.OnRelease(point, isTap), at);
    }

    void Turn(float up)
    {
        if (HitsAt(world.Input.Pointer) is not [var top, ..])
            return;
        for (var above = top.Owner; above != null; above = above.Parent)
            if (above.Get<Touchable>() is { CanBeUsed: true } turned && turned.OnWheel(up))
                return;
    }

    /// <summary>Takes the finger away from its element, which springs back without acting.</summary>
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
        if (!it.On)
            return;
        var isCut = false;
        foreach (var component in it.Components)
            switch (component)
            {
                case Canvas { IsRunning: true } when !isRoot:
                case Group { On: true, Blocks: false }:
                    return;
                case Mask { On: true }:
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
