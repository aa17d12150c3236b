using CoachHop.Engine;
using static CoachHop.Game.PublisherSdk.HadrixPaymentErrorType;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Sells products in the publisher's web shop. When the player has paid there, the payment is passed to the game, which delivers the
/// product and confirms the delivery.
/// </summary>
public sealed partial class HadrixPayments
{
    Action<IReadOnlyList<HadrixProduct>>? onProductsFetched;
    Action<HadrixPayment>? onPaymentPending;
    Action<HadrixPaymentsError>? onError;
    Action? onPaymentDialogueClosed;

    /// <summary>Whether the player has opened a checkout and hasn't come back to the game yet.</summary>
    bool isPurchaseFlowActive;

    string address = "";

    public static HadrixPayments GetInstance() => World.Current.Shared<HadrixPayments>();

    public bool IsInitialized { get; private set; }

    static RemoteConfig Config => RemoteConfig.GetInstance();
    static HadrixThirdPartyIds Addresses => HadrixThirdPartyIds.Current;

    /// <summary>
    /// Connects the game with the web shop, and asks for payments whose products earlier runs haven't delivered. Only the first call in a
    /// run has an effect.
    /// </summary>
    /// <param name="onPaymentPending">Called once in a run for each payment whose product must be delivered.</param>
    public void Initialize(Action<IReadOnlyList<HadrixProduct>> onProductsFetched, Action<HadrixPayment> onPaymentPending,
        Action<HadrixPaymentsError> onError)
    {
        if (IsInitialized)
            return;
        IsInitialized = true;
        address = Config.GetBool("ds_payments_dev_env_enabled", false) ? Addresses.DevelopmentApiAddress : Addresses.ApiAddress;
        this.onProductsFetched = onProductsFetched;
        this.onPaymentPending = onPaymentPending;
        this.onError = onError;
        LoadConfirmationQueue();
        Hadrix.OnWebViewClosed += OnPlayerReturned;
        Hadrix.OnAppFocusGained += () => OnPlayerReturned("focus");
        FetchProducts();
        CheckForPendingPurchases();
        ProcessConfirmationQueue();
    }

    public void FetchProducts()
    {
        Report("hadrix_ds_product_fetching");
        Post<HadrixProduct[]>("list_products", new BaseData(), products =>
        {
            Report("hadrix_ds_product_fetched", Params.New().Set("product_count", products?.Length ?? 0));
            onProductsFetched?.Invoke(products ?? []);
        }, error => RaiseError(ProductsFetchFailed, "Failed to fetch products.", error));
    }

    /// <summary>Opens the checkout for a product.</summary>
    /// <param name="onPaymentDialogueClosed">Called when the player comes back, with or without having paid.</param>
    public void PurchaseWeb(string productId, Action? onPaymentDialogueClosed = null)
    {
        var product = Params.New().Set("product_id", productId);
        Report("hadrix_ds_escrow_started", product);
        if (!IsInitialized)
        {
            RaiseError(StartCheckoutFailed, "HadrixPayments not initialized.", productId: productId);
            return;
        }
        this.onPaymentDialogueClosed = onPaymentDialogueClosed;
        Post<PaymentCheckoutResponse>("start_checkout", new StartCheckoutRequest { product_id = productId }, Start, Fail);

        void Start(PaymentCheckoutResponse? checkout)
        {
            if (checkout is not { escrow_code: { Length: > 0 } code })
            {
                RaiseError(NoEscrowCode, "Checkout could not start: no escrow code returned.", productId: productId);
                Report("hadrix_ds_escrow_failed", product);
                return;
            }
            Report("hadrix_ds_escrow_completed",
                Params.New().Set("product_id", productId).Set("escrow_code", code).Set("expiry", (double)checkout.expiry));
            isPurchaseFlowActive = true;
            OpenCheckout(code, checkout.expiry);
        }

        void Fail(string error)
        {
            RaiseError(StartCheckoutFailed, "Purchase failed while starting checkout.", error, productId);
            Report("hadrix_ds_escrow_failed", product);
        }
    }

    static void OpenCheckout(string code, long expiry)
    {
        var usesTab = Config.GetBool("ds_use_chrome_custom_tabs", false);
        var usesWebView = !usesTab && Config.GetBool("ds_webview_enabled", true);
        var url = BuildCheckoutUrl(code, expiry, usesWebView);
        var parameters = Params.New().Set("url", url);
        if (usesTab)
            parameters.Set("method", "chrome_custom_tabs");
        Report("hadrix_ds_checkout_started", parameters);
        if (usesTab)
            HadrixAndroid.openURLInChromeCustomTab(url);
        else if (usesWebView)
            HadrixAndroid.openURLInWebView(url);
        else
            Hadrix.OpenURL(url);
    }

    static string BuildCheckoutUrl(string code, long expiry, bool usesWebView)
    {
        var usesDevelopmentSite = Config.GetBool("ds_payments_checkout_dev_url_enabled", false);
        var site = usesDevelopmentSite ? Addresses.DevelopmentCheckoutAddress : Addresses.CheckoutAddress;
        var context = usesWebView ? "plumeset_webview" : "plumeset_direct";
        var variant = Config.Get("ds_checkout_var", "default");
        var successPath = usesWebView ? "/checkout-completed-successfully" : Config.Get("ds_checkout_success_path", "");
        var url = $"{site}/checkout-v3?code={Escape(code)}&expiry={expiry}&checkout_context={context}"
            + $"&checkout_var={Escape(variant)}&client_id=3";
        if (usesWebView)
            url += "&auto_redirect=true";
        if (successPath != "")
            url += "&success_path=" + Escape(successPath);
        return url;

        // The checkout page expects slashes that aren't escaped.
        static string Escape(string value) => Uri.EscapeDataString(value).Replace("%2F", "/");
    }

    /// <summary>
    /// Asks the services for payments when the player comes back to the game. After a checkout, this is repeated several times, because the
    /// services may hear of the payment late.
    /// </summary>
    void OnPlayerReturned(string reason)
    {
        if (isPurchaseFlowActive)
        {
            isPurchaseFlowActive = false;
            onPaymentDialogueClosed?.Invoke();
            Report("hadrix_ds_checkout_completed", Params.New().Set("reason", reason));
            StartPolling();
        }
        else
            CheckForPendingPurchases();
        ProcessConfirmationQueue();
    }

    /// <summary>Sends a request to the publisher's web shop, and reads a `T` from the answer.</summary>
    Routine? Post<T>(string operation, BaseData record, Action<T?> onAnswer, Action<string> onError, float? timeout = null)
    {
        if (HadrixCore.Instance is not { } core)
        {
            onError("HadrixCore.Instance is null.");
            return null;
        }
        var url = $"{address}/v3/direct_store/{operation}";
        return core.StartRoutine(new GenericNetworkManager<T>()
            .PostWithResponse(url, core.Filled(record).Wrap(), response => onAnswer(response.data), onError, timeout));
    }

    static void Report(string name, Params? parameters = null) => Hadrix.Event(name, -1, parameters);

    void RaiseError(HadrixPaymentErrorType type, string message, string rawError = "", string productId = "", string transactionId = "")
    {
        HadrixLog.LogError("HadrixPayments", $"[HadrixPayments] {message}{(rawError == "" ? "" : " | " + rawError)}");
        onError?.Invoke(new(type, message, rawError, productId, transactionId));
    }
}
