using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Economy;

/// <summary>A player has 1,000 coins, and 5 dollars in the practice purse.</summary>
public sealed class PurchaseTests : IDisposable
{
    const string Five = "tramloop_5kgold";

    readonly MenuWorld game = new();

    public PurchaseTests()
    {
        game.OpenMenu();
        game.Test.Run(1.5);
    }

    public void Dispose() => game.Dispose();

    float Coins => game.Stored.GetFloat("Player_Money");
    static VeskoPurchasing Shop => VeskoPurchasing.Instance!;
    Preferences Book => game.Test.World.Files.Values("store.db", _ => { });

    void Ask(string product)
    {
        Shop.OnPurchaseClicked(product);
        game.Test.RunUntil(() => game.Test.Shows("Practice store"), 2);
        game.Test.Run(0.6);
    }

    void Buy(string product)
    {
        Ask(product);
        game.Test.Tap("Pay");
        game.Test.Run(2.5);
    }

    [Fact]
    public void What_is_paid_is_the_players_and_the_purse_is_not_endless()
    {
        Ask(Five);
        game.Test.Tap("Close");
        game.Test.Run(2.5);
        Assert.Equal((1000, false), (Coins, Ui.IsAnyPageOpen));
        Buy(Five);
        Assert.Equal((6000, true), (Coins, GameController.instance!.IsBuyer));
        game.Test.Tap("Collect");
        game.Test.Run(2);
        Buy(Five);
        Assert.True(game.Test.Shows("Nothing was bought"));
        Assert.Equal(6000, Coins);
        game.MoveTo("2026-03-10 12:00");
        game.Test.Tap("OK");
        game.Test.Run(1);
        Buy(Five);
        Assert.Equal(11000, Coins);
    }

    /// <param name="seconds">Until the player knows.</param>
    [Theory]
    [InlineData(Turn.Late, 13.5, 6000, "Collect")]
    [InlineData(Turn.Fails, 2, 1000, "Nothing was bought")]
    [InlineData(Turn.Offline, 2, 1000, "Nothing was bought")]
    [InlineData(Turn.Lost, 22, 1000, "The store doesn't answer")]
    public void Whatever_the_store_does_the_player_gets_on(Turn turn, double seconds, int coins, string page)
    {
        game.Test.World.Web.Trouble.Then("store", turn);
        Shop.OnPurchaseClicked(Five);
        game.Test.Run(1);
        if (turn != Turn.Offline)
            game.Test.Tap("Pay");
        game.Test.Run(seconds);
        Assert.Equal((coins, true), (Coins, game.Test.Shows(page)));
        // What was paid for comes at the next start.
        Assert.Equal(turn is Turn.Lost or Turn.Late ? 6000 : 1000, Revive(new(game.Stored.All), new(Book.All)).Coins);
    }

    /// <summary>The game dies after every frame in which a file has changed, or between the two files.</summary>
    [Theory]
    [InlineData("menu")]
    [InlineData("level")]
    [InlineData("lost level")]
    public void A_killed_game_loses_no_purchase_and_gives_none_twice(string where)
    {
        if (where != "menu")
        {
            MainControl.instance!.OpenLevel();
            game.Test.RunUntil(() => game.Scene == "Game" && Manager.instance is { seatPanel: not null }, 5);
            game.Test.Run(1);
        }
        if (where == "lost level")
        {
            Manager.instance!.gameEnd = true;
            GameManager.instance!.FailedGame();
            game.Test.Run(3);
        }
        Ask(Five);
        game.Test.Tap("Pay");
        var states = new List<(Dictionary<string, object> Progress, Dictionary<string, object> Book)> { Copy() };
        for (var frames = 0; frames < 150; frames++)
        {
            game.Test.Frame();
            var (before, now) = (states[^1], Copy());
            if (Same(before.Progress, now.Progress) && Same(before.Book, now.Book))
                continue;
            // The store writes first.
            states.Add((before.Progress, now.Book));
            states.Add(now);
        }
        var paid = states.Count(state => Purse(state.Book) < 500);
        Assert.InRange(paid, 3, states.Count - 1);
        foreach (var (progress, book) in states)
        {
            var (coins, revenue) = Revive(progress, book);
            Assert.Equal(Purse(book) < 500 ? (6000, 3.99f) : (1000, 0), (coins, revenue));
        }
    }

    (Dictionary<string, object> Progress, Dictionary<string, object> Book) Copy() => (new(game.Stored.All), new(Book.All));

    static bool Same(Dictionary<string, object> one, Dictionary<string, object> other) => one.Count == other.Count && !one.Except(other).Any();

    static int Purse(Dictionary<string, object> book) => (int)book.GetValueOrDefault("purse", 500);

    /// <summary>Starts anew with what was stored.</summary>
    static (float Coins, float Revenue) Revive(Dictionary<string, object> progress, Dictionary<string, object> book)
    {
        var files = new Files();
        using var test = new TestWorld(Fill(new(), progress), files: files);
        Fill(files.Values("store.db", _ => { }), book);
        ProductTests.BuildStore();
        var store = new SceneObject("Far away").Add<PracticeStore>();
        new SceneObject("Purchases").Add<VeskoPurchasing>(it => it.Store = store);
        test.Run(2);
        Assert.DoesNotContain(files.Values("store.db", _ => { }).All.Keys, key => key.StartsWith("bill", StringComparison.Ordinal));
        return (IAPController.Instance!.Money, LtvManager.GetInstance().LifeTimeRevenue);
    }

    static Preferences Fill(Preferences stored, Dictionary<string, object> values)
    {
        foreach (var (key, value) in values)
        {
            if (value is int number)
                stored.SetInt(key, number);
            else if (value is float real)
                stored.SetFloat(key, real);
            else
                stored.SetString(key, (string)value);
        }
        return stored;
    }
}
