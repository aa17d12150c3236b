using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Economy;

public sealed class OfferTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// In the expected texts, the number after an offer's name is the hours left on its countdown. Bundles have no countdown, because the
    /// shop goes on selling them.
    /// </summary>
    [Theory]
    [InlineData("2026-03-03 12:00", "StarterPack LiveAndCoinBundle SuperBundle MiniBundle")]
    [InlineData("2026-03-04 12:00", "StarterPack LiveAndCoinBundle LargeBundle MiniBundle")]
    [InlineData("2026-03-07 12:00", "WeekendPack36 StarterPack LiveAndCoinBundle VipBundle MiniBundle")]
    [InlineData("2026-07-01 12:00", "FourthJuly212 StarterPack LiveAndCoinBundle LargeBundle MiniBundle")]
    public void The_date_decides_which_offers_there_are(string moment, string offers)
    {
        game.MoveTo(moment);
        game.OpenMenu(level: 30);
        Assert.Equal(offers, string.Join(' ', SessionOffers.Running.Select(it => $"{it.Offer.Name}{it.Left?.TotalHours:F0}")));
    }

    /// <summary>
    /// The settings say from which level on the weekend pack and the summer pack are offered. All bundles begin at the same level.
    /// </summary>
    [Theory]
    [InlineData(4, "")]
    [InlineData(5, "WeekendPack")]
    [InlineData(8, "FourthJuly WeekendPack")]
    [InlineData(16, "FourthJuly WeekendPack StarterPack")]
    public void Each_offer_begins_at_its_level(int level, string offers)
    {
        game.MoveTo("2026-07-04 12:00");
        game.OpenMenu(level);
        Set("SessionOfferSettings", """
            { "offerLevels": [{ "offerName": "WeekendPack", "levelUnlock": 5 }, { "offerName": "FourthJuly", "levelUnlock": 8 }] }
            """);
        Set("SessionOfferDateSettings", """{ "bundleList": [{ "id": "starterPack", "settings": { "dayCount": 7 } }] }""");
        Assert.Equal(offers, string.Join(' ', SessionOffers.Running.Select(it => it.Offer.Name)));
    }

    [Theory]
    [InlineData("2026-03-03 12:00", "")]
    [InlineData("2026-03-04 12:00", "SuperBundle")]
    [InlineData("2026-03-04 12:00", "", "starterPack")]
    [InlineData("2026-03-04 12:00", "", "")]
    public void A_sold_out_starter_pack_is_replaced_only_on_its_own_days(string moment, string offers, string backup = "super")
    {
        game.MoveTo(moment);
        game.Stored.SetInt("IAP_StarterPack_Counter", 2);
        game.OpenMenu(level: 30);
        Set("SessionOfferDateSettings", $$"""
            { "bundleList": [{ "id": "starterPack", "settings": { "startDay": 3, "dayCount": 2 } }],
              "starterBackup": [{ "id": "{{backup}}" }] }
            """);
        Assert.Equal(offers, string.Join(' ', SessionOffers.Running.Select(it => it.Offer.Name)));
    }

    /// <summary>The weekend pack can be bought once on Saturday and once more on Sunday.</summary>
    [Fact]
    public void A_bought_weekend_pack_is_offered_again_only_on_the_next_day()
    {
        game.MoveTo("2026-03-07 12:00");
        game.OpenMenu(level: 30);
        Product.Grant(Offer.Weekend.Pack);
        Assert.DoesNotContain(SessionOffers.Running, it => it.Offer == Offer.Weekend);
        game.MoveTo("2026-03-08 12:00");
        Assert.Contains(SessionOffers.Running, it => it.Offer == Offer.Weekend);
    }

    /// <summary>
    /// The ladder is an offer with free and paid steps. A paid step gives its contents in any case, but the player moves up only if it was
    /// the next step.
    /// </summary>
    [Fact]
    public void The_ladder_offer_is_climbed_step_by_step()
    {
        game.MoveTo("2026-03-03 12:00");
        game.OpenMenu(level: 40);
        Assert.Equal((1, "tramloop_ladder2_offer1"), (Ladder.Version, Ladder.ProductOf(1)));
        Product.Grant("tramloop_ladder2_offer1");
        Assert.Equal((0, 2500), (Ladder.Step, IAPController.Instance!.Money));
        Ladder.Climb();
        Product.Grant("tramloop_ladder2_offer1");
        Assert.Equal((2, 4000), (Ladder.Step, IAPController.Instance.Money));
        // When one version of the ladder offer is over, the other one begins immediately, at its lowest step.
        game.MoveTo("2026-03-06 08:00");
        Ladder.StartIfDue();
        Assert.Equal((true, 0, 0), (Ladder.CanClimb, Ladder.Version, Ladder.Step));
    }

    /// <summary>
    /// A player who keeps tapping climbs the ladder offer up to the next step that costs money, or to the top. No step is taken twice.
    /// </summary>
    [Theory]
    [InlineData("2026-03-03 12:00", 2, 4, 100)]
    [InlineData("2026-03-03 12:00", 8, 9, 0)]
    [InlineData("2026-03-03 12:00", 10, 11, 300)]
    [InlineData("2026-03-07 12:00", 0, 3, 100)]
    [InlineData("2026-03-07 12:00", 8, 10, 500)]
    public void Free_steps_of_the_ladder_offer_can_be_taken_one_after_the_other(string moment, int from, int to, int coins)
    {
        game.MoveTo(moment);
        game.OpenMenu(level: 40);
        while (Ladder.Step < from)
            Ladder.Climb();
        game.WaitForTouch();
        var before = IAPController.Instance!.Money;
        game.Test.Tap("ladder");
        for (var i = 0; i < 100; i++)
        {
            if (game.Test.Shows("Take"))
                game.Test.Tap("Take");
            game.Test.Run(0.1);
        }
        Assert.Equal((to, before + coins, Ladder.CanClimb), (Ladder.Step, IAPController.Instance.Money, Ui.IsAnyPageOpen));
    }

    /// <summary>
    /// The ladder offer has two versions, which alternate. Each begins at its lowest step. After its top step, there is no ladder until the
    /// other version begins.
    /// </summary>
    [Fact]
    public void Two_versions_of_the_ladder_offer_alternate()
    {
        game.OpenMenu(level: 40);
        var versions = new List<int>();
        for (var hour = 0; hour < 21 * 24; hour++)
        {
            game.MoveTo($"{new DateTime(2026, 3, 2, 8, 0, 0).AddHours(hour):yyyy-MM-dd HH:mm}");
            var before = Ladder.Step;
            Ladder.StartIfDue();
            if (hour == 0 || Ladder.Step < before)
                versions.Add(Ladder.Version);
            Assert.Equal(Ladder.Step < Ladder.Steps.Count, Ladder.CanClimb);
            while (Ladder.CanClimb && hour % 30 == 29)
                Ladder.Climb();
        }
        Assert.Equal([1, 0, 1, 0, 1, 0], versions);
    }

    [Theory]
    [InlineData(1, "FourthJuly")]
    [InlineData(3, "FourthJuly WeekendPack Ladder")]
    [InlineData(5, "FourthJuly WeekendPack Ladder StarterPack LiveAndCoinBundle")]
    [InlineData(0, "")]
    public void The_settings_decide_which_offers_open_by_themselves_and_how_many(int most, string offers)
    {
        game.MoveTo("2026-07-04 12:00");
        game.OpenMenu(level: 40);
        Set("SessionOfferSettings", $$"""
            { "maxOfferCount": {{most}}, "offers": ["Nobody knows it", "FourthJuly", "WeekendPack", "Ladder", "StarterPack", "StarterPack"],
              "offerLevels": [{ "offerName": "WeekendPack", "levelUnlock": 16 }, { "offerName": "FourthJuly", "levelUnlock": 16 }] }
            """);
        Assert.Equal(offers, string.Join(' ', SessionOffers.ChoosePopups(name => name == "Ladder" && Ladder.CanClimb)));
    }

    [Fact]
    public void Settings_that_make_no_sense_offer_nothing_and_leave_the_menu_usable()
    {
        game.OpenMenu(level: 40);
        Set("SessionOfferDateSettings", """{ "bundleList": [{ "id": "yacht" }, { "id": "vip", "settings": { "startDay": 99, "dayCount": -3 } }], "starterBackup": [{}] }""");
        Set("SessionOfferSettings", "[}");
        Assets.LadderRewardsV2.ladderSteps.Clear();
        game.Popups.RebuildLater();
        game.Test.Run(2);
        game.WaitForTouch();
        Assert.Empty(SessionOffers.Running);
        Assert.False(Ladder.CanClimb);
        Product.Grant("tramloop_ladder2_offer1");
    }

    [Fact]
    public void The_shop_stays_at_the_same_goods_when_a_wider_window_adds_a_column()
    {
        const string bundle = "Large bundle";
        game.OpenMenu(level: 40);
        game.WaitForTouch();
        game.Test.Tap("Shop tab");
        game.Test.Run(1);
        game.Test.Find(bundle).GetAbove<ScrollView>()!.FocusOnItem(game.Test.Find(bundle).Box!);
        var before = game.Test.CentreOf(bundle);
        game.Test.World.View.Resize(1280, 800);
        game.Test.RunFrame();
        Assert.InRange(game.Test.CentreOf(bundle).Y, -600, 600);
        game.Test.World.View.Resize(540, 960);
        game.Test.RunFrame();
        Assert.Equal(before.Y, game.Test.CentreOf(bundle).Y, 1f);
    }

    /// <summary>The ladder offer ends while the player is still on the payment page.</summary>
    [Fact]
    public void An_offer_that_ends_during_the_payment_still_gives_its_contents()
    {
        game.MoveTo("2026-03-06 07:59");
        game.OpenMenu(level: 40);
        Ladder.Climb();
        game.WaitForTouch();
        game.Test.Tap("ladder");
        game.Test.Run(1);
        game.Test.Tap("tramloop_ladder2_offer1");
        game.Test.Run(1);
        game.MoveTo("2026-03-06 08:01");
        game.Test.Tap("Pay");
        game.Test.Run(3);
        game.Test.Tap("Collect");
        game.Test.Run(3);
        game.WaitForTouch();
        Assert.Equal((2500, 0, 0, false), (IAPController.Instance!.Money, Ladder.Version, Ladder.Step, Ui.IsAnyPageOpen));
    }

    /// <summary>The time of an offer runs out while its page is open.</summary>
    [Theory]
    [InlineData("2026-03-06 07:59", "2026-03-06 08:01", "ladder", "Take")]
    [InlineData("2026-03-08 23:59", "2026-03-09 00:01", "weekend", "tramloop_weekendbru")]
    public void An_offer_that_has_ended_can_neither_be_taken_nor_bought(string before, string after, string sign, string button)
    {
        game.MoveTo(before);
        game.OpenMenu(level: 40);
        game.WaitForTouch();
        game.Test.Tap(sign);
        game.Test.Run(1);
        Assert.True(game.Test.Find(button).Get<Button>()!.CanBeUsed);
        game.MoveTo(after);
        game.Test.Run(1);
        Assert.False(game.Test.Find(button).Get<Button>()!.CanBeUsed);
    }

    /// <summary>
    /// The store delivers a step of the ladder offer late. The player has given up waiting for it, but the offer's page is still open.
    /// </summary>
    [Fact]
    public void A_step_of_the_ladder_offer_that_is_delivered_late_is_not_sold_again()
    {
        game.MoveTo("2026-03-03 12:00");
        game.OpenMenu(level: 40);
        Ladder.Climb();
        game.WaitForTouch();
        game.Test.World.Web.Trouble.Lateness = 25;
        game.Test.World.Web.Trouble.SetNext("store", CallOutcome.Late);
        foreach (var (name, seconds) in ((string, double)[])[("ladder", 1), ("tramloop_ladder2_offer1", 1), ("Pay", 22), ("OK", 6), ("Collect", 3)])
        {
            game.Test.Tap(name);
            game.Test.Run(seconds);
        }
        Assert.Equal((2500, 2, "Treasure tower"), (IAPController.Instance!.Money, Ladder.Step, Ui.TopPage?.Title?.Text));
        Assert.False(game.Test.Shows("tramloop_ladder2_offer1"));
    }

    [Fact]
    public void The_rider_in_the_treasure_tower_has_the_portrait_that_the_player_has_chosen()
    {
        game.MoveTo("2026-03-03 12:00");
        game.OpenMenu(level: 40);
        UserProfileManager.ChoosePortrait(2);
        game.WaitForTouch();
        game.Test.Tap("ladder");
        game.Test.Run(1);
        Assert.True(game.Test.Shows(TreasureTower.Rider(Portrait.Of(2)).Name));
    }

    [Fact]
    public void Free_floors_of_the_treasure_tower_stand_out_if_the_publisher_switches_that_on()
    {
        game.MoveTo("2026-03-03 12:00");
        game.OpenMenu(level: 40);
        Set("progressive_active", "true");
        game.WaitForTouch();
        game.Test.Tap("ladder");
        game.Test.Run(1);
        Assert.True(game.Test.Shows(TreasureTower.Floor(Tone.Pink, 1, 2).Name));
    }

    static void Set(string key, string value) => RemoteConfig.GetInstance().Set(key, value);
}
