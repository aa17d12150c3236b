/*
 * Grants products straight through Product.Grant, without a payment page, and compares what the
 * player then owns with a table of expected contents. BuildStore sets up the components that keep
 * coins, boosters and lives, and Owned reads them back as a tuple of the same shape as a table
 * entry, so the two can be compared directly. The other tests change the product list, the remote
 * settings or the clock, and then ask the catalogue or NoAds for the effect.
 */
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Economy;

/// <summary>What products give when they are bought, bought again, and restored.</summary>
public sealed class ProductTests : IDisposable
{
    /// <summary>
    /// The contents of all products except the battle pass and the steps of the ladder offer. `Lives` are minutes of unlimited lives.
    /// </summary>
    static readonly Dictionary<string, (int Coins, int Area, int Jump, int Freeze, int Brush, int Lives)> gifts = new()
    {
        ["1kgold"] = (1000, 0, 0, 0, 0, 0),
        ["1500gold"] = (1500, 0, 0, 0, 0, 0),
        ["5kgold"] = (5000, 0, 0, 0, 0, 0),
        ["10kgold"] = (10000, 0, 0, 0, 0, 0),
        ["25kgold"] = (25000, 0, 0, 0, 0, 0),
        ["50kgold"] = (50000, 0, 0, 0, 0, 0),
        ["100kgold"] = (100000, 0, 0, 0, 0, 0),
        ["specialgoldpack"] = (2000, 0, 0, 0, 0, 0),
        ["specialgoldpack2"] = (2000, 0, 0, 0, 0, 0),
        ["nlifeandcoins"] = (3000, 0, 0, 0, 0, 60),
        ["noads_1h_liveandcoins"] = (2500, 0, 0, 0, 0, 60),
        ["starterpack"] = (1000, 0, 0, 0, 0, 0),
        ["starterpackbru"] = (1000, 0, 1, 1, 1, 0),
        ["minibundlebru"] = (2000, 2, 2, 2, 2, 0),
        ["largebundlebru"] = (5000, 5, 5, 5, 5, 0),
        ["superbundle"] = (15000, 9, 9, 9, 9, 0),
        ["superbundlebru"] = (20000, 10, 10, 10, 10, 0),
        ["nsuperbundlebru"] = (20000, 10, 10, 10, 10, 0),
        ["vipbundlebru"] = (50000, 15, 15, 15, 15, 0),
        ["nvipbundlebru"] = (50000, 15, 15, 15, 15, 0),
        ["motherday"] = (5000, 0, 3, 0, 0, 180),
        ["noads"] = (0, 0, 0, 0, 0, 0),
        ["noads24h"] = (0, 0, 0, 0, 0, 0),
        ["nminibundle"] = (3000, 2, 2, 3, 2, 120),
        ["largebundle"] = (10000, 6, 6, 6, 6, 360),
        ["superbundle_2"] = (25000, 12, 12, 12, 12, 720),
        ["vipbundle_2"] = (60000, 20, 20, 20, 20, 1440),
        ["weekendbru"] = (3000, 1, 2, 2, 0, 0),
        ["blackfriday1"] = (3000, 1, 1, 1, 1, 120),
        ["blackfriday2"] = (7000, 4, 4, 4, 4, 240),
        ["blackfriday3"] = (26500, 10, 10, 10, 10, 480),
        ["blackfriday4"] = (61000, 20, 20, 20, 20, 1440),
    };

    /// <summary>
    /// Names of the products that remove ads permanently. Only these go through the restoring part
    /// of the test below. The product for 24 hours is left out because its removal ends.
    /// </summary>
    static readonly string[] forGood = ["noads", "noads_1h_liveandcoins", "starterpack", "superbundle", "nsuperbundlebru", "nvipbundlebru"];

    readonly TestWorld test = new();

    /// <summary>
    /// Field initialisers run before the constructor's body, so the test world already exists when
    /// the store's objects are added to it.
    /// </summary>
    public ProductTests() => BuildStore();

    internal static void BuildStore()
    {
        var store = new SceneObject("Store");
        // Has to be added before NoADSControl, which is given this reference. Owned later reads
        // the lives through it.
        var hearts = store.Add<HeartControl>();
        store.Add<IAPController>();
        store.Add<NoADSControl>(control => control.heartControl = hearts);
    }

    public void Dispose() => test.Dispose();

    static (int Coins, int Area, int Jump, int Freeze, int Brush, int Lives) Owned
    {
        get
        {
            var store = NoADSControl.instance!;
            var stored = World.Current.Preferences;
            // Lives are stored as the moment when they end, so the clock's time is subtracted.
            // Without unlimited lives, the default is a time span of zero. Two purchases of 60
            // minutes must add up to 120, not start the hour afresh.
            var lives = store.heartControl.IsUnlimited ? stored.GetMoment("heartTimeLimited", default) - World.Current.Clock.UtcNow : default;
            return ((int)IAPController.Instance!.Money, store.BoosterCount(Booster.Area), store.BoosterCount(Booster.Jump),
                store.BoosterCount(Booster.Freeze), store.BoosterCount(Booster.Brush), (int)Math.Round(lives.TotalMinutes));
        }
    }

    /// <summary>
    /// Pairs each name in the table with both places, so a new table entry is tested in the menu
    /// and in a level without further changes.
    /// </summary>
    public static MatrixTheoryData<string, bool> Everywhere => new(gifts.Keys, [false, true]);

    /// <summary>
    /// In the menu, the contents of a bought product fly in. In a level, the buttons of new boosters call for attention instead.
    /// </summary>
    [Theory]
    [MemberData(nameof(Everywhere))]
    public void A_product_gives_its_contents_at_each_purchase_but_not_when_it_is_restored(string name, bool isInLevel)
    {
        var id = "tramloop_" + name;
        var gift = gifts[name];
        var stored = test.World.Preferences;
        // Has to exist before the purchase, because the reported transactions are counted below.
        new SceneObject("Reports").Add<EventManager>();
        var menu = isInLevel ? null : new SceneObject("Menu").Add<MainAnimation>();
        if (isInLevel)
            new SceneObject("Level").Add<Manager>();
        Assert.True(Product.Grant(id));
        Assert.Equal(gift, Owned);
        // The removal for 24 hours also counts as owned, but it is the only one that is timed.
        Assert.Equal((forGood.Contains(name) || name == "noads24h", name == "noads24h"), (NoAds.IsOwned, NoAds.IsTimed));
        // One transaction is reported for each kind of content with an amount above zero, whatever
        // the amount is. Lives don't count: nlifeandcoins gives coins and lives but reports 1,
        // while nminibundle reports 5. For motherday, none is expected. This has to be checked
        // before the second purchase, which could add further events.
        Assert.Equal(name == "motherday" ? 0 : new[] { gift.Coins, gift.Area, gift.Jump, gift.Freeze, gift.Brush }.Count(count => count > 0),
            EventSink.Current.RecentEvents.Count(sent => sent.Name == "transaction"));
        Assert.Equal(name == "starterpackbru" ? 1 : 0, stored.GetInt("IAP_StarterPack_Counter"));
        Assert.Equal((isInLevel && gift.Jump > 0, isInLevel && gift.Area > 0), (NewBoosters.IsNew(Booster.Jump), NewBoosters.IsNew(Booster.Area)));
        if (menu != null)
        {
            // The contents may be spread over several flying elements, so their sum is compared.
            var flying = Rewards.Sum(menu.animationElementList);
            Assert.Equal(gift, (flying.money, flying.area, flying.jump, flying.freeze, flying.brush, flying.heartTime));
        }

        // A second purchase gives everything again, even if the product has already removed the
        // ads for good.
        Assert.True(Product.Grant(id));
        Assert.Equal((2 * gift.Coins, 2 * gift.Area, 2 * gift.Jump, 2 * gift.Freeze, 2 * gift.Brush, 2 * gift.Lives), Owned);

        if (!forGood.Contains(name))
            return;
        // Clears the flag left by the purchases, so that only restoring can bring the removal
        // back. The coins must stay at twice the gift, for example 30000 for superbundle.
        stored.SetInt("PlayerNoAds", 0);
        Assert.True(Product.Grant(id, isRestored: true));
        Assert.Equal((2 * gift.Coins, true), (Owned.Coins, NoAds.IsOwned));
    }

    [Fact]
    public void An_unknown_product_cannot_be_given() => Assert.False(Product.Grant("tramloop_nothing"));

    /// <summary>Products whose entries are wrong must be named in the log.</summary>
    [Fact]
    public void A_product_without_a_price_or_with_two_entries_is_not_sold()
    {
        test.ExpectError("tramloop_free isn't sold. It has no price.");
        // Expected twice, because the shipped entry and the added one are both reported. Neither
        // is sold, so the catalogue doesn't pick one of two prices.
        test.ExpectError("tramloop_1kgold isn't sold. It stands there twice.");
        test.ExpectError("tramloop_1kgold isn't sold. It stands there twice.");
        // The entries are added before the catalogue is first asked. The valid 5kgold must still
        // be sold beside them.
        Assets.Products.products.Add(new() { id = "tramloop_free", contents = new() { money = 5 } });
        Assets.Products.products.Add(new() { id = "tramloop_1kgold", price = 2, contents = new() { money = 2000 } });
        Assert.Equal((false, false, true), (Catalogue.Has("tramloop_free"), Catalogue.Has("tramloop_1kgold"), Catalogue.Has("tramloop_5kgold")));
    }

    [Fact]
    public void A_day_without_ads_ends_but_does_not_end_the_permanent_removal_of_ads()
    {
        Product.Grant("tramloop_noads24h");
        // The test world starts at noon on 2 March, so the end is stored as noon on the next day,
        // in UTC.
        Assert.Equal("2026-03-03 12:00:00Z", test.World.Preferences.GetString("time_88"));
        // The offset counts from the start of the test and isn't added to the previous one: 23
        // hours is one hour before the end, and 25 hours is one hour after it. A frame has to run
        // after each change before the result is read.
        test.World.Clock.CalendarOffset = TimeSpan.FromHours(23);
        test.RunFrame();
        Assert.True(NoAds.IsOwned);
        test.World.Clock.CalendarOffset = TimeSpan.FromHours(25);
        test.RunFrame();
        Assert.False(NoAds.IsOwned);

        // The clock still stands 25 hours ahead here. A day without ads is bought both before and
        // after the permanent removal, so neither order may cancel the latter. Nine days is well
        // past the end of both days.
        Product.Grant("tramloop_noads24h");
        Product.Grant("tramloop_noads");
        Product.Grant("tramloop_noads24h");
        test.World.Clock.CalendarOffset = TimeSpan.FromDays(9);
        test.RunFrame();
        Assert.True(NoAds.IsOwned);
    }

    /// <summary>
    /// The publisher can send a list of products. If the list can't be read, nothing changes. Otherwise, its prices apply, and products
    /// that it leaves out aren't sold. Only products of an offer in several sizes aren't affected.
    /// </summary>
    [Fact]
    public void The_publisher_can_change_prices_and_leave_products_out()
    {
        // This list breaks off in the middle, so noads stays on sale. The two lists are judged
        // separately: the readable one below still applies, which changes the price of 1kgold and
        // drops 5kgold.
        RemoteConfig.GetInstance().Set("IAP_NonConsumable", "{ \"Items\": [ { \"id\": ");
        RemoteConfig.GetInstance().Set("IAP_Consumable", """{ "Items": [ { "id": "tramloop_1kgold", "price": 0.49 } ] }""");
        Assert.Equal((0.49f, true, false, true), (Catalogue.PriceOf("tramloop_1kgold"), Catalogue.Has("tramloop_noads"),
            Catalogue.Has("tramloop_5kgold"), Catalogue.Has("tramloop_vipbundle_2")));
    }

    /// <summary>
    /// The sign, its place and the decimal separator are taken from the price, and so is the number
    /// of decimals: after ¥800, 9.98 is rounded to ¥10. A separator before three digits groups
    /// thousands, so "1,200 Ft" has no decimals, whereas "5,49 €" has two.
    /// </summary>
    [Theory]
    [InlineData("$4.99", "$9.98")]
    [InlineData("5,49 €", "9,98 €")]
    [InlineData("1.234,50 kr", "9,98 kr")]
    [InlineData("¥800", "¥10")]
    [InlineData("1,200 Ft", "10 Ft")]
    public void A_struck_out_price_is_written_like_the_price(
        string price, string before) => Assert.Equal(before, VeskoPurchasing.FormatLike(price, 9.98m));
}
