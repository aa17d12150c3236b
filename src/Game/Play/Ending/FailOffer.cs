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
    readonly int usual, most, fromLevel, patience, step;
    readonly bool grows;

    public FailOffer()
    {
        var remote = RemoteConfig.GetInstance();
        // Otherwise a setting of 0 would make players pay for no time at all.
        usual = remote.GetInt("ExtraSeconds", 20) is > 0 and var seconds ? seconds : 20;
        most = remote.GetInt("ExtraSecondMaxValue", 50) is > 0 and var longest ? longest : 50;
        fromLevel = remote.GetInt("ExtraSecondOfferLevel", 10);
        patience = remote.GetInt("ExtraSecondFirstLevel", 3);
        step = remote.GetInt("ExtraSecondIncreaseAmount", 10);
        grows = remote.GetBool("ExtraSecondActive", false);
        extraSeconds = After(Math.Max(0, Losses - patience));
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
    int After(int losses) => (int)Math.Clamp(usual + (long)step * losses, 1, most);

    /// <summary>Counts a loss. Returns the seconds that were on offer before, so that the page can show how their number grows.</summary>
    public int CountLoss()
    {
        var before = extraSeconds;
        if (!grows)
            return before;
        if (LevelManager.CurrentLevel < fromLevel || Losses < patience)
        {
            Losses++;
            return before;
        }
        if (extraSeconds < most)
        {
            extraSeconds = After(Losses - patience + 1);
            Losses++;
        }
        VeskoEvent.Instance?.EventParam("EGO_Time_Showed", "EGO_Level", Losses - patience, "ExtraTime", extraSeconds,
            LevelManager.CurrentLevel);
        return before;
    }
}

/// <summary>The coins that it costs to go on with a lost level: for the first time in a try, for the second time, and so on.</summary>
public sealed class ContinuePrices
{
    public List<int> continuePriceList = [];
}
