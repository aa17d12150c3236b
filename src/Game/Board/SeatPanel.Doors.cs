using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Board;

/// <summary>The expander, the door and the departure.</summary>
partial class SeatPanel
{
    /// <summary>The area booster opens the vehicle's extra column, once for each board. Passengers wait until it is open.</summary>
    public void OpenExtraArea()
    {
        if (extraArea || Vehicle.Expander == 0)
            return;
        State.OpenExpander();
        new Tween(this, State.Times.ExpanderOpen, null, part => Expansion = part).Ease(Ease.InOutQuad);
    }

    /// <summary>Shuts the door and drives off.</summary>
    public void BusMove()
    {
        SoundManager.instance?.BusCloseDoor();
        new Tween(this, 0.5, null, part => DoorOpening = 1 - part).Ease(Ease.Linear).OnEnd(() =>
        {
            SoundManager.instance?.BusMove();
            Owner.MoveZTo(25, 3).Ease(Ease.InQuad).OnEnd(() => Owner.On = false);
        });
    }
}
