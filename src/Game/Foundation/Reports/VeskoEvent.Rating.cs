using CoachHop.Game.PublisherSdk;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Foundation;

/// <summary>Asks the player once how the game is liked: at the start of a level, from "RateUs_Level" on.</summary>
partial class VeskoEvent
{
    /// <summary>Opens the page that asks for the rating.</summary>
    public Action? androidRate;

    int rateUsLevel;
    bool rateActive;

    /// <param name="index">The star that was tapped, from 0 to 4.</param>
    public void AndroidRateUs(int index)
    {
        if (index is < 0 or > 4)
            return;
        var name = $"RateUs_Android_Score_{index + 1}";
        Hadrix.Event(name, StoredLevel, null, LevelId);
        Send(name);
    }

    /// <summary>The player is to be asked for a rating. That happens only once.</summary>
    public bool IsRatingDue(int level) => androidRate != null && rateActive && level >= rateUsLevel && !Stored.GetFlag("RateOk");

    /// <summary>Asks for a rating when it's time.</summary>
    public void RateUs(int level)
    {
        if (!IsRatingDue(level))
            return;
        Stored.SetFlag("RateOk", true);
        androidRate!();
        Hadrix.Event("RateUs_Show", StoredLevel, null, LevelId);
        AnalyticsServiceEvent("RateUs_Show");
    }

    void SetRating()
    {
        rateActive = RemoteConfig.GetInstance().GetBool("RateUs_Active", false);
        rateUsLevel = RemoteConfig.GetInstance().GetInt("RateUs_Level", 5);
    }
}
