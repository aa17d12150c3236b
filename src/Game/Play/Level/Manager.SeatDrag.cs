using System.Numerics;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

// Lets the player drag seats.
partial class Manager
{
    /// <summary>
    /// How far the head of a sitting passenger reaches into the next cell up on the screen, in units of the floor. If that cell has no
    /// seat, a tap on the head picks up the passenger's seat.
    /// </summary>
    const float HeadHeight = 0.3f;

    /// <summary>The offset from the finger to the middle of the dragged seat's anchor cell.</summary>
    Vector2 grip;

    /// <summary>
    /// A seat that the player has pressed while passengers were on the way to it, or null. If the finger stays down, the seat is picked up
    /// once they all sit.
    /// </summary>
    Seat? awaited;

    /// <summary>The seat in the player's hand, or null.</summary>
    public Seat? selectedSeat => Board is { HeldSeat: >= 0 } board ? seatPanel!.Seats[board.HeldSeat] : null;

    /// <summary>Whether the player neither holds a seat nor waits with the finger on one.</summary>
    public bool IsHandEmpty => selectedSeat == null && awaited == null;

    /// <summary>
    /// Puts the seat that the player is dragging back where it was. If the player is pressing a seat that can't be picked up yet, because
    /// passengers are on their way to it, it won't be picked up later either.
    /// </summary>
    public void ForceDeselectSelectedSeat()
    {
        awaited = null;
        Board?.PutBack();
    }

    /// <summary>Puts a seat back if the player is dragging it.</summary>
    public void ForceDeselectSeat(Seat seat)
    {
        if (seat == selectedSeat)
            ForceDeselectSelectedSeat();
    }

    Seat_highlight? Seat_highlight => World.Find<Seat_highlight>();

    /// <summary>The point of the vehicle's floor under the finger.</summary>
    Vector2? Finger => World.Find<Camera>() is { } camera ? seatPanel!.ToFloorPoint(camera.ToWorld(World.Input.Pointer)) : null;

    /// <summary>Picks up the seat that the player presses, if it can be moved.</summary>
    void TapControl(BoardState board)
    {
        if (awaited is { IsAlive: true, State.OnTheWayCount: 0 })
            PickUp(board, awaited);
        if (!World.Input.PointerWentDown || World.Touch.IsTaken || board.HeldSeat >= 0 || Finger is not { } finger)
            return;
        var seat = SeatAt(finger) ?? SeatAt(finger - Vector2.UnitY * HeadHeight);
        if (seat == null)
            return;
        if (seat.isLocked)
            seat.ShakeLock();
        else if (seat.State.Color == CustomerF.Driver || seat.State.OnTheWayCount > 0)
            seat.Refuse();
        grip = board.Vehicle.Centre(seat.seatNumber) - finger;
        if (seat.State.OnTheWayCount > 0)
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

    Seat? SeatAt(Vector2 point)
    {
        var cell = seatPanel!.Vehicle.CellAt(point);
        var seat = cell < 0 ? null : seatPanel.seatAreaList[cell].activeSeat;
        return seat is { isHidden: false } ? seat : null;
    }

    /// <summary>Moves the held seat along with the finger, and puts it down when the finger is lifted.</summary>
    void SwipeControl(BoardState board)
    {
        if (selectedSeat is not { } seat || Finger is not { } finger)
            return;
        if (World.Input.IsPointerHeld)
        {
            seat.Follow(finger + grip, World.Clock.Delta);
            var landing = board.Vehicle.Centre(board.Vehicle.CellAt(seat.Anchor)) + seat.MiddleOffset;
            Seat_highlight?.ShowTarget(seatPanel!.Owner.ToWorld(SeatPanel.OnFloor(landing)));
            return;
        }
        // After a quick flick the seat hasn't caught up with the finger yet. It lands where it would have come to rest.
        var restingPoint = SeatDrag.FindRestingPoint(board, seat.Anchor, finger + grip);
        Drop(board, seat, board.Vehicle.CellAt(restingPoint));
    }

    /// <summary>
    /// Moves the seat that the player holds by one cell and puts it down, for input that gives only a direction. If there is no room, the
    /// seat goes back.
    /// </summary>
    public void MoveReady(Side direction)
    {
        if (Board is not { } board || selectedSeat is not { } seat)
            return;
        var vehicle = board.Vehicle;
        var next = vehicle.Neighbour(seat.seatNumber, direction);
        var open = vehicle.Neighbours(Vehicle.Bit(seat.seatNumber), vehicle.Slides(seat.State.Shape, seat.turnNumber));
        var hasRoom = next >= 0 && (open & Vehicle.Bit(next)) != 0;
        Drop(board, seat, hasRoom ? next : seat.seatNumber);
    }

    /// <summary>Splits a double seat into two single ones, as the split booster does.</summary>
    public void SplitObje(Seat seat)
    {
        ForceDeselectSeat(seat);
        Board!.Split(seat.Number);
        // Makes the two new seats immediately, because the cells already refer to them.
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
