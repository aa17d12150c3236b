using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// Missions in stages: who claims them gets points, and these open the chest of a stage. It holds nothing itself: the progress is stored.
/// </summary>
/// <param name="Key">Of the stored progress.</param>
/// <param name="Source">Where its prizes come from, as analytics know it.</param>
/// <param name="Active">The last stage that is open, which takes all points. Without one all are open, and each has its own.</param>
public sealed record StagedMissions(string Key, MissionData Table, EventRewardSO Chests, string Source, int? Active = null)
{
    public IReadOnlyList<MissionStage> Stages
    {
        get
        {
            var saved = Saved;
            return [.. Table.stages.Select((stage, i) => new MissionStage(i, saved.stages[i].collectedCount, stage.targetCount, Chest(i),
                saved.stages[i].chestOpened ? RewardState.Taken : i <= (Active ?? i) ? RewardState.Plain : RewardState.Locked))];
        }
    }

    /// <summary>The missions of all stages in their order.</summary>
    public IReadOnlyList<MissionTask> Tasks
    {
        get
        {
            var saved = Saved;
            return [.. Table.stages.SelectMany((stage, i) => stage.missions.Select(mission =>
            {
                var own = saved.stages[i].missions[mission.Key];
                var state = own.isCollected || saved.stages[Into(i)].chestOpened ? RewardState.Taken : i > Active ? RewardState.Locked
                    : own.count >= mission.Value.count ? RewardState.Ready : RewardState.Plain;
                return new MissionTask(i, mission.Key, Math.Min(own.count, mission.Value.count), mission.Value.count, mission.Value.reward,
                    state, mission.Value.time);
            }))];
        }
    }

    /// <summary>The stage to look at first: the open one, or of several the first that still has its chest.</summary>
    public int Open => Active ?? Math.Max(0, Saved.stages.FindIndex(stage => !stage.chestOpened));

    /// <summary>Every stage has given its chest.</summary>
    public bool IsDone => Saved.stages.TrueForAll(stage => stage.chestOpened);

    /// <summary>The progress, with a place for each mission of the table, which may have changed since.</summary>
    ChampionsSaveData Saved
    {
        get
        {
            var saved = Stored.GetRecord<ChampionsSaveData>(Key);
            saved.stages = [.. Table.stages.Select((stage, i) =>
            {
                var own = saved.stages.ElementAtOrDefault(i) ?? new();
                own.missions = new(stage.missions.Keys.Select(id => KeyValuePair.Create(id, own.missions.GetValueOrDefault(id) ?? new())));
                return own;
            })];
            return saved;
        }
        set => Stored.SetRecord(Key, value);
    }

    static Preferences Stored => World.Current.Preferences;

    /// <summary>Begins anew.</summary>
    public void Clear() => Saved = new();

    /// <summary>Credits a mission in every stage in which it isn't done yet.</summary>
    public void Count(MissionID id, int count) => Change(id, own => own.Plus(count));

    /// <summary>Lets a mission stand at a count at least, in every stage in which it isn't done yet.</summary>
    public void Reach(MissionID id, int count) => Change(id, own => Math.Max(own, count));

    void Change(MissionID id, Func<int, int> change)
    {
        var (saved, isChanged) = (Saved, false);
        foreach (var (i, stage) in Table.stages.Index())
            if (stage.missions.TryGetValue(id, out var mission) && saved.stages[i].missions[id] is { isCollected: false } own
                && own.count < mission.count)
                (own.count, isChanged) = (change(own.count), true);
        if (isChanged)
            Saved = saved;
    }

    /// <summary>Missions that were finished since the player was last told.</summary>
    public IReadOnlyList<MissionTask> TakeNews()
    {
        var saved = Saved;
        var news = Tasks.Where(task => task.State == RewardState.Ready && !saved.stages[task.Stage].missions[task.ID].notified).ToList();
        foreach (var task in news)
            saved.stages[task.Stage].missions[task.ID].notified = true;
        if (news.Count > 0)
            Saved = saved;
        return news;
    }

    public bool CanClaim(MissionTask task) => task.State == RewardState.Ready && Tasks.Contains(task);

    /// <summary>Takes the points of a finished mission. The stage gives its chest when it has enough of them.</summary>
    /// <returns>What the chest has given, if it has opened.</returns>
    public AnimationElement? Claim(MissionTask task)
    {
        var (saved, into) = (Saved, Into(task.Stage));
        var chest = Take(saved, task.Stage, task.ID, into) ? Chest(into) : null;
        Saved = saved;
        if (chest != null)
            Rewards.Grant(chest, Source);
        return chest;
    }

    /// <summary>
    /// The time is up: all that is done counts, for its own stage or, where that has given its chest, for the open one.
    /// </summary>
    public AnimationElement ClaimAll()
    {
        var (saved, opened) = (Saved, new List<AnimationElement>());
        foreach (var (i, stage) in Table.stages.Index())
            foreach (var (id, mission) in stage.missions)
                if (saved.stages[i].missions[id] is { isCollected: false } own && own.count >= mission.count)
                {
                    var into = saved.stages[i].chestOpened ? Into(i) : i;
                    if (Take(saved, i, id, into))
                        opened.Add(Chest(into));
                }
        Saved = saved;
        var owed = Rewards.Sum(opened);
        Rewards.Grant(owed, Source);
        return owed;
    }

    /// <summary>Notes that the portrait's frame was given. True at the first call since the missions have begun.</summary>
    public bool TakeFrame()
    {
        var saved = Saved;
        if (saved.frameCollected)
            return false;
        saved.frameCollected = true;
        Saved = saved;
        return true;
    }

    int Into(int stage) => Active ?? stage;

    /// <summary>Adds the points of a mission to a stage.</summary>
    /// <returns>Its chest has opened.</returns>
    bool Take(ChampionsSaveData saved, int stage, MissionID id, int into)
    {
        saved.stages[stage].missions[id].isCollected = true;
        var own = saved.stages[into];
        if (own.chestOpened)
            return false;
        own.collectedCount += Table.GetMission(stage, id).reward;
        return own.StageCompleted = own.chestOpened = own.collectedCount >= Table.stages[into].targetCount;
    }

    AnimationElement Chest(int stage) => Rewards.Sum(Chests.eventRewards.ElementAtOrDefault(stage)?.rewards ?? []);
}

/// <param name="Points">Those of the missions that were claimed.</param>
/// <param name="Target">Points that open the chest.</param>
public sealed record MissionStage(int Number, int Points, int Target, AnimationElement Chest, RewardState State);

/// <param name="Done">Never more than asked for.</param>
/// <param name="Time">Seconds that its card names; 0 for none.</param>
public sealed record MissionTask(int Stage, MissionID ID, int Done, int Count, int Points, RewardState State, int Time);
