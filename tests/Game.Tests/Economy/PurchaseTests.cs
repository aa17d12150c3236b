using CoachHop.Game.Economy;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Economy;

/// <summary>A player in the menu has 5 dollars in the practice purse, and 1,000 coins.</summary>
public sealed class PurchaseTests : IDisposable
{
    readonly MenuWorld game = new();

    public PurchaseTests() => game.OpenMenu();

    public void Dispose() => game.Dispose();

    float Coins => game.Stored.GetFloat("Player_Money");
    VeskoPurchasing Shop => VeskoPurchasing.Instance!;

    void Buy(string product, string price)
    {
        Shop.OnPurchaseClicked(product);
        game.Test.RunUntil(() => game.Test.Shows("Practice store"));
        game.Test.Run(0.6);
        game.Test.Tap(price);
        game.Test.Run(2.5);
    }

    [Fact]
    public void What_is_paid_is_the_players_and_the_purse_is_not_endless()
    {
        game.Test.Run(1);
        game.Test.World.Culture = System.Globalization.CultureInfo.GetCultureInfo("en-US");
        Buy("tramloop_5kgold", "Pay $3.99");
        Assert.Equal(6000, Coins);
        Assert.True(LtvManager.GetInstance().IsBuyer);
        game.Test.Tap("Collect");
        game.Test.Run(2);
        Buy("tramloop_5kgold", "Pay $3.99");
        Assert.True(game.Test.Shows("Nothing was bought"));
        Assert.Equal(6000, Coins);
    }
}
