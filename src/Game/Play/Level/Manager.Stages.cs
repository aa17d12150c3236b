using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;

namespace CoachHop.Game.Play;

// Levels with several vehicles. The next vehicles wait behind the one in play, and one line at door 1 holds the passengers for all of them.
partial class Manager
{
    /// <summary>The distance between the bodies of two waiting vehicles, in units of the floor.</summary>
    const float WaitingVehicleGap = 1.2f;

    /// <summary>The most that the player sees of the next vehicle above the booster bar, in canvas units.</summary>
    const float MaxSeen = 130;

    /// <summary>
    /// If less of the next vehicle than this could be seen above the booster bar, the vehicle stays out of sight. In canvas units.
    /// </summary>
    const float MinSeen = 84;

    /// <summary>The least distance between the vehicle in play and the next one, in canvas units.</summary>
    const float MinVehicleGap = 50;

    /// <summary>
    /// How far below the upper edge of the booster bar a hidden vehicle begins, in canvas units. This is just below the window, so that no
    /// time is spent on drawing the vehicle.
    /// </summary>
    const float HiddenDepth = BoosterButtonControl.ShelfTop + 30;

    /// <summary>
    /// The same distance while the camera moves over all vehicles at the start of the level. Otherwise the player would see a large gap
    /// between the first two.
    /// </summary>
    const float HiddenDepthAtStart = 30;

    /// <summary>
    /// The distance from the first row of cells to the upper edge of the route sign on a vehicle's nose, in units of the floor.
    /// </summary>
    const float SignTop = 0.65f;

    /// <summary>
    /// The distance from the first row of cells to the lower edge of the route sign, in units of the floor. The booster bar must not cut
    /// off a part of the sign.
    /// </summary>
    const float SignFoot = 0.2f;

    /// <summary>Seconds for which the camera shows the last vehicle of the level at the start.</summary>
    const double LastVehicleSeconds = 1.2;

    /// <summary>Seconds that the camera takes to move from the last vehicle to the one in play, when the level begins.</summary>
    const double CameraMoveSeconds = 1.4;

    const double MoveUpSeconds = 3;

    const string StageColorsKey = "EndGame_Stage_BusColors";

    /// <summary>The waiting vehicles, the next one first.</summary>
    readonly List<SeatPanel> createdSeatPanelList = [];

    /// <summary>The size that the view had when the waiting vehicles were last lined up. If it changes, they are lined up again.</summary>
    Vector2 lastViewSize;

    public IReadOnlyList<SeatPanel> WaitingVehicles => createdSeatPanelList;

    /// <summary>
    /// The numbers of all vehicles of the level, in the order of play. They are indices of <see cref="LevelManager.Vehicles"/>.
    /// </summary>
    public List<int> gameSeatIndexList { get; } = [];

    /// <summary>The vehicle in play, counted from 0.</summary>
    public int activeSeatIndex => gameSeatIndexList.Count - createdSeatPanelList.Count - 1;

    /// <summary>
    /// The vehicle in play, counted from 1. It's -1 if the level has only one vehicle, or if the settings switch off levels with several
    /// vehicles.
    /// </summary>
    public int stageLevel { get; private set; }

    void BuildVehicles(IReadOnlyList<LevelDesign> designs, StagedLevelControl queue)
    {
        var colors = Colors(designs.Count);
        for (var i = 0; i < designs.Count; i++)
        {
            // In the line at door 1, the passengers for this vehicle stand in front of those for all later ones.
            List<CustomerF> line = [.. designs.Skip(i).SelectMany(design => design.customerSiralistesi)];
            var vehicle = LevelManager.instance!.Vehicles[VehicleNumber(designs, i, queue)];
            var panel = new SceneObject($"Vehicle {i + 1}").Add<SeatPanel>();
            panel.CreateScene(vehicle, designs[i], line);
            if (i > 0)
                panel.SetDoorOpening(0);
            if (colors.Count > 0)
                panel.Get<VehicleLook>()!.Paint = Bodies.RacingTones[colors[i]];
            createdSeatPanelList.Add(panel);
            gameSeatIndexList.Add(vehicle.Number);
        }
    }

    /// <summary>Forgets the colours of the vehicles, so that they get new ones in the next Champions League.</summary>
    public static void ForgetColors() => World.Current.Preferences.Delete(StageColorsKey);

    /// <summary>
    /// Returns a colour for each vehicle if this is a level of the Champions League with several vehicles, otherwise none. The colours are
    /// stored, and stay the same until the player leaves the league. Only a level with more vehicles than there are stored colours gets new
    /// ones.
    /// </summary>
    List<int> Colors(int count)
    {
        if (count < 2 || !ChampionsManager.IsStarted)
            return [];
        var digits = World.Preferences.GetString(StageColorsKey).Where(char.IsAsciiDigit);
        List<int> stored = [.. digits.Select(digit => (digit - '0') % Bodies.RacingTones.Count)];
        if (stored.Count >= count)
            return stored;
        int[] all = [.. Enumerable.Range(0, Bodies.RacingTones.Count)];
        World.Random.Shuffle(all);
        List<int> drawn = [.. Enumerable.Range(0, count).Select(i => all[i % all.Length])];
        World.Preferences.SetString(StageColorsKey, string.Concat(drawn));
        return drawn;
    }

    /// <summary>
    /// Shows the vehicles when the level begins. If there are several, the camera starts at the last one and then moves to the one in play.
    /// </summary>
    void ShowVehicles()
    {
        World.Find<Street>()?.Fit(seatPanel!);
        UIManager.instance?.stageLevelUI.CreateStageMiniUI(gameSeatIndexList);
        if (createdSeatPanelList.Count == 0)
        {
            PointCameraAt(seatPanel!, 0);
            LevelEntrance.Play(seatPanel!);
            return;
        }
        LineUp(hiddenDepth: HiddenDepthAtStart);
        busMoving = true;
        PointCameraAt(createdSeatPanelList[^1], createdSeatPanelList[^1].Owner.Position.Z);
        After(LastVehicleSeconds, ShowVehicleInPlay);
    }

    void ShowVehicleInPlay()
    {
        PointCameraAt(seatPanel!, 0, CameraMoveSeconds);
        After(CameraMoveSeconds, EndMoving);
    }

    void EndMoving()
    {
        busMoving = false;
        LineUp();
    }

    /// <summary>Makes the next vehicle drive up to the passengers, and the others move up behind it.</summary>
    void BringNextVehicle(int id)
    {
        busMoving = true;
        var panel = createdSeatPanelList[0];
        Play(id, panel);
        // The aeroplane, the train, the metro, the tram, the ferry, the cable car and the coach drive up more slowly.
        var seconds = panel.panelNumber is 9 or 10 or (>= 12 and <= 16) ? 2.5 : 1.5;
        panel.Owner.MoveZTo(0, seconds).Ease(Ease.InOutSine).OnEnd(OnVehicleArrived);
        World.Find<Street>()?.Fit(panel);
        PointCameraAt(panel, 0, 0.4);
        LineUp(MoveUpSeconds);
    }

    /// <summary>Moves the waiting vehicles to their places behind the vehicle in play, immediately or within the given seconds.</summary>
    void LineUp(double seconds = 0, float hiddenDepth = HiddenDepth)
    {
        lastViewSize = World.View.Size;
        float? front = null;
        foreach (var panel in createdSeatPanelList)
        {
            World.Tweens.Kill(panel.Owner);
            var z = (front ?? FrontOfNext(panel.Vehicle, hiddenDepth)) - panel.Vehicle.Front;
            if (seconds > 0)
                panel.Owner.MoveZTo(z, seconds).Ease(Ease.InOutSine);
            else
                panel.Owner.Position = new(0, 0, z);
            front = z + panel.Vehicle.Back - WaitingVehicleGap;
        }
    }

    /// <summary>
    /// Returns where the front of the next vehicle belongs on the z axis. The player sees either enough of the vehicle to recognise it, or
    /// nothing.
    /// </summary>
    float FrontOfNext(Vehicle next, float hiddenDepth)
    {
        var inPlay = seatPanel!.Vehicle;
        var view = seatPanel.Vehicle.View(false, seatPanel.secondDoor);
        var unit = view.Size / (View.Height / 2);
        var shelf = view.Z - (World.View.Size.Y / 2 - BoosterButtonControl.ShelfTop) * unit;
        var nearest = inPlay.Back - MinVehicleGap * unit;
        var seen = Math.Min(nearest - shelf, MaxSeen * unit);
        var hidden = next.Front - next.MaxZ - Vehicle.Pitch / 2 - seen;
        if (hidden is > SignFoot and < SignTop)
            seen += hidden - SignTop;
        var front = seen < MinSeen * unit ? shelf - hiddenDepth * unit : shelf + seen;
        return Math.Min(front, nearest);
    }

    void OnVehicleArrived() => seatPanel!.SetDoorOpening(1, 0.3).OnEnd(() =>
    {
        gameEnd = false;
        busMoving = false;
        StartRoutine(OpenEarnedColumn());
        Log.Info("New Stage Start");
    });
}
