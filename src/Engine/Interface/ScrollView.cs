using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// Scrolls content that is larger than its box. The content follows the finger, rolls on when the finger is lifted, and springs back when
/// it was pulled beyond an end.
/// </summary>
public sealed class ScrollView : Touchable
{
    /// <summary>
    /// How much of its speed the content still has after one second, when it rolls on after the finger was lifted. 1 would be all of it.
    /// </summary>
    const float SpeedKeptPerSecond = 0.135f;

    /// <summary>How fast the content springs back after it was pulled beyond an end. Higher is faster.</summary>
    const float ReturnSpeed = 14;

    /// <summary>How fast the content follows the mouse wheel. Higher is faster.</summary>
    const float WheelSpeed = 16;

    /// <summary>Canvas units that one notch of the wheel scrolls.</summary>
    const float WheelStep = 180;

    Vector2 scrolled, heldAt, heldFrom, lastScrolled, wheelLeft;
    bool isHeld;

    /// <summary>The box that is scrolled. It must belong to a child of this object.</summary>
    public Box Content { get; set; } = null!;

    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>How fast the content moves, in canvas units a second. Positive values are to the right and upwards.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>How much of the content has moved out of view on the left and at the top, in canvas units.</summary>
    public Vector2 ScrollOffset
    {
        get => scrolled;
        set
        {
            scrolled = value;
            Place();
        }
    }

    /// <summary>How far the content can be scrolled, in canvas units.</summary>
    public Vector2 Range
    {
        get
        {
            var range = Vector2.Max(Vector2.Zero, Content.Size - Owner.Box!.Size);
            return new(Horizontal ? range.X : 0, Vertical ? range.Y : 0);
        }
    }

    /// <summary>
    /// The scroll position from 0 to 1. For x, 0 is the left end of the content; for y, 0 is the lower end and 1 the upper.
    /// </summary>
    public Vector2 Position
    {
        get
        {
            var range = Range;
            return new(range.X > 0 ? scrolled.X / range.X : 0, range.Y > 0 ? 1 - scrolled.Y / range.Y : 1);
        }
        set
        {
            Stop();
            ScrollOffset = new Vector2(value.X, 1 - value.Y) * Range;
        }
    }

    /// <summary>Whether the player is holding the content, or it still moves after a drag or a turn of the mouse wheel.</summary>
    public bool IsMoving => isHeld || Velocity != Vector2.Zero || wheelLeft != Vector2.Zero;

    public void Stop() => Velocity = wheelLeft = Vector2.Zero;

    /// <summary>
    /// Called when content of this height has been added above the visible part. Keeps the visible part in its place, even while the player
    /// drags it.
    /// </summary>
    public void Shift(float down)
    {
        heldFrom.Y += down;
        lastScrolled.Y += down;
        ScrollOffset = scrolled + new Vector2(0, down);
    }

    protected internal override bool WantsDrag(Vector2 moved) => Math.Abs(moved.X) > Math.Abs(moved.Y) ? Horizontal : Vertical;

    protected internal override void OnPress(Vector2 at)
    {
        isHeld = true;
        heldAt = at;
        heldFrom = scrolled;
        Stop();
        World.Tweens.Kill(this);
    }

    protected internal override void OnMove(Vector2 at)
    {
        var moved = new Vector2(heldAt.X - at.X, at.Y - heldAt.Y);
        var wanted = heldFrom + moved / Owner.WorldScale.AsVector2();
        var range = Range;
        var size = Owner.Box!.Size;
        ScrollOffset = new(Horizontal ? DampOverscroll(wanted.X, range.X, size.X) : scrolled.X,
            Vertical ? DampOverscroll(wanted.Y, range.Y, size.Y) : scrolled.Y);
    }

    protected internal override void OnRelease(Vector2 at, bool isTap) => isHeld = false;

    protected internal override bool OnWheel(float up)
    {
        var range = Range;
        if (range == Vector2.Zero)
            return false;
        Velocity = Vector2.Zero;
        World.Tweens.Kill(this);
        var turn = Vertical ? new Vector2(0, -up) : new Vector2(-up, 0);
        wheelLeft = Vector2.Clamp(scrolled + wheelLeft + turn * WheelStep, Vector2.Zero, range) - scrolled;
        return true;
    }

    protected override void OnStart() => Place();

    protected override void OnFrame()
    {
        var seconds = Math.Min(World.Clock.RealDelta, 0.1f);
        if (seconds <= 0)
            return;
        if (isHeld)
        {
            var speed = (scrolled - lastScrolled) * new Vector2(-1, 1) / seconds;
            Velocity = Vector2.Lerp(Velocity, speed, Math.Min(1, seconds * 15));
        }
        else
        {
            ScrollOffset = KeepScrolling(seconds);
        }
        lastScrolled = scrolled;
    }

    Vector2 KeepScrolling(float seconds)
    {
        const float minDistance = 0.5f, minSpeed = 10;
        if (wheelLeft != Vector2.Zero)
        {
            var step = wheelLeft.Length() < minDistance ? wheelLeft : wheelLeft * (1 - MathF.Exp(-WheelSpeed * seconds));
            wheelLeft -= step;
            return scrolled + step;
        }
        var next = scrolled + Velocity * new Vector2(-1, 1) * seconds;
        var inside = Vector2.Clamp(next, Vector2.Zero, Range);
        var keptPerSecond = next == inside ? SpeedKeptPerSecond : SpeedKeptPerSecond / 1000;
        Velocity *= MathF.Pow(keptPerSecond, seconds);
        if (Velocity.Length() < minSpeed)
            Velocity = Vector2.Zero;
        var beyond = next - inside;
        return beyond.Length() < minDistance ? inside : inside + beyond * MathF.Exp(-ReturnSpeed * seconds);
    }

    /// <summary>
    /// Returns the scroll position while the player drags the content. Beyond an end, the content follows the finger less and less.
    /// </summary>
    static float DampOverscroll(float wanted, float range, float size)
    {
        var beyond = wanted - Math.Clamp(wanted, 0, range);
        return wanted - beyond + beyond / (1 + Math.Abs(beyond) / size * 2) * 0.55f;
    }

    void Place()
    {
        if (Owner?.Box is not { } box || Content == null)
            return;
        var corner = box.Corner;
        var size = Content.Size;
        var position = Content.Owner.LocalPosition;
        if (Horizontal)
            position.X = corner.X - scrolled.X + Content.Pivot.X * size.X;
        if (Vertical)
            position.Y = corner.Y + box.Size.Y + scrolled.Y - (1 - Content.Pivot.Y) * size.Y;
        Content.Owner.LocalPosition = position;
    }
}
