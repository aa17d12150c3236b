namespace CoachHop.Game.Economy;

/// <summary>What a store has to know about a product.</summary>
public sealed class IAPData
{
    public string id = "";

    /// <summary>The product's name in revenue reports to the attribution service.</summary>
    public string attributionTokenID = "";

    /// <summary>The price in US dollars. It's shown until the store has given its own price.</summary>
    public float price;
}
