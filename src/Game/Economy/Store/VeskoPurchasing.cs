using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// Buys products from the store for the player. When the store reports a purchase, the player gets the goods, and the purchase is marked as
/// delivered in the same frame. The game confirms the purchase to the store only when both are stored. So no purchase is lost or delivered
/// twice if the game is closed in between.
/// </summary>
public sealed partial class VeskoPurchasing : Component
{
    /// <summary>The beginning of the stored key that marks a payment as delivered. The payment's id follows.</summary>
    public const string GrantedKeyPrefix = "Granted ";

    readonly List<Purchase> unhandledPurchases = [];
    string purchaseFrom = "temp";

    /// <summary>Whether the player asked for a restore before the store was ready.</summary>
    bool checkPurchases;

    /// <summary>The product for which the player is waiting. Null if there is none.</summary>
    string? awaitedProduct;

    public static VeskoPurchasing? Instance => World.Current.Instance<VeskoPurchasing>();

    public IStore Store { get; set; } = null!;

    /// <summary>Whether the store is ready to sell.</summary>
    public bool isInitialized { get; private set; }

    /// <summary>
    /// Raised when the player has received a bought or restored product, with that product and the place where the player chose it. Use
    /// this only to show something: what a product gives is defined in Products.json and <see cref="ProductExtras"/>.
    /// </summary>
    public event Action<string, string>? OnPurchaseEvent;

    /// <summary>Called once, when the player has closed the page that follows a purchase or a restore.</summary>
    public Action? OnAfterPurchaseDone;

    /// <summary>Asks the store to sell a product. The store's answer comes later, or never.</summary>
    /// <param name="from">The name that analytics use for the place where the player chose the product.</param>
    public void OnPurchaseClicked(string productID, string from = "SHOP")
    {
        if (awaitedProduct != null)
            return;
        purchaseFrom = from;
        Report("iap_item_tapped", productID);
        if (!isInitialized || !Catalogue.Has(productID))
        {
            ShowFailure(PurchaseFailure.Offline);
            return;
        }
        awaitedProduct = productID;
        Store.Buy(productID);
        timeoutRoutine = StartRoutine(WaitForAnswer("If you've paid, you'll still get it."));
    }

    /// <summary>
    /// Restores the products that the player owns for good, for instance after a reset. If the store isn't ready yet, this happens as soon
    /// as it is.
    /// </summary>
    public void _RestorePurchase()
    {
        checkPurchases = !isInitialized;
        if (checkPurchases)
        {
            ShowRestoreFailed();
            return;
        }
        ReportRestore("restore_purchase_tapped");
        timeoutRoutine = StartRoutine(WaitForAnswer("Your purchases are safe. Try again later."));
        Store.Restore(isDone =>
        {
            EndWaiting();
            if (isDone)
                Restore();
            else
                ShowRestoreFailed();
        });
    }

    /// <summary>Whether the player has bought a product that lasts for good, such as "No ads".</summary>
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

    /// <summary>
    /// Rebuilds the menu, because its offers may have changed, and calls <see cref="OnAfterPurchaseDone"/>. This happens when the player
    /// has closed the page that follows a purchase or a restore.
    /// </summary>
    public void OpenVoriDoreACtivated()
    {
        MainAnimation.instance?.RebuildLater();
        var waiting = OnAfterPurchaseDone;
        OnAfterPurchaseDone = null;
        foreach (var action in Delegate.EnumerateInvocationList(waiting))
            World.Guard(action, this, nameof(OnAfterPurchaseDone));
    }

    protected override void OnCreate()
    {
        if (!TryBecomeSingleton())
            return;
        Store.Bought += unhandledPurchases.Add;
        Store.Failed += Fail;
    }

    protected override void OnStart() => Store.Open(Catalogue.All, isReady =>
    {
        isInitialized = isReady;
        prices.Clear();
        separatePrices.Clear();
        if (isReady)
        {
            VeskoEvent.Instance?.Event("IAP_Initiliazed");
            if (checkPurchases)
                _RestorePurchase();
        }
        else
            Log.Warning("IAP init failed: the store can't be reached.");
    });

    // Purchases are delivered only after the menu has been opened for the first time, because the objects that hold the player's coins and
    // boosters are created with it.
    protected override void OnFrame()
    {
        if (unhandledPurchases.Count == 0 || NoADSControl.instance == null)
            return;
        var all = unhandledPurchases.ToArray();
        unhandledPurchases.Clear();
        foreach (var purchase in all)
            World.Guard(() => Receive(purchase), this, nameof(Receive));
    }

    /// <summary>
    /// Gives the player a product that was paid for, and calls <paramref name="confirm"/> as soon as the delivery is safely stored. If the
    /// same payment is reported again, the player gets nothing more.
    /// </summary>
    /// <param name="payment">The id of this one payment. No other payment has the same.</param>
    /// <returns>What the player has got. Null if this payment was delivered before.</returns>
    public ProductContents? Deliver(Product product, string payment, string source, Action confirm)
    {
        var stored = World.Preferences;
        var mark = GrantedKeyPrefix + payment;
        ProductContents? given = null;
        if (!stored.GetFlag(mark))
        {
            // The contents are read before the player gets them, because the product may list less afterwards.
            given = product.CurrentContents;
            product.Grant(source: source);
            stored.SetFlag(mark, true);
            // The purchase counts at the catalogue's price in dollars, whatever currency the player has paid in.
            var dollars = Catalogue.PriceOf(product.id);
            LtvManager.GetInstance().UpdateRevenue(dollars);
            LtvManager.GetInstance().UpdateIAPRevenue(dollars);
            SegmentationManager.Instance?.NewPurchase(dollars);
            // Updates the copy of the player's progress. A player who continues from that copy then has both the goods and the mark that
            // they were delivered, or neither.
            Hadrix.SaveStorage();
        }
        stored.WhenOnDisk(confirm);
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
        var isAwaited = id == awaitedProduct;
        if (isAwaited)
            EndWaiting();
        var given = Deliver(product, purchase.Id, purchaseFrom, () => Store.Confirm(purchase));
        if (given == null)
            return; // This payment was delivered before.
        ReportPurchase(id);
        Tell(id, purchaseFrom);
        // A purchase can arrive after the player has stopped waiting for it. The page that sold it may still be open then, and closes only
        // after the thank-you page. Until then, the player could buy the product again there, so the thank-you page doesn't wait for the
        // menu.
        Thank(given, isAwaited: isAwaited || OnAfterPurchaseDone != null);
    }

    /// <summary>Raises <see cref="OnPurchaseEvent"/>. If one listener fails, the others are still called.</summary>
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
            ShowFailure(reason);
    }
}
