using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// The rules of the dynamic quest. In won levels, passengers bring tickets. The tickets complete one step of the quest after another, and
/// each step gives prizes. The quest comes twice a week. The first time, only blue passengers bring tickets. The second time, all
/// passengers do, and those who board directly one after another can bring more.
/// </summary>
public static partial class DynamicQuest
{
    public static bool CountsAllColors => Version == 1;

    public static TimeSpan TimeLeft => Window.End - Now;

    static EventWindow Window => Settings.WindowAt(Now);

    /// <summary>
    /// Adds newly won tickets to the quest's progress. Then ends the quest if its time is over, and begins the next one. In this order, the
    /// tickets still count for the quest in which they were won.
    /// </summary>
    /// <returns>What the tickets have changed, or null if none were added.</returns>
    public static QuestGain? Settle()
    {
        var settings = Settings;
        var gain = AddWaitingTickets();
        if (!settings._isActive || LevelManager.CurrentLevel < settings.startLevel)
        {
            IsRunning = false;
            return gain;
        }
        var window = Window;
        IsRunning = window.Contains(Now);
        if (IsRunning && (!window.Contains(RunStart) || window.Version != Version))
        {
            RunStart = window.Start;
            Version = window.Version;
            Tickets = Step = 0;
            HasAllRewards = IsIntroduced = false;
            // The tickets were added to the previous quest.
            if (gain != null)
                gain = gain with { IsPast = true };
        }
        if (Steps.Count == 0)
            IsRunning = false;
        return gain;
    }

    /// <summary>
    /// Stores the tickets of a won level. They are added to the quest's progress later, in the menu, where the player can see it.
    /// </summary>
    public static void OnLevelWon()
    {
        if (!IsOn || World.Current.Find<LevelTickets>() is not { } levelTickets)
            return;
        var tickets = levelTickets.FinishAndCount();
        WaitingTickets += tickets;
        MissionManager.AddMissionCount(MissionID.ReduveDivarTickets, tickets);
    }

    /// <summary>Adds newly won tickets to the quest's progress, and gives the prizes of all steps that they complete.</summary>
    static QuestGain? AddWaitingTickets()
    {
        var tickets = WaitingTickets;
        var steps = Steps;
        WaitingTickets = 0;
        if (tickets <= 0 || !IsOn)
            return null;
        var from = Step;
        var before = Tickets;
        var prizes = new List<AnimationElement>();
        var count = before + tickets;
        while (Step < steps.Count && count >= steps[Step].Tickets)
        {
            count -= steps[Step].Tickets;
            prizes.Add(steps[Step].Prizes);
            VeskoEvent.Instance?.EventParam(CountsAllColors ? "b_rush_step_comp" : "t_tally_step_comp",
                "step", Step, LevelManager.CurrentLevel);
            Step++;
        }
        HasAllRewards = Step >= steps.Count;
        Tickets = HasAllRewards ? 0 : count;
        var given = Rewards.Sum(prizes);
        Rewards.Grant(given, "dynamic_quest");
        MissionManager.AddMissionCount(MissionID.ReduveDivarGold, given.money);
        MissionManager.AddMissionCount(MissionID.ReduveDivarBooster, RewardInfo.Boosters.Sum(booster => booster.AmountIn(given)));
        return new(tickets, from, before, Step, Tickets, given);
    }
}

/// <summary>What newly won tickets have changed in the dynamic quest.</summary>
/// <param name="Prizes">The prizes of the completed steps.</param>
public sealed record QuestGain(int Tickets, int FromStep, int FromCount, int ToStep, int ToCount, AnimationElement Prizes)
{
    /// <summary>Whether the quest for which the tickets counted is over, and another one has begun.</summary>
    public bool IsPast { get; init; }
}

/// <summary>A step of the quest: the tickets that complete it, and its prizes.</summary>
public sealed record QuestStep(int Tickets, AnimationElement Prizes)
{
    /// <summary>The kind of chest that is shown for a step: 0 for wood, 1 for silver, 2 for gold.</summary>
    public static int ChestKindOf(int step) => step switch { <= 10 => 0, <= 20 => 1, _ => 2 };
}
