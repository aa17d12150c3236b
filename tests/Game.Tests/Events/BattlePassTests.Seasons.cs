using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;

namespace CoachHop.Game.Tests.Events;

// How and when a season of the battle pass ends.
partial class BattlePassTests
{
    /// <summary>Indexes of two looks that the battle pass can have in a season.</summary>
    const int Usual = 0, Summer = 1;

    [Theory]
    // Columns: keys in the bonus bank of the battle pass, whether the player owns the pass, coins that the bank pays.
    [InlineData(9, true, 0)]
    [InlineData(10, true, 100)]
    [InlineData(537, true, 5300)]
    [InlineData(537, false, 0)]
    public void Everything_that_a_battle_pass_season_owes_is_paid_exactly_once_at_its_end(int bank, bool hasPass, int coins)
    {
        if (hasPass)
            Product.Grant(PassOffer.ProductId);
        for (var stage = 0; stage < 2; stage++)
            Add(BattlePass.KeysNeeded - BattlePass.Keys);
        game.Stored.SetInt("battleMissionEndCount", bank);
        game.MoveTo("2026-04-01 07:59");
        BattlePass.Settle();
        Assert.Null(BattlePass.TakeResult());

        game.MoveTo("2026-07-03 12:00");
        var prizes = Enumerable.Range(0, 4).SelectMany(stage => (bool[])[false, true], (stage, isPaid) =>
            BattlePass.StateOf(stage, isPaid) == RewardState.Ready ? BattlePass.PrizeOf(stage, isPaid).money : 0).Sum();
        BattlePass.Settle();
        BattlePass.Settle();
        Assert.Equal(coins, BattlePass.TakeResult()!.Coins);
        Assert.Equal(1000 + coins + prizes, Money);
        Assert.Equal((0, 0, 0, false), (BattlePass.CurrentStage, BattlePass.BankKeys, BattlePass.ReadyPrizeCount, BattlePass.IsPremium));
        Assert.Equal(hasPass, game.Stored.GetInt("battlepass_lastMonthPremium") == 1);
    }

    [Fact]
    public void Keys_that_the_menu_has_not_shown_yet_count_for_the_season_in_which_they_were_won()
    {
        BattlePass.AddWaitingKeys(4);
        game.MoveTo("2026-04-01 08:00");
        BattlePass.Settle();
        Assert.Equal(100, BattlePass.TakeResult()!.Prizes.money);
        Assert.Equal((0, 0, 0), (BattlePass.CurrentStage, BattlePass.Keys, BattlePass.WaitingKeys));
    }

    /// <summary>
    /// Everything that an ended season of the battle pass owes the player is given before the first page about its end opens.
    /// </summary>
    [Fact]
    public void The_prizes_of_an_ended_season_are_paid_once_whichever_page_the_game_is_killed_on()
    {
        Add(100);
        Product.Grant(PassOffer.ProductId);
        Add(300);
        foreach (var stage in (int[])[0, 3, 7])
            BattlePass.Claim(stage, stage == 7);
        var total = Money + BattlePass.BankCoins + Enumerable.Range(0, BattlePass.StageCount).Sum(stage =>
            Owed(stage, false) + Owed(stage, true));

        game.MoveTo("2026-04-03 12:00");
        game.Popups.RebuildLater();
        foreach (var (page, button) in ((string, string)[])
            [("The season is over", "Continue"), ("Bonus bank", "Collect"), ("For you!", "Collect"), ("A new season!", "Have a look")])
        {
            game.Test.RunUntil(() => IsOpen(page), 20, page);
            using (game.RestartAfterKill())
                Assert.Equal((total, 0, 0, false), (Money, BattlePass.CurrentStage, BattlePass.BankKeys, BattlePass.IsPremium));
            game.Test.Run(2.5);
            game.Test.Tap(button);
        }
        Assert.Equal(total, Money);

        static float Owed(int stage, bool isPaid) =>
            BattlePass.StateOf(stage, isPaid) == RewardState.Ready ? BattlePass.PrizeOf(stage, isPaid).money : 0;

        // Closes pages of other features, which can open on the same day.
        static bool IsOpen(string title)
        {
            if (Ui.TopPage is not { } page || page.Title?.Text == title)
                return Ui.TopPage != null;
            page.Close();
            return false;
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void The_page_about_the_end_of_a_season_mentions_prizes_only_if_there_are_some(int stages)
    {
        for (; BattlePass.CurrentStage < stages;)
            Add(1);
        game.MoveTo("2026-04-03 12:00");
        game.Test.Open("Main");
        game.Test.RunUntil(() => Label("last stop") != null, 20, "The end of the season");
        Assert.Equal(stages > 0, Label("what's waiting for you") != null);

        Label? Label(string words) => game.Test.World.FindAll<Label>().FirstOrDefault(label => label.IsActiveInTree && label.Text.Contains(words));
    }

    [Theory]
    [InlineData("2026-02-20 12:00", true)] // The clock was set back.
    [InlineData("2025-03-20 12:00", true)] // The clock had been a year ahead.
    [InlineData("2026-04-01 08:00", false)]
    [InlineData("2027-03-20 12:00", false)] // The same month, but a year later.
    public void A_bought_battle_pass_ends_only_when_its_season_is_over(string moment, bool isPaid)
    {
        Product.Grant(PassOffer.ProductId);
        game.MoveTo(moment);
        BattlePass.Settle();
        Assert.Equal(isPaid, BattlePass.IsPremium);
        Assert.InRange(BattlePass.TimeLeft.TotalDays, 8, 62);
    }

    /// <summary>The battery of the computer's clock was empty, so the computer started in the year 2015.</summary>
    [Fact]
    public void A_bought_battle_pass_stays_active_while_the_clock_is_years_behind()
    {
        Product.Grant(PassOffer.ProductId);
        foreach (var moment in (string[])["2015-01-01 00:10", "2026-03-11 12:00"])
        {
            game.MoveTo(moment);
            BattlePass.Settle();
            Assert.True(BattlePass.IsPremium);
            Assert.InRange(BattlePass.TimeLeft.TotalDays, 20, 31.5);
        }
    }

    [Fact]
    public void A_bought_battle_pass_comes_back_when_a_clock_that_was_ahead_is_right_again()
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

    /// <summary>Buying the battle pass also completes its first stage and fills the player's lives to eight.</summary>
    [Fact]
    public void A_battle_pass_bought_after_the_end_of_a_season_counts_for_the_new_season()
    {
        Add(5);
        game.MoveTo("2026-04-02 12:00");
        Product.Grant(PassOffer.ProductId);
        BattlePass.Settle();
        Assert.Equal((true, 1, 8), (BattlePass.IsPremium, BattlePass.CurrentStage, game.Hearts.Count));
        Assert.Equal((RewardState.Taken, RewardState.Ready), (BattlePass.StateOf(0, true), BattlePass.StateOf(0, false)));
    }

    /// <summary>
    /// A season of the battle pass ends at 8:00 UTC on the first day of a month. If a new player begins a season earlier on that day, it
    /// lasts for the whole month.
    /// </summary>
    [Theory]
    [InlineData("2026-06-01 03:00", "2026-06-20 12:00", Summer)]
    [InlineData("2026-05-31 23:00", "2026-06-01 07:00", Usual)]
    public void The_battle_pass_has_the_look_of_the_month_in_which_its_season_began(string begin, string moment, int look)
    {
        game.MoveTo(begin);
        game.Stored.Delete("FirstBattlePass");
        BattlePass.Settle();
        game.MoveTo(moment);
        BattlePass.Settle();
        Assert.Equal(look, BattlePass.Skin);
    }
}
