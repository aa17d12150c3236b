using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>
/// A passenger in the scene: he stands in a line, walks to his seat, jumps onto it and then moves along with it. Every movement is read
/// from the board's time, so that it looks the same at every frame rate.
/// </summary>
public sealed partial class Customer : Component
{
    /// <summary>How high he jumps onto his seat.</summary>
    const float SitHeight = 0.9f;

    CustomerMove? way;
    Vector3 from, to;
    double jumpBegin, jumpSeconds;
    float jumpHeight;

    /// <summary>Colour 0..6, driver or elderly.</summary>
    public int colorNumber;

    /// <summary>His place among all passengers of the level, which gives him his looks.</summary>
    public int Number { get; internal set; }

    public bool sofer => colorNumber == CustomerF.Driver;
    public bool yasli => colorNumber == CustomerF.Elderly;

    /// <summary>An important passenger, who can be told by his hat.</summary>
    public bool vip => Hat is not (null or Art.Hat.Festive);

    /// <summary>The festive one belongs to those who bring a ticket while there is a feast.</summary>
    public Hat? Hat { get; internal set; }

    public Outfit Outfit { get; internal set; }

    /// <summary>His colour is still covered.</summary>
    public bool locked { get; private set; }

    /// <summary>Thrown onto his seat by the jump booster.</summary>
    public bool jumped { get; private set; }

    /// <summary>The seat he sits on.</summary>
    public Seat? Seat { get; private set; }

    /// <summary>His place on it, and where he looks from there.</summary>
    public int Place { get; private set; }
    public int SeatFacing => Seat!.State.Shape.FacingOf(Seat.turnNumber, Place);

    public CustomerLook Look { get; private set; } = null!;

    /// <summary>Where he looks, in quarter turns as for seats.</summary>
    public int Facing { get; internal set; } = 2;

    public Pose Pose { get; internal set; }

    /// <summary>He is the next to go.</summary>
    public bool IsNext
    {
        get;
        internal set
        {
            field = value;
            headSince = World.Clock.Time;
        }
    }

    /// <summary>Too far back in his line to be seen.</summary>
    public bool IsOutOfSight { get; internal set; }

    internal void LockCustomer() => locked = true;

    /// <summary>Shows his colour.</summary>
    internal void UnlockCustomer()
    {
        if (!locked)
            return;
        locked = false;
        Owner.PunchScale(0.25f, 0.35, 1);
    }

    internal void Walk(CustomerMove path) => (way, IsNext) = (path, false);

    /// <summary>Flies in an arc, as the jump booster throws him.</summary>
    internal void Fly(Vector3 place, double begin, double seconds)
    {
        (jumped, IsNext, Facing) = (true, false, 2);
        Jump(place, begin, seconds, 2.4f);
    }

    /// <summary>Has reached his seat and jumps onto his place.</summary>
    internal void SitDown(Seat seat, int place, double begin, double seconds)
    {
        way = null;
        Ride(seat, place);
        Jump(seat.PlaceOf(place), begin, seconds, SitHeight);
    }

    internal void Land()
    {
        UnlockCustomer();
        (way, jumpSeconds, Pose, Facing) = (null, 0, Pose.Sit, SeatFacing);
        Feel(Mood.Joy, 0.8);
        Owner.LocalPosition = Seat!.PlaceOf(Place);
    }

    /// <summary>Sits on a seat at once.</summary>
    internal void TakeSeat(Seat seat, int place)
    {
        Ride(seat, place);
        Land();
    }

    /// <summary>Stands as if he had never left his line.</summary>
    internal void StandAgain(SceneObject lines)
    {
        Seat?.Remove(this);
        (Seat, way, jumpSeconds, jumped, IsNext) = (null, null, 0, false, false);
        (Pose, Facing) = (Pose.Stand, 2);
        Owner.SetParent(lines);
        Owner.LocalScale = Vector3.One;
        Owner.LocalAngles = Vector3.Zero;
    }

    /// <summary>Stays where he is while the seat under him becomes another one.</summary>
    internal void ChangeSeat(Seat seat)
    {
        Ride(seat, 0);
        Owner.LocalPosition = seat.PlaceOf(0);
    }

    /// <summary>Sits and moves no more by himself.</summary>
    internal bool HasLanded => way == null && jumpSeconds <= 0;

    /// <summary>Goes to where he is at this time of the board.</summary>
    internal void Move(double time)
    {
        if (way != null)
        {
            var (at, heading, steps) = way.At(time);
            Owner.LocalPosition = SeatPanel.OnFloor(at);
            Facing = MathF.Abs(heading.X) > MathF.Abs(heading.Y) ? heading.X > 0 ? 1 : 3 : heading.Y > 0 ? 0 : 2;
            Pose = Pose.Walk0 + (int)steps % 4;
            return;
        }
        if (jumpSeconds <= 0)
            return;
        var part = (float)Math.Clamp((time - jumpBegin) / jumpSeconds, 0, 1);
        Owner.LocalPosition = Vector3.Lerp(from, to, Ease.InSine(part)) + new Vector3(0, 4 * jumpHeight * part * (1 - part), 0);
        if (part > 0)
            Pose = Pose.Cheer;
        if (Seat != null && part > 0.3f)
            Facing = SeatFacing;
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
        (from, to, jumpHeight) = (Owner.LocalPosition, place, height);
        (jumpBegin, jumpSeconds) = (begin, seconds);
    }
}
