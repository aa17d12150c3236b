using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>
/// The contest of the champions league: won levels bring compasses, more of them for every win in a row. A lost level takes the player back
/// to the start of that row.
/// </summary>
public static partial class Cruise
{
    /// <summary>The player takes part, and wins count.</summary>
    public static bool IsOn => ChampionsManager.IsStarted && Contest.Run != null;

    /// <summary>There is something to lose: the first multiplier always stays.</summary>
    public static bool IsAtStake => IsOn && Step > 0;

    /// <summary>What a lost level takes away, in the player's words.</summary>
    public static string Stake
    {
        get
        {
            var compasses = CompassesOf(LevelSchedule.Difficulty);
            return $"{compasses} {(compasses == 1 ? "compass" : "compasses")} and your multiplier";
        }
    }

    /// <summary>By how much the next win is multiplied.</summary>
    public static int Multiplier => Steps[Step];

    /// <summary>All multipliers, in the order in which wins lead to them.</summary>
    public static IReadOnlyList<int> Steps => Settings.multipliersValues;

    static Contest Contest => Contests.Cruise;

    public static Contest MakeContest() => new()
    {
        Name = "cruise", Title = "Cruise", Source = "RaduzOreruz",
        Ids = () => [Settings.tournamentID],
        IsOn = () => ChampionsManager.IsStarted && !ChampionsManager.timesUp,
        PrizeOf = PrizeOf, Begins = Begin, Claimed = end => ReportSeason("Finished", end.run.id, "finish_date", Days)
    };

    public static AnimationElement PrizeOf(int place) => Prizes.OfPlace(place);

    /// <summary>What a win of such a level brings now.</summary>
    public static int CompassesOf(LevelDifficulty difficulty) => Multiplier * difficulty.Pick(normal: 1, hard: 3, veryHard: 5, staged: 1);

    /// <summary>Compasses, their sum and the next multiplier are stored together, and count in the contest at once.</summary>
    public static void Won(LevelDifficulty difficulty)
    {
        if (!IsOn)
            return;
        var compasses = CompassesOf(difficulty);
        (News, Total, HasFailed) = (News + compasses, Total + compasses, false);
        Step++;
        Contest.Add(compasses);
        Report("compass_earned", Params.New().Set("amount", compasses).Set("total_compass_amount", Total));
    }

    public static void Lost() => Note(hasFailed: true);

    /// <summary>The player goes on with the lost level, and has lost nothing.</summary>
    public static void Continued() => Note(hasFailed: false);

    /// <summary>The row of wins is over, also for whoever tries the level again at once.</summary>
    public static void GaveUp()
    {
        if (IsOn)
            (HasFailed, Step) = (true, 0);
    }

    /// <summary>Takes whoever has lost a level and not gone on with it back to the first multiplier.</summary>
    /// <returns>That has happened since the last menu.</returns>
    public static bool Settle()
    {
        if (IsOn)
            IsJoined = true;
        if (!HasFailed)
            return false;
        (HasFailed, Step) = (false, 0);
        return true;
    }

    /// <summary>A season begins: nothing of the one before counts.</summary>
    public static void Clear()
    {
        (IsJoined, IsInvited) = (false, false);
        (Step, SeenStep, Total, News, HasFailed) = (0, 0, 0, 0, false);
    }

    public static void ReportPlay() =>
        Report("play_tapped", Params.New().Set("Total_Days", (double)Days).Set("EndGame_Number", ChampionsManager.currentLeague));

    /// <param name="end">The end of the season, if it is about that.</param>
    public static void Report(string what, ContestEnd? end = null) =>
        Report(what, end == null ? Params.New() : Params.New().Set("place", end.place));

    static void Note(bool hasFailed)
    {
        if (IsOn)
            HasFailed = hasFailed;
    }

    static void Begin(ContestRun run)
    {
        var left = run.End - Contests.Now;
        // A second contest must not make the season longer.
        if (!IsJoined)
            ChampionsManager.UpdateEndDate(left);
        (IsJoined, Days) = (true, (float)left.TotalDays);
        ReportSeason("Started", run.id, "start_date", Days);
    }

    static void ReportSeason(string what, int contest, string date, float days) => Report(what, Params.New()
        .Set("tournament_id", contest).Set(date, DateTimeHelper.ToText(World.Current.Clock.Now))
        .Set("Total_Days", (double)days).Set("EndGame_Number", ChampionsManager.currentLeague));

    static void Report(string what, Params parameters) => EventManager.instance?.EndGame(what, parameters);
}
