using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>
/// The Drivers Cup: two contests a week, in which won levels bring points, called cups. In each contest, the first win also gives half an
/// hour of endless lives.
/// </summary>
public static partial class DriversCup
{
    /// <summary>Minutes of endless lives that the first win in a Drivers Cup gives.</summary>
    public const int Welcome = 30;

    /// <summary>
    /// The number of places in a Drivers Cup that win a chest. If the settings list fewer chests, the remaining places get the last one of
    /// the list.
    /// </summary>
    const int Rewarded = 10;

    public static bool IsOn => IsActive && Contest.Run != null;

    static Contest Contest => Contests.Cup;
    static AnimationElement Gift => new() { heartTime = Welcome };

    public static Contest MakeContest() => new()
    {
        Name = "cup", Title = "Drivers Cup", Source = "DriversCup",
        Ids = () => [Assets.DriversCup.tournament_first, Assets.DriversCup.tournament_second],
        IsOn = () => IsActive, PrizeOf = PrizeOf, IsDiscreet = true, Begins = Begin, Claimed = End,
        Course = () => new(EventManager.CupHours, Wins)
    };

    public static AnimationElement PrizeOf(int place) =>
        PipeEvent.Record<EventRewardSO>("DriversCup_Rewards", "DriversCup4BFlowControlOverride", it => it.MakesSense).OfPlace(place, Rewarded);

    /// <summary>Cups (points) that the player gets for winning a level of this difficulty.</summary>
    public static int CupsOf(LevelDifficulty difficulty) => difficulty.Pick(normal: 1, hard: 3, veryHard: 5, staged: 5);

    public static void Won(LevelDifficulty difficulty)
    {
        if (!IsOn)
            return;
        var cups = CupsOf(difficulty);
        (News, Wins) = (News + cups, Wins + 1);
        if (!HasBegun)
        {
            // The gift is given immediately, as the contest may be over before the player is back in the menu.
            (HasBegun, HasGift) = (true, true);
            Rewards.Grant(Gift, Contest.Source);
        }
        Contest.Add(cups);
        MissionManager.AddMissionCount(MissionID.DriversCupCollect, cups);
    }

    /// <summary>
    /// Returns the gift for the first win in a Drivers Cup if the player hasn't seen it yet, and notes that it's shown now.
    /// </summary>
    public static AnimationElement TakeGift()
    {
        if (!HasGift)
            return new();
        HasGift = false;
        return Gift;
    }

    static void Begin(ContestRun run)
    {
        (Wins, News, HasBegun, Tournament) = (0, 0, false, run.id);
        EventManager.instance?.DriversCupStarted(run);
    }

    static void End(ContestEnd end)
    {
        EventManager.instance?.DriversCupFinished(end, end.course?.wins ?? Wins, Contest.RowsOf(end.run));
        if (Contest.Run == null)
            Tournament = -1;
    }
}
