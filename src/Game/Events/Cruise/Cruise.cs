using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>
/// The cruise, which is the contest of the Champions League. Won levels bring points, called compasses, and wins in a row multiply them.
/// After a lost level, the multiplier starts over.
/// </summary>
public static partial class Cruise
{
    /// <summary>Whether the player takes part in the contest, so that wins count.</summary>
    public static bool IsOn => ChampionsManager.IsStarted && Contest.Run != null;

    /// <summary>Whether the player can lose the multiplier. The first one is never lost.</summary>
    public static bool IsAtStake => IsOn && MultiplierIndex > 0;

    /// <summary>A text that tells the player what a lost level takes away.</summary>
    public static string StakeText
    {
        get
        {
            var compasses = CompassesOf(LevelSchedule.Difficulty);
            return $"{compasses} {(compasses == 1 ? "compass" : "compasses")} and your multiplier";
        }
    }

    /// <summary>The number by which the compasses of the next win are multiplied.</summary>
    public static int Multiplier => Multipliers[MultiplierIndex];

    /// <summary>The numbers by which compasses are multiplied: for the first win in a row, the second, and so on.</summary>
    public static IReadOnlyList<int> Multipliers => Settings.multipliersValues;

    static Contest Contest => Contests.Cruise;

    public static Contest MakeContest() => new()
    {
        Name = "cruise", Title = "Cruise", Source = "RaduzOreruz",
        Ids = () => [Settings.tournamentID],
        IsOn = () => ChampionsManager.IsStarted && !ChampionsManager.timesUp,
        PrizeOf = PrizeOf, RunStarted = Begin, Claimed = result => ReportSeason("Finished", result.run.id, "finish_date", DaysWhenJoined)
    };

    public static AnimationElement PrizeOf(int place) => Prizes.OfPlace(place);

    /// <summary>Compasses that the player would get now for winning a level of this difficulty.</summary>
    public static int CompassesOf(LevelDifficulty difficulty) => Multiplier * difficulty.Pick(normal: 1, hard: 3, veryHard: 5, staged: 1);

    /// <summary>
    /// Adds the compasses of a won level to the player's own count and to the contest, and moves on to the next multiplier. All of it is
    /// stored together.
    /// </summary>
    public static void OnLevelWon(LevelDifficulty difficulty)
    {
        if (!IsOn)
            return;
        var compasses = CompassesOf(difficulty);
        UnseenCompasses += compasses;
        TotalCompasses += compasses;
        HasFailed = false;
        MultiplierIndex++;
        Contest.Add(compasses);
        Report("compass_earned", Params.New().Set("amount", compasses).Set("total_compass_amount", TotalCompasses));
    }

    public static void OnTimeUp() => Note(hasFailed: true);

    /// <summary>Notes that the player continues the lost level, so that the multiplier stays.</summary>
    public static void OnContinued() => Note(hasFailed: false);

    /// <summary>Goes back to the first multiplier, even if the player tries the level again immediately.</summary>
    public static void OnLevelGivenUp()
    {
        if (!IsOn)
            return;
        HasFailed = true;
        MultiplierIndex = 0;
    }

    /// <summary>Goes back to the first multiplier if the player's last level was lost and not continued.</summary>
    /// <returns>Whether this is the first call after such a loss.</returns>
    public static bool ApplyLoss()
    {
        if (IsOn)
            IsJoined = true;
        if (!HasFailed)
            return false;
        HasFailed = false;
        MultiplierIndex = 0;
        return true;
    }

    /// <summary>Deletes the player's progress in the previous season's cruise contest.</summary>
    public static void Clear()
    {
        IsJoined = false;
        IsInvited = false;
        MultiplierIndex = 0;
        SeenMultiplierIndex = 0;
        TotalCompasses = 0;
        UnseenCompasses = 0;
        HasFailed = false;
    }

    public static void ReportPlay() =>
        Report("play_tapped", Params.New().Set("Total_Days", (double)DaysWhenJoined).Set("EndGame_Number", ChampionsManager.currentLeague));

    /// <param name="result">The season's result, if the report is about it.</param>
    public static void Report(string what, ContestResult? result = null) =>
        Report(what, result == null ? Params.New() : Params.New().Set("place", result.place));

    static void Note(bool hasFailed)
    {
        if (IsOn)
            HasFailed = hasFailed;
    }

    static void Begin(ContestRun run)
    {
        var left = run.End - Contests.Now;
        // The end of the first contest that the player joins is also the end of the season. A second contest mustn't make the season
        // longer.
        if (!IsJoined)
            ChampionsManager.UpdateEndDate(left);
        IsJoined = true;
        DaysWhenJoined = (float)left.TotalDays;
        ReportSeason("Started", run.id, "start_date", DaysWhenJoined);
    }

    static void ReportSeason(string what, int contest, string date, float days) => Report(what, Params.New()
        .Set("tournament_id", contest).Set(date, DateTimeHelper.ToText(World.Current.Clock.Now))
        .Set("Total_Days", (double)days).Set("EndGame_Number", ChampionsManager.currentLeague));

    static void Report(string what, Params parameters) => EventManager.instance?.EndGame(what, parameters);
}
