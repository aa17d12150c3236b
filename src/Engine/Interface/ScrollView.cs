using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// Moves a content that is larger than its box. It follows the finger, runs on when let go, gives way a little beyond its ends and
/// returns.
/// </summary>
public sealed class ScrollView : Touchable
{
    /// <summary>The part of its speed that a rolling content keeps for a second.</summary>
    const float Roll = 0.135f;

    /// <summary>How fast it returns from beyond an end, and how fast it follows the wheel.</summary>
    const float Return = 14, Wheel = 16, WheelStep = 180;

    Vector2 scrolled, heldAt, heldFrom, lastScrolled, wheelLeft;
    bool isHeld;

    /// <summary>What is moved: the box of a child.</summary>
    public Box Content { get; set; } = null!;

    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>The speed of the content in canvas units a second, y up.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>How far the content has moved from its upper left corner, to the left and up, in canvas units.</summary>
    public Vector2 Scrolled
    {
        get => scrolled;
        set
        {
            scrolled = value;
            Place();
        }
    }

    /// <summary>How far it can be scrolled.</summary>
    public Vector2 Range
    {
        get
        {
            var range = Vector2.Max(Vector2.Zero, Content.Size - Owner.Box!.Size);
            return new(Horizontal ? range.X : 0, Vertical ? range.Y : 0);
        }
    }

    /// <summary>From 0 to 1: x 0 is the left end, y 0 the lower and 1 the upper end.</summary>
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
            Scrolled = new Vector2(value.X, 1 - value.Y) * Range;
        }
    }

    /// <summary>The finger holds it, or it still rolls.</summary>
    public bool IsMoving => isHeld || Velocity != Vector2.Zero || wheelLeft != Vector2.Zero;

    public void Stop() => Velocity = wheelLeft = Vector2.Zero;

    /// <summary>The content has grown above what can be seen, which stays where it is, also under a finger.</summary>
    public void Shift(float down)
    {
        (heldFrom.Y, lastScrolled.Y) = (heldFrom.Y + down, lastScrolled.Y + down);
        Scrolled = scrolled + new Vector2(0, down);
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
        var wanted = heldFrom + new Vector2(heldAt.X - at.X, at.Y - heldAt.Y) / new Vector2(Owner.WorldScale.X, Owner.WorldScale.Y);
        var (range, size) = (Range, Owner.Box!.Size);
        Scrolled = new(Horizontal ? Give(wanted.X, range.X, size.X) : scrolled.X, Vertical ? Give(wanted.Y, range.Y, size.Y) : scrolled.Y);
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
            Scrolled = RollOn(seconds);
        }
        lastScrolled = scrolled;
    }

    Vector2 RollOn(float seconds)
    {
        if (wheelLeft != Vector2.Zero)
        {
            var step = wheelLeft.Length() < 0.5f ? wheelLeft : wheelLeft * (1 - MathF.Exp(-Wheel * seconds));
            wheelLeft -= step;
            return scrolled + step;
        }
        var next = scrolled + Velocity * new Vector2(-1, 1) * seconds;
        var inside = Vector2.Clamp(next, Vector2.Zero, Range);
        Velocity *= MathF.Pow(next == inside ? Roll : Roll / 1000, seconds);
        if (Velocity.Length() < 10)
            Velocity = Vector2.Zero;
        var beyond = next - inside;
        return beyond.Length() < 0.5f ? inside : inside + beyond * MathF.Exp(-Return * seconds);
    }

    /// <summary>Beyond an end the content follows the finger less and less.</summary>
    static float Give(float wanted, float range, float size)
    {
        var beyond = wanted < 0 ? wanted : wanted > range ? wanted - range : 0;
        return wanted - beyond + beyond / (1 + Math.Abs(beyond) / size * 2) * 0.55f;
    }

    void Place()
    {
        if (Owner?.Box is not { } box || Content == null)
            return;
        var (corner, size) = (box.Corner, Content.Size);
        var left = corner.X - (Horizontal ? scrolled.X : 0);
        var top = corner.Y + box.Size.Y + (Vertical ? scrolled.Y : 0);
        var place = Content.Owner.LocalPosition;
        Content.Owner.LocalPosition = new(Horizontal ? left + Content.Pivot.X * size.X : place.X,
            Vertical ? top - (1 - Content.Pivot.Y) * size.Y : place.Y, place.Z);
    }
}
