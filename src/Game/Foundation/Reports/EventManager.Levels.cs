/*
 * Reports how a level starts, ends or is abandoned to two receivers: `Hadrix`, which gets a
 * `Params` object, and the analytics service, which gets name and value pairs. The two sets
 * overlap but aren't the same, so a new parameter has to be added to each. A start and a
 * completion first send a snapshot of the player's inventory. Most values are read from the
 * managers at the moment of the call, so a report must be made while they still hold the state of
 * that level.
 */
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Foundation;

// Reports about the course of a level. They read the state of many features, so each one runs in `World.Guard`: an error there must not
// keep a level from starting or ending.
public sealed partial class EventManager
{
    static int ExtraSecondsFlag => Economy.ExtraSeconds.IsOn ? 1 : 0;

    /// <summary>
    /// The flag as text, "1" or "0". The pairs of `user_inventory` take the number instead.
    /// </summary>
    static string ExtraSeconds => Text(ExtraSecondsFlag);

    /// <summary>
    /// A missing `RemoteManager` counts as switched off. "Inactive" therefore means that the
    /// feature is available but not running now.
    /// </summary>
    static string SuperExpander => RemoteManager.instance?.BrushBooster() != true ? "Disabled"
        : WinReward.Expander.IsActive ? "Active"
        : "Inactive";

    public void LevelStart(int level, int designId) => World.Guard(() =>
    {
        // The snapshot has a guard of its own, so an error in it doesn't cost the report of the
        // start.
        InventoryEvent("LevelStart");
        Hadrix.LevelStarted(ReportedLevel(level), Text(designId),
            AddDifficulty(Params.New().AddLeague().Set("super_expander", SuperExpander)));
        SendToAnalyticsService("LEVEL_STARTED", ("original_level_id", LevelSchedule.DesignId), ("LEVEL", level));
    }, this);

    /// <summary>Reports the player's coins, lives and boosters at a certain moment of a level.</summary>
    public void InventoryEvent(string levelStatus) => World.Guard(() =>
    {
        var coins = (double)IAPController.Coins;
        var store = NoADSControl.instance!;
        var lives = store.heartControl.Count + 1;
        var unlimited = store.heartControl.GetUnlimitedEvent();
        var area = store.BoosterCount(Booster.Area);
        var jump = store.BoosterCount(Booster.Jump);
        var freeze = store.BoosterCount(Booster.Freeze);

        var parameters = Params.New().Set("coin", coins).Set("life", lives).Set("infinity_life", unlimited).Set("jump", jump);
        // `Hadrix` gets either the brush or the area count, depending on the remote switch. The
        // pairs below contain the area count in both cases.
        if (RemoteManager.instance?.BrushBooster() == true)
            parameters.Set("brush", store.BoosterCount(Booster.Brush));
        else
            parameters.Set("area", area);
        parameters.Set("freeze", freeze).Set("extra_seconds", ExtraSeconds).Set("level_status", levelStatus).AddLeague();
        Hadrix.Event("user_inventory", StoredLevel, parameters, LevelId);

        SendToAnalyticsService("user_inventory", ("coin", coins), ("life", lives), ("infinity_life", unlimited), ("jump", jump),
            ("area", area), ("freeze", freeze), ("extra_seconds", ExtraSecondsFlag), ("level_status", levelStatus),
            ("level", StoredLevel));
    }, this);

    /// <param name="earnedTurns">Moves in the pipe game that the player got for this win.</param>
    public void CompleteEvent(int level, int earnedTurns) => World.Guard(() =>
    {
        InventoryEvent("LevelComplete");
        // With 180 seconds in the schedule, 30 in `eklenenZaman` and 50 in `totalSeconds`,
        // `totalTime` is 210 and `finalTime` is 210 - 50 = 160. A missing manager counts as zero,
        // so without `UIManager` the two are equal.
        var totalTime = LevelSchedule.Seconds + (Manager.instance?.eklenenZaman ?? 0);
        var currentTime = UIManager.instance?.totalSeconds ?? 0;
        var finalTime = totalTime - currentTime;
        var moveCount = Manager.instance?.endingMoveCount ?? 0;

        var parameters = Params.New().Set("finalTime", finalTime).Set("totalTime", totalTime).Set("currentTime", currentTime)
            .Set("moveCount", moveCount).Set("super_expander", SuperExpander).AddLeague();
        // `Set` changes the object itself, so the result can be dropped here and in the branches
        // below.
        AddDifficulty(parameters).Set("rocket_booster_used", Text(ServiceLocator.Get<RocketBoosterManager>()?.UsedCount ?? 0));
        if (RemoteValues.RocketBoosterConfigs is { IsActive: true, IsSuperPowerUpActive: true })
            parameters.Set("rocket_booster_super_powerup_progress", Text(StoredPreferencesManager.GetRocketBoosterSuperPowerUpWinCount()));
        // Without earned turns the parameter is left out, not sent as zero.
        if (earnedTurns > 0)
            parameters.Set("flowcontrol_earned_turns", (double)earnedTurns);
        Hadrix.LevelCompleted(ReportedLevel(level), LevelId, parameters);

        SendToAnalyticsService("LEVEL_COMPLETED", [("finalTime", finalTime), ("currentTime", currentTime), ("moveCount", moveCount),
            ("LEVEL", level), ("extra_seconds", ExtraSeconds), .. CompletionParameters()]);
    }, this);

    /// <summary>Parameters for the analytics service that depend on which events are running.</summary>
    static (string, object)[] CompletionParameters()
    {
        // This case comes first: while it applies, neither `super_expander` nor the combo figures
        // are sent, even if `DynamicQuest` is on too.
        if (ChampionsManager.IsStarted)
            return [("EndGame_Level", StoredLevel), ("Captain_Number", ChampionsManager.currentLeague)];
        if (!DynamicQuest.IsOn)
            return [("super_expander", SuperExpander)];
        var combos = CustomerControl.instance?.comboCountList ?? [];
        // `Average` throws on an empty list of numbers, so `DefaultIfEmpty` puts in a single zero.
        // Combos of 2, 3 and 4 give a count of 3 and an average of 3; no combos give 0 and 0.
        var average = combos.DefaultIfEmpty().Average();
        return [("super_expander", SuperExpander), ("comboCount", (double)combos.Count), ("comboAverage", average)];
    }

    /// <param name="time">Seconds left on the clock.</param>
    /// <param name="failCount">How often the player has lost this level.</param>
    public void LevelFailed(int level, int time, int failCount, int stage) => World.Guard(() =>
    {
        // Zero can mean that no seat is free or that there is no `Manager`.
        var free = Manager.instance?.EmtySeatCount() ?? 0;
        var parameters = Params.New().Set("Time", time).Set("extra_seconds", ExtraSeconds).Set("super_expander", SuperExpander)
            .Set("empty_seat_count", free).Set("stage_level", stage).Set("fail_count", failCount);
        Hadrix.LevelFailed(ReportedLevel(level), LevelId, AddDifficulty(parameters).AddLeague());
        // The stage, the difficulty and the league go only to `Hadrix`.
        SendToAnalyticsService("LEVEL_FAIL", ("original_level_id", LevelSchedule.DesignId), ("Time", time), ("extra_seconds", ExtraSeconds),
            ("super_expander", SuperExpander), ("empty_seat_count", free), ("fail_count", failCount));
    }, this);

    /// <param name="time">Seconds left on the clock.</param>
    public void LevelQuit(int level, int time) => World.Guard(() =>
    {
        var free = Manager.instance?.EmtySeatCount() ?? 0;
        // Read once, so that both receivers get the same design.
        var design = LevelSchedule.DesignId;
        Report("Level_Quit", level,
            Params.New().Set("original_level_id", design).Set("Time", time)
                .Set("extra_seconds", ExtraSeconds).Set("empty_seat_count", free),
            ("original_level_id", design), ("Time", time), ("extra_seconds", ExtraSeconds), ("empty_seat_count", free));
    }, this);

    /// <summary>
    /// Returns the object it was given, so it can wrap a chain of `Set` calls or stand inside one.
    /// </summary>
    static Params AddDifficulty(Params parameters) => parameters
        .Set("TryToPassAverage", (double)GameManager.AttemptsPerWin)
        .Set("dynamic_difficulty_segment", (double)GameManager.Segment);
}
