namespace CoachHop.Pipes;

public enum FlowEventKind
{
    /// <summary>A quarter turn is over, and the piece is open to other sides.</summary>
    Turned,

    /// <summary>Water begins to run through a pipe.</summary>
    Entered,

    /// <summary>An end is full of water of its colour, or begins to run dry again.</summary>
    EndFull,
    EndLost,

    /// <summary>Every end is joined to its colour. From now on nothing can be turned, and the stage counts as solved.</summary>
    Solved,

    /// <summary>The water has arrived at all ends of a solved stage.</summary>
    Arrived,
}

/// <summary>
/// Something that happened on the board, at the board's own <see cref="Time"/>: on a long frame that lies before the frame's end.
/// The cell is -1 where all of the board is meant.
/// </summary>
public readonly record struct FlowEvent(FlowEventKind Kind, int Cell, double Time);
