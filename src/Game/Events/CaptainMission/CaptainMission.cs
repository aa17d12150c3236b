using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

/// <summary>
/// The captain's missions: an event that comes twice a week, with missions in stages. Claimed missions give points, which open the chest of
/// a stage and unlock the next stage. The second version of the event has missions of its own, and its points are sweets.
/// </summary>
public static partial class CaptainMission
{
    public static TimeSpan TimeLeft => End - Now;

    /// <summary>
    /// Whether the player can make progress in the captain's missions. They end only when the menu opens, so a level that began in time
    /// still counts.
    /// </summary>
    public static bool IsOn => IsUnlocked && IsRunning && !HasAllRewards;

    /// <summary>The missions with the player's progress.</summary>
    public static StagedMissions Missions => new("captains_mission_save", Table, Chests, "CaptainsMission", ActiveStage);

    /// <summary>
    /// Ends missions whose time is over and begins the next ones. Finished missions that the player hadn't claimed are claimed now. Returns
    /// the prizes of the chests that this opens.
    /// </summary>
    public static AnimationElement Settle()
    {
        if (!IsUnlocked)
            return new();
        var owed = new AnimationElement();
        // If the stored start is in the future, the clock was wrong when the missions began. They end now, like missions whose time is
        // over.
        if (IsRunning && (Now >= End || Now < Start))
        {
            if (!HasAllRewards)
            {
                owed = Missions.ClaimAll();
                Report("Finished", Params.New().Set("Part", Version).Set("Levels_Completed", LevelCount));
            }
            IsRunning = false;
        }
        var window = Assets.Captain.WindowAt(Now);
        if (!IsRunning && window.Contains(Now))
            Begin(window);
        return owed;
    }

    public static void OnLevelWon()
    {
        if (IsOn)
            LevelCount++;
    }

    public static void AddProgress(MissionID id, int count)
    {
        if (IsOn)
            Missions.AddProgress(id, count);
    }

    public static void RaiseProgress(MissionID id, int count)
    {
        if (IsOn)
            Missions.RaiseProgress(id, count);
    }

    /// <summary>Returns the finished missions that can be claimed and that no earlier call has returned.</summary>
    public static IReadOnlyList<MissionTask> TakeNewlyFinished()
    {
        if (!IsOn)
            return [];
        var finished = Missions.TakeNewlyFinished();
        foreach (var mission in finished)
            ReportMission("MissionCompleted", mission);
        return finished;
    }

    /// <summary>
    /// Claims a finished mission. Its points go to the last unlocked stage, whose chest opens when the stage has enough points.
    /// </summary>
    /// <returns>The prizes of the chest, or null if it hasn't opened.</returns>
    public static AnimationElement? Claim(MissionTask mission)
    {
        if (!IsOn || !Missions.CanClaim(mission))
            return null;
        var chest = Missions.Claim(mission);
        ReportMission("MissionClaimed", mission);
        if (chest == null)
            return null;
        Report("StageCompleted", OfStage(ActiveStage));
        ActiveStage = Math.Min(ActiveStage + 1, Table.stages.Count - 1);
        // On purpose, this report has the stage that the chest unlocks, not the chest's own. For the last chest, they are the same.
        Report("ChestOpened", OfStage(ActiveStage));
        if (Missions.IsDone)
        {
            HasAllRewards = true;
            Report("Finished", Params.New().Set("Part", Version).Set("Levels_Completed", LevelCount));
        }
        return chest;
    }

    /// <summary>Ends the current missions without giving any prizes, for testers.</summary>
    public static void Forget() => IsRunning = false;

    static void Begin(EventWindow window)
    {
        Start = window.Start;
        End = window.End;
        Version = window.Version;
        IsRunning = true;
        HasAllRewards = false;
        IsIntroduced = false;
        ActiveStage = 0;
        LevelCount = 0;
        HasPipeMissions = window.Version == 1 && PipeEvent.IsRunning;
        Missions.Clear();
        Report("Started", Params.New().Set("Part", Version));
        RaiseProgress(MissionID.FlowControlStage, PipeEvent.Stage);
    }

    static void ReportMission(string name, MissionTask mission)
    {
        var order = Table.stages[mission.Stage].missions.IndexOf(mission.ID) + 1;
        Report(name, OfStage(mission.Stage).Set("Mission", mission.ID.ToString()).Set("Mission_Order", order));
    }

    static Params OfStage(int stage) => Params.New().Set("Stage", stage).Set("Levels_Completed", LevelCount);

    static void Report(string name, Params parameters) => EventManager.instance?.CaptainsMission(name, parameters);
}
