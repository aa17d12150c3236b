using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Economy;

// Purchases that the store restores.
partial class PurchaseTests
{
    /// <summary>A player who has lost all progress can get the removal of ads back without paying for it again.</summary>
    [Fact]
    public void A_permanent_purchase_can_be_restored_after_all_progress_is_lost()
    {
        Buy(NoAdsForGood);
        using var again = new MenuWorld(files: game.Test.World.Files);
        again.Test.World.Web.Trouble.SetNext("store", CallOutcome.Lost);
        again.OpenMenu();
        again.WaitForTouch();
        Assert.False(NoAds.IsOwned);
        foreach (var (name, seconds) in ((string, double)[])[("Settings", 1), ("Restore purchases", 22), ("OK", 1), ("Restore purchases", 3)])
        {
            again.Test.Tap(name);
            again.Test.Run(seconds);
        }
        Assert.Equal((true, 1000), (NoAds.IsOwned, IAPController.Instance!.Money));
    }

    [Fact]
    public void Buying_a_permanent_product_again_costs_nothing()
    {
        Buy(NoAdsForGood);
        game.Test.Tap("Collect");
        game.Test.Run(2);
        Buy(NoAdsForGood);
        Assert.Equal("Your purchases", Ui.TopPage?.Title!.Text);
    }

    /// <summary>The answer to the payment gets lost, and the store can't be reached when the player restores purchases.</summary>
    [Fact]
    public void A_restore_that_fails_brings_no_goods()
    {
        game.Test.World.Web.Trouble.SetNext("store", CallOutcome.Lost);
        Buy(Five);
        game.Test.Run(20);
        game.Test.Tap("OK");
        game.Test.Run(1);
        game.Test.World.Web.Trouble.SetNext("store", CallOutcome.Offline);
        Shop._RestorePurchase();
        game.Test.Run(3);
        Assert.Equal((1000, true), (Coins, game.Test.ShowsText("The store can't be reached right now.")));
    }
}
