namespace CoachHop.Game.Economy;

/// <summary>Who takes money for products. It never answers inside a call, and perhaps never at all.</summary>
public interface IStore
{
    /// <summary>
    /// Something is paid for. Until it is confirmed, it's reported again at every start: first the player gets the goods and they are kept,
    /// then the store hears of it.
    /// </summary>
    event Action<Purchase>? Bought;

    event Action<string, PurchaseFailure>? Failed;

    /// <summary>It shows a page of its own, where the player may take any time.</summary>
    bool IsAsking { get; }

    /// <param name="ready">Told whether it can sell.</param>
    void Open(IReadOnlyList<IAPData> products, Action<bool> ready);

    /// <summary>What it asks for a product in the player's own money, once it is ready.</summary>
    StorePrice? PriceOf(string product);

    void Buy(string product);

    void Confirm(Purchase purchase);

    /// <summary>Looks up again what the player owns for good.</summary>
    void Restore(Action<bool> done);

    /// <summary>Whether there is a receipt for something that the player owns for good.</summary>
    bool HasReceipt(string product);
}

/// <param name="Id">No two purchases share it.</param>
public sealed record Purchase(string Id, string Product);

/// <param name="Text">As the player is used to read it, such as "4,99 €".</param>
/// <param name="Currency">Its code of three letters.</param>
public sealed record StorePrice(string Text, decimal Amount, string Currency);

public enum PurchaseFailure
{
    Cancelled,

    /// <summary>The payment was refused.</summary>
    Refused,

    /// <summary>The store can't be reached.</summary>
    Offline,

    /// <summary>The player has paid for it before and owns it for good: a restore brings it back.</summary>
    Owned,
}
