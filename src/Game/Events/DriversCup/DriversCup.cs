using CoachHop.Board;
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
    public const int GiftMinutes = 30;

    /// <summary>
    /// The number of places in a Drivers Cup that win a chest. If the settings list fewer chests, the remaining places get the last one of
    /// the list.
    /// </summary>
    const int PrizePlaces = 10;

    public static bool IsOn => IsUnlocked && Contest.Run != null;

    static Contest Contest => Contests.Cup;
    static AnimationElement Gift => new() { heartTime = GiftMinutes };

    public static Contest MakeContest() => new()
    {
        Name = "cup", Title = "Drivers Cup", Source = "DriversCup",
        Ids = () => [Assets.DriversCup.tournament_first, Assets.DriversCup.tournament_second],
        IsOn = () => IsUnlocked, PrizeOf = PrizeOf, HidesEmptyResults = true, RunStarted = Begin, Claimed = End,
        DescribeRun = () => new(EventManager.CupJoinHours, Wins)
    };

    public static AnimationElement PrizeOf(int place)
    {
        var prizes = PipeEvent.GetSettings<EventRewardSO>("DriversCup_Rewards", "DriversCup4BFlowControlOverride", it => it.IsValid);
        return prizes.OfPlace(place, PrizePlaces);
    }

    /// <summary>Cups (points) that the player gets for winning a level of this difficulty.</summary>
    public static int CupsOf(LevelDifficulty difficulty) => difficulty.Pick(normal: 1, hard: 3, veryHard: 5, staged: 5);

    public static void OnLevelWon(LevelDifficulty difficulty)
    {
        if (!IsOn)
            return;
        var cups = CupsOf(difficulty);
        UnseenCups += cups;
        Wins++;
        if (!HasFirstWin)
        {
            HasFirstWin = true;
            HasUnseenGift = true;
            // The gift is given immediately, as the contest may be over before the player is back in the menu.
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
        if (!HasUnseenGift)
            return new();
        HasUnseenGift = false;
        return Gift;
    }

    static void Begin(ContestRun run)
    {
        Wins = 0;
        UnseenCups = 0;
        HasFirstWin = false;
        Tournament = run.id;
        EventManager.instance?.DriversCupStarted(run);
    }

    static void End(ContestResult result)
    {
        EventManager.instance?.DriversCupFinished(result, result.course?.wins ?? Wins, Contest.RowsOf(result.run));
        if (Contest.Run == null)
            Tournament = -1;
    }
}
