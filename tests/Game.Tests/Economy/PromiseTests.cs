using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Economy;

/// <summary>
/// Before a payment, pages must promise exactly the things that the player will get. In these tests, the player has 1,000 coins, and 5
/// dollars of play money to buy products with.
/// </summary>
public sealed class PromiseTests : IDisposable
{
    readonly MenuWorld game = new();

    // On this date, the menu offers the treasure tower, whose steps can be taken or bought one after the other.
    public PromiseTests() => game.MoveTo("2026-03-03 12:00");

    public void Dispose() => game.Dispose();

    string Coins => game.Test.Find("Coins").Get<Counter>()!.Label.Text;
    bool IsCoinFlying => game.Test.Shows($"Flying {Icon.Coins}");

    static string[] Lines => [.. Ui.TopPage!.Owner.GetAllBelow<Label>().Select(label => label.Text)];

    void Tap(params string[] names)
    {
        foreach (var name in names)
        {
            game.Test.Tap(name);
            game.Test.Run(2.5);
        }
    }

    /// <param name="keys">Keys that the player has won for the battle pass. Three keys complete its first stage.</param>
    [Theory]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void The_battle_pass_promises_a_stage_only_to_players_who_will_get_one(int keys, bool hasStage)
    {
        game.OpenMenu(level: 40);
        for (; keys > 0; keys--)
            BattlePass.AddBattleKey();
        game.WaitForTouch();
        Tap("battlepass");
        foreach (var (button, shown) in ((string, string)[])
            [("Activate", "Vori Dore"), (PassOffer.ProductId, "Vori Dore"), ("Pay", "Thank you! It's all yours.")])
        {
            Tap(button);
            Assert.Contains(shown, Lines);
            Assert.Equal(hasStage, Lines.Contains("1 stage"));
        }
        Assert.Equal((true, 1), (BattlePass.IsPremium, BattlePass.CurrentStage));
    }

    [Fact]
    public void The_coin_counter_adds_coins_from_the_treasure_tower_only_when_they_have_flown_in()
    {
        game.OpenMenu(level: 40);
        Ladder.Climb();
        game.WaitForTouch();
        Tap("ladder", "tramloop_ladder2_offer1", "Pay", "Collect");
        game.Test.Tap("Close");
        game.Test.RunUntil(() => IsCoinFlying, 5, "The coins");
        Assert.Equal("1,000", Coins);
        game.Test.RunUntil(() => !IsCoinFlying, 5);
        game.Test.Run(1);
        Assert.Equal("2,500", Coins);
    }

    /// <summary>The player buys coins on the lives page, which counts them immediately, and pays for new lives with them.</summary>
    [Fact]
    public void Coins_that_a_page_has_already_counted_do_not_fly_in_again()
    {
        game.OpenMenu(level: 10);
        game.WaitForTouch();
        game.Stored.SetFloat("Player_Money", 100);
        game.Hearts.RemoveHeart();
        Tap("Lives", "Refill", "tramloop_1kgold", "Pay", "Collect");
        Assert.Equal("1,100", MoneyGauge.Instance.Counter.Label.Text);
        game.Test.Tap("Refill");
        for (var frames = 0; frames < 200; frames++)
        {
            game.Test.RunFrame();
            Assert.False(IsCoinFlying);
        }
        Assert.Equal(("200", 5), (Coins, game.Hearts.Count));
    }

    [Fact]
    public void A_bundle_says_before_the_payment_at_which_level_its_boosters_unlock()
    {
        game.OpenMenu(level: 18);
        game.WaitForTouch();
        VeskoPurchasing.Instance!.OnPurchaseClicked("tramloop_minibundlebru");
        game.Test.Run(2);
        Assert.Equal("Lv. 25", Assert.Single(Lines, line => line.StartsWith("Lv.", StringComparison.Ordinal)));
        Tap("Pay");
        Assert.DoesNotContain("Lv. 25", Lines);
    }

    [Fact]
    public void A_permanent_purchase_that_the_player_has_already_made_costs_nothing()
    {
        game.OpenMenu(level: 10);
        foreach (var price in (string[])["Pay $4.49", "Pay $0.00"])
        {
            game.WaitForTouch();
            VeskoPurchasing.Instance!.OnPurchaseClicked("tramloop_starterpack");
            game.Test.Run(2);
            Assert.Contains(price, Lines);
            Tap("Pay");
            Ui.ClosePages();
            game.Test.Run(4);
        }
    }

    [Fact]
    public void A_player_without_enough_play_money_reads_when_there_will_be_more()
    {
        game.OpenMenu();
        // The player gets the first play money when first opening the practice shop, and more every week after that.
        foreach (var (moment, left) in ((string, string)[])[("2026-03-03 12:00", "6d 23h"), ("2026-03-05 12:30", "4d 23h")])
        {
            game.MoveTo(moment);
            game.Test.Run(4);
            VeskoPurchasing.Instance!.OnPurchaseClicked("tramloop_10kgold");
            game.Test.Run(1);
            Assert.Contains($"You get $5.00 every week, next in {left}.", Lines);
            Tap("Close");
        }
    }
}
