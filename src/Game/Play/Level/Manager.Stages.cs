using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;

namespace CoachHop.Game.Play;

/// <summary>Levels of several vehicles. The others wait behind the one in play, and one line of passengers is there for all.</summary>
partial class Manager
{
    /// <summary>Between the bodies of two vehicles that stand in line.</summary>
    const float Gap = 1.2f;

    /// <summary>
    /// What the player sees of the next vehicle above the shelf, in canvas units: this much at most, and nothing where it would be less
    /// than the least. The vehicle in play keeps its distance.
    /// </summary>
    const float MostSeen = 130, LeastSeen = 84, Distance = 50;

    /// <summary>How far below the shelf's edge a vehicle begins that isn't seen.</summary>
    const float Below = 30;

    /// <summary>Between the first row and this place before it stands the route sign, which the shelf doesn't cut.</summary>
    const float SignTop = 0.65f, SignFoot = 0.2f;

    /// <summary>The player first sees who waits at the end of the line, then the vehicle in play.</summary>
    const double ShowWait = 1.2, ShowSeconds = 1.4;

    const double MoveUpSeconds = 3;

    const string StageColors = "EndGame_Stage_BusColors";

    /// <summary>The vehicles that wait, the nearest first.</summary>
    readonly List<SeatPanel> createdSeatPanelList = [];

    /// <summary>The window in which they have found their places.</summary>
    Vector2 linedUpIn;

    public IReadOnlyList<SeatPanel> WaitingVehicles => createdSeatPanelList;

    /// <summary>The kinds of all vehicles of the level.</summary>
    public List<int> gameSeatIndexList { get; } = [];

    /// <summary>The vehicle in play, counted from 0.</summary>
    public int activeSeatIndex => gameSeatIndexList.Count - createdSeatPanelList.Count - 1;

    /// <summary>The vehicle in play, counted from 1, or -1 when the level isn't called staged.</summary>
    public int stageLevel { get; private set; }

    void BuildVehicles(IReadOnlyList<LevelDesign> designs, StagedLevelControl queue)
    {
        var colors = Colors(designs.Count);
        for (var i = 0; i < designs.Count; i++)
        {
            // Who boards this vehicle stands in front of those for all that follow.
            List<CustomerF> line = [.. designs.Skip(i).SelectMany(design => design.customerSiralistesi)];
            var vehicle = LevelManager.instance!.Vehicles[VehicleNumber(designs, i, queue)];
            var panel = new SceneObject($"Vehicle {i + 1}").Add<SeatPanel>();
            panel.CreateScene(vehicle, designs[i], line);
            if (i > 0)
                panel.TurnDoors(0);
            if (colors.Count > 0)
                panel.Get<VehicleLook>()!.Paint = Bodies.Racing[colors[i]];
            createdSeatPanelList.Add(panel);
            gameSeatIndexList.Add(vehicle.Number);
        }
    }

    /// <summary>The next league draws others.</summary>
    public static void ForgetColors() => World.Current.Preferences.Delete(StageColors);

    /// <summary>In the league every vehicle has a colour of its own, which it keeps when the level is tried again.</summary>
    List<int> Colors(int count)
    {
        if (count < 2 || !ChampionsManager.IsStarted)
            return [];
        var digits = World.Preferences.GetString(StageColors).Where(char.IsAsciiDigit);
        List<int> stored = [.. digits.Select(digit => (digit - '0') % Bodies.Racing.Count)];
        if (stored.Count >= count)
            return stored;
        int[] all = [.. Enumerable.Range(0, Bodies.Racing.Count)];
        World.Random.Shuffle(all);
        List<int> drawn = [.. Enumerable.Range(0, count).Select(i => all[i % all.Length])];
        World.Preferences.SetString(StageColors, string.Concat(drawn));
        return drawn;
    }

    /// <summary>Lets the player see the vehicles when the level begins.</summary>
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
        LineUp();
        busMoving = true;
        PointCameraAt(createdSeatPanelList[^1], createdSeatPanelList[^1].Owner.Position.Z);
        After(ShowWait, ShowVehicleInPlay);
    }

    void ShowVehicleInPlay()
    {
        PointCameraAt(seatPanel!, 0, ShowSeconds);
        After(ShowSeconds, EndMoving);
    }

    void EndMoving() => busMoving = false;

    /// <summary>The next vehicle drives to the passengers, and the others move up behind it.</summary>
    void BringNextVehicle(int id)
    {
        busMoving = true;
        var panel = createdSeatPanelList[0];
        Play(id, panel);
        // The larger ones take their time.
        var seconds = panel.panelNumber is 9 or 10 or (>= 12 and <= 16) ? 2.5 : 1.5;
        panel.Owner.MoveZTo(0, seconds).Ease(Ease.InOutSine).OnEnd(Arrive);
        World.Find<Street>()?.Fit(panel);
        PointCameraAt(panel, 0, 0.4);
        LineUp(MoveUpSeconds);
    }

    /// <summary>Brings those that wait to their places behind the vehicle in play, at once or in a smooth move.</summary>
    void LineUp(double seconds = 0)
    {
        linedUpIn = World.View.Size;
        float? front = null;
        foreach (var panel in createdSeatPanelList)
        {
            World.Tweens.Kill(panel.Owner);
            var z = (front ?? FrontOfNext(panel.Vehicle)) - panel.Vehicle.Front;
            if (seconds > 0)
                panel.Owner.MoveZTo(z, seconds).Ease(Ease.InOutSine);
            else
                panel.Owner.Position = new(0, 0, z);
            front = z + panel.Vehicle.Back - Gap;
        }
    }

    /// <summary>Where the first of them begins: it shows enough of itself to be known, or nothing.</summary>
    float FrontOfNext(Vehicle next)
    {
        var (inPlay, view) = (seatPanel!.Vehicle, seatPanel.Vehicle.View(false, seatPanel.secondDoor));
        var unit = view.Size / (View.Height / 2);
        var shelf = view.Z - (World.View.Size.Y / 2 - BoosterButtonControl.ShelfTop) * unit;
        var nearest = inPlay.Back - Distance * unit;
        var seen = Math.Min(nearest - shelf, MostSeen * unit);
        var hidden = next.Front - next.MaxZ - Vehicle.Pitch / 2 - seen;
        if (hidden is > SignFoot and < SignTop)
            seen += hidden - SignTop;
        return Math.Min(shelf + (seen < LeastSeen * unit ? -Below * unit : seen), nearest);
    }

    void Arrive() => seatPanel!.TurnDoors(1, 0.3).OnEnd(() =>
    {
        gameEnd = false;
        busMoving = false;
        Start(OpenEarnedColumn());
        Log.Info("New Stage Start");
    });
}
