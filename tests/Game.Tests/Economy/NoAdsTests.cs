/*
 * Plays the game in simulated time to check when interstitials may run and how their removal is
 * offered, bought and applied. Stored values are written before the menu or level opens, and
 * remote settings after the menu has opened. Test.Run then lets time pass before a result is read,
 * so the order and the durations matter.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;
using CoachHop.Game.Tests.Play;

namespace CoachHop.Game.Tests.Economy;

/// <summary>The removal of ads is offered only while the game can show ads that the player hasn't asked for.</summary>
public sealed class NoAdsTests : IDisposable
{
    readonly MenuWorld game = new();

    TestWorld Test => game.Test;

    public void Dispose() => game.Dispose();

    /// <param name="first">When the game was first started. Today is 2 March 2026.</param>
    /// <param name="minutes">Minutes that the player has played since the first start.</param>
    [Theory]
    [InlineData("2026-03-02 09:00:00", 0, "", "", true)]
    [InlineData("2026-03-02 09:00:00", 0, "true", "", false)]
    [InlineData("2026-03-01 11:00:00", 0, "true", "", true)]
    [InlineData("2026-03-02 09:00:00", 9, "", """{"isActive": true, "minutes": 10}""", false)]
    [InlineData("2026-03-02 09:00:00", 10, "true", """{"isActive": true, "minutes": 10}""", true)]
    [InlineData("2027-03-02 09:00:00", 0, "true", "", true)] // The clock was ahead.
    public void The_first_day_can_be_free_of_interstitials(string first, int minutes, string isWholeDay, string play, bool isOver)
    {
        game.Stored.SetString("FirstDate", first);
        game.Stored.SetFlag("gameStart", true);
        // The stored play time starts ten seconds short of the given minutes, and the 11 seconds
        // at the end carry it just past them: 590 + 11 = 601 seconds for 10 minutes, but only 541
        // for 9.
        game.Stored.SetFloat("player_total_play_time_since_first_install", minutes * 60 - 10);
        game.OpenMenu(level: 7);
        RemoteConfig.GetInstance().Set("D0_Inter_Toggle", isWholeDay);
        // If both settings are sent, the played minutes count: the row with 10 minutes is over
        // although the whole day was set to be free.
        RemoteConfig.GetInstance().Set("dayZero_inter_playTime", play);
        Test.Run(11);
        Assert.Equal(isOver, AdManager.instance!.canShowInter);
    }

    [Fact]
    public void If_there_are_ads_the_menu_offers_their_removal_until_it_is_bought()
    {
        // The first start lies a month back, so the rules of the first day can't hide the offer.
        game.Stored.SetString("FirstDate", "2026-02-02 09:00:00");
        game.OpenMenu(level: 7);
        game.WaitForTouch();
        Assert.False(Test.Shows("noads"));
        game.Stored.SetFlag(AdManager.ForceAdsKey, true);
        Test.Run(70);
        Assert.True(Test.Shows("noads"));
        AdManager.instance!.CallInterstital(InterstitialAdSource.LevelComplete);
        Test.Run(6);
        // After an interstitial, the page opens by itself at the first return to the menu but not
        // at the second, where TopPage is null.
        foreach (var isOffered in (bool[])[true, false])
        {
            Test.World.Scenes.Load("Main");
            Test.Run(4);
            Assert.Equal(isOffered ? "No more ads" : null, Ui.TopPage?.Title?.Text);
            Ui.TopPage?.Close();
        }
        Product.Grant("tramloop_noads");
        Test.Run(0.1);
        Assert.False(Test.Shows("noads"));
    }
}

public sealed class NoAdsInLevelTests : FingerTests
{
    [Fact]
    public void A_level_waits_while_the_player_buys_the_removal_of_ads()
    {
        Stored.SetInt("LEVEL", 8);
        Lessons.SkipAll();
        Stored.SetFlag(AdManager.ForceAdsKey, true);
        finger.Play(Design("red", "12 red", "22 green"));
        finger.Move(22, 23);
        Test.Tap("VideoOff");
        Test.Run(1);
        // Taken when the page is already open, so five more seconds must leave it unchanged.
        var left = Display.totalSeconds;
        Test.Run(5);
        Assert.Equal((left, true), (Display.totalSeconds, Level.gamePaused));
        Test.Tap("tramloop_noads");
        Test.Run(1.5);
        Test.Tap("Pay");
        Test.Run(3);
        Test.Tap("Collect");
        Test.Run(3);
        Assert.Equal((false, false, false), (Level.gamePaused, Ui.IsAnyPageOpen, Test.Shows("VideoOff")));
        // The countdown must have gone on by at least a second after the purchase, without having
        // run out.
        Assert.InRange(Display.totalSeconds, 1, left - 1);
    }
}
