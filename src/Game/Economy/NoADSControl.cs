using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>The player's coins, lives and boosters in the menu.</summary>
public sealed class NoADSControl : Component
{
    public static NoADSControl? instance => World.Current.Instance<NoADSControl>();

    public HeartControl heartControl = null!;
}
