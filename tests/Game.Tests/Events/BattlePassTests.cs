using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation.Saved;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Events;

public sealed partial class BattlePassTests : IDisposable
{
    readonly MenuWorld game = new();

    public BattlePassTests()
    {
        game.MoveTo("2026-03-10 12:00");
        game.OpenMenu(level: 40);
    }

    static float Money => IAPController.Instance!.Money;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Keys_complete_one_stage_after_the_other_and_then_fill_the_bank()
    {
        Add(2);
        Assert.Equal((0, 2, RewardState.Locked), (BattlePass.Level, BattlePass.Key, BattlePass.StateOf(0, false)));
        Add(1);
        Assert.Equal((1, 0, RewardState.Ready, RewardState.Locked),
            (BattlePass.Level, BattlePass.Key, BattlePass.StateOf(0, false), BattlePass.StateOf(0, true)));
        Assert.Equal(100, BattlePass.Claim(0, false).money);
        Assert.Equal(0, BattlePass.Claim(0, false).money);
        Assert.Equal(0, BattlePass.Claim(1, false).heartTime);
        Assert.Equal(1100, Money);

        Add(300);
        Assert.Equal((31, true, 30), (BattlePass.Stages, BattlePass.IsRoadDone, BattlePass.Waiting));
        Assert.InRange(BattlePass.Bank, 60, 70);
    }

    [Fact]
    public void Keys_of_won_levels_fly_to_the_road_one_by_one()
    {
        BattlePass.AddKeys(4);
        game.Popups.OpenAnew();
        game.Test.RunUntil(() => BattlePass.WaitingKeys == 2, atMost: 30, "The second key");
        Assert.Equal((0, 2), (BattlePass.Level, BattlePass.Key));
        game.Test.RunUntil(() => BattlePass.WaitingKeys == 0, atMost: 5, "The last key");
        Assert.Equal((1, 1), (BattlePass.Level, BattlePass.Key));
    }

    /// <summary>The first prize of the pass is the pass itself, so nothing waits there.</summary>
    [Theory]
    [InlineData(true, "")]
    [InlineData(true, """{"premiumItems":[2]}""")] // The publisher has thought of it.
    [InlineData(false, "")] // It was bought, and taken away while the clock was wrong.
    public void A_pass_that_comes_by_itself_opens_its_prizes_but_no_empty_one(bool isGift, string cells)
    {
        if (!isGift)
        {
            BattlePass.Unlock("SHOP");
            game.MoveTo("2026-05-02 12:00");
            BattlePass.Settle();
            game.MoveTo("2026-03-11 12:00");
            BattlePass.Settle();
        }
        for (var stage = 0; stage < 2; stage++)
            Add(BattlePass.Needed - BattlePass.Key);
        Assert.Equal(isGift ? 2 : 3, BattlePass.Waiting);
        if (isGift)
            _ = new BattlePassData { PremiumActive = 1, BattlePass_UnlockedItems = cells };
        BattlePass.Settle();
        Assert.Equal((3, RewardState.Taken), (BattlePass.Waiting, BattlePass.StateOf(0, true)));
    }

    [Fact]
    public void Analytics_know_where_the_pass_was_bought_and_what_its_coins_are()
    {
        game.WaitForTouch();
        foreach (var name in (string[])["battlepass", "Activate", PassOffer.Product, "Pay"])
        {
            game.Test.Tap(name);
            game.Test.Run(2);
        }
        game.MoveTo("2026-04-02 12:00");
        BattlePass.Settle();
        Assert.Equal(("battle_pass", "Battle Pass Money"), (SourceOf("battle_pass_golden_ticket_activated"), SourceOf("transaction")));

        static object SourceOf(string report) =>
            EventSink.Current.Last.Where(sent => sent.Name == report).SelectMany(sent => sent.Parameters)
                .Last(fact => fact.Name == "source").Value;
    }

    [Fact]
    public void The_first_visit_leads_to_a_real_prize()
    {
        game.Stored.SetInt("FirstTimeBattlePass", 0);
        game.Popups.OpenAnew();
        game.Test.RunUntil(() => TutorialPanel.IsPlaying, atMost: 20, "The introduction");
        game.Test.Run(1);
        game.Test.Tap("battlepass");
        game.Test.Run(4);
        game.Test.Tap("Free 1");
        game.Test.Run(2);
        Assert.Equal((1100, 1), (Money, BattlePass.Key));
        Assert.Equal("How it works", Ui.OpenPage!.Owner.Name);
    }

    /// <summary>Who isn't interested must not meet it after every level.</summary>
    [Fact]
    public void An_introduction_that_is_put_off_comes_again_in_the_next_run()
    {
        game.Stored.SetInt("FirstTimeBattlePass", 0);
        game.Popups.OpenAnew();
        game.Test.RunUntil(() => TutorialPanel.IsPlaying, atMost: 20, "The introduction");
        game.Test.Open("Main");
        game.Test.Run(6);
        Assert.False(TutorialPanel.IsPlaying);
        using var next = game.Revive();
        next.Test.RunUntil(() => TutorialPanel.IsPlaying, atMost: 20, "The introduction in the next run");
    }

    [Theory]
    [InlineData("Free 1", "This reward has already been collected!")]
    [InlineData("Free 3", "Collect more keys to unlock this stage and get this reward!")]
    [InlineData("Paid 1", "Activate the Vori Dore to get this reward!")]
    [InlineData("Paid 3", "Unlock this stage and activate the Vori Dore to get this reward!")]
    [InlineData("Free 8", "150")] // What is in a chest.
    public void A_prize_that_cannot_be_taken_says_why(string cell, string answer)
    {
        Add(3);
        BattlePass.Claim(0, false);
        for (; cell == "Free 8" && BattlePass.Level < 6;)
            Add(1);
        game.WaitForTouch();
        game.Test.Tap("battlepass");
        game.Test.Run(4);
        game.Test.Tap(cell);
        Assert.Contains(game.Test.Find("Bubble").AllBelow<Label>(), label => label.Text == answer);
    }

    /// <summary>Boosters count at their price, a quarter of an hour of lives or extra seconds as 100 coins.</summary>
    [Theory]
    [InlineData(false, 8_500, 9_500)]
    [InlineData(true, 17_000, 19_000)]
    public void Both_sides_of_the_road_are_worth_what_they_should_be(bool isPaid, int least, int most)
    {
        var all = Rewards.Sum(Enumerable.Range(0, BattlePass.Stages).Select(stage => BattlePass.PrizeOf(stage, isPaid)));
        Assert.InRange(Bargain.Worth(all) + all.extraSeconds * 100 / 15, least, most);
        Assert.InRange(all.money, 0, least / 3);
    }

    [Fact]
    public void Without_a_road_from_afar_the_shipped_one_holds()
    {
        var files = new Files();
        files.WriteText(RemoteConfig.CacheFile, """{"tag":"","data":{"keys":["BattlePassData"],"values":[""]}}""");
        using var other = new MenuWorld(files: files);
        other.OpenMenu(level: 40);
        Assert.Equal(31, BattlePass.Stages);
    }

    static void Add(int keys)
    {
        for (; keys > 0; keys--)
            BattlePass.AddBattleKey();
    }
}
