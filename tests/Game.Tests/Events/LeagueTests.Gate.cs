using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using SkiaSharp;

namespace CoachHop.Game.Tests.Events;

// The gate to the Champions League, which replaces the vehicle and the Play button in the menu.
partial class LeagueTests
{
    /// <summary>
    /// After a gift of extra seconds, the menu shows below the Play button how long the gift lasts. The gate to the Champions League
    /// replaces that button.
    /// </summary>
    [Fact]
    public void The_gate_to_the_league_still_opens_after_a_gift_of_extra_seconds()
    {
        Win();
        Visit("Gate");
        Rewards.Grant(new() { extraSeconds = 30 }, source: null);
        game.Test.Tap("Gate");
        Assert.True(ChampionsManager.IsStarted);
    }

    [Fact]
    public void The_carpet_of_the_league_gate_reaches_the_tabs_even_in_a_very_tall_window()
    {
        Win();
        Visit("Gate");
        game.Test.World.View.Resize(240, 1104);
        game.Test.RunFrame();
        using var picture = SKBitmap.Decode(game.Test.TakePicture());
        const int justAboveTheTabs = 1050;
        Assert.True(picture.GetPixel(20, justAboveTheTabs) is { Red: > 240, Green: < 150 });
    }
}
