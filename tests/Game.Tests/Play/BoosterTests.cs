using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Board;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Play;

/// <summary>The booster bar, by its real buttons: what they show, what a tap costs, and what it does to the level.</summary>
public sealed partial class BoosterTests : FingerTests
{
    static readonly int[] slots = [Booster.Area, Booster.Jump, Booster.Freeze, Booster.Brush];

    static NoADSControl Store => NoADSControl.instance!;
    static BoosterButtonControl Bar => BoosterButtonControl.instance!;

    /// <summary>A level in the minibus for a player who has known all boosters for long, or all but one.</summary>
    void Play(string line, string[] seats, int level = 60, int owned = 0, int unknown = -1, HoleObstacleData? hatch = null)
    {
        var design = Design(line, seats);
        if (hatch != null)
            design.holeObstacles = [hatch];
        Stored.SetInt("LEVEL", level);
        foreach (var slot in slots)
        {
            Stored.SetInt($"Booster_{slot}", slot == unknown ? 0 : 1);
            Stored.SetInt($"Booster_Free_{slot}", owned);
        }
        finger.Play(design);
    }

    [Fact]
    public void A_button_tells_what_its_tap_will_do()
    {
        var unlocked = BoosterButtonControl.GetUnlockLevel(Booster.Jump);
        foreach (var (level, owned, expected) in ((int, int, BoosterState)[])
            [
                (unlocked - 1, 2, BoosterState.Locked), (unlocked, 0, BoosterState.Free),
                // The level after the introduction brings one as a gift, but only once.
                (unlocked + 1, 0, BoosterState.Owned), (unlocked + 1, 0, BoosterState.ForSale), (unlocked + 2, 3, BoosterState.Owned)
            ])
        {
            Play("red", ["12 red", "16 blue"], level, owned);
            Assert.Equal((level, expected), (level, Bar.StateOf(Booster.Jump)));
        }
        Play("red", ["12 red", "16 blue"]);
        Assert.Equal(BoosterState.Useless, Bar.StateOf(Booster.Brush));
    }

    [Fact]
    public void A_jump_needs_a_seat_and_can_be_taken_back()
    {
        // A seat fills the door, so that nobody gets in on foot.
        Play("red green green", ["0 pink", "12 green", "7 red locked"], owned: 2);
        Test.Tap("Jump");
        Assert.Equal((false, 2), (Level.jump, Store.BoosterCount(Booster.Jump)));
        Assert.True(Test.Find("Speech").IsOnInTree);

        // What a closed hatch hides isn't named.
        Play("red green green", ["0 pink", "12 green", "7 red locked"], owned: 2, hatch: TestBoard.Hole("green", 2, 7));
        Test.Tap("Jump");
        Assert.False(Test.Shows("Speech"));

        Play("green blue blue", ["0 pink", "18 green", "12 blue", "17 blue locked"], owned: 2);
        Test.Tap("Jump");
        Test.Run(0.2);
        Assert.True(Level.jump && Test.Shows("Note"));
        Test.Tap(finger.PointOf(17));
        Test.Run(0.2);
        Assert.True(Test.Shows("Speech") && !Test.Shows("Note"));
        Test.Tap("Jump");
        Assert.Equal((false, 2), (Level.jump, Store.BoosterCount(Booster.Jump)));

        Test.Tap("Jump");
        Test.Tap(finger.PointOf(12));
        Test.Run(0.05);
        Assert.True(Level.jump);
        Assert.NotEqual(0, Level.sceneSeatList.Single(seat => seat.seatNumber == 12).Owner.LocalAngles.Z);
        Test.Tap(finger.PointOf(18));
        Test.Run(1);
        Assert.Equal((false, 1), (Level.jump, Store.BoosterCount(Booster.Jump)));
        Assert.True(Level.sceneSeatList.Single(seat => seat.seatNumber == 18).isFull());
    }

    [Fact]
    public void A_jump_that_fills_a_rocket_seat_starts_it()
    {
        Play("green blue", ["0 pink", "18 green rocket", "12 blue"], owned: 1);
        Test.Tap("Jump");
        Test.Tap(finger.PointOf(18));
        Test.RunUntil(() => Level.sceneSeatList.Count == 2, 5, "A seat that flies off");
        Assert.DoesNotContain(Level.sceneSeatList, seat => seat.seatNumber == 18);
    }

    [Fact]
    public void An_armed_jump_stays_with_the_head_of_the_line()
    {
        Play("blue green red", ["2 pink grey", "8 blue", "18 green"], owned: 1);
        Level.Pause(PauseReason.Debug);
        Test.Run(0.1);
        Test.Tap("Jump");
        Level.Resume(PauseReason.Debug);
        // Blue and green walk in by themselves; for red there is no seat.
        finger.Rest();
        Test.Run(0.1);
        Assert.Equal((false, 1), (Level.jump, Store.BoosterCount(Booster.Jump)));
    }

    /// <summary>The clock has nothing to do with how many boosters somebody touches at once.</summary>
    [Fact]
    public void The_brush_holds_the_clock_also_when_the_column_has_just_opened()
    {
        Play("green blue blue", ["0 pink", "18 green", "12 blue grey", "17 blue"], owned: 2);
        finger.Move(0, 1);
        foreach (var name in (string[])["Jump", "More room", "Brush", "Brush"])
            Test.Tap(name);
        Assert.True(Level.gamePaused);
        Test.Run(1);
        if (!Level.colorBooster)
            Test.Tap("Brush");
        var left = UIManager.instance!.totalSeconds;
        Test.Run(3);
        Assert.Equal((true, left), (Level.colorBooster, UIManager.instance.totalSeconds));
    }

    /// <summary>It has no button of its own.</summary>
    [Fact]
    public void A_split_makes_two_seats_of_the_double_that_is_tapped()
    {
        Play("green", ["12 red", "16 blue"]);
        Assert.False(Level.BoosterApply(Booster.Split));
        Play("green", ["12 red", "16 blue", "8 red double"]);
        Assert.True(Level.BoosterApply(Booster.Split));
        Test.Tap(finger.PointOf(12));
        Assert.True(Level.split && Level.gamePaused);
        Test.Tap(finger.PointOf(8));
        Test.Run(1);
        Assert.False(Level.split || Level.gamePaused);
        Assert.Equal([7, 8, 12, 16], Level.sceneSeatList.Select(seat => seat.seatNumber).Order());
    }

    [Fact]
    public void Freezing_stops_the_clock_and_nothing_else()
    {
        Play("green green", ["12 red", "16 blue"], owned: 1);
        Test.Tap("Freeze");
        Assert.Equal((false, 1), (Level.freezing, Store.BoosterCount(Booster.Freeze)));

        finger.Move(12, 10);
        Test.Run(1.5);
        Test.Tap("Freeze");
        var left = UIManager.instance!.totalSeconds;
        Assert.Equal((true, 0), (Level.freezing, Store.BoosterCount(Booster.Freeze)));
        finger.Move(10, 12);
        Test.Run(8);
        Assert.Equal((true, left), (Level.freezing, UIManager.instance.totalSeconds));
        Test.Run(4);
        Assert.False(Level.freezing);
        Assert.InRange(left - UIManager.instance.totalSeconds, 1, 4);
    }

    [Fact]
    public void Seconds_that_a_level_begins_with_are_all_shown_also_when_the_clock_is_frozen_at_once()
    {
        RemoteConfig.GetInstance().Set("SuperBoosterSettings", """{"enable":true,"winCount":1}""");
        Stored.SetInt("SuperBooster_Count", 1);
        Play("green", ["12 red", "16 blue"], owned: 1);
        Test.RunUntil(() => Level.eklenenZaman > 0, 5, "More time");
        Test.Drag(finger.PointOf(12), finger.PointOf(10), 0.1);
        Test.Tap("Freeze");
        Test.Run(2);
        Assert.Equal((true, "10:15"), (Level.freezing, Display._inGameUpperPanel.Timer.Get<Label>()!.Text));
    }

    /// <summary>In a hard level it comes when the first seat may be on its way.</summary>
    [Fact]
    public void Seconds_that_a_level_begins_with_leave_the_player_the_seat_in_his_hand()
    {
        RemoteConfig.GetInstance().Set("SuperBoosterSettings", """{"enable":true,"winCount":1}""");
        Stored.SetInt("SuperBooster_Count", 1);
        LevelManager.instance!.SetCurrentLevelDifficulty(LevelDifficulty.Hard);
        Play("green", ["12 red", "16 blue"]);
        Test.Press(finger.PointOf(12));
        Test.MoveTo(finger.PointOf(10), 3);
        Test.Release();
        Assert.Equal(10, finger.Board.Seat(0).Cell);
        Test.RunUntil(() => Level.eklenenZaman > 0, 5, "More time");
    }

    /// <summary>Only a freeze has to wait for the clock.</summary>
    [Theory]
    [InlineData("More room", Booster.Area, 0)]
    [InlineData("Jump", Booster.Jump, 1)]
    [InlineData("Brush", Booster.Brush, 1)]
    [InlineData("Freeze", Booster.Freeze, 0)]
    [InlineData("Freeze", Booster.Freeze, 1, false)]
    public void Who_buys_a_single_booster_need_not_tap_again(string name, int slot, int left, bool hasMoved = true)
    {
        RemoteConfig.GetInstance().Set("BoosterExtra", "false");
        Play("green blue blue", ["0 pink", "18 green", "12 blue grey", "17 blue"]);
        if (hasMoved)
            finger.Move(17, 16);
        Test.Tap(name);
        Test.Run(1);
        Test.Tap("Buy");
        Test.Run(0.3);
        Assert.Equal((left, hasMoved), (Store.BoosterCount(slot), finger.Panel.extraArea || Level.freezing || Level.ArmedBooster == slot));
        Assert.Equal(1000 - BoosterButtonControl.PriceOf(slot), GameManager.instance!.money);
    }

    [Fact]
    public void What_was_bought_calls_for_attention_until_a_booster_is_tapped()
    {
        Play("green blue blue", ["0 pink", "18 green", "12 blue", "17 blue"], owned: 1);
        NewBoosters.Note(new() { freeze = 1, area = 1 });
        Bar.UnlockControl();
        Test.Run(0.2);
        Assert.True(IsPulsing("Freeze") && IsPulsing("More room") && !IsPulsing("Jump"));
        Test.Tap("More room");
        Test.Run(0.2);
        Assert.False(IsPulsing("Freeze") || IsPulsing("More room"));

        bool IsPulsing(string name) => Test.Find(name).LocalScale.X != 1;
    }

    [Fact]
    public void A_booster_that_a_film_has_paid_for_is_reported_as_such()
    {
        Play("green green", ["12 red", "16 blue"], owned: 1);
        finger.Move(12, 10);
        Bar.OpenRewardedBoosterIcon(Booster.Freeze);
        Test.Tap("Freeze");
        Assert.Equal((true, 1), (Level.freezing, Store.BoosterCount(Booster.Freeze)));
        Assert.Equal(["booster_offer_used"],
            EventSink.Current.Last.Select(sent => sent.Name).Where(name => name is "booster_used" or "booster_offer_used"));
    }

    /// <summary>Whatever the player taps, boosters only go where one has worked, and only come from a purchase.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Only_real_uses_and_purchases_change_the_stock(int seed)
    {
        var random = new Random(seed);
        Play("red blue green red blue red blue green red green blue red",
            ["0 orange", "12 red grey", "16 blue grey", "7 green grey", "2 red", "18 blue double", "13 green"], owned: 1);
        Stored.SetFloat("Player_Money", 9000);
        var (spent, uses, coins) = (0f, new int[5], 9000f);
        var (wasFrozen, wasOpen, grey, jumped) = (false, false, GreyCount(), 0);
        string[] buttons = ["Jump", "Brush", "Freeze", "More room", "Buy 3", "Close", "Jump", "Brush"];

        for (var step = 0; step < 250 && !Level.readyEnding; step++)
        {
            var (from, to) = (random.Next(finger.Board.Vehicle.Count), random.Next(finger.Board.Vehicle.Count));
            if (random.Next(3) == 0)
                Test.Drag(finger.PointOf(from), finger.PointOf(random.Next(2) == 0 ? from : to));
            else if (buttons[random.Next(buttons.Length)] is var name && Test.Shows(name))
                Test.Tap(name);
            Test.Run(random.Next(4) * 0.3);

            uses[Booster.Freeze] += Level.freezing && !wasFrozen ? 1 : 0;
            uses[Booster.Area] += finger.Panel.extraArea && !wasOpen ? 1 : 0;
            uses[Booster.Brush] += grey - GreyCount();
            uses[Booster.Jump] += JumpCount() - jumped;
            (wasFrozen, wasOpen, grey, jumped) = (Level.freezing, finger.Panel.extraArea, GreyCount(), JumpCount());
            int Bought(int slot) => Store.BoosterCount(slot) + uses[slot] - 1;
            Assert.All(slots, slot => Assert.Equal(0, Bought(slot) % 3));
            spent = coins - Stored.GetFloat("Player_Money");
            Assert.Equal(spent, slots.Sum(slot => Bought(slot) * BoosterButtonControl.PriceOf(slot)));
        }
        Assert.InRange(uses.Sum(), 3, 100);
        Assert.InRange(spent, 1, coins);
    }

    /// <summary>One new thing at a time, and the vehicle has a use for it.</summary>
    [Fact]
    public void Boosters_are_introduced_where_they_can_be_tried()
    {
        using var menu = new MenuWorld();
        menu.OpenMenu();
        var obstacles = RemoteManager.instance!.obstacleSettings;
        var kinds = obstacles.GetType().GetFields().Select(kind => (ObstacleTypeData)kind.GetValue(obstacles)!);
        var boosters = slots.Select(BoosterButtonControl.GetUnlockLevel).Append(RemoteValues.RocketBoosterConfigs.UnlockLevel);
        int[] introductions = [.. kinds.Select(kind => kind.startLevel), .. boosters];
        Assert.Equal(introductions.Distinct(), introductions);

        LevelDesign DesignAt(int slot)
        {
            var row = Assets.LevelTable.timerDataList[BoosterButtonControl.GetUnlockLevel(slot) - 1];
            return LevelManager.instance!.GetLevelData(row.orjinalLevelID)!;
        }
        Assert.Contains(DesignAt(Booster.Brush).seatData, seat => seat.staticSeat);
        Assert.NotEqual(0UL, LevelManager.instance!.Vehicles[DesignAt(Booster.Area).seatPanelNumber].Expander);
    }

    [Fact]
    public void The_key_that_gives_boosters_works_only_for_testers()
    {
        Play("red", ["12 red", "16 blue"]);
        Test.Hit(Key.W);
        Assert.Equal(0, Store.BoosterCount(Booster.Jump));
        RemoteValues.StartForDebugging();
        Test.Hit(Key.W);
        Assert.Equal(1, Store.BoosterCount(Booster.Jump));
    }

    int GreyCount() => Level.sceneSeatList.Count(seat => seat.isGrey && !seat.changedColor);

    int JumpCount() => Enumerable.Range(0, 12).Count(number => Level.customerControl.Passenger(number) is { jumped: true });
}
