using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Play;

namespace CoachHop.Game.Board;

/// <summary>
/// A seat in the scene. This class moves it, while its cell, colour and passengers are in <see cref="State"/>. The object's origin is the
/// middle of all its cells, around which the seat leans and bounces.
/// </summary>
public sealed partial class Seat : Component
{
    readonly List<Customer> riders = [];
    SeatLook look = null!;
    bool hasBase, wasGrey;

    public SeatPanel Panel { get; internal set; } = null!;

    /// <summary>The seat's index among all seats of the board.</summary>
    public int Number { get; internal set; }

    /// <summary>The seat's cell, colour, passengers and other facts that matter for the rules of the game.</summary>
    public ref readonly BoardSeat State => ref Panel.State.Seat(Number);

    /// <summary>The number of the seat's anchor cell. The seat's shape and direction decide which other cells it covers.</summary>
    public int seatNumber => State.AnchorCell;

    /// <summary>The direction in which the seat faces: 0 is the front, 1 the right, 2 the back and 3 the left.</summary>
    public int turnNumber => State.Facing;

    public int colorNumber => State.Color;
    public bool doubleSeat => State.Shape == SeatShape.Double;
    public bool tripleSeat => State.Shape == SeatShape.Triple;
    public bool fourSeater => State.Shape == SeatShape.Four;
    public bool isFirstClass => State.Shape == SeatShape.FirstClass;

    /// <summary>
    /// Whether the seat can't be moved because it's grey, under a hatch, being painted or split by its zipper, flying off, or gone. Locks
    /// and ice don't count.
    /// </summary>
    public bool staticSeat => State.Is(SeatMarks.Immovable & ~SeatMarks.Locked);

    /// <summary>Whether the seat is grey. It stays grey until the brush booster has painted it.</summary>
    public bool isGrey => State.Is(SeatMarks.Grey);

    /// <summary>Whether the brush booster is painting the seat at this moment.</summary>
    public bool changedColor => State.Is(SeatMarks.Painting);

    public bool isLocked => State.Is(SeatMarks.Locked);
    public bool iceSeat => State.IceCount > 0;
    public int iceCount => State.IceCount;
    public bool vanishSeat => State.Is(SeatMarks.Rocket);
    public bool rocketInitiated => State.Is(SeatMarks.Launched);
    public bool splitSeat => State.Is(SeatMarks.Zipper);
    public bool transparentSeat => State.Is(SeatMarks.Transparent);

    /// <summary>Whether this is a seat for the driver.</summary>
    public bool soforKoltugu => State.Color == CustomerF.Driver;

    /// <summary>Whether this is a seat for an elderly passenger.</summary>
    public bool yasliKoltugu => State.Color == CustomerF.Elderly;

    /// <summary>Whether the seat is under a hatch that hasn't fully opened yet.</summary>
    public bool isHidden => State.Is(SeatMarks.Hidden);

    /// <summary>Whether any passenger is on the way to the seat.</summary>
    public bool customerWaiting => State.OnTheWayCount > 0;

    /// <summary>How many passengers are on the way to the seat.</summary>
    public int gelenCustomerCount => State.OnTheWayCount;

    public SeatArea activeSeatArea => Panel.seatAreaList[seatNumber];

    /// <summary>The armrest that the level design adds to one side of the seat, if any.</summary>
    public Armrest Armrest { get; private set; }

    /// <summary>
    /// Whether the seat stands on a base. Some seats along the walls of the metro do. A grey seat loses its base when the brush booster
    /// paints it.
    /// </summary>
    public bool seatAltOn => hasBase && !IsPainted;

    /// <summary>Whether the brush booster has painted the seat, or is painting it, since <see cref="SeatAltControl"/> was called.</summary>
    bool IsPainted => wasGrey && (!isGrey || changedColor);

    /// <summary>The passengers who sit on the seat or are on the way to it.</summary>
    public List<Customer> customerSittingList
    {
        get
        {
            var all = new List<Customer>();
            for (var place = 0; place < State.Shape.Capacity(); place++)
                if (State.IsTaken(place) && CustomerControl.instance?.Passenger(State.Sitters[place]) is { } customer)
                    all.Add(customer);
            return all;
        }
    }

    public bool isFull() => State.IsFull;

    /// <summary>Shows a screen with a film if this is a first-class seat. Called when a passenger sits down.</summary>
    public void ScreenAnimation()
    {
        if (isFirstClass)
            look.ShowScreen();
    }

    /// <summary>
    /// The passengers who sit on the seat or are jumping onto it, beginning with those farthest from the viewer. They move along with the
    /// seat.
    /// </summary>
    public IReadOnlyList<Customer> Riders => riders;

    /// <summary>Offset from the middle of the anchor cell to the middle of all the seat's cells, on the vehicle's floor.</summary>
    public Vector2 MiddleOffset => State.Shape.Middle(State.Facing) * Vehicle.Pitch;

    /// <summary>Returns the position of one of the seat's places, relative to the middle of the seat.</summary>
    public Vector3 PositionOf(int place)
    {
        // A first-class seat covers two cells, but its only place is on the anchor cell, where the backrest is.
        var (column, row) = State.Shape.PlaceOffset(State.Facing, isFirstClass ? 0 : place);
        return SeatPanel.OnFloor(new Vector2(-column, -row) * Vehicle.Pitch - MiddleOffset);
    }

    /// <summary>
    /// Adds a passenger to <see cref="Riders"/>. Those nearest to the viewer must be last, because they are drawn over the others.
    /// </summary>
    internal void Add(Customer rider, int place)
    {
        var next = riders.FindIndex(other => PositionOf(other.Place).Z < PositionOf(place).Z);
        riders.Insert(next < 0 ? riders.Count : next, rider);
    }

    internal void Remove(Customer rider) => riders.Remove(rider);

    protected override void OnCreate()
    {
        look = Owner.Add<SeatLook>(it => it.Seat = this);
        Owner.LocalPosition = Home;
    }
}
