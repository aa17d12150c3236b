using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// The passengers of a level. Who stands where is decided on the board; here they stand in their lines, walk and sit down.
/// </summary>
public sealed partial class CustomerControl : Component
{
    /// <summary>By their numbers on the board in play.</summary>
    readonly List<Customer> customers = [];

    /// <summary>Those who walk or jump.</summary>
    readonly List<Customer> moving = [];

    SeatPanel? panel;
    Customer? lastSeated;

    /// <summary>How many have sat down since a drop that sent several people aboard, or -1 after any other.</summary>
    int rush = -1;

    public static CustomerControl? instance => World.Current.Instance<CustomerControl>();

    /// <summary>How many sat down in each finished combo of this level.</summary>
    public List<int> comboCountList = [];

    /// <summary>All who still stand in a line.</summary>
    public int WaitingCount => panel == null ? 0 : Enumerable.Range(0, panel.State.DoorCount).Sum(panel.State.Waiting);

    /// <summary>Those of them who show their colours.</summary>
    public IEnumerable<Customer> Waiting => panel == null ? [] : Enumerable.Range(0, panel.State.DoorCount)
        .SelectMany(door => customers.Slice(Math.Max(0, panel.State.Head(door)), panel.State.Waiting(door))).Where(customer => !customer.locked);

    /// <summary>All who have a seat in the vehicle in play.</summary>
    public List<Customer> Aboard => customers.FindAll(customer => customer.Seat != null);

    public Customer? Passenger(int number) => number >= 0 && number < customers.Count ? customers[number] : null;

    /// <summary>Who stands at the head of a door's line.</summary>
    public Customer? Head(int door) => panel != null && door < panel.State.DoorCount ? Passenger(panel.State.Head(door)) : null;

    /// <summary>Lines everybody up for a vehicle. Who still stands at door 1 from the one before goes on to this one.</summary>
    public void CustomerReady(SeatPanel panel)
    {
        var waiting = this.panel is { } before ? customers.Slice(Math.Max(0, before.State.Head(0)), before.State.Waiting(0)) : [];
        // Testers send vehicles off before they're full, and whoever should have been aboard has no seat in this one.
        var late = Math.Max(0, waiting.Count - panel.State.Waiting(0));
        foreach (var customer in waiting[..late])
            customer.Owner.Destroy();
        customers.Clear();
        customers.AddRange(waiting[late..]);
        for (var door = 0; door < panel.State.DoorCount; door++)
            while (customers.Count < panel.State.Head(door) + panel.State.Waiting(door))
                customers.Add(Create(panel.EntryOf(customers.Count), door, panel));
        LineUp(panel);
    }

    /// <summary>Puts everybody at once where the board says he is, after it has gone back to an earlier state.</summary>
    internal void TakePlaces()
    {
        moving.Clear();
        foreach (var customer in customers)
            customer.StandAgain(Owner);
        foreach (var seat in panel!.Seats)
            for (var place = 0; seat.IsAlive && place < seat.State.Shape.Capacity(); place++)
                if (seat.State.IsTaken(place))
                    customers[seat.State.Sitters[place]].TakeSeat(seat, place);
        LineUp(panel);
    }

    /// <summary>The jump booster throws the head of a line onto a free place of his colour. Returns false where he cannot go.</summary>
    public bool JumpCustomer(int door, SeatArea area) => panel!.State.Jump(door, area.seatNumber);

    /// <summary>Moves everybody who is on the way to where he is at this time of the board.</summary>
    internal void Follow(double time)
    {
        FollowLines(time);
        foreach (var customer in moving)
            customer.Move(time);
        moving.RemoveAll(static customer => customer.HasLanded);
    }

    /// <summary>The head of a line sets off to a seat.</summary>
    internal void PullCustomer(in BoardEvent setOff, ReadOnlySpan<byte> path, Seat seat)
    {
        var customer = customers[setOff.Passenger];
        var from = new Vector2(customer.Owner.LocalPosition.X, customer.Owner.LocalPosition.Z);
        customer.Walk(new(panel!.Vehicle, from, path, setOff.Time, setOff.Seconds, panel.State.Times.JumpReach));
        moving.Add(customer);
        MoveUp(setOff);
        SoundManager.instance?.CustomerSeatMove();
        EventBus.Instance.Fire(new CustomerEnteredBus(customer, seat));
    }

    /// <summary>The jump booster throws the head of a line onto a seat.</summary>
    internal void ThrowCustomer(in BoardEvent jump, Seat seat)
    {
        var customer = customers[jump.Passenger];
        var place = seat.PlaceOf(panel!.State.PlaceAt(jump.Seat, jump.Cell));
        customer.Fly(seat.Owner.LocalPosition + place, jump.Time, jump.Seconds);
        moving.Add(customer);
        MoveUp(jump);
        Startle();
    }

    internal void SitDown(in BoardEvent sitDown, Seat seat)
    {
        var customer = customers[sitDown.Passenger];
        EventBus.Instance.Fire(new CustomerSit(seat, customer, customer.jumped));
        var times = panel!.State.Times;
        customer.SitDown(seat, sitDown.Place, sitDown.Time + times.SitJump, times.SitLand - times.SitJump);
        seat.ScreenAnimation();
    }

    internal void Land(in BoardEvent landed, Seat seat)
    {
        var customer = customers[landed.Passenger];
        customer.Land();
        lastSeated = customer;
        seat.Bounce();
        SoundManager.instance?.CustomerSit();
        if (rush >= 0)
            SoundManager.instance?.RisingNote(rush++);
        EventHooks.Seated(customer);
    }

    protected override void OnCreate()
    {
        touchedAt = World.Clock.Time;
        this.Listen<SeatMove>(BeginRush);
        for (var door = 0; door < 2; door++)
            Owner.Add<LineCount>(count => (count.Lines, count.Door) = (this, door));
    }

    /// <summary>Who drops the next seat while people still walk goes on with the same tune.</summary>
    void BeginRush(SeatMove move)
    {
        if (rush < 0 || moving.Count == 0)
            rush = move.TotalCustomerSitCount > 1 ? 0 : -1;
    }
}
