using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Economy;

/// <summary>What is offered to somebody who has lost a level or lacks lives.</summary>
public sealed class EndGameOfferTests : IDisposable
{
    const string Gold = "Special gold pack", Large = "Large bundle";

    readonly MenuWorld game = new();

    // A Wednesday.
    public EndGameOfferTests() => game.MoveTo("2026-03-04 12:00");

    public void Dispose() => game.Dispose();

    /// <summary>Opens the menu and loses the next level, where going on costs 250 coins.</summary>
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

    /// <summary>The name of the offer in the middle, unless they are moving.</summary>
    string? Shown()
    {
        var offers = game.Test.Find("Offers");
        return offers.AllBelow<Plate>().Select(plate => plate.Owner).FirstOrDefault(card => card.Parent!.Name == "Offer"
            && Math.Abs(card.Position.X - offers.Position.X) < 10)?.Name;
    }

    [Theory]
    [InlineData("2026-03-04", 45, 500, 900f, "0 5")]
    [InlineData("2026-03-04", 45, 3000, 900f, "5 1")]
    [InlineData("2026-03-04", 45, 500, 2500f, "5 1")] // The pack wouldn't suffice.
    [InlineData("2026-03-04", 15, 500, 900f, "0")]
    [InlineData("2026-03-04", 14, 500, 900f, "")]
    [InlineData("2026-03-06", 45, 500, null, "7 3")]
    [InlineData("2026-07-01", 45, 3000, 900f, "8 5")]
    public void What_helps_comes_first_and_then_what_ends_soonest(string day, int level, float coins, float? price, string offers)
    {
        game.MoveTo(day + " 12:00");
        game.OpenMenu(level);
        game.Stored.SetFloat("Player_Money", coins);
        Assert.Equal(offers, string.Join(' ', EndGameOffers.Choose(price)));
        // Whatever the settings say, nobody is kept from playing.
        Assets.EndGameOffers.offers.InsertRange(0, [-1, 99]);
        Assert.Equal(offers, string.Join(' ', EndGameOffers.Choose(price)));
        Assets.EndGameOffers.maxOfferCount = 0;
        Assert.Empty(EndGameOffers.Choose(price));
    }

    [Fact]
    public void Coins_are_offered_for_a_minute_and_pay_for_going_on_at_once()
    {
        Lose(coins: 200, EndGameOffers.Gold, EndGameOffers.Pass);
        Assert.Equal(Gold, Shown());
        Buy("tramloop_specialgoldpack");
        Assert.Equal((2200, "Vori Dore"), (IAPController.Instance!.Money, Shown()));
        game.Test.Tap("Keep playing");
        game.Test.Run(1);
        Assert.Equal((1950, false), (IAPController.Instance.Money, Manager.instance!.gameEnd));
    }

    [Fact]
    public void Offers_pass_by_themselves_and_follow_the_finger()
    {
        Lose(coins: 200);
        game.Test.RunUntil(() => Shown() == Large, 5, "The second offer");
        // All that is in it can be seen: coins, and five of each booster.
        Assert.Equal(4, game.Test.Find(Large).AllBelow<Label>().Count(label => label.Text == "x5"));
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
        game.Test.World.Input.WheelTurned(1);
        game.Test.Run(0.5);
        Assert.Equal(Gold, Shown());

        game.Test.MoveTo(new(0, 900));
        game.Test.Run(50);
        Assert.False(game.Test.Shows(Gold));
    }

    /// <summary>Two offers have their prices in one place. The hand was on its way to the first when the second came.</summary>
    [Fact]
    public void What_takes_the_place_of_an_offer_is_not_bought_for_it()
    {
        Lose(coins: 200);
        var price = game.Test.CentreOf("tramloop_specialgoldpack");
        game.Test.RunUntil(() => Shown() != Gold, 5, "The second offer");
        game.Test.RunUntil(() => Shown() == Large, 1);
        game.Test.Tap(price);
        game.Test.Run(1);
        Assert.Equal("Time's up!", Ui.OpenPage!.Title!.Text);
        // It stays for as long as the pointer does.
        game.Test.Run(6);
        Assert.Equal(Large, Shown());
        game.Test.Tap(price);
        game.Test.Run(1);
        Assert.True(game.Test.Reads(Large) && Ui.OpenPage!.Title!.Text == "Practice shop");
    }

    [Fact]
    public void A_pass_bought_on_a_lost_level_gives_the_level_back()
    {
        Lose(coins: 200, EndGameOffers.Pass);
        Buy(PassOffer.Product);
        Assert.Equal((true, false, false), (BattlePass.IsPremium, Manager.instance!.gameEnd, game.Test.Shows("Time's up!")));
        Assert.InRange(UIManager.instance!.totalSeconds, 40, 1000);
    }
}
