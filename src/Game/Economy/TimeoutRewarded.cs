using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>Offers more time for watching an ad when the clock has run out. Without ads there is nothing to offer.</summary>
public sealed class TimeoutRewarded : Component
{
    public static TimeoutRewarded? instance => World.Current.Instance<TimeoutRewarded>();

    public bool canShow => false;
}
