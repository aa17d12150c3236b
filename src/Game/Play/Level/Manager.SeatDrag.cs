using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>Seats under the finger.</summary>
partial class Manager
{
    /// <summary>How far the heads of sitting passengers reach over the cell behind. On an empty one a tap there means their seat.</summary>
    const float HeadHeight = 0.3f;

    /// <summary>From the finger to the held seat's anchor.</summary>
    Vector2 grip;

    /// <summary>The finger took hold of it while somebody was walking to it. It comes along once he sits.</summary>
    Seat? awaited;

    /// <summary>The seat in the player's hand.</summary>
    public Seat? selectedSeat => Board is { Held: >= 0 } board ? seatPanel!.Seats[board.Held] : null;

    /// <summary>The player holds no seat, and waits for none.</summary>
    public bool IsHandEmpty => selectedSeat == null && awaited == null;

    /// <summary>Puts the seat in the hand back to where it was, and lets go of one that the finger waits for.</summary>
    public void ForceDeselectSelectedSeat()
    {
        awaited = null;
        Board?.PutBack();
    }

    /// <summary>Puts a seat back if it is the one in the hand.</summary>
    public void ForceDeselectSeat(Seat seat)
    {
        if (seat == selectedSeat)
            ForceDeselectSelectedSeat();
    }

    Seat_highlight? Seat_highlight => World.Find<Seat_highlight>();

    /// <summary>The point of the vehicle's floor under the finger.</summary>
    Vector2? Finger => World.Find<Camera>() is { } camera ? seatPanel!.FloorAt(camera.ToWorld(World.Input.Pointer)) : null;

    /// <summary>A press picks up the seat under the finger.</summary>
    void TapControl(BoardState board)
    {
        if (awaited is { IsAlive: true, State.OnTheWay: 0 })
            PickUp(board, awaited);
        if (!World.Input.WentDown || World.Touch.IsTaken || board.Held >= 0 || Finger is not { } finger)
            return;
        if ((SeatAt(finger) ?? SeatAt(finger - Vector2.UnitY * HeadHeight)) is not { } seat)
            return;
        if (seat.isLocked)
            seat.ShakeLock();
        else if (seat.State.Color == CustomerF.Driver || seat.State.OnTheWay > 0)
            seat.Refuse();
        grip = board.Vehicle.Centre(seat.seatNumber) - finger;
        if (seat.State.OnTheWay > 0)
            awaited = seat;
        else
            PickUp(board, seat);
    }

    void PickUp(BoardState board, Seat seat)
    {
        awaited = null;
        if (!seat.State.CanBePickedUp || ServiceLocator.Get<RocketBoosterManager>()?.IsTargetSeat(seat) == true
            || World.Find<HandHint>()?.AllowsPick(seat.seatNumber) == false)
            return;
        EventBus.Instance.Fire(new SeatSelect(seat));
        DataReady();
        board.PickUp(seat.Number);
        Seat_highlight?.OpenHighLight(seat);
        seat.Seleccted();
        SoundManager.instance?.SeatDown();
    }

    Seat? SeatAt(Vector2 point) => seatPanel!.Vehicle.CellAt(point) is >= 0 and var cell
        && seatPanel.seatAreaList[cell].activeSeat is { isHidden: false } seat ? seat : null;

    /// <summary>The held seat follows the finger until that is lifted.</summary>
    void SwipeControl(BoardState board)
    {
        if (selectedSeat is not { } seat || Finger is not { } finger)
            return;
        if (World.Input.IsHeld)
        {
            seat.Follow(finger + grip, World.Clock.Delta);
            var landing = board.Vehicle.Centre(board.Vehicle.CellAt(seat.Anchor)) + seat.Middle;
            Seat_highlight?.ShowTarget(seatPanel!.Owner.ToWorld(SeatPanel.OnFloor(landing)));
        }
        else
            // A quick flick ends before the seat has caught up: it lands where the finger wanted it.
            Drop(board, seat, board.Vehicle.CellAt(SeatDrag.Rest(board, seat.Anchor, finger + grip)));
    }

    /// <summary>
    /// Moves the seat in the hand by one cell and puts it down, for input that knows sides but no places. Where there is no room it goes
    /// back.
    /// </summary>
    public void MoveReady(Side direction)
    {
        if (Board is not { } board || selectedSeat is not { } seat)
            return;
        var vehicle = board.Vehicle;
        var next = vehicle.Beside(seat.seatNumber, direction);
        var open = vehicle.Neighbours(Vehicle.Bit(seat.seatNumber), vehicle.Slides(seat.State.Shape, seat.turnNumber));
        Drop(board, seat, next >= 0 && (open & Vehicle.Bit(next)) != 0 ? next : seat.seatNumber);
    }

    /// <summary>The split booster makes two single seats of a double one.</summary>
    public void SplitObje(Seat seat)
    {
        ForceDeselectSeat(seat);
        Board!.Split(seat.Number);
        seatPanel!.Advance(0);
        Resume(PauseReason.BoosterUse);
    }

    void Drop(BoardState board, Seat seat, int cell)
    {
        if (World.Find<HandHint>()?.AllowsDrop(cell) == false)
            cell = seat.seatNumber;
        var isMove = cell != seat.seatNumber;
        SoundManager.instance?.SeatUp();
        if (!board.Drop(cell))
            return;
        seat.Land();
        if (!isMove)
            return;
        endingMoveCount++;
        TutorialManager.instance?.CloseTutorial();
        HandTutorial.instance?.StopAnimation();
        StartLevel();
        var areas = seatPanel!.GetSittingAreasInThisMove();
        EventBus.Instance.Fire(new SeatMove(seat, seatPanel.seatAreaList[cell], areas));
        if (areas.Count >= customerControl.WaitingCount)
            EventBus.Instance.Fire(new AllCustomersWillSit());
    }
}
