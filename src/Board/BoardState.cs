namespace CoachHop.Board;

/// <summary>
/// The puzzle in one vehicle: its floor, its seats and the waiting passengers, with all rules but without graphics. The level scene shows
/// one such board, while solvers copy many of them.
/// <para>
/// <b>Seats</b> are numbered in the order of the design, and <see cref="Seat"/> returns one. A split adds new ones at the end.
/// <see cref="SeatAt"/> finds the seat on a cell. <see cref="FreeCells"/>, <see cref="ClosedCells"/>, <see cref="BlockedCells"/> and
/// <see cref="ObstacleCells"/> are sets of cells (see <see cref="Vehicle"/>). <b>Passengers</b> are numbered along the line at door 1, then
/// along that at door 2.
/// </para>
/// <para>
/// <b>A move</b> is <see cref="PickUp"/>, then <see cref="Drop"/> or <see cref="PutBack"/>. <see cref="FindReachableCells"/> returns the
/// cells to which a seat can be dragged, and <see cref="SeatDrag"/> makes it follow the finger. Boosters use <see cref="OpenExpander"/>,
/// <see cref="Jump"/>, <see cref="Split"/>, <see cref="Paint"/> and <see cref="MakeRocketSeat"/>.
/// </para>
/// <para>
/// <b>Time</b> passes only in <see cref="Advance"/>, called every frame, and in <see cref="Settle"/>, which goes on until nothing more is
/// about to happen. Passengers walk and sit down in these calls, and planned changes happen exactly when they're due, whatever the frame
/// rate. Passengers set off by themselves as soon as there is a way, but not while a seat is held or the board is
/// <see cref="IsBoardingPaused"/>. A scene therefore keeps its board paused until the doors are open. <see cref="Events"/>, if set,
/// receives what happens, and the caller should fetch it after each call.
/// </para>
/// <para>
/// <b>A copy</b> doesn't change with the original. <see cref="CopyFrom"/> takes over the state of another copy, usually without allocating
/// memory, and is also used to undo a move.
/// </para>
/// </summary>
public sealed partial class BoardState
{
    readonly short[] passengers;
    readonly byte[] tiles;
    readonly bool hasIce;

    readonly BoardSeat[] seats;
    readonly BoardLine[] lines;
    readonly BoardHatch[] hatches;
    Due[] dues = new Due[32];
    int dueCount;

    /// <param name="vehicle">The vehicle that the design names, or another with the same floor.</param>
    /// <param name="design">A design in which <see cref="DesignCheck.FindFaults"/> finds no fault.</param>
    /// <param name="times">How long things on the board take. If left out, the usual times apply.</param>
    /// <param name="line">The line at door 1 if it isn't the design's own, as when passengers for later vehicles wait behind it.</param>
    public BoardState(Vehicle vehicle, LevelDesign design, BoardTimes? times = null, IReadOnlyList<CustomerF>? line = null)
    {
        Vehicle = vehicle;
        Design = design;
        Times = times ?? BoardTimes.Default;
        ClosedCells = vehicle.ClosedCells | vehicle.ExpanderCells;

        line ??= design.customerSiralistesi;
        var secondLine = design.secondDoor ? design.customerSiralistesi2 : [];
        passengers = [.. line.Concat(secondLine).Select(passenger => (short)passenger.customerSiralistesi)];
        lines = new BoardLine[design.secondDoor ? 2 : 1];
        lines[0] = new() { Cell = (byte)vehicle.Doors[0], End = (short)line.Count };
        if (design.secondDoor)
            lines[1] = new() { Cell = (byte)vehicle.Doors[1], First = (short)line.Count, End = (short)passengers.Length };

        // Leave room for the two singles that each double seat can become.
        seats = new BoardSeat[design.seatData.Count + 2 * design.seatData.Count(seat => seat.doubleSeat)];
        foreach (var seat in design.seatData)
            seats[SeatCount++] = Build(seat);
        hasIce = design.seatData.Any(seat => seat.iceCount > 0);

        foreach (var obstacle in design.obstacleList)
            ObstacleCells |= Vehicle.Bit(obstacle.seatAreaNumber);
        foreach (var setting in design.seatAreaSettings)
            if (setting.isBlocked)
                BlockedCells |= Vehicle.Bit(setting.seatAreaNumber);
            else
                BlockedCells &= ~Vehicle.Bit(setting.seatAreaNumber);
        tiles = new byte[vehicle.CellCount];
        foreach (var tile in design.coloredGridDatas)
            tiles[tile.seatNumber] = (byte)tile.colorIndex;
        hatches = [.. design.holeObstacles.Select(Build)];
    }

    BoardState(BoardState other)
    {
        Vehicle = other.Vehicle;
        Design = other.Design;
        Times = other.Times;
        passengers = other.passengers;
        tiles = other.tiles;
        hasIce = other.hasIce;
        ObstacleCells = other.ObstacleCells;
        seats = new BoardSeat[other.seats.Length];
        lines = new BoardLine[other.lines.Length];
        hatches = new BoardHatch[other.hatches.Length];
        CopyFrom(other);
    }

    public Vehicle Vehicle { get; }
    public LevelDesign Design { get; }
    public BoardTimes Times { get; }

    /// <summary>Receives what happens on the board; null if nobody needs to know. A copy of a board begins with null.</summary>
    public BoardEvents? Events { get; set; }

    /// <summary>Seconds that have passed on the board since it was built.</summary>
    public double Time { get; private set; }

    /// <summary>Whether passengers are kept from setting off. Those already on their way go on.</summary>
    public bool IsBoardingPaused { get; set; }

    /// <summary>Whether passengers find their way with the older search, which ignores walls and may take long detours.</summary>
    public bool UsesOldPathFinding { get; set; }

    /// <summary>Cells that can't be used. Some are closed for the whole level, others until the expander booster opens them.</summary>
    public ulong ClosedCells { get; private set; }

    /// <summary>Cells blocked by the design or by a closed hatch.</summary>
    public ulong BlockedCells { get; private set; }

    public ulong ObstacleCells { get; }

    public int SeatCount { get; private set; }

    /// <summary>The seat that the player is dragging, or -1. Its cells count as free.</summary>
    public int HeldSeat { get; private set; } = -1;

    /// <summary>Whether the expander has been opened on this board, or is still opening.</summary>
    public bool IsExpanded { get; private set; }

    /// <summary>
    /// Number of places on all seats of this vehicle, even on those under ice or a hatch and on rocket seats that have flown off.
    /// </summary>
    public int PlaceCount { get; private set; }

    /// <summary>Number of passengers who have set off to a seat, including those who have landed.</summary>
    public int SentCount { get; private set; }

    /// <summary>Number of passengers who have landed on a seat.</summary>
    public int SeatedCount { get; private set; }

    public bool IsWon => SeatedCount >= PlaceCount;

    /// <summary>Whether nothing more will happen on the board until the player does something.</summary>
    public bool IsAtRest => dueCount == 0 && !isBoardingDue;

    /// <summary>Cells under all seats except the one that the player holds.</summary>
    public ulong CellsUnderSeats
    {
        get
        {
            var cells = 0UL;
            for (var i = 0; i < SeatCount; i++)
                cells |= seats[i].Cells;
            return HeldSeat < 0 ? cells : cells & ~seats[HeldSeat].Cells;
        }
    }

    /// <summary>Cells that passengers can walk over and seats can stand on.</summary>
    public ulong FreeCells => Vehicle.Floor & ~(CellsUnderSeats | ClosedCells | BlockedCells | ObstacleCells);

    public ReadOnlySpan<BoardHatch> Hatches => hatches;

    public ref readonly BoardSeat Seat(int index) => ref seats[index];

    /// <summary>The seat on a cell, or -1. The seat that the player holds doesn't count.</summary>
    public int SeatAt(int cell)
    {
        for (var i = 0; i < SeatCount; i++)
            if ((seats[i].Cells >> cell & 1) != 0 && i != HeldSeat)
                return i;
        return -1;
    }

    /// <summary>The number of the seat's place on this cell: 0 for the anchor, or -1 if the seat doesn't cover the cell.</summary>
    public int PlaceAt(int seat, int cell)
    {
        ref readonly var piece = ref seats[seat];
        for (var place = 0; place < piece.Shape.CellCount(); place++)
            if (CellOf(piece, place) == cell)
                return (piece.Cells >> cell & 1) != 0 ? place : -1;
        return -1;
    }

    /// <summary>The cell under one place of a seat.</summary>
    public int CellOf(int seat, int place) => CellOf(seats[seat], place);

    /// <summary>The colour of the tile on a cell, or -1.</summary>
    public int TileColor(int cell) => tiles[cell] - 1;

    public int ColorOf(int passenger) => passengers[passenger];

    public int DoorCount => lines.Length;

    /// <summary>The cell inside a door. Once the expander opens, the line at door 2 enters one cell further to the left.</summary>
    public int DoorCell(int door) => lines[door].Cell;

    /// <summary>The first passenger in a line, or -1 if the line is empty. This passenger may still be moving up.</summary>
    public int FirstInLine(int door) => lines[door].Count > 0 ? lines[door].First : -1;

    public int WaitingCount(int door) => lines[door].Count;

    public bool IsMovingUp(int door) => lines[door].ReadyAt > Time;

    public BoardState Copy() => new(this);

    public void CopyFrom(BoardState other)
    {
        other.seats.AsSpan(0, other.SeatCount).CopyTo(seats);
        other.lines.CopyTo(lines, 0);
        other.hatches.CopyTo(hatches, 0);
        if (dues.Length < other.dueCount)
            dues = new Due[other.dues.Length];
        other.dues.AsSpan(0, other.dueCount).CopyTo(dues);

        dueCount = other.dueCount;
        SeatCount = other.SeatCount;
        HeldSeat = other.HeldSeat;
        PlaceCount = other.PlaceCount;
        SentCount = other.SentCount;
        SeatedCount = other.SeatedCount;
        Time = other.Time;
        ClosedCells = other.ClosedCells;
        BlockedCells = other.BlockedCells;
        IsExpanded = other.IsExpanded;
        isExpanding = other.isExpanding;
        IsBoardingPaused = other.IsBoardingPaused;
        UsesOldPathFinding = other.UsesOldPathFinding;
        isBoardingDue = other.isBoardingDue;
    }

    int CellOf(in BoardSeat seat, int place) => Vehicle.CellOf(seat.Shape, seat.Facing, seat.AnchorCell, place);

    BoardSeat Build(SeatData data)
    {
        // Iced seats, and those for the driver or the elderly, can't also be locked, grey, made of glass or of any other special kind.
        // Seats for the driver or the elderly are always single.
        var isReserved = data.colorNumber is CustomerF.Driver or CustomerF.Elderly;
        var canBeSpecial = !isReserved && data.iceCount <= 0;
        var seat = new BoardSeat
        {
            Shape = isReserved ? SeatShape.Single : data.Shape() ?? SeatShape.Single,
            Facing = (byte)data.turnNumber,
            Color = (short)(canBeSpecial && data.transparentSeat ? -1 : data.colorNumber),
            IceCount = (short)(isReserved ? 0 : Math.Clamp(data.iceCount, 0, 9999)),
        };
        if (canBeSpecial)
            seat.Marks = (data.staticSeat ? SeatMarks.Grey : 0)
                | (data.isLocked ? SeatMarks.Locked : 0)
                | (data.vanish ? SeatMarks.Rocket : 0)
                | (data.split && data.doubleSeat ? SeatMarks.Zipper : 0)
                | (data.transparentSeat ? SeatMarks.Transparent : 0);
        SetAnchor(ref seat, data.seatNumber);
        PlaceCount += seat.Shape.Capacity();
        return seat;
    }

    BoardHatch Build(HoleObstacleData data)
    {
        var hatch = new BoardHatch();
        foreach (var cell in data.affectedSeatAreaNumbers)
            if (cell >= 0 && cell < Vehicle.CellCount)
                hatch.Cells |= Vehicle.Bit(cell);
        for (var color = 0; color < data.blockSettings.colorCounts.Count; color++)
            hatch.Counts[color] = (short)data.blockSettings.colorCounts[color].count;
        BlockedCells |= hatch.Cells;
        for (var i = 0; i < SeatCount; i++)
            if ((seats[i].Cells & hatch.Cells) != 0)
                seats[i].Marks |= SeatMarks.Hidden;
        return hatch;
    }

    void Tell(BoardEvent happened, ReadOnlySpan<byte> path = default) => Events?.Add(happened, path);

    /// <summary>The passengers in front of one door.</summary>
    struct BoardLine
    {
        public short First, End;
        public byte Cell;

        /// <summary>Time at which the first passenger has moved up and can set off.</summary>
        public double ReadyAt;

        public readonly int Count => End - First;
    }
}
