using CoachHop.Game.Economy;
using CoachHop.Game.Events;

namespace CoachHop.Game.Tests.Events;

/// <summary>The gate, which stands where the way into the next level was.</summary>
partial class LeagueTests
{
    /// <summary>Its time stands below Play, which isn't there.</summary>
    [Fact]
    public void A_gift_of_extra_seconds_keeps_nobody_from_opening_the_gate()
    {
        Win();
        Visit("Gate");
        Rewards.Grant(new() { extraSeconds = 30 }, source: null);
        game.Test.Tap("Gate");
        Assert.True(ChampionsManager.IsStarted);
    }
}
