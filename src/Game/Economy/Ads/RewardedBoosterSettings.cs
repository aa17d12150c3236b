using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>The settings for the booster that players can get for watching an ad after several tries at a level.</summary>
public struct RewardedBoosterSettings
{
    public bool isActive;
    public int startLevel, tryToPass, dailyCount, levelFrequency, animationLifeTime, animationStartTime, maxBooster, maxGold;

    /// <summary>The numbers of the boosters that can be offered.</summary>
    public List<int>? boosterList;

    /// <summary>Returns the remote settings, in which missing numbers are 0. If there are none, the built-in settings apply.</summary>
    public static RewardedBoosterSettings Get()
    {
        var builtIn = new RewardedBoosterSettings
        {
            startLevel = 100, tryToPass = 3, dailyCount = 5, levelFrequency = 3,
            animationLifeTime = 20, animationStartTime = 20, maxBooster = 1, maxGold = 500, boosterList = [0, 1, 3]
        };
        return RemoteConfig.GetInstance().GetRecord("RewardedBoosterSettings", builtIn);
    }
}
