using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Pipes;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;
using CoachHop.Pipes;

namespace CoachHop.Game.Foundation;

/// <summary>
/// The settings and tables that ship with the game. All features share the same objects, so changes that the remote configuration makes at
/// the start apply everywhere.
/// </summary>
public static class Assets
{
    public static TimerDatas LevelTable => Table<TimerDatas>("TimeData");

    /// <summary>The levels that are played in a loop after the ordinary ones.</summary>
    public static TimerDataLoop LoopTable => Table<TimerDataLoop>("TimeDataLoop");

    /// <summary>The levels that are played, also in a loop, while the Champions League runs.</summary>
    public static TimerDataLoop EndGameTable => Table<TimerDataLoop>("TimeDataEndGame");

    /// <summary>Level designs that are played if the design of a scheduled level is missing.</summary>
    public static LevelData BackupLevels => Table<LevelData>("LevelData");

    public static HandTutorialTable HandTutorial => Table<HandTutorialTable>("HandTutorial");

    public static LadderSettingsSO Ladder => Settings<LadderSettingsSO>("Ladder");

    /// <summary>The steps of the ladder offer in its first version. The second version has its own.</summary>
    public static LadderRewardSO LadderRewardsV1 => Settings<LadderRewardSO>("LadderRewardsV1");

    public static LadderRewardSO LadderRewardsV2 => Settings<LadderRewardSO>("LadderRewardsV2");
    public static TimeoutSettings TimeoutContinue => Settings<TimeoutSettings>("TimeoutContinue");
    public static EGOSettingsSO EndGameOffers => Settings<EGOSettingsSO>("EndGameOffers");

    /// <summary>The products that are sold for money, and their order in the shop.</summary>
    public static ProductList Products => Settings<ProductList>("Products");

    public static DynamicQuestSettings WinStreak => Settings<DynamicQuestSettings>("WinStreak");

    public static CupEventSettingsSO DriversCup => Settings<CupEventSettingsSO>("DriversCup");

    public static MissionData LeagueMissions => Settings<MissionData>("LeagueMissions");
    public static EventRewardSO LeagueStageRewards => Settings<EventRewardSO>("LeagueStageRewards");
    public static EventRewardSO LeagueBonusRewards => Settings<EventRewardSO>("LeagueBonusRewards");

    public static MissionTextData MissionTexts => Settings<MissionTextData>("MissionTexts");

    public static DynamicQuestSettings Captain => Settings<DynamicQuestSettings>("Captain");

    /// <summary>
    /// The missions for version one of the captain's missions event, which alternates between two versions. Version two has other missions
    /// if the pipe game is running when the event begins.
    /// </summary>
    public static MissionData CaptainMissionsOne => Settings<MissionData>("CaptainMissionsOne");

    public static MissionData CaptainMissionsTwo => Settings<MissionData>("CaptainMissionsTwo");
    public static MissionData CaptainMissionsPipes => Settings<MissionData>("CaptainMissionsPipes");

    /// <summary>
    /// The chests for version one of the captain's missions event. For version two there are four tables, because its chests depend on the
    /// pipe game and on whether the brush booster is available.
    /// </summary>
    public static EventRewardSO CaptainRewardsOne => Settings<EventRewardSO>("CaptainRewardsOne");

    public static EventRewardSO CaptainRewardsTwo => Settings<EventRewardSO>("CaptainRewardsTwo");
    public static EventRewardSO CaptainRewardsBrush => Settings<EventRewardSO>("CaptainRewardsBrush");
    public static EventRewardSO CaptainRewardsPipes => Settings<EventRewardSO>("CaptainRewardsPipes");
    public static EventRewardSO CaptainRewardsPipesBrush => Settings<EventRewardSO>("CaptainRewardsPipesBrush");

    public static HonorWallSO HallOfFame => Settings<HonorWallSO>("HallOfFame");
    public static CruiseRemoteSkinSO CruiseCities => Settings<CruiseRemoteSkinSO>("CruiseCities");
    public static FlowControlFunnel PipeStages => Settings<FlowControlFunnel>("PipeStages");
    public static ConnectPipesLevelDesing PipeLevels => Settings<ConnectPipesLevelDesing>("PipeLevels");

    public static HelpTexts Help => Settings<HelpTexts>("Help");
    public static SupportMail SupportMail => Settings<SupportMail>("SupportMail");

    public static ContinuePrices Continues => Settings<ContinuePrices>("Continues");

    static T Settings<T>(string name) where T : class, new() => World.Current.Content.GetRecord<T>(name, "settings");

    static T Table<T>(string name) where T : class, new() => World.Current.Content.GetRecord<T>(name, "tables");
}
