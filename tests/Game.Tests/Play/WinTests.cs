/*
 * Plays levels to the win and follows the money, the stored values, the reports and the clock.
 * Preferences and remote settings are written before finger.Play, so that the level starts with
 * them. Solve then makes the moves for one vehicle, and RunUntil waits for the state or page that
 * follows. A normal win pays 45 coins. They are stored at once, but the counter on the win page
 * shows them only after "Continue", so tests of the store and of the label expect different sums
 * at the same moment.
 */
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Play;

/// <summary>Wins levels with the finger, and checks what is stored, paid and reported.</summary>
public sealed class WinTests : FingerTests
{
    /// <summary>Stored values that change with the win, whatever the difficulty of the level.</summary>
    const string Always = "ActiveSpecialActiveCount=1 HeartPaid=0 LEVEL=31 LEVEL_FailCounter=0 LevelAgain=0 LevelFailed=0 NEW_LEVEL=31 "
        + "RewardedBooster_Count=0 extraSecondCounter=0 turbulenceLevel=3 was_level_ongoing=0";

    /// <summary>
    /// Money starts at 100, so the cases pay 45, 112, 135 and 90 coins. The level with stages has
    /// three vehicles but is paid only once.
    /// </summary>
    [Theory]
    [InlineData(LevelDifficulty.Normal, 1, "Player_Money=145 battleWaitingKey=1")]
    [InlineData(LevelDifficulty.Hard, 1, "Player_Money=212 battleWaitingKey=3")]
    [InlineData(LevelDifficulty.VeryHard, 1, "Player_Money=235 battleWaitingKey=5")]
    [InlineData(LevelDifficulty.StageLevel, 3, "Player_Money=190 battleWaitingKey=3")]
    public void A_win_is_stored_immediately_and_only_once(LevelDifficulty difficulty, int vehicles, string pays)
    {
        var remote = RemoteConfig.GetInstance();
        (string, string)[] on = [("BattlePassOnNew", "true"), ("BatllePassUnlockLevel", "20"), ("TurbulenceChallange", "true"), ("StageLevels", "true")];
        foreach (var (key, value) in on)
            remote.Set(key, value);
        (string, int)[] before =
        [
            ("LEVEL", 30), ("NEW_LEVEL", 30), ("Heart", 5), ("TrbStarting", 1), ("turbulenceLevel", 2), ("LEVEL_FailCounter", 2), ("LevelAgain", 2),
            ("RewardedBooster_Count", 2), ("extraSecondCounter", 2), ("NextSpecialVehicleCount", 5), ("ActiveSpecialActiveCount", 0),
            ("WinStreak_Active", 0), ("was_level_ongoing", 1), ("LevelFailed", 1),
        ];
        foreach (var (key, value) in before)
            Stored.SetInt(key, value);
        Stored.SetFloat("Player_Money", 100);
        LevelManager.instance!.SetCurrentLevelDifficulty(difficulty);
        // The heart is paid before the snapshot below. "Heart=5" can therefore only be among the
        // changes if the win gives the heart back.
        NoADSControl.instance!.heartControl.PayForLevel();

        Dictionary<string, object> old = [];
        // Copies all stored values when the level is reported as finished. The copy is needed
        // because the store itself changes afterwards. If the event never came, old would stay
        // empty and every value would count as changed.
        EventBus.Instance.Subscribe<LevelFinished>(_ => old = new(Stored.All));

        List<int> stages = [.. new[] { 411, 412, 413 }.Take(vehicles)];
        finger.Play(stages, 200);
        foreach (var (stage, id) in stages.Index())
        {
            // Between two vehicles, gameEnd and busMoving show that no seat can be moved yet.
            Test.RunUntil(() => !finger.Manager.busMoving && !finger.Manager.gameEnd, 10, "A vehicle to play");
            Test.Run(0.6);
            // The level number must not go up before the last vehicle is full.
            Assert.Equal((30, stage), (Stored.GetInt("LEVEL"), finger.Manager.activeSeatIndex));
            finger.Solve(id);
        }
        Test.RunUntil(() => GameManager.instance!.fin, 5, "The win");
        var changes = Changes(old);
        // Both sides are sorted by character codes, so capitals come before small letters:
        // "Player_Money" stands before "battleWaitingKey". A value that changes without being
        // listed fails the test too.
        Assert.Equal(string.Join(' ', $"{Always} Heart=5 {pays}".Split(' ').Order(StringComparer.Ordinal)), changes);
        var report = EventSink.Current.RecentEvents.Last(sent => sent.Name == "LEVEL_COMPLETED").Parameters.ToDictionary();
        // The report has to agree with the clock: finalTime is the time spent, and currentTime is
        // the time that was left.
        Assert.Equal((UIManager.instance!.timerTimeSpent, UIManager.instance.totalSeconds), (report["finalTime"], report["currentTime"]));

        Test.RunUntil(() => Page?.EndsWith("level complete!", StringComparison.OrdinalIgnoreCase) == true, 3, "The win panel");
        Assert.Equal(difficulty == LevelDifficulty.VeryHard, Test.Shows("Fire"));
        Test.Run(2);
        // The end is checked a second time, as if the win came again. Nothing more may be stored
        // or paid.
        GameManager.instance!.CheckEndGame();
        Assert.Equal(changes, Changes(old));
    }

    /// <summary>
    /// Returns the stored values that have changed, sorted by their keys. Counters of the reports, whose keys begin with "hadrix", are left
    /// out.
    /// </summary>
    string Changes(Dictionary<string, object> old) => string.Join(' ', Stored.All
        .Where(now => !now.Key.StartsWith("hadrix", StringComparison.OrdinalIgnoreCase) && !now.Value.Equals(old.GetValueOrDefault(now.Key)))
        .Select(now => $"{now.Key}={now.Value}").Order(StringComparer.Ordinal));

    /// <summary>
    /// After "Continue", coins fly to the counter before the menu opens. An ad that began meanwhile would keep the player on the page.
    /// </summary>
    [Theory]
    [InlineData(0.1)]
    [InlineData(1.05)]
    public void A_late_tap_on_the_ad_for_more_coins_does_not_keep_the_player_on_the_win_page(double later)
    {
        Stored.SetInt("LEVEL", 30);
        Stored.SetFloat("Player_Money", 100);
        finger.Play(411).Solve(411);
        Test.RunUntil(() => Test.Shows("Coins x2"), 5, "The win panel");
        Test.Run(2);
        Test.Tap("Continue");
        Test.Run(later);
        // The tap comes after "Continue", either almost at once or about a second later, while the
        // page is still there.
        Test.Tap("Coins x2");
        Test.RunUntil(() => Test.World.Scenes.Active.Name == "Main", 20, "The menu");
        // The win pays 45 once. Doubled coins would make 190.
        Assert.Equal(145, Stored.GetFloat("Player_Money"));
    }

    /// <summary>
    /// Before "Continue", the player can tap the coin counter and buy coins. After "Continue", the won coins fly to the counter, and no
    /// other page may open.
    /// </summary>
    [Fact]
    public void The_coin_counter_of_the_win_page_leads_to_the_shop_until_the_player_continues()
    {
        Stored.SetInt("LEVEL", 30);
        Stored.SetFloat("Player_Money", 100);
        finger.Play(411).Solve(411);
        Test.RunUntil(() => Test.Shows("Coins x2"), 5, "The win panel");
        Test.Run(2);
        var coins = MoneyGauge.Instance.Counter;
        TapOnCoins();
        TapOnCoins();
        // The two pages are the win page and the shop. The second tap on the counter must not open
        // another shop.
        Assert.Equal(("Coins", 2), (Page, Test.World.FindAll<Page>().Count()));
        foreach (var name in (string[])["tramloop_5kgold", "Pay", "Collect"])
        {
            // Each button appears only after the one before it was tapped, so the test waits for
            // it and then lets its page settle.
            Test.RunUntil(() => Test.Shows(name), 3, name);
            Test.Run(1);
            Test.Tap(name);
        }
        Test.Run(1);
        // The purchase adds 5,000 to the 100 from the beginning. The 45 won coins are still
        // missing on the counter, as they haven't flown there yet.
        Assert.Equal(("Level complete!", "5,100"), (Page, coins.Label.Text));

        Test.Tap("Continue");
        TapOnCoins();
        // The same tap that opened the shop before has no effect now.
        Assert.Equal("Level complete!", Page);
        Test.RunUntil(() => coins.Label.Text == "5,145", 1, "The coins");

        void TapOnCoins()
        {
            // The pause gives a page time to open, so that the next check would notice it.
            Test.Tap(coins.Owner);
            Test.Run(0.6);
        }
    }

    /// <summary>The player's level number has already gone up when the ad begins.</summary>
    [Fact]
    public void Doubled_coins_are_reported_with_the_level_that_was_won()
    {
        Stored.SetInt("LEVEL", 30);
        finger.Play(411).Solve(411);
        Test.RunUntil(() => Test.Shows("Coins x2"), 5, "The win panel");
        Test.Run(2);
        Test.Tap("Coins x2");
        Test.Run(7);
        string[] all = ["rw_tapped_X2Claim", "X2Claim_clicked", "rw_successful_X2Claim", "transaction", "X2Claim_purchased"];
        // The report has other events and receivers too, so only the last five of these names for
        // the publisher are taken.
        var sent = EventSink.Current.RecentEvents.Where(it => it.Receiver == EventReceiver.Publisher && all.Contains(it.Name))
            .TakeLast(5).ToList();
        // Both lists are sorted, so each name has to occur once, but the order of sending isn't
        // checked.
        Assert.Equal(all.Order(), sent.Select(it => it.Name).Order());
        // The win has raised the stored level to 31, but the ad still belongs to level 30.
        Assert.All(sent, it => Assert.Equal(30, it.Level));
    }

    [Fact]
    public void All_vehicles_of_a_level_share_one_clock_that_runs_only_while_the_player_can_play()
    {
        finger.Play([411, 412, 413], 200);
        Test.Run(5);
        // Five seconds have passed, but the clock stands still because the player hasn't moved a
        // seat yet.
        Assert.Equal(200, Display.totalSeconds);

        finger.Solve(411);
        var seconds = Display.totalSeconds;
        Assert.InRange(seconds, 150, 199);
        // A pause doesn't keep the next vehicle from coming. The level is still paused when that vehicle has arrived.
        Test.RunUntil(() => finger.Manager.gameEnd, 5, "The full vehicle");
        Test.Tap("Pause");
        Test.RunUntil(() => finger.Manager.activeSeatIndex == 1, 5, "The second vehicle");
        Test.RunUntil(() => !finger.Manager.busMoving, 10, "The second vehicle's arrival");
        Test.Run(2);
        // Not a second was lost since the first vehicle was solved: neither while its passengers
        // sat down, nor during the change, nor in the pause.
        Assert.Equal((seconds, true), (Display.totalSeconds, finger.Manager.gamePaused));
        Test.Tap("Continue");
        Test.Run(3.1);
        // The clock runs on without a move in the second vehicle. In 3.1 seconds, it counts down
        // three or four whole seconds, depending on when the last one began.
        Assert.InRange(Display.totalSeconds, seconds - 4, seconds - 3);
    }

    /// <summary>
    /// The result is rounded to the nearest step: 120 + 10% = 132 becomes 130, and 120 - 5% = 114
    /// becomes 115. With -90%, only 12 seconds would be left, but the level still gets 30.
    /// </summary>
    [Theory]
    [InlineData(120, 10, 130)]
    [InlineData(120, -5, 115)]
    [InlineData(120, -90, 30)]
    public void The_time_of_a_level_adapts_to_the_player_in_steps_of_five_seconds(int seconds, int percent, int expected)
    {
        var settings = RemoteManager.instance!.levelSegmentationSettings;
        settings.isActive = true;
        settings.segmentationStartLevel = 1;
        settings.segmentationInterval = 5;
        // Only the first segment changes the time, so the expected values also show that a player
        // with these wins belongs to it.
        settings.timerPercentageSegment = [percent, 0, 0, 0];
        // Five levels, each won at the first try, fill the interval of five set above. Level 6 is
        // the next one.
        var won = string.Join(",", Enumerable.Range(1, 5).Select(level => $$"""{"level":{{level}},"tryToPass":1}"""));
        Stored.SetString("TryToPassData", $$"""{"list":[{{won}}]}""");
        Stored.SetInt("LEVEL", 6);

        finger.Play(411, seconds);

        Assert.Equal(expected, Display.totalSeconds);
    }
}
