using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>Boosters for watching an ad.</summary>
public struct RewardedBoosterSettings
{
    public bool isActive;
    public int startLevel, tryToPass, dailyCount, levelFrequency, animationLifeTime, animationStartTime, maxBooster, maxGold;

    /// <summary>Slots of the boosters on offer.</summary>
    public List<int>? boosterList;

    /// <summary>The remote settings, with zero for what their text leaves out; without a text the built-in ones.</summary>
    public static RewardedBoosterSettings Get() => RemoteConfig.GetInstance().GetRecord("RewardedBoosterSettings", new RewardedBoosterSettings
    {
        startLevel = 100, tryToPass = 3, dailyCount = 5, levelFrequency = 3,
        animationLifeTime = 20, animationStartTime = 20, maxBooster = 1, maxGold = 500, boosterList = [0, 1, 3]
    });
}
