using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

/// <summary>
/// Missions in stages, twice a week. Whoever claims them gets points, which open the chest of the stage and the way to the next one. The
/// second of the two versions gives sweets for points and has missions of its own.
/// </summary>
public static partial class CaptainMission
{
    public static TimeSpan Left => End - Now;

    /// <summary>Its missions count. A level that has begun in time counts to its end.</summary>
    public static bool IsOn => IsActive && IsRunning && !HasAll;

    /// <summary>Its missions as they are now.</summary>
    public static StagedMissions Missions => new("captains_mission_save", Table, Chests, "CaptainsMission", ActiveStage);

    /// <summary>Ends a window that is over, pays what was left in it, and begins the next one.</summary>
    public static AnimationElement Settle()
    {
        if (!IsActive)
            return new();
        var owed = new AnimationElement();
        // One that began ahead of now has seen a wrong clock, and ends like one that is over.
        if (IsRunning && (Now >= End || Now < Start))
        {
            if (!HasAll)
            {
                owed = Missions.ClaimAll();
                Report("Finished", Params.New().Set("Part", Version).Set("Levels_Completed", LevelCount));
            }
            IsRunning = false;
        }
        var window = Assets.Captain.WindowAt(Now);
        if (!IsRunning && window.Holds(Now))
            Begin(window);
        return owed;
    }

    public static void Won()
    {
        if (IsOn)
            LevelCount++;
    }

    public static void Count(MissionID id, int count)
    {
        if (IsOn)
            Missions.Count(id, count);
    }

    public static void Reach(MissionID id, int count)
    {
        if (IsOn)
            Missions.Reach(id, count);
    }

    /// <summary>Missions that were finished since the player was last told.</summary>
    public static IReadOnlyList<MissionTask> TakeNews()
    {
        if (!IsOn)
            return [];
        var news = Missions.TakeNews();
        foreach (var mission in news)
            ReportMission("MissionCompleted", mission);
        return news;
    }

    /// <summary>Takes the points of a finished mission for the open stage, which gives its chest when it has enough of them.</summary>
    /// <returns>What the chest has given, if it has opened.</returns>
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
        Report("ChestOpened", OfStage(ActiveStage));
        if (Missions.IsDone)
        {
            HasAll = true;
            Report("Finished", Params.New().Set("Part", Version).Set("Levels_Completed", LevelCount));
        }
        return chest;
    }

    /// <summary>Leaves the running window without paying for it.</summary>
    public static void Forget() => IsRunning = false;

    static void Begin(EventWindow window)
    {
        (Start, End, Version, IsRunning) = (window.Start, window.End, window.Version, true);
        (HasAll, IsIntroduced, ActiveStage, LevelCount) = (false, false, 0, 0);
        HasPipes = window.Version == 1 && PipeEvent.IsRunning;
        Missions.Clear();
        Report("Started", Params.New().Set("Part", Version));
        Reach(MissionID.FlowControlStage, PipeEvent.Stage);
    }

    static void ReportMission(string name, MissionTask mission) => Report(name, OfStage(mission.Stage)
        .Set("Mission", mission.ID.ToString()).Set("Mission_Order", Table.stages[mission.Stage].missions.IndexOf(mission.ID) + 1));

    static Params OfStage(int stage) => Params.New().Set("Stage", stage).Set("Levels_Completed", LevelCount);

    static void Report(string name, Params parameters) => EventManager.instance?.CaptainsMission(name, parameters);
}
