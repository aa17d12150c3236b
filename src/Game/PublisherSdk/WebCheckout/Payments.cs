namespace CoachHop.Game.PublisherSdk;

/// <summary>Something that the publisher sells on the web.</summary>
/// <param name="price">In US dollars.</param>
public sealed record HadrixProduct(string product_id, double price);

/// <summary>Something that is paid for, and still to be delivered.</summary>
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

/// <param name="RawError">What the services, or the connection to them, said.</param>
public sealed record HadrixPaymentsError(HadrixPaymentErrorType Type, string Message, string RawError, string ProductId, string TransactionId);

sealed class StartCheckoutRequest : BaseData
{
    public string product_id = "";
}

/// <param name="escrow_code">By which the checkout knows what is to be bought, and for whom.</param>
/// <param name="expiry">Until when it does, in milliseconds since 1970.</param>
sealed record PaymentCheckoutResponse(string? escrow_code, long expiry);

sealed class MarkPaymentProcessedRequest : BaseData
{
    public string transaction_id = "";
}
