/*
 * Launches the program repeatedly on the same stored files and scripts the reply to the open
 * request, to see which remote settings take effect. Both tests build on Start, Wait and the
 * fields of the class's other part. A reply has to be set between Start, which replaces the world,
 * and the first run.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.PublisherSdk;

// Remote settings at the launch.
partial class LaunchTests
{
    /// <summary>
    /// Between the two launches, `RemoteConfig.CacheFile` gets other settings, as when testers try some out. These must not apply.
    /// </summary>
    [Fact]
    public void A_launch_uses_the_last_remote_settings_until_the_services_answer()
    {
        Start();
        Trouble.SetNext(Open, new Reply(200, new JObject { ["remote_config_json"] = Dressed("winter") }.ToString()));
        Wait();
        files.WriteText(RemoteConfig.CacheFile, Dressed("summer"));

        Start();
        // The late answer is still outstanding after one second, so the values checked below can
        // only come from what the first launch stored.
        Trouble.SetNext(Open, CallOutcome.Late);
        test.Run(1);
        Assert.Equal((Season.Winter, "in winter"), (SeasonWeather.CurrentSeason, RemoteConfig.GetInstance().UserTag));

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

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_remote_settings_switch_the_log_on_and_off_except_for_testers(bool isTester)
    {
        // The second pass starts on files left by a launch with "true", so its own answer has to
        // switch the log off again.
        foreach (var isLogged in (string[])["true", "false"])
        {
            Start();
            if (isTester)
                RemoteValues.EnableDebugPanel();
            Trouble.SetNext(Open, new Reply(200, new JObject
            {
                ["remote_config_json"] = $$$"""{"data":{"keys":["hadrix_logs_enabled"],"values":["{{{isLogged}}}"]}}"""
            }.ToString()));
            Wait();
            HadrixLog.Log("Test", "heard");
            Assert.Equal(isTester || isLogged == "true", test.LogLines.Contains("<Test> heard"));
        }
    }
}
