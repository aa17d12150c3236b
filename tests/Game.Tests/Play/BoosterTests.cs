/*
 * Plays small levels through simulated taps and drags, and compares boosters, stock, coins and
 * clock with what the player should get. A test usually calls Play to store the player's progress
 * and open a board, acts through Test and finger, lets time pass with Test.Run, and then reads
 * Level, Store, Bar or UIManager. Values that shape the start of a level have to be stored before
 * Play. Two rules recur in the expected numbers: the freeze booster works only once the first move
 * has started the clock, and an armed jump or brush leaves the stock alone until it takes effect.
 */
using CoachHop.Board;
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

/// <summary>Taps the buttons of the booster bar, and checks what they show, what a tap costs and what it does to the level.</summary>
public sealed partial class BoosterTests : FingerTests
{
    /// <summary>
    /// The slots are parts of preference keys and also indices into the five counters of the random
    /// test, so a slot of 5 or more would need a longer array there.
    /// </summary>
    static readonly int[] slots = [Booster.Area, Booster.Jump, Booster.Freeze, Booster.Brush];

    static NoADSControl Store => NoADSControl.instance!;
    static BoosterButtonControl Bar => BoosterButtonControl.instance!;

    /// <summary>Opens a level in the minibus. The player knows all boosters, except for <paramref name="unknown"/>.</summary>
    void Play(string line, string[] seats, int level = 60, int owned = 0, int unknown = -1, HoleObstacleData? hatch = null)
    {
        var design = Design(line, seats);
        if (hatch != null)
            design.holeObstacles = [hatch];
        // The preferences must be written before finger.Play starts the level with them. A second
        // call in the same test resets the level number and the stock, but leaves other
        // preferences as they are.
        Stored.SetInt("LEVEL", level);
        foreach (var slot in slots)
        {
            // The first key says whether the player knows the booster, the second how many are in
            // stock. The default of -1 for the unknown booster matches no slot, so all four are
            // then stored as known.
            Stored.SetInt($"Booster_{slot}", slot == unknown ? 0 : 1);
            Stored.SetInt($"Booster_Free_{slot}", owned);
        }
        finger.Play(design);
    }

    [Fact]
    public void The_state_of_a_booster_depends_on_the_level_and_on_what_the_player_owns()
    {
        var unlocked = BoosterButtonControl.GetUnlockLevel(Booster.Jump);
        // The order of the rows matters. Both rows for the level after the unlocking start with a
        // stock of 0, but the first ends as Owned because of the gift, and the second as ForSale
        // because the gift has already been given.
        foreach (var (level, owned, expected) in ((int, int, BoosterState)[])
            [
                (unlocked - 1, 2, BoosterState.Locked), (unlocked, 0, BoosterState.Free),
                // The level after the one that introduces the booster gives the player one, but only once.
                (unlocked + 1, 0, BoosterState.Owned), (unlocked + 1, 0, BoosterState.ForSale), (unlocked + 2, 3, BoosterState.Owned)
            ])
        {
            Play("red", ["12 red", "16 blue"], level, owned);
            // The level is on both sides so that a failure message shows which row went wrong.
            Assert.Equal((level, expected), (level, Bar.StateOf(Booster.Jump)));
        }
        // No seat here is grey, so the brush has nothing to paint, although the player knows it at
        // level 60.
        Play("red", ["12 red", "16 blue"]);
        Assert.Equal(BoosterState.Useless, Bar.StateOf(Booster.Brush));
    }

    [Fact]
    public void The_jump_booster_needs_a_suitable_seat_and_can_be_cancelled()
    {
        // A seat blocks the door, so that nobody gets in on foot.
        Play("red green green", ["0 pink", "12 green", "7 red locked"], owned: 2);
        // The first in line is red, and the one red seat is locked. The tap therefore arms
        // nothing, keeps both boosters and shows a speech bubble instead.
        Test.Tap("Jump");
        Assert.Equal((false, 2), (Level.jump, Store.BoosterCount(Booster.Jump)));
        Assert.True(Test.Find("Speech").IsActiveInTree);

        // A closed hatch hides the locked seat, so no hint may reveal that seat.
        Play("red green green", ["0 pink", "12 green", "7 red locked"], owned: 2, hatch: TestBoard.Hole("green", 2, 7));
        Test.Tap("Jump");
        Assert.False(Test.Shows("Speech"));

        // Now the green passenger has a free seat at 18, so the jump can be armed. The blue seats
        // at 12 and 17 are there to be tapped by mistake.
        Play("green blue blue", ["0 pink", "18 green", "12 blue", "17 blue locked"], owned: 2);
        Test.Tap("Jump");
        Test.Run(0.2);
        Assert.True(Level.jump && Test.Shows("Note"));
        // A tap on an unsuitable seat replaces the note with a speech bubble but leaves the jump
        // armed, which is why the next tap on the button cancels it instead of arming it.
        Test.Tap(finger.PointOf(17));
        Test.Run(0.2);
        Assert.True(Test.Shows("Speech") && !Test.Shows("Note"));
        Test.Tap("Jump");
        Assert.Equal((false, 2), (Level.jump, Store.BoosterCount(Booster.Jump)));

        Test.Tap("Jump");
        Test.Tap(finger.PointOf(12));
        // The pause is short so that the wrong seat is still seen in the middle of its shake. Its
        // angle could be back at 0 if the test waited longer.
        Test.Run(0.05);
        Assert.True(Level.jump);
        Assert.NotEqual(0, Level.sceneSeatList.Single(seat => seat.seatNumber == 12).Owner.LocalAngles.Z);
        Test.Tap(finger.PointOf(18));
        Test.Run(1);
        // One of two boosters is gone. Arming, cancelling, arming again and tapping wrong seats
        // cost nothing; the jump itself costs one.
        Assert.Equal((false, 1), (Level.jump, Store.BoosterCount(Booster.Jump)));
        Assert.True(Level.sceneSeatList.Single(seat => seat.seatNumber == 18).isFull());
    }

    [Fact]
    public void A_rocket_seat_flies_away_after_a_passenger_has_jumped_onto_it()
    {
        Play("green blue", ["0 pink", "18 green rocket", "12 blue"], owned: 1);
        Test.Tap("Jump");
        Test.Tap(finger.PointOf(18));
        // Three seats shrink to two. The count alone wouldn't tell which seat left, so the next
        // line checks that it was the one at 18.
        Test.RunUntil(() => Level.sceneSeatList.Count == 2, 5, "A seat that flies off");
        Assert.DoesNotContain(Level.sceneSeatList, seat => seat.seatNumber == 18);
    }

    [Fact]
    public void An_armed_jump_is_cancelled_for_free_when_the_next_in_line_has_no_seat()
    {
        Play("blue green red", ["2 pink grey", "8 blue", "18 green"], owned: 1);
        // The pause keeps the blue passenger in line until the jump is armed. Otherwise the line
        // could move on to the red one first, and there would be no armed jump to cancel.
        Level.Pause(PauseReason.Debug);
        Test.Run(0.1);
        Test.Tap("Jump");
        Level.Resume(PauseReason.Debug);
        // The blue and the green passenger walk to their seats. There is no seat for the red one.
        finger.Rest();
        Test.Run(0.1);
        Assert.Equal((false, 1), (Level.jump, Store.BoosterCount(Booster.Jump)));
    }

    /// <summary>
    /// The player taps several boosters in quick succession. The clock must still stop while the brush waits for a tap on a seat.
    /// </summary>
    [Fact]
    public void An_armed_brush_stops_the_clock_even_if_the_extra_column_has_just_opened()
    {
        Play("green blue blue", ["0 pink", "18 green", "12 blue grey", "17 blue"], owned: 2);
        // The first move starts the clock. Without it, the clock would stand still anyway and the
        // test would prove nothing about the brush.
        finger.Move(0, 1);
        foreach (var name in (string[])["Jump", "More room", "Brush", "Brush"])
            Test.Tap(name);
        Assert.True(Level.gamePaused);
        Test.Run(1);
        // Whether the two quick taps leave the brush armed isn't what is tested, so it is armed
        // here if necessary before the remaining time is read.
        if (!Level.colorBooster)
            Test.Tap("Brush");
        var left = UIManager.instance!.totalSeconds;
        Test.Run(3);
        Assert.Equal((true, left), (Level.colorBooster, UIManager.instance.totalSeconds));
    }

    /// <summary>The split booster has no button in the bar, so the test calls it directly.</summary>
    [Fact]
    public void The_split_booster_turns_the_tapped_double_seat_into_two_single_seats()
    {
        // Without a double seat the call is refused and returns false. With one, a tap on the
        // single seat at 12 changes nothing, and the level stays paused until the seat at 8 is
        // tapped.
        Play("green", ["12 red", "16 blue"]);
        Assert.False(Level.BoosterApply(Booster.Split));
        Play("green", ["12 red", "16 blue", "8 red double"]);
        Assert.True(Level.BoosterApply(Booster.Split));
        Test.Tap(finger.PointOf(12));
        Assert.True(Level.split && Level.gamePaused);
        Test.Tap(finger.PointOf(8));
        Test.Run(1);
        Assert.False(Level.split || Level.gamePaused);
        // The double seat listed as 8 becomes two seats at 7 and 8, so three seats become four.
        // The numbers are sorted because the order in the list doesn't matter.
        Assert.Equal([7, 8, 12, 16], Level.sceneSeatList.Select(seat => seat.seatNumber).Order());
    }

    [Fact]
    public void The_freeze_booster_stops_the_clock_while_seats_can_still_be_moved()
    {
        // No seat has been moved yet, so this first tap must neither freeze nor use up the
        // booster.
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
        // The freeze still held after 8 seconds, so the clock can have lost time only during the
        // last 4. At least 1 second must be gone, which shows that it runs again.
        Assert.InRange(left - UIManager.instance.totalSeconds, 1, 4);
    }

    [Fact]
    public void Extra_seconds_appear_on_the_clock_even_if_it_is_frozen_immediately()
    {
        // These two values, set before the level opens, make it start with extra seconds, which
        // are awaited below.
        RemoteConfig.GetInstance().Set("SuperBoosterSettings", """{"enable":true,"winCount":1}""");
        Stored.SetInt("SuperBooster_Count", 1);
        Play("green", ["12 red", "16 blue"], owned: 1);
        Test.RunUntil(() => Level.eklenenZaman > 0, 5, "More time");
        // This drag is the first move, without which the freeze booster would have no effect. It
        // follows the extra seconds at once, to leave the label little time to catch up.
        Test.Drag(finger.PointOf(12), finger.PointOf(10), 0.1);
        Test.Tap("Freeze");
        Test.Run(2);
        // The label is compared instead of totalSeconds, because the number could be right while
        // the text on the frozen clock is still the old one.
        Assert.Equal((true, "10:15"), (Level.freezing, Display._inGameUpperPanel.Timer.Get<Label>()!.Text));
    }

    /// <summary>In a hard level, the extra seconds are added a little later, when the player may already be dragging a seat.</summary>
    [Fact]
    public void Extra_seconds_at_the_start_of_a_level_do_not_interrupt_a_drag()
    {
        RemoteConfig.GetInstance().Set("SuperBoosterSettings", """{"enable":true,"winCount":1}""");
        Stored.SetInt("SuperBooster_Count", 1);
        LevelManager.instance!.SetCurrentLevelDifficulty(LevelDifficulty.Hard);
        Play("green", ["12 red", "16 blue"]);
        Test.Press(finger.PointOf(12));
        // The drag is stretched to 3 seconds so that the extra time can arrive while the finger
        // holds the seat. The seat must still end up at cell 10.
        Test.MoveTo(finger.PointOf(10), 3);
        Test.Release();
        Assert.Equal(10, finger.Board.Seat(0).AnchorCell);
        Test.RunUntil(() => Level.eklenenZaman > 0, 5, "More time");
    }

    /// <summary>A freeze booster that is bought before the first move is kept, as the clock doesn't run yet.</summary>
    [Theory]
    [InlineData("More room", Booster.Area, 0)]
    [InlineData("Jump", Booster.Jump, 1)]
    [InlineData("Brush", Booster.Brush, 1)]
    [InlineData("Freeze", Booster.Freeze, 0)]
    [InlineData("Freeze", Booster.Freeze, 1, false)]
    public void A_booster_that_is_bought_singly_is_used_without_another_tap(string name, int slot, int left, bool hasMoved = true)
    {
        // With this setting the page sells single boosters under "Buy" instead of packs under "Buy
        // 3".
        RemoteConfig.GetInstance().Set("BoosterExtra", "false");
        Play("green blue blue", ["0 pink", "18 green", "12 blue grey", "17 blue"]);
        if (hasMoved)
            finger.Move(17, 16);
        Test.Tap(name);
        Test.Run(1);
        Test.Tap("Buy");
        Test.Run(0.3);
        // Extra room and a running freeze have used up the purchase, so 0 are left. A jump or
        // brush is merely armed and still counts as 1. Before the first move, the freeze booster
        // is neither used nor armed.
        Assert.Equal((left, hasMoved), (Store.BoosterCount(slot), finger.Panel.extraArea || Level.freezing || Level.ArmedBooster == slot));
        Assert.Equal(1000 - BoosterButtonControl.PriceOf(slot), GameManager.instance!.money);
    }

    [Fact]
    public void The_buttons_of_newly_bought_boosters_pulse_until_a_booster_is_tapped()
    {
        Play("green blue blue", ["0 pink", "18 green", "12 blue", "17 blue"], owned: 1);
        // Marking boosters as new doesn't change the bar by itself here; UnlockControl is called
        // next to update the buttons.
        NewBoosters.MarkNew(new() { freeze = 1, area = 1 });
        Bar.UnlockControl();
        Test.Run(0.2);
        Assert.True(IsPulsing("Freeze") && IsPulsing("More room") && !IsPulsing("Jump"));
        Test.Tap("More room");
        Test.Run(0.2);
        Assert.False(IsPulsing("Freeze") || IsPulsing("More room"));

        // A resting button has a scale of exactly 1, so the check relies on being made a moment
        // after the pulse has begun.
        bool IsPulsing(string name) => Test.Find(name).LocalScale.X != 1;
    }

    [Fact]
    public void The_use_of_a_booster_earned_with_an_ad_is_reported_as_such()
    {
        Play("green green", ["12 red", "16 blue"], owned: 1);
        finger.Move(12, 10);
        // The use earned with the ad is spent first, so the player's own booster remains in stock
        // and just the event for offers is sent.
        Bar.OpenRewardedBoosterIcon(Booster.Freeze);
        Test.Tap("Freeze");
        Assert.Equal((true, 1), (Level.freezing, Store.BoosterCount(Booster.Freeze)));
        Assert.Equal(["booster_offer_used"],
            EventSink.Current.RecentEvents.Select(sent => sent.Name).Where(name => name is "booster_used" or "booster_offer_used"));
    }

    /// <summary>Taps boosters and drags seats at random.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void The_stock_of_boosters_changes_only_when_one_takes_effect_or_is_bought(int seed)
    {
        var random = new Random(seed);
        Play("red blue green red blue red blue green red green blue red",
            ["0 orange", "12 red grey", "16 blue grey", "7 green grey", "2 red", "18 blue double", "13 green"], owned: 1);
        Stored.SetFloat("Player_Money", 9000);
        var spent = 0f;
        var uses = new int[5];
        var coins = 9000f;
        var wasFrozen = false;
        var wasOpen = false;
        var grey = GreyCount();
        var jumped = 0;
        // Jump and Brush are listed twice to be picked more often. "Buy 3" and "Close" belong to
        // pages, so a name is tapped only while it is shown.
        string[] buttons = ["Jump", "Brush", "Freeze", "More room", "Buy 3", "Close", "Jump", "Brush"];

        for (var step = 0; step < 250 && !Level.readyEnding; step++)
        {
            var from = random.Next(finger.Board.Vehicle.CellCount);
            var to = random.Next(finger.Board.Vehicle.CellCount);
            if (random.Next(3) == 0)
                Test.Drag(finger.PointOf(from), finger.PointOf(random.Next(2) == 0 ? from : to));
            else if (buttons[random.Next(buttons.Length)] is var name && Test.Shows(name))
                Test.Tap(name);
            Test.Run(random.Next(4) * 0.3);

            // Freeze and extra room count when they switch on, not while they last. Brushes and
            // jumps count by the change in grey seats and jumped passengers since the previous
            // step.
            uses[Booster.Freeze] += Level.freezing && !wasFrozen ? 1 : 0;
            uses[Booster.Area] += finger.Panel.extraArea && !wasOpen ? 1 : 0;
            uses[Booster.Brush] += grey - GreyCount();
            uses[Booster.Jump] += JumpCount() - jumped;
            (wasFrozen, wasOpen, grey, jumped) = (Level.freezing, finger.Panel.extraArea, GreyCount(), JumpCount());
            // The player starts with 1, so stock plus uses minus 1 is what was bought. After one
            // pack and two uses, 2 + 2 - 1 = 3. Packs hold three, so any remainder means that a
            // booster was lost or given away.
            int Bought(int slot) => Store.BoosterCount(slot) + uses[slot] - 1;
            Assert.All(slots, slot => Assert.Equal(0, Bought(slot) % 3));
            spent = coins - Stored.GetFloat("Player_Money");
            // PriceOf is the price of one booster, so a pack counts three times.
            Assert.Equal(spent, slots.Sum(slot => Bought(slot) * BoosterButtonControl.PriceOf(slot)));
        }
        // Guards against a run that passes because hardly anything happened: at least three uses
        // and one purchase are required.
        Assert.InRange(uses.Sum(), 3, 100);
        Assert.InRange(spent, 1, coins);
    }

    /// <summary>No two boosters or new kinds of seats and tiles are introduced at the same level.</summary>
    [Fact]
    public void Boosters_are_introduced_one_at_a_time_in_levels_where_they_are_useful()
    {
        using var menu = new MenuWorld();
        menu.OpenMenu();
        var obstacles = RemoteManager.instance!.obstacleSettings;
        // Reflection picks up new kinds of obstacles without a change here, provided that each
        // public field holds an ObstacleTypeData. Another type would fail at the cast.
        var kinds = obstacles.GetType().GetFields().Select(kind => (ObstacleTypeData)kind.GetValue(obstacles)!);
        var boosters = slots.Select(BoosterButtonControl.GetUnlockLevel).Append(RemoteValues.RocketBoosterConfigs.UnlockLevel);
        int[] introductions = [.. kinds.Select(kind => kind.startLevel), .. boosters];
        Assert.Equal(introductions.Distinct(), introductions);

        LevelDesign DesignAt(int slot)
        {
            // Levels count from 1 and rows from 0, so level 20 is in row 19. The row then names
            // the design to load.
            var row = Assets.LevelTable.timerDataList[BoosterButtonControl.GetUnlockLevel(slot) - 1];
            return LevelManager.instance!.GetLevelData(row.orjinalLevelID)!;
        }
        Assert.Contains(DesignAt(Booster.Brush).seatData, seat => seat.staticSeat);
        Assert.NotEqual(0UL, LevelManager.instance!.Vehicles[DesignAt(Booster.Area).seatPanelNumber].ExpanderCells);
    }

    [Fact]
    public void The_key_that_gives_boosters_works_only_for_testers()
    {
        // The stock starts at 0, so the first key press must leave it there, and the same key must
        // add one after the debug panel is enabled.
        Play("red", ["12 red", "16 blue"]);
        Test.Hit(Key.W);
        Assert.Equal(0, Store.BoosterCount(Booster.Jump));
        RemoteValues.EnableDebugPanel();
        Test.Hit(Key.W);
        Assert.Equal(1, Store.BoosterCount(Booster.Jump));
    }

    /// <summary>
    /// A painted seat is still marked as grey, so changedColor has to exclude it. The count thus
    /// falls by one with each use of the brush.
    /// </summary>
    int GreyCount() => Level.sceneSeatList.Count(seat => seat.isGrey && !seat.changedColor);

    /// <summary>
    /// The range covers the 12 passengers of the random test. A longer line needs a larger one, or
    /// later jumps would be missed. Numbers without a passenger don't match the pattern.
    /// </summary>
    int JumpCount() => Enumerable.Range(0, 12).Count(number => Level.customerControl.Passenger(number) is { jumped: true });
}
