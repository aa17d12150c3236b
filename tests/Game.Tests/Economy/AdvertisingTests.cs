/*
 * Checks ads that appear without the player's request, the banner and the accounting of ad income,
 * mostly from inside the menu of a simulated game. Tests typically open the menu through OpenMenu,
 * ask AdManager for an ad, let simulated seconds pass and then compare callbacks, stored values or
 * reported events. The simulated ad service, HouseAds, takes its behaviour and its earnings per ad
 * from stored settings, so these must be written before the ad they are meant for.
 */
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Economy;

/// <summary>Ads that the player hasn't asked for, and what ads earn. The game must go on even if an interstitial doesn't come.</summary>
public sealed class AdvertisingTests : IDisposable
{
    readonly MenuWorld game = new();

    TestWorld Test => game.Test;
    static AdManager Ads => AdManager.instance!;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Switches forced ads on before the menu opens, but stores the ad behaviour only after the
    /// menu has run for 8 seconds. Opening the menu is therefore never disturbed by the failure
    /// that a test wants to examine.
    /// </summary>
    void OpenMenu(int level, AdBehaviour behaviour = AdBehaviour.Usual)
    {
        game.Stored.SetFlag(AdManager.ForceAdsKey, true);
        game.OpenMenu(level);
        game.WaitForTouch();
        Test.Run(8);
        game.Stored.SetInt(HouseAds.BehaviourKey, (int)behaviour);
    }

    /// <summary>
    /// The first row is the only one with an ad. Every other row changes one thing in it: level 6
    /// instead of 7, 50 seconds instead of 60, ads removed by a purchase, or an ad service that
    /// misbehaves.
    /// </summary>
    [Theory]
    [InlineData(7, 60, "", true)]
    [InlineData(6, 60, "", false)]
    [InlineData(7, 50, "", false)]
    [InlineData(7, 60, "PlayerNoAds", false)]
    [InlineData(7, 60, "", false, AdBehaviour.Offline)]
    [InlineData(7, 60, "", false, AdBehaviour.Fails)]
    [InlineData(7, 60, "", false, AdBehaviour.Silent)]
    [InlineData(7, 60, "", false, AdBehaviour.Late)]
    public void Code_that_asks_for_an_interstitial_gets_one_callback_even_if_no_ad_comes(
        int level, int waited, string bought, bool comes, AdBehaviour behaviour = AdBehaviour.Usual)
    {
        OpenMenu(level, behaviour);
        Ads.ResetCounter();
        if (bought != "")
            game.Stored.SetFlag(bought, true);
        // The extra tenth of a second takes the clock past the limit, so that rounding can't
        // decide the row with 60 seconds.
        Test.Run(waited + 0.1);
        var calls = 0;
        var isSeen = false;
        Ads.CallInterstital(InterstitialAdSource.LevelComplete, () => calls++);
        // Looks at the foreground after every frame, because an ad may come and go again before
        // the loop ends. Counting goes on to the last frame, so a second callback would be noticed
        // too.
        for (var frame = 0; frame < 600; frame++)
        {
            Test.RunFrame();
            isSeen |= Test.World.Foreground != null;
        }
        Assert.Equal((1, comes), (calls, isSeen));
    }

    [Fact]
    public void A_rewarded_ad_delays_the_next_interstitial()
    {
        OpenMenu(20);
        Test.Run(60);
        Assert.Null(Ads.InterstitialBlockReason);
        Ads.Event(_ => { }, "Test", 20);
        Test.Run(7);
        Assert.NotNull(Ads.InterstitialBlockReason);
    }

    [Fact]
    public void The_banner_takes_a_tenth_of_the_window_until_ads_are_removed()
    {
        // This size gives round numbers: a tenth of 1920 pixels is 192, which leaves 1728 for the
        // game.
        var view = Test.World.View;
        view.Resize(1080, 1920);
        OpenMenu(20);
        var play = view.ToPixel(Test.CentreOf("Play"));
        Assert.True(play.Y < 0.9f * 1920);
        // The banner moves the Play button up. A tap at the button's new position must hit it.
        Test.Tap("Play");
        Test.RunUntil(() => game.Scene == "Game", 5);
        Assert.Equal((0.1f, 1728), (view.FreeBottomShare, view.Size.Y * view.Scale));

        // The flag is written while the level is running. The view must take back the full 1920
        // pixels without a change of scene.
        game.Stored.SetFlag("PlayerNoAds", true);
        Test.Run(0.1);
        Assert.Equal((0f, 1920), (view.FreeBottomShare, view.Size.Y * view.Scale));
    }

    /// <param name="cents">Cents that each ad earns.</param>
    /// <param name="tokens">The tokens under which the attribution service knows the reported sums, beginning with the highest sum.</param>
    [Theory]
    [InlineData("9 11", "")]
    [InlineData("12", "tq3wne")]
    [InlineData("9 23", "p8zoxl tq3wne")]
    [InlineData("60 100", "hw9ejd fv2nry p8zoxl tq3wne")]
    public void A_revenue_sum_is_reported_together_with_smaller_ones_that_were_skipped(string cents, string tokens)
    {
        OpenMenu(20);
        // OpenMenu switches this flag on, so it can be switched off only afterwards.
        game.Stored.SetFlag(AdManager.ForceAdsKey, false);
        Ads.UniqueLtvTrack();
        foreach (var each in cents.Split(' '))
        {
            // The earnings must be stored before the ad is shown. The 6 seconds after the request
            // let the ad end, so that its income is counted before the next one begins.
            game.Stored.SetInt(HouseAds.CentsKey, int.Parse(each));
            Test.RunUntil(Ads.RwReady, 20);
            Ads.Event(_ => { }, "Test", 20);
            Test.Run(6);
        }
        // Keeps only the four tokens named here and leaves their order as it is. A token that
        // comes twice or in another order makes the comparison fail.
        Assert.Equal(tokens, string.Join(' ', Attribution.Current.RecentMilestones.Select(sum => sum.Token).Where("tq3wne p8zoxl fv2nry hw9ejd".Contains)));
    }

    [Fact]
    public void An_ad_impression_is_reported_to_all_services_that_count_revenue()
    {
        OpenMenu(20);
        game.Stored.SetFlag(AdManager.ForceAdsKey, false);
        game.Stored.SetInt(HouseAds.CentsKey, 25);
        // Removes the events sent while the menu opened, so that the names compared below come
        // from this one ad.
        EventSink.Current.Clear();
        Ads.Event(_ => { }, "Test", 20, RewardedAdCategory.Income, RewardedAdSource.Shop);
        Test.Run(6);
        // 25 cents must arrive as 0.25 in all three places. This fraction is exact in binary, so
        // it can be compared without a tolerance.
        Assert.Equal((0.25f, 0.25f, 0.25), (LtvManager.GetInstance().LifeTimeRevenue, game.Stored.GetFloat("revenue_to_send_key"),
            Attribution.Current.AdRevenue));
        string[] names = ["ad_placement_rewarded_ad_impression", "ad_impression", "custom_ad_impression", "AdImpression", "ad_revenue"];
        Assert.Equal(names, EventSink.Current.RecentEvents.Select(sent => sent.Name).Where(names.Contains));
    }

    [Theory]
    [InlineData("coachhop.invalid/?c=hop4trip", true)]
    [InlineData("coachhop.invalid/?c=other", false)]
    public void A_new_player_from_a_campaign_gets_a_gift_after_the_first_level(string link, bool isGiven)
    {
        // The link is examined before the game starts. The stored level 2 then stands for a first
        // level that was won, and the return to the menu is the moment at which the gift is due.
        DeepLinkManager.CheckDeepLink(link);
        Lessons.SkipAll();
        Test.Open("Launch");
        Test.RunUntil(() => game.Scene == "Game", 8, "The first level");
        game.Stored.SetInt("LEVEL", 2);
        var coins = game.Stored.GetFloat("Player_Money");
        UIManager.instance!.ManuelMainSceneLoad();
        Test.Run(2);
        var gift = isGiven ? 500 : 0;
        Assert.Equal((coins + gift, isGiven), (game.Stored.GetFloat("Player_Money"), Test.Shows("Collect")));

        // The player gets this gift only once, and not again at the next visit to the menu or the next start of the game.
        Test.World.Scenes.Load("Main");
        Test.Run(2);
        Test.World.Scenes.Restart("Launch");
        Test.Run(5);
        Assert.Equal(coins + gift, game.Stored.GetFloat("Player_Money"));
    }
}
