using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// Passengers of won levels bring tickets, which fill one step of prizes after the other. It runs twice a week: first only blue passengers
/// carry tickets, then everybody does, and those who board in a row bring more.
/// </summary>
public static partial class DynamicQuest
{
    public static bool IsForAll => Version == 1;

    public static TimeSpan Left => Window.End - Now;

    static EventWindow Window => Settings.WindowAt(Now);

    /// <summary>Ends what is over and begins what is due. Before that, the last level's tickets still count for the quest they were won in.</summary>
    /// <returns>What they have brought.</returns>
    public static QuestGain? Settle()
    {
        var (settings, gain) = (Settings, Take());
        if (!settings._isActive || LevelManager.CurrentLevel < settings.startLevel)
        {
            IsRunning = false;
            return gain;
        }
        var window = Window;
        IsRunning = window.Holds(Now);
        if (IsRunning && (!window.Holds(Begun) || window.Version != Version))
        {
            Begun = window.Start;
            Version = window.Version;
            Count = Step = 0;
            HasAll = IsIntroduced = false;
            // What the tickets have filled belongs to the quest before.
            gain = gain is { } old ? old with { IsPast = true } : null;
        }
        IsRunning &= Steps.Count > 0;
        return gain;
    }

    /// <summary>The tickets of a won level wait for the menu, which shows where they go.</summary>
    public static void Won()
    {
        if (!IsOn || World.Current.Find<LevelTickets>()?.Take() is not { } tickets)
            return;
        Waiting += tickets;
        MissionManager.AddMissionCount(MissionID.ReduveDivarTickets, tickets);
    }

    /// <summary>Adds the tickets that wait, and pays every step that they fill.</summary>
    static QuestGain? Take()
    {
        var (tickets, steps) = (Waiting, Steps);
        Waiting = 0;
        if (tickets <= 0 || !IsOn)
            return null;
        var (from, before, prizes) = (Step, Count, new List<AnimationElement>());
        var count = before + tickets;
        for (; Step < steps.Count && count >= steps[Step].Tickets; Step++)
        {
            count -= steps[Step].Tickets;
            prizes.Add(steps[Step].Prizes);
            VeskoEvent.Instance?.EventParam(IsForAll ? "b_rush_step_comp" : "t_tally_step_comp", "step", Step, LevelManager.CurrentLevel);
        }
        HasAll = Step >= steps.Count;
        Count = HasAll ? 0 : count;
        var given = Rewards.Sum(prizes);
        Rewards.Grant(given, "dynamic_quest");
        MissionManager.AddMissionCount(MissionID.ReduveDivarGold, given.money);
        MissionManager.AddMissionCount(MissionID.ReduveDivarBooster, RewardRow.Boosters.Sum(booster => booster.In(given)));
        return new(tickets, from, before, Step, Count, given);
    }
}

/// <summary>What the tickets of a level have changed.</summary>
/// <param name="Prizes">What the filled steps have given.</param>
public sealed record QuestGain(int Tickets, int FromStep, int FromCount, int ToStep, int ToCount, AnimationElement Prizes)
{
    /// <summary>The quest for which they counted is over.</summary>
    public bool IsPast { get; init; }
}

/// <summary>So many tickets bring these prizes.</summary>
public sealed record QuestStep(int Tickets, AnimationElement Prizes)
{
    /// <summary>The chest in which the prizes of a step lie, from 0 for wood.</summary>
    public static int ChestOf(int step) => step <= 10 ? 0 : step <= 20 ? 1 : 2;
}
