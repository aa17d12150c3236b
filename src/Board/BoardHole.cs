using System.Runtime.CompilerServices;

namespace CoachHop.Game.Board;

/// <summary>One number for each of the seven colours.</summary>
[InlineArray(7)]
public struct ColorCounts
{
    short count;
}

/// <summary>A hatch over some cells of a <see cref="BoardState"/>, with the passengers it still waits for.</summary>
public struct BoardHole
{
    public ulong Cells;
    public ColorCounts Counts;

    /// <summary>Has counted everybody: it is opening or open and counts no more.</summary>
    public bool Opened;
}
