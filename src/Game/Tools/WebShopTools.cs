/*
 * Lets testers buy through the web shop and see what comes of it. Open applies the chosen way to
 * pay and then initializes the payments or fetches the products again. ShowGoods builds the page
 * from the products, and its buttons start a purchase. What was paid for arrives separately in
 * Deliver. These steps write their progress to the shared News, whose text the debug page shows.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tools;

/// <summary>
/// The debug page for the publisher's web shop. It does the game's part: it shows the products, delivers what was paid for, and confirms
/// the delivery.
/// </summary>
static class WebShopTools
{
    const string WayKey = "debug_web_shop";
    const float Width = 800;

    static readonly string[] ways = ["web view", "browser tab", "browser"];

    static HadrixPayments Payments => HadrixPayments.GetInstance();
    static News LastNews => World.Current.Shared<News>();

    public static void Fill(DebugPage page)
    {
        page.AddChoice("Pays in a", WayKey, ways);
        page.AddText(() => LastNews.Text);
        page.AddButtonToGame("Open the web shop", Open, Tone.Green);
    }

    /// <summary>Opens the shop. The first time in a run, this also delivers what was paid for earlier.</summary>
    static void Open()
    {
        var config = RemoteConfig.GetInstance();
        var way = World.Current.Preferences.GetInt(WayKey);
        // The stored number is an index into ways. Index 0 turns on the first setting and 1 the
        // second, while 2 leaves both "False", which stands for the browser. Both are written at
        // each opening, so that no earlier choice remains.
        config.Set("ds_webview_enabled", $"{way == 0}");
        config.Set("ds_use_chrome_custom_tabs", $"{way == 1}");
        // The callbacks are handed over only with Initialize. Once that is done, a further opening
        // just asks for the products.
        if (!Payments.IsInitialized)
            Payments.Initialize(ShowGoods, Deliver, error => LastNews.Text = error.Message);
        else
            Payments.FetchProducts();
    }

    static void ShowGoods(IReadOnlyList<HadrixProduct> goods)
    {
        var page = Ui.Page("Web shop", banner: Tone.Purple);
        foreach (var (id, price) in goods)
            if (Product.Find(id) is { } product)
            {
                var card = Ui.Tile(page.Body, Width, 210);
                Ui.Label(card, product.Title, style: TextStyles.Plain(46) with { HorizontalAlign = TextAlign.Start })
                    .In(440, 60).At(250, -44, 0, 1);
                var cells = Ui.Grid(card, 5, 80, 8);
                product.CurrentContents.Show(cells);
                cells.At(30 + cells.Box!.Size.X / 2, 68, 0, 0);
                var button = Ui.Button(card, PracticeMoney.Dollars((decimal)price), Tone.Green, Buy, 270, 116).Owner.At(-160, 4, 1);
                button.Name = "Buy " + product.name;

                void Buy()
                {
                    page.Close();
                    LastNews.Text = $"{product.name} asked for";
                    // This callback only changes the text. Coming back from the checkout doesn't
                    // count as a payment, and the goods are given in Deliver.
                    Payments.PurchaseWeb(id, () => LastNews.Text = "Back from the checkout");
                }
            }
        page.Open();
    }

    static void Deliver(HadrixPayment payment)
    {
        // Without the shop, a purchased product or a matching product of the game, nothing is
        // given and the payment isn't confirmed here.
        if (VeskoPurchasing.Instance is not { } shop || payment.purchased_product is not { } bought
            || Product.Find(bought.product_id) is not { } product)
            return;
        // The confirmation is passed on as a callback, so the shop's Deliver decides when it runs.
        // The thanks page opens only if contents are returned.
        var given = shop.Deliver(product, payment.transaction_id, "WEB", () => Payments.ConfirmPurchase(payment));
        if (given != null)
            shop.OpenThanks(given);
        LastNews.Text = $"{product.name} delivered";
    }

    /// <summary>
    /// A class rather than a plain string, so that the page's text and the later callbacks can
    /// share one changeable object through the world.
    /// </summary>
    sealed class News
    {
        public string Text = "Nothing bought yet";
    }
}
