using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// A ladder of steps with prizes: most are free, some cost money, and each opens the next one. Two versions take turns during the week, and
/// every window begins at the lowest step.
/// </summary>
public static class Ladder
{
    static Preferences Stored => World.Current.Preferences;
    static DateTime Now => World.Current.Clock.Now;
    static LadderSettingsSO Settings => Assets.Ladder;

    /// <summary>It runs, and there are steps left to climb.</summary>
    public static bool IsOn => IsRunning && Step < Steps.Count;

    public static TimeSpan Left => End - Now;

    /// <summary>0 is the one that winds up, 1 the one with three places.</summary>
    public static int Version
    {
        get => Math.Clamp(Stored.GetInt("LadderOffer_Version"), 0, 1);
        private set => Stored.SetInt("LadderOffer_Version", value);
    }

    /// <summary>The lowest step that isn't taken yet.</summary>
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

    /// <summary>Begins the window that is open now, unless the last one still runs.</summary>
    public static void Settle()
    {
        var it = Settings;
        if (!it.IsActive || LevelManager.CurrentLevel < it.UnlockLevel || IsRunning)
            return;
        EventWindow[] windows =
        [
            EventWindow.Weekly(Now, it.twistyStartDay, it.twistyStartHour, 24 * it.twistyDays),
            EventWindow.Weekly(Now, it.fortuneStartDay, it.fortuneStartHour, 24 * it.fortuneDays, version: 1)
        ];
        // They take turns; the very first one is chosen by a setting.
        var next = Stored.HasKey("LadderOffer_Version") ? 1 - Version : it.Version;
        foreach (var window in windows.OrderByDescending(window => window.Version == next))
            if (window.Holds(Now))
            {
                (Start, End, Version, Step) = (window.Start, window.End, window.Version, 0);
                return;
            }
    }

    /// <summary>Lets testers begin anywhere, on any day.</summary>
    internal static void GoTo(int version, int step)
    {
        (Version, Step) = (version, Math.Clamp(step, 0, TableOf(version).ladderSteps.Count));
        if (!IsRunning)
            (Start, End) = (Now, Now.AddDays(3));
    }

    /// <summary>Takes a free step.</summary>
    public static AnimationElement Climb()
    {
        var prize = PrizeOf(Step);
        Move();
        Rewards.Grant(prize, "ladder_quest");
        return prize;
    }

    /// <summary>A step was paid for. It leads on only if it is the next one.</summary>
    public static void Buy(string product)
    {
        if (IsOn && ProductOf(Step) == product)
            Move();
    }

    /// <summary>What the step gives to which a product belongs, in whichever version.</summary>
    public static AnimationElement ContentsOf(string product)
    {
        foreach (var table in (LadderRewardSO[])[TableOf(0), TableOf(1)])
            if (table.ladderIapRewards.Find(paid => paid.iapID == product) is { } paid
                && table.ladderSteps.ElementAtOrDefault(paid.stepID) is { } step)
                return Rewards.Sum(step.rewards);
        return new();
    }

    static void Move()
    {
        VeskoEvent.Instance?.EventParam("ladder_quest_step_completed", "step", Step, "version", Version, LevelManager.CurrentLevel);
        Step++;
    }

    static LadderRewardSO TableOf(int version) => version == 0 ? Assets.LadderRewardsV1 : Assets.LadderRewardsV2;
}
