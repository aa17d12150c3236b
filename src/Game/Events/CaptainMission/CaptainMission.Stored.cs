using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

partial class CaptainMission
{
    static Preferences Stored => World.Current.Preferences;

    /// <summary>The captain's clock is that of the home port, wherever the player is.</summary>
    static DateTime Now => World.Current.Clock.UtcNow.AddHours(3);

    /// <summary>Which of the two versions runs: 0 or 1.</summary>
    public static int Version
    {
        get => Math.Clamp(Stored.GetInt("cm_version"), 0, 1);
        private set => Stored.SetInt("cm_version", value);
    }

    /// <summary>The player has been invited to this window.</summary>
    public static bool IsIntroduced
    {
        get => Stored.GetFlag("cm_introduced");
        set => Stored.SetFlag("cm_introduced", value);
    }

    /// <summary>What is switched off stands still, and goes on or is paid when it is back.</summary>
    static bool IsActive => Assets.Captain._isActive && LevelManager.CurrentLevel >= Assets.Captain.startLevel;

    static bool IsRunning
    {
        get => Stored.GetFlag("cm_started");
        set => Stored.SetFlag("cm_started", value);
    }

    static DateTime Start
    {
        get => Stored.GetDate("cm_start_date", Now);
        set => Stored.SetDate("cm_start_date", value);
    }

    static DateTime End
    {
        get => Stored.GetDate("cm_end_date", Now);
        set => Stored.SetDate("cm_end_date", value);
    }

    /// <summary>The last stage that is open.</summary>
    static int ActiveStage
    {
        get => Math.Clamp(Stored.GetInt("cm_active_stage"), 0, Table.stages.Count - 1);
        set => Stored.SetInt("cm_active_stage", value);
    }

    /// <summary>Levels won in this window.</summary>
    static int LevelCount
    {
        get => Stored.GetInt("cm_level_count");
        set => Stored.SetInt("cm_level_count", value);
    }

    static bool HasAll
    {
        get => Stored.GetFlag("cm_all_rewards_collected");
        set => Stored.SetFlag("cm_all_rewards_collected", value);
    }

    /// <summary>The window began while the pipe game could be played, and has missions for it.</summary>
    static bool HasPipes
    {
        get => Stored.GetFlag("cm_mission_override");
        set => Stored.SetFlag("cm_mission_override", value);
    }

    static MissionData Table => Version == 0 ? Assets.CaptainMissionsOne : HasPipes ? Assets.CaptainMissionsPipes : Assets.CaptainMissionsTwo;

    static EventRewardSO Chests => (Version, HasPipes, HasBrush: RemoteManager.instance?.BrushBooster() != false) switch
    {
        (0, _, _) => Assets.CaptainRewardsOne,
        (_, false, false) => Assets.CaptainRewardsTwo,
        (_, false, true) => Assets.CaptainRewardsBrush,
        (_, true, false) => Assets.CaptainRewardsPipes,
        (_, true, true) => Assets.CaptainRewardsPipesBrush,
    };
}
