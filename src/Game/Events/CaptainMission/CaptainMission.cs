using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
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

    /// <summary>Missions that are done and not claimed, in the stages that are open.</summary>
    public static int Waiting => Missions.Count(mission => mission.State == RewardState.Ready);

    public static IReadOnlyList<CaptainStage> Stages
    {
        get
        {
            var (table, saved, active) = (Table, Saved, ActiveStage);
            return [.. table.stages.Select((stage, i) => new CaptainStage(i, saved.stages[i].collectedCount, stage.targetCount, Chest(i),
                saved.stages[i].chestOpened ? RewardState.Taken : i == active ? RewardState.Plain : RewardState.Locked))];
        }
    }

    /// <summary>The missions of all stages in their order.</summary>
    public static IReadOnlyList<CaptainTask> Missions
    {
        get
        {
            var (table, saved, active) = (Table, Saved, ActiveStage);
            return [.. table.stages.SelectMany((stage, i) => stage.missions.Select(mission =>
            {
                var own = saved.stages[i].missions[mission.Key];
                var state = own.isCollected ? RewardState.Taken : i > active ? RewardState.Locked
                    : own.count >= mission.Value.count ? RewardState.Ready : RewardState.Plain;
                return new CaptainTask(i, mission.Key, Math.Min(own.count, mission.Value.count), mission.Value.count, mission.Value.reward, state);
            }))];
        }
    }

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
                owed = ClaimAll();
                Report("Finished", Params.New().Set("Part", Version).Set("Levels_Completed", LevelCount));
            }
            IsRunning = false;
        }
        var window = Assets.Captain.Latest(Now);
        if (!IsRunning && window.Holds(Now))
            Begin(window);
        return owed;
    }

    public static void Won()
    {
        if (IsOn)
            LevelCount++;
    }

    /// <summary>Credits a mission in every stage in which it isn't done yet.</summary>
    public static void Count(MissionID id, int count)
    {
        if (!IsOn)
            return;
        var (table, saved, isChanged) = (Table, Saved, false);
        foreach (var (i, stage) in table.stages.Index())
            if (stage.missions.TryGetValue(id, out var mission) && saved.stages[i].missions[id] is { isCollected: false } own
                && own.count < mission.count)
                (own.count, isChanged) = (own.count + count, true);
        if (isChanged)
            Saved = saved;
    }

    /// <summary>Missions that were finished since the player was last told.</summary>
    public static IReadOnlyList<CaptainTask> TakeNews()
    {
        if (!IsOn)
            return [];
        var (saved, table) = (Saved, Table);
        var news = Missions.Where(mission => mission.State == RewardState.Ready && !saved.stages[mission.Stage].missions[mission.ID].notified)
            .ToList();
        foreach (var mission in news)
        {
            saved.stages[mission.Stage].missions[mission.ID].notified = true;
            ReportMission("MissionCompleted", table, mission);
        }
        if (news.Count > 0)
            Saved = saved;
        return news;
    }

    /// <summary>Takes the points of a finished mission for the open stage, which gives its chest when it has enough of them.</summary>
    /// <returns>What the chest has given, if it has opened.</returns>
    public static AnimationElement? Claim(CaptainTask mission)
    {
        if (!IsOn || !Missions.Contains(mission) || mission.State != RewardState.Ready)
            return null;
        var (table, saved, active) = (Table, Saved, ActiveStage);
        var opens = Take(table, saved, mission.Stage, mission.ID, active);
        ReportMission("MissionClaimed", table, mission);
        if (!opens)
        {
            Saved = saved;
            return null;
        }
        Report("StageCompleted", OfStage(active));
        var chest = Chest(active);
        Rewards.Grant(chest, "CaptainsMission");
        ActiveStage = Math.Min(active + 1, table.stages.Count - 1);
        Report("ChestOpened", OfStage(ActiveStage));
        Saved = saved;
        if (saved.stages.TrueForAll(stage => stage.chestOpened))
        {
            HasAll = true;
            Report("Finished", Params.New().Set("Part", Version).Set("Levels_Completed", LevelCount));
        }
        return chest;
    }

    /// <summary>Leaves the running window without paying for it.</summary>
    public static void Forget() => IsRunning = false;

    /// <summary>Adds the points of a mission to a stage.</summary>
    /// <returns>Its chest has opened.</returns>
    static bool Take(MissionData table, ChampionsSaveData saved, int stage, MissionID id, int into)
    {
        saved.stages[stage].missions[id].isCollected = true;
        var own = saved.stages[into];
        if (own.chestOpened)
            return false;
        own.collectedCount += table.GetMission(stage, id).reward;
        return own.StageCompleted = own.chestOpened = own.collectedCount >= table.stages[into].targetCount;
    }

    /// <summary>The time is up: all that is done counts, for its own stage or, where that has given its chest, for the open one.</summary>
    static AnimationElement ClaimAll()
    {
        var (table, saved, active) = (Table, Saved, ActiveStage);
        var opened = new List<AnimationElement>();
        foreach (var (i, stage) in table.stages.Index())
            foreach (var (id, mission) in stage.missions)
                if (saved.stages[i].missions[id] is { isCollected: false } own && own.count >= mission.count)
                {
                    var into = saved.stages[i].chestOpened ? active : i;
                    if (Take(table, saved, i, id, into))
                        opened.Add(Chest(into));
                }
        Saved = saved;
        var owed = Rewards.Sum(opened);
        Rewards.Grant(owed, "CaptainsMission");
        return owed;
    }

    static void Begin(EventWindow window)
    {
        (Start, End, Version, IsRunning) = (window.Start, window.End, window.Version, true);
        (HasAll, IsIntroduced, ActiveStage, LevelCount) = (false, false, 0, 0);
        HasPipes = window.Version == 1 && PipeEvent.IsRunning;
        Saved = new();
        Report("Started", Params.New().Set("Part", Version));
    }

    static void ReportMission(string name, MissionData table, CaptainTask mission) => Report(name, OfStage(mission.Stage)
        .Set("Mission", mission.ID.ToString()).Set("Mission_Order", table.stages[mission.Stage].missions.IndexOf(mission.ID) + 1));

    static Params OfStage(int stage) => Params.New().Set("Stage", stage).Set("Levels_Completed", LevelCount);

    static void Report(string name, Params parameters) => EventManager.instance?.CaptainsMission(name, parameters);
}

/// <param name="Points">Those of the missions that were claimed.</param>
/// <param name="Target">Points that open the chest.</param>
public sealed record CaptainStage(int Number, int Points, int Target, AnimationElement Chest, RewardState State);

/// <param name="Done">Never more than asked for.</param>
public sealed record CaptainTask(int Stage, MissionID ID, int Done, int Count, int Points, RewardState State);
