using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

partial class DynamicQuest
{
    static Preferences Stored => World.Current.Preferences;
    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static DateTime Now => World.Current.Clock.Now;

    /// <summary>The settings of the quest. If there are none, the quest is switched off.</summary>
    static DynamicQuestSettings Settings => Remote.GetRecord<DynamicQuestSettings>("DynamicQuestSettings", it => it.IsValid);

    /// <summary>The steps of the quest, which can depend on its version and on the player's level.</summary>
    public static IReadOnlyList<QuestStep> Steps
    {
        get
        {
            var table = FindSpecialSteps();
            if (table is not { levelRewards.Count: > 0 })
                table = Remote.GetRecord<DQ_LevelRewards>("DynamicQuestRewards", it => it.IsValid);
            return [.. table.levelRewards.Select(step => new QuestStep(step.ticketCount, Rewards.Sum(step.rewards)))];
        }
    }

    /// <summary>Returns the steps for this version of the quest or for players of this level. Null if they get the usual steps.</summary>
    static DQ_LevelRewards? FindSpecialSteps()
    {
        if (CountsAllColors)
            return PipeEvent.GetSettings<DQ_LevelRewards>("RudaReduRewards", "RudaRedu4BFlowControlOverride", it => it.IsValid);
        if (!Remote.GetBool("SegmentedReduveDivar", false))
            return null;
        var level = LevelManager.CurrentLevel;
        var segments = Remote.GetRecord<DQ_LevelRewardsSegmented>("SegmentedReduveDivarRewards", it => it.IsValid).levelRewards;
        return segments.Find(it => it.interval.Contains(level));
    }

    /// <summary>Whether the quest is running, and has steps that aren't completed yet.</summary>
    public static bool IsOn => IsRunning && !HasAllRewards;

    /// <summary>
    /// Whether blue passengers wear festive hats. Usually, they do so on the days of the summer feast, but a remote setting can decide
    /// otherwise. There are no such hats when passengers of all colours bring tickets.
    /// </summary>
    public static bool HasFestiveHats => IsOn && !CountsAllColors
        && Remote.GetBool("dynamic_quest_fourthofjuly", SessionOffers.IsSummerSeason);

    /// <summary>Tickets that the player has for the current step of the quest.</summary>
    public static int Tickets
    {
        get => Stored.GetInt("dq_ticketCount");
        private set => Stored.SetInt("dq_ticketCount", value);
    }

    /// <summary>Steps of the quest that the player has completed.</summary>
    public static int Step
    {
        get => Stored.GetInt("dq_Level");
        private set => Stored.SetInt("dq_Level", value);
    }

    public static bool IsIntroduced
    {
        get => Stored.GetFlag("dq_Tutorial_Showed");
        set => Stored.SetFlag("dq_Tutorial_Showed", value);
    }

    /// <summary>Whether the quest is running, even if all its steps are completed.</summary>
    public static bool IsRunning
    {
        get => Stored.GetFlag("dq_started");
        private set
        {
            // The state is stored only if it changes. Otherwise, players who have never had the quest would get a stored key for it.
            if (value != IsRunning)
                Stored.SetFlag("dq_started", value);
        }
    }

    static bool HasAllRewards
    {
        get => Stored.GetFlag("dq_allRewards_Collected");
        set => Stored.SetFlag("dq_allRewards_Collected", value);
    }

    static int Version
    {
        get => Stored.GetInt("dq_Version");
        set => Stored.SetInt("dq_Version", value);
    }

    /// <summary>The start of the event run in which the stored progress was made.</summary>
    static DateTime RunStart
    {
        get => Stored.GetDate("dq_StartDate", DateTime.MinValue);
        set => Stored.SetDate("dq_StartDate", value);
    }

    /// <summary>Tickets that the player has won, but that haven't been added to the quest's progress yet.</summary>
    internal static int WaitingTickets
    {
        get => Stored.GetInt("dq_InGameTicket");
        set => Stored.SetInt("dq_InGameTicket", value);
    }
}
