using System.Runtime.CompilerServices;

namespace CoachHop.Board;

/// <summary>One number for each of the seven colours.</summary>
[InlineArray(7)]
public struct ColorCounts
{
    short count;
}

/// <summary>
/// A hatch over some cells of a <see cref="BoardState"/>, with the number of passengers of each colour that it still waits for.
/// </summary>
public struct BoardHatch
{
    public ulong Cells;
    public ColorCounts Counts;

    /// <summary>Whether all passengers for whom the hatch was waiting have sat down. The hatch is then opening or already open.</summary>
    public bool IsOpening;
}
