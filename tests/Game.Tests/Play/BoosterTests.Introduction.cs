using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tests.Play;

// How boosters are introduced, and how the player gets more of them.
partial class BoosterTests
{
    [Fact]
    public void A_new_booster_is_explained_and_can_be_tried_for_free()
    {
        Play("green blue blue", ["0 pink", "18 green", "12 blue", "17 blue"], BoosterButtonControl.GetUnlockLevel(Booster.Jump),
            unknown: Booster.Jump);
        var home = Test.Find("Jump").Position;
        Test.Run(0.6);
        Assert.True(Level.gamePaused);
        // The second tap is an accident. It mustn't skip the next step, in which a hand points at the booster's button.
        var button = Test.CentreOf("Got it!");
        Test.Tap(button);
        Test.Run(0.15);
        Test.Tap(button);
        Test.Run(0.6);
        Assert.True(Level.gamePaused);
        Test.Tap("Jump");
        Test.Run(0.2);
        Assert.Equal((true, false), (Level.jump, Level.gamePaused));
        Test.Tap(finger.PointOf(18));
        Test.Run(1);
        Assert.Equal((false, 0, BoosterState.ForSale), (Level.jump, Store.BoosterCount(1), Bar.StateOf(1)));
        Assert.Equal((home, 1), (Test.Find("Jump").Position, Stored.GetInt("Booster_1")));
    }

    /// <summary>
    /// If the jump booster were explained earlier, the first passenger in line could walk to the seat on which the player wants to try it.
    /// </summary>
    [Fact]
    public void The_jump_booster_is_explained_once_nobody_can_walk_to_a_seat()
    {
        Play("blue green", ["8 blue", "18 green", "13 pink grey", "17 pink grey"], BoosterButtonControl.GetUnlockLevel(Booster.Jump),
            unknown: Booster.Jump);
        Test.Tap("Jump");
        Assert.Equal((false, false), (Level.jump, Level.gamePaused));
        Test.RunUntil(() => Level.gamePaused, 5, "The explanation");
        Assert.Equal((1, BoosterState.Free), (finger.Board.SeatedCount, Bar.StateOf(Booster.Jump)));
    }

    /// <summary>
    /// The freeze booster is explained only when the clock runs, a moment after the first move. The player may tap the button earlier.
    /// </summary>
    [Fact]
    public void A_tap_on_the_freeze_booster_before_its_explanation_does_not_waste_the_free_use()
    {
        Play("red green green", ["0 pink", "12 green", "16 red"], BoosterButtonControl.GetUnlockLevel(Booster.Freeze), unknown: Booster.Freeze);
        finger.Move(12, 13);
        Test.Run(0.2);
        Test.Tap("Freeze");
        Test.Run(0.6);
        Assert.Equal((true, false), (Level.gamePaused, Level.freezing));
        Test.Tap("Got it!");
        Test.Run(0.6);
        Test.Tap("Freeze");
        Test.Run(0.2);
        Assert.Equal((false, true, 0), (Level.gamePaused, Level.freezing, Store.BoosterCount(Booster.Freeze)));
    }

    [Fact]
    public void The_introduction_of_a_booster_waits_until_the_player_lets_go_of_a_seat()
    {
        Play("red green green", ["0 pink", "2 green", "21 red"], BoosterButtonControl.GetUnlockLevel(Booster.Freeze),
            unknown: Booster.Freeze);
        finger.Move(0, 5);
        Test.RunUntil(() => finger.Board.Seat(2).OnTheWayCount > 0, 5, "Somebody on the way");
        Test.Press(finger.PointOf(21));
        Test.MoveTo(finger.PointOf(22));
        Test.Run(3);
        Test.Release();
        Assert.Equal((2, null), (finger.Board.SeatAt(22), Page));
        Test.Run(1);
        Assert.Equal("Freeze", Page);
    }

    [Fact]
    public void The_level_is_paused_while_a_page_offers_boosters()
    {
        Play("red", ["12 green", "16 blue"]);
        Stored.SetFloat("Player_Money", 2300);
        Test.Tap("Jump");
        Test.Run(1.2);
        Assert.True(Level.gamePaused);
        Test.Tap("Buy 3");
        Test.Run(0.5);
        Assert.Equal((3, 50f, false), (Store.BoosterCount(Booster.Jump), Stored.GetFloat("Player_Money"), Level.gamePaused));

        Test.Tap("Freeze");
        Test.Run(1.2);
        Test.Tap("Buy 3");
        Test.Run(0.5);
        Assert.Equal((0, 50f, true), (Store.BoosterCount(Booster.Freeze), Stored.GetFloat("Player_Money"), Level.gamePaused));
        // The page in front sells coins. The page behind it still offers the booster that the player couldn't afford.
        for (var pages = 2; pages > 0; pages--)
        {
            Assert.True(Level.gamePaused);
            Test.Tap(Ui.TopPage!.CloseButton!.Owner);
            Test.Run(0.5);
        }
        finger.Move(12, 10);
        Assert.True(UIManager.instance!.IsClockRunning);
    }

    [Fact]
    public void Boosters_bought_in_a_level_count_as_new_until_the_next_move()
    {
        Play("red", ["12 green", "16 blue"]);
        Product.Grant("tramloop_starterpackbru");
        Assert.Equal((true, false), (NewBoosters.IsNew(Booster.Jump), NewBoosters.IsNew(Booster.Area)));
        finger.Move(12, 10);
        Assert.False(NewBoosters.IsNew(Booster.Jump));
    }
}
