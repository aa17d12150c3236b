using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Play;

/// <summary>Checks the important passenger, who thanks the player with coins.</summary>
public sealed class VipTests : FingerTests
{
    /// <summary>
    /// Counted from the middle of the line, the first ordinary passenger becomes the important one. There is none if the player has lost
    /// the level before, or if the prize is negative.
    /// </summary>
    [Theory]
    [InlineData("red red red red red", 0, "2")]
    [InlineData("red red elderly driver blue red", 0, "4")]
    [InlineData("red elderly", 0, "")]
    [InlineData("red red red", 1, "")]
    [InlineData("red red red", 0, "", "-5")]
    public void Chosen_levels_have_at_most_one_important_passenger(string line, int losses, string expected, string prize = "25")
    {
        RemoteConfig.GetInstance().Set("VipPrize", prize);
        RemoteConfig.GetInstance().Set("Vip", "true");
        RemoteConfig.GetInstance().Set("VipIdList", $"7,?,{lastId + 1}");
        finger.Test.World.Preferences.SetInt("LevelAgain", losses);
        finger.Play(Design(line, "12 green"));
        var passengers = Enumerable.Range(0, Level.customerControl.WaitingCount);
        Assert.Equal(expected, string.Join(' ', passengers.Where(number => Level.customerControl.Passenger(number)!.vip)));
    }

    /// <summary>
    /// Players can leave a level for free before the first move. They mustn't be able to come back and be paid again and again.
    /// </summary>
    [Fact]
    public void An_important_passenger_pays_only_once_in_a_level()
    {
        RemoteConfig.GetInstance().Set("Vip", "true");
        RemoteConfig.GetInstance().Set("VipIdList", $"{lastId + 1}");
        finger.Play(Design("red", "12 red", "3 blue"));
        Test.RunUntil(() => Page == "Thank you!", 10, "The thanks");
        Test.Run(1.1);
        Test.Tap("+25 coins");
        Test.RunUntil(() => Page == null, 5, "The end of the thanks");
        Assert.Equal(1025, GameManager.instance!.money);

        finger.Play(lastId);
        Assert.False(Level.customerControl.Passenger(0)!.vip);
    }

    [Fact]
    public void The_thanks_of_an_important_passenger_do_not_interrupt_a_drag()
    {
        RemoteConfig.GetInstance().Set("Vip", "true");
        RemoteConfig.GetInstance().Set("VipIdList", $"{lastId + 1}");
        finger.Play(Design("red", "12 red", "3 blue"));
        Test.Press(finger.PointOf(3));
        Test.MoveTo(finger.PointOf(2), 10);
        Assert.Null(Page);
        Test.Release();
        Test.Run(0.5);
        Assert.Equal(("Thank you!", 2), (Page, finger.Board.Seat(1).AnchorCell));
    }
}
