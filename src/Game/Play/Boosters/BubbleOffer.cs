using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>Decides when a player who is stuck is offered a booster for a rewarded ad, and which one.</summary>
public static class BubbleOffer
{
    /// <summary>The key under which tries without a win are counted.</summary>
    const string TriesKey = "RewardedBooster_Count";

    const string TriesSinceOfferKey = "RewardedBooster_Frequency";

    static Preferences Stored => World.Current.Preferences;
    static DateTime Today => World.Current.Clock.Now.Date;

    /// <summary>
    /// Returns whether to offer a booster in the try that is beginning. That counts as an offer even if the player never sees it, for
    /// example because no ad is ready.
    /// </summary>
    public static bool TryOffer()
    {
        var settings = RewardedBoosterSettings.Get();
        if (!settings.isActive || LevelManager.CurrentLevel < settings.startLevel)
            return false;
        if (Stored.GetDate("RewardedBooster_LastDate", Today).Date != Today)
        {
            Stored.SetInt("RewardedBooster_DailyCount", 0);
            Stored.SetInt(TriesSinceOfferKey, 0);
            Stored.SetInt(TriesKey, 0);
            Stored.SetDate("RewardedBooster_LastDate", Today);
            return false;
        }
        if (Stored.GetInt(TriesSinceOfferKey, settings.levelFrequency + 1) < settings.levelFrequency
            || Stored.GetInt(TriesKey) < settings.tryToPass)
            return false;
        Stored.SetInt(TriesSinceOfferKey, 0);
        return Stored.GetInt("RewardedBooster_DailyCount") < settings.dailyCount;
    }

    /// <summary>Returns a random one of the boosters that the settings allow and that would help now, or null if there is none.</summary>
    public static int? Choose()
    {
        var settings = RewardedBoosterSettings.Get();
        var fitting = (settings.boosterList ?? []).Where(slot => IsFitting(slot, settings)).ToList();
        if (fitting.Count == 0)
            return null;
        Stored.SetDate("RewardedBooster_LastDate", Today);
        return fitting[World.Current.Random.Next(fitting.Count)];
    }

    /// <summary>Called when a try at a level has begun.</summary>
    public static void CountTry()
    {
        var settings = RewardedBoosterSettings.Get();
        if (!settings.isActive || LevelManager.CurrentLevel < settings.startLevel)
            return;
        Stored.Increment(TriesKey);
        Stored.SetInt(TriesSinceOfferKey, Stored.GetInt(TriesSinceOfferKey, settings.levelFrequency + 1) + 1);
    }

    public static void ResetTries() => Stored.SetInt(TriesKey, 0);

    public static void CountWatchedAd() => Stored.Increment("RewardedBooster_DailyCount");

    static bool IsFitting(int slot, RewardedBoosterSettings settings)
    {
        if (settings.maxBooster != -1 && NoADSControl.instance!.BoosterCount(slot) > settings.maxBooster)
            return false;
        if (BoosterButtonControl.instance?.StateOf(slot) is BoosterState.Locked or BoosterState.Useless)
            return false;
        var coins = IAPController.Instance!.Money;
        return settings.maxGold switch
        {
            -1 => true,
            -2 => coins < 3 * BoosterButtonControl.PriceOf(slot),
            var most => coins < most
        };
    }
}
