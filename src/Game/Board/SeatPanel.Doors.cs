using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Board;

/// <summary>The expander, the door and the departure.</summary>
partial class SeatPanel
{
    /// <summary>This vehicle stays at the end of a level.</summary>
    const int Progressive = 19;

    /// <summary>The light in a vehicle whose lamps are off.</summary>
    static readonly SKColor unlit = new(0xFF8A8FBC);

    bool isIdle;

    /// <summary>The area booster opens the vehicle's extra column, once for each board. Passengers wait until it is open.</summary>
    public void OpenExtraArea()
    {
        if (extraArea || Vehicle.Expander == 0)
            return;
        State.OpenExpander();
        Manager.instance?.ForgetUndo();
        Manager.instance?.PointCameraAt(this, 0, 0.5);
        new Tween(this, State.Times.ExpanderOpen, null, part => Expansion = part).Ease(Ease.InOutQuad);
    }

    /// <summary>Shows the extra column open or closed, at once. The cells stay as they are.</summary>
    public void ExtraOpened(bool isOpen) => Expansion = isOpen && Vehicle.Expander != 0 ? 1 : 0;

    /// <summary>Shows the second door of a vehicle that has one, open or shut, whether or not somebody waits there.</summary>
    public void ManuelDoorOpened(bool isOpen) => secondDoorOpening = Vehicle.Doors.Count > 1 ? isOpen ? 1 : 0 : null;

    /// <summary>How far a door is open, or none where the wall has no door.</summary>
    public float? OpeningOf(int door) => door == 1 && secondDoorOpening is { } set ? set : door < State.DoorCount ? DoorOpening : null;

    /// <summary>Turns the doors until they are open (1) or shut (0).</summary>
    public Tween TurnDoors(float opening, double seconds = 0)
    {
        var from = DoorOpening;
        return new Tween(this, seconds, () => from = DoorOpening, part => DoorOpening = from + (opening - from) * part).Ease(Ease.Linear);
    }

    /// <summary>The time is up: the lamps go out, and the door shuts behind whoever is still on his way. The player can undo that.</summary>
    public void StandIdle(bool isIdle)
    {
        this.isIdle = isIdle;
        var look = Get<VehicleLook>()!;
        World.Tweens.Kill(look);
        if (!isIdle)
        {
            look.TintTo(SKColors.White, 0.3);
            TurnDoors(1, 0.3);
            return;
        }
        new Sequence(look).Append(look.TintTo(unlit, 0.07)).Append(look.TintTo(SKColors.White, 0.1)).Append(look.TintTo(unlit, 0.25));
        Start(ShutDoor());
    }

    IEnumerator<Wait> ShutDoor()
    {
        yield return Wait.Until(() => State.SentCount == State.SeatedCount || !isIdle);
        if (!isIdle)
            yield break;
        SoundManager.instance?.BusCloseDoor();
        TurnDoors(0, 0.3);
    }

    /// <summary>Shuts the door, while all on board are glad, and drives off.</summary>
    public void BusMove()
    {
        CustomerControl.instance?.Rejoice(this);
        if (panelNumber == Progressive && Manager.instance is not { WaitingVehicles.Count: > 0 })
            return;
        SoundManager.instance?.BusCloseDoor();
        SoundManager.instance?.Horn();
        HeadLights.TurnOn(this);
        Squash();
        TurnDoors(0, 0.5).OnEnd(() =>
        {
            SoundManager.instance?.BusMove();
            Fog.Take(this);
            Burst.Puff(Owner, new(0, 0, Vehicle.Back), 14, 1.4f, 0.9);
            Owner.MoveZTo(25, 3).Ease(Ease.Linear).OnEnd(() => Owner.On = false);
        });
    }

    /// <summary>The body goes down on its springs and up again.</summary>
    void Squash() => new Tween(Owner, 0.5, null, part =>
    {
        var swing = 0.03f * (1 - part) * MathF.Sin(part * 3 * MathF.PI);
        Owner.LocalScale = new(1 + swing * 0.6f, 1 - swing, 1 - swing);
    }).Ease(Ease.Linear);
}
