/*
 * Runs the game from its launch scene to the menu and checks what is stored afterwards. Start
 * replaces the current world with one that uses the given preferences, so a test calls it before
 * it changes anything in Stored. KillAndStart does the same with a copy of the database files.
 * Progress from another computer is imitated by preferences that hold only a version and the JSON
 * text under HADRIX_STORAGE_LOCAL. Gifts go through Give, which adds them to the storage and
 * claims them at once.
 */
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Scenes;

namespace CoachHop.Game.Tests.Foundation;

/// <summary>The player's progress isn't lost, and gifts arrive exactly once.</summary>
public sealed class ProgressTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so no two tests share a folder. The
    /// copies made by KillAndStart are below it and are deleted with it.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("progress").FullName;
    TestWorld test = new();

    public void Dispose()
    {
        // The world goes first, because some systems refuse to delete a file that is still open.
        test.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// This is looked up at each use, because Start replaces the world and a kept reference would
    /// belong to the old one.
    /// </summary>
    Preferences Stored => test.World.Preferences;

    void Start(Preferences preferences, DateTime? at = null)
    {
        test.Dispose();
        test = new(preferences);
        // The time is set before the launch scene opens, so that the code of the scene already
        // sees it.
        test.StartTime = at ?? test.StartTime;
        AllScenes.Register(test.World);
        test.Open("Launch");
        test.RunUntil(() => test.World.Scenes.Active.Name == "Main", atMost: 1, "The menu");
    }

    /// <summary>Starts the game again from a copy of its files as they are now, as after a power cut.</summary>
    void KillAndStart()
    {
        // The old world is still running while its files are copied, so nothing that it would
        // write while closing can get into the copy. Each copy has a folder of its own, and
        // GetFiles doesn't return the folders of earlier copies.
        var copy = Directory.CreateDirectory(Path.Combine(folder, Guid.NewGuid().ToString())).FullName;
        foreach (var file in Directory.GetFiles(folder))
            File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
        Start(Open(copy));
    }

    /// <summary>
    /// The file has the same name in each folder, so a copied folder opens with the copied
    /// progress. Assert.Fail as the callback makes the test fail with the message that it receives.
    /// </summary>
    static Preferences Open(string folder) => new(Path.Combine(folder, "progress.db"), Assert.Fail);

    [Fact]
    public void Progress_survives_a_killed_program_even_if_the_copy_for_other_computers_is_older()
    {
        Start(Open(folder));
        Stored.SetInt("LEVEL", 11);
        // This is long enough for the JSON copy to be written with level 11. The changes below get
        // only a single frame before the kill, so after the start level 12 must win over the older
        // copy.
        test.Run(31);
        Assert.Contains("\"Level\":11", Stored.GetString("HADRIX_STORAGE_LOCAL"));

        Stored.SetInt("LEVEL", 12);
        Stored.SetFloat("Player_Money", 1234.5f);
        Stored.SetInt("Heart", 3);
        Stored.SetInt("Booster_Free_1", 2);
        test.RunFrame();
        KillAndStart();

        Assert.Equal((12, 1234.5f), (Stored.GetInt("LEVEL"), Stored.GetFloat("Player_Money")));
        Assert.Equal((3, 2), (Stored.GetInt("Heart"), Stored.GetInt("Booster_Free_1")));
        Assert.False(Stored.HasKey("Booster_Freeze_NewTime_Tuto"), "What never happened is not stored.");
    }

    [Fact]
    public void The_copy_for_other_computers_is_written_when_the_player_quits()
    {
        Start(new());
        Stored.SetInt("LEVEL", 5);
        // No time passes between the change and the end of the program, so quitting itself has to
        // write the copy.
        test.World.Quit();
        Assert.Contains("\"Level\":5", Stored.GetString("HADRIX_STORAGE_LOCAL"));
    }

    [Fact]
    public void The_copy_for_other_computers_keeps_its_version_while_nothing_changes()
    {
        Start(new());
        test.Run(31);
        // The version is read after the first copy was written. The longer run that follows must
        // not raise it, as nothing has changed.
        var version = Stored.GetInt("STORAGE_VERSION");
        test.Run(120);
        Assert.Equal(version, Stored.GetInt("STORAGE_VERSION"));
    }

    [Fact]
    public void Progress_arrives_from_another_computer_and_known_features_are_not_introduced_again()
    {
        var arrived = new Preferences();
        arrived.SetInt("STORAGE_VERSION", 8);
        // BattlePass_UnlockedItems is a text that contains JSON itself, so its quotation marks are
        // escaped and it has to be read in a second step.
        arrived.SetString("HADRIX_STORAGE_LOCAL",
            """
            {"Stats":{"Level":25,"Money":640,"FreezeBooster":0},"WinStreakData":{"StartDate":"2026-03-02 10:00:00","StreakCount":3},
             "BattlePass":{"BattleStartDate":"2026-03-01 08:00:00","BattlePass_UnlockedItems":"{\"freeItems\":[2,1],\"premiumItems\":[0]}"}}
            """);
        Start(arrived);

        Assert.Equal((25, 640, 25), (Stored.GetInt("LEVEL"), Stored.GetFloat("Player_Money"), Stored.GetInt("NEW_LEVEL")));
        // The default 9 tells a stored 0 from a missing key, which would otherwise look the same.
        Assert.Equal((1, 0), (Stored.GetInt("gameStart"), Stored.GetInt("WinStreak_FirstTime", 9)));
        Assert.Equal((3, 3), (Stored.GetInt("WinStreak_Seen"), Stored.GetInt("WinStreak_Last")));
        // The position in the list becomes the number in the key: freeItems [2,1] gives
        // openedCount0 = 2 and openedCount1 = 1, and premiumItems [0] gives openedCountPR0 = 0.
        Assert.Equal((2, 1, 0), (Stored.GetInt("openedCount0"), Stored.GetInt("openedCount1"), Stored.GetInt("openedCountPR0", 9)));
        // The copy has 0 freeze boosters, and that must not create the key.
        Assert.False(Stored.HasKey("Booster_Free_3"));
        Assert.False(Stored.HasKey("dq_started"), "The dynamic quest was never started there.");
        Assert.Equal(1, test.World.Sound.Volume);
    }

    /// <summary>The highest price paid on the other computer still counts, and the gift for new players isn't given.</summary>
    [Fact]
    public void A_player_from_another_computer_counts_as_a_payer_and_not_as_a_new_player()
    {
        var arrived = new Preferences();
        arrived.SetInt("STORAGE_VERSION", 8);
        arrived.SetString("HADRIX_STORAGE_LOCAL",
            """{"Stats":{"Level":25,"Money":640,"SegmentData":"{\"currentSegment\":2,\"lastSegment\":1,\"lastIAPprice\":17.99}"}}""");
        Start(arrived);
        var segments = SegmentationManager.Instance!;
        Assert.Equal((2, 2), (segments.StartSegment, segments.CurrentSegment));
        // The price of 17.99 from the other computer is higher than this one, so the small
        // purchase must leave the player in segment 2.
        segments.NewPurchase(0.99f);
        Assert.Contains("\"currentSegment\":2", Stored.GetString("User_Segment_Save_Data"));

        DeepLinkManager.CheckDeepLink("coachhop.invalid/?c=hop4trip");
        // Going through a level scene and back to the menu gives the promotion an opportunity to
        // start, which it must not take.
        foreach (var scene in (string[])["Game", "Main"])
        {
            test.Open(scene);
            test.Run(2);
        }
        Assert.Equal("", Stored.GetString("attributionPromo_cp1"));
    }

    [Fact]
    public void Values_equal_to_those_of_a_new_player_also_arrive_from_another_computer()
    {
        var arrived = new Preferences();
        arrived.SetInt("STORAGE_VERSION", 8);
        // 1000 coins, one life and battle month 1 must be stored although they look like the
        // values of a new player. Code that skips values equal to the defaults would fail here.
        arrived.SetString("HADRIX_STORAGE_LOCAL",
            """{"Stats":{"Level":25,"Money":1000},"Heart":{"HeartCount":1,"HeartStarted":1,"HeartTime":"2026-03-02 12:10:00Z"},"BattlePass":{"BattleMonth":1}}""");
        Start(arrived);
        Assert.Equal((1000, 1, 1), (Stored.GetFloat("Player_Money"), Stored.GetInt("Heart"), Stored.GetInt("BattleMonth")));
    }

    [Fact]
    public void A_gift_shows_how_much_it_has_added()
    {
        Start(new());
        Stored.SetInt("LEVEL", 12);
        Stored.SetFloat("Player_Money", 2000);
        Stored.SetInt("Booster_Free_1", 2);

        // The player has 2 jump boosters, so setting 5 adds 3, and 3 is what the animation must
        // show. An empty operation adds, just like "add".
        Give(("Stats/Money", 500, ""), ("Stats/JumpBooster", 5, "set"), ("Stats/FreezeBooster", 1, "add"));
        // One member of this gift is unknown, and so its 500 coins aren't given either: 2000 + 500
        // + 100 makes the 2600 expected below, and only two gifts are shown.
        Give(("Stats/Money", 500, ""), ("Stats/Nothing", 1, ""));
        Give(("Stats/Money", 100, ""));

        Assert.Equal((2600, 5, 1), (Stored.GetFloat("Player_Money"), Stored.GetInt("Booster_Free_1"), Stored.GetInt("Booster_Free_3")));
        var shown = MainAnimation.instance!.animationElementList;
        Assert.Equal([(500, 3, 1), (100, 0, 0)], shown.Select(element => (element.money, element.jump, element.freeze)));

        // Gifts of coins and boosters leave the menu as it is. A gift of a level must replace it
        // within a frame, so there is a new animation object.
        var menu = MainAnimation.instance;
        test.RunFrame();
        Assert.Same(menu, MainAnimation.instance);
        Give(("Stats/Level", 1, ""));
        test.RunFrame();
        Assert.NotSame(menu, MainAnimation.instance);
    }

    [Fact]
    public void The_coin_counter_shows_removed_coins_soon_and_given_coins_only_later()
    {
        Start(new());
        Stored.SetFloat("Player_Money", 2000);
        // Opening the menu again makes its counter start from the 2000 coins that were just
        // stored.
        test.Open("Main");
        Give(("Stats/Money", 500, ""));
        // 2500 coins are stored by now, but the counter must wait. The next gift lowers them to
        // 300, and that has to show after a short time.
        Assert.Equal(2000, MenuPage.instance!.Coins.Value);
        Give(("Stats/Money", 300, "set"));
        test.Run(1);
        Assert.Equal(300, MenuPage.instance.Coins.Value);
    }

    [Fact]
    public void Given_minutes_of_unlimited_lives_are_granted_once_after_the_program_was_killed()
    {
        Start(Open(folder));
        // Without this control nothing turns the given minutes into unlimited lives, so the gift
        // is still waiting when the program is killed.
        NoADSControl.instance!.Owner.Destroy();
        Give(("Heart/BonusHeartTime", 30, ""));
        test.Run(1);
        Assert.Equal(0, Stored.GetInt("HeartUnlimited"));

        KillAndStart();
        test.Run(0.4);
        // A little of the 30 minutes has already passed, so the clock shows 29 full minutes.
        // Minutes granted twice would show nearly 60.
        Assert.Equal("On = 00:29", NoADSControl.instance!.heartControl.GetUnlimitedEvent()[..10]);
        Assert.Equal([30], MainAnimation.instance!.animationElementList.Select(element => element.heartTime));
        // The waiting minutes must be back at 0 in the stored copy, or the next start would grant
        // them again.
        Assert.Contains("\"BonusHeartTime\":0", Stored.GetString("HADRIX_STORAGE_LOCAL"));
    }

    /// <summary>
    /// Without a limit, the unlimited lives of both gifts together would end after the year 9999, the last one that a date can have.
    /// </summary>
    [Fact]
    public void Two_gifts_with_far_too_many_minutes_leave_lives_unlimited()
    {
        Start(Open(folder));
        for (var gift = 0; gift < 2; gift++)
        {
            // This is about 4083 years. From 2026 on, one such gift ends around the year 6109, but
            // two would end around 10192.
            Give(("Heart/BonusHeartTime", int.MaxValue, ""));
            // The first gift has to be used up before the second one is added, so that the second
            // one extends lives that are already unlimited.
            test.Run(0.1);
            Assert.Contains("\"BonusHeartTime\":0", Stored.GetString("HADRIX_STORAGE_LOCAL"));
        }
        Assert.True(NoADSControl.instance!.heartControl.IsUnlimited);
    }

    [Fact]
    public void A_gift_flies_in_only_once_after_the_game_was_restarted()
    {
        Start(new());
        // The launch scene runs a second time in the same world. If something from the first run
        // still listened for gifts, the list below would hold 100 twice.
        test.World.Scenes.Restart("Launch");
        test.RunFrame();
        test.RunUntil(() => test.World.Scenes.Active.Name == "Main", atMost: 1, "The menu");
        Give(("Stats/Money", 100, ""));
        Assert.Equal([100], MainAnimation.instance!.animationElementList.Select(element => element.money));
    }

    static void Give(params (string Member, int Value, string Operation)[] changes)
    {
        var storage = HadrixStorageManager.GetInstance();
        storage.AddCollectible(new()
        {
            payload = [.. changes.Select(change => new KV { key = change.Member, value = change.Value, operation = change.Operation })]
        });
        // The gift is claimed in the same call, so a test can check the stored amounts without
        // running a frame.
        storage.ClaimNextCollectible();
    }
}
