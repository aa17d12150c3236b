using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Board;

// The extra column, the doors and the departure.
partial class SeatPanel
{
    /// <summary>Number of the carnival bus, which doesn't drive off at the end of a level.</summary>
    const int CarnivalBus = 19;

    /// <summary>The tint of a vehicle whose lamps are off.</summary>
    static readonly SKColor unlit = new(0xFF8A8FBC);

    bool isTimeUp;

    /// <summary>
    /// Opens the extra column of cells at the vehicle's side, which is possible once on each board. No passenger sets off until it is open.
    /// </summary>
    public void OpenExtraArea()
    {
        if (extraArea || Vehicle.ExpanderCells == 0)
            return;
        State.OpenExpander();
        Manager.instance?.ForgetUndo();
        Manager.instance?.PointCameraAt(this, 0, 0.5);
        new Tween(this, State.Times.ExpanderOpen, null, part => Expansion = part).Ease(Ease.InOutQuad);
    }

    /// <summary>Shows the extra column open or closed, without animation. This doesn't change which cells can be used.</summary>
    public void ExtraOpened(bool isOpen) => Expansion = isOpen && Vehicle.ExpanderCells != 0 ? 1 : 0;

    /// <summary>
    /// Shows the second door open or shut, even if the level doesn't use it. Does nothing if the vehicle has only one door.
    /// </summary>
    public void ManuelDoorOpened(bool isOpen)
    {
        if (Vehicle.Doors.Count > 1)
            secondDoorOpening = isOpen ? 1 : 0;
    }

    /// <summary>Returns how far a door is open, from 0 to 1, or null if no door is shown there.</summary>
    public float? OpeningOf(int door)
    {
        if (door == 1 && secondDoorOpening != null)
            return secondDoorOpening;
        return door < State.DoorCount ? DoorOpening : null;
    }

    /// <summary>Opens (1) or shuts (0) the doors.</summary>
    public Tween SetDoorOpening(float opening, double seconds = 0)
    {
        var from = DoorOpening;
        return new Tween(this, seconds, () => from = DoorOpening, part => DoorOpening = from + (opening - from) * part).Ease(Ease.Linear);
    }

    /// <summary>
    /// Shows that the time is up: the lamps go out, and the doors shut after the last passenger on the way has sat down. If
    /// <paramref name="isTimeUp"/> is false, turns the lamps on and opens the doors again, because the player continues.
    /// </summary>
    public void SetTimeUp(bool isTimeUp)
    {
        this.isTimeUp = isTimeUp;
        var look = Get<VehicleLook>()!;
        World.Tweens.Kill(look);
        if (!isTimeUp)
        {
            look.TintTo(SKColors.White, 0.3);
            SetDoorOpening(1, 0.3);
            return;
        }
        new Sequence(look).Append(look.TintTo(unlit, 0.07)).Append(look.TintTo(SKColors.White, 0.1)).Append(look.TintTo(unlit, 0.25));
        StartRoutine(ShutDoor());
    }

    IEnumerator<Wait> ShutDoor()
    {
        yield return Wait.Until(() => State.SentCount == State.SeatedCount || !isTimeUp);
        if (!isTimeUp)
            yield break;
        SoundManager.instance?.BusCloseDoor();
        SetDoorOpening(0, 0.3);
    }

    /// <summary>
    /// Makes the passengers cheer, shuts the doors and makes the vehicle drive off. The carnival bus stays if no other vehicle follows.
    /// </summary>
    public void BusMove()
    {
        CustomerControl.instance?.Rejoice(this);
        if (panelNumber == CarnivalBus && Manager.instance is not { WaitingVehicles.Count: > 0 })
            return;
        SoundManager.instance?.BusCloseDoor();
        SoundManager.instance?.Horn();
        HeadLights.TurnOn(this);
        Bounce();
        SetDoorOpening(0, 0.5).OnEnd(() =>
        {
            SoundManager.instance?.BusMove();
            Fog.ShowFor(this);
            Burst.Puff(Owner, new(0, 0, Vehicle.Back), 14, 1.4f, 0.9);
            Owner.MoveZTo(25, 3).Ease(Ease.Linear).OnEnd(() => Owner.IsActive = false);
        });
    }

    void Bounce() => new Tween(Owner, 0.5, null, part =>
    {
        var swing = 0.03f * (1 - part) * MathF.Sin(part * 3 * MathF.PI);
        Owner.LocalScale = new(1 + swing * 0.6f, 1 - swing, 1 - swing);
    }).Ease(Ease.Linear);
}
