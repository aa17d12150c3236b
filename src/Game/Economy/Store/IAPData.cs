namespace CoachHop.Game.Economy;

/// <summary>The facts about a product that a store has to know.</summary>
public sealed class IAPData
{
    public string id = "";

    /// <summary>The product's name in revenue reports to the attribution service.</summary>
    public string attributionTokenID = "";

    /// <summary>The price in US dollars. It's shown until the store has given its own price.</summary>
    public float price;
}
