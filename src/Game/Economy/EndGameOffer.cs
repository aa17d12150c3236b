using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>The offers on the fail panel and the lives panel. There is nothing on offer, so it stays hidden.</summary>
public sealed class EndGameOffer : Component
{
    public bool HasOffers => false;

    /// <param name="specialMoney">The price of going on, which some offers quote.</param>
    /// <param name="isFail">It stands on the fail panel.</param>
    public void ShowOffers(float specialMoney, bool isFail) => Owner.On = HasOffers;
}
