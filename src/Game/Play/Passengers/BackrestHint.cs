using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// Explains that nobody climbs over a backrest. If only a backrest keeps the first passenger in line from reaching a seat of their colour,
/// the backrest shakes after the player's move. The first time, a speech bubble gives the reason. Beginners who go on trying see the bubble
/// again.
/// </summary>
public sealed class BackrestHint : Component
{
    const string Key = "Backrest_Tutorial_Showed";

    /// <summary>Seconds that a backrest waits before it shakes, because the seat that was moved has to come to rest first.</summary>
    const double LandingSeconds = 0.35;

    /// <summary>Below this level players count as beginners.</summary>
    const int BeginnerLevelLimit = 10;

    /// <summary>After this many moves at which a backrest has stopped a passenger, beginners see the explanation again.</summary>
    const int MovesPerReminder = 3;

    int blockedMoves;

    /// <summary>The vehicle in which the player has just moved a seat. Null once the result of that move has been checked.</summary>
    SeatPanel? panelToCheck;

    public static void Build() => Ui.Canvas("Backrests", Layer.Hints).Add<BackrestHint>();

    protected override void OnCreate() => this.Listen<SeatMove>(() => panelToCheck = Manager.instance?.seatPanel);

    // At the end of a frame, passengers who can go after the move have already set off.
    protected override void OnLateFrame()
    {
        if (panelToCheck != null)
            CheckMove();
    }

    void CheckMove()
    {
        if (Manager.instance?.seatPanel is not { IsAlive: true, State: { HeldSeat: < 0, IsBoardingPaused: false } board } panel)
            return;
        // If another vehicle is in play by now, the move has filled the one in which it was made. Then there is nothing left to explain.
        if (panel != panelToCheck)
        {
            panelToCheck = null;
            return;
        }
        for (var door = 0; door < board.DoorCount; door++)
            if (board.IsMovingUp(door))
                return;
        panelToCheck = null;
        ScheduleHints(panel);
    }

    void ScheduleHints(SeatPanel panel)
    {
        for (var door = 0; door < panel.State.DoorCount; door++)
        {
            var places = panel.State.CellsBehindBackrests(door);
            if (places != 0)
                After(LandingSeconds, () => Show(panel, places));
        }
    }

    void Show(SeatPanel panel, ulong places)
    {
        if (panel != Manager.instance!.seatPanel || panel.State.IsBoardingPaused)
            return;
        var seats = panel.Seats.Where(seat => seat.IsAlive && (seat.State.Cells & places) != 0 && seat != Manager.instance!.selectedSeat);
        foreach (var seat in seats)
            seat.ShakeBackrest();
        if (seats.FirstOrDefault() is not { } first)
            return;
        if (!World.Preferences.GetFlag(Key))
            Explain(first);
        else if (LevelManager.CurrentLevel < BeginnerLevelLimit)
        {
            blockedMoves++;
            if (blockedMoves % MovesPerReminder == 0)
                Explain(first);
        }
    }

    void Explain(Seat seat)
    {
        World.Preferences.SetFlag(Key, true);
        var place = World.Find<Camera>()!.ToCanvas(seat.Owner.Position);
        var x = Math.Clamp(place.X, -128, 128);
        var bubble = Ui.Speech(Owner, "Nobody climbs over a backrest!", width: 760, height: 136, shift: place.X - x).Owner.Parent!;
        bubble.At(x, place.Y + 160).AutoDismiss();
        bubble.PunchScale(0.15f, 0.5, 1).RealTime();
    }
}
