using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Economy;

/// <summary>What the player reads before he pays is what comes. He has 1,000 coins, and 5 dollars in the practice purse.</summary>
public sealed class PromiseTests : IDisposable
{
    readonly MenuWorld game = new();

    // The tower is open.
    public PromiseTests() => game.MoveTo("2026-03-03 12:00");

    public void Dispose() => game.Dispose();

    string Coins => game.Test.Find("Coins").Get<Counter>()!.Label.Text;
    bool IsCoinFlying => game.Test.Shows($"Flying {Icon.Coins}");

    static string[] Lines => [.. Ui.OpenPage!.Owner.AllBelow<Label>().Select(label => label.Text)];

    void Tap(params string[] names)
    {
        foreach (var name in names)
        {
            game.Test.Tap(name);
            game.Test.Run(2.5);
        }
    }

    /// <param name="keys">Three complete the first stage.</param>
    [Theory]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void The_pass_promises_a_stage_only_to_whom_it_gives_one(int keys, bool hasStage)
    {
        game.OpenMenu(level: 40);
        for (; keys > 0; keys--)
            BattlePass.AddBattleKey();
        game.WaitForTouch();
        Tap("battlepass");
        foreach (var (button, shown) in ((string, string)[])
            [("Activate", "Vori Dore"), (PassOffer.Product, "Vori Dore"), ("Pay", "Thank you! It's all yours.")])
        {
            Tap(button);
            Assert.Contains(shown, Lines);
            Assert.Equal(hasStage, Lines.Contains("1 stage"));
        }
        Assert.Equal((true, 1), (BattlePass.IsPremium, BattlePass.Level));
    }

    [Fact]
    public void Coins_from_the_tower_are_counted_when_they_land()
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

    /// <summary>The player sees them on the way, and pays with them.</summary>
    [Fact]
    public void Coins_that_a_page_has_counted_do_not_come_twice()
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
            game.Test.Frame();
            Assert.False(IsCoinFlying);
        }
        Assert.Equal(("200", 5), (Coins, game.Hearts.Count));
    }

    [Fact]
    public void A_bundle_says_from_which_level_on_its_boosters_can_be_used_until_it_is_paid()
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
    public void An_empty_purse_says_when_it_fills()
    {
        game.OpenMenu();
        // It is full from the first look into it.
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
