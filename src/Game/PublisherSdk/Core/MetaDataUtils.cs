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
    const int MaxHistoryLength = 10;
    const string SessionCountKey = "hadrix_total_session_count", DayKey = "hadrix_last_recorded_date",
        DailyCountKey = "hadrix_daily_session_count";
    const string CurrentLevelKey = "hadrix_current_level", CurrentLevelIdKey = "hadrix_current_level_id";
    const string LastLevelKey = "hadrix_last_level", LastIdKey = "hadrix_last_level_id", LastStateKey = "hadrix_last_level_state";
    const string FailsKey = "hadrix_session_level_fail_count", RecurringFailsKey = "hadrix_session_level_recurring_fail_count";

    /// <summary>The key for the results of the last levels, with "W" for a win and "F" for a failure.</summary>
    const string HistoryKey = "hadrix_last_X_levels_fail_count";

    /// <summary>Keys of counters begin with one of these.</summary>
    const string TotalPrefix = "hadrix_", SessionPrefix = "hadrix_session_";
    const string InterstitialsKey = "TMB_Interstitial_watch_Counter", RewardedAdsKey = "TMB_rewarded_watch_Counter";
    const string StartsKey = "level_start_count", WinsKey = "level_complete_count";

    static Preferences Stored => World.Current.Preferences;

    /// <summary>The level that was started last.</summary>
    public static int CurrentLevel => Stored.GetInt(CurrentLevelKey);

    /// <summary>The total number of levels that the player has won.</summary>
    public static int WinCount => Stored.GetInt(TotalPrefix + WinsKey);

    /// <summary>The total number of interstitials that the player has seen.</summary>
    public static int InterstitialCount => Stored.GetInt(TotalPrefix + InterstitialsKey);

    /// <summary>The total number of rewarded ads that the player has watched to the end.</summary>
    public static int RewardedAdCount => Stored.GetInt(TotalPrefix + RewardedAdsKey);

    public static int GetTotalSessionCount() => Stored.GetInt(SessionCountKey);

    /// <summary>US dollars that ads have earned since the session began.</summary>
    public static float GetSessionAdLtv() => RevenueForwardingUtils.AdRevenue - Stored.GetFloat("hadrix_session_start_ltv_storage_key");

    /// <summary>The level that was started last, and the level that was won or lost last.</summary>
    internal static Level LevelSummary => new()
    {
        current = CurrentLevel, current_id = Stored.GetString(CurrentLevelIdKey), last_played = Stored.GetInt(LastLevelKey),
        last_id = Stored.GetString(LastIdKey), state = Stored.GetString(LastStateKey), status = Stored.GetString(HistoryKey)
    };

    /// <summary>Fills in the total numbers of sessions, levels and ads, and the total revenue from ads.</summary>
    internal static void Fill(TotalStats stats)
    {
        Fill(stats, TotalPrefix);
        stats.session_count = GetTotalSessionCount();
        stats.ad_ltv = RevenueForwardingUtils.AdRevenue;
    }

    internal static void Fill(SessionStats stats)
    {
        Fill(stats, SessionPrefix);
        stats.daily_session_count = Stored.GetInt(DailyCountKey);
        stats.ad_ltv = GetSessionAdLtv();
        stats.fail_count = Stored.GetInt(FailsKey);
        stats.recurring_fail_count = Stored.GetInt(RecurringFailsKey);
    }

    /// <summary>Begins the first session of a run. It isn't included in the number of sessions per day.</summary>
    public static void BeginRun()
    {
        FlushSession();
        Stored.Increment(SessionCountKey);
    }

    /// <summary>Begins a session when the player comes back after a longer absence.</summary>
    public static void BeginSession()
    {
        Stored.Increment(SessionCountKey);
        IncrementDailySessionCount();
        FlushSession();
    }

    public static void IncrementDailySessionCount()
    {
        var today = World.Current.Clock.Now.ToString("yyyyMMdd", CultureInfo.InvariantCulture);
        if (Stored.GetString(DayKey) != today)
            Stored.SetInt(DailyCountKey, 0);
        Stored.Increment(DailyCountKey);
        Stored.SetString(DayKey, today);
    }

    public static void FlushSession()
    {
        HadrixLog.Log("OFFER", "Flush Session");
        Stored.SetFloat("hadrix_session_start_ltv_storage_key", RevenueForwardingUtils.AdRevenue);
        foreach (var key in (ReadOnlySpan<string>)
            [SessionPrefix + InterstitialsKey, SessionPrefix + RewardedAdsKey, SessionPrefix + StartsKey, SessionPrefix + WinsKey,
                FailsKey, RecurringFailsKey, SessionOffersKey])
            Stored.Delete(key);
    }

    internal static void CountInterstitial() => Increment(InterstitialsKey);

    /// <summary>Counts a rewarded ad that the player has watched to its end.</summary>
    internal static void CountRewardedAd() => Increment(RewardedAdsKey);

    internal static void LevelStarted(int level, string id)
    {
        Stored.SetInt(CurrentLevelKey, level);
        Stored.SetString(CurrentLevelIdKey, id);
        Increment(StartsKey);
    }

    internal static void LevelCompleted(int level, string id)
    {
        Increment(WinsKey);
        Stored.Delete(RecurringFailsKey);
        LevelEnded(level, id, "SUCCESS", 'W');
    }

    internal static void LevelFailed(int level, string id)
    {
        Stored.Increment(FailsKey);
        // Only consecutive failures of the same level count as recurring.
        var earlierFails = level == Stored.GetInt(LastLevelKey) ? Stored.GetInt(RecurringFailsKey) : 0;
        Stored.SetInt(RecurringFailsKey, earlierFails + 1);
        LevelEnded(level, id, "FAILED", 'F');
    }

    static void LevelEnded(int level, string id, string state, char letter)
    {
        Stored.SetInt(LastLevelKey, level);
        Stored.SetString(LastStateKey, state);
        Stored.SetString(LastIdKey, id);
        var history = Stored.GetString(HistoryKey) + letter;
        Stored.SetString(HistoryKey, history[Math.Max(0, history.Length - MaxHistoryLength)..]);
    }

    static void Increment(string what)
    {
        Stored.Increment(TotalPrefix + what);
        Stored.Increment(SessionPrefix + what);
    }

    static void Fill(Stats stats, string since)
    {
        stats.interstitial_count = Stored.GetInt(since + InterstitialsKey);
        stats.rewarded_count = Stored.GetInt(since + RewardedAdsKey);
        stats.level_start_count = Stored.GetInt(since + StartsKey);
        stats.level_complete_count = Stored.GetInt(since + WinsKey);
    }
}
