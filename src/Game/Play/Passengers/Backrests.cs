using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// Nobody climbs over a backrest. When only that keeps the first in line from a seat of his colour, its backrest shakes after the drop, and
/// the first time a bubble says why. Beginners who try on read it again.
/// </summary>
public sealed class Backrests : Component
{
    const string Key = "Backrest_Tutorial_Showed";

    /// <summary>The seat that was dropped has to come to rest first.</summary>
    const double Landing = 0.35;

    /// <summary>Levels for beginners, and how many more drops in vain let them read it again.</summary>
    const int Beginning = 10, Patience = 3;

    int inVain;

    /// <summary>The vehicle in which a seat was dropped, until somebody has looked what came of it.</summary>
    SeatPanel? asked;

    public static void Build() => Ui.Canvas("Backrests", Layer.Hints).Add<Backrests>();

    protected override void OnCreate() => this.Listen<SeatMove>(() => asked = Manager.instance?.seatPanel);

    // Whoever could go after the drop has gone by now, and the next one may have moved up.
    protected override void OnLateFrame()
    {
        if (asked != null)
            Look();
    }

    void Look()
    {
        if (Manager.instance?.seatPanel is not { IsAlive: true, State: { Held: < 0, Paused: false } board } panel)
            return;
        // The drop may have filled the last vehicle, and the next one has come since.
        if (panel != asked)
        {
            asked = null;
            return;
        }
        for (var door = 0; door < board.DoorCount; door++)
            if (board.IsMovingUp(door))
                return;
        asked = null;
        Answer(panel);
    }

    void Answer(SeatPanel panel)
    {
        for (var door = 0; door < panel.State.DoorCount; door++)
            if (panel.State.PlacesBehindBacks(door) is not 0 and var places)
                After(Landing, () => Show(panel, places));
    }

    void Show(SeatPanel panel, ulong places)
    {
        if (panel != Manager.instance!.seatPanel || panel.State.Paused)
            return;
        var seats = panel.Seats.Where(seat => seat.IsAlive && (seat.State.Cells & places) != 0 && seat != Manager.instance!.selectedSeat);
        foreach (var seat in seats)
            seat.ShakeBack();
        if (seats.FirstOrDefault() is { } first
            && (!World.Preferences.GetFlag(Key) || LevelManager.CurrentLevel < Beginning && ++inVain % Patience == 0))
            Explain(first);
    }

    void Explain(Seat seat)
    {
        World.Preferences.SetFlag(Key, true);
        var place = World.Find<Camera>()!.ToCanvas(seat.Owner.Position);
        var x = Math.Clamp(place.X, -128, 128);
        var bubble = Ui.Speech(Owner, "Nobody climbs over a backrest!", width: 760, height: 136, shift: place.X - x).Owner.Parent!;
        bubble.At(x, place.Y + 160).Passing();
        bubble.PunchScale(0.15f, 0.5, 1).RealTime();
    }
}
