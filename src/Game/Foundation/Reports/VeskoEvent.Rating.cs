using CoachHop.Game.PublisherSdk;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Foundation;

// Asks the player once to rate the game, at the start of a level. "RateUs_Level" is the first level at which this can happen.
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

    /// <summary>Whether the player should be asked for a rating at this level. That happens only once.</summary>
    public bool IsRatingDue(int level) => androidRate != null && rateActive && level >= rateUsLevel && !Stored.GetFlag("RateOk");

    /// <summary>Asks for a rating if one is due at this level.</summary>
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
