using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Flow;

public sealed class PopupTests : IDisposable
{
    readonly MenuWorld game = new();
    readonly List<string> seen = [];

    public PopupTests() => game.OpenMenu();

    public void Dispose() => game.Dispose();

    bool CanTouch => game.Test.World.Touch.On;

    void A() => seen.Add("A");
    void B() => seen.Add("B");

    void Nothing()
    {
        seen.Add("nothing");
        game.Popups.NextFunction();
    }

    [Fact]
    public void Popups_open_one_after_the_other_and_inserted_ones_first()
    {
        game.Popups.AddFunction(Nothing);
        game.Popups.AddFunction(A);
        game.Popups.AddFunction(A);
        game.Popups.AddFunction(B);
        game.Popups.InsertFunction(() => seen.Add("offer 1"), 0);
        game.Popups.InsertFunction(() => seen.Add("offer 2"), 1);
        game.Popups.OnAnimationComplete += () => seen.Add("end");
        Assert.False(CanTouch);

        game.Test.RunUntil(() => seen.Count > 0, atMost: 0.7);
        game.Test.Run(0.45);
        Assert.False(CanTouch);
        game.Test.Run(0.1);
        Assert.True(CanTouch);

        for (var i = 0; i < 5; i++)
            game.Popups.NextFunction();
        Assert.Equal(["offer 1", "offer 2", "nothing", "A", "B", "end"], seen);
        game.Popups.NextFunction();
        Assert.Equal(6, seen.Count);
    }

    [Fact]
    public void A_popup_that_fails_is_skipped()
    {
        game.Test.ExpectError("FUNCTION error: PopupTests");
        game.Popups.AddFunction(Fail);
        game.Popups.AddFunction(B);
        game.Popups.NextFunction();
        Assert.Equal(["B"], seen);

        static void Fail() => throw new InvalidOperationException("It can't open.");
    }

    [Fact]
    public void Taking_over_the_menu_forgets_what_waits_and_gives_touches_back()
    {
        IAPController.Instance!.AddMoney(100);
        game.Popups.CalculateElement();
        game.Test.Frame();
        game.Popups.AddFunction(A);
        game.Popups.ResetMainAnim();
        Assert.True(CanTouch);
        game.Test.Run(1);
        Assert.Empty(seen);
        Assert.Equal((null, "1,100"), (Flying("Coins"), Coins));
    }

    [Fact]
    public void Without_animations_rewards_are_there_at_once()
    {
        RemoteConfig.GetInstance().Set("AnimationOn", "false");
        var keys = 0;
        game.Popups.Flights[RewardKind.Battle] = new(Art.Icon.Key, game.Test.Find("Play place")) { Landed = () => keys++ };
        game.Popups.OnAnimationComplete += () => seen.Add("end");
        game.Stored.SetInt("battleWaitingKey", 5);
        game.Popups.AddElement(new() { battle = 2 });
        game.Popups.AddElement(new() { battle = 3 });
        IAPController.Instance!.AddMoney(100);

        game.Popups.NextFunction();
        game.Popups.NextFunction();

        Assert.True(CanTouch);
        Assert.Equal((5, 0), (keys, game.Stored.GetInt("battleWaitingKey")));
        Assert.Equal(["end"], seen);
        game.Test.Run(1);
        Assert.Equal("1,100", Coins);
    }

    [Fact]
    public void Rewards_fly_in_as_one_sum_of_each_kind_while_nothing_can_be_touched()
    {
        game.WaitForTouch();
        IAPController.Instance!.AddMoney(100);
        IAPController.Instance!.AddMoney(50);
        game.Popups.AddElement(new() { jump = 2 });
        game.Popups.AddFunction(Nothing);
        game.Popups.NextFunction();

        game.Test.Frame();
        Assert.Equal("X150", Flying("Coins"));
        game.Test.RunUntil(() => Flying("Jump") != null, atMost: 0.6);
        Assert.Equal("X2", Flying("Jump"));
        while (Flying("Jump") != null && Flying("Coins") != null)
        {
            Assert.False(CanTouch, "A popup before them gives touches back after half a second, but not now.");
            game.Test.Frame();
        }
        game.Test.Run(1.5);
        Assert.True(CanTouch);
        Assert.Null(Flying("Jump"));
        Assert.Equal("1,150", Coins);
    }

    [Theory]
    [InlineData("true", "X100")]
    [InlineData("false", null)]
    public void One_reward_can_fly_in_before_those_that_wait(string isAnimated, string? text)
    {
        game.WaitForTouch();
        RemoteConfig.GetInstance().Set("AnimationOn", isAnimated);
        game.Popups.AddElement(new() { jump = 2 });
        game.Stored.SetFloat("Player_Money", 1100);
        game.Popups.AddElement_And_Play_Animation(new() { money = 100 });
        game.Test.Frame();
        Assert.Equal((text, text == null), (Flying("Coins"), CanTouch));
        game.Test.Run(2);
        Assert.Equal(("1,100", true, 2), (Coins, CanTouch, game.Popups.animationElementList.Single().jump));
    }

    string Coins => game.Test.Find("Coins").Get<Art.Counter>()!.Label.Text;

    /// <summary>The text on a reward in the air.</summary>
    string? Flying(string icon) => game.Popups.Owner.Child("Flying " + icon)?.Child("Label")?.Get<Label>()!.Text;

    [Fact]
    public void Keys_are_granted_one_by_one_as_they_land()
    {
        game.WaitForTouch();
        var keys = 0;
        game.Popups.Flights[RewardKind.Battle] = new(Art.Icon.Key, game.Test.Find("Play place")) { Landed = () => keys++ };
        game.Stored.SetInt("battleWaitingKey", 3);
        game.Popups.AddElement(new() { battle = 3 });
        game.Popups.NextFunction();

        while (keys < 3)
        {
            Assert.Equal(3, keys + game.Stored.GetInt("battleWaitingKey"));
            game.Test.Frame();
        }
        game.Test.Run(1);
        Assert.Equal((3, 0), (keys, game.Stored.GetInt("battleWaitingKey")));
    }
}
