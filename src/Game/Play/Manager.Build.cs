using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>How a level is set up.</summary>
partial class Manager
{
    /// <summary>From the building of a level until the first passenger sets off.</summary>
    const double DoorWait = 0.5;

    bool doorIsOpen;

    /// <summary>Builds the next vehicle of the play that the menu has prepared.</summary>
    public void CreateScene(bool start)
    {
        if (StagedLevelControl.instance is not { } queue || queue.GetLevelId() is not (>= 0 and var id))
            return;
        if (LevelManager.instance is not { } levels || (levels.TakeAdminPanelLevel() ?? levels.GetScheduled(id)) is not { } design)
        {
            Log.Error($"There is no level {id}.");
            return;
        }
        (levelNumber, levelDesign) = (id, design);
        levels.SetCurrentLevelID(design.ID);
        seatPanel = new SceneObject("Vehicle").Add<SeatPanel>();
        seatPanel.CreateScene(levels.Vehicles[design.seatPanelNumber], design, design.customerSiralistesi);
        customerControl.CustomerReady(seatPanel, design.customerSiralistesi);
        World.Find<Street>()?.Fit(seatPanel);
        Look(seatPanel.View);
        After(DoorWait, OpenDoor);
        EventBus.Instance.Fire(new LevelLoaded(LevelManager.CurrentLevel, id));
    }

    void OpenDoor() => doorIsOpen = true;

    /// <summary>Points the camera at a vehicle, at once or in a smooth move.</summary>
    void Look(VehicleView view, double seconds = 0)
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
