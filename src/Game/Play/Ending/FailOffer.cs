using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

/// <summary>
/// What it takes to go on with a lost level, and how many seconds that brings. Every continue in a level costs more; players who lose again
/// and again get more time.
/// </summary>
public sealed class FailOffer
{
    readonly int usual, most, fromLevel, patience, step;
    readonly bool grows;

    public FailOffer()
    {
        var remote = RemoteConfig.GetInstance();
        // Nobody pays for no time at all.
        usual = remote.GetInt("ExtraSeconds", 20) is > 0 and var seconds ? seconds : 20;
        most = remote.GetInt("ExtraSecondMaxValue", 50) is > 0 and var longest ? longest : 50;
        fromLevel = remote.GetInt("ExtraSecondOfferLevel", 10);
        patience = remote.GetInt("ExtraSecondFirstLevel", 3);
        step = remote.GetInt("ExtraSecondIncreaseAmount", 10);
        grows = remote.GetBool("ExtraSecondActive", false);
        extraSeconds = After(Math.Max(0, Losses - patience));
    }

    /// <summary>Continues that were bought in this level.</summary>
    public int failCount { get; set; }

    /// <summary>Coins for the next continue. After the last price of the list, that one stays.</summary>
    public int devamParasi =>
        Assets.Continues.continuePriceList is { Count: > 0 } prices ? prices[Math.Min(failCount, prices.Count - 1)] : 0;

    /// <summary>Seconds that the next continue adds.</summary>
    public int extraSeconds { get; private set; }

    /// <summary>Losses since the last win, as far as they count for more time.</summary>
    static int Losses
    {
        get => StoredPreferencesManager.GetExtraSecondsCounter();
        set => StoredPreferencesManager.SetExtraSecondsCounter(value);
    }

    /// <summary>The seconds on offer after so many losses that count for more time.</summary>
    int After(int losses) => (int)Math.Clamp(usual + (long)step * losses, 1, most);

    /// <summary>Counts a loss. Returns the seconds that were on offer before it, to show how they grow.</summary>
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

/// <summary>Coins for the first continue in a level, the second, and so on.</summary>
public sealed class ContinuePrices
{
    public List<int> continuePriceList = [];
}
