using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>
/// A store to practise with. It behaves like a real one, but nothing is ever charged: the player pays with play money, and gets a little of
/// it each week. Like a store on the internet, it keeps its records apart from the player's progress.
/// </summary>
public sealed partial class PracticeStore : Component, IStore
{
    /// <summary>Seconds until the store is ready to sell.</summary>
    const double Opening = 0.8;

    /// <summary>Seconds that the store usually takes for a payment or a restore.</summary>
    const double Work = 1;

    const string Bill = "bill ", Receipt = "receipt ";

    /// <summary>The stored key with which testers choose how the store behaves.</summary>
    public const string TurnKey = "special_store";

    readonly Dictionary<string, IAPData> products = [];
    Preferences book = null!;
    PracticePurse purse = null!;

    public event Action<Purchase>? Bought;
    public event Action<string, PurchaseFailure>? Failed;

    public bool IsAsking { get; private set; }

    public void Open(IReadOnlyList<IAPData> products, Action<bool> ready)
    {
        foreach (var product in products)
            this.products[product.id] = product;
        Start(Begin(ready));
    }

    public StorePrice? PriceOf(string product) =>
        products.GetValueOrDefault(product) is { } it ? PracticeMoney.Of((decimal)it.price, World.Culture) : null;

    public void Buy(string product)
    {
        var turn = Next();
        IsAsking = turn != Turn.Offline;
        if (IsAsking)
            Start(Do(() => Ask(products[product], turn), 0));
        else
            Start(Do(() => Failed?.Invoke(product, PurchaseFailure.Offline)));
    }

    public void Confirm(Purchase purchase) => book.Delete(Bill + purchase.Id);

    public void Restore(Action<bool> done)
    {
        var turn = Next();
        if (turn != Turn.Lost)
            Start(Do(() =>
            {
                ReportBills();
                done(turn is Turn.Usual or Turn.Late);
            }, Length(turn)));
    }

    /// <summary>
    /// Whether the player has bought a product for good before. A purchase that the game hasn't confirmed yet doesn't count, because it's
    /// still to be delivered.
    /// </summary>
    public bool HasReceipt(string product) => book.HasKey(Receipt + product) && !Bills.Any(bill => bill.Product == product);

    IEnumerable<Purchase> Bills => book.All.Where(row => row.Key.StartsWith(Bill, StringComparison.Ordinal))
        .Select(row => new Purchase(row.Key[Bill.Length..], (string)row.Value));

    void ReportBills()
    {
        foreach (var bill in Bills.ToArray())
            Bought?.Invoke(bill);
    }

    /// <summary>Puts dollars into the player's purse.</summary>
    public void Fill(int dollars) => purse.Add(dollars);

    protected override void OnCreate()
    {
        StayAlone();
        book = World.Files.Values("store.db", text => Log.Warning(text));
        purse = new(book);
    }

    protected override void OnDestroy() => book.Dispose();

    // Writes the store's records before the game writes its own. A store on the internet would also record a purchase before the game hears
    // of it.
    protected override void OnLateFrame() => book.EndFrame();

    IEnumerator<Wait> Begin(Action<bool> ready)
    {
        yield return Wait.RealSeconds(Opening);
        if (Usual is Turn.Offline)
        {
            ready(false);
            yield break;
        }
        ready(true);
        ReportBills();
    }

    /// <summary>How the store behaves, unless something else is set for the next call only.</summary>
    Turn Usual => World.Web.Trouble.Of("store") is not Turn.Usual and var turn ? turn : (Turn)World.Preferences.GetInt(TurnKey);

    Turn Next() => World.Web.Trouble.Next("store") is not Turn.Usual and var turn ? turn : Usual;

    double Length(Turn turn) => turn == Turn.Late ? World.Web.Trouble.Lateness : Work;

    static IEnumerator<Wait> Do(Action work, double seconds = Work)
    {
        yield return Wait.RealSeconds(seconds);
        work();
    }

    void Pay(IAPData product, Turn turn)
    {
        if (turn is Turn.Cancelled or Turn.Fails)
        {
            Failed?.Invoke(product.id, turn == Turn.Fails ? PurchaseFailure.Refused : PurchaseFailure.Cancelled);
            return;
        }
        // If the player has already paid for this product, but the game hasn't confirmed the purchase, the store reports it again. The
        // player mustn't pay twice.
        if (Bills.FirstOrDefault(bill => bill.Product == product.id) is { } open)
        {
            if (turn != Turn.Lost)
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
        book.SetString(Bill + id, product.id);
        if (Product.Find(product.id) is { noAds: true })
            book.SetInt(Receipt + product.id, 1);
        // The game is told as soon as the purchase is safely on the disk. If that news gets lost, the store repeats it later, for instance
        // at the next start.
        if (turn != Turn.Lost)
            book.WhenOnDisk(() => Bought?.Invoke(new(id, product.id)));
    }
}
