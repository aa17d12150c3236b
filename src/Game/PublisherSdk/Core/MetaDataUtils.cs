using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Counts sessions, ads, and the levels that the player has started, won and lost. The publisher's offers and milestones depend on these
/// numbers.
/// </summary>
public static partial class MetaDataUtils
{
    const int LongestHistory = 10;
    const string SessionCount = "hadrix_total_session_count", Day = "hadrix_last_recorded_date", DailyCount = "hadrix_daily_session_count";
    const string CurrentLevelKey = "hadrix_current_level", CurrentId = "hadrix_current_level_id";
    const string LastLevel = "hadrix_last_level", LastId = "hadrix_last_level_id", LastState = "hadrix_last_level_state";
    const string Fails = "hadrix_session_level_fail_count", RecurringFails = "hadrix_session_level_recurring_fail_count";

    /// <summary>The key for the results of the last levels, with "W" for a win and "F" for a failure.</summary>
    const string History = "hadrix_last_X_levels_fail_count";

    /// <summary>Keys of counters begin with one of these. `Ever`: The total. `Session`: The number in the current session.</summary>
    const string Ever = "hadrix_", Session = "hadrix_session_";
    const string Interstitials = "TMB_Interstitial_watch_Counter", RewardedAds = "TMB_rewarded_watch_Counter";
    const string Starts = "level_start_count", Wins = "level_complete_count";

    static Preferences Stored => World.Current.Preferences;

    /// <summary>The level that was started last.</summary>
    public static int CurrentLevel => Stored.GetInt(CurrentLevelKey);

    /// <summary>The total number of levels that the player has won.</summary>
    public static int WinCount => Stored.GetInt(Ever + Wins);

    /// <summary>The total number of interstitials that the player has seen.</summary>
    public static int InterstitialCount => Stored.GetInt(Ever + Interstitials);

    /// <summary>The total number of rewarded ads that the player has watched to the end.</summary>
    public static int RewardedAdCount => Stored.GetInt(Ever + RewardedAds);

    public static int GetTotalSessionCount() => Stored.GetInt(SessionCount);

    /// <summary>US dollars that ads have earned since the session began.</summary>
    public static float GetSessionAdLtv() => RevenueForwardingUtils.AdRevenue - Stored.GetFloat("hadrix_session_start_ltv_storage_key");

    /// <summary>The level that was started last, and the level that was won or lost last.</summary>
    internal static Level Levels => new()
    {
        current = CurrentLevel, current_id = Stored.GetString(CurrentId), last_played = Stored.GetInt(LastLevel),
        last_id = Stored.GetString(LastId), state = Stored.GetString(LastState), status = Stored.GetString(History)
    };

    /// <summary>Fills in the total numbers of sessions, levels and ads, and the total revenue from ads.</summary>
    internal static void Fill(TotalStats stats)
    {
        Fill(stats, Ever);
        (stats.session_count, stats.ad_ltv) = (GetTotalSessionCount(), RevenueForwardingUtils.AdRevenue);
    }

    internal static void Fill(SessionStats stats)
    {
        Fill(stats, Session);
        (stats.daily_session_count, stats.ad_ltv) = (Stored.GetInt(DailyCount), GetSessionAdLtv());
        (stats.fail_count, stats.recurring_fail_count) = (Stored.GetInt(Fails), Stored.GetInt(RecurringFails));
    }

    /// <summary>Begins the first session of a run. It isn't included in the number of sessions per day.</summary>
    public static void BeginRun()
    {
        FlushSession();
        Stored.Count(SessionCount);
    }

    /// <summary>Begins a session when the player comes back after a longer absence.</summary>
    public static void BeginSession()
    {
        Stored.Count(SessionCount);
        IncrementDailySessionCount();
        FlushSession();
    }

    public static void IncrementDailySessionCount()
    {
        var today = World.Current.Clock.Now.ToString("yyyyMMdd", CultureInfo.InvariantCulture);
        if (Stored.GetString(Day) != today)
            Stored.SetInt(DailyCount, 0);
        Stored.Count(DailyCount);
        Stored.SetString(Day, today);
    }

    public static void FlushSession()
    {
        HadrixLog.Log("OFFER", "Flush Session");
        Stored.SetFloat("hadrix_session_start_ltv_storage_key", RevenueForwardingUtils.AdRevenue);
        foreach (var key in (ReadOnlySpan<string>)
            [Session + Interstitials, Session + RewardedAds, Session + Starts, Session + Wins, Fails, RecurringFails, SessionOffers])
            Stored.Delete(key);
    }

    internal static void CountInterstitial() => Count(Interstitials);

    /// <summary>Counts a rewarded ad that the player has watched to its end.</summary>
    internal static void CountRewardedAd() => Count(RewardedAds);

    internal static void LevelStarted(int level, string id)
    {
        Stored.SetInt(CurrentLevelKey, level);
        Stored.SetString(CurrentId, id);
        Count(Starts);
    }

    internal static void LevelCompleted(int level, string id)
    {
        Count(Wins);
        Stored.Delete(RecurringFails);
        LevelEnded(level, id, "SUCCESS", 'W');
    }

    internal static void LevelFailed(int level, string id)
    {
        Stored.Count(Fails);
        // The number of consecutive failures of the same level.
        Stored.SetInt(RecurringFails, level == Stored.GetInt(LastLevel) ? Stored.GetInt(RecurringFails) + 1 : 1);
        LevelEnded(level, id, "FAILED", 'F');
    }

    static void LevelEnded(int level, string id, string state, char letter)
    {
        Stored.SetInt(LastLevel, level);
        Stored.SetString(LastState, state);
        Stored.SetString(LastId, id);
        var history = Stored.GetString(History) + letter;
        Stored.SetString(History, history[Math.Max(0, history.Length - LongestHistory)..]);
    }

    static void Count(string what)
    {
        Stored.Count(Ever + what);
        Stored.Count(Session + what);
    }

    static void Fill(Stats stats, string since)
    {
        (stats.interstitial_count, stats.rewarded_count) = (Stored.GetInt(since + Interstitials), Stored.GetInt(since + RewardedAds));
        (stats.level_start_count, stats.level_complete_count) = (Stored.GetInt(since + Starts), Stored.GetInt(since + Wins));
    }
}
