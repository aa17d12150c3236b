namespace CoachHop.Game.Economy;

/// <summary>What a store has to know of a product.</summary>
public sealed class IAPData
{
    public string id = "";

    /// <summary>The name under which its revenue is reported to whoever has brought the player here.</summary>
    public string attributionTokenID = "";

    /// <summary>In US dollars: it is shown until the store has told its own price.</summary>
    public float price;
}
