using static CoachHop.Game.Foundation.Saved.SavedValues;

namespace CoachHop.Game.Foundation.Saved;

public sealed class BattlePassData
{
    public int PremiumActive { get => Number("BatllePassPremium"); set => Store("BatllePassPremium", value); }
    public int BattlePass_Level { get => Number("BattlePass_Level"); set => Store("BattlePass_Level", value); }
    public int BattlePass_Key { get => Number("BattlePass_Key"); set => Store("BattlePass_Key", value); }

    /// <summary>The month in which the season of the battle pass began, from 1 to 12.</summary>
    public int BattleMonth { get => Number("BattleMonth", 1); set => Store("BattleMonth", value); }

    public string BattleStartDate { get => Text("BattleStartingDate"); set => Store("BattleStartingDate", value); }

    /// <summary>The states of all prizes of the battle pass, as one text.</summary>
    public string BattlePass_UnlockedItems
    {
        get => Text("BattlePass_UnlockedItems");
        set
        {
            Store("BattlePass_UnlockedItems", value);
            Events.BattlePass.RestoreStates(value);
        }
    }

    /// <summary>Keys for the battle pass that the player has won, but that haven't flown into its sign in the menu yet.</summary>
    public int WaitingKeys { get => Number("battleWaitingKey"); set => Store("battleWaitingKey", value); }

    /// <summary>Whether all stages of the battle pass are complete. Further keys then go to its bank.</summary>
    public int RoadDone { get => Number("battleMissionEnd"); set => Store("battleMissionEnd", value); }

    public int Bank { get => Number("battleMissionEndCount"); set => Store("battleMissionEndCount", value); }

    /// <summary>The end of the season for which the player last bought the battle pass.</summary>
    public string PaidUntil { get => Text("BattlePaidUntil"); set => Store("BattlePaidUntil", value); }
}

public sealed class DynamicQuestData
{
    public string DynamicQuestStartDate { get => Text("dq_StartDate"); set => Store("dq_StartDate", value); }
    public int TicketCount { get => Number("dq_ticketCount"); set => Store("dq_ticketCount", value); }
    public int Level { get => Number("dq_Level"); set => Store("dq_Level", value); }

    /// <summary>Which of the week's two quests this progress belongs to: 0 for the first, 1 for the second.</summary>
    public int Version { get => Number("dq_Version"); set => Store("dq_Version", value); }

    public int AllRewardsCollected { get => Number("dq_allRewards_Collected"); set => Store("dq_allRewards_Collected", value); }

    /// <summary>Tickets that the player has won, but that haven't been added to a step of the weekly quest yet.</summary>
    public int WaitingTickets { get => Number("dq_InGameTicket"); set => Store("dq_InGameTicket", value); }
}

/// <summary>The player's progress on the ladder, an offer with several steps.</summary>
public sealed class LadderQuestData
{
    public string StartDate { get => Text("LadderOffer_StartDate"); set => Store("LadderOffer_StartDate", value); }
    public string EndDate { get => Text("LadderOffer_EndDate"); set => Store("LadderOffer_EndDate", value); }
    public int Version { get => Number("LadderOffer_Version"); set => Store("LadderOffer_Version", value); }
    public int CurrentStep { get => Number("LadderOffer_CurrentStep"); set => Store("LadderOffer_CurrentStep", value); }
}

public sealed class WinStreakData
{
    public string StartDate { get => Text("WinStreak_StartDateTime"); set => Store("WinStreak_StartDateTime", value); }

    /// <summary>Which chests of the win streak are open: a digit for each chest, 1 if it's open. The first digit isn't used.</summary>
    public string ClaimedRewards
    {
        get => Text("WinStreak_ButtonClaimed", "00000000000");
        set => Store("WinStreak_ButtonClaimed", value, "00000000000");
    }

    public int StreakCount { get => Number("WinStreak_Count"); set => Store("WinStreak_Count", value); }
    public int LastCheckPoint { get => Number("WinStreak_CheckPoint"); set => Store("WinStreak_CheckPoint", value); }
}

/// <summary>The player's progress in the Champions League.</summary>
public sealed class EndGame
{
    public int EnterLevel { get => Number("endgame_start_leveldata_count"); set => Store("endgame_start_leveldata_count", value); }
    public int Active { get => Number("endgame_active"); set => Store("endgame_active", value); }
    public int Level { get => Number("EndGame_LEVEL"); set => Store("EndGame_LEVEL", value); }
    public int League { get => Number("endgame_league_counter"); set => Store("endgame_league_counter", value); }
    public string EndDate { get => Text("endgame_end_date"); set => Store("endgame_end_date", value); }
    public float TotalDays { get => Real("endgame_totaldays"); set => Store("endgame_totaldays", value); }
    public int VersionCount { get => Number("endgame_version_count"); set => Store("endgame_version_count", value); }
    public string Missions { get => Text("CHAMPIONS_LEAGUE_SAVE"); set => Store("CHAMPIONS_LEAGUE_SAVE", value); }

    /// <summary>Whether the player has received the badge points for entering the Champions League for the first time.</summary>
    public int BadgeOneTime { get => Number("BadgeOneTimeChampion"); set => Store("BadgeOneTimeChampion", value); }
}

public sealed class CruiseEvent
{
    public int Active { get => Number("cruise_event_started"); set => Store("cruise_event_started", value); }
    public int MultiplierLevel { get => Number("cruise_event_multiplierLevel"); set => Store("cruise_event_multiplierLevel", value); }
    public int TotalCompass { get => Number("cruise_event_totalCompass"); set => Store("cruise_event_totalCompass", value); }
    public int Tutorial { get => Number("cruise_event_info_tuto"); set => Store("cruise_event_info_tuto", value); }
}

public sealed class CaptainsMission
{
    public int Active { get => Number("cm_started"); set => Store("cm_started", value); }
    public int Version { get => Number("cm_version"); set => Store("cm_version", value); }
    public int AllRewardsCollected { get => Number("cm_all_rewards_collected"); set => Store("cm_all_rewards_collected", value); }
    public int ActiveStage { get => Number("cm_active_stage"); set => Store("cm_active_stage", value); }
    public int LevelCount { get => Number("cm_level_count"); set => Store("cm_level_count", value); }
    public string StartDate { get => Text("cm_start_date"); set => Store("cm_start_date", value); }
    public string EndDate { get => Text("cm_end_date"); set => Store("cm_end_date", value); }
    public string MissionData { get => Text("captains_mission_save"); set => Store("captains_mission_save", value); }
    public int FlowOverride { get => Number("cm_mission_override"); set => Store("cm_mission_override", value); }
}

/// <summary>What the player has won in contests against other players.</summary>
public sealed class ContestData
{
    /// <summary>All contest runs that have ever given the player a prize.</summary>
    public string Paid { get => Text("ContestsPaid"); set => Store("ContestsPaid", value); }
}

public sealed class DriversCup
{
    public int LastTournament { get => Number("active_tournament_id"); set => Store("active_tournament_id", value); }
    public int FirstJoin { get => Number("cup_event_first_join"); set => Store("cup_event_first_join", value); }
    public int LevelCount { get => Number("cup_event_levelCount"); set => Store("cup_event_levelCount", value); }
    public int FirstReward { get => Number("cup_event_firstReward"); set => Store("cup_event_firstReward", value); }
    public int Started { get => Number("Cup_Event_Started"); set => Store("Cup_Event_Started", value); }
    public int Finished { get => Number("Cup_Event_Finished"); set => Store("Cup_Event_Finished", value); }
}

/// <summary>The player's progress in the pipe game.</summary>
public sealed class FlowControl
{
    public int Tutorial { get => Number("FlowControlTutorial"); set => Store("FlowControlTutorial", value); }
    public int TutorialInfo { get => Number("FlowControlInfoTutoShown"); set => Store("FlowControlInfoTutoShown", value); }
    public int Started { get => Number("FlowControlStartStarted"); set => Store("FlowControlStartStarted", value); }
    public string StartDate { get => Text("FlowControlStartDate"); set => Store("FlowControlStartDate", value); }
    public string StageSaveData { get => Text("PipeDirectionSave"); set => Store("PipeDirectionSave", value); }
    public string EventData { get => Text("ConnectPipesGameState"); set => Store("ConnectPipesGameState", value); }
}

public sealed class Turbulence
{
    public int Tutorial { get => Number("trbLogoTut"); set => Store("trbLogoTut", value); }
    public int TutorialInfo { get => Number("trbFirstTime"); set => Store("trbFirstTime", value); }
    public int Failed { get => Number("turbulenceFail"); set => Store("turbulenceFail", value); }
    public int Started { get => Number("TrbStarting"); set => Store("TrbStarting", value); }
    public int Level { get => Number("turbulenceLevel"); set => Store("turbulenceLevel", value); }
    public int LevelOld { get => Number("turbulanceLevelOld"); set => Store("turbulanceLevelOld", value); }
    public int Waiting { get => Number("turbulanceWaiting"); set => Store("turbulanceWaiting", value); }
    public int IsWinner { get => Number("TurbulanceWiner"); set => Store("TurbulanceWiner", value); }
    public string NextDay { get => Text("TurbulenceNextDay"); set => Store("TurbulenceNextDay", value); }
    public string EndDate { get => Text("TurbulenceEndDate"); set => Store("TurbulenceEndDate", value); }
    public string WaitTime { get => Text("TurbulenceWaitingTime"); set => Store("TurbulenceWaitingTime", value); }

    /// <summary>
    /// The players in the current race of the turbulence event, and which of them are still in it. Those who are left at the end share the
    /// prize.
    /// </summary>
    public string Racers { get => Text("TurbulenceAvatarList"); set => Store("TurbulenceAvatarList", value); }
}

public sealed class Race
{
    public int Active { get => Number("RaceActive"); set => Store("RaceActive", value); }

    /// <summary>Whether the player has joined a race and hasn't collected its result yet.</summary>
    public int Joined { get => Number("RaceBasladi"); set => Store("RaceBasladi", value); }

    public string StartDate { get => Text("RaceStarttime"); set => Store("RaceStarttime", value); }
    public string EndDate { get => Text("raceTime"); set => Store("raceTime", value); }
    public int Wins { get => Number("RacePlayerYou"); set => Store("RacePlayerYou", value); }
    public string Rival1 { get => Text("Rival_0"); set => Store("Rival_0", value); }
    public string Rival2 { get => Text("Rival_1"); set => Store("Rival_1", value); }
    public string Rival3 { get => Text("Rival_2"); set => Store("Rival_2", value); }
    public string Rival4 { get => Text("Rival_3"); set => Store("Rival_3", value); }
}

public sealed class CanoeClash
{
    public int Active { get => Number("CanoeClashActive"); set => Store("CanoeClashActive", value); }
    public string StartDate { get => Text("CanoeClashStartDate"); set => Store("CanoeClashStartDate", value); }
    public string EndDate { get => Text("CanoeClashEndDate"); set => Store("CanoeClashEndDate", value); }
    public int Day { get => Number("CanoeClashDay"); set => Store("CanoeClashDay", value); }
    public int StageLevel { get => Number("CanoeClashStageLevel"); set => Store("CanoeClashStageLevel", value); }

    /// <summary>Whether the player gets unlimited lives when the next canoe race begins.</summary>
    public int StageReward { get => Number("CanoeClashStageReward"); set => Store("CanoeClashStageReward", value); }

    public int Joined { get => Number("CanoeClashJoined"); set => Store("CanoeClashJoined", value); }
    public string JoinDate { get => Text("CanoeClashJoinDate"); set => Store("CanoeClashJoinDate", value); }
    public string Racers { get => Text("CanoeClashRacers"); set => Store("CanoeClashRacers", value); }
}

/// <summary>The state of the two wheels of fortune: the daily wheel and the bundle wheel.</summary>
public sealed class SpinWheel
{
    public string NextFree { get => Text("NextDailySpinDate"); set => Store("NextDailySpinDate", value); }

    /// <summary>Turns of the daily wheel that the player got for watching ads since the last free turn.</summary>
    public int Rewarded { get => Number("RewardedSpinCount"); set => Store("RewardedSpinCount", value); }

    /// <summary>
    /// Indexes of the treasures that the player has won on the bundle wheel since it was last filled. Each can be won once.
    /// </summary>
    public string Gone { get => Text("BundleSpinGone"); set => Store("BundleSpinGone", value); }

    /// <summary>When the player won the first treasure in <see cref="Gone"/>.</summary>
    public string FirstDate { get => Text("FirstBundleSpinDate"); set => Store("FirstBundleSpinDate", value); }
}
