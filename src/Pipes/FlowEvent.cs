namespace CoachHop.Pipes;

public enum FlowEventKind
{
    /// <summary>A quarter turn is over, and the piece is open to other sides.</summary>
    Turned,

    /// <summary>Water begins to run through a pipe.</summary>
    Entered,

    /// <summary>A fountain is full of water of its colour.</summary>
    EndFull,

    /// <summary>A fountain begins to run dry again.</summary>
    EndLost,

    /// <summary>
    /// Every fountain is joined to a source of its colour. From now on nothing can be turned, and the level counts as solved.
    /// </summary>
    Solved,

    /// <summary>The water has arrived at all fountains of a solved level.</summary>
    Arrived,
}

/// <summary>
/// Something that happened on the board of the pipe game. <see cref="Time"/> is the exact moment, in seconds since the board was built. The
/// cell is -1 for events that concern the whole board.
/// </summary>
public readonly record struct FlowEvent(FlowEventKind Kind, int Cell, double Time);
