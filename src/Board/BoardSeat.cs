using System.Numerics;
using System.Runtime.CompilerServices;

namespace CoachHop.Game.Board;

/// <summary>What is special about a seat.</summary>
[Flags]
public enum SeatMarks : ushort
{
    None = 0,

    /// <summary>Cannot be moved until the brush has painted it.</summary>
    Grey = 1,

    /// <summary>Cannot be moved until somebody sits on it.</summary>
    Locked = 2,
    Rocket = 4,
    Zipper = 8,

    /// <summary>Takes its colour from the tiles under it.</summary>
    Transparent = 16,

    /// <summary>Under a closed hatch.</summary>
    Hidden = 32,

    /// <summary>The brush is sweeping over it; nobody sits down meanwhile.</summary>
    Painting = 64,
    Launched = 128,
    Unzipping = 256,

    /// <summary>Has left the board: flown away, or replaced by two singles.</summary>
    Gone = 512,

    Immovable = Grey | Locked | Hidden | Painting | Launched | Unzipping | Gone,
}

/// <summary>One passenger number for each place of a seat.</summary>
[InlineArray(4)]
public struct Sitters
{
    short passenger;
}

/// <summary>One seat of a <see cref="BoardState"/>. Sets of places are numbers with a bit for each place.</summary>
public struct BoardSeat
{
    /// <summary>The cells it stands on; also while it is held, when they are free for all others.</summary>
    public ulong Cells;

    /// <summary>Who sits or will sit on each place of <see cref="Taken"/>.</summary>
    public Sitters Sitters;

    /// <summary>Colour 0..6, driver, elderly, or -1 while a transparent seat shows none.</summary>
    public short Color;

    /// <summary>How many more must sit down anywhere before its ice breaks.</summary>
    public short Ice;

    public SeatMarks Marks;
    public SeatShape Shape;
    public byte Facing;

    /// <summary>The anchor cell.</summary>
    public byte Cell;

    /// <summary>Places that are promised to somebody; of these, where he is still walking, and where he has landed.</summary>
    public byte Taken, Walking, Seated;

    /// <summary>Everybody who sits on it or is on the way.</summary>
    public readonly int Count => BitOperations.PopCount(Taken);

    public readonly int SeatedCount => BitOperations.PopCount(Seated);

    /// <summary>Passengers who have not landed yet. Until then the seat stays where it is.</summary>
    public readonly int OnTheWay => Count - SeatedCount;

    public readonly bool IsFull => Count == Shape.Capacity();

    public readonly bool CanBePickedUp =>
        (Marks & SeatMarks.Immovable) == 0 && Ice == 0 && OnTheWay == 0 && Color != CustomerF.Driver;

    public readonly bool Is(SeatMarks mark) => (Marks & mark) != 0;

    public readonly bool IsTaken(int place) => (Taken >> place & 1) != 0;
}
