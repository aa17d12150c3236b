using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

// What boosters do in a level. The area and freeze boosters work immediately. The jump, split and brush boosters are armed first, and then
// wait for a tap on a seat. The player pays for a booster only when it works, so one that is disarmed or fails costs nothing.
partial class Manager
{
    const int Nothing = -1;

    /// <summary>The cells on which the armed booster can be used. Their seats are marked.</summary>
    ulong boosterCells;

    /// <summary>The armed booster, which is the one that waits for a tap on a seat. -1 if there is none.</summary>
    public int ArmedBooster { get; private set; } = Nothing;

    public bool jump => ArmedBooster == Booster.Jump;
    public bool split => ArmedBooster == Booster.Split;
    public bool colorBooster => ArmedBooster == Booster.Brush;

    /// <summary>The cells on which the armed booster can be used, or none if no booster is armed.</summary>
    public ulong BoosterCells => ArmedBooster == Nothing ? 0 : boosterCells;

    /// <summary>The index of the door from whose line the jump booster takes the first passenger, or -1 if nobody waits.</summary>
    public int JumpDoor => Board is not { } board ? -1
        : board.FirstInLine(0) >= 0 ? 0
        : board.DoorCount > 1 && board.FirstInLine(1) >= 0 ? 1
        : -1;

    /// <summary>Uses a booster, or arms it if the player has to tap a seat for it.</summary>
    /// <returns>Whether the booster has worked or is armed now.</returns>
    public bool BoosterApply(int boosterNumber)
    {
        VeskoEvent.CrashReportSetKey("BoosterButton", "BoosterApply:");
        try
        {
            return boosterNumber switch
            {
                Booster.Area => UseAreaBooster(),
                Booster.Freeze => Freeze(),
                Booster.Jump or Booster.Split or Booster.Brush => Arm(boosterNumber),
                _ => false
            };
        }
        catch (Exception failure)
        {
            VeskoEvent.CrashReportSetKey("BoosterButton", "BoosterApply:Error");
            Log.Error(failure, $"booster {boosterNumber}");
            Disarm();
            return false;
        }
    }

    /// <summary>Disarms the booster that waits for a tap on a seat, if there is one.</summary>
    public void Disarm()
    {
        ArmedBooster = Nothing;
        Mark(0);
        Resume(PauseReason.BoosterUse);
    }

    /// <summary>Whether the vehicle has an extra column that is still shut.</summary>
    public bool CanOpenArea => seatPanel is { IsAlive: true, extraArea: false, Vehicle.ExpanderCells: not 0 };

    /// <summary>Whether the vehicle's extra column is going to open without a booster, as a reward for won levels.</summary>
    public bool IsAreaEarned => CanOpenArea && WinReward.Expander.IsActive;

    /// <summary>Whether there is a seat that the brush booster can paint.</summary>
    public bool CheckAnyStaticSeatLeft() => CellsFor(Booster.Brush) != 0;

    bool UseAreaBooster()
    {
        if (!CanOpenArea)
            return false;
        OpenColumn();
        TellUsed(Booster.Area);
        return true;
    }

    void OpenColumn()
    {
        Pause(PauseReason.ExpanderOpening);
        seatPanel!.OpenExtraArea();
        After(seatPanel.State.Times.ExpanderOpen, EndOpening);
    }

    /// <summary>
    /// Opens the vehicle's extra column for free, if the player has earned that by winning levels. Waits until the level isn't paused and
    /// the player holds no seat.
    /// </summary>
    IEnumerator<Wait> OpenEarnedColumn()
    {
        if (!WinReward.Expander.IsActive)
            yield break;
        yield return Wait.Until(IsFree);
        yield return Wait.Seconds(0.2);
        yield return Wait.Until(IsFree);
        if (!CanOpenArea)
            yield break;
        OpenColumn();
        if (UIManager.instance is { oyunBasladi: true })
            WinReward.MarkExpanderUsed();

        bool IsFree() => !gamePaused && !busMoving && !gameEnd && IsHandEmpty;
    }

    void EndOpening() => Resume(PauseReason.ExpanderOpening);

    bool Arm(int booster)
    {
        ForceDeselectSelectedSeat();
        var cells = CellsFor(booster);
        if (cells == 0)
            return false;
        Disarm();
        ArmedBooster = booster;
        Mark(cells);
        // Passengers go on boarding while the jump booster is armed, so it doesn't pause the level.
        if (booster != Booster.Jump)
            Pause(PauseReason.BoosterUse);
        return true;
    }

    /// <summary>Uses the armed booster when the player taps a marked seat.</summary>
    void SelectForBooster(BoardState board)
    {
        // While a booster is armed, passengers can still sit down. This changes the seats on which the booster can be used.
        var cells = CellsFor(ArmedBooster);
        if (cells == 0)
        {
            Disarm();
            return;
        }
        Mark(cells);
        if (!World.Input.PointerWentDown)
            return;
        if (World.Touch.IsTaken)
        {
            // A tap on the armed booster's own button disarms the booster when the finger is lifted. If it were disarmed now, that tap
            // would arm it again.
            if (!jump && BoosterButtonControl.instance?.IsUnderFinger(ArmedBooster) != true)
                Disarm();
            return;
        }
        if (Finger is { } finger && SeatAt(finger) is { } seat)
            UseOn(seat, board.Vehicle.CellAt(finger));
    }

    void UseOn(Seat seat, int cell)
    {
        var isLit = (boosterCells >> cell & 1) != 0;
        if (jump && seat.isLocked)
        {
            BoosterButtonControl.instance?.ShowJumpCannotUse(JumpObstacle.Locked);
            seat.ShakeLock();
        }
        else if (!isLit)
            seat.Refuse();
        if (!isLit)
            return;
        var booster = ArmedBooster;
        var door = JumpDoor;
        Disarm();
        switch (booster)
        {
            case Booster.Jump:
                if (!customerControl.JumpCustomer(door, seatPanel!.seatAreaList[cell]))
                    return;
                SoundManager.instance?.Jump();
                break;
            case Booster.Brush:
                seat.ColorChange();
                break;
            case Booster.Split:
                SplitObje(seat);
                break;
        }
        TellUsed(booster);
    }

    /// <summary>Tells the booster buttons that a booster has worked, so that the player pays for it.</summary>
    static void TellUsed(int booster) => BoosterButtonControl.instance?.BoosterUsed(booster);

    ulong CellsFor(int booster) => Board is not { } board ? 0 : booster switch
    {
        Booster.Jump => JumpTargetCells(board),
        Booster.Brush => CellsOf(board, seat => seat.Is(SeatMarks.Grey) && !seat.Is(SeatMarks.Painting)),
        Booster.Split => CellsOf(board, seat =>
            seat.Shape == SeatShape.Double && !seat.Is(SeatMarks.Painting | SeatMarks.Unzipping | SeatMarks.Launched)),
        _ => 0
    };

    ulong JumpTargetCells(BoardState board)
    {
        var door = JumpDoor;
        return door < 0 ? 0 : board.JumpTargetCells(customerControl.FirstInLine(door)!.colorNumber);
    }

    /// <summary>Returns the cells of all seats that meet the condition and aren't under a closed hatch.</summary>
    static ulong CellsOf(BoardState board, Predicate<BoardSeat> isMeant)
    {
        var cells = 0UL;
        for (var i = 0; i < board.SeatCount; i++)
            if (!board.Seat(i).Is(SeatMarks.Hidden | SeatMarks.Gone) && isMeant(board.Seat(i)))
                cells |= board.Seat(i).Cells;
        return cells;
    }

    /// <summary>Puts a pulsing outline around the seats on these cells, and removes it from all others.</summary>
    void Mark(ulong cells)
    {
        if (cells == boosterCells)
            return;
        boosterCells = cells;
        if (seatPanel is not { IsAlive: true } panel)
            return;
        foreach (var seat in panel.Seats)
            if (seat.IsAlive)
            {
                if ((seat.State.Cells & cells) != 0)
                    seat.OpenGosterge();
                else
                    seat.CloseGosterge();
            }
    }
}
