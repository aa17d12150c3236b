using System.Threading;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Services;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.PublisherSdk;

/// <summary>What is reported of the player arrives once, whatever happens on the way.</summary>
public sealed class ReportTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("reports").FullName;
    readonly Storage storage = new();
    TestWorld test = null!;
    HadrixCore core = null!;

    public ReportTests() => Start();

    public void Dispose()
    {
        test.Dispose();
        storage.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Starts the program; if it ran before, it was killed.</summary>
    void Start(Turn network = Turn.Usual)
    {
        test?.Dispose();
        test = new(new Preferences(Path.Combine(folder, "progress.db"), Assert.Fail), files: new(Path.Combine(folder, "files")));
        TestServices.Connect(test, storage);
        test.World.Web.Trouble.Always(Trouble.Network, network);
        core = new SceneObject("Core").Add<HadrixCore>();
        core.StartRealSession();
        core.sdkIsReady = true;
    }

    /// <summary>The events that have arrived, in the order in which they were made.</summary>
    string[] Arrived => [.. storage.Rows("SELECT type, body FROM events WHERE type IS NOT NULL")
        .OrderBy(row => (long)JObject.Parse((string)row["body"]!)["create_date"]!).Select(row => (string)row["type"]!)];

    [Fact]
    public void An_event_arrives_once_though_its_answer_was_lost_refused_and_nobody_there()
    {
        test.World.Web.Trouble.Then("/v3/event", Turn.Lost, Turn.Fails, Turn.Offline);
        Hadrix.Event("one", 5, Params.New().Set("a", "b").Set("c", 0.5).Set("d", 0.25));
        test.Run(13.5);
        Assert.Single(core.Waiting);
        test.Run(5);
        Assert.Empty(core.Waiting);

        var row = JObject.Parse((string)storage.Rows("SELECT body FROM events WHERE type = 'one'").Single()["body"]!);
        Assert.Equal(("a", "b", "c", 0.5, 0.25), ((string)row["key_string1"]!, (string)row["value_string1"]!, (string)row["key_double1"]!,
            (double)row["value_double1"]!, (double)row["value_double2"]!));
        Assert.Equal(JTokenType.Null, row["key_int1"]!.Type);
    }

    [Fact]
    public void After_a_long_time_offline_the_latest_reports_are_kept_and_each_answer_of_the_player()
    {
        test.World.Web.Trouble.Always(Trouble.Network, Turn.Offline);
        Consent.SendGdprAdConsentStatus(true);
        foreach (var number in Enumerable.Range(0, 300))
            Hadrix.Event($"event {number}", 5, null);
        Consent.SendCcpaStatus(true);
        Assert.InRange(core.Waiting.Count, 200, 260);
        Assert.Equal(["/v3/gdpr/status", "/v3/ccpa/status"],
            core.Waiting.Where(it => it.url.EndsWith("/status")).Select(it => it.url[it.url.IndexOf("/v3")..]));
        Assert.Contains(core.Waiting, it => it.data.Contains("\"event 299\""));
        Assert.DoesNotContain(core.Waiting, it => it.data.Contains("\"event 1\""));
    }

    [Fact]
    public void Only_the_latest_reports_stay_however_short_each_run_is()
    {
        for (var day = 0; day < 3000; day++)
            storage.Run("INSERT INTO events (id, user_id, body, time) VALUES (@day, 'player', '', @day)", ("day", day));
        Start();
        Hadrix.Event("new", 5, null);
        test.Run(1);
        var days = storage.Rows("SELECT time FROM events WHERE body = ''").Select(row => (long)row["time"]!).ToList();
        Assert.InRange(days.Count, 900, 1001);
        Assert.Equal((3000 - days.Count, 2999), (days.Min(), days.Max()));
        Assert.Equal(["new"], Arrived);
    }

    [Fact]
    public void What_was_played_offline_arrives_after_the_next_start()
    {
        Start(Turn.Offline);
        for (var level = 1; level <= 15; level++)
        {
            Hadrix.LevelStarted(level, "7", Params.New());
            test.Run(0.1);
        }
        test.World.Quit();
        Assert.Empty(Arrived);

        Start();
        test.Run(1.2);
        Assert.Equal(10, Arrived.Length);
        test.Run(3);
        Assert.Equal(Enumerable.Repeat("level_started", 15), Arrived);
        Assert.Empty(core.Waiting);
        test.World.Quit();

        Start();
        Assert.True(core.Waiting.Count <= 2, "Only the end of the last session may still be unanswered.");
    }

    [Fact]
    public void A_killed_program_loses_half_a_minute_at_most()
    {
        Start(Turn.Offline);
        Hadrix.Event("early", 1, null);
        test.Run(30);
        // The file is written beside the game.
        SpinWait.SpinUntil(() => File.Exists(Path.Combine(folder, "files", "HADRIX_DATA_QUEUE_")), 5000);
        Hadrix.Event("late", 1, null);
        test.Frame();
        Start();
        test.Run(2);
        Assert.Equal(["early"], Arrived);
    }

    /// <summary>The file still has them when the program is killed.</summary>
    [Fact]
    public void What_the_player_refuses_to_report_never_leaves_also_when_he_allows_later_reports()
    {
        Start(Turn.Offline);
        Hadrix.Event("refused", 1, null);
        test.Frame();
        test.World.Quit();
        Start(Turn.Offline);
        Assert.Contains(core.Waiting, it => it.data.Contains("refused"));
        Consent.Analytics = false;
        test.Frame();

        Start();
        test.Run(30);
        Assert.Empty(Arrived);
        // The file is written beside the game.
        SpinWait.SpinUntil(() => test.World.Files.ReadText("HADRIX_DATA_QUEUE_")?.Contains("refused") == false, 5000);
        Consent.Analytics = true;
        test.Frame();
        Start();
        test.Run(2);
        Assert.DoesNotContain("refused", Arrived);
    }

    [Fact]
    public void A_clock_that_is_turned_back_holds_nothing_up()
    {
        test.World.Web.Trouble.Then("/v3/event", Turn.Fails);
        Hadrix.Event("one", 1, null);
        test.Frame();
        test.World.Clock.CalendarOffset = TimeSpan.FromDays(-1);
        test.Run(4);
        Assert.Equal(["one"], Arrived);
    }

    [Fact]
    public void A_refused_report_is_given_up_and_a_junk_file_is_ignored()
    {
        test.World.Web.Trouble.Then("/v3/event", new Reply(400));
        Hadrix.Event("one", 1, null);
        test.Run(3);
        Assert.Empty(core.Waiting);

        test.World.Files.WriteText("HADRIX_DATA_QUEUE_", """{"queue":[{"url":"","data":"x"},{"url":7""");
        Start();
        Assert.Empty(core.Waiting);
    }

    [Fact]
    public void Only_the_frames_of_a_game_in_front_are_counted()
    {
        foreach (var seconds in (int[])[5, 3])
        {
            test.World.SetFocus(true);
            test.Run(seconds);
            test.World.SetFocus(false);
            test.Run(20);
        }
        Assert.Equal([5, 3], storage.Rows("SELECT body FROM events").Select(row => JObject.Parse((string)row["body"]!)["fpsLogs"])
            .OfType<JArray>().Select(log => log.Count));
    }

    [Theory]
    [InlineData(2, false, false)]
    [InlineData(10, false, true)]
    [InlineData(10, true, true)]
    public void Who_is_away_for_long_begins_a_session_that_counts(int minutes, bool isAsleep, bool counts)
    {
        MetaDataUtils.IncrementDailySessionCount();
        Hadrix.LevelFailed(3, "7", Params.New());
        test.Run(1);
        var before = (core.GetCurrentSession().start_time, core.realSessionId, MetaDataUtils.GetTotalSessionCount());
        if (isAsleep)
            test.World.Resume(60 * minutes);
        else
        {
            test.World.SetFocus(false);
            test.Frame();
            test.World.Frame(60 * minutes);
            test.World.SetFocus(true);
        }
        test.Frame();

        Assert.NotEqual(before.start_time, core.GetCurrentSession().start_time);
        Assert.Equal(counts, core.realSessionId != before.realSessionId);
        Assert.Equal(before.Item3 + (counts ? 1 : 0), MetaDataUtils.GetTotalSessionCount());
        Assert.Equal(counts ? 0 : 1, test.World.Preferences.GetInt("hadrix_session_level_fail_count"));
        Assert.Equal(counts ? 1 : 4, core.eventOrder);
        Assert.Equal(1, core.timeSpend / 1000);
    }
}
