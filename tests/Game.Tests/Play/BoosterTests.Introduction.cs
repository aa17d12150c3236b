using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tests.Play;

/// <summary>How players learn of boosters, and come by more of them.</summary>
partial class BoosterTests
{
    [Fact]
    public void A_new_booster_is_explained_found_and_tried_for_nothing()
    {
        Play("green blue blue", ["0 pink", "18 green", "12 blue", "17 blue"], BoosterButtonControl.GetUnlockLevel(Booster.Jump),
            unknown: Booster.Jump);
        var home = Test.Find("Jump").Position;
        Test.Run(0.6);
        Assert.True(Level.gamePaused);
        // Once too often.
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

    /// <summary>Else the seat to try it on is taken on foot meanwhile.</summary>
    [Fact]
    public void A_jump_is_explained_when_the_first_in_line_cannot_walk()
    {
        Play("blue green", ["8 blue", "18 green", "13 pink grey", "17 pink grey"], BoosterButtonControl.GetUnlockLevel(Booster.Jump),
            unknown: Booster.Jump);
        Test.Tap("Jump");
        Assert.Equal((false, false), (Level.jump, Level.gamePaused));
        Test.RunUntil(() => Level.gamePaused, 5, "The explanation");
        Assert.Equal((1, BoosterState.Free), (finger.Board.SeatedCount, Bar.StateOf(Booster.Jump)));
    }

    /// <summary>The clock has to run before freezing can be explained, and the button can be found by then.</summary>
    [Fact]
    public void Who_finds_the_freeze_before_its_explanation_keeps_the_free_one()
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
    public void The_introduction_of_a_booster_waits_while_the_finger_waits_for_a_seat()
    {
        Play("red green green", ["0 pink", "2 green", "21 red"], BoosterButtonControl.GetUnlockLevel(Booster.Freeze),
            unknown: Booster.Freeze);
        finger.Move(0, 5);
        Test.RunUntil(() => finger.Board.Seat(2).OnTheWay > 0, 5, "Somebody on the way");
        Test.Press(finger.PointOf(21));
        Test.MoveTo(finger.PointOf(22));
        Test.Run(3);
        Test.Release();
        Assert.Equal((2, null), (finger.Board.SeatAt(22), Page));
        Test.Run(1);
        Assert.Equal("Freeze", Page);
    }

    [Fact]
    public void An_offer_holds_the_level_until_it_is_closed()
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
        // First the shop for coins, and then the offer that was too dear.
        for (var pages = 2; pages > 0; pages--)
        {
            Assert.True(Level.gamePaused);
            Test.Tap(Ui.OpenPage!.Cross!.Owner);
            Test.Run(0.5);
        }
        finger.Move(12, 10);
        Assert.True(UIManager.instance!.IsClockRunning);
    }

    [Fact]
    public void What_was_bought_in_a_level_calls_for_attention_until_the_next_move()
    {
        Play("red", ["12 green", "16 blue"]);
        Product.Grant("tramloop_starterpackbru");
        Assert.Equal((true, false), (NewBoosters.IsNew(Booster.Jump), NewBoosters.IsNew(Booster.Area)));
        finger.Move(12, 10);
        Assert.False(NewBoosters.IsNew(Booster.Jump));
    }
}
