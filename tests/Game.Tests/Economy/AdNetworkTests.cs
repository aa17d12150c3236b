using System.Numerics;
using System.Threading;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Economy;

/// <summary>
/// The game must work with any ad service. The fake one in these tests has its own ad units, and may answer from another thread, twice, too
/// late or not at all.
/// </summary>
public sealed class AdNetworkTests : IDisposable
{
    readonly TestWorld test = new();
    readonly Network network = new();
    readonly List<bool> answers = [];

    public AdNetworkTests()
    {
        RemoteConfig.GetInstance().Set("ad_units", """{"banner": "b7", "interstitials": ["i1", "i2", "i3"], "rewardeds": ["r1", "r2", "r3"]}""");
        new SceneObject("Ads").Add<TMBAdvertisementManager>(ads => ads.Service = network);
        new SceneObject("Rules").Add<AdManager>();
        test.RunUntil(() => AdManager.instance!.RwReady() && TMBAdvertisementManager.Instance!.isInterstitialReady(), 5, "Ads");
    }

    public void Dispose() => test.Dispose();

    /// <param name="script">
    /// The reports that the ad service sends, and when. "30 Rewarded" means that it reports the reward after 30 seconds.
    /// </param>
    [Theory]
    [InlineData("0 Shown, 30 Rewarded, 31 Hidden", true)]
    [InlineData("0 Shown, 10 Hidden, 11 Hidden", false)]
    [InlineData("1 ShowFailed, 2 ShowFailed", false)]
    [InlineData("7 Shown, 20 Rewarded, 21 Hidden", false)]
    [InlineData("0 Shown", false)]
    [InlineData("", false)]
    public void The_caller_gets_one_answer_for_an_ad_whatever_the_ad_service_reports(string script, bool isPaid)
    {
        AdManager.instance!.Event(answers.Add, "Test", 1);
        Assert.Equal("r1", network.Shown);
        var time = 0.0;
        foreach (var step in script.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            var at = double.Parse(step.Split(' ')[0]);
            var what = Enum.Parse<AdEvent>(step.Split(' ')[1]);
            test.Run(at - time);
            time = at;
            var other = new Thread(() => network.Say(what, "r1"));
            other.Start();
            other.Join();
        }
        test.Run(130);
        Assert.Equal([isPaid], answers);
        Assert.True(AdManager.instance.RwReady());
    }

    /// <summary>
    /// The ad service never reports the end of an interstitial, and reports that of a rewarded ad only while the next one is being shown.
    /// More ads are shown than there are ad units.
    /// </summary>
    /// <param name="playsOn">Whether the player taps the game after the ad.</param>
    /// <param name="wait">
    /// Seconds until the game treats the ad as closed. They are counted from the player's tap or, without a tap, from the start of the ad.
    /// </param>
    [Theory]
    [InlineData(true, 5.5)]
    [InlineData(false, 121)]
    public void An_ad_whose_end_is_not_reported_in_time_does_not_block_the_next_one(bool playsOn, double wait)
    {
        var ads = TMBAdvertisementManager.Instance!;
        var late = "";
        var taps = 0;
        Ui.Button(Ui.Canvas("Game"), "Leave", Tone.Green, () => taps++).At(0, 0);
        for (var film = 0; film < 5; film++)
        {
            ads.showInterstitial(InterstitialAdSource.Other);
            network.Say(AdEvent.Shown, "i1");
            AdManager.instance!.Event(answers.Add, "Test", 1);
            network.Say(AdEvent.Shown, "r1");
            test.Run(1);
            network.Say(AdEvent.Rewarded, "r1", late);
            network.Say(AdEvent.Hidden, "r1", late);
            late = network.Ad;
            test.Run(30);
            Assert.Equal(film, answers.Count);
            if (playsOn)
                test.Tap(new Vector2());
            test.Run(playsOn ? wait : wait - 31);
            Assert.Equal((film + 1, true, true), (answers.Count, AdManager.instance.RwReady(), ads.isInterstitialReady()));
        }
        Assert.DoesNotContain(true, answers);
        // Taps stay blocked until the game knows how the ad has ended. Otherwise, the player could leave the page that waits for the
        // result.
        Assert.Equal(0, taps);
        test.Tap("Leave");
        Assert.Equal(1, taps);

        // For this ad, the ad service reports the reward in time, but the end too late.
        AdManager.instance!.Event(answers.Add, "Test", 1);
        network.Say(AdEvent.Shown, "r1");
        network.Say(AdEvent.Rewarded, "r1");
        test.Run(121);
        network.Say(AdEvent.Rewarded, "r1");
        network.Say(AdEvent.Hidden, "r1");
        test.Run(1);
        Assert.Equal((6, true), (answers.Count, answers[^1]));
    }

    [Fact]
    public void A_click_beside_a_rewarded_ad_does_not_cost_the_player_the_reward()
    {
        AdManager.instance!.Event(answers.Add, "Test", 1);
        network.Say(AdEvent.Shown, "r1");
        test.Run(1);
        test.Tap(new Vector2());
        test.Run(3);
        test.World.SetFocus(false);
        test.Run(20);
        network.Say(AdEvent.Rewarded, "r1");
        network.Say(AdEvent.Hidden, "r1");
        test.Run(1);
        Assert.Equal([true], answers);
    }

    /// <summary>The ad service doesn't answer for a while, and later has ads again.</summary>
    [Fact]
    public void Ads_are_requested_again_after_requests_that_were_never_answered()
    {
        network.IsDeaf = true;
        while (AdManager.instance!.RwReady())
        {
            AdManager.instance.Event(answers.Add, "Test", 1);
            foreach (var what in (AdEvent[])[AdEvent.Shown, AdEvent.Rewarded, AdEvent.Hidden])
                network.Say(what, network.Shown!);
            test.Run(1);
        }
        Assert.Equal(3, answers.Count);
        network.IsDeaf = false;
        test.RunUntil(AdManager.instance.RwReady, 65, "The next film");
    }

    [Fact]
    public void The_banner_is_requested_until_it_comes_or_is_no_longer_wanted()
    {
        var ads = TMBAdvertisementManager.Instance!;
        // Within a second, all ad units except that of the banner load an ad.
        test.Run(1);
        network.IsDeaf = true;
        ads.showBanner();
        test.Run(30);
        network.IsDeaf = false;
        Assert.NotEqual("b7", network.Shown);
        test.RunUntil(() => network.Shown == "b7", 35, "The banner");

        network.Say(AdEvent.LoadFailed, "b7");
        ads.destroyBanner();
        var requests = network.Requests;
        test.Run(100);
        Assert.Equal(requests, network.Requests);
    }

    /// <summary>Only the first ad unit for rewarded ads can load ads.</summary>
    [Fact]
    public void The_ad_service_does_not_get_more_and_more_requests_after_many_ads()
    {
        network.IsShort = true;
        network.Say(AdEvent.LoadFailed, "r2");
        network.Say(AdEvent.LoadFailed, "r3");
        var before = RequestsOfAMinute();
        for (var film = 0; film < 10; film++)
        {
            AdManager.instance!.Event(answers.Add, "Test", 1);
            foreach (var what in (AdEvent[])[AdEvent.Shown, AdEvent.Rewarded, AdEvent.Hidden])
                network.Say(what, "r1");
            test.Run(1);
        }
        Assert.Equal(10, answers.Count(isPaid => isPaid));
        Assert.InRange(RequestsOfAMinute(), 1, before + 2);

        int RequestsOfAMinute()
        {
            var since = network.Requests;
            test.Run(60);
            return network.Requests - since;
        }
    }

    /// <summary>A fake ad service that immediately loads an ad for each ad unit, and sends the reports that a test asks for.</summary>
    sealed class Network : IAdService
    {
        readonly HashSet<string> stock = [];

        public event Action<AdNews>? News;

        public string? Shown { get; private set; }

        /// <summary>The id of the ad that was shown last.</summary>
        public string Ad { get; private set; } = "";

        /// <summary>Whether only the first interstitial unit and the first rewarded one can load ads.</summary>
        public bool IsShort { get; set; }

        /// <summary>Whether the ad service ignores requests for ads.</summary>
        public bool IsDeaf { get; set; }

        public int Requests { get; private set; }

        public void Say(AdEvent what, string unit, string? ad = null) => News?.Invoke(new(what, unit) { Ad = ad ?? Ad });
        public void Start(Action ready) => ready();

        public void Load(string unit)
        {
            Requests++;
            if (IsDeaf)
                return;
            if (!IsShort || unit[1] == '1')
                stock.Add(unit);
            Say(IsShort && unit[1] != '1' ? AdEvent.LoadFailed : AdEvent.Loaded, unit);
        }

        public bool IsReady(string unit) => stock.Contains(unit);

        public void Show(string unit, string ad = "", AdPrize? prize = null)
        {
            stock.Remove(unit);
            (Shown, Ad) = (unit, ad);
        }

        public void Hide(string unit) { }
        public void DestroyBanner(string unit) { }
        public void SetParameter(string name, string value) { }
        public void SetSegments(IReadOnlyDictionary<int, IReadOnlyList<int>> segments) { }
    }
}
