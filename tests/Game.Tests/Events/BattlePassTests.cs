/*
 * Tests the battle pass through its static members and through the simulated menu: keys complete
 * stages, complete stages make prizes ready, and prizes are claimed by a call or a tap, or settled
 * after the date has moved on. The constructor builds a fresh MenuWorld for each test case, sets
 * its clock and then opens the menu. Tests of the rules feed keys through Add and read the state
 * directly. Tests of the screen tap named controls and let game time run before they look.
 */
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
    public void Keys_complete_one_stage_of_the_battle_pass_after_the_other_and_then_fill_its_bank()
    {
        // The first stage needs 3 keys. Two leave it locked; the third makes its free prize ready
        // and sets the key count back to 0.
        Add(2);
        Assert.Equal((0, 2, RewardState.Locked), (BattlePass.CurrentStage, BattlePass.Keys, BattlePass.StateOf(0, false)));
        Add(1);
        Assert.Equal((1, 0, RewardState.Ready, RewardState.Locked),
            (BattlePass.CurrentStage, BattlePass.Keys, BattlePass.StateOf(0, false), BattlePass.StateOf(0, true)));
        Assert.Equal(100, BattlePass.Claim(0, false).money);
        // A second claim pays nothing, and neither does a stage that isn't complete. So the money
        // is the starting 1000 plus one prize of 100.
        Assert.Equal(0, BattlePass.Claim(0, false).money);
        Assert.Equal(0, BattlePass.Claim(1, false).heartTime);
        Assert.Equal(1100, Money);

        Add(300);
        // All 31 stages are complete, but the first free prize was taken above, which leaves 30.
        // Paid prizes don't count while the pass is locked.
        Assert.Equal((31, true, 30), (BattlePass.StageCount, BattlePass.IsRoadDone, BattlePass.ReadyPrizeCount));
        Assert.InRange(BattlePass.BankKeys, 60, 70);
    }

    [Fact]
    public void Keys_of_won_levels_fly_in_and_count_one_by_one()
    {
        BattlePass.AddWaitingKeys(4);
        game.Popups.RebuildLater();
        // A waiting key moves to BattlePass.Keys when it lands, so 2 of 4 are counted here. The
        // last two complete the stage of 3 keys and leave 1 for the next.
        game.Test.RunUntil(() => BattlePass.WaitingKeys == 2, atMost: 30, "The second key");
        Assert.Equal((0, 2), (BattlePass.CurrentStage, BattlePass.Keys));
        game.Test.RunUntil(() => BattlePass.WaitingKeys == 0, atMost: 5, "The last key");
        Assert.Equal((1, 1), (BattlePass.CurrentStage, BattlePass.Keys));
    }

    /// <summary>Owners of the battle pass have prizes of their own. The first of these is the pass itself, so it counts as taken.</summary>
    [Theory]
    [InlineData(true, "")]
    [InlineData(true, """{"premiumItems":[2]}""")] // The gift already marks the first prize as taken.
    [InlineData(false, "")] // The pass was bought, but didn't count while the clock was wrong.
    public void A_given_or_restored_battle_pass_unlocks_its_prizes_except_the_empty_first_one(bool isGift, string cells)
    {
        if (!isGift)
        {
            BattlePass.Unlock("SHOP");
            game.MoveTo("2026-05-02 12:00");
            BattlePass.Settle();
            game.MoveTo("2026-03-11 12:00");
            BattlePass.Settle();
        }
        // The argument is computed before Add starts, so each round gives just the keys that the
        // current stage still lacks.
        for (var stage = 0; stage < 2; stage++)
            Add(BattlePass.KeysNeeded - BattlePass.Keys);
        // Both free prizes are ready. A buyer also has the paid prize of the second stage, which
        // makes 3.
        Assert.Equal(isGift ? 2 : 3, BattlePass.ReadyPrizeCount);
        // The object itself is dropped. What matters is that setting its properties changes the
        // state that Settle works on, which raises the count from 2 to 3.
        if (isGift)
            _ = new BattlePassData { PremiumActive = 1, BattlePass_UnlockedItems = cells };
        BattlePass.Settle();
        Assert.Equal((3, RewardState.Taken), (BattlePass.ReadyPrizeCount, BattlePass.StateOf(0, true)));
    }

    [Fact]
    public void Reports_say_where_the_battle_pass_was_bought_and_which_coins_come_from_it()
    {
        game.WaitForTouch();
        foreach (var name in (string[])["battlepass", "Activate", PassOffer.ProductId, "Pay"])
        {
            game.Test.Tap(name);
            game.Test.Run(2);
        }
        game.MoveTo("2026-04-02 12:00");
        BattlePass.Settle();
        Assert.Equal(("battle_pass", "Battle Pass Money"), (SourceOf("battle_pass_golden_ticket_activated"), SourceOf("transaction")));

        // Takes the newest source among the recorded events of this name. Last throws if there is
        // none, so a report that was never sent fails the test too.
        static object SourceOf(string report) =>
            EventSink.Current.RecentEvents.Where(sent => sent.Name == report).SelectMany(sent => sent.Parameters)
                .Last(fact => fact.Name == "source").Value;
    }

    [Fact]
    public void The_first_visit_to_the_battle_pass_brings_a_key_and_a_prize_to_take()
    {
        game.Stored.SetInt("FirstTimeBattlePass", 0);
        game.Popups.RebuildLater();
        game.Test.RunUntil(() => TutorialPanel.IsPlaying, atMost: 20, "The introduction");
        game.Test.Run(1);
        game.Test.Tap("battlepass");
        game.Test.Run(4);
        // Labels count from 1, so this is the prize of stage 0. Its 100 coins raise the money from
        // 1000 to 1100.
        game.Test.Tap("Free 1");
        game.Test.Run(2);
        Assert.Equal((1100, 1), (Money, BattlePass.Keys));
        Assert.Equal("How it works", Ui.TopPage!.Owner.Name);
    }

    /// <summary>Players who aren't interested in the battle pass must not see its introduction after every level.</summary>
    [Fact]
    public void An_introduction_that_the_player_ignores_comes_again_only_after_the_next_start()
    {
        game.Stored.SetInt("FirstTimeBattlePass", 0);
        game.Popups.RebuildLater();
        game.Test.RunUntil(() => TutorialPanel.IsPlaying, atMost: 20, "The introduction");
        game.Test.Open("Main");
        game.Test.Run(6);
        Assert.False(TutorialPanel.IsPlaying);
        using var next = game.RestartAfterKill();
        next.Test.RunUntil(() => TutorialPanel.IsPlaying, atMost: 20, "The introduction in the next run");
    }

    [Theory]
    [InlineData("Free 1", "This reward has already been collected!")]
    [InlineData("Free 3", "Collect more keys to unlock this stage and get this reward!")]
    [InlineData("Paid 1", "Activate the Vori Dore to get this reward!")]
    [InlineData("Paid 3", "Unlock this stage and activate the Vori Dore to get this reward!")]
    [InlineData("Free 8", "150")] // The contents of a chest.
    public void A_prize_that_cannot_be_taken_says_why_or_shows_its_contents(string cell, string answer)
    {
        Add(3);
        BattlePass.Claim(0, false);
        // Free 8 is stage 7 when counted from 0. Keys are added until stage 6 is the current one,
        // so the chest is still locked and a tap shows what it holds.
        for (; cell == "Free 8" && BattlePass.CurrentStage < 6;)
            Add(1);
        game.WaitForTouch();
        game.Test.Tap("battlepass");
        game.Test.Run(4);
        game.Test.Tap(cell);
        Assert.Contains(game.Test.Find("Bubble").GetAllBelow<Label>(), label => label.Text == answer);
    }

    /// <summary>
    /// Boosters are worth as many coins as they cost. A reward that gives unlimited lives, or extra seconds in every level, is worth 100
    /// coins for each 15 minutes that it lasts.
    /// </summary>
    [Theory]
    [InlineData(false, 8_500, 9_500)]
    [InlineData(true, 17_000, 19_000)]
    public void The_free_prizes_of_the_battle_pass_are_worth_about_9000_coins_and_the_paid_ones_twice_as_much(
        bool isPaid, int least, int most)
    {
        var all = Rewards.Sum(Enumerable.Range(0, BattlePass.StageCount).Select(stage => BattlePass.PrizeOf(stage, isPaid)));
        Assert.InRange(Bargain.Worth(all) + all.extraSeconds * 100 / 15, least, most);
        // Coins alone may make up at most a third of the lower limit: 2833 for the free prizes and
        // 5666 for the paid ones.
        Assert.InRange(all.money, 0, least / 3);
    }

    [Fact]
    public void The_shipped_stages_of_the_battle_pass_apply_if_the_remote_setting_is_empty()
    {
        var files = new Files();
        // The cached settings must exist before the world is built, because it receives these
        // files at its creation.
        files.WriteText(RemoteConfig.CacheFile, """{"tag":"","data":{"keys":["BattlePassData"],"values":[""]}}""");
        using var other = new MenuWorld(files: files);
        other.OpenMenu(level: 40);
        Assert.Equal(31, BattlePass.StageCount);
    }

    /// <summary>
    /// Adds keys one by one, so a large number can run through several stages and on into the bank.
    /// Zero or less adds nothing.
    /// </summary>
    static void Add(int keys)
    {
        for (; keys > 0; keys--)
            BattlePass.AddBattleKey();
    }
}
