using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Foundation;

// Reports about the social services, the weekly contest and the Drivers Cup.
public sealed partial class EventManager
{
    const string WeekLeft = "weekly_tournament_start_time", CupLeft = "driverscup_remaining_time";

    /// <summary>Hours that were left in the weekly contest when the player joined it.</summary>
    public static float WeekHours => Stored.GetFloat(WeekLeft);

    /// <summary>Hours that were left in the Drivers Cup when the player joined it.</summary>
    public static float CupHours => Stored.GetFloat(CupLeft);

    /// <summary>Reports that one of the social services has answered for the first time in this run.</summary>
    public void SocialReady(string service) => Copy(service + "_Initiliazed");

    public void WeeklyContestStarted(ContestRun run)
    {
        var hours = (float)(run.End - Contests.Now).TotalHours;
        Stored.SetFloat(WeekLeft, hours);
        ReportPlain("weekly_tournament_started", OfRun(run).Set("remaining_time", (double)hours));
    }

    public void WeeklyContestFinished(ContestEnd end)
    {
        // In the weekly contest, each level won is one point.
        ReportPlain("weekly_tournament_finished", OfRun(end.run).Set("remaining_time", (double)(end.course?.hours ?? WeekHours))
            .Set("player_rank", end.place).Set("levels_played", end.points));
        if (end.HasPrize)
            ReportPlain("weekly_tournament_claimed", Params.New().Set("player_rank", end.place));
    }

    public void DriversCupStarted(ContestRun run)
    {
        var hours = (float)(run.End - Contests.Now).TotalHours;
        Stored.SetFloat(CupLeft, hours);
        ReportPlain("DriversCup_Start", OfCup(run, hours));
    }

    /// <param name="wins">Levels won in this cup.</param>
    /// <param name="board">The final board of the cup, the best first.</param>
    public void DriversCupFinished(ContestEnd end, int wins, IReadOnlyList<BoardPlayer> board)
    {
        Params Result() => OfCup(end.run, end.course?.hours ?? CupHours)
            .Set("Rank", end.place).Set("CupCount", end.points).Set("LevelPassed", wins);
        double ScoreOf(int place) => board.ElementAtOrDefault(place)?.score ?? 0;

        if (end.HasPrize)
        {
            ReportPlain("DriversCup_Reward_Claimed", Result());
            Copy("DriversCup_Reward_Claimed");
        }
        ReportPlain("DriversCup_Finished", Result()
            .Set("FirstCupCount", ScoreOf(0)).Set("SecondCupCount", ScoreOf(1)).Set("ThirdCupCount", ScoreOf(2)));
        Copy("DriversCup_Finished");
    }

    static Params OfCup(ContestRun run, float hours) => Params.New().Set("remaining_time", (double)hours)
        .Set("tournemant_scheduleID", run.schedule_id).Set("start_date", Day(run.Start)).Set("finish_date", Day(run.End));

    static Params OfRun(ContestRun run) =>
        Params.New().Set("tournemant_id", run.schedule_id).Set("start_date", Day(run.Start)).Set("finish_date", Day(run.End));

    static string Day(DateTime moment) =>
        TimeZoneInfo.ConvertTimeFromUtc(moment, World.Current.Clock.Zone).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
}
