using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

partial class CaptainMission
{
    static Preferences Stored => World.Current.Preferences;

    /// <summary>
    /// The current time in the time zone UTC+3. The captain's missions follow it, so they begin and end at the same moment everywhere.
    /// </summary>
    static DateTime Now => World.Current.Clock.UtcNow.AddHours(3);

    /// <summary>The version of the current missions: 0 for the captain's own missions, 1 for the sweet ones.</summary>
    public static int Version
    {
        get => Math.Clamp(Stored.GetInt("cm_version"), 0, 1);
        private set => Stored.SetInt("cm_version", value);
    }

    /// <summary>Whether the player has seen the invitation to the current missions.</summary>
    public static bool IsIntroduced
    {
        get => Stored.GetFlag("cm_introduced");
        set => Stored.SetFlag("cm_introduced", value);
    }

    /// <summary>
    /// Whether the captain's missions are switched on, and the player has reached the level from which they are available. While they are
    /// switched off, the player's progress is kept. Afterwards the missions continue, or end if their time is over.
    /// </summary>
    static bool IsUnlocked => Assets.Captain._isActive && LevelManager.CurrentLevel >= Assets.Captain.startLevel;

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

    /// <summary>The index of the last stage that the player has unlocked.</summary>
    static int ActiveStage
    {
        get => Math.Clamp(Stored.GetInt("cm_active_stage"), 0, Table.stages.Count - 1);
        set => Stored.SetInt("cm_active_stage", value);
    }

    /// <summary>Levels won while the current missions were on.</summary>
    static int LevelCount
    {
        get => Stored.GetInt("cm_level_count");
        set => Stored.SetInt("cm_level_count", value);
    }

    static bool HasAllRewards
    {
        get => Stored.GetFlag("cm_all_rewards_collected");
        set => Stored.SetFlag("cm_all_rewards_collected", value);
    }

    /// <summary>Whether some of the sweet missions are about the pipe game, because it was running when they began.</summary>
    static bool HasPipeMissions
    {
        get => Stored.GetFlag("cm_mission_override");
        set => Stored.SetFlag("cm_mission_override", value);
    }

    static MissionData Table => Version == 0 ? Assets.CaptainMissionsOne
        : HasPipeMissions ? Assets.CaptainMissionsPipes
        : Assets.CaptainMissionsTwo;

    static EventRewardSO Chests => (Version, HasPipeMissions, HasBrush: RemoteManager.instance?.BrushBooster() != false) switch
    {
        (0, _, _) => Assets.CaptainRewardsOne,
        (_, false, false) => Assets.CaptainRewardsTwo,
        (_, false, true) => Assets.CaptainRewardsBrush,
        (_, true, false) => Assets.CaptainRewardsPipes,
        (_, true, true) => Assets.CaptainRewardsPipesBrush,
    };
}
