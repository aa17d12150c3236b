using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

/// <summary>
/// The offer "Keep playing" for a lost level: its price, and the seconds that it adds. The price rises each time that the player accepts
/// the offer in the same try, up to a limit. Players who lose again and again can get more seconds.
/// </summary>
public sealed class FailOffer
{
    readonly int usualSeconds, maxSeconds, fromLevel, uncountedLosses, secondsPerLoss;
    readonly bool grows;

    public FailOffer()
    {
        var remote = RemoteConfig.GetInstance();
        usualSeconds = GetSeconds("ExtraSeconds", 20);
        maxSeconds = GetSeconds("ExtraSecondMaxValue", 50);
        fromLevel = remote.GetInt("ExtraSecondOfferLevel", 10);
        uncountedLosses = remote.GetInt("ExtraSecondFirstLevel", 3);
        secondsPerLoss = remote.GetInt("ExtraSecondIncreaseAmount", 10);
        grows = remote.GetBool("ExtraSecondActive", false);
        extraSeconds = SecondsAfter(Math.Max(0, Losses - uncountedLosses));

        int GetSeconds(string key, int usual)
        {
            var seconds = remote.GetInt(key, usual);
            // Otherwise a setting of 0 would make players pay for no time at all.
            return seconds > 0 ? seconds : usual;
        }
    }

    /// <summary>Times that the player has accepted the offer in this try at the level, for coins or for a rewarded ad.</summary>
    public int failCount { get; set; }

    /// <summary>
    /// The price of the offer in coins. If the player has accepted the offer more often than there are prices in the list, the last price
    /// applies.
    /// </summary>
    public int devamParasi =>
        Assets.Continues.continuePriceList is { Count: > 0 } prices ? prices[Math.Min(failCount, prices.Count - 1)] : 0;

    /// <summary>Seconds that the offer adds now.</summary>
    public int extraSeconds { get; private set; }

    /// <summary>Losses since the last win. Only losses that can lead to more seconds are counted.</summary>
    static int Losses
    {
        get => StoredPreferencesManager.GetExtraSecondsCounter();
        set => StoredPreferencesManager.SetExtraSecondsCounter(value);
    }

    /// <summary>
    /// Returns the seconds that the offer adds after this many losses. The first few losses bring no more time and aren't included in the
    /// number.
    /// </summary>
    int SecondsAfter(int losses) => (int)Math.Clamp(usualSeconds + (long)secondsPerLoss * losses, 1, maxSeconds);

    /// <summary>Counts a loss. Returns the seconds that were on offer before, so that the page can show how their number grows.</summary>
    public int CountLoss()
    {
        var before = extraSeconds;
        if (!grows)
            return before;
        if (LevelManager.CurrentLevel < fromLevel || Losses < uncountedLosses)
        {
            Losses++;
            return before;
        }
        if (extraSeconds < maxSeconds)
        {
            extraSeconds = SecondsAfter(Losses - uncountedLosses + 1);
            Losses++;
        }
        VeskoEvent.Instance?.EventParam("EGO_Time_Showed", "EGO_Level", Losses - uncountedLosses, "ExtraTime", extraSeconds,
            LevelManager.CurrentLevel);
        return before;
    }
}

/// <summary>The coins that it costs to go on with a lost level: for the first time in a try, for the second time, and so on.</summary>
public sealed class ContinuePrices
{
    public List<int> continuePriceList = [];
}
