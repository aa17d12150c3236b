using System.Numerics;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>Shows the passengers of a level, who stand in lines, walk to seats and sit down. The board decides who goes where.</summary>
public sealed partial class CustomerControl : Component
{
    /// <summary>The passengers, in the order of their numbers on the board in play.</summary>
    readonly List<Customer> customers = [];

    /// <summary>The passengers who are walking or jumping to a seat.</summary>
    readonly List<Customer> moving = [];

    SeatPanel? panel;
    Customer? lastSeated;

    /// <summary>
    /// How many passengers have sat down since a move that let several aboard. The note that sounds for the next one rises with this
    /// number. -1 while no notes are due.
    /// </summary>
    int notesPlayed = -1;

    public static CustomerControl? instance => World.Current.Instance<CustomerControl>();

    /// <summary>
    /// The multipliers that the combos of this level have reached. In a combo, several passengers board in a row and bring more tickets for
    /// an event.
    /// </summary>
    public List<int> comboCountList = [];

    /// <summary>The number of passengers who still stand in a line.</summary>
    public int WaitingCount => panel == null ? 0 : Enumerable.Range(0, panel.State.DoorCount).Sum(panel.State.WaitingCount);

    /// <summary>The passengers who still stand in a line, except those whose colour is hidden from the player.</summary>
    public IEnumerable<Customer> Waiting => panel == null ? []
        : Enumerable.Range(0, panel.State.DoorCount).SelectMany(door => LineAt(panel, door)).Where(customer => !customer.locked);

    /// <summary>All passengers on the seats of the vehicle in play.</summary>
    public List<Customer> Aboard => customers.FindAll(customer => customer.Seat != null);

    public Customer? Passenger(int number) => number >= 0 && number < customers.Count ? customers[number] : null;

    /// <summary>The first passenger in the line at a door, or null if nobody waits there.</summary>
    public Customer? FirstInLine(int door) =>
        panel != null && door < panel.State.DoorCount ? Passenger(panel.State.FirstInLine(door)) : null;

    List<Customer> LineAt(SeatPanel panel, int door)
    {
        var first = panel.State.FirstInLine(door);
        return first < 0 ? [] : customers.Slice(first, panel.State.WaitingCount(door));
    }

    /// <summary>Lines up the passengers at a vehicle. Those who still wait at door 1 of the previous vehicle go on to this one.</summary>
    public void CustomerReady(SeatPanel panel)
    {
        var waiting = this.panel is { } before ? LineAt(before, 0) : [];
        // Testers can send a vehicle off before it's full. The passengers who should have been aboard have no seat in this one, so they
        // disappear.
        var late = Math.Max(0, waiting.Count - panel.State.WaitingCount(0));
        foreach (var customer in waiting[..late])
            customer.Owner.Destroy();
        customers.Clear();
        customers.AddRange(waiting[late..]);
        for (var door = 0; door < panel.State.DoorCount; door++)
            while (customers.Count < panel.State.FirstInLine(door) + panel.State.WaitingCount(door))
                customers.Add(Create(panel.EntryOf(customers.Count), door, panel));
        LineUp(panel);
    }

    /// <summary>
    /// Puts all passengers immediately where the board says they are. Called when the board has gone back to an earlier state.
    /// </summary>
    internal void TakePlaces()
    {
        moving.Clear();
        foreach (var customer in customers)
            customer.StandAgain(Owner);
        foreach (var seat in panel!.Seats.Where(seat => seat.IsAlive))
            for (var place = 0; place < seat.State.Shape.Capacity(); place++)
                if (seat.State.IsTaken(place))
                    customers[seat.State.Sitters[place]].TakeSeat(seat, place);
        LineUp(panel);
    }

    /// <summary>
    /// Makes the first passenger of a line jump onto the free place on this cell, as the jump booster does. Returns false if that isn't
    /// possible.
    /// </summary>
    public bool JumpCustomer(int door, SeatArea area) => panel!.State.Jump(door, area.seatNumber);

    /// <summary>Moves the lines, and everybody who is on the way to a seat, to where they are at this time of the board.</summary>
    internal void MovePassengers(double time)
    {
        MoveLines(time);
        foreach (var customer in moving)
            customer.Move(time);
        moving.RemoveAll(static customer => customer.HasLanded);
    }

    /// <summary>Makes the first passenger of a line walk to a seat.</summary>
    internal void PullCustomer(in BoardEvent setOff, ReadOnlySpan<byte> path, Seat seat)
    {
        var customer = customers[setOff.Passenger];
        var from = new Vector2(customer.Owner.LocalPosition.X, customer.Owner.LocalPosition.Z);
        customer.Walk(new(panel!.Vehicle, from, path, setOff.Time, setOff.Seconds, panel.State.Times.JumpReach));
        moving.Add(customer);
        BeginMovingUp(setOff);
        SoundManager.instance?.CustomerSeatMove();
        EventBus.Instance.Fire(new CustomerEnteredBus(customer, seat));
    }

    /// <summary>Makes the first passenger of a line fly to a seat, thrown by the jump booster.</summary>
    internal void ThrowCustomer(in BoardEvent jump, Seat seat)
    {
        var customer = customers[jump.Passenger];
        var position = seat.PositionOf(panel!.State.PlaceAt(jump.Seat, jump.Cell));
        customer.Fly(seat.Owner.LocalPosition + position, jump.Time, jump.Seconds);
        moving.Add(customer);
        BeginMovingUp(jump);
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
        if (notesPlayed >= 0)
            SoundManager.instance?.RisingNote(notesPlayed++);
        EventHooks.OnPassengerSeated(customer);
    }

    protected override void OnCreate()
    {
        touchedAt = World.Clock.Time;
        this.Listen<SeatMove>(BeginMelody);
        for (var door = 0; door < 2; door++)
            Owner.Add<LineCount>(count => (count.CustomerControl, count.Door) = (this, door));
    }

    /// <summary>
    /// Begins a rising melody if the move lets several passengers aboard. Each passenger who sits down adds a note. If passengers of an
    /// earlier move are still walking, their melody goes on instead.
    /// </summary>
    void BeginMelody(SeatMove move)
    {
        if (notesPlayed < 0 || moving.Count == 0)
            notesPlayed = move.TotalCustomerSitCount > 1 ? 0 : -1;
    }
}
