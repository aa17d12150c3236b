using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Board;

// The screen on which first-class passengers watch a film with their feet up.
partial class SeatLook
{
    Picture? screen, legs;
    float screenRise;
    Tween? screenTween;

    /// <summary>Puts the passenger's feet up, and raises a screen that turns towards the passenger.</summary>
    public void ShowScreen()
    {
        screenTween?.Kill();
        legs = People.FeetUp(Seat.State.Facing);
        screen = null;
        screenRise = 0;
        screenTween = new Tween(this, 0.6, null, Raise).Delay(0.5).Ease(Ease.Linear);

        void Raise(float part)
        {
            var turn = part < 0.5f ? part * 120 : 60 + (part - 0.5f) * 2 * (ScreenTurn - 60);
            screenRise = Math.Min(1, part * 2);
            screen = Seats.Screen(turn);
        }
    }

    /// <summary>
    /// Degrees by which a first-class seat's screen turns towards its passenger. If the passenger looks at the player, the player sees the
    /// back of the screen. If the passenger looks away, the player sees its front, and otherwise the front at an angle.
    /// </summary>
    float ScreenTurn => Seat.State.Facing switch { 0 => 180, 2 => 0, _ => 120 };

    /// <summary>Draws the passenger's legs, which stay on the footrest even when the passenger hops for joy.</summary>
    void DrawLegs(Painter painter, float x, float y, float turn)
    {
        if (legs != null && screenRise > 0)
            painter.Draw(legs, x, y, Ease.OutBack(screenRise), turn);
    }

    void DrawScreen(Painter painter)
    {
        if (screen == null || Seat.Riders.Count == 0)
            return;
        var (x, y) = Seat.State.Facing switch { 0 => (0, -186), 1 => (188, -4), 2 => (0, 184), _ => (-188, -4) };
        painter.Draw(screen, anchor.X + x, anchor.Y + y + 20 * (1 - screenRise), 0.3f + 0.55f * screenRise);
    }
}
