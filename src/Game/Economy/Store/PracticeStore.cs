using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>
/// A store to practise with. It behaves like a real one, but nothing is ever charged: the player pays with play money, and gets a little of
/// it each week. Like a store on the internet, it keeps its records apart from the player's progress.
/// </summary>
public sealed partial class PracticeStore : Component, IStore
{
    const double OpeningSeconds = 0.8;

    /// <summary>Seconds that the store usually takes for a payment or a restore.</summary>
    const double WorkSeconds = 1;

    const string UnconfirmedKeyPrefix = "bill ", ReceiptKeyPrefix = "receipt ";

    /// <summary>The stored key with which testers choose how the store behaves.</summary>
    public const string OutcomeKey = "special_store";

    readonly Dictionary<string, IAPData> products = [];
    Preferences storage = null!;
    PracticePurse purse = null!;

    public event Action<Purchase>? Bought;
    public event Action<string, PurchaseFailure>? Failed;

    public bool IsAsking { get; private set; }

    public void Open(IReadOnlyList<IAPData> products, Action<bool> ready)
    {
        foreach (var product in products)
            this.products[product.id] = product;
        StartRoutine(Begin(ready));
    }

    public StorePrice? PriceOf(string product) =>
        products.GetValueOrDefault(product) is { } it ? PracticeMoney.Of((decimal)it.price, World.Culture) : null;

    public void Buy(string product)
    {
        var outcome = TakeNextOutcome();
        IsAsking = outcome != CallOutcome.Offline;
        if (IsAsking)
            StartRoutine(Do(() => Ask(products[product], outcome), 0));
        else
            StartRoutine(Do(() => Failed?.Invoke(product, PurchaseFailure.Offline)));
    }

    public void Confirm(Purchase purchase) => storage.Delete(UnconfirmedKeyPrefix + purchase.Id);

    public void Restore(Action<bool> done)
    {
        var outcome = TakeNextOutcome();
        if (outcome != CallOutcome.Lost)
            StartRoutine(Do(Answer, SecondsOf(outcome)));

        void Answer()
        {
            var isDone = outcome is CallOutcome.Usual or CallOutcome.Late;
            if (isDone)
                ReportUnconfirmed();
            done(isDone);
        }
    }

    /// <summary>
    /// Whether the player has bought a product for good before. A purchase that the game hasn't confirmed yet doesn't count, because it's
    /// still to be delivered.
    /// </summary>
    public bool HasReceipt(string product) => storage.HasKey(ReceiptKeyPrefix + product) && !IsUnconfirmed(product);

    bool IsUnconfirmed(string product) => UnconfirmedPurchases.Any(purchase => purchase.Product == product);

    IEnumerable<Purchase> UnconfirmedPurchases => storage.All
        .Where(row => row.Key.StartsWith(UnconfirmedKeyPrefix, StringComparison.Ordinal))
        .Select(row => new Purchase(row.Key[UnconfirmedKeyPrefix.Length..], (string)row.Value));

    void ReportUnconfirmed()
    {
        foreach (var purchase in UnconfirmedPurchases.ToArray())
            Bought?.Invoke(purchase);
    }

    public void AddDollars(int dollars) => purse.Add(dollars);

    protected override void OnCreate()
    {
        TryBecomeSingleton();
        storage = World.Files.OpenPreferences("store.db", text => Log.Warning(text));
        purse = new(storage);
    }

    protected override void OnDestroy() => storage.Dispose();

    // Writes the store's records before the game writes its own. A store on the internet would also record a purchase before the game hears
    // of it.
    protected override void OnLateFrame() => storage.EndFrame();

    IEnumerator<Wait> Begin(Action<bool> ready)
    {
        yield return Wait.RealSeconds(OpeningSeconds);
        if (UsualOutcome is CallOutcome.Offline)
        {
            ready(false);
            yield break;
        }
        ready(true);
        ReportUnconfirmed();
    }

    /// <summary>How the store behaves, unless something else is set for the next call only.</summary>
    CallOutcome UsualOutcome
    {
        get
        {
            var outcome = World.Web.Trouble.GetDefault("store");
            return outcome != CallOutcome.Usual ? outcome : (CallOutcome)World.Preferences.GetInt(OutcomeKey);
        }
    }

    CallOutcome TakeNextOutcome()
    {
        var outcome = World.Web.Trouble.TakeNext("store");
        return outcome != CallOutcome.Usual ? outcome : UsualOutcome;
    }

    double SecondsOf(CallOutcome outcome) => outcome == CallOutcome.Late ? World.Web.Trouble.Lateness : WorkSeconds;

    static IEnumerator<Wait> Do(Action work, double seconds = WorkSeconds)
    {
        yield return Wait.RealSeconds(seconds);
        work();
    }

    void Pay(IAPData product, CallOutcome outcome)
    {
        if (outcome is CallOutcome.Cancelled or CallOutcome.Fails)
        {
            Failed?.Invoke(product.id, outcome == CallOutcome.Fails ? PurchaseFailure.Refused : PurchaseFailure.Cancelled);
            return;
        }
        // If the player has already paid for this product, but the game hasn't confirmed the purchase, the store reports it again. The
        // player mustn't pay twice.
        if (UnconfirmedPurchases.FirstOrDefault(purchase => purchase.Product == product.id) is { } open)
        {
            if (outcome != CallOutcome.Lost)
                Bought?.Invoke(open);
            return;
        }
        if (HasReceipt(product.id))
        {
            Failed?.Invoke(product.id, PurchaseFailure.Owned);
            return;
        }
        if (!purse.Pay((decimal)product.price))
        {
            Failed?.Invoke(product.id, PurchaseFailure.Refused);
            return;
        }
        var id = $"{World.Clock.UtcNow:yyMMddHHmmss}-{World.Random.Next(0x1000000):x6}";
        storage.SetString(UnconfirmedKeyPrefix + id, product.id);
        if (Product.Find(product.id) is { noAds: true })
            storage.SetInt(ReceiptKeyPrefix + product.id, 1);
        // The game is told as soon as the purchase is safely on the disk. If that news gets lost, the store repeats it later, for instance
        // at the next start.
        if (outcome != CallOutcome.Lost)
            storage.WhenOnDisk(() => Bought?.Invoke(new(id, product.id)));
    }
}
