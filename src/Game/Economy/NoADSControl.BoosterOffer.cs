using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>Sells boosters in a level: three of a kind for coins.</summary>
partial class NoADSControl
{
    const int OfferedCount = 3;

    /// <summary>The booster on offer and the price of all three.</summary>
    public int activeExtraBoosterNumber { get; private set; }
    public float extraBoosterPrice { get; private set; }

    static BoosterOffer? Offer => BoosterOffer.instance;

    /// <summary>The player wants a booster and has none. The level waits while the offer is open.</summary>
    public void OpenBoosterExtra(int boosterNumber)
    {
        if (Offer is not { } offer)
            return;
        activeExtraBoosterNumber = boosterNumber;
        extraBoosterPrice = BoosterButtonControl.PriceOf(boosterNumber) * OfferedCount;
        offer.Open(BoosterSign.Of(boosterNumber), OfferedCount, extraBoosterPrice);
    }

    /// <summary>Buys the boosters on offer, if the player has the coins.</summary>
    public void AddBoosterExtraButton()
    {
        var (slot, price, books) = (activeExtraBoosterNumber, extraBoosterPrice, GameManager.instance!);
        var (level, name) = (World.Preferences.GetInt("LEVEL"), BoosterButtonControl.BoosterName(slot));
        if (!books.MoneyControl(price))
        {
            SoundManager.instance?.Error();
            Offer?.ShowMissing(price - books.money);
            EventManager.instance?.Booster_Cantafford(level, name, (long)price, (long)books.money);
            return;
        }
        books.RemoveMoney(price, name);
        VeskoEvent.AnalyticsServiceEvent("Booster_Purchased", (name, OfferedCount), ("LEVEL", level));
        BoosterButtonControl.instance!.Receive(slot, OfferedCount, Offer!.Goods, "In_Game");
        CloseBoosterExtra();
    }

    public void CloseBoosterExtra() => Offer?.Close();
}
