using CoachHop.Game.Economy;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Economy;

public sealed class OfferTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("2026-03-03 12:00", "StarterPack LiveAndCoinBundle SuperBundle MiniBundle")]
    [InlineData("2026-03-04 12:00", "StarterPack LiveAndCoinBundle LargeBundle MiniBundle")]
    [InlineData("2026-03-07 12:00", "WeekendPack StarterPack LiveAndCoinBundle VipBundle MiniBundle")]
    [InlineData("2026-07-01 12:00", "FourthJuly StarterPack LiveAndCoinBundle LargeBundle MiniBundle")]
    public void Every_day_has_its_offers(string moment, string offers)
    {
        game.MoveTo(moment);
        game.OpenMenu(level: 30);
        Assert.Equal(offers, string.Join(' ', SessionOffers.Running.Select(it => it.Offer.Name)));
    }

    /// <summary>On Saturday it is sold once, and on Sunday once more.</summary>
    [Fact]
    public void A_bought_weekend_pack_leaves_until_the_next_day()
    {
        game.MoveTo("2026-03-07 12:00");
        game.OpenMenu(level: 30);
        Product.Grant(Offer.Weekend.Pack);
        Assert.DoesNotContain(SessionOffers.Running, it => it.Offer == Offer.Weekend);
        game.MoveTo("2026-03-08 12:00");
        Assert.Contains(SessionOffers.Running, it => it.Offer == Offer.Weekend);
    }

    /// <summary>A step that was paid for gives its contents in any case, and leads on only if it is the next one.</summary>
    [Fact]
    public void The_ladder_is_climbed_step_by_step()
    {
        game.MoveTo("2026-03-03 12:00");
        game.OpenMenu(level: 40);
        Assert.Equal((1, "tramloop_ladder2_offer1"), (Ladder.Version, Ladder.ProductOf(1)));
        Product.Grant("tramloop_ladder2_offer1");
        Assert.Equal((0, 2500), (Ladder.Step, IAPController.Instance!.Money));
        Ladder.Climb();
        Product.Grant("tramloop_ladder2_offer1");
        Assert.Equal((2, 4000), (Ladder.Step, IAPController.Instance.Money));
        // The other version follows without a gap, from its lowest step.
        game.MoveTo("2026-03-06 08:00");
        Ladder.Settle();
        Assert.Equal((true, 0, 0), (Ladder.IsOn, Ladder.Version, Ladder.Step));
    }
}
