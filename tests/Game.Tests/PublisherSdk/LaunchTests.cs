using System.Diagnostics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Scenes;
using CoachHop.Services;
using Microsoft.Data.Sqlite;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.PublisherSdk;

/// <summary>Whatever the services say, or don't, the start leads into the game or to the page that keeps the player from it.</summary>
public sealed partial class LaunchTests : IDisposable
{
    const string Open = "/v3/open";

    readonly Files files = new();
    readonly Storage storage = new();
    TestWorld test = null!;

    public void Dispose()
    {
        test.Dispose();
        storage.Dispose();
    }

    Trouble Trouble => test.World.Web.Trouble;
    bool IsInGame => test.World.Scenes.Active.Name is "Boot" or "Main" or "Game";
    string? Title => Ui.OpenPage?.Title?.Text;
    string[] Events => [.. EventSink.Current.Last.Where(sent => sent.Receiver == EventReceiver.Publisher).Select(sent => sent.Name)];

    /// <summary>Starts the program anew with the files of earlier starts.</summary>
    void Start(Storage? services = null)
    {
        test?.Dispose();
        test = new(files: files);
        AllScenes.Register(test.World);
        TestServices.Connect(test, services ?? storage);
        test.World.Scenes.Load("Launch");
    }

    /// <summary>The seconds until the game begins.</summary>
    double Wait()
    {
        test.RunUntil(() => IsInGame, 20, "The game");
        return test.World.Clock.RealTime;
    }

    static Reply Answer(string compliance, string config = "") =>
        new(200, $$$"""{"user_id":"anna","compliance":{{{{compliance}}}},"internal_config":{{{{config}}}} }""");

    [Theory]
    [InlineData(Turn.Usual, false, 0, 1, "")]
    [InlineData(Turn.Usual, true, 0, 1, "hashed_open_response")]
    [InlineData(Turn.Fails, false, 0, -1, "")]
    [InlineData(Turn.Fails, true, 0, -1, "fallback_open_response")]
    [InlineData(Turn.Lost, true, 0, -1, "fallback_open_response")]
    [InlineData(Turn.Offline, false, 0, -1, "")]
    [InlineData(Turn.Late, false, 10, -1, "")]
    [InlineData(Turn.Late, true, 10, -1, "fallback_open_response")]
    public void Without_an_answer_the_earlier_one_holds(Turn turn, bool hasEarlier, double seconds, int isAnswered, string said)
    {
        if (hasEarlier)
        {
            Start();
            Wait();
        }
        var earlier = files.ReadText("USER_DB_ID");
        Start();
        Trouble.Then(Open, turn);
        Assert.InRange(Wait(), seconds, seconds + 0.5);
        Assert.Equal(!hasEarlier, RemoteConfig.GetInstance().FirstOpen);
        var opened = EventSink.Current.Last.Single(sent => sent.Name == "open_request").Parameters.ToDictionary();
        Assert.Equal(isAnswered, opened["is_using_remote_config"]);
        Assert.Equal(said, Events.SingleOrDefault(name => name.EndsWith("_open_response")) ?? "");
        Assert.Equal(isAnswered == 1 || hasEarlier ? "NOT_TAGGED" : "NO_TAG", RemoteConfig.GetInstance().UserTag);

        // Who the player is, is asked for until somebody has said it.
        test.Run(5);
        var id = files.ReadText("USER_DB_ID");
        Assert.Equal((string)storage.Row("SELECT user_id FROM players")!["user_id"]!, id);
        Assert.Equal(earlier ?? id, id);
        Assert.Equal(id, HadrixCore.Instance!.userId);
        Assert.NotNull(JObject.Parse(files.ReadText("CACHED_OPEN_RESPONSE")!)["compliance"]);
    }

    [Theory]
    [InlineData(Turn.Usual)]
    [InlineData(Turn.Offline)]
    public void After_a_reset_the_services_meet_a_new_player(Turn network)
    {
        Start();
        Wait();
        HadrixStorageManager.ForgetAll();
        Start();
        Trouble.Then(Open, network);
        Wait();
        test.Run(5);
        Assert.Equal(2, storage.Rows("SELECT user_id FROM players").Count);
        Assert.NotNull(storage.Row("SELECT user_id FROM players WHERE user_id = @now", ("now", HadrixCore.Instance!.userId)));
    }

    [Theory]
    [InlineData("junk")]
    [InlineData("""{"user_id":{},"compliance":5}""")]
    [InlineData("""{"compliance":null,"internal_config":null,"remote_config_json":"[","mirror_data":null}""")]
    [InlineData("""{"version":99,"storage_data":"{\"Stats\":7","events":[null],"retry_period":-1,"time":"now"}""")]
    [InlineData("""[{"id":1,"payload":null},null]""")]
    public void Junk_in_answers_and_files_holds_nobody_up(string junk)
    {
        foreach (var name in (string[])["USER_DB_ID", "CACHED_OPEN_RESPONSE", "HADRIX_REMOTE_CONFIG_DATA", "HADRIX_FIRST_OPEN_TIME",
            "OFFLINE_FLAG", "HADRIX_TC_STRING", "Time_Spend", "HADRIX_DATA_QUEUE_"])
            files.WriteText(name, junk);
        Start();
        foreach (var path in (string[])[Open, "/v4/user", "/v3/time", "/health_check", "/v3/storage/download", "/api/v2/collectibles", "/v3/event/retrieve"])
            Trouble.Then(path, new Reply(200, junk));
        Assert.InRange(Wait(), 0, 1);
        test.Run(3);
        Assert.Equal("Game", test.World.Scenes.Active.Name);
    }

    [Fact]
    public void An_id_that_is_too_long_for_the_services_is_replaced()
    {
        files.WriteText("USER_DB_ID", new('x', 101));
        Start();
        Wait();
        Assert.Equal(storage.Row("SELECT user_id FROM players")?["user_id"], files.ReadText("USER_DB_ID"));
    }

    [Theory]
    [InlineData("damaged")]
    [InlineData("held by another program")]
    [InlineData("not to be opened")]
    public void The_game_starts_at_once_whatever_became_of_the_services_file(string trouble)
    {
        var path = Path.Combine(Directory.CreateTempSubdirectory("services").FullName, "services.db");
        if (trouble == "not to be opened")
            Directory.CreateDirectory(path);
        if (trouble == "damaged")
            File.WriteAllText(path, new('x', 10_000));
        using var other = new SqliteConnection($"Data Source={path};Pooling=False");
        if (trouble == "held by another program")
        {
            new Storage(path).Dispose();
            other.Open();
            using var hold = other.CreateCommand();
            hold.CommandText = "PRAGMA journal_mode = DELETE; BEGIN EXCLUSIVE";
            hold.ExecuteNonQuery();
        }
        using (var services = new Storage(path))
        {
            Start(services);
            var begun = Stopwatch.StartNew();
            Assert.InRange(Wait(), 0, 0.5);
            test.Run(2);
            Assert.InRange(begun.Elapsed.TotalSeconds, 0, 4);
            Assert.Equal(trouble == "damaged", HadrixCore.Instance!.userId != "");
        }
        other.Close();
        Directory.Delete(Path.GetDirectoryName(path)!, recursive: true);
    }

    [Fact]
    public void An_outdated_version_and_a_locked_account_lead_nowhere_but_on()
    {
        Start();
        Trouble.Then(Open, new Reply(200, new JObject
        {
            ["internal_config"] = new JObject { ["min_app_version"] = "99.1" },
            // Texts that the publisher has left empty are the usual ones.
            ["remote_config_json"] = """{"data":{"keys":["force_update_config"],"values":["{\"content\":\"\",\"buttonText\":\" \"}"]}}"""
        }.ToString()));
        test.Run(15);
        Assert.Equal((false, "Update needed", false), (IsInGame, Title, HadrixCore.Instance!.sdkIsReady));
        // What follows from it opens in front of it.
        foreach (var (button, page) in (ReadOnlySpan<(string, string)>)[("Update", "That didn't open"), ("OK", "Update needed")])
        {
            test.Tap(button);
            test.Run(0.6);
            Assert.Equal(page, Title);
        }

        Start();
        Trouble.Then(Open, Answer("\"blocked\":{\"is_blocked\":true}"));
        Trouble.Then("/v4/user", Turn.Fails);
        Tap("Account locked/New account, Account locked/New account");
        Wait();
        Assert.True(HadrixCore.Instance!.sdkIsReady);
        Assert.DoesNotContain("\"is_blocked\":true", files.ReadText("CACHED_OPEN_RESPONSE"));
    }

    /// <summary>Taps buttons on the pages that have to be there.</summary>
    void Tap(string taps)
    {
        foreach (var tap in taps.Split(", ", StringSplitOptions.RemoveEmptyEntries))
        {
            test.RunUntil(() => Title != null, 15, tap);
            test.Run(0.6);
            Assert.Equal(tap.Split('/')[0], Title);
            test.Tap(tap.Split('/')[1]);
            test.Run(0.6);
        }
    }
}
