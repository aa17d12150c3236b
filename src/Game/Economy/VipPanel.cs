using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>Pays for seating an important passenger. No such passenger travels yet, so it never opens.</summary>
public sealed class VipPanel : Component
{
    public static VipPanel? instance => World.Current.Instance<VipPanel>();

    /// <summary>A level isn't won while it is open.</summary>
    public bool panelOpen => false;
}
