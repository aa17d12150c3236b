using System.Threading;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Economy;

/// <summary>Any network will do: it has ids of its own, and answers from another thread, twice, too late or not at all.</summary>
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
        test.RunUntil(() => AdManager.instance!.RwReady(), 5, "An ad");
    }

    public void Dispose() => test.Dispose();

    /// <param name="script">What it says, each after so many seconds.</param>
    [Theory]
    [InlineData("0 Shown, 30 Rewarded, 31 Hidden", true)]
    [InlineData("0 Shown, 10 Hidden, 11 Hidden", false)]
    [InlineData("1 ShowFailed, 2 ShowFailed", false)]
    [InlineData("7 Shown, 20 Rewarded, 21 Hidden", false)]
    [InlineData("0 Shown", false)]
    [InlineData("", false)]
    public void Whoever_waits_for_an_ad_gets_one_answer(string script, bool isPaid)
    {
        AdManager.instance!.Event(answers.Add, "Test", 1);
        Assert.Equal("r1", network.Shown);
        var time = 0.0;
        foreach (var step in script.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            var (at, what) = (double.Parse(step.Split(' ')[0]), Enum.Parse<AdEvent>(step.Split(' ')[1]));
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

    /// <summary>Only the first unit ever has an ad.</summary>
    [Fact]
    public void Many_films_later_the_network_is_asked_no_more_often()
    {
        network.IsShort = true;
        network.Say(AdEvent.Failed, "r2");
        network.Say(AdEvent.Failed, "r3");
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

    /// <summary>It has ads at once, and shows them as the test says.</summary>
    sealed class Network : IAdService
    {
        public event Action<AdNews>? News;

        public string? Shown { get; private set; }

        /// <summary>It has ads for the first units alone.</summary>
        public bool IsShort { get; set; }

        public int Requests { get; private set; }

        public void Say(AdEvent what, string unit) => News?.Invoke(new(what, unit));
        public void Start(Action ready) => ready();

        public void Load(string unit)
        {
            Requests++;
            Say(IsShort && unit[1] != '1' ? AdEvent.Failed : AdEvent.Loaded, unit);
        }

        public bool IsReady(string unit) => true;
        public void Show(string unit, AdPrize? pays = null) => Shown = unit;
        public void Hide(string unit) { }
        public void Destroy(string unit) { }
        public void Tell(string name, string value) { }
        public void SetSegments(IReadOnlyDictionary<int, IReadOnlyList<int>> segments) { }
    }
}
