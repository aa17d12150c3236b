using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// The rules of the ladder, an offer whose steps hold prizes. Most steps are free, some cost money, and each one opens the next. Two
/// versions alternate during the week. Each time, the player begins at the lowest step.
/// </summary>
public static class Ladder
{
    static Preferences Stored => World.Current.Preferences;
    static DateTime Now => World.Current.Clock.Now;
    static LadderSettingsSO Settings => Assets.Ladder;

    /// <summary>Whether the ladder is running and the player has steps left to take.</summary>
    public static bool CanClimb => IsRunning && Step < Steps.Count;

    public static TimeSpan TimeLeft => End - Now;

    /// <summary>0 is the version with the winding stairs, 1 the one with the tower.</summary>
    public static int Version
    {
        get => Math.Clamp(Stored.GetInt("LadderOffer_Version"), 0, 1);
        private set => Stored.SetInt("LadderOffer_Version", value);
    }

    /// <summary>The number of the lowest step that the player hasn't taken yet.</summary>
    public static int Step
    {
        get => Math.Max(0, Stored.GetInt("LadderOffer_CurrentStep"));
        private set => Stored.SetInt("LadderOffer_CurrentStep", value);
    }

    public static IReadOnlyList<LadderRewardSO.LadderStepReward> Steps => TableOf(Version).ladderSteps;

    static bool IsRunning => Settings.IsActive && LevelManager.CurrentLevel >= Settings.UnlockLevel && Start <= Now && Now < End;

    static DateTime Start
    {
        get => Stored.GetDate("LadderOffer_StartDate", DateTime.MaxValue);
        set => Stored.SetDate("LadderOffer_StartDate", value);
    }

    static DateTime End
    {
        get => Stored.GetDate("LadderOffer_EndDate", DateTime.MinValue);
        set => Stored.SetDate("LadderOffer_EndDate", value);
    }

    public static AnimationElement PrizeOf(int step) => Rewards.Sum(Steps[step].rewards);

    /// <summary>The product that a step sells; free steps have none.</summary>
    public static string? ProductOf(int step) => TableOf(Version).ladderIapRewards.Find(paid => paid.stepID == step)?.iapID;

    /// <summary>Starts the version of the ladder that is scheduled for now, unless the ladder is already running.</summary>
    public static void StartIfDue()
    {
        var it = Settings;
        if (!it.IsActive || LevelManager.CurrentLevel < it.UnlockLevel || IsRunning)
            return;
        EventWindow[] windows =
        [
            EventWindow.Weekly(Now, it.twistyStartDay, it.twistyStartHour, 24 * it.twistyDays),
            EventWindow.Weekly(Now, it.fortuneStartDay, it.fortuneStartHour, 24 * it.fortuneDays, version: 1)
        ];
        // If both versions are scheduled for now, they alternate. A setting chooses the first one.
        var next = Stored.HasKey("LadderOffer_Version") ? 1 - Version : it.Version;
        foreach (var window in windows.OrderByDescending(window => window.Version == next))
            if (window.Contains(Now))
            {
                Start = window.Start;
                End = window.End;
                Version = window.Version;
                Step = 0;
                return;
            }
    }

    /// <summary>Lets testers go to any step of either version, even on days without a ladder.</summary>
    internal static void GoTo(int version, int step)
    {
        var stepCount = TableOf(version).ladderSteps.Count;
        Version = version;
        Step = Math.Clamp(step, 0, stepCount);
        if (!IsRunning)
            (Start, End) = (Now, Now.AddDays(3));
    }

    /// <summary>Gives the player the prize of the next step, which must be a free one, and returns that prize.</summary>
    public static AnimationElement Climb()
    {
        var prize = PrizeOf(Step);
        Move();
        Rewards.Grant(prize, "ladder_quest");
        return prize;
    }

    /// <summary>Moves the player up after a purchase, if the next step sells this product. The store gives the prize.</summary>
    public static void ClimbFor(string product)
    {
        if (CanClimb && ProductOf(Step) == product)
            Move();
    }

    /// <summary>The prize of the step that sells a product, in either version. Empty if there is no such step.</summary>
    public static AnimationElement ContentsOf(string product)
    {
        return FindIn(TableOf(0)) ?? FindIn(TableOf(1)) ?? new();

        AnimationElement? FindIn(LadderRewardSO table)
        {
            if (table.ladderIapRewards.Find(paid => paid.iapID == product) is not { } paid)
                return null;
            var step = table.ladderSteps.ElementAtOrDefault(paid.stepID);
            return step == null ? null : Rewards.Sum(step.rewards);
        }
    }

    static void Move()
    {
        VeskoEvent.Instance?.EventParam("ladder_quest_step_completed", "step", Step, "version", Version, LevelManager.CurrentLevel);
        Step++;
    }

    static LadderRewardSO TableOf(int version) => version == 0 ? Assets.LadderRewardsV1 : Assets.LadderRewardsV2;
}
