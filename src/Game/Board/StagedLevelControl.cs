using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Board;

/// <summary>
/// Hands the next play from the menu to the level scene: one design for each vehicle and the time for all of them. It also holds the
/// table of levels with several vehicles.
/// </summary>
public sealed class StagedLevelControl : Component
{
    public static StagedLevelControl? instance => World.Current.Instance<StagedLevelControl>();

    public List<StagedLevel> stagedLevelList = [];

    /// <summary>What is still to be played, and everything that was given, for another try.</summary>
    public List<int> gameIdList = [], gameIdListSave = [];

    /// <summary>Seconds for the whole play.</summary>
    public int levelTime;

    /// <summary>The carnival bus takes over this play, also when it is tried again. None until that has been decided.</summary>
    public bool? isProgressive;

    protected override void OnCreate()
    {
        if (!StayAlone())
            return;
        JsonControl();
    }

    /// <summary>Takes over the remote table of staged levels. One that can't be read changes nothing.</summary>
    public void JsonControl()
    {
        var now = new StagedLevelListData { stagedLevelList = stagedLevelList };
        stagedLevelList = RemoteConfig.GetInstance().GetRecord("StageLevelsData", now).stagedLevelList;
    }

    public void SetGameData(List<int> gameIdList, int totalLevelTime)
    {
        levelTime = totalLevelTime;
        gameIdListSave = [.. gameIdList];
        isProgressive = null;
        ReplayGame();
    }

    /// <summary>Takes the design of the next vehicle; -1 when there is none left.</summary>
    public int GetLevelId()
    {
        if (gameIdList.Count == 0)
        {
            Log.Info("oynanacak id kalmadi");
            return -1;
        }
        var id = gameIdList[0];
        gameIdList.RemoveAt(0);
        return id;
    }

    /// <summary>Puts the same vehicles back for another try.</summary>
    public void ReplayGame() => gameIdList = [.. gameIdListSave];

    /// <summary>The designs that follow this one in a staged level.</summary>
    public List<int> StagedLevels(int controlid) => stagedLevelList.FindLast(level => level.mainId == controlid)?.childId ?? [];
}
