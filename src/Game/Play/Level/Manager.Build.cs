using System.Numerics;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

// Builds a level.
partial class Manager
{
    /// <summary>The least number of seconds between the building of a level and the first passenger who sets off.</summary>
    const double DoorWait = 0.5;

    /// <summary>Seconds on the clock if none are scheduled for the level.</summary>
    const int FallbackTime = 600;

    bool doorIsOpen;

    /// <summary>The level's time in seconds, before it's multiplied by the factor that applies to all players.</summary>
    public int startingMoveCount { get; private set; }

    /// <summary>
    /// Builds the level that the menu has prepared, if <paramref name="start"/> is true. Otherwise brings in the level's next vehicle.
    /// </summary>
    public void CreateScene(bool start)
    {
        GameManager.instance?.InitializeTryToPassGlobalData();
        GameManager.instance?.CalculateAndApplyTimeBonus();
        if (StagedLevelControl.instance is not { } stages)
            return;
        var id = stages.GetLevelId();
        if (id < 0)
            return;
        var hasStages = stages.gameIdListSave.Count > 1 && RemoteManager.instance?.StageLevels() == true;
        stageLevel = hasStages ? stageLevel + 1 : -1;
        if (!start)
            BringNextVehicle(id);
        else if (!BuildLevel(id, stages))
            return;
        UIManager.instance?.stageLevelUI.StageUIUpgrade(activeSeatIndex);
        EventBus.Instance.Fire(new LevelLoaded(LevelManager.CurrentLevel, levelDesign!.ID));
    }

    bool BuildLevel(int id, StagedLevelControl stages)
    {
        var levels = LevelManager.instance!;
        var first = levels.TakeAdminPanelLevel() ?? levels.GetScheduled(id);
        List<LevelDesign?> designs = [first, .. stages.gameIdList.Select(levels.GetScheduled)];
        if (designs.Contains(null))
        {
            Log.Error($"There is no level {string.Join(", ", stages.gameIdList.Prepend(id))}.");
            LeaveUnplayed();
            return false;
        }
        BuildVehicles(designs!, stages);
        // Important passengers pay coins. Without a GameManager the scene is only a board to try out, on which nothing is paid.
        if (GameManager.instance != null)
            customerControl.ChooseVips(id, designs!);
        Play(id, createdSeatPanelList[0]);
        startingMoveCount = LevelTime(stages);
        var time = (int)Math.Max(30, RemoteManager.instance!.TimeFactorPercentage() * startingMoveCount);
        // The reports at the end of the level count from the time that this player really had.
        LevelSchedule.Seconds = time;
        UIManager.instance?.SetStartTimer(time);
        ShowVehicles();
        After(DoorWait, OpenDoor);
        return true;
    }

    /// <summary>Makes this the vehicle in play: the player moves its seats, and the passengers line up at its doors.</summary>
    void Play(int id, SeatPanel panel)
    {
        createdSeatPanelList.Remove(panel);
        ForgetUndo();
        levelNumber = id;
        levelDesign = panel.State.Design;
        seatPanel = panel;
        LevelManager.instance!.SetCurrentLevelID(levelDesign.ID);
        customerControl.CustomerReady(panel);
    }

    static int LevelTime(StagedLevelControl stages)
    {
        var seconds = stages.levelTime > 0 ? stages.levelTime : FallbackTime;
        return GameManager.instance is { } gameManager && gameManager.StoreLevelSegmentation()
            ? gameManager.AdjustSeconds(seconds) : seconds;
    }

    /// <summary>Goes back to the menu because the level can't be built. The player gets back what the level has cost.</summary>
    void LeaveUnplayed()
    {
        Attempt.GiveBack();
        UIManager.instance?.ManuelMainSceneLoad();
    }

    void OpenDoor()
    {
        doorIsOpen = true;
        StartRoutine(OpenEarnedColumn());
    }

    /// <summary>Moves the camera to where it shows a vehicle at this z position, immediately or within the given seconds.</summary>
    internal void PointCameraAt(SeatPanel panel, float z, double seconds = 0)
    {
        if (World.Find<Camera>() is not { } camera)
            return;
        var view = panel.View;
        var at = new Vector3(view.X, 0, view.Z + z);
        if (seconds <= 0)
        {
            camera.Owner.Position = at;
            camera.HalfHeight = view.Size;
            return;
        }
        camera.Owner.MoveTo(at, seconds).Ease(Ease.InOutSine);
        camera.ZoomTo(view.Size, seconds).Ease(Ease.InOutSine);
    }
}
