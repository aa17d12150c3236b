using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Play;

/// <summary>
/// How a level with a single vehicle begins: the seats drop in a wave that starts at the door, the passengers hop into line, and the clock
/// and the booster bar slide in. Finally the door opens.
/// </summary>
sealed class LevelEntrance : Entrance
{
    const float Seconds = 0.5f, FallSeconds = 0.26f, DoorSeconds = 0.2f;

    /// <summary>Seconds by which a seat drops later for each cell between it and the door.</summary>
    const float SecondsPerCell = 0.025f;

    /// <summary>
    /// Distance from the door, in cells, beyond which all seats drop together. Otherwise, the farthest seats would land too late.
    /// </summary>
    const float Farthest = (Seconds - FallSeconds) / SecondsPerCell;

    /// <summary>The height from which the seats drop, in units of the floor.</summary>
    const float FallHeight = 2;

    /// <summary>How many places further back than their own the passengers are when they begin to hop into line.</summary>
    const float PlacesBehind = 3;

    readonly HashSet<Seat> landed = [];
    SeatPanel panel = null!;

    protected override float Duration => Seconds;

    public static bool IsRunning => World.Current.Instance<LevelEntrance>() != null;

    public static void Play(SeatPanel panel) => new SceneObject("Entrance").Add<LevelEntrance>(it => it.panel = panel);

    protected override void OnCreate()
    {
        panel.SetDoorOpening(0);
        base.OnCreate();
    }

    protected override void Show()
    {
        var door = panel.Vehicle.Centre(panel.Vehicle.Doors[0]);
        foreach (var seat in panel.Seats)
        {
            var cells = (panel.Vehicle.Centre(seat.seatNumber) - door).Length() / Vehicle.Pitch;
            var delay = Math.Min(cells, Farthest) * SecondsPerCell;
            var part = Math.Clamp((Time - delay) / FallSeconds, 0, 1);
            seat.HoverAt(FallHeight * (1 - Ease.InQuad(part)), Math.Min(1, part * 4));
            if (part >= 1 && landed.Add(seat))
                seat.Bounce();
        }
        var come = Ease.OutQuad(Math.Clamp(Time / Duration, 0, 1));
        CustomerControl.instance?.ShiftBack(PlacesBehind * (1 - come));
        UIManager.instance?._inGameUpperPanel.Slide(1 - come);
        BoosterButtonControl.instance?.Slide(1 - come);
        if (Time >= Duration)
            panel.SetDoorOpening(1, DoorSeconds);
    }
}
