using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.PublisherSdk;

/// <summary>What the services' conditions ask for: how often the player has played, won and lost, ever and in this session.</summary>
public static partial class MetaDataUtils
{
    const int LongestHistory = 10;
    const string RecurringFails = "hadrix_session_level_recurring_fail_count", LastLevel = "hadrix_last_level";
    const string SessionCount = "hadrix_total_session_count", Day = "hadrix_last_recorded_date", Ltv = "ltv_storage_key";

    static Preferences Stored => World.Current.Preferences;

    public static int GetTotalSessionCount() => Stored.GetInt(SessionCount);

    /// <summary>What the player has brought in since the session began.</summary>
    public static float GetSessionAdLtv() => Stored.GetFloat(Ltv) - Stored.GetFloat("hadrix_session_start_ltv_storage_key");

    /// <summary>The program starts.</summary>
    public static void BeginRun()
    {
        FlushSession();
        Stored.Count(SessionCount);
    }

    /// <summary>The player comes back after a longer time.</summary>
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
            Stored.SetInt("hadrix_daily_session_count", 0);
        Stored.Count("hadrix_daily_session_count");
        Stored.SetString(Day, today);
    }

    public static void FlushSession()
    {
        HadrixLog.Log("OFFER", "Flush Session");
        Stored.SetFloat("hadrix_session_start_ltv_storage_key", Stored.GetFloat(Ltv));
        foreach (var key in (ReadOnlySpan<string>)
            ["hadrix_session_TMB_Interstitial_watch_Counter", "hadrix_session_TMB_rewarded_watch_Counter",
                "hadrix_session_level_complete_count", "hadrix_session_level_fail_count", RecurringFails,
                "hadrix_session_level_start_count", "hadrix_session_last_X_offers"])
            Stored.Delete(key);
    }

    internal static void LevelStarted(int level, string id)
    {
        Stored.SetInt("hadrix_current_level", level);
        Stored.SetString("hadrix_current_level_id", id);
        Stored.Count("hadrix_level_start_count");
        Stored.Count("hadrix_session_level_start_count");
    }

    internal static void LevelCompleted(int level, string id)
    {
        Stored.Count("hadrix_level_complete_count");
        Stored.Count("hadrix_session_level_complete_count");
        Stored.Delete(RecurringFails);
        LevelEnded(level, id, "SUCCESS", 'W');
    }

    internal static void LevelFailed(int level, string id)
    {
        Stored.Count("hadrix_session_level_fail_count");
        // It counts failures of the same level in a row.
        Stored.SetInt(RecurringFails, level == Stored.GetInt(LastLevel) ? Stored.GetInt(RecurringFails) + 1 : 1);
        LevelEnded(level, id, "FAILED", 'F');
    }

    static void LevelEnded(int level, string id, string state, char letter)
    {
        Stored.SetInt(LastLevel, level);
        Stored.SetString("hadrix_last_level_state", state);
        Stored.SetString("hadrix_last_level_id", id);
        var history = Stored.GetString("hadrix_last_X_levels_fail_count") + letter;
        Stored.SetString("hadrix_last_X_levels_fail_count", history[Math.Max(0, history.Length - LongestHistory)..]);
    }
}
