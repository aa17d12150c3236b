using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>The player's lives.</summary>
public sealed class HeartControl : Component
{
    /// <summary>When the running period of unlimited lives ends. A stored text that is no date ends now.</summary>
    DateTime UnlimitedUntil =>
        DateTimeHelper.TryParse(World.Preferences.GetString("heartTimeLimited"), out var end) ? end : World.Clock.Now;

    bool IsUnlimited => World.Preferences.GetInt("HeartUnlimited") == 1;

    public void AddUnlimitedHeart(int day, int hours, int minute, int seconds) =>
        AddUnlimitedHeart(World.Clock.Now + new TimeSpan(day, hours, minute, seconds));

    /// <summary>Lives are unlimited until then. A period that is running already goes on for that much longer.</summary>
    public void AddUnlimitedHeart(DateTime targetDate)
    {
        if (IsUnlimited)
            targetDate += UnlimitedUntil - World.Clock.Now;
        World.Preferences.SetString("heartTimeLimited", DateTimeHelper.ToText(targetDate));
        World.Preferences.SetInt("HeartUnlimited", 1);
    }

    /// <summary>The time left of the unlimited lives, as analytics know it.</summary>
    public string GetUnlimitedEvent() => IsUnlimited ? $"On = {UnlimitedUntil - World.Clock.Now}" : "NONE";
}
