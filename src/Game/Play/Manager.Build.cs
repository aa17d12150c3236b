using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>How a level is set up: one vehicle, or several that wait behind each other.</summary>
partial class Manager
{
    /// <summary>From the building of a level until the first passenger sets off.</summary>
    const double DoorWait = 0.5;

    /// <summary>Free road between two vehicles that wait.</summary>
    const float Distance = 1.2f;

    readonly List<SeatPanel> createdSeatPanelList = [];
    bool doorIsOpen;

    /// <summary>The vehicle of every stage, by its number in the vehicle list.</summary>
    public IReadOnlyList<int> gameSeatIndexList { get; private set; } = [];

    /// <summary>The stage in play, from 0.</summary>
    public int activeSeatIndex { get; private set; }

    /// <summary>The stage in play, from 1, or -1 in a level of one vehicle.</summary>
    public int stageLevel => gameSeatIndexList.Count > 1 ? activeSeatIndex + 1 : -1;

    /// <summary>The vehicles that wait behind the one in play, the nearest first.</summary>
    public IReadOnlyList<SeatPanel> WaitingVehicles => createdSeatPanelList;

    /// <summary>Sets the level up that the menu has prepared, or brings in the next vehicle of it.</summary>
    public void CreateScene(bool start)
    {
        if (StagedLevelControl.instance is not { } queue || queue.GetLevelId() is not (>= 0 and var id))
            return;
        if (start)
            LineUpVehicles([id, .. queue.gameIdList]);
        else
            activeSeatIndex++;
        if (createdSeatPanelList.Count == 0)
            return;
        seatPanel = createdSeatPanelList[0];
        createdSeatPanelList.RemoveAt(0);
        (levelNumber, levelDesign) = (id, seatPanel.State.Design);
        LevelManager.instance!.SetCurrentLevelID(levelDesign.ID);
        ForgetUndo();
        customerControl.CustomerReady(seatPanel);
        World.Find<Street>()?.Fit(seatPanel);
        if (start)
            ShowFirst();
        else
            DriveIn();
        EventBus.Instance.Fire(new LevelLoaded(LevelManager.CurrentLevel, levelDesign.ID));
    }

    /// <summary>Builds all vehicles, one behind the other. Everybody waits in one line, in the order of the vehicles.</summary>
    void LineUpVehicles(List<int> ids)
    {
        var levels = LevelManager.instance!;
        var chosen = levels.TakeAdminPanelLevel();
        var designs = ids.Select((id, i) => i == 0 && chosen != null ? chosen : levels.GetScheduled(id)).ToList();
        if (designs.Contains(null))
        {
            Log.Error($"There is no level {string.Join(" or no level ", ids)}.");
            return;
        }
        var line = new List<CustomerF>();
        for (var i = designs.Count - 1; i >= 0; i--)
        {
            line.InsertRange(0, designs[i]!.customerSiralistesi);
            var panel = new SceneObject("Vehicle").Add<SeatPanel>();
            panel.CreateScene(levels.Vehicles[designs[i]!.seatPanelNumber], designs[i]!, [.. line]);
            createdSeatPanelList.Insert(0, panel);
        }
        gameSeatIndexList = [.. createdSeatPanelList.Select(panel => panel.panelNumber)];
        foreach (var (panel, z) in createdSeatPanelList.Zip(Places(null)))
            panel.Owner.Position = new(0, 0, z);
    }

    /// <summary>Where the waiting vehicles stand, seen from one that stands in its place, or with the first of them there.</summary>
    IEnumerable<float> Places(SeatPanel? first)
    {
        var (z, before) = (0f, first?.Vehicle);
        foreach (var panel in createdSeatPanelList)
        {
            if (before != null)
                z += before.Back - Distance - panel.Vehicle.Front;
            before = panel.Vehicle;
            yield return z;
        }
    }

    /// <summary>Of several vehicles the player first sees the last one; then the camera moves to the front.</summary>
    void ShowFirst()
    {
        seatPanel!.OpenDoor(0);
        if (createdSeatPanelList.Count == 0)
        {
            Look(seatPanel.View);
            After(DoorWait, OpenDoor);
            return;
        }
        busMoving = true;
        var last = createdSeatPanelList[^1];
        Look(last.View with { Z = last.View.Z + last.Owner.Position.Z });
        Tween.Call(2.5, () => Look(seatPanel.View, 1), this);
        After(3.5, OpenDoor);
    }

    /// <summary>The next vehicle drives up to the passengers, and the others move up behind it.</summary>
    void DriveIn()
    {
        (busMoving, doorIsOpen) = (true, false);
        var isLong = seatPanel!.panelNumber is 9 or 10 or >= 12 and <= 16;
        seatPanel.Owner.MoveZTo(0, isLong ? 2.5 : 1.5).Ease(Ease.OutQuad).OnEnd(() =>
        {
            seatPanel.OpenDoor(0.3);
            After(0.3, OpenDoor);
        });
        foreach (var (panel, z) in createdSeatPanelList.Zip(Places(seatPanel)))
            panel.Owner.MoveZTo(z, 3).Ease(Ease.InOutQuad);
        Look(seatPanel.View, 0.4);
    }

    /// <summary>From here on passengers may enter.</summary>
    void OpenDoor() => (doorIsOpen, busMoving, gameEnd) = (true, false, false);

    /// <summary>Points the camera at a vehicle, at once or in a smooth move.</summary>
    internal void Look(VehicleView view, double seconds = 0)
    {
        if (World.Find<Camera>() is not { } camera)
            return;
        var at = new Vector3(view.X, 0, view.Z);
        if (seconds <= 0)
        {
            (camera.Owner.Position, camera.Size) = (at, view.Size);
            return;
        }
        camera.Owner.MoveTo(at, seconds).Ease(Ease.InOutSine);
        camera.ZoomTo(view.Size, seconds).Ease(Ease.InOutSine);
    }
}
