using CoachHop.Engine;

namespace CoachHop.Game.Economy;

// Settings can keep interstitials away from new players: for the whole first day, or for the first minutes of play on that day.
partial class AdManager
{
    const string PlayTimeKey = "player_total_play_time_since_first_install";

    /// <summary>Seconds between two updates of the stored play time.</summary>
    const int PlayTimeInterval = 10;

    static DayZeroInterSettings FirstDaySettings => Remote.GetRecord<DayZeroInterSettings>("dayZero_inter_playTime");

    /// <summary>Whether the rules for the player's first day allow interstitials now. After that day, they always do.</summary>
    public bool canShowInter
    {
        get
        {
            var isFirstDay = NoAds.DaysSinceInstall is >= 0 and < 1;
            if (!isFirstDay)
                return true;
            var settings = FirstDaySettings;
            return settings.isActive
                ? Stored.GetFloat(PlayTimeKey) >= settings.minutes * 60
                : !Remote.GetBool("D0_Inter_Toggle", false);
        }
    }

    IEnumerator<Wait> CountPlayTime()
    {
        while (true)
        {
            yield return Wait.Seconds(PlayTimeInterval);
            if (FirstDaySettings.isActive && !canShowInter)
                Stored.SetFloat(PlayTimeKey, Stored.GetFloat(PlayTimeKey) + PlayTimeInterval);
        }
    }

    /// <summary>
    /// Minutes of play without interstitials on the player's first day. While this setting is active, it replaces <c>D0_Inter_Toggle</c>,
    /// which keeps interstitials away for the whole day.
    /// </summary>
    public sealed class DayZeroInterSettings
    {
        public bool isActive;
        public int minutes;
    }
}
