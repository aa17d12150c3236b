using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Play;

namespace CoachHop.Game.Board;

/// <summary>
/// A seat in the scene. What it is stands on the board, under <see cref="Number"/>; here is how it moves. The object's origin is the
/// middle of all its cells, around which it leans and bounces.
/// </summary>
public sealed partial class Seat : Component
{
    readonly List<Customer> riders = [];
    SeatLook look = null!;
    bool hasBase, wasGrey;

    public SeatPanel Panel { get; internal set; } = null!;

    /// <summary>Its number on the board.</summary>
    public int Number { get; internal set; }

    /// <summary>The rules' view of it.</summary>
    public ref readonly BoardSeat State => ref Panel.State.Seat(Number);

    /// <summary>The anchor cell.</summary>
    public int seatNumber => State.Cell;

    /// <summary>Facing 0..3, in quarter turns.</summary>
    public int turnNumber => State.Facing;

    public int colorNumber => State.Color;
    public bool doubleSeat => State.Shape == SeatShape.Double;
    public bool tripleSeat => State.Shape == SeatShape.Triple;
    public bool fourSeater => State.Shape == SeatShape.Four;
    public bool isFirstClass => State.Shape == SeatShape.FirstClass;

    /// <summary>Cannot be moved, for whatever reason lies in the seat itself.</summary>
    public bool staticSeat => State.Is(SeatMarks.Immovable & ~SeatMarks.Locked);

    /// <summary>Grey until the brush has painted it.</summary>
    public bool isGrey => State.Is(SeatMarks.Grey);

    /// <summary>The brush has been used on it.</summary>
    public bool changedColor => State.Is(SeatMarks.Painting);

    public bool isLocked => State.Is(SeatMarks.Locked);
    public bool iceSeat => State.Ice > 0;
    public int iceCount => State.Ice;
    public bool vanishSeat => State.Is(SeatMarks.Rocket);
    public bool rocketInitiated => State.Is(SeatMarks.Launched);
    public bool splitSeat => State.Is(SeatMarks.Zipper);
    public bool transparentSeat => State.Is(SeatMarks.Transparent);
    public bool soforKoltugu => State.Color == CustomerF.Driver;
    public bool yasliKoltugu => State.Color == CustomerF.Elderly;

    /// <summary>Under a closed hatch, where nobody knows of it.</summary>
    public bool isHidden => State.Is(SeatMarks.Hidden);

    /// <summary>Somebody is on the way to it.</summary>
    public bool customerWaiting => State.OnTheWay > 0;

    public int gelenCustomerCount => State.OnTheWay;

    public SeatArea activeSeatArea => Panel.seatAreaList[seatNumber];

    /// <summary>The one armrest that the design gives it.</summary>
    public Armrest Armrest { get; private set; }

    /// <summary>It stands on a base, as those along a wall do. The brush frees a grey one from it.</summary>
    public bool seatAltOn => hasBase && (!wasGrey || isGrey && !changedColor);

    /// <summary>Everybody who sits on it or is on the way.</summary>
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

    /// <summary>First class gets a film as soon as its passenger sits.</summary>
    public void ScreenAnimation()
    {
        if (isFirstClass)
            look.ShowScreen();
    }

    /// <summary>Those who sit on it or are just jumping onto it. They move along with it.</summary>
    public IReadOnlyList<Customer> Riders => riders;

    /// <summary>From the anchor cell's centre to the middle of all cells, on the floor.</summary>
    public Vector2 Middle => State.Shape.Middle(State.Facing) * Vehicle.Pitch;

    /// <summary>Where a place is, seen from the seat's middle.</summary>
    public Vector3 PlaceOf(int place)
    {
        // First class is one place on two cells, with its backrest on the anchor.
        var (column, row) = State.Shape.Place(State.Facing, isFirstClass ? 0 : place);
        return SeatPanel.OnFloor(new Vector2(-column, -row) * Vehicle.Pitch - Middle);
    }

    /// <summary>The far ones come first, since the near ones cover them.</summary>
    internal void Add(Customer rider, int place)
    {
        var next = riders.FindIndex(other => PlaceOf(other.Place).Z < PlaceOf(place).Z);
        riders.Insert(next < 0 ? riders.Count : next, rider);
    }

    internal void Remove(Customer rider) => riders.Remove(rider);

    protected override void OnCreate()
    {
        look = Owner.Add<SeatLook>(it => it.Seat = this);
        Owner.LocalPosition = Home;
    }
}
