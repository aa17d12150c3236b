/*
 * Starts the game against the publisher's services and checks how their answer to the opening
 * request steers the ads. Each test passes its answer to Start, which queues it, opens the menu
 * and lets time run until the answer has taken effect. Results are then read in three ways: from
 * the log lines of the house ads, from whether something is in the foreground, and from the events
 * table in storage. Anything that the game should find at its start, such as stored settings or
 * revenue, has to be set before Start is called.
 */
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;
using CoachHop.Game.Tests.PublisherSdk;
using CoachHop.Services;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Economy;

/// <summary>
/// When the game starts, the publisher's services send the player's id for the ad service. They also decide whether interstitials follow
/// the publisher's rules, and whether the game reports its ads to the publisher.
/// </summary>
public sealed class AdServiceTests : IDisposable
{
    readonly MenuWorld game = new();
    readonly Storage storage = new();

    TestWorld Test => game.Test;

    /// <summary>
    /// The game is connected to the storage, so it is closed first.
    /// </summary>
    public void Dispose()
    {
        game.Dispose();
        storage.Dispose();
    }

    void Start(object answer)
    {
        TestServices.Connect(Test, storage);
        // The answer has to be queued before the menu opens, because the game asks for it while
        // starting.
        Test.World.Web.Trouble.SetNext("/v3/open", new Reply(200, JsonConvert.SerializeObject(answer)));
        game.OpenMenu(level: 12);
        // Sets the installation to this moment, so that the case with seven ad-free days is still
        // within them. The instance exists only once the menu has been opened.
        HadrixCore.Instance!.firstInstallTime = Utils.Timestamp();
        game.WaitForTouch();
        Test.Run(8);
    }

    /// <summary>
    /// Searches the whole log since the start of the test. A check that something was not heard is
    /// therefore only useful before the step that causes it.
    /// </summary>
    bool Heard(string fact) => Test.LogLines.Exists(line => line.Contains("House ads hear of " + fact));

    [Fact]
    public void The_ad_service_learns_who_plays_and_what_the_player_allows()
    {
        // Level 11 meets the condition "level > 10" of category 1 below.
        game.Stored.SetInt("hadrix_current_level", 11);
        game.Stored.SetInt("consent_sale", 0);
        Start(new
        {
            user_id = "anna",
            segment_config = new
            {
                segments = new[]
                {
                    new { name = "Way", segmentId = 7, categories = new[] { Category(1, "level > 10"), Category(2, "isBuyer"), Category(3, "") } },
                    new { name = "Worth", segmentId = 8, categories = new[] { Category(4, "ltv > 5"), Category(5, "nonsense >") } }
                }
            }
        });
        // The bar ends the value, so a longer id such as "annabel" would not pass.
        Assert.True(Heard("user_id: anna|"));
        Assert.True(Heard("disable_auto_retries: interstitial-high,interstitial-mid,interstitial-normal,rewarded-high,rewarded-mid,"));
        Assert.True(Heard("do_not_sell: true"));
        // Category 2 asks for a buyer, which this player is not, so it is missing from segment 7.
        Assert.True(Heard("segments: 7: 1, 3"));
        // Nothing may be reported about consent until the player's choice is sent in the next
        // step.
        Assert.False(Heard("has_user_consent"));
        Consent.SendGdprAdConsentStatus(true);
        Assert.True(Heard("has_user_consent: true"));

        // The names of the members become the names in the JSON, so renaming them changes what the
        // game receives.
        static object Category(int id, string condition) => new { name = $"{id}", categoryId = id, condition };
    }

    /// <summary>
    /// Unless the publisher changes these rules, interstitials come after every second level at most, and at least half a minute apart.
    /// </summary>
    [Theory]
    [InlineData("", "2 4")]
    [InlineData("ad_free_days 7", "")]
    [InlineData("quarvel_ads_first_interstitial_delay 100", "4")]
    [InlineData("quarvel_ads_interstitial_level_frequency -1", "2 3 4")]
    [InlineData("quarvel_ads_interstitial_display_interval 50", "2 4", true)]
    public void The_publisher_can_set_rules_for_interstitials_after_levels(string setting, string levels, bool isFast = false)
    {
        // The basis for all cases: ads are on, with no ad-free days and no initial delay. A case
        // replaces one of these values or adds another.
        Dictionary<string, string> settings = new()
        {
            ["quarvel_ads_enabled"] = "true", ["ad_free_days"] = "0", ["quarvel_ads_first_interstitial_delay"] = "0"
        };
        if (setting.Split(' ') is [var key, var value])
            settings[key] = value;
        var config = new { data = new { keys = settings.Keys, values = settings.Values } };
        // The configuration is a JSON text inside the JSON answer, so it is serialized here and
        // once more in Start.
        Start(new { user_id = "anna", remote_config_json = JsonConvert.SerializeObject(config) });
        // Makes sure that the publisher's rules are in force. Otherwise, the levels below could
        // match by the game's own rules.
        Assert.Equal((false, "The publisher's clock decides"), (AdManager.instance!.hasNoAds, AdManager.instance.InterstitialBlockReason));
        List<int> seen = [];
        for (var level = 1; level <= 4; level++)
        {
            Hadrix.LevelStarted(level, "", Params.New());
            Hadrix.LevelCompleted(level, "", Params.New());
            Test.Run(1);
            if (Test.World.Foreground != null)
                seen.Add(level);
            // With the second above, a level takes 36 seconds, or 29 if fast. A delay of 100 is
            // thus over only at level 4, and at the fast pace levels 2 and 4 are 58 seconds apart,
            // enough for an interval of 50.
            Test.Run(isFast ? 28 : 35);
        }
        Assert.Equal(levels, string.Join(' ', seen));
    }

    /// <summary>The time between two ads is measured from start to start, so it includes the length of the first one.</summary>
    [Fact]
    public void Interstitials_at_regular_times_begin_half_a_minute_apart()
    {
        string[] keys = ["quarvel_ads_enabled", "ad_free_days", "quarvel_ads_first_interstitial_delay", "quarvel_ads_display_logic",
            "quarvel_ads_interstitial_first_int_display_after_start"];
        // Keys and values are matched by their position, so both lists need the same order.
        var config = new { data = new { keys, values = (string[])["true", "0", "0", "incremental", "10"] } };
        Start(new { user_id = "anna", remote_config_json = JsonConvert.SerializeObject(config) });
        List<double> begun = [];
        for (var second = 0; second < 100; second++)
        {
            // An ad begins where the foreground changes from empty to filled. Looking once a
            // second makes each start inexact by up to a second, hence the range of 29 to 31
            // below.
            var wasShown = Test.World.Foreground != null;
            Test.Run(1);
            if (!wasShown && Test.World.Foreground != null)
                begun.Add(Test.World.Clock.RealTime);
        }
        // Four ads have three gaps of 30 seconds, so the first one must come within about the
        // first ten of the 100 seconds.
        Assert.Equal(4, begun.Count);
        Assert.All(begun.Zip(begun.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 29, 31));
    }

    [Fact]
    public void The_publisher_gets_reports_on_ads_if_the_settings_ask_for_them()
    {
        // Set before the start, so that the reports checked at the end already include this
        // revenue.
        LtvManager.GetInstance().UpdateRevenue(5);
        Start(new { user_id = "anna", ad_config = new { ad_callback_logs = true } });
        AdManager.instance!.Event(_ => { }, "Test", 12);
        Test.Run(6);
        game.Stored.SetFlag(AdManager.ForceAdsKey, true);
        // Ends the pause directly instead of letting its time pass, so that the interstitial can
        // follow the rewarded ad at once.
        AdManager.instance.EndInterstitialPause();
        AdManager.instance.CallInterstital(InterstitialAdSource.Other);
        Test.Run(6);
        // The reports have gone through the services into storage. Only their presence matters
        // here, not their number or order.
        var heard = storage.Rows("SELECT type FROM events").Select(row => (string)row["type"]!).ToHashSet();
        foreach (var what in (string[])["Requested", "VideoLoadedEvent", "VideoShownEvent", "VideoReceivedRewardEvent", "VideoClosedEvent"])
            Assert.Contains("AdEvent_OnRewarded" + what, heard);
        Assert.Contains("AdEvent_OnInterstitialUserShowCall", heard);
        // Assert.All would also pass without any rows, but the checks above have already found
        // such events.
        Assert.All(storage.Rows("SELECT body FROM events WHERE type LIKE 'AdEvent%'"),
            row => Assert.True((float)JObject.Parse((string)row["body"]!)["ltv"]! >= 5));
    }
}
