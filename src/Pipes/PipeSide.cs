/*
 * Calculates with the sides of a cell, singly or as a set of bits. A side's number is also its bit
 * position, so a clockwise turn adds to the number or shifts the bits.
 */
using System.Numerics;

namespace CoachHop.Pipes;

/// <summary>The sides of a cell, clockwise.</summary>
public enum PipeSide
{
    Up,
    Right,
    Down,
    Left,
}

/// <summary>Several sides of a cell.</summary>
[Flags]
public enum PipeSides
{
    None = 0,
    Up = 1 << PipeSide.Up,
    Right = 1 << PipeSide.Right,
    Down = 1 << PipeSide.Down,
    Left = 1 << PipeSide.Left,
}

public static class PipeSideExtensions
{
    public static readonly PipeSide[] All = [PipeSide.Up, PipeSide.Right, PipeSide.Down, PipeSide.Left];

    /// <summary>
    /// The mask wraps round both ways: Left plus 1 gives Up, and Up minus 1 gives Left.
    /// </summary>
    public static PipeSide Turn(this PipeSide side, int quarters) => (PipeSide)((int)side + quarters & 3);

    public static PipeSides ToSides(this PipeSide side) => (PipeSides)(1 << (int)side);

    public static PipeSide Opposite(this PipeSide side) => side.Turn(2);

    public static PipeSides Turn(this PipeSides sides, int quarters)
    {
        // Bits shifted past Left come back at Up: Up and Left (9) become 18, then 18 | 1 masked to
        // 3, Up and Right.
        var turned = (int)sides << (quarters & 3);
        return (PipeSides)((turned | turned >> 4) & 15);
    }

    public static bool Has(this PipeSides sides, PipeSide side) => ((int)sides >> (int)side & 1) != 0;

    public static int Count(this PipeSides sides) => BitOperations.PopCount((uint)sides);
}
