using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.PublisherSdk;

/// <summary>What the publisher changes from afar.</summary>
partial class LaunchTests
{
    /// <summary>What testers have tried out in between doesn't.</summary>
    [Fact]
    public void Settings_of_the_last_start_hold_until_the_new_answer_is_there()
    {
        Start();
        Trouble.Then(Open, new Reply(200, new JObject { ["remote_config_json"] = Dressed("winter") }.ToString()));
        Wait();
        files.WriteText(RemoteConfig.CacheFile, Dressed("summer"));

        Start();
        Trouble.Then(Open, Turn.Late);
        test.Run(1);
        Assert.Equal((Season.Winter, "in winter"), (SeasonAir.Now, RemoteConfig.GetInstance().UserTag));

        static string Dressed(string skin) => new JObject
        {
            ["tag"] = "in " + skin,
            ["data"] = new JObject
            {
                ["keys"] = new JArray("LoadingSkinCalendar"),
                ["values"] = new JArray($$"""{"skinCalendar":[{"month":3,"id":"{{skin}}"}]}""")
            }
        }.ToString();
    }

    /// <summary>Testers see them all the same.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Logs_that_are_switched_off_stop_with_the_answer_that_says_so(bool isTester)
    {
        foreach (var isLogged in (string[])["true", "false"])
        {
            Start();
            if (isTester)
                RemoteValues.StartForDebugging();
            Trouble.Then(Open, new Reply(200, new JObject
            {
                ["remote_config_json"] = $$$"""{"data":{"keys":["hadrix_logs_enabled"],"values":["{{{isLogged}}}"]}}"""
            }.ToString()));
            Wait();
            HadrixLog.Log("Test", "heard");
            Assert.Equal(isTester || isLogged == "true", test.Lines.Contains("<Test> heard"));
        }
    }
}
