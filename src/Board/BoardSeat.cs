using System.Numerics;
using System.Runtime.CompilerServices;

namespace CoachHop.Board;

/// <summary>The special kinds and states of a seat.</summary>
[Flags]
public enum SeatMarks : ushort
{
    None = 0,

    /// <summary>The seat can't be moved until the brush booster has painted it.</summary>
    Grey = 1,

    /// <summary>The seat can't be moved until a passenger sits on it.</summary>
    Locked = 2,
    Rocket = 4,
    Zipper = 8,

    /// <summary>A glass seat, which takes its colour from the tiles onto which it's dropped.</summary>
    Transparent = 16,

    /// <summary>The seat is under a closed hatch.</summary>
    Hidden = 32,

    /// <summary>The brush booster is painting the seat. Until it's done, no passenger sets off to this seat.</summary>
    Painting = 64,
    Launched = 128,
    Unzipping = 256,

    /// <summary>The seat has left the board: it flew away, became two singles or was removed.</summary>
    Gone = 512,

    Immovable = Grey | Locked | Hidden | Painting | Launched | Unzipping | Gone,
}

/// <summary>The numbers of the passengers on one seat, one for each place.</summary>
[InlineArray(4)]
public struct Sitters
{
    short passenger;
}

/// <summary>One seat of a <see cref="BoardState"/>. Its fields store a set of places as a number with one bit for each place.</summary>
public struct BoardSeat
{
    /// <summary>The cells that the seat covers. While the player drags the seat, they stay the same but count as free.</summary>
    public ulong Cells;

    /// <summary>The passengers who sit or will sit on the places in <see cref="TakenPlaces"/>.</summary>
    public Sitters Sitters;

    /// <summary>
    /// A colour from 0 to 6, <see cref="CustomerF.Driver"/>, <see cref="CustomerF.Elderly"/>, or -1 for a glass seat without a colour.
    /// </summary>
    public short Color;

    /// <summary>Number of passengers who must still sit down, on any seat, before this seat's ice breaks.</summary>
    public short IceCount;

    public SeatMarks Marks;
    public SeatShape Shape;
    public byte Facing;

    /// <summary>The cell under the seat's place 0, which is called its anchor.</summary>
    public byte AnchorCell;

    /// <summary>Places on which a passenger sits or will sit.</summary>
    public byte TakenPlaces;

    /// <summary>Places whose passenger hasn't reached the seat yet.</summary>
    public byte AwaitedPlaces;

    public byte SeatedPlaces;

    /// <summary>Number of passengers who sit on the seat or are on their way to it.</summary>
    public readonly int PassengerCount => BitOperations.PopCount(TakenPlaces);

    public readonly int SeatedCount => BitOperations.PopCount(SeatedPlaces);

    /// <summary>
    /// Number of passengers who are still walking to this seat or sitting down on it. Meanwhile, the player can't pick the seat up.
    /// </summary>
    public readonly int OnTheWayCount => PassengerCount - SeatedCount;

    public readonly bool IsFull => PassengerCount == Shape.Capacity();

    public readonly bool CanBePickedUp =>
        (Marks & SeatMarks.Immovable) == 0 && IceCount == 0 && OnTheWayCount == 0 && Color != CustomerF.Driver;

    public readonly bool Is(SeatMarks mark) => (Marks & mark) != 0;

    public readonly bool IsTaken(int place) => (TakenPlaces >> place & 1) != 0;
}
