using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

public sealed partial class RemoteManager
{
    /// <summary>
    /// Applies the remote configuration to the shared settings. Some features are switched off if it has no settings for them.
    /// </summary>
    static void CheckRemoteSO()
    {
        OverwriteLevelTable();
        OverwriteLoop("TimeDataLoop", Assets.LoopTable);
        OverwriteLoop("TimeDataEndGame", Assets.EndGameTable);
        Overwrite("EndGame_MissionData", Assets.LeagueMissions, it => it.IsValid);
        Overwrite("EndGame_StageRewards", Assets.LeagueStageRewards, it => it.IsValid);
        Overwrite("EndGame_BonusRewards", Assets.LeagueBonusRewards, it => it.IsValid);

        if (!Overwrite("LadderOffer_Settings", Assets.Ladder))
            Assets.Ladder.IsActive = false;
        Overwrite("LadderOffer_RewardsV1", Assets.LadderRewardsV1);
        Overwrite("LadderOffer_RewardsV2", Assets.LadderRewardsV2);
        if (!Overwrite("Timeout_Rewarded_Settings", Assets.TimeoutContinue))
            Assets.TimeoutContinue.isActive = false;
        if (!Overwrite("WinStreak_Settings", Assets.WinStreak))
            Assets.WinStreak._isActive = false;
        if (!Overwrite("DriversCup_Settings", Assets.DriversCup) || Remote.Get("DriversCup_Rewards", "") == "")
            Assets.DriversCup.isActive = false;
        Overwrite("EGOSettings", Assets.EndGameOffers);

        Overwrite("TasksGiving_Settings", Assets.Captain, it => it.IsValid);
        Overwrite("TasksGiving_Missions_PartOne", Assets.CaptainMissionsOne, it => it.IsValid);
        Overwrite("TasksGiving_Missions_PartTwo", Assets.CaptainMissionsTwo, it => it.IsValid);
        Overwrite("VazevOvoviz_Missions_FlowOverride", Assets.CaptainMissionsPipes, it => it.IsValid);
        Overwrite("TasksGiving_Rewards_PartOne", Assets.CaptainRewardsOne, it => it.IsValid);
        Overwrite("TasksGiving_Rewards_PartTwo", Assets.CaptainRewardsTwo, it => it.IsValid);
        Overwrite("VazevOvoviz_4Booster_Rewards", Assets.CaptainRewardsBrush, it => it.IsValid);
        Overwrite("VazevOvoviz_Flow_3Booster_Rewards", Assets.CaptainRewardsPipes, it => it.IsValid);
        Overwrite("VazevOvoviz_Flow_4Booster_Rewards", Assets.CaptainRewardsPipesBrush, it => it.IsValid);

        Overwrite("Hall_of_Fame_Players", Assets.HallOfFame);
        Overwrite("FlowControlFunnel", Assets.PipeStages);
        if (Remote.Get("CruiseEventSkinOrder", "") is { Length: > 0 } cities)
            Assets.CruiseCities.FromJson(cities);
    }

    /// <summary>
    /// Replaces the level table that ships with the game by the remote one. An empty remote table is ignored. One with fewer levels than
    /// the shipped table is out of date, so it is ignored, too, unless the remote configuration switches this check off.
    /// </summary>
    static void OverwriteLevelTable()
    {
        var table = Assets.LevelTable;
        var shipped = table.timerDataList;
        Overwrite("TimeData", table);
        var isOutdated = table.timerDataList.Count < shipped.Count && Remote.GetBool("check_local_timedata", true);
        if (table.timerDataList.Count == 0 || isOutdated)
            table.timerDataList = shipped;
    }

    /// <summary>
    /// Applies a remote table of levels that are played in a loop, and removes rows without a level, which can't be played.
    /// </summary>
    static void OverwriteLoop(string key, TimerDataLoop table)
    {
        Overwrite(key, table);
        table.timerDataList.RemoveAll(row => row.orjinalLevelID.Count == 0);
    }

    /// <summary>Applies a remote text to shared settings. If the result makes no sense, the settings stay as they were.</summary>
    static void Overwrite<T>(string key, T settings, Predicate<T> isValid) where T : class
    {
        var shipped = RecordJson.Write(settings);
        Overwrite(key, settings);
        if (isValid(settings))
            return;
        Log.Warning($"Remote text \"{key}\" makes no sense, so the shipped settings hold.");
        RecordJson.Overwrite(shipped, settings);
    }

    /// <summary>Applies a remote text to shared settings. A text that can't be read changes nothing.</summary>
    /// <returns>False if the remote configuration has no text for the key.</returns>
    static bool Overwrite(string key, object settings)
    {
        var json = Remote.Get(key, "");
        if (json == "")
            return false;
        try
        {
            RecordJson.Overwrite(json, settings);
        }
        catch (Exception e)
        {
            Log.Warning($"Remote text \"{key}\" can't be read and changes nothing: {e.Message}");
        }
        return true;
    }
}
