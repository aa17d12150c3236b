using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Play;

namespace CoachHop.Game.Board;

/// <summary>
/// Runs a bonus level. First the player sweeps over an empty floor, and seats pop up under the finger. Then the seats that weren't found
/// are removed, the others turn blue, and the passengers are let in.
/// </summary>
public sealed class BonusLevelManager : Component
{
    public enum State
    {
        Fill,
        Gameplay,
    }

    public static BonusLevelManager? instance => World.Current.Instance<BonusLevelManager>();

    public Action? onStateChange;

    /// <summary>The seats that the player has found, in the order in which they appeared.</summary>
    public List<SceneObject> spawnedSeats = [];

    public List<BonusLevelSeat> seats = [];

    SoundSource sound = null!;

    public State state
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value == State.Gameplay)
                TakeHiddenSeatsAway();
            onStateChange?.Invoke();
        }
    }

    static Manager Level => Manager.instance!;

    /// <summary>Ends the search for seats. The seats that the player has found turn blue, and the passengers are let in.</summary>
    public void LetCustomersIn()
    {
        state = State.Gameplay;
        foreach (var bonus in seats)
            if (bonus.IsAlive)
                Level.seatPanel!.State.SetSeatColor(bonus.seat.Number, (int)SeatColorEnum.Blue);
        Level.KeepsDoorShut = false;
    }

    protected override void OnCreate() => sound = Owner.Add<SoundSource>();

    protected override void OnStart()
    {
        Level.KeepsDoorShut = true;
        Level.Pause(PauseReason.Introduction);
        foreach (var seat in Level.sceneSeatList)
        {
            var bonus = seat.Owner.Add<BonusLevelSeat>(it => it.seat = seat);
            bonus.Disable();
            seats.Add(bonus);
        }
    }

    protected override void OnFrame()
    {
        if (state != State.Fill)
            return;
        if (World.Input.KeyWentDown(Key.Space))
            state = State.Gameplay;
        else if (World.Input.IsPointerHeld && !World.Touch.IsTaken && World.Find<Camera>() is { } camera)
            Sweep(Level.seatPanel!, camera);
    }

    void Sweep(SeatPanel panel, Camera camera)
    {
        var finger = panel.ToFloorPoint(camera.ToWorld(World.Input.Pointer));
        var cell = panel.Vehicle.CellAt(finger);
        if (cell < 0 || panel.seatAreaList[cell].activeSeat is not { } seat || spawnedSeats.Contains(seat.Owner))
            return;
        spawnedSeats.Add(seat.Owner);
        seat.Get<BonusLevelSeat>()!.Enable();
        if (World.Sound.GetClip("pop") is { } pop)
            sound.Play(pop);
    }

    void TakeHiddenSeatsAway()
    {
        foreach (var bonus in seats.ToList())
            if (!spawnedSeats.Contains(bonus.Owner))
            {
                Level.seatPanel!.State.Remove(bonus.seat.Number);
                bonus.Owner.Destroy();
            }
        Level.Resume(PauseReason.Introduction);
    }
}
