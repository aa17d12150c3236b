using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Foundation;

// Reports about the social services, the weekly contest and the Drivers Cup.
public sealed partial class EventManager
{
    const string WeekLeftKey = "weekly_tournament_start_time", CupLeftKey = "driverscup_remaining_time";

    /// <summary>Hours that were left in the weekly contest when the player joined it.</summary>
    public static float WeekJoinHours => Stored.GetFloat(WeekLeftKey);

    /// <summary>Hours that were left in the Drivers Cup when the player joined it.</summary>
    public static float CupJoinHours => Stored.GetFloat(CupLeftKey);

    /// <summary>Reports that one of the social services has answered for the first time in this run.</summary>
    public void SocialReady(string service) => SendToAnalyticsService(service + "_Initiliazed");

    public void WeeklyContestStarted(ContestRun run)
    {
        var hours = (float)(run.End - Contests.Now).TotalHours;
        Stored.SetFloat(WeekLeftKey, hours);
        ReportPlain("weekly_tournament_started", RunParameters(run).Set("remaining_time", (double)hours));
    }

    public void WeeklyContestFinished(ContestResult result)
    {
        // In the weekly contest, each level won is one point.
        ReportPlain("weekly_tournament_finished", RunParameters(result.run)
            .Set("remaining_time", (double)(result.course?.hours ?? WeekJoinHours))
            .Set("player_rank", result.place).Set("levels_played", result.points));
        if (result.HasPrize)
            ReportPlain("weekly_tournament_claimed", Params.New().Set("player_rank", result.place));
    }

    public void DriversCupStarted(ContestRun run)
    {
        var hours = (float)(run.End - Contests.Now).TotalHours;
        Stored.SetFloat(CupLeftKey, hours);
        ReportPlain("DriversCup_Start", CupParameters(run, hours));
    }

    /// <param name="wins">Levels won in this cup.</param>
    /// <param name="board">The final board of the cup, the best first.</param>
    public void DriversCupFinished(ContestResult result, int wins, IReadOnlyList<BoardPlayer> board)
    {
        Params Result() => CupParameters(result.run, result.course?.hours ?? CupJoinHours)
            .Set("Rank", result.place).Set("CupCount", result.points).Set("LevelPassed", wins);
        double ScoreOf(int place) => board.ElementAtOrDefault(place)?.score ?? 0;

        if (result.HasPrize)
        {
            ReportPlain("DriversCup_Reward_Claimed", Result());
            SendToAnalyticsService("DriversCup_Reward_Claimed");
        }
        ReportPlain("DriversCup_Finished", Result()
            .Set("FirstCupCount", ScoreOf(0)).Set("SecondCupCount", ScoreOf(1)).Set("ThirdCupCount", ScoreOf(2)));
        SendToAnalyticsService("DriversCup_Finished");
    }

    static Params CupParameters(ContestRun run, float hours) => Params.New().Set("remaining_time", (double)hours)
        .Set("tournemant_scheduleID", run.schedule_id).Set("start_date", Day(run.Start)).Set("finish_date", Day(run.End));

    static Params RunParameters(ContestRun run) =>
        Params.New().Set("tournemant_id", run.schedule_id).Set("start_date", Day(run.Start)).Set("finish_date", Day(run.End));

    static string Day(DateTime moment) =>
        TimeZoneInfo.ConvertTimeFromUtc(moment, World.Current.Clock.Zone).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
}
