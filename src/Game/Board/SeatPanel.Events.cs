/*
 * Runs the rules in State forward, then turns the events they queued into calls on passengers,
 * hatches, seats and the manager. State has already finished the whole step when the first event
 * is shown, so a handler that reads it sees the end of the step, not the moment of the event.
 * Events name seats and hatches by number, which must equal their index in the lists.
 */
using CoachHop.Board;
using CoachHop.Game.Play;

namespace CoachHop.Game.Board;

// Advances the time on the board, and shows what happens there meanwhile.
partial class SeatPanel
{
    public void Advance(double seconds)
    {
        State.Advance(seconds);
        while (State.Events!.TryTake(out var happened))
            Show(happened);
    }

    /// <summary>Puts the seats on their cells without animation, and updates the counters of hatches. Called after an undo.</summary>
    internal void SnapToState()
    {
        foreach (var seat in seats)
            if (seat is { IsAlive: true, rocketInitiated: false })
                seat.SnapToCells();
        foreach (var hatch in hatches)
            hatch.ShowCounts();
    }

    void Show(in BoardEvent happened)
    {
        switch (happened.Kind)
        {
            case BoardEventKind.SetOff:
                CustomerControl.instance?.PullCustomer(happened, State.Events!.Path(happened), seats[happened.Seat]);
                break;
            case BoardEventKind.JumpedOff:
                CustomerControl.instance?.ThrowCustomer(happened, seats[happened.Seat]);
                break;
            case BoardEventKind.MovedUp:
                CustomerControl.instance?.FinishMovingUp(happened);
                break;
            case BoardEventKind.SatDown:
                CustomerControl.instance?.SitDown(happened, seats[happened.Seat]);
                break;
            case BoardEventKind.Landed:
                CustomerControl.instance?.Land(happened, seats[happened.Seat]);
                break;
            case BoardEventKind.Won:
                Manager.instance?.WinControl();
                break;
            case BoardEventKind.HatchCountChanged:
                hatches[happened.Hatch].CountPassenger(happened.Passenger, happened.Count);
                break;
            case BoardEventKind.HatchOpening:
                hatches[happened.Hatch].Open();
                break;
            case BoardEventKind.HatchOpened:
                Manager.instance?.ForgetUndo();
                break;
            case BoardEventKind.Expanded:
                Manager.instance?.ForgetUndo();
                Expansion = 1;
                break;
            case BoardEventKind.Split:
                Split(happened);
                break;
            // Any kind without a case above ends up here, so it must carry a valid seat number.
            default:
                seats[happened.Seat].Show(happened);
                break;
        }
    }

    /// <summary>Replaces a double seat with two single ones. The passengers on it stay where they are.</summary>
    void Split(in BoardEvent happened)
    {
        Manager.instance?.ForgetUndo();
        var old = seats[happened.Seat];
        for (var place = 0; place < 2; place++)
        {
            // AddSeat appends to the list, so NewSeat must equal its current length: with 10
            // seats, the new ones are 10 and 11.
            var single = AddSeat(happened.NewSeat + place);
            if (State.Seat(single.Number).TakenPlaces != 0)
                CustomerControl.instance?.Passenger(State.Seat(single.Number).Sitters[0])?.ChangeSeat(single);
            // The first single seat gets the old double seat, the second gets the first single.
            single.HopAside(place == 0 ? old : seats[happened.NewSeat]);
        }
        // Only the object goes; removing the list entry would shift the numbers of later seats.
        old.Owner.Destroy();
    }
}
