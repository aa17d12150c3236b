using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using SkiaSharp;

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

    [Fact]
    public void The_carpet_reaches_the_tabs_in_a_very_high_window()
    {
        Win();
        Visit("Gate");
        game.Test.World.View.Resize(240, 1104);
        game.Test.Frame();
        using var picture = SKBitmap.Decode(game.Test.Picture());
        const int justAboveTheTabs = 1050;
        Assert.True(picture.GetPixel(20, justAboveTheTabs) is { Red: > 240, Green: < 150 });
    }
}
