/*
 * Runs whole launches in a simulated world, against a services database and with scripted replies
 * for single requests. The files and the storage last for a whole test case, while Start replaces
 * the world, so a second Start acts out a restart of the program. Trouble belongs to the current
 * world, so tests set replies after Start and before Wait or Run lets the launch proceed. The
 * checks then compare the stored files, the database rows, the sent events and the page on top.
 */
using System.Diagnostics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Scenes;
using CoachHop.Services;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.PublisherSdk;

/// <summary>
/// Checks launches with all kinds of answers from the services, and without one. Each must lead into the game, or to a page that the
/// services require.
/// </summary>
public sealed partial class LaunchTests : IDisposable
{
    const string Open = "/v3/open";

    readonly Files files = new();
    readonly Storage storage = new();
    /// <summary>
    /// Null until the first Start. Every test has to call Start, because Dispose uses this without
    /// a null check.
    /// </summary>
    TestWorld test = null!;

    public void Dispose()
    {
        test.Dispose();
        storage.Dispose();
    }

    Trouble Trouble => test.World.Web.Trouble;
    /// <summary>
    /// Start loads "Launch", which isn't among these scenes, so this turns true only when the
    /// launch has handed over.
    /// </summary>
    bool IsInGame => test.World.Scenes.Active.Name is "Boot" or "Main" or "Game";
    string? Title => Ui.TopPage?.Title?.Text;
    string[] Events =>
        [.. EventSink.Current.RecentEvents.Where(sent => sent.Receiver == EventReceiver.Publisher).Select(sent => sent.Name)];

    /// <summary>Starts the program with the files of earlier runs.</summary>
    void Start(Storage? services = null)
    {
        test?.Dispose();
        test = new(files: files);
        AllScenes.Register(test.World);
        // By default each Start connects the same storage, so the database still knows the players
        // of earlier launches.
        TestServices.Connect(test, services ?? storage);
        test.World.Scenes.Load("Launch");
    }

    /// <summary>Waits until the game begins, and returns the seconds since the start of the program.</summary>
    double Wait()
    {
        test.RunUntil(() => IsInGame, 20, "The game");
        return test.World.Clock.RealTime;
    }

    /// <summary>
    /// Both arguments are the inside of a JSON object. With three dollar signs a hole takes three
    /// braces, so the fourth brace on each side is literal text and encloses the argument.
    /// </summary>
    static Reply Answer(string compliance, string config = "") =>
        new(200, $$$"""{"user_id":"anna","compliance":{{{{compliance}}}},"internal_config":{{{{config}}}} }""");

    /// <summary>
    /// Only a late answer costs time: the launch gives up after 10 seconds, while a failed or
    /// offline request lets the game begin within half a second. The fallback event needs an
    /// earlier launch whose answer was kept; without one, no such event is sent.
    /// </summary>
    [Theory]
    [InlineData(CallOutcome.Usual, false, 0, 1, "")]
    [InlineData(CallOutcome.Usual, true, 0, 1, "hashed_open_response")]
    [InlineData(CallOutcome.Fails, false, 0, -1, "")]
    [InlineData(CallOutcome.Fails, true, 0, -1, "fallback_open_response")]
    [InlineData(CallOutcome.Lost, true, 0, -1, "fallback_open_response")]
    [InlineData(CallOutcome.Offline, false, 0, -1, "")]
    [InlineData(CallOutcome.Late, false, 10, -1, "")]
    [InlineData(CallOutcome.Late, true, 10, -1, "fallback_open_response")]
    public void A_launch_without_an_answer_from_the_services_uses_their_last_one(
        CallOutcome outcome, bool hasEarlier, double seconds, int isAnswered, string said)
    {
        if (hasEarlier)
        {
            Start();
            Wait();
        }
        // Without an earlier launch this is null, and the comparison with "earlier ?? id" below
        // then holds for whichever id was fetched.
        var earlier = files.ReadText("USER_DB_ID");
        Start();
        Trouble.SetNext(Open, outcome);
        Assert.InRange(Wait(), seconds, seconds + 0.5);
        Assert.Equal(!hasEarlier, RemoteConfig.GetInstance().IsFirstOpen);
        var opened = EventSink.Current.RecentEvents.Single(sent => sent.Name == "open_request").Parameters.ToDictionary();
        Assert.Equal(isAnswered, opened["is_using_remote_config"]);
        Assert.Equal(said, Events.SingleOrDefault(name => name.EndsWith("_open_response")) ?? "");
        // NOT_TAGGED means that settings from the services have been applied, now or in an earlier
        // launch. NO_TAG remains only if none ever arrived.
        Assert.Equal(isAnswered == 1 || hasEarlier ? "NOT_TAGGED" : "NO_TAG", RemoteConfig.GetInstance().UserTag);

        // If the launch didn't get the player's id, another request fetches it.
        test.Run(5);
        var id = files.ReadText("USER_DB_ID");
        Assert.Equal((string)storage.Row("SELECT user_id FROM players")!["user_id"]!, id);
        Assert.Equal(earlier ?? id, id);
        Assert.Equal(id, HadrixCore.Instance!.userId);
        Assert.NotNull(JObject.Parse(files.ReadText("CACHED_OPEN_RESPONSE")!)["compliance"]);
    }

    [Theory]
    [InlineData(CallOutcome.Usual)]
    [InlineData(CallOutcome.Offline)]
    public void A_player_who_starts_over_is_a_new_player_for_the_services(CallOutcome network)
    {
        Start();
        Wait();
        HadrixStorageManager.DeleteProgress();
        Start();
        Trouble.SetNext(Open, network);
        Wait();
        test.Run(5);
        // The first player stays in the database, so starting over adds a second row. When the
        // open request was offline, a later request has to add it, which is why the test runs on
        // for five seconds.
        Assert.Equal(2, storage.Rows("SELECT user_id FROM players").Count);
        Assert.NotNull(storage.Row("SELECT user_id FROM players WHERE user_id = @now", ("now", HadrixCore.Instance!.userId)));
    }

    [Theory]
    [InlineData("junk")]
    [InlineData("""{"user_id":{},"compliance":5}""")]
    [InlineData("""{"compliance":null,"internal_config":null,"remote_config_json":"[","mirror_data":null}""")]
    [InlineData("""{"version":99,"storage_data":"{\"Stats\":7","events":[null],"retry_period":-1,"time":"now"}""")]
    [InlineData("""[{"id":1,"payload":null},null]""")]
    public void Unreadable_answers_and_files_do_not_delay_the_launch(string junk)
    {
        // The stored files are spoilt as well as the answers, so the launch can't fall back from
        // one to the other.
        foreach (var name in (string[])["USER_DB_ID", "CACHED_OPEN_RESPONSE", "HADRIX_REMOTE_CONFIG_DATA", "HADRIX_FIRST_OPEN_TIME",
            "OFFLINE_FLAG", "HADRIX_TC_STRING", "Time_Spend", "HADRIX_DATA_QUEUE_"])
            files.WriteText(name, junk);
        Start();
        foreach (var path in (string[])[Open, "/v4/user", "/v3/time", "/health_check", "/v3/storage/download", "/api/v2/collectibles", "/v3/event/retrieve"])
            Trouble.SetNext(path, new Reply(200, junk));
        // An unreadable answer must not be treated like a missing one, which would use up the 10
        // seconds allowed for late answers.
        Assert.InRange(Wait(), 0, 1);
        test.Run(3);
        Assert.Equal("Game", test.World.Scenes.Active.Name);
    }

    [Fact]
    public void A_player_id_that_is_too_long_for_the_services_is_replaced()
    {
        // This plants the id as if an earlier run had stored it. Afterwards the file has to name
        // the player whom the database knows.
        files.WriteText("USER_DB_ID", new('x', 101));
        Start();
        Wait();
        Assert.Equal(storage.Row("SELECT user_id FROM players")?["user_id"], files.ReadText("USER_DB_ID"));
    }

    [Theory]
    [InlineData("damaged")]
    [InlineData("held by another program")]
    [InlineData("not to be opened")]
    public void A_damaged_or_locked_database_of_the_services_does_not_hold_up_the_launch(string trouble)
    {
        var path = Path.Combine(Directory.CreateTempSubdirectory("services").FullName, "services.db");
        // A directory at this path keeps SQLite from opening or creating a database file there.
        if (trouble == "not to be opened")
            Directory.CreateDirectory(path);
        if (trouble == "damaged")
            File.WriteAllText(path, new('x', 10_000));
        // Without pooling, Close really releases the file, so that the directory can be deleted at
        // the end.
        using var other = new SqliteConnection($"Data Source={path};Pooling=False");
        if (trouble == "held by another program")
        {
            // This leaves a complete database behind, so that only the lock causes trouble later.
            new Storage(path).Dispose();
            other.Open();
            using var hold = other.CreateCommand();
            // The transaction belongs to the connection, so the lock outlasts this command. The
            // journal mode has to change first: in WAL mode, an exclusive transaction would still
            // let others read.
            hold.CommandText = "PRAGMA journal_mode = DELETE; BEGIN EXCLUSIVE";
            hold.ExecuteNonQuery();
        }
        using (var services = new Storage(path))
        {
            Start(services);
            // Wait measures the world's simulated clock, which wouldn't show a thread that blocks
            // on the database. The stopwatch counts real time.
            var begun = Stopwatch.StartNew();
            Assert.InRange(Wait(), 0, 0.5);
            test.Run(2);
            Assert.InRange(begun.Elapsed.TotalSeconds, 0, 4);
            // A damaged file must not keep the player from getting an id, whereas a locked or
            // unopenable one leaves the id empty.
            Assert.Equal(trouble == "damaged", HadrixCore.Instance!.userId != "");
        }
        other.Close();
        Directory.Delete(Path.GetDirectoryName(path)!, recursive: true);
    }

    [Fact]
    public void An_old_version_must_be_updated_and_a_locked_account_replaced_by_a_new_one()
    {
        Start();
        Trouble.SetNext(Open, new Reply(200, new JObject
        {
            ["internal_config"] = new JObject { ["min_app_version"] = "99.1" },
            // The publisher's texts are empty, so the usual ones appear.
            ["remote_config_json"] = """{"data":{"keys":["force_update_config"],"values":["{\"content\":\"\",\"buttonText\":\" \"}"]}}"""
        }.ToString()));
        // Wait would fail here, since the game must not begin. 15 seconds also exceed the 10 after
        // which a launch stops waiting for an answer.
        test.Run(15);
        Assert.Equal((false, "Update needed", false), (IsInGame, Title, HadrixCore.Instance!.sdkIsReady));
        // The page about the update stays open. The message that its link can't be opened appears in front of it.
        foreach (var (button, page) in (ReadOnlySpan<(string, string)>)[("Update", "That didn't open"), ("OK", "Update needed")])
        {
            test.Tap(button);
            test.Run(0.6);
            Assert.Equal(page, Title);
        }

        Start();
        Trouble.SetNext(Open, Answer("\"blocked\":{\"is_blocked\":true}"));
        // Only the next request for a user fails. The first tap on "New account" therefore leads
        // back to the same page, and the second one succeeds.
        Trouble.SetNext("/v4/user", CallOutcome.Fails);
        Tap("Account locked/New account, Account locked/New account");
        Wait();
        Assert.True(HadrixCore.Instance!.sdkIsReady);
        Assert.DoesNotContain("\"is_blocked\":true", files.ReadText("CACHED_OPEN_RESPONSE"));
    }

    /// <summary>Waits for pages, and taps a button on each.</summary>
    /// <param name="taps">The title of each page and its button, as "title/button", separated by commas.</param>
    void Tap(string taps)
    {
        foreach (var tap in taps.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            test.RunUntil(() => Title != null, 15, tap);
            // The pause lets the page settle before the tap. The one after the tap lets it go
            // away, so that the next round doesn't find the old title.
            test.Run(0.6);
            Assert.Equal(tap.Split('/')[0], Title);
            test.Tap(tap.Split('/')[1]);
            test.Run(0.6);
        }
    }
}
