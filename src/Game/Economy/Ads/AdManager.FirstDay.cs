using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>The day of the first start can be free of ads between levels: the whole of it, or its first minutes of play.</summary>
partial class AdManager
{
    const string Played = "player_total_play_time_since_first_install";

    /// <summary>Seconds of play that are noted together.</summary>
    const int Step = 10;

    static DayZeroInterSettings FirstDay => Remote.GetRecord<DayZeroInterSettings>("dayZero_inter_playTime");

    /// <summary>The player has been here for long enough to see ads between levels.</summary>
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

    /// <summary>Minutes of play on the first day without ads between levels. While it's active, nothing else counts on that day.</summary>
    public sealed class DayZeroInterSettings
    {
        public bool isActive;
        public int minutes;
    }
}
