namespace CoachHop.Game.Board;

public enum BoardEventKind
{
    /// <summary>A passenger left his line and walks to a seat, <c>Seconds</c> long. The way is in <see cref="BoardEvents.Path"/>.</summary>
    SetOff,

    /// <summary>The jump booster threw the head of a line towards a cell.</summary>
    JumpedOff,

    /// <summary>The next passenger now stands at the head of the line at <c>Door</c>.</summary>
    MovedUp,

    /// <summary>A passenger reached his seat and begins to sit down.</summary>
    SatDown,

    /// <summary>A passenger has landed on his place.</summary>
    Landed,

    /// <summary>The first sitter broke a seat's lock.</summary>
    Unlocked,

    /// <summary>The ice on a seat still lasts for <c>Count</c> sitters; at 0 it has just broken.</summary>
    IceCounted,

    /// <summary><c>Hole</c> still waits for <c>Count</c> passengers of the colour of <c>Passenger</c>.</summary>
    HoleCounted,

    /// <summary>A hole has counted everybody and opens, <c>Seconds</c> long.</summary>
    HoleOpening,
    HoleOpened,

    /// <summary>Both places of a zipper seat are taken; it comes apart in <c>Seconds</c>.</summary>
    Unzipping,

    /// <summary>A double seat became two singles, <c>NewSeat</c> and the one after it.</summary>
    Split,

    /// <summary>A rocket seat flies off with everybody on it.</summary>
    Launched,

    /// <summary>A launched seat's cells are free.</summary>
    Gone,

    /// <summary>A transparent seat took the colour of its tiles, or lost it.</summary>
    Colored,

    /// <summary>A grey seat has been painted and can be moved.</summary>
    Painted,

    /// <summary>The expander is open and passengers go on.</summary>
    Expanded,

    /// <summary>The held seat went back to where it was picked up.</summary>
    PutBack,

    /// <summary>Every place is taken and everybody has landed.</summary>
    Won,
}

/// <summary>
/// Something that happened on the board, at the board's own <see cref="Time"/>: on a long frame that lies before the frame's end.
/// What a kind doesn't need is -1 or 0.
/// </summary>
public readonly record struct BoardEvent(BoardEventKind Kind, double Time)
{
    public int Door { get; init; } = -1;
    public int Passenger { get; init; } = -1;
    public int Seat { get; init; } = -1;
    public int NewSeat { get; init; } = -1;
    public int Place { get; init; } = -1;
    public int Cell { get; init; } = -1;
    public int Hole { get; init; } = -1;
    public int Count { get; init; }
    public double Seconds { get; init; }

    /// <summary>Where its path lies in <see cref="BoardEvents"/>.</summary>
    internal int PathStart { get; init; }
    internal int PathLength { get; init; }
}

/// <summary>What happened on a board, in order, until somebody takes it. Its memory is used again and again.</summary>
public sealed class BoardEvents
{
    readonly List<BoardEvent> events = [];
    readonly List<byte> paths = [];
    int taken;

    /// <summary>Takes the oldest event. New ones may come in between, also from whoever handles this one.</summary>
    public bool Next(out BoardEvent next)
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

    /// <summary>The cells that a passenger walks over, from the door to his seat. Valid until the next event is taken.</summary>
    public ReadOnlySpan<byte> Path(BoardEvent setOff) =>
        System.Runtime.InteropServices.CollectionsMarshal.AsSpan(paths).Slice(setOff.PathStart, setOff.PathLength);

    internal void Add(BoardEvent happened, ReadOnlySpan<byte> path = default)
    {
        events.Add(path.IsEmpty ? happened : happened with { PathStart = paths.Count, PathLength = path.Length });
        paths.AddRange(path);
    }
}
