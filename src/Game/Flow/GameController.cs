using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>Knows whether the player has ever paid, which also decides about the festive look of levels and events.</summary>
public sealed class GameController : Component
{
    public static GameController? instance => World.Current.Instance<GameController>();

    /// <summary>Whether the player has ever paid.</summary>
    public bool IsBuyer => LtvManager.GetInstance().IsBuyer;

    /// <summary>Whether levels and events can have their festive look, which is only for players who have never paid.</summary>
    public bool CanShowProgressive => RemoteValues.IsProgressiveActive && !IsBuyer;

    protected override void OnCreate()
    {
        if (TryBecomeSingleton())
            ServiceLocator.Add(this);
    }
}
