using CoachHop.Board;

namespace CoachHop.Game.Tools;

// The passengers who wait at the doors.
partial class Blueprint
{
    /// <summary>All kinds of passengers: seven colours, the driver and the elderly.</summary>
    public static readonly IReadOnlyList<int> PassengerKinds = [0, 1, 2, 3, 4, 5, 6, CustomerF.Driver, CustomerF.Elderly];

    public List<CustomerF> Line(int door) => door == 0 ? Design.customerSiralistesi : Design.customerSiralistesi2;

    /// <summary>
    /// All passengers who can get into the vehicle. Passengers at the second door don't count if the level doesn't use that door.
    /// </summary>
    public IEnumerable<CustomerF> Waiting => Line(0).Concat(Design.secondDoor ? Line(1) : []);

    public int PlaceCount => Design.seatData.Sum(seat => (seat.Shape() ?? SeatShape.Single).Capacity());

    /// <summary>
    /// Returns how many places are still free for passengers of this kind, or a negative number if more of them wait than there are places.
    /// A glass seat counts as a seat of the colour that the design gives it.
    /// </summary>
    public int FreePlaces(int kind) =>
        Design.seatData.Where(seat => seat.colorNumber == kind).Sum(seat => (seat.Shape() ?? SeatShape.Single).Capacity())
        - Waiting.Count(passenger => passenger.customerSiralistesi == kind);

    /// <summary>Adds a passenger to a line, if there is still a place for one of this kind.</summary>
    public bool Add(int door, int kind)
    {
        if (FreePlaces(kind) <= 0)
            return false;
        Line(door).Add(new() { customerSiralistesi = kind });
        return true;
    }

    /// <summary>Adds a passenger to a line for every free place, in random order.</summary>
    public void Fill(int door, Random random)
    {
        while (PassengerKinds.Where(kind => FreePlaces(kind) > 0).ToList() is { Count: > 0 } missing)
            Add(door, missing[random.Next(missing.Count)]);
    }
}
