using CoachHop.Game.Board;

namespace CoachHop.Game.Tools;

/// <summary>Who waits at the doors.</summary>
partial class Blueprint
{
    /// <summary>All kinds of passengers: seven colours, the driver and the elderly.</summary>
    public static readonly IReadOnlyList<int> Kinds = [0, 1, 2, 3, 4, 5, 6, CustomerF.Driver, CustomerF.Elderly];

    public List<CustomerF> Line(int door) => door == 0 ? Design.customerSiralistesi : Design.customerSiralistesi2;

    /// <summary>Everybody who can get in. Who stands at a door that isn't used takes no place.</summary>
    public IEnumerable<CustomerF> Waiting => Line(0).Concat(Design.secondDoor ? Line(1) : []);

    public int Places => Design.seatData.Sum(seat => (seat.Shape() ?? SeatShape.Single).Capacity());

    /// <summary>The places for a kind of passenger that nobody waits for. A clear seat offers those of its own colour.</summary>
    public int Free(int kind) =>
        Design.seatData.Where(seat => seat.colorNumber == kind).Sum(seat => (seat.Shape() ?? SeatShape.Single).Capacity())
        - Waiting.Count(passenger => passenger.customerSiralistesi == kind);

    /// <summary>Lets somebody join a line, if there is a place for him.</summary>
    public bool Add(int door, int kind)
    {
        if (Free(kind) <= 0)
            return false;
        Line(door).Add(new() { customerSiralistesi = kind });
        return true;
    }

    /// <summary>Somebody for every free place joins a line, in any order.</summary>
    public void Fill(int door, Random random)
    {
        while (Kinds.Where(kind => Free(kind) > 0).ToList() is { Count: > 0 } missing)
            Add(door, missing[random.Next(missing.Count)]);
    }
}
