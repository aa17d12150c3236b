using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>What holds for the player over the whole run, whatever scene is open.</summary>
public sealed class GameController : Component
{
    public static GameController? instance => World.Current.Instance<GameController>();

    /// <summary>Whether the player has ever paid.</summary>
    public bool IsBuyer => LtvManager.GetInstance().IsBuyer;

    /// <summary>The progressive look is for players who have not paid.</summary>
    public bool CanShowProgressive => RemoteValues.IsProgressiveActive && !IsBuyer;

    protected override void OnCreate()
    {
        if (StayAlone())
            ServiceLocator.Add(this);
    }
}
