using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Board;

/// <summary>
/// Passes the next level from the menu to the level scene: one design for each vehicle, and the time for all of them together. Also holds
/// the table of levels with several vehicles.
/// </summary>
public sealed class StagedLevelControl : Component
{
    public static StagedLevelControl? instance => World.Current.Instance<StagedLevelControl>();

    public List<StagedLevel> stagedLevelList = [];

    /// <summary>
    /// `gameIdList`: Numbers of the level's designs that are still to be played. `gameIdListSave`: Numbers of all its designs, which are
    /// needed for another try.
    /// </summary>
    public List<int> gameIdList = [], gameIdListSave = [];

    /// <summary>Seconds for the whole level, with all of its vehicles.</summary>
    public int levelTime;

    /// <summary>
    /// Whether the carnival bus replaces the usual vehicle of this level, or null until that is decided. Further tries keep the decision.
    /// </summary>
    public bool? isProgressive;

    protected override void OnCreate()
    {
        if (!TryBecomeSingleton())
            return;
        JsonControl();
    }

    /// <summary>
    /// Updates the table of levels with several vehicles from the remote settings. If those can't be read, the table stays as it is.
    /// </summary>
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

    /// <summary>Takes the next vehicle's design off the list and returns its number, or -1 if none is left.</summary>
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

    /// <summary>Puts all designs of the level back on the list, for another try.</summary>
    public void ReplayGame() => gameIdList = [.. gameIdListSave];

    /// <summary>Returns the numbers of the designs that follow this one in a level with several vehicles, if there are any.</summary>
    public List<int> StagedLevels(int controlid) => stagedLevelList.FindLast(level => level.mainId == controlid)?.childId ?? [];
}
