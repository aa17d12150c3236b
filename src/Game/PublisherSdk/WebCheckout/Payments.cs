namespace CoachHop.Game.PublisherSdk;

/// <summary>A product that the publisher sells on the web.</summary>
/// <param name="price">The price in US dollars.</param>
public sealed record HadrixProduct(string product_id, double price);

/// <summary>A payment whose product must be delivered.</summary>
public sealed record HadrixPayment(HadrixProduct? purchased_product, string transaction_id);

public enum HadrixPaymentErrorType
{
    Unknown,
    ProductsFetchFailed,
    StartCheckoutFailed,
    NoEscrowCode,
    PendingCheckFailed,
    ConfirmPurchaseInvalidTransaction,
    ConfirmPurchaseBackendFailed
}

/// <param name="RawError">The original error message, if there is one.</param>
public sealed record HadrixPaymentsError(
    HadrixPaymentErrorType Type, string Message, string RawError, string ProductId, string TransactionId);

sealed class StartCheckoutRequest : BaseData
{
    public string product_id = "";
}

/// <param name="escrow_code">The code that tells the checkout page which product is bought, and by whom.</param>
/// <param name="expiry">When the code expires, in milliseconds since 1970.</param>
sealed record PaymentCheckoutResponse(string? escrow_code, long expiry);

sealed class MarkPaymentProcessedRequest : BaseData
{
    public string transaction_id = "";
}
