namespace CoachHop.Game.Economy;

/// <summary>Sells products for money. The store never answers within a call: its events and callbacks come later, or not at all.</summary>
public interface IStore
{
    /// <summary>
    /// Raised when a product has been paid for, and again at later starts until the purchase is confirmed. The game confirms a purchase
    /// only when the player has the goods and they are safely stored.
    /// </summary>
    event Action<Purchase>? Bought;

    event Action<string, PurchaseFailure>? Failed;

    /// <summary>
    /// Whether the store is asking the player to confirm a purchase on a page of its own. The player can take any time for that.
    /// </summary>
    bool IsAsking { get; }

    /// <param name="ready">Called with true if the store is ready to sell, and otherwise with false.</param>
    void Open(IReadOnlyList<IAPData> products, Action<bool> ready);

    /// <summary>Returns the price that the player pays for a product. Null if the store doesn't know the price.</summary>
    StorePrice? PriceOf(string product);

    void Buy(string product);

    void Confirm(Purchase purchase);

    /// <summary>Checks again which products the player owns for good.</summary>
    /// <param name="done">Called with true if this has worked, and otherwise with false.</param>
    void Restore(Action<bool> done);

    /// <summary>Whether the store has a receipt for this product, because the player owns it for good.</summary>
    bool HasReceipt(string product);
}

/// <param name="Id">The id of this one purchase. No other purchase has the same.</param>
public sealed record Purchase(string Id, string Product);

/// <param name="Text">The price as the player reads it, such as "4,99 €".</param>
/// <param name="Currency">The three-letter code of the currency.</param>
public sealed record StorePrice(string Text, decimal Amount, string Currency);

public enum PurchaseFailure
{
    Cancelled,

    /// <summary>The payment was refused.</summary>
    Refused,

    /// <summary>The store can't be reached.</summary>
    Offline,

    /// <summary>The player has bought the product before and owns it for good. A restore brings it back.</summary>
    Owned,
}
