using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>Gives every level some more seconds while that reward runs. Nothing grants it yet.</summary>
public sealed class RewardManager : Component
{
    public static RewardManager? instance => World.Current.Instance<RewardManager>();

    public bool canGiveExtraSeconds => false;

    /// <summary>What a level gets on its clock.</summary>
    public int bonusSeconds => 0;

    protected override void OnCreate() => StayAlone();
}
