using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Scenes;
using CoachHop.Services;

namespace CoachHop.Game.Tests.PublisherSdk;

/// <summary>Checks the copy of the player's progress that the services keep, and the gifts that they send each season.</summary>
public sealed class SecondCopyTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("progress").FullName;
    readonly Storage storage = new();
    TestWorld test = new();

    public void Dispose()
    {
        test.Dispose();
        storage.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    string File => Path.Combine(folder, "progress.db");
    Preferences Stored => test.World.Preferences;
    string Scene => test.World.Scenes.Active.Name;

    /// <summary>Starts the program, and waits for the menu or a level. If the program is still running, it is killed first.</summary>
    void Start(CallOutcome network = CallOutcome.Usual, string at = "2026-05-04 12:00")
    {
        test.Dispose();
        test = new(new Preferences(File, it => { })) { StartTime = DateTime.Parse(at) };
        TestServices.Connect(test, storage);
        test.World.Web.Trouble.SetAlways(Trouble.Network, network);
        AllScenes.Register(test.World);
        var core = new SceneObject("Core").Add<HadrixCore>();
        core.StartRealSession();
        core.sdkIsReady = true;
        var progress = HadrixStorageManager.GetInstance();
        progress.RequestStorage();
        test.RunUntil(() => progress.IsStorageRequestDone && progress.IsCollectiblesRequestDone, 11);
        test.Open("Boot");
        test.RunUntil(() => Scene is "Main" or "Game" && LoadingControl.instance is not { IsActiveInTree: true }, atMost: 20, "The menu");
    }

    void Reach(int level)
    {
        Lessons.SkipAll();
        Stored.SetInt("LEVEL", level);
        Stored.SetFloat("Player_Money", 1234);
        Stored.SetInt("Booster_Free_1", 7);
        test.Run(31);
    }

    [Fact]
    public void Deleted_progress_is_restored_from_the_copy_at_the_services()
    {
        Start();
        Reach(9);
        test.World.Quit();
        test.Dispose();
        foreach (var file in Directory.GetFiles(folder, "progress.db*"))
            System.IO.File.Delete(file);
        Start();
        Assert.Equal((9, 1234, 7), (Stored.GetInt("LEVEL"), Stored.GetFloat("Player_Money"), Stored.GetInt("Booster_Free_1")));

        Stored.SetInt("LEVEL", 10);
        test.Run(31);
        Start();
        Assert.Equal(10, Stored.GetInt("LEVEL"));
    }

    /// <summary>The game also keeps a copy in the file itself, which is used if the services can't be reached.</summary>
    [Theory]
    [InlineData(CallOutcome.Usual)]
    [InlineData(CallOutcome.Offline)]
    public void A_copy_of_the_progress_fills_the_gaps_of_a_damaged_file_and_undoes_no_later_progress(CallOutcome network)
    {
        Start();
        for (var i = 0; i < 1000; i++)
            Stored.SetString($"Filler {i}", $"{i} was here");
        Reach(9);
        Stored.SetInt("LEVEL", 10);
        test.Dispose();
        DamageFile();
        Start(network);
        Assert.True(Stored.IsRescued);
        Assert.Equal((10, 1234, 7), (Stored.GetInt("LEVEL"), Stored.GetFloat("Player_Money"), Stored.GetInt("Booster_Free_1")));
    }

    /// <summary>A cloud drive may bring back the file of another day, with a write-ahead log that doesn't fit and damages it.</summary>
    [Fact]
    public void The_copy_at_the_services_replaces_older_progress_in_a_damaged_file()
    {
        Start();
        for (var i = 0; i < 1000; i++)
            Stored.SetString($"Filler {i}", $"{i} was here");
        Reach(9);
        test.Dispose();
        var early = System.IO.File.ReadAllBytes(File);
        Start();
        Reach(12);
        test.Dispose();
        System.IO.File.WriteAllBytes(File, early);
        DamageFile();
        Start();
        Assert.Equal((true, 12), (Stored.IsRescued, Stored.GetInt("LEVEL")));
    }

    [Fact]
    public void Progress_that_could_not_be_read_in_one_run_is_there_again_in_the_next()
    {
        Start();
        Stored.SetInt("LEVEL", 33);
        test.Dispose();
        var real = System.IO.File.ReadAllBytes(File);
        System.IO.File.WriteAllText(File, "no database");
        // The game reads a damaged file from a copy. This folder has the name of that copy, so nothing can be rescued.
        var obstacle = Directory.CreateDirectory(File + ".alone");
        Start();
        for (var level = 2; level < 9; level++)
            Reach(level);
        test.Dispose();
        obstacle.Delete();
        System.IO.File.WriteAllBytes(File, real);
        Start();
        Assert.Equal(33, Stored.GetInt("LEVEL"));
    }

    /// <summary>Overwrites the part of the file that contains the player's boosters.</summary>
    void DamageFile()
    {
        const int pageSize = 4096;
        var content = System.IO.File.ReadAllBytes(File);
        var page = content.AsSpan().IndexOf("Booster_Free_1"u8) / pageSize;
        content.AsSpan(page * pageSize, pageSize).Fill(0xAB);
        System.IO.File.WriteAllBytes(File, content);
    }

    [Theory]
    [InlineData(CallOutcome.Usual)]
    [InlineData(CallOutcome.Offline)]
    public void A_reset_is_not_undone_by_the_copy_at_the_services(CallOutcome network)
    {
        Start();
        Reach(9);
        Start(network);
        HadrixStorageManager.DeleteProgress();
        test.World.Quit();
        Start();
        Assert.Equal(0, Stored.GetInt("Booster_Free_1"));
        Assert.NotEqual(9, Stored.GetInt("LEVEL"));
    }

    [Fact]
    public void The_gift_of_a_season_is_given_once_even_if_the_game_is_killed()
    {
        Start();
        Reach(12);
        Start();
        test.RunUntil(() => test.Shows("A gift!"), 5);
        Start();
        test.RunUntil(() => test.Shows("A gift!"), 5);
        // In this run, the services don't hear that the player has taken the gift.
        test.World.Web.Trouble.SetAlways("/api/v2/collectibles/202603/claim", CallOutcome.Offline);
        test.Run(1);
        // Even if the gift is added again while it waits, the player gets it once.
        var gifts = HadrixStorageManager.GetInstance();
        gifts.AddCollectible(gifts.NextCollectible!);
        test.Tap("Thank you!");
        test.Run(3);
        Assert.False(gifts.HasPendingCollectibles());
        Assert.Equal((1384, 1), (Stored.GetFloat("Player_Money"), Stored.GetInt("Booster_Free_0")));

        Start();
        test.Run(5);
        Assert.False(test.Shows("A gift!"));
        Assert.Equal(1384, Stored.GetFloat("Player_Money"));
        Assert.Single(storage.Rows("SELECT * FROM claims"));

        Start(at: "2026-06-01 12:00");
        test.RunUntil(() => test.Shows("A gift!"), 5);
    }

    [Fact]
    public void A_gift_that_is_marked_as_taken_only_in_the_copy_is_not_offered_again()
    {
        Start();
        Reach(12);
        Start();
        test.RunUntil(() => test.Shows("A gift!"), 5);
        test.Run(1);
        var before = Directory.CreateDirectory(Path.Combine(folder, "before")).FullName;
        Copy(folder, before);
        test.World.Web.Trouble.SetAlways("/api/v2/collectibles/202603/claim", CallOutcome.Offline);
        test.Tap("Thank you!");
        test.Run(3);
        test.Dispose();
        Copy(before, folder);

        Start();
        test.Run(5);
        Assert.Equal((false, 1384), (test.Shows("A gift!"), Stored.GetFloat("Player_Money")));
        Assert.Single(storage.Rows("SELECT * FROM claims"));

        static void Copy(string from, string to)
        {
            foreach (var file in Directory.GetFiles(from))
                System.IO.File.Copy(file, Path.Combine(to, Path.GetFileName(file)), overwrite: true);
        }
    }
}
