using CoachHop.Engine;

namespace CoachHop.Game.Board;

/// <summary>A seat of a bonus level, which is hidden until the player sweeps over it.</summary>
public sealed class BonusLevelSeat : Component
{
    public Seat seat = null!;

    public void Enable()
    {
        seat.Get<SeatLook>()!.IsEnabled = true;
        seat.Owner.PunchScale(0.5f, 0.2, 1);
    }

    public void Disable() => seat.Get<SeatLook>()!.IsEnabled = false;
}
