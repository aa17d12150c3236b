using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>Keeps how many boosters can still be had today for watching ads. Without ads there are none.</summary>
public sealed class RewardedBoosterHelper : Component
{
    public static RewardedBoosterHelper? Instance => World.Current.Instance<RewardedBoosterHelper>();

    public bool IsRWBoosterLimitAvailable() => false;
}
