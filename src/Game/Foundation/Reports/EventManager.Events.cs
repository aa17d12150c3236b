using CoachHop.Game.Events;
using CoachHop.Game.PublisherSdk;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Foundation;

// Reports about events of the game: turbulence, the win streak, races, the pipe game, the captain's missions and the cruise.
public sealed partial class EventManager
{
    public void TubulenceStart() => ReportWithLevel("turbulence_start");
    public void TubulenceStep(int step) => ReportTurbulence("turbulence_step", "turbulence_step", step);
    public void TubulenceFailed(int step) => ReportTurbulence("turbulence_failed", "turbulence_step", step);
    public void TubulenceWin(int coin) => ReportTurbulence("turbulence_win", "coin", coin);

    public void WinStreakStart() => ReportWithLevel("winstreak_start");
    public void WinStreakCheckPoint() => ReportStreak("winstreak_checkpoint_reached", WinStreak.Step);

    /// <param name="streak">
    /// Number of wins in the streak that the player has lost. The stored number is one lower, because the first move in a level takes away
    /// a win until the level is won.
    /// </param>
    public void WinStreakLost(int streak) => ReportStreak("winstreak_lost", streak);

    public void WinStreakEnded() => ReportStreak("winstreak_ended", WinStreak.Step);

    public void WinStreakCliamChest(int chestId) =>
        Report("winstreak_claim_chest", StoredLevel, Params.New().Set("chestID", chestId),
            ("LEVEL", StoredLevel), ("chestID", chestId));

    public void StartRace() => ReportWithLevel("race_started");
    public void EndRace(int rank) => Report("race_finished", StoredLevel, Params.New().Set("Result", rank), ("Result", rank));

    public void CanoeClashStart() => StartRace();
    public void CanoeClashEnd(int rank) => EndRace(rank);
    public void CanoeClashStage(int rank, int stage, int day) => ReportCanoe("race_stage_completed", rank, stage, day);
    public void CanoeClashStageFail(int rank, int stage, int day) => ReportCanoe("race_stage_failed", rank, stage, day);
    public void CanoeClashChestClaimed(int rank, int stage, int day) => ReportCanoe("race_chest_claimed", rank, stage, day);

    public void CanoeStageJoin(int stage, int day) =>
        Report("race_stage_joined", StoredLevel, Params.New().Set("Stage", stage).Set("Day", day + 1), ("Stage", stage));

    public void FlowControlStarted() => ReportPlain("flowcontrol_started");
    public void FlowControlOpened(int turns) => ReportPlain("flowcontrol_opened", Params.New().Set("turn_rights", turns));
    public void FlowControlClosed(int turnsUsed) => ReportPlain("flowcontrol_closed", Params.New().Set("turn_rights_used", turnsUsed));

    public void FlowControlStageCompleted(int stage, int turnsUsed) =>
        ReportPlain("flowcontrol_stage_completed", Params.New().Set("stage_number", stage).Set("turn_rights_used", turnsUsed));

    public void FlowControlChestEarned(int chestId) => ReportPlain("flowcontrol_chest_earned", Params.New().Set("chest_id", chestId));
    public void FlowControlChestClaimed(int chestId) => ReportPlain("flowcontrol_chest_claimed", Params.New().Set("chest_id", chestId));
    public void FlowControlFinished() => ReportPlain("flowcontrol_finished");

    /// <summary>Reports something about the captain's missions. The analytics service gets only the name, without the parameters.</summary>
    public void CaptainsMission(string what, Params parameters)
    {
        ReportPlain("CaptainsMission_" + what, parameters);
        SendToAnalyticsService("CaptainsMission_" + what);
    }

    /// <summary>Reports something about the cruise. The analytics service gets only the name, without the parameters.</summary>
    public void EndGame(string what, Params parameters)
    {
        ReportPlain("EndGame_" + what, parameters);
        SendToAnalyticsService("EndGame_" + what);
    }

    void ReportTurbulence(string name, string parameter, int value) =>
        Report(name, StoredLevel, Params.New().Set(parameter, value), ("LEVEL", StoredLevel), (parameter, value));

    void ReportStreak(string name, int streak) =>
        Report(name, StoredLevel, Params.New().Set("winstreak_count", streak), ("WinStreak", WinStreak.Step));

    void ReportCanoe(string name, int rank, int stage, int day) =>
        Report(name, StoredLevel, Params.New().Set("Result", rank).Set("Stage", stage).Set("Day", day + 1), ("Result", rank));

    void ReportWithLevel(string name) => Report(name, StoredLevel, Params.New(), ("LEVEL", StoredLevel));
}
