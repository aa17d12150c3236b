namespace CoachHop.Board;

public enum BoardEventKind
{
    /// <summary>
    /// A passenger left the line and walks to a seat, which takes <c>Seconds</c>. <see cref="BoardEvents.Path"/> returns the way.
    /// </summary>
    SetOff,

    /// <summary>The jump booster threw the first passenger of a line towards a cell.</summary>
    JumpedOff,

    /// <summary>The next passenger now stands at the head of the line at <c>Door</c>.</summary>
    MovedUp,

    /// <summary>A passenger reached a seat and begins to sit down.</summary>
    SatDown,

    /// <summary>A passenger has landed on a seat.</summary>
    Landed,

    /// <summary>The first passenger on a locked seat has unlocked it.</summary>
    Unlocked,

    /// <summary>The ice on a seat now breaks after <c>Count</c> more passengers have sat down anywhere. At 0, it has just broken.</summary>
    IceCountChanged,

    /// <summary>
    /// A passenger for whom a closed hatch was waiting has sat down. The hatch still waits for <c>Count</c> more of the same colour.
    /// </summary>
    HatchCountChanged,

    /// <summary>All passengers for whom a hatch was waiting have sat down. The hatch opens, which takes <c>Seconds</c>.</summary>
    HatchOpening,
    HatchOpened,

    /// <summary>Both passengers of a zipper seat have landed. The seat comes apart after <c>Seconds</c>.</summary>
    Unzipping,

    /// <summary>A double seat became two singles: <c>NewSeat</c> and the seat with the next number.</summary>
    Split,

    /// <summary>A rocket seat flies off with everybody on it.</summary>
    Launched,

    /// <summary>A rocket seat has flown off, and its cells are free.</summary>
    Gone,

    /// <summary>A glass seat took the colour of the tiles under it, or lost its colour.</summary>
    Colored,

    /// <summary>The brush has finished painting a grey seat.</summary>
    Painted,

    /// <summary>The expander is open, and passengers can set off again.</summary>
    Expanded,

    /// <summary>The seat that the player was dragging went back to where it was picked up.</summary>
    PutBack,

    /// <summary>All seats are full and everybody has sat down, so the vehicle is won.</summary>
    Won,
}

/// <summary>
/// Something that happened on the board. <see cref="Time"/> is the board's time at that moment, which can be before the end of the frame.
/// Numbers that a kind of event doesn't need are -1 or 0.
/// </summary>
public readonly record struct BoardEvent(BoardEventKind Kind, double Time)
{
    public int Door { get; init; } = -1;
    public int Passenger { get; init; } = -1;
    public int Seat { get; init; } = -1;
    public int NewSeat { get; init; } = -1;
    public int Place { get; init; } = -1;
    public int Cell { get; init; } = -1;
    public int Hatch { get; init; } = -1;
    public int Count { get; init; }
    public double Seconds { get; init; }

    /// <summary>Index of the first cell of the passenger's path among the cells that <see cref="BoardEvents"/> stores.</summary>
    internal int PathStart { get; init; }
    internal int PathLength { get; init; }
}

/// <summary>
/// Stores what happens on a board, in order, until the caller fetches it. The lists are reused, so that adding an event seldom allocates
/// memory.
/// </summary>
public sealed class BoardEvents
{
    readonly List<BoardEvent> events = [];
    readonly List<byte> paths = [];
    int taken;

    /// <summary>
    /// Removes and returns the oldest event, or returns false if there is none. New events may be added even while the caller handles one.
    /// </summary>
    public bool TryTake(out BoardEvent next)
    {
        if (taken < events.Count)
        {
            next = events[taken++];
            return true;
        }
        next = default;
        taken = 0;
        events.Clear();
        paths.Clear();
        return false;
    }

    /// <summary>
    /// The cells over which a passenger walks from the door to the seat. Valid until <see cref="TryTake"/> returns false.
    /// </summary>
    public ReadOnlySpan<byte> Path(BoardEvent setOff) =>
        System.Runtime.InteropServices.CollectionsMarshal.AsSpan(paths).Slice(setOff.PathStart, setOff.PathLength);

    internal void Add(BoardEvent happened, ReadOnlySpan<byte> path = default)
    {
        events.Add(path.IsEmpty ? happened : happened with { PathStart = paths.Count, PathLength = path.Length });
        paths.AddRange(path);
    }
}
