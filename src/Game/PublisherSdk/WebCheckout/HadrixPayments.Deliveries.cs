using CoachHop.Engine;
using Newtonsoft.Json;
using static CoachHop.Game.PublisherSdk.HadrixPaymentErrorType;

namespace CoachHop.Game.PublisherSdk;

// Follows each payment from the moment when the services report it until they know that its product was delivered.
partial class HadrixPayments
{
    const string ConfirmationQueueKey = "HADRIX_CONFIRM_QUEUE";

    /// <summary>
    /// Ids of payments whose products were delivered, but which the services still consider open. The ids are stored, so that a later run
    /// can confirm the deliveries.
    /// </summary>
    readonly HashSet<string> confirmationQueue = [];

    /// <summary>Ids of payments whose confirmation is on its way to the services.</summary>
    readonly HashSet<string> activeConfirmations = [];

    /// <summary>Ids of payments whose products must be delivered, according to the services' last answer.</summary>
    readonly HashSet<string> knownPending = [];

    /// <summary>Ids of payments that were passed to the game in this run.</summary>
    readonly HashSet<string> notifiedPending = [];

    readonly Dictionary<string, HadrixPayment> confirmed = [];
    bool isCheckingPurchases;
    Routine? polling;

    /// <summary>Asks the services once for payments whose products must be delivered.</summary>
    public void CheckForPendingPurchases() => CheckPendingPayments(null);

    /// <summary>
    /// Confirms to the services that the game has delivered the product of a payment. Call this when the delivery is safely stored.
    /// </summary>
    public void ConfirmPurchase(HadrixPayment? payment)
    {
        if (payment is not { transaction_id: { Length: > 0 } id })
        {
            RaiseError(ConfirmPurchaseInvalidTransaction, "ConfirmPurchase called with null or empty transactionId.");
            return;
        }
        if (!knownPending.Contains(id) && !confirmationQueue.Contains(id))
        {
            RaiseError(ConfirmPurchaseInvalidTransaction, "ConfirmPurchase called for transaction that is not reported as pending.",
                productId: payment.purchased_product?.product_id ?? "", transactionId: id);
            return;
        }
        if (confirmationQueue.Add(id))
        {
            Attribution.Current.TrackPurchaseRevenue(AttributionTokens.Ds_payment, payment.purchased_product?.price ?? 0, "USD");
            confirmed[id] = payment;
            SaveConfirmationQueue();
        }
        ProcessConfirmationQueue();
    }

    Routine? CheckPendingPayments(float? timeout)
    {
        if (isCheckingPurchases || !IsInitialized)
            return null;
        isCheckingPurchases = true;
        Report("hadrix_ds_payment_checking");
        return Post<HadrixPayment[]>("list_ds_payments", new BaseData(), Finish, Fail, timeout);

        void Finish(HadrixPayment[]? payments)
        {
            isCheckingPurchases = false;
            Receive(payments ?? []);
        }

        void Fail(string error)
        {
            isCheckingPurchases = false;
            RaiseError(PendingCheckFailed, "Failed to check pending payments.", error);
        }
    }

    void Receive(HadrixPayment[] payments)
    {
        knownPending.Clear();
        foreach (var payment in payments)
        {
            if (payment.transaction_id is not { Length: > 0 } id)
                continue;
            knownPending.Add(id);
            if (confirmationQueue.Contains(id) || !notifiedPending.Add(id))
                continue;
            Report("hadrix_ds_payment_pending", Describe(id, payment));
            World.Current.Guard(() => onPaymentPending?.Invoke(payment), name: nameof(onPaymentPending));
        }
    }

    void StartPolling()
    {
        polling?.Stop();
        polling = HadrixCore.Instance?.StartRoutine(PollForPendingPayments());
    }

    /// <summary>Asks the services for payments several times, with growing pauses, until there is a new one.</summary>
    IEnumerator<Wait> PollForPendingPayments()
    {
        var pause = Config.GetFloat("ds_polling_initial_interval", 1);
        var longestPause = Config.GetFloat("ds_polling_max_interval", 32);
        var timeout = Config.GetFloat("ds_polling_timeout", 5);
        var before = notifiedPending.Count;
        for (var left = Config.GetInt("ds_polling_max_attempts", 8); left > 0; left--)
        {
            if (CheckPendingPayments(timeout) is { } check)
                yield return Wait.For(check);
            if (notifiedPending.Count > before)
                yield break;
            yield return Wait.RealSeconds(pause);
            pause = Math.Min(2 * pause, longestPause);
        }
    }

    /// <summary>Confirms all deliveries that the services don't know of. If a request fails, the next call repeats it.</summary>
    void ProcessConfirmationQueue()
    {
        if (HadrixCore.Instance == null)
            return;
        var waiting = confirmationQueue.Except(activeConfirmations).ToArray();
        activeConfirmations.UnionWith(waiting);
        foreach (var id in waiting)
            Confirm(id);
    }

    void Confirm(string id)
    {
        Post<object>("mark_ds_payment_processed", new MarkPaymentProcessedRequest { transaction_id = id }, _ => Finish(), Fail);

        void Finish()
        {
            Report("hadrix_ds_payment_completed", Describe(id, confirmed.GetValueOrDefault(id)));
            confirmationQueue.Remove(id);
            activeConfirmations.Remove(id);
            confirmed.Remove(id);
            SaveConfirmationQueue();
        }

        void Fail(string error)
        {
            activeConfirmations.Remove(id);
            RaiseError(ConfirmPurchaseBackendFailed, "Failed to confirm purchase with backend.", error, transactionId: id);
        }
    }

    static Params Describe(string id, HadrixPayment? payment) => Params.New()
        .Set("product_id", payment?.purchased_product?.product_id ?? "")
        .Set("price", payment?.purchased_product?.price ?? 0)
        .Set("transaction_id", id);

    void LoadConfirmationQueue()
    {
        try
        {
            confirmationQueue.UnionWith(
                JsonConvert.DeserializeObject<string[]>(World.Current.Preferences.GetString(ConfirmationQueueKey)) ?? []);
        }
        catch (JsonException e)
        {
            RaiseError(Unknown, "Failed to load confirmation queue, clearing local data.", e.Message);
        }
    }

    void SaveConfirmationQueue()
    {
        World.Current.Preferences.SetString(ConfirmationQueueKey, JsonConvert.SerializeObject(confirmationQueue));
        World.Current.Preferences.Save();
    }
}
