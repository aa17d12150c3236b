using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// The game's only way to its store. Whatever is reported bought is given and kept first, in one frame with a mark, and confirmed only then:
/// a closed game loses no purchase and pays none twice.
/// </summary>
public sealed partial class VeskoPurchasing : Component
{
    /// <summary>Begins the mark of each payment for which the player has the goods.</summary>
    public const string Granted = "Granted ";

    /// <summary>Paid for, and still to be given.</summary>
    readonly List<Purchase> reported = [];

    string purchaseFrom = "temp";

    /// <summary>A restore was asked for before the store was ready.</summary>
    bool checkPurchases;

    /// <summary>The product that the player is buying right now.</summary>
    string? asked;

    public static VeskoPurchasing? Instance => World.Current.Instance<VeskoPurchasing>();

    public IStore Store { get; set; } = null!;

    /// <summary>The store is ready to sell.</summary>
    public bool isInitialized { get; private set; }

    /// <summary>
    /// Something was bought or restored, and the player has it: the product and where it was asked for. It's for what has to be shown; what
    /// a product gives stands in Products.json and <see cref="ProductExtras"/>.
    /// </summary>
    public event Action<string, string>? OnPurchaseEvent;

    /// <summary>Called once when the player has closed the page that says thank you.</summary>
    public Action? OnAfterPurchaseDone;

    /// <summary>Asks the store to sell something. What follows comes later, if it comes.</summary>
    /// <param name="from">The place at which the player wanted it, as analytics know it.</param>
    public void OnPurchaseClicked(string productID, string from = "SHOP")
    {
        if (asked != null)
            return;
        purchaseFrom = from;
        Report("iap_item_tapped", productID);
        if (!isInitialized || !Catalogue.Has(productID))
        {
            TellFailure(PurchaseFailure.Offline);
            return;
        }
        asked = productID;
        Store.Buy(productID);
        waiting = Start(WaitForAnswer("If you've paid, you'll still get it."));
    }

    /// <summary>
    /// Gives back what the player owns for good, for instance after a reset. While the store isn't ready, that waits for it.
    /// </summary>
    public void _RestorePurchase()
    {
        checkPurchases = !isInitialized;
        if (checkPurchases)
        {
            TellNoRestore();
            return;
        }
        ReportRestore("restore_purchase_tapped");
        waiting = Start(WaitForAnswer("Your purchases are safe. Try again later."));
        Store.Restore(isDone =>
        {
            EndWaiting();
            if (isDone)
                Restore();
            else
                TellNoRestore();
        });
    }

    /// <summary>There is something that the player has bought for good.</summary>
    public bool HasReceipts => WithReceipt.Any();

    IEnumerable<Product> WithReceipt => Assets.Products.products.Where(product => product.noAds && Store.HasReceipt(product.id));

    void Restore()
    {
        ReportRestore("restore_purchase_completed");
        var owned = WithReceipt.ToList();
        foreach (var product in owned)
        {
            product.Grant(isRestored: true);
            Tell(product.id, "ios_restore");
        }
        ShowNotice("Your purchases", owned.Count > 0 ? "Everything you own for good is back." : "You have no purchases to restore.")
            .Closed += OpenVoriDoreACtivated;
    }

    /// <summary>The page that says thank you was closed. What the menu offers is no longer the same.</summary>
    public void OpenVoriDoreACtivated()
    {
        MainAnimation.instance?.OpenAnew();
        var waiting = OnAfterPurchaseDone;
        OnAfterPurchaseDone = null;
        foreach (var action in Delegate.EnumerateInvocationList(waiting))
            World.Guard(action, this, nameof(OnAfterPurchaseDone));
    }

    protected override void OnCreate()
    {
        if (!StayAlone())
            return;
        Store.Bought += reported.Add;
        Store.Failed += Fail;
    }

    protected override void OnStart() => Store.Open(Catalogue.All, isReady =>
    {
        isInitialized = isReady;
        prices.Clear();
        singlePrices.Clear();
        if (isReady)
        {
            VeskoEvent.Instance?.Event("IAP_Initiliazed");
            if (checkPurchases)
                _RestorePurchase();
        }
        else
            Log.Warning("IAP init failed: the store can't be reached.");
    });

    // Nobody can take anything before the first menu has stood.
    protected override void OnFrame()
    {
        if (reported.Count == 0 || NoADSControl.instance == null)
            return;
        var all = reported.ToArray();
        reported.Clear();
        foreach (var purchase in all)
            World.Guard(() => Receive(purchase), this, nameof(Receive));
    }

    /// <summary>Gives what was paid for, and lets whoever took the money know as soon as that is kept. A second report gives nothing.</summary>
    /// <param name="payment">No two payments share it.</param>
    /// <returns>What the player has got, or nothing where he had it before.</returns>
    public ProductContents? Deliver(Product product, string payment, string source, Action confirm)
    {
        var (stored, mark) = (World.Preferences, Granted + payment);
        ProductContents? given = null;
        if (!stored.GetFlag(mark))
        {
            // Once it is given, the same product may hold less.
            given = product.Gives;
            product.Grant(source: source);
            stored.SetFlag(mark, true);
            // What counts are the catalogue's dollars, whatever money was paid.
            var dollars = Catalogue.PriceOf(product.id);
            LtvManager.GetInstance().UpdateRevenue(dollars);
            LtvManager.GetInstance().UpdateIAPRevenue(dollars);
            SegmentationManager.Instance?.NewPurchase(dollars);
            // Whoever goes on with the copy of the progress finds both in it, or neither.
            Hadrix.SaveStorage();
        }
        stored.WhenKept(confirm);
        return given;
    }

    void Receive(Purchase purchase)
    {
        var id = purchase.Product;
        if (Product.Find(id) is not { } product)
        {
            Log.Warning($"Nobody knows what belongs to {id}. It stays with the store until a version of the game does.");
            return;
        }
        var isAsked = id == asked;
        if (isAsked)
            EndWaiting();
        if (Deliver(product, purchase.Id, purchaseFrom, () => Store.Confirm(purchase)) is not { } given)
            return;
        ReportPurchase(id);
        Tell(id, purchaseFrom);
        // What comes too late may still have its page open, which would sell it once more until the thanks are closed.
        Thank(given, isAwaited: isAsked || OnAfterPurchaseDone != null);
    }

    /// <summary>One listener's failure doesn't keep the others from hearing it.</summary>
    void Tell(string product, string source)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(OnPurchaseEvent))
            World.Guard(() => listener(product, source), this, nameof(OnPurchaseEvent));
    }

    void Fail(string product, PurchaseFailure reason)
    {
        EndWaiting();
        Report("iap_payment_failed", product, reason.ToString());
        if (reason == PurchaseFailure.Owned)
            _RestorePurchase();
        else if (reason != PurchaseFailure.Cancelled)
            TellFailure(reason);
    }
}
