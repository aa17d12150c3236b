using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>
/// A passenger in the scene, who stands in a line, walks to a seat, jumps onto it and then moves along with it. Walks and jumps follow the
/// board's time, so that they look the same at every frame rate.
/// </summary>
public sealed partial class Customer : Component
{
    /// <summary>The height of the jump onto a seat, in units of the floor.</summary>
    const float SitHeight = 0.9f;

    CustomerMove? way;
    Vector3 from, to;
    double jumpBegin, jumpSeconds;
    float jumpHeight;

    /// <summary>A colour from 0 to 6, <see cref="CustomerF.Driver"/> or <see cref="CustomerF.Elderly"/>.</summary>
    public int colorNumber;

    /// <summary>The passenger's number among all passengers of the level. It decides what the passenger looks like.</summary>
    public int Number { get; internal set; }

    /// <summary>Whether this is a driver.</summary>
    public bool sofer => colorNumber == CustomerF.Driver;

    /// <summary>Whether this is an elderly passenger.</summary>
    public bool yasli => colorNumber == CustomerF.Elderly;

    /// <summary>
    /// Whether this is an important passenger. Important passengers wear a hat. The only hat that others can wear is the festive one.
    /// </summary>
    public bool vip => Hat is not (null or Art.Hat.Festive);

    /// <summary>
    /// The passenger's hat, or null. During the summer feast, passengers who bring tickets for an event wear the festive hat.
    /// </summary>
    public Hat? Hat { get; internal set; }

    public Outfit Outfit { get; internal set; }

    /// <summary>Whether the passenger's colour is still hidden from the player.</summary>
    public bool locked { get; private set; }

    /// <summary>Whether the jump booster has thrown the passenger to a seat.</summary>
    public bool jumped { get; private set; }

    /// <summary>The seat on which the passenger sits or is about to land, or null.</summary>
    public Seat? Seat { get; private set; }

    /// <summary>The passenger's place on the seat.</summary>
    public int Place { get; private set; }

    /// <summary>The direction in which a sitting passenger looks: 0 is the front, 1 the right, 2 the back and 3 the left.</summary>
    public int SeatFacing => Seat!.State.Shape.FacingOf(Seat.turnNumber, Place);

    public CustomerLook Look { get; private set; } = null!;

    /// <summary>
    /// The direction in which the passenger's body points: 0 is the front of the vehicle, 1 the right, 2 the back and 3 the left.
    /// </summary>
    public int Facing { get; internal set; } = 2;

    public Pose Pose { get; internal set; }

    /// <summary>Whether the passenger is the first in line and the next to go.</summary>
    public bool IsNext
    {
        get;
        internal set
        {
            field = value;
            impatienceStart = World.Clock.Time;
        }
    }

    /// <summary>Whether the passenger stands too far back in the line to be seen.</summary>
    public bool IsOutOfSight { get; internal set; }

    internal void LockCustomer() => locked = true;

    /// <summary>Shows the passenger's colour, if it was hidden until now.</summary>
    internal void UnlockCustomer()
    {
        if (!locked)
            return;
        locked = false;
        Owner.PunchScale(0.25f, 0.35, 1);
    }

    internal void Walk(CustomerMove path) => (way, IsNext) = (path, false);

    /// <summary>Makes the passenger fly to a seat in an arc, thrown by the jump booster.</summary>
    internal void Fly(Vector3 place, double begin, double seconds)
    {
        jumped = true;
        IsNext = false;
        Facing = 2;
        Jump(place, begin, seconds, 2.4f);
    }

    /// <summary>Makes a passenger who has reached a seat jump onto one of its places.</summary>
    internal void SitDown(Seat seat, int place, double begin, double seconds)
    {
        way = null;
        Ride(seat, place);
        Jump(seat.PositionOf(place), begin, seconds, SitHeight);
    }

    internal void Land()
    {
        UnlockCustomer();
        way = null;
        jumpSeconds = 0;
        Pose = Pose.Sit;
        Facing = SeatFacing;
        Feel(Mood.Joy, 0.8);
        Owner.LocalPosition = Seat!.PositionOf(Place);
    }

    /// <summary>Puts the passenger on a seat immediately.</summary>
    internal void TakeSeat(Seat seat, int place)
    {
        Ride(seat, place);
        Land();
    }

    /// <summary>Puts the passenger back on their feet, as if they had never left the line.</summary>
    internal void StandAgain(SceneObject lines)
    {
        Seat?.Remove(this);
        Seat = null;
        way = null;
        jumpSeconds = 0;
        jumped = false;
        IsNext = false;
        Pose = Pose.Stand;
        Facing = 2;
        Owner.SetParent(lines);
        Owner.LocalScale = Vector3.One;
        Owner.LocalAngles = Vector3.Zero;
    }

    /// <summary>Moves the passenger from a double seat that was split to the single seat that replaces their half.</summary>
    internal void ChangeSeat(Seat seat)
    {
        Ride(seat, 0);
        Owner.LocalPosition = seat.PositionOf(0);
    }

    /// <summary>Whether the passenger is neither walking nor jumping to a seat.</summary>
    internal bool HasLanded => way == null && jumpSeconds <= 0;

    /// <summary>Moves a walking or jumping passenger to where they are at this time of the board.</summary>
    internal void Move(double time)
    {
        if (way != null)
        {
            var (at, heading, steps) = way.At(time);
            Owner.LocalPosition = SeatPanel.OnFloor(at);
            Facing = FacingAlong(heading);
            Pose = Pose.Walk0 + (int)steps % 4;
            return;
        }
        if (jumpSeconds <= 0)
            return;
        var part = (float)Math.Clamp((time - jumpBegin) / jumpSeconds, 0, 1);
        var height = 4 * jumpHeight * part * (1 - part);
        Owner.LocalPosition = Vector3.Lerp(from, to, Ease.InSine(part)) + new Vector3(0, height, 0);
        if (part > 0)
            Pose = Pose.Cheer;
        if (Seat != null && part > 0.3f)
            Facing = SeatFacing;
    }

    /// <summary>Returns the value of <see cref="Facing"/> that is nearest to the direction in which somebody walks.</summary>
    static int FacingAlong(Vector2 heading)
    {
        if (MathF.Abs(heading.X) > MathF.Abs(heading.Y))
            return heading.X > 0 ? 1 : 3;
        return heading.Y > 0 ? 0 : 2;
    }

    protected override void OnCreate() => Look = Owner.Add<CustomerLook>(look => look.Customer = this);

    void Ride(Seat seat, int place)
    {
        Seat?.Remove(this);
        (Seat, Place) = (seat, place);
        seat.Add(this, place);
        Owner.SetParent(seat.Owner);
        Owner.LocalScale = Vector3.One;
        Owner.LocalAngles = Vector3.Zero;
    }

    void Jump(Vector3 place, double begin, double seconds, float height)
    {
        from = Owner.LocalPosition;
        to = place;
        jumpHeight = height;
        (jumpBegin, jumpSeconds) = (begin, seconds);
    }
}
