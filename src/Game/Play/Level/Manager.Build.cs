using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>How a level is set up.</summary>
partial class Manager
{
    /// <summary>From the building of a level until the first passenger sets off.</summary>
    const double DoorWait = 0.5;

    /// <summary>Seconds for a play that names none.</summary>
    const int FallbackTime = 600;

    bool doorIsOpen;

    /// <summary>The level's time in seconds before the factor that holds for all players.</summary>
    public int startingMoveCount { get; private set; }

    /// <summary>Builds a level with the first vehicle of the play that the menu has prepared, or brings in the next one.</summary>
    public void CreateScene(bool start)
    {
        GameManager.instance?.InitializeTryToPassGlobalData();
        GameManager.instance?.CalculateAndApplyTimeBonus();
        if (StagedLevelControl.instance is not { } queue || queue.GetLevelId() is not (>= 0 and var id))
            return;
        stageLevel = queue.gameIdListSave.Count > 1 && RemoteManager.instance is { } remote && remote.StageLevels() ? stageLevel + 1 : -1;
        if (!start)
            BringNextVehicle(id);
        else if (!BuildLevel(id, queue))
            return;
        UIManager.instance?.stageLevelUI.StageUIUpgrade(activeSeatIndex);
        EventBus.Instance.Fire(new LevelLoaded(LevelManager.CurrentLevel, levelDesign!.ID));
    }

    bool BuildLevel(int id, StagedLevelControl queue)
    {
        var levels = LevelManager.instance!;
        var first = levels.TakeAdminPanelLevel() ?? levels.GetScheduled(id);
        List<LevelDesign?> designs = [first, .. queue.gameIdList.Select(levels.GetScheduled)];
        if (designs.Contains(null))
        {
            Log.Error($"There is no level {id}{string.Concat(queue.gameIdList.Select(next => $", {next}"))}.");
            LeaveUnplayed();
            return false;
        }
        BuildVehicles(designs!, queue);
        // They pay, and a board without books has nobody to take it.
        if (GameManager.instance != null)
            customerControl.ChooseVips(id, designs!);
        Play(id, createdSeatPanelList[0]);
        startingMoveCount = LevelTime(queue);
        var time = (int)Math.Max(30, RemoteManager.instance!.TimeFactorPercentage() * startingMoveCount);
        // What is reported at the end counts from the time that this player really had.
        LevelSchedule.Seconds = time;
        UIManager.instance?.SetStartTimer(time);
        ShowVehicles();
        After(DoorWait, OpenDoor);
        return true;
    }

    /// <summary>Hands a vehicle that stands ready to the player and to the passengers.</summary>
    void Play(int id, SeatPanel panel)
    {
        createdSeatPanelList.Remove(panel);
        ForgetUndo();
        (levelNumber, levelDesign, seatPanel) = (id, panel.State.Design, panel);
        LevelManager.instance!.SetCurrentLevelID(levelDesign.ID);
        customerControl.CustomerReady(panel);
    }

    static int LevelTime(StagedLevelControl queue)
    {
        var seconds = queue.levelTime > 0 ? queue.levelTime : FallbackTime;
        return GameManager.instance is { } books && books.StoreLevelSegmentation() ? books.Balance(seconds) : seconds;
    }

    /// <summary>A level that can't be built leads back to the menu and costs nothing.</summary>
    void LeaveUnplayed()
    {
        Attempt.GiveBack();
        UIManager.instance?.ManuelMainSceneLoad();
    }

    void OpenDoor()
    {
        doorIsOpen = true;
        Start(OpenEarnedColumn());
    }

    /// <summary>Points the camera at a vehicle that stands at this place, at once or in a smooth move.</summary>
    internal void PointCameraAt(SeatPanel panel, float z, double seconds = 0)
    {
        if (World.Find<Camera>() is not { } camera)
            return;
        var view = panel.View;
        var at = new Vector3(view.X, 0, view.Z + z);
        if (seconds <= 0)
        {
            (camera.Owner.Position, camera.Size) = (at, view.Size);
            return;
        }
        camera.Owner.MoveTo(at, seconds).Ease(Ease.InOutSine);
        camera.ZoomTo(view.Size, seconds).Ease(Ease.InOutSine);
    }
}
