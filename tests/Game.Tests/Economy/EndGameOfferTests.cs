using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Economy;

/// <summary>Offers to a player who has lost a level or lacks lives.</summary>
public sealed class EndGameOfferTests : IDisposable
{
    const string Gold = "Special gold pack", Large = "Large bundle";

    readonly MenuWorld game = new();

    // This date is a Wednesday. Which offers there are depends on the weekday.
    public EndGameOfferTests() => game.MoveTo("2026-03-04 12:00");

    public void Dispose() => game.Dispose();

    /// <summary>Opens the menu and loses the next level, which the player can continue for 250 coins.</summary>
    void Lose(float coins, params int[] offers)
    {
        game.OpenMenu(level: 45);
        if (offers.Length > 0)
            Assets.EndGameOffers.offers = [.. offers];
        game.Stored.SetFloat("Player_Money", coins);
        game.Test.Open("Game");
        game.Test.RunUntil(() => Manager.instance is { seatPanel: not null, busMoving: false }, 10);
        Manager.instance!.gameEnd = true;
        GameManager.instance!.FailedGame();
        game.Test.Run(3);
        game.Test.MoveTo(new(0, 900));
    }

    void Buy(string product)
    {
        game.Test.Tap(product);
        game.Test.Run(1);
        game.Test.Tap("Pay");
        game.Test.Run(2.5);
        game.Test.Tap("Collect");
        game.Test.Run(1);
    }

    /// <summary>The name of the offer that the player sees. Null while one offer takes the place of another.</summary>
    string? Shown()
    {
        var offers = game.Test.Find("Offers");
        return offers.GetAllBelow<Plate>().Select(plate => plate.Owner).FirstOrDefault(card => card.Parent!.Name == "Offer"
            && Math.Abs(card.Position.X - offers.Position.X) < 10)?.Name;
    }

    [Theory]
    [InlineData("2026-03-04", 45, 500, 900f, "0 5")]
    [InlineData("2026-03-04", 45, 3000, 900f, "5 1")]
    [InlineData("2026-03-04", 45, 500, 2500f, "5 1")] // The price is too high for the gold pack.
    [InlineData("2026-03-04", 15, 500, 900f, "0")]
    [InlineData("2026-03-04", 14, 500, 900f, "")]
    [InlineData("2026-03-06", 45, 500, null, "7 3")]
    [InlineData("2026-07-01", 45, 3000, 900f, "8 5")]
    public void An_offer_that_helps_immediately_comes_before_the_others(string day, int level, float coins, float? price, string offers)
    {
        game.MoveTo(day + " 12:00");
        game.OpenMenu(level);
        game.Stored.SetFloat("Player_Money", coins);
        Assert.Equal(offers, string.Join(' ', EndGameOffers.Choose(price)));
        // Settings that name unknown offers must not keep the player from playing.
        Assets.EndGameOffers.offers.InsertRange(0, [-1, 99]);
        Assert.Equal(offers, string.Join(' ', EndGameOffers.Choose(price)));
        Assets.EndGameOffers.maxOfferCount = 0;
        Assert.Empty(EndGameOffers.Choose(price));
    }

    [Fact]
    public void Coins_bought_after_a_lost_level_can_pay_for_continuing_it_immediately()
    {
        Lose(coins: 200, EndGameOffers.GoldNumber, EndGameOffers.PassNumber);
        Assert.Equal(Gold, Shown());
        Buy("tramloop_specialgoldpack");
        Assert.Equal((2200, "Vori Dore"), (IAPController.Instance!.Money, Shown()));
        game.Test.Tap("Keep playing");
        game.Test.Run(1);
        Assert.Equal((1950, false), (IAPController.Instance.Money, Manager.instance!.gameEnd));
    }

    [Fact]
    public void Offers_alternate_and_follow_swipes_and_the_gold_pack_disappears_after_a_minute()
    {
        Lose(coins: 200);
        game.Test.RunUntil(() => Shown() == Large, 5, "The second offer");
        // The offer shows its boosters, five of each kind.
        Assert.Equal(4, game.Test.Find(Large).GetAllBelow<Label>().Count(label => label.Text == "x5"));
        game.Test.RunUntil(() => Shown() == Gold, 5, "The first one again");

        var middle = game.Test.CentreOf("Offers");
        void Swipe(float way) => game.Test.Drag(middle, middle + new Vector2(way, 0), 0.12);
        Swipe(-140);
        game.Test.Run(0.5);
        Assert.Equal(Large, Shown());
        Swipe(-140);
        game.Test.Run(0.5);
        Assert.Equal(Large, Shown());
        game.Test.Press(middle);
        game.Test.Run(6);
        game.Test.Release();
        Assert.Equal(Large, Shown());
        game.Test.World.Input.TurnWheel(1);
        game.Test.Run(0.5);
        Assert.Equal(Gold, Shown());

        game.Test.MoveTo(new(0, 900));
        game.Test.Run(50);
        Assert.False(game.Test.Shows(Gold));
    }

    /// <summary>
    /// The player is about to tap the price of one offer when another offer takes its place. The price buttons of both are at the same
    /// point.
    /// </summary>
    [Fact]
    public void A_tap_meant_for_one_offer_does_not_buy_the_one_that_replaces_it()
    {
        Lose(coins: 200);
        var price = game.Test.CentreOf("tramloop_specialgoldpack");
        game.Test.RunUntil(() => Shown() != Gold, 5, "The second offer");
        game.Test.RunUntil(() => Shown() == Large, 1);
        game.Test.Tap(price);
        game.Test.Run(1);
        Assert.Equal("Time's up!", Ui.TopPage!.Title!.Text);
        // As long as the pointer is on an offer, the next one doesn't replace it.
        game.Test.Run(6);
        Assert.Equal(Large, Shown());
        game.Test.Tap(price);
        game.Test.Run(1);
        Assert.True(game.Test.ShowsText(Large) && Ui.TopPage!.Title!.Text == "Practice shop");
    }

    [Fact]
    public void A_battle_pass_bought_after_a_lost_level_lets_the_player_continue_that_level()
    {
        Lose(coins: 200, EndGameOffers.PassNumber);
        Buy(PassOffer.ProductId);
        Assert.Equal((true, false, false), (BattlePass.IsPremium, Manager.instance!.gameEnd, game.Test.Shows("Time's up!")));
        Assert.InRange(UIManager.instance!.totalSeconds, 40, 1000);
    }
}
