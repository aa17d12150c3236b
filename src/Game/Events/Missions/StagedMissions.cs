using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// Missions in stages. Claimed missions give points, which open the chest of a stage. This record keeps no progress itself, but reads and
/// changes what is stored.
/// </summary>
/// <param name="Key">The key under which the progress is stored.</param>
/// <param name="Source">Names these missions as the source of prizes, in reports to analytics.</param>
/// <param name="ActiveStage">
/// The index of the last unlocked stage, which gets the points of all missions that the player claims. If null, all stages are unlocked,
/// and each gets the points of its own missions.
/// </param>
public sealed record StagedMissions(string Key, MissionData Table, EventRewardSO Chests, string Source, int? ActiveStage = null)
{
    public IReadOnlyList<MissionStage> Stages
    {
        get
        {
            var saved = Saved;
            return [.. Table.stages.Select((stage, i) => DescribeStage(i, stage.targetCount, saved.stages[i]))];
        }
    }

    MissionStage DescribeStage(int stage, int target, StageSaveData own)
    {
        var state = own.chestOpened ? RewardState.Taken
            : stage > ActiveStage ? RewardState.Locked
            : RewardState.Plain;
        return new(stage, own.collectedCount, target, ChestContents(stage), state);
    }

    /// <summary>The missions of all stages in their order.</summary>
    public IReadOnlyList<MissionTask> Tasks
    {
        get
        {
            var saved = Saved;
            return [.. Table.stages.SelectMany((stage, i) => stage.missions.Select(it => DescribeTask(i, it.Key, it.Value, saved)))];
        }
    }

    MissionTask DescribeTask(int stage, MissionID id, Mission mission, ChampionsSaveData saved)
    {
        var own = saved.stages[stage].missions[id];
        var state = own.isCollected || saved.stages[StageForPoints(stage)].chestOpened ? RewardState.Taken
            : stage > ActiveStage ? RewardState.Locked
            : own.count >= mission.count ? RewardState.Ready
            : RewardState.Plain;
        return new(stage, id, Math.Min(own.count, mission.count), mission.count, mission.reward, state, mission.time);
    }

    /// <summary>
    /// The stage that the missions' page shows first: the last unlocked one. If all are unlocked from the start, it's the first one whose
    /// chest is still closed.
    /// </summary>
    public int StageToShow => ActiveStage ?? Math.Max(0, Saved.stages.FindIndex(stage => !stage.chestOpened));

    /// <summary>Whether the chests of all stages are open.</summary>
    public bool IsDone => Saved.stages.TrueForAll(stage => stage.chestOpened);

    /// <summary>
    /// The stored progress, with an entry for each mission that exists now. The missions may have changed since the progress was stored.
    /// </summary>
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

    /// <summary>Deletes the player's progress in these missions.</summary>
    public void Clear() => Saved = new();

    /// <summary>Adds to the player's progress in this kind of mission, in every stage in which such a mission isn't finished yet.</summary>
    public void AddProgress(MissionID id, int count) => Change(id, own => own.AddSaturating(count));

    /// <summary>
    /// Raises the player's progress in this kind of mission to at least this number, in every stage in which such a mission isn't finished
    /// yet.
    /// </summary>
    public void RaiseProgress(MissionID id, int count) => Change(id, own => Math.Max(own, count));

    void Change(MissionID id, Func<int, int> change)
    {
        var saved = Saved;
        var isChanged = false;
        foreach (var (i, stage) in Table.stages.Index())
        {
            if (!stage.missions.TryGetValue(id, out var mission))
                continue;
            var own = saved.stages[i].missions[id];
            if (own.isCollected || own.count >= mission.count)
                continue;
            own.count = change(own.count);
            isChanged = true;
        }
        if (isChanged)
            Saved = saved;
    }

    /// <summary>Returns the finished missions that can be claimed and that no earlier call has returned.</summary>
    public IReadOnlyList<MissionTask> TakeNewlyFinished()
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

    /// <summary>Claims a finished mission. The chest of a stage opens when the stage has enough points.</summary>
    /// <returns>The prizes of the chest, or null if it hasn't opened.</returns>
    public AnimationElement? Claim(MissionTask task)
    {
        var saved = Saved;
        var pointsStage = StageForPoints(task.Stage);
        var hasOpened = MarkClaimed(saved, task.Stage, task.ID, pointsStage);
        var chest = hasOpened ? ChestContents(pointsStage) : null;
        Saved = saved;
        if (chest != null)
            Rewards.Grant(chest, Source);
        return chest;
    }

    /// <summary>
    /// Claims all finished missions that the player hasn't claimed in time. Gives the prizes of the chests that this opens, and returns
    /// them. A mission's points go to its own stage, or to <see cref="ActiveStage"/> if the chest of its own stage is open already.
    /// </summary>
    public AnimationElement ClaimAll()
    {
        var saved = Saved;
        var opened = new List<AnimationElement>();
        foreach (var (i, stage) in Table.stages.Index())
            foreach (var (id, mission) in stage.missions)
            {
                var own = saved.stages[i].missions[id];
                if (own.isCollected || own.count < mission.count)
                    continue;
                var into = saved.stages[i].chestOpened ? StageForPoints(i) : i;
                var hasOpened = MarkClaimed(saved, i, id, into);
                if (hasOpened)
                    opened.Add(ChestContents(into));
            }
        Saved = saved;
        var owed = Rewards.Sum(opened);
        Rewards.Grant(owed, Source);
        return owed;
    }

    /// <summary>Notes that the player gets the portrait frame. Returns false if the player has it already from these missions.</summary>
    public bool TakeFrame()
    {
        var saved = Saved;
        if (saved.frameCollected)
            return false;
        saved.frameCollected = true;
        Saved = saved;
        return true;
    }

    int StageForPoints(int stage) => ActiveStage ?? stage;

    /// <summary>Marks a mission as claimed, and adds its points to a stage.</summary>
    /// <returns>Whether the stage's chest has opened.</returns>
    bool MarkClaimed(ChampionsSaveData saved, int stage, MissionID id, int into)
    {
        saved.stages[stage].missions[id].isCollected = true;
        var own = saved.stages[into];
        if (own.chestOpened)
            return false;
        own.collectedCount += Table.GetMission(stage, id).reward;
        var isComplete = own.collectedCount >= Table.stages[into].targetCount;
        own.StageCompleted = isComplete;
        own.chestOpened = isComplete;
        return isComplete;
    }

    AnimationElement ChestContents(int stage) => Rewards.Sum(Chests.eventRewards.ElementAtOrDefault(stage)?.rewards ?? []);
}

/// <param name="Points">Points that the stage has got from claimed missions.</param>
/// <param name="Target">Points that open the chest.</param>
public sealed record MissionStage(int Number, int Points, int Target, AnimationElement Chest, RewardState State);

/// <param name="Progress">The player's progress, which is never more than <paramref name="Target"/>.</param>
/// <param name="ClockSeconds">A time in seconds, which the mission's card shows beside a clock. 0 for no clock.</param>
public sealed record MissionTask(int Stage, MissionID ID, int Progress, int Target, int Points, RewardState State, int ClockSeconds);
