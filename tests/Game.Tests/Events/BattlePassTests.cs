using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation.Saved;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Events;

public sealed class BattlePassTests : IDisposable
{
    /// <summary>How a season can look.</summary>
    const int Usual = 0, Summer = 1;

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

    [Theory]
    // keys in the bank, has the pass -> coins of the bank
    [InlineData(9, true, 0)]
    [InlineData(10, true, 100)]
    [InlineData(537, true, 5300)]
    [InlineData(537, false, 0)]
    public void The_end_of_a_season_pays_everything_once(int bank, bool hasPass, int coins)
    {
        if (hasPass)
            Product.Grant(PassOffer.Product);
        for (var stage = 0; stage < 2; stage++)
            Add(BattlePass.Needed - BattlePass.Key);
        game.Stored.SetInt("battleMissionEndCount", bank);
        game.MoveTo("2026-04-01 07:59");
        BattlePass.Settle();
        Assert.Null(BattlePass.TakeEnd());

        game.MoveTo("2026-07-03 12:00");
        var prizes = Enumerable.Range(0, 4).SelectMany(stage => (bool[])[false, true], (stage, isPaid) =>
            BattlePass.StateOf(stage, isPaid) == RewardState.Ready ? BattlePass.PrizeOf(stage, isPaid).money : 0).Sum();
        BattlePass.Settle();
        BattlePass.Settle();
        Assert.Equal(coins, BattlePass.TakeEnd()!.Coins);
        Assert.Equal(1000 + coins + prizes, Money);
        Assert.Equal((0, 0, 0, false), (BattlePass.Level, BattlePass.Bank, BattlePass.Waiting, BattlePass.IsPremium));
        Assert.Equal(hasPass, game.Stored.GetInt("battlepass_lastMonthPremium") == 1);
    }

    [Fact]
    public void Keys_that_have_not_flown_in_yet_count_in_the_season_that_brought_them()
    {
        BattlePass.AddKeys(4);
        game.MoveTo("2026-04-01 08:00");
        BattlePass.Settle();
        Assert.Equal(100, BattlePass.TakeEnd()!.Prizes.money);
        Assert.Equal((0, 0, 0), (BattlePass.Level, BattlePass.Key, BattlePass.WaitingKeys));
    }

    /// <summary>The season has brought everything before the first of its pages opens.</summary>
    [Fact]
    public void A_season_pays_once_whatever_page_the_game_is_closed_on()
    {
        Add(100);
        Product.Grant(PassOffer.Product);
        Add(300);
        foreach (var stage in (int[])[0, 3, 7])
            BattlePass.Claim(stage, stage == 7);
        var total = Money + BattlePass.BankCoins + Enumerable.Range(0, BattlePass.Stages).Sum(stage =>
            Owed(stage, false) + Owed(stage, true));

        game.MoveTo("2026-04-03 12:00");
        game.Popups.OpenAnew();
        foreach (var (page, button) in ((string, string)[])
            [("The season is over", "Continue"), ("Bonus bank", "Collect"), ("For you!", "Collect"), ("A new season!", "Have a look")])
        {
            game.Test.RunUntil(() => IsOpen(page), 20, page);
            using (game.Revive())
                Assert.Equal((total, 0, 0, false), (Money, BattlePass.Level, BattlePass.Bank, BattlePass.IsPremium));
            game.Test.Run(2.5);
            game.Test.Tap(button);
        }
        Assert.Equal(total, Money);

        static float Owed(int stage, bool isPaid) => BattlePass.StateOf(stage, isPaid) == RewardState.Ready ? BattlePass.PrizeOf(stage, isPaid).money : 0;

        // Other features have pages of their own on such a day.
        static bool IsOpen(string title)
        {
            if (Ui.OpenPage is not { } page || page.Title?.Text == title)
                return Ui.OpenPage != null;
            page.Close();
            return false;
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void The_end_of_a_season_promises_only_what_is_left(int stages)
    {
        for (; BattlePass.Level < stages;)
            Add(1);
        game.MoveTo("2026-04-03 12:00");
        game.Test.Open("Main");
        game.Test.RunUntil(() => Label("last stop") != null, 20, "The end of the season");
        Assert.Equal(stages > 0, Label("what is left for you") != null);

        Label? Label(string words) => game.Test.World.FindAll<Label>().FirstOrDefault(label => label.IsOnInTree && label.Text.Contains(words));
    }

    [Theory]
    [InlineData("2026-02-20 12:00", true)] // The clock was set back.
    [InlineData("2025-03-20 12:00", true)] // It had been a year ahead.
    [InlineData("2026-04-01 08:00", false)]
    [InlineData("2027-03-20 12:00", false)] // Exactly a year away.
    public void Only_the_end_of_the_season_ends_a_paid_pass(string moment, bool isPaid)
    {
        Product.Grant(PassOffer.Product);
        game.MoveTo(moment);
        BattlePass.Settle();
        Assert.Equal(isPaid, BattlePass.IsPremium);
        Assert.InRange(BattlePass.Left.TotalDays, 8, 62);
    }

    /// <summary>The computer's battery was empty, so that it woke up in another year.</summary>
    [Fact]
    public void A_day_in_the_past_takes_no_paid_pass()
    {
        Product.Grant(PassOffer.Product);
        foreach (var moment in (string[])["2015-01-01 00:10", "2026-03-11 12:00"])
        {
            game.MoveTo(moment);
            BattlePass.Settle();
            Assert.True(BattlePass.IsPremium);
            Assert.InRange(BattlePass.Left.TotalDays, 20, 31.5);
        }
    }

    /// <summary>It completes the first stage, opens the prizes of those reached before, and brings eight lives.</summary>
    [Fact]
    public void A_start_in_a_later_month_takes_no_paid_pass()
    {
        BattlePass.Unlock("SHOP");
        game.MoveTo("2026-05-02 12:00");
        game.Test.Run(0.1);
        BattlePass.Settle();
        Assert.False(BattlePass.IsPremium);
        game.MoveTo("2026-03-11 12:00");
        game.Test.Run(0.1);
        BattlePass.Settle();
        Assert.True(BattlePass.IsPremium);
        game.MoveTo("2026-04-02 12:00");
        game.Test.Run(0.1);
        BattlePass.Settle();
        Assert.False(BattlePass.IsPremium);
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
    public void A_pass_bought_after_the_end_belongs_to_the_new_season()
    {
        Add(5);
        game.MoveTo("2026-04-02 12:00");
        Product.Grant(PassOffer.Product);
        BattlePass.Settle();
        Assert.Equal((true, 1, 8), (BattlePass.IsPremium, BattlePass.Level, game.Hearts.Count));
        Assert.Equal((RewardState.Taken, RewardState.Ready), (BattlePass.StateOf(0, true), BattlePass.StateOf(0, false)));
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

    /// <summary>A month begins at eight o'clock, but the season of whoever comes before that lasts for all of it.</summary>
    [Theory]
    [InlineData("2026-06-01 03:00", "2026-06-20 12:00", Summer)]
    [InlineData("2026-05-31 23:00", "2026-06-01 07:00", Usual)]
    public void A_season_looks_like_the_month_that_it_runs_in(string begin, string moment, int look)
    {
        game.MoveTo(begin);
        game.Stored.Delete("FirstBattlePass");
        BattlePass.Settle();
        game.MoveTo(moment);
        BattlePass.Settle();
        Assert.Equal(look, BattlePass.Skin);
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
