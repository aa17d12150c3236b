using CoachHop.Engine;

namespace CoachHop.Game.Economy;

// Settings can keep interstitials away on the first day: for all of it, or for its first minutes of play.
partial class AdManager
{
    const string Played = "player_total_play_time_since_first_install";

    /// <summary>Seconds between two updates of the stored play time.</summary>
    const int Step = 10;

    static DayZeroInterSettings FirstDay => Remote.GetRecord<DayZeroInterSettings>("dayZero_inter_playTime");

    /// <summary>Whether the rules for the first day allow interstitials.</summary>
    public bool canShowInter => NoAds.DaysHere is < 0 or >= 1
        || (FirstDay.isActive ? Stored.GetFloat(Played) >= FirstDay.minutes * 60 : !Remote.GetBool("D0_Inter_Toggle", false));

    IEnumerator<Wait> CountFirstPlay()
    {
        while (true)
        {
            yield return Wait.Seconds(Step);
            if (FirstDay.isActive && !canShowInter)
                Stored.SetFloat(Played, Stored.GetFloat(Played) + Step);
        }
    }

    /// <summary>
    /// Minutes of play without interstitials on the first day. While this setting is active, <c>D0_Inter_Toggle</c> is ignored.
    /// </summary>
    public sealed class DayZeroInterSettings
    {
        public bool isActive;
        public int minutes;
    }
}
