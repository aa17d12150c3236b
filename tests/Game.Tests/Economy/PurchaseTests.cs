using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Economy;

/// <summary>Purchases of a player who has 1,000 coins, and 5 dollars of play money to buy products with.</summary>
public sealed partial class PurchaseTests : IDisposable
{
    const string Five = "tramloop_5kgold", NoAdsForGood = "tramloop_noads", Starter = "tramloop_starterpackbru";
    const string Bundle = "tramloop_noads_1h_liveandcoins";

    readonly MenuWorld game = new();

    public PurchaseTests()
    {
        game.OpenMenu();
        game.Test.Run(1.5);
    }

    public void Dispose() => game.Dispose();

    float Coins => game.Stored.GetFloat("Player_Money");
    static VeskoPurchasing Shop => VeskoPurchasing.Instance!;
    Preferences Book => game.Test.World.Files.OpenPreferences("store.db", _ => { });

    void Ask(string product)
    {
        Shop.OnPurchaseClicked(product);
        game.Test.RunUntil(() => game.Test.Shows("Practice shop"), 2);
        game.Test.Run(1.2);
    }

    void Buy(string product)
    {
        Ask(product);
        game.Test.Tap("Pay");
        game.Test.Run(2.5);
    }

    [Fact]
    public void Purchases_give_their_goods_until_the_play_money_is_spent()
    {
        Ask(Five);
        game.Test.Tap("Close");
        game.Test.Run(0.1);
        Assert.Equal((1000, false), (Coins, Ui.IsAnyPageOpen));
        Buy(Five);
        Assert.Equal((6000, true), (Coins, GameController.instance!.IsBuyer));
        game.Test.Tap("Collect");
        game.Test.Run(2);
        Buy(Five);
        Assert.Equal((6000, "Practice shop"), (Coins, Ui.TopPage!.Title!.Text));
        game.MoveTo("2026-03-10 12:00");
        game.Test.Tap("Close");
        game.Test.Run(2.5);
        Buy(Five);
        Assert.Equal(11000, Coins);
    }

    /// <summary>A purchase changes the offers in the menu, so the menu has to be rebuilt.</summary>
    [Fact]
    public void The_menu_is_rebuilt_only_when_all_bought_goods_have_flown_in()
    {
        Buy(Starter);
        game.Test.Tap("Collect");
        bool? isCut = null;
        game.Test.World.Scenes.Leaving += _ => isCut = game.Test.Shows($"Flying {Icon.Brush}");
        game.Test.RunUntil(() => game.Test.Shows($"Flying {Icon.Brush}"), 5);
        game.Test.RunUntil(() => isCut != null, 5);
        Assert.False(isCut);
    }

    /// <param name="seconds">Seconds until the player learns the result of the purchase.</param>
    [Theory]
    [InlineData(CallOutcome.Late, 13.5, 6000, "Collect")]
    [InlineData(CallOutcome.Fails, 2, 1000, "The payment was declined.")]
    [InlineData(CallOutcome.Offline, 2, 1000, "The store can't be reached right now.")]
    [InlineData(CallOutcome.Lost, 22, 1000, "Store not responding")]
    public void A_purchase_ends_with_a_message_to_the_player_whatever_the_store_does(
        CallOutcome outcome, double seconds, int coins, string message)
    {
        game.Test.World.Web.Trouble.SetNext("store", outcome);
        Shop.OnPurchaseClicked(Five);
        game.Test.Run(1);
        if (outcome != CallOutcome.Offline)
            game.Test.Tap("Pay");
        game.Test.Run(seconds);
        Assert.Equal((coins, true), (Coins, game.Test.ShowsText(message)));
        // If the player has paid but nothing has arrived, the goods come at the next start.
        Assert.StartsWith(outcome is CallOutcome.Lost or CallOutcome.Late ? "6000 coins" : "1000 coins",
            Revive(new(game.Stored.All), new(Book.All)));
    }

    /// <summary>The answer to the payment gets lost, so the player buys the product again, or restores purchases.</summary>
    [Theory]
    [InlineData(Bundle, true, "3500 coins, 0 0 0 0 boosters, 0 pack, $5.99 $5.99, no ads")]
    [InlineData(Bundle, false, "3500 coins, 0 0 0 0 boosters, 0 pack, $5.99 $5.99, no ads")]
    [InlineData(Starter, true, "2000 coins, 0 1 1 1 boosters, 1 pack, $1.49 $1.49")]
    public void A_payment_whose_answer_got_lost_brings_its_goods_once(string product, bool buysAgain, string bought)
    {
        // The bundle costs more than the player has. With one more dollar, the player can pay for it once.
        game.Test.World.Find<PracticeStore>()!.AddDollars(1);
        game.Test.World.Web.Trouble.SetNext("store", CallOutcome.Lost);
        Buy(product);
        game.Test.Run(20);
        game.Test.Tap("OK");
        game.Test.Run(1);
        if (buysAgain)
            Buy(product);
        else
            Shop._RestorePurchase();
        game.Test.Run(3);
        Assert.NotEqual(1000, Coins);
        Assert.Equal(bought, Revive(new(game.Stored.All), new(Book.All)));
    }

    /// <summary>
    /// Pays for a product that the store delivers only after the given seconds. Before that, the player gives up waiting and returns to the
    /// menu.
    /// </summary>
    void PayAndGiveUp(double lateness)
    {
        game.Test.World.Web.Trouble.Lateness = lateness;
        game.Test.World.Web.Trouble.SetNext("store", CallOutcome.Late);
        Ask(Five);
        game.Test.Tap("Pay");
        game.Test.Run(22);
        game.Test.Tap("OK");
    }

    [Fact]
    public void Goods_that_arrive_too_late_are_handed_over_in_the_menu()
    {
        PayAndGiveUp(lateness: 25);
        Assert.Equal(1000, Coins);
        game.Test.RunUntil(() => game.Test.Shows("Collect"), 8, "The thanks");
        Assert.Equal(6000, Coins);
    }

    [Fact]
    public void Paying_again_while_the_first_payment_is_late_does_not_spend_more_than_the_player_has()
    {
        PayAndGiveUp(lateness: 30);
        Buy(Five);
        game.Test.Run(10);
        Assert.Equal(6000, Coins);
    }

    /// <summary>
    /// A killed game can leave its files in any state in between. So the test copies them whenever one has changed, and starts the game
    /// again from each copy. In some copies, the store has already saved the purchase, but the game hasn't.
    /// </summary>
    [Theory]
    [InlineData("menu", Starter, "2000 coins, 0 1 1 1 boosters, 1 pack, $1.49 $1.49")]
    [InlineData("level", Starter, "2000 coins, 0 1 1 1 boosters, 1 pack, $1.49 $1.49")]
    [InlineData("lost level", Five, "6000 coins, 0 0 0 0 boosters, 0 pack, $3.99 $3.99")]
    [InlineData("menu", NoAdsForGood, "1000 coins, 0 0 0 0 boosters, 0 pack, $4.99 $4.99, no ads")]
    public void A_killed_game_loses_no_purchase_and_gives_none_twice(string where, string product, string bought)
    {
        PlayTo(where);
        Ask(product);
        game.Test.Tap("Pay");
        var states = new List<(Dictionary<string, object> Progress, Dictionary<string, object> Book)> { Copy() };
        for (var frames = 0; frames < 150; frames++)
        {
            game.Test.RunFrame();
            var (before, now) = (states[^1], Copy());
            if (Same(before.Progress, now.Progress) && Same(before.Book, now.Book))
                continue;
            // The store saves the purchase in its own file before the game does. The game may be killed in between.
            states.Add((before.Progress, now.Book));
            states.Add(now);
        }
        var paid = states.Count(state => Purse(state.Book) < 500);
        Assert.InRange(paid, 3, states.Count - 1);
        foreach (var (progress, book) in states)
            Assert.Equal(Purse(book) < 500 ? bought : "1000 coins, 0 0 0 0 boosters, 0 pack, $0 $0", Revive(progress, book));
    }

    /// <summary>The shop changes while it is open: when the player buys a day without ads, and when that day is over.</summary>
    [Fact]
    public void The_open_shop_sells_the_removal_of_ads_only_while_there_are_ads()
    {
        Assert.False(Offers("No ads for good"));
        game.Stored.SetInt(AdManager.ForceAdsKey, 1);
        Assert.True(Offers("No ads for good"));
        Assert.False(Offers("Lives and coins"));
        Buy("tramloop_noads24h");
        Assert.Equal((false, true), (game.Test.Shows("No ads for good"), game.Test.Shows("Lives and coins")));
        game.MoveTo("2026-03-03 13:00");
        game.Test.Run(0.1);
        Assert.Equal((true, false), (game.Test.Shows("No ads for good"), game.Test.Shows("Lives and coins")));

        bool Offers(string name)
        {
            MenuTabs.instance!.GoTo(MenuTab.Shop);
            game.Test.Run(1);
            return game.Test.Shows(name);
        }
    }

    [Fact]
    public void A_store_that_cannot_be_reached_is_noticed_only_when_the_player_taps_a_price()
    {
        using var alone = new MenuWorld();
        alone.Test.World.Web.Trouble.SetAlways("store", CallOutcome.Offline);
        alone.OpenMenu();
        alone.WaitForTouch();
        alone.Test.Tap("Coins");
        alone.Test.Run(1);
        Assert.Contains(Ui.TopPage!.Body.GetAllBelow<Label>(), label => label.Text == "$3.99");
        alone.Test.Tap(Five);
        alone.Test.Run(0.5);
        Assert.True(alone.Test.Shows("Nothing was bought"));
    }

    /// <summary>The player has too few coins to continue a lost level, buys some, and is then asked again whether to continue.</summary>
    [Fact]
    public void Buying_missing_coins_leads_back_to_the_page_that_asked_for_them()
    {
        game.Stored.SetFloat("Player_Money", 0);
        PlayTo("lost level");
        foreach (var name in (string[])["Keep playing", Five, "Pay"])
        {
            game.Test.Tap(name);
            game.Test.Run(1.2);
        }
        game.Test.RunUntil(() => game.Test.Shows("Collect"), 3);
        game.Test.Run(1);
        game.Test.Tap("Collect");
        game.Test.Run(1);
        Assert.Equal(("Time's up!", true), (Ui.TopPage!.Owner.Name, Manager.instance!.gameEnd));
        game.Test.Tap("Keep playing");
        game.Test.Run(1);
        Assert.Equal((4750, false), (Coins, Manager.instance.gameEnd));
    }

    void PlayTo(string where)
    {
        if (where == "menu")
            return;
        MainControl.instance!.OpenLevel();
        game.Test.RunUntil(() => game.Scene == "Game" && Manager.instance is { seatPanel: not null }, 5);
        game.Test.Run(1);
        if (where == "level")
            return;
        Manager.instance!.gameEnd = true;
        GameManager.instance!.FailedGame();
        game.Test.Run(3);
    }

    (Dictionary<string, object> Progress, Dictionary<string, object> Book) Copy() => (new(game.Stored.All), new(Book.All));

    static bool Same(Dictionary<string, object> one, Dictionary<string, object> other) => one.Count == other.Count && !one.Except(other).Any();

    static int Purse(Dictionary<string, object> book) => (int)book.GetValueOrDefault("purse", 500);

    /// <summary>Starts the game again with these stored values, and describes what the player owns.</summary>
    static string Revive(Dictionary<string, object> progress, Dictionary<string, object> book)
    {
        var files = new Files();
        using var test = new TestWorld(MenuWorld.Fill(new(), progress), files: files);
        MenuWorld.Fill(files.OpenPreferences("store.db", _ => { }), book);
        ProductTests.BuildStore();
        var store = new SceneObject("Far away").Add<PracticeStore>();
        new SceneObject("Purchases").Add<VeskoPurchasing>(it => it.Store = store);
        test.Run(2);
        Assert.DoesNotContain(files.OpenPreferences("store.db", _ => { }).All.Keys,
            key => key.StartsWith("bill", StringComparison.Ordinal));
        var worth = LtvManager.GetInstance();
        var ads = NoAds.IsOwned ? ", no ads" : "";
        var boosters = new[] { Booster.Area, Booster.Jump, Booster.Freeze, Booster.Brush }.Select(NoADSControl.instance!.BoosterCount);
        return string.Create(CultureInfo.InvariantCulture, $"{IAPController.Instance!.Money} coins, {string.Join(' ', boosters)} boosters, "
            + $"{test.World.Preferences.GetInt("IAP_StarterPack_Counter")} pack, ${worth.LifeTimeRevenue} ${worth.IapLifetimeRevenue}{ads}");
    }
}
