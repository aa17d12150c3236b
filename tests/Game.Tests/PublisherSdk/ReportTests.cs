/*
 * Runs the report queue of HadrixCore against services inside the process, and reads from their
 * events table what has arrived. The constructor calls Start, which builds a world, connects it to
 * the services and begins a session. A test that calls Start again replaces test and core, which
 * stands for a kill, or for a regular exit if World.Quit came before. The folder and the storage
 * outlive these restarts, so unsent reports, preferences and received rows pass from one run to
 * the next.
 */
using System.Threading;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Services;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.PublisherSdk;

/// <summary>Checks which reports reach the services when the network fails, the game is killed, or the player refuses reports.</summary>
public sealed class ReportTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("reports").FullName;
    readonly Storage storage = new();
    TestWorld test = null!;
    HadrixCore core = null!;

    public ReportTests() => Start();

    public void Dispose()
    {
        // The world goes first, because its preferences and files lie in the folder that is
        // deleted last.
        test.Dispose();
        storage.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Starts the program. If it's still running, it is killed first.</summary>
    void Start(CallOutcome network = CallOutcome.Usual)
    {
        // Null only in the call from the constructor. Disposing without World.Quit is what makes
        // this a kill.
        test?.Dispose();
        test = new(new Preferences(Path.Combine(folder, "progress.db"), Assert.Fail), files: new(Path.Combine(folder, "files")));
        TestServices.Connect(test, storage);
        // Must come before the session starts, so that the session's own requests meet this
        // network too.
        test.World.Web.Trouble.SetAlways(Trouble.Network, network);
        core = new SceneObject("Core").Add<HadrixCore>();
        core.StartRealSession();
        core.sdkIsReady = true;
    }

    /// <summary>The types of the events that the services have received, the oldest event first.</summary>
    string[] Arrived => [.. storage.Rows("SELECT type, body FROM events WHERE type IS NOT NULL")
        .OrderBy(row => (long)JObject.Parse((string)row["body"]!)["create_date"]!).Select(row => (string)row["type"]!)];

    [Fact]
    public void An_event_arrives_exactly_once_even_if_the_first_three_tries_fail()
    {
        // With Lost, the services handle the request but their answer disappears. The first try
        // therefore already stores the event, and the fourth sends it again; the single row below
        // shows that the repetition adds nothing.
        test.World.Web.Trouble.SetNext("/v3/event", CallOutcome.Lost, CallOutcome.Fails, CallOutcome.Offline);
        Hadrix.Event("one", 5, Params.New().Set("a", "b").Set("c", 0.5).Set("d", 0.25));
        test.Run(13.5);
        // The event is still unanswered after 13.5 seconds and done after 18.5, so the fourth try
        // has to succeed between the two.
        Assert.Single(core.PendingRequests);
        test.Run(5);
        Assert.Empty(core.PendingRequests);

        var row = JObject.Parse((string)storage.Rows("SELECT body FROM events WHERE type = 'one'").Single()["body"]!);
        // Parameters are numbered separately for each type: "a" is the first string, while 0.5 and
        // 0.25 become the first and second double. No integer was set, so its key is null.
        Assert.Equal(("a", "b", "c", 0.5, 0.25), ((string)row["key_string1"]!, (string)row["value_string1"]!, (string)row["key_double1"]!,
            (double)row["value_double1"]!, (double)row["value_double2"]!));
        Assert.Equal(JTokenType.Null, row["key_int1"]!.Type);
    }

    [Fact]
    public void A_full_queue_drops_the_oldest_reports_but_not_the_players_answers()
    {
        test.World.Web.Trouble.SetAlways(Trouble.Network, CallOutcome.Offline);
        // This answer is older than all 300 events, so it would be among the first to go if only
        // age counted.
        Consent.SendGdprAdConsentStatus(true);
        foreach (var number in Enumerable.Range(0, 300))
            Hadrix.Event($"event {number}", 5, null);
        Consent.SendCcpaStatus(true);
        Assert.InRange(core.PendingRequests.Count, 200, 260);
        Assert.Equal(["/v3/gdpr/status", "/v3/ccpa/status"],
            core.PendingRequests.Where(it => it.url.EndsWith("/status")).Select(it => it.url[it.url.IndexOf("/v3")..]));
        Assert.Contains(core.PendingRequests, it => it.data.Contains("\"event 299\""));
        // The quotes matter: without them, "event 1" would also match events 100 to 199, which may
        // still be queued.
        Assert.DoesNotContain(core.PendingRequests, it => it.data.Contains("\"event 1\""));
    }

    [Fact]
    public void The_services_delete_old_reports_after_the_first_report_of_a_run()
    {
        // These rows have no type, so Arrived skips them and never parses their empty bodies.
        for (var day = 0; day < 3000; day++)
            storage.Run("INSERT INTO events (id, user_id, body, time) VALUES (@day, 'player', '', @day)", ("day", day));
        // Connects new services, whose first report is still to come.
        Start();
        Hadrix.Event("new", 5, null);
        test.Run(1);
        var days = storage.Rows("SELECT time FROM events WHERE body = ''").Select(row => (long)row["time"]!).ToList();
        Assert.InRange(days.Count, 900, 1001);
        // Together with the count, this proves that the newest days are left without a gap: if
        // 1,000 rows remain, they must be days 2000 to 2999.
        Assert.Equal((3000 - days.Count, 2999), (days.Min(), days.Max()));
        Assert.Equal(["new"], Arrived);
    }

    [Fact]
    public void Events_from_a_run_without_a_network_arrive_after_the_next_start()
    {
        Start(CallOutcome.Offline);
        for (var level = 1; level <= 15; level++)
        {
            Hadrix.LevelStarted(level, "7", Params.New());
            test.Run(0.1);
        }
        // A regular exit, so the events must get into the file although the run has lasted only
        // about 1.5 seconds.
        test.World.Quit();
        Assert.Empty(Arrived);

        Start();
        // Stored events go out bit by bit: ten of the fifteen arrive in the first 1.2 seconds, the
        // rest in the next three.
        test.Run(1.2);
        Assert.Equal(10, Arrived.Length);
        test.Run(3);
        Assert.Equal(Enumerable.Repeat("level_started", 15), Arrived);
        Assert.Empty(core.PendingRequests);
        test.World.Quit();

        Start();
        Assert.True(core.PendingRequests.Count <= 2, "Only the end of the last session may still be unanswered.");
    }

    [Fact]
    public void A_killed_game_loses_no_events_older_than_half_a_minute()
    {
        Start(CallOutcome.Offline);
        Hadrix.Event("early", 1, null);
        test.Run(30);
        // Another thread writes the file, so the test waits for it.
        SpinWait.SpinUntil(() => File.Exists(Path.Combine(folder, "files", "HADRIX_DATA_QUEUE_")), 5000);
        // Has just one frame before the kill, after the file was written, so this event is
        // expected to be lost.
        Hadrix.Event("late", 1, null);
        test.RunFrame();
        Start();
        test.Run(2);
        Assert.Equal(["early"], Arrived);
    }

    /// <summary>The program is killed before the forbidden event is removed from the file of unsent reports.</summary>
    [Fact]
    public void Reports_that_the_player_forbids_stay_unsent_even_if_later_ones_are_allowed()
    {
        Start(CallOutcome.Offline);
        Hadrix.Event("refused", 1, null);
        test.RunFrame();
        test.World.Quit();
        Start(CallOutcome.Offline);
        Assert.Contains(core.PendingRequests, it => it.data.Contains("refused"));
        Consent.AllowsAnalytics = false;
        // A single frame before the kill, so the file still contains the event when the next run
        // reads it.
        test.RunFrame();

        // Now the network works, so only the remembered refusal can hold the event back.
        Start();
        test.Run(30);
        Assert.Empty(Arrived);
        // Another thread writes the file, so the test waits for it.
        SpinWait.SpinUntil(() => test.World.Files.ReadText("HADRIX_DATA_QUEUE_")?.Contains("refused") == false, 5000);
        // If the event were still in the file, the run after this would send it.
        Consent.AllowsAnalytics = true;
        test.RunFrame();
        Start();
        test.Run(2);
        Assert.DoesNotContain("refused", Arrived);
    }

    [Fact]
    public void A_failed_report_is_sent_again_even_if_the_clock_is_set_back()
    {
        test.World.Web.Trouble.SetNext("/v3/event", CallOutcome.Fails);
        Hadrix.Event("one", 1, null);
        test.RunFrame();
        // A retry planned by calendar time would now be a day away, and the four seconds below
        // wouldn't reach it.
        test.World.Clock.CalendarOffset = TimeSpan.FromDays(-1);
        test.Run(4);
        Assert.Equal(["one"], Arrived);
    }

    [Fact]
    public void The_queue_drops_reports_that_the_services_refuse_and_ignores_an_unreadable_file()
    {
        // Unlike a failed call, status 400 is an answer, so the report is dropped instead of
        // repeated.
        test.World.Web.Trouble.SetNext("/v3/event", new Reply(400));
        Hadrix.Event("one", 1, null);
        test.Run(3);
        Assert.Empty(core.PendingRequests);

        // The text breaks off inside the second entry; the complete first entry must not be queued
        // either.
        test.World.Files.WriteText("HADRIX_DATA_QUEUE_", """{"queue":[{"url":"","data":"x"},{"url":7""");
        Start();
        Assert.Empty(core.PendingRequests);
    }

    [Fact]
    public void The_frame_rate_is_measured_only_while_the_game_is_in_front()
    {
        foreach (var seconds in (int[])[5, 3])
        {
            test.World.SetFocus(true);
            test.Run(seconds);
            test.World.SetFocus(false);
            test.Run(20);
        }
        // One entry for each second in front: 5 and 3, with none from the 20 seconds in the
        // background. Events without such a log give null, which OfType leaves out.
        Assert.Equal([5, 3], storage.Rows("SELECT body FROM events").Select(row => JObject.Parse((string)row["body"]!)["fpsLogs"])
            .OfType<JArray>().Select(log => log.Count));
    }

    [Theory]
    [InlineData(2, false, false)]
    [InlineData(10, false, true)]
    [InlineData(10, true, true)]
    public void Coming_back_counts_as_a_new_visit_only_after_a_long_absence(int minutes, bool isAsleep, bool counts)
    {
        MetaDataUtils.IncrementDailySessionCount();
        Hadrix.LevelFailed(3, "7", Params.New());
        test.Run(1);
        var before = (core.GetCurrentSession().start_time, core.realSessionId, MetaDataUtils.GetTotalSessionCount());
        // The absence is either a sleep of the device or one very long frame without focus.
        if (isAsleep)
            test.World.Resume(60 * minutes);
        else
        {
            test.World.SetFocus(false);
            test.RunFrame();
            test.World.RunFrame(60 * minutes);
            test.World.SetFocus(true);
        }
        test.RunFrame();

        // Even two minutes away begin a session with a new start time; the real session, its
        // counters and the event order start afresh only after ten.
        Assert.NotEqual(before.start_time, core.GetCurrentSession().start_time);
        Assert.Equal(counts, core.realSessionId != before.realSessionId);
        // Item3 is the session count. It has no name because C# infers none from a method call.
        Assert.Equal(before.Item3 + (counts ? 1 : 0), MetaDataUtils.GetTotalSessionCount());
        Assert.Equal(counts ? 0 : 1, test.World.Preferences.GetInt("hadrix_session_level_fail_count"));
        Assert.Equal(counts ? 1 : 4, core.eventOrder);
        // Only the second of play counts, not the absence. The division drops the milliseconds of
        // single frames.
        Assert.Equal(1, core.timeSpend / 1000);
    }
}
