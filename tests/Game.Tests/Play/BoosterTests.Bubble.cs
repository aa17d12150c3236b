using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Play;

// The bubble that offers a booster for a rewarded ad when the player has tried a level several times without a win.
partial class BoosterTests
{
    [Theory]
    [InlineData("Bubble", "booster_offer_appeared booster_offer_clicked")]
    [InlineData("Pay", "booster_offer_appeared booster_offer_gone")]
    [InlineData("Buy 3", "booster_offer_appeared booster_offer_gone")]
    public void The_bubble_gives_a_free_booster_for_an_ad_and_bursts_after_a_purchase(string tapped, string reports)
    {
        WaitForBubble();
        if (tapped == "Pay")
            VeskoPurchasing.Instance!.OnPurchaseClicked("tramloop_1kgold");
        else if (tapped == "Buy 3")
        {
            Stored.SetFloat("Player_Money", 9000);
            Test.Tap("Freeze");
        }
        Test.Run(1);
        Test.Tap(tapped);
        if (tapped == "Bubble")
        {
            Test.RunUntil(() => Test.Shows("Claim"), 15, "The end of the film");
            Assert.Equal((BoosterState.Free, 1), (Bar.StateOf(Booster.Jump), Stored.GetInt("RewardedBooster_DailyCount")));
        }
        else
        {
            Test.Run(2);
            Assert.False(Test.Shows("Bubble"));
        }
        Assert.Equal(reports, string.Join(' ', EventSink.Current.RecentEvents.Where(sent => sent.Name.StartsWith("booster_offer")).Select(sent => sent.Name).Distinct()));
    }

    /// <summary>The bubble floats over the seats for 20 seconds while the player goes on with the level.</summary>
    [Fact]
    public void Seats_behind_the_bubble_can_be_dragged_and_jumped_onto()
    {
        // The pink seat blocks the door, so that nobody gets in.
        WaitForBubble(from: 17, to: 16);
        var bubble = Test.Find("Bubble");
        Test.Drag(Hide(16), finger.PointOf(6));
        Assert.Equal((6, false), (finger.Board.Seat(3).AnchorCell, Level.gamePaused));

        Stored.SetInt("Booster_Free_1", 1);
        Test.Tap(Bar.Owner.Child("Jump")!);
        Test.Tap(Hide(18));
        Test.Run(2);
        Assert.Equal((0, true, false), (Stored.GetInt("Booster_Free_1"), finger.Board.Seat(1).IsFull, Level.gamePaused));

        Vector2 Hide(int cell)
        {
            Test.World.Tweens.Kill(bubble.Box!);
            bubble.Position = new(finger.PointOf(cell), 0);
            return finger.PointOf(cell);
        }
    }

    /// <summary>
    /// The player buys coins, and then taps the bubble to watch an ad. The coins arrive before the game knows how the ad has ended.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_purchase_that_arrives_during_the_ad_does_not_take_away_the_booster(bool isWatched)
    {
        WaitForBubble();
        Stored.SetInt(HouseAds.BehaviourKey, (int)AdBehaviour.Forgetful);
        Test.World.Web.Trouble.Lateness = 4;
        Test.World.Web.Trouble.SetNext("store", CallOutcome.Late);
        VeskoPurchasing.Instance!.Store.Buy("tramloop_1kgold");
        Test.Run(1);
        Test.Tap("Pay");
        Test.Run(1);
        Test.Tap("Bubble");
        Test.RunUntil(() => Test.Shows("Film"), 10, "The film");
        if (!isWatched)
            Test.Hit(Key.Escape);
        Test.Run(7);
        // The ad service never reports the end of this ad, so the player taps the bubble again.
        Test.Tap("Bubble");
        Test.RunUntil(() => !Test.Shows("Bubble"), 7, "The end of the bubble");
        Assert.Equal(isWatched ? BoosterState.Free : BoosterState.ForSale, Bar.StateOf(Booster.Jump));
    }

    /// <summary>Begins a level after three tries without a win, moves a seat to start the clock, and waits for the bubble.</summary>
    void WaitForBubble(int from = 0, int to = 1)
    {
        finger.Dispose();
        finger = new(remote: ("RewardedBoosterSettings", """
            {"isActive":true,"startLevel":20,"tryToPass":3,"dailyCount":5,"levelFrequency":3,"animationLifeTime":20,"animationStartTime":20,
             "maxBooster":1,"maxGold":-1,"boosterList":[1]}
            """));
        Stored.SetInt("RewardedBooster_Count", 3);
        Play("green blue blue", ["0 pink", "18 green", "12 blue", "17 blue"]);
        Test.Run(25);
        Assert.False(Test.Shows("Bubble"));
        finger.Move(from, to);
        Test.RunUntil(() => Test.Shows("Bubble"), 21, "The bubble");
        Test.Run(1);
    }
}
