/*
 * Checks that reward descriptions turn into the right contents and that granting those contents
 * changes what the player owns by the right amounts. The constructor opens the menu for each test
 * case, because the tests read stores, lives and coins that need a running game. Tests build
 * contents through Rewards, hand them over with Grant, and compare the texts from Owned with what
 * they expect. The others cover unknown rewards, the bubble that previews a chest, and amounts
 * near the limit of an int.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Economy;

/// <summary>Settings describe rewards in three formats. Each must give the player what its icon and number promise.</summary>
public sealed class RewardTests : IDisposable
{
    readonly MenuWorld game = new();

    public RewardTests() => game.OpenMenu();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Each read takes a new snapshot, with one "name=value" text per possession. Two snapshots can
    /// thus be compared as sets, and only changed entries differ.
    /// </summary>
    string[] Owned
    {
        get
        {
            var store = NoADSControl.instance!;
            var moves = game.Stored.GetRecord<MiniGameState>(MiniGameState.Key).moveRights;
            (string Name, object Value)[] all =
            [
                ("coins", IAPController.Instance!.Money), ("lives", game.Hearts.Count), ("endless", game.Hearts.TimeText),
                ("area", store.BoosterCount(0)), ("jump", store.BoosterCount(1)), ("freeze", store.BoosterCount(3)),
                ("brush", store.BoosterCount(4)), ("badge", game.Stored.GetInt("BadgePoints")), ("moves", moves),
            ];
            return [.. all.Select(one => $"{one.Name}={one.Value}")];
        }
    }

    /// <summary>
    /// Item and pass numbers differ for the same reward: area is item 1 but pass item 2. A null
    /// leaves that format out of the row. The last column is the new total, so 2 lives plus 2 give
    /// "lives=4", and 1,000 coins plus 25,000 give "coins=26000".
    /// </summary>
    [Theory]
    [InlineData(0, 0, "heart", 90, "1h 30m", "endless=1h 30m")]
    [InlineData(1, 2, "area", 3, "x3", "area=3")]
    [InlineData(2, 4, "jump", 3, "x3", "jump=3")]
    [InlineData(3, 3, "freeze", 3, "x3", "freeze=3")]
    [InlineData(4, 5, "coin", 25000, "25,000", "coins=26000")]
    [InlineData(6, 7, "brush", 3, "x3", "brush=3")]
    [InlineData(7, 8, "badge", 40, "x40", "badge=40")]
    [InlineData(8, null, "flowControlTurn", 3, "x3", "moves=8")]
    [InlineData(null, 1, null, 2, "x2", "lives=4")]
    public void The_player_gets_the_reward_that_the_settings_name(int? item, int? pass, string? name, int count, string text, string owned)
    {
        game.Stored.SetInt("Heart", 2);
        // From this level on, the player can get all rewards of the table.
        game.Stored.SetInt("LEVEL", 35);
        List<AnimationElement> ways = [];
        // Zero is a valid item number, so only null means that there is none.
        if (item is { } id)
            ways.Add(Rewards.Sum([new EventReward { itemID = id, itemCount = count }]));
        if (pass is { } passId)
            ways.Add(Rewards.FromPassItem(passId, count));
        if (name != null)
            ways.Add(Rewards.FromName(name, count));
        Assert.All(ways, contents =>
        {
            // Exactly one kind may have an amount, so a format that also filled a second kind
            // would fail here.
            var reward = Assert.Single(RewardInfo.All, reward => reward.AmountIn(contents) != 0);
            Assert.Equal((count, text), (reward.AmountIn(contents), reward.Text(count)));
        });

        var before = Owned;
        // Granting one of the contents is enough, as the checks above found the same count and
        // text in all of them.
        Rewards.Grant(ways[0], "Test");
        // Except keeps the entries whose text has changed. A second changed possession would
        // therefore fail the test too.
        Assert.Equal([owned], Owned.Except(before));
    }

    [Fact]
    public void Equal_rewards_are_added_up_and_unknown_or_useless_ones_are_logged()
    {
        // The two entries for item 4 add up to 300 + 200 = 500 coins, and item 99 adds only a log
        // line.
        var prize = Rewards.Sum([new EventReward { itemID = 4, itemCount = 300 }, new EventReward { itemID = 4, itemCount = 200 },
            new EventReward { itemID = 99, itemCount = 1 }]);
        Assert.Equal(500, prize.money);
        Rewards.Grant(new() { cup = 7 }, "Test");
        Assert.Contains(game.Test.LogLines, line => line.Contains("There is no reward 99"));
        Assert.Contains(game.Test.LogLines, line => line.Contains("Nobody can take Cup yet: 7 from Test"));
    }

    /// <summary>The chest is near the edge of the window.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    [InlineData(12)]
    public void The_bubble_with_the_contents_of_a_chest_stays_within_the_window(int kinds)
    {
        var contents = new AnimationElement();
        var chest = Ui.Element(Ui.Canvas("Test"), "Chest", 160, 160).At(420, 0);
        foreach (var reward in RewardInfo.All.Take(kinds))
            reward.AmountIn(contents) = 1;
        Rewards.ShowContents(chest, contents);
        game.Test.Run(0.5);
        var bubble = game.Test.Find("Bubble");
        var middle = game.Test.CentreOf(bubble);
        // The box size doesn't include the scale, so half the size is multiplied by it.
        var half = bubble.Box!.Size / 2 * bubble.LocalScale.X;
        Assert.Equal(kinds, bubble.Child("Row")!.Children.Count);
        // Zero is the middle of the window, so the bubble's centre must stay at least half its
        // width away from both edges.
        Assert.InRange(middle.X, half.X - View.Width / 2, View.Width / 2 - half.X);
        // The bubble is directly above the chest.
        Assert.Equal(80, middle.Y - half.Y, 0.1);
    }

    /// <summary>The publisher's settings contain absurdly large numbers, and one of the player's counters is already almost full.</summary>
    [Fact]
    public void Absurdly_large_prizes_are_cut_to_a_million_and_leave_the_menu_usable()
    {
        game.Stored.SetInt("LEVEL", 35);
        game.Stored.SetInt("Heart", 2);
        // With room for only 3 more, the counter must stop at int.MaxValue instead of wrapping to
        // a negative number.
        game.Stored.SetInt("Booster_Free_3", int.MaxValue - 3);
        // Touch has to be on before the grants, or the check below that it is off would prove
        // nothing about them.
        game.WaitForTouch();
        // Item 2 appears twice, so even adding up its amounts would overflow an int.
        var chest = Rewards.Sum(((int[])[2, 2, 3, 6, 7, 8]).Select(item => new EventReward { itemID = item, itemCount = int.MaxValue }));
        chest.heart = int.MaxValue;
        // The limit applies to each grant, so two grants bring 2,000,000, and the moves go from 5
        // to 2,000,005. Lives stop at 5.
        for (var i = 0; i < 2; i++)
            Rewards.Grant(chest, "Test");
        Assert.Equal("lives=5 area=0 jump=2000000 freeze=2147483647 brush=2000000 badge=2000000 moves=2000005",
            string.Join(' ', Owned.Where(one => !one.StartsWith("coins") && !one.StartsWith("endless"))));
        Assert.Equal("x1000000", RewardInfo.Boosters.First(reward => reward.AmountIn(chest) > 0).Text(chest.jump));

        game.Test.Run(0.5);
        Assert.False(game.Test.World.Touch.IsEnabled);
        game.Test.RunUntil(() => game.Test.World.Touch.IsEnabled, 15, "The end of the flights");
    }
}
