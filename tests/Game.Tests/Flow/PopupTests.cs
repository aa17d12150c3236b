/*
 * Runs the queue that brings popups, flights of rewards and delays to the menu one after the
 * other. The constructor opens the menu in a new MenuWorld, and since xUnit creates one instance
 * of the class for each test case, the world and the list of seen names start fresh each time. A
 * test fills game.Popups, lets simulated time pass with Run, RunFrame or RunUntil, and then
 * compares the seen names, the lock on touches and the texts on the screen. The durations are part
 * of what is tested, so a change to the timing of the queue can break them.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Flow;

public sealed partial class PopupTests : IDisposable
{
    readonly MenuWorld game = new();
    /// <summary>
    /// Holds the names in the order in which the callbacks ran. Callbacks that open no page add a
    /// text too, so one comparison covers both kinds.
    /// </summary>
    readonly List<string> seen = [];

    public PopupTests() => game.OpenMenu();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The queue locks the menu by turning off touches for the whole world, so this is false while
    /// a popup or a flight is due.
    /// </summary>
    bool CanTouch => game.Test.World.Touch.IsEnabled;

    void A() => Show("A");

    /// <summary>
    /// Records the name before the page opens, and returns the page for tests that close it without
    /// a tap.
    /// </summary>
    Page Show(string name)
    {
        seen.Add(name);
        var page = Ui.Page(name);
        page.Open();
        return page;
    }

    /// <summary>Closes one page after the other, until no more come.</summary>
    void CloseAll()
    {
        while (Ui.IsAnyPageOpen)
        {
            // A popup gives touches back about half a second after it opens, so an earlier tap on
            // Close could be lost.
            game.Test.Run(0.55);
            game.Test.Tap("Close");
            // Leaves the queue time to open the next popup. Otherwise the loop would end between
            // two pages.
            game.Test.Run(0.1);
        }
    }

    [Fact]
    public void Popups_open_in_the_order_of_their_kinds_and_within_a_kind_in_the_order_in_which_they_were_added()
    {
        game.Popups.AddFunction(() => seen.Add("nothing to show"), PopupOrder.Result);
        game.Popups.AddFunction(A, PopupOrder.Result);
        // Both conversions of the method A give equal delegates, and the expected list below
        // contains A only once: a callback that already waits isn't queued again.
        game.Popups.AddFunction(A, PopupOrder.Result);
        game.Popups.AddFunction(() => Show("second result"), PopupOrder.Result);
        // Added last but expected first, which shows that the kind counts before the order of
        // adding.
        game.Popups.AddFunction(() => Show("offer"), PopupOrder.Offer);
        game.Popups.OnAnimationComplete += () => seen.Add("end");
        // The handlers run one by one, and a delay started by one holds up those after it. So
        // "held up" is still missing when CloseAll returns, and follows within 0.6 seconds.
        game.Popups.OnAnimationComplete += () => game.Popups.DelayPopups(0.5);
        game.Popups.OnAnimationComplete += () => seen.Add("held up");
        Assert.False(CanTouch);

        game.Test.RunUntil(() => seen.Count > 0, atMost: 0.7);
        // Together with the next steps, this places the unlocking between 0.45 and 0.55 seconds
        // after the first callback ran.
        game.Test.Run(0.45);
        Assert.False(CanTouch);
        game.Test.Run(0.1);
        Assert.True(CanTouch);

        CloseAll();
        Assert.Equal(["offer", "nothing to show", "A", "second result", "end"], seen);
        game.Test.Run(0.6);
        Assert.Equal("held up", seen[^1]);

        // The queue is idle by now, so a single frame is enough to open a new popup.
        game.Popups.AddFunction(() => Show("later"), PopupOrder.Gift);
        game.Test.RunFrame();
        Assert.Equal("later", seen[^1]);
    }

    [Fact]
    public void A_popup_waits_until_every_open_page_is_closed()
    {
        Page first = null!, second = null!;
        game.Popups.AddFunction(() => first = Show("first"), PopupOrder.Offer);
        game.Popups.AddFunction(A, PopupOrder.Offer);
        game.Test.Run(1);
        second = Show("opened by the first");
        // In the first round both pages are open, in the second only the later one, and A has to
        // wait in both. One frame after the last page closes, A opens.
        foreach (var page in (Page[])[first, second])
        {
            game.Test.Run(1);
            Assert.DoesNotContain("A", seen);
            page.Close();
        }
        game.Test.RunFrame();
        Assert.Contains("A", seen);
    }

    [Fact]
    public void Only_one_lesson_opens_at_each_visit_to_the_menu()
    {
        // This callback opens no page, so it doesn't use up the one lesson of the visit, and
        // "first lesson" still follows. The second lesson stays out even after all pages are
        // closed.
        game.Popups.AddFunction(() => seen.Add("nothing to learn"), PopupOrder.Lesson);
        game.Popups.AddFunction(() => Show("first lesson"), PopupOrder.Lesson);
        game.Popups.AddFunction(() => Show("second lesson"), PopupOrder.Lesson);
        game.Popups.AddFunction(A, PopupOrder.Invitation);
        game.Test.Run(1);
        CloseAll();
        Assert.Equal(["A", "nothing to learn", "first lesson"], seen);
    }

    [Fact]
    public void Rewards_that_the_player_was_owed_are_shown_together_on_one_page()
    {
        RewardPage.Enqueue(new() { money = 100 }, "These chests were still shut.");
        RewardPage.Enqueue(new() { money = 50, jump = 2 }, "Drivers Cup: you came 3rd!", isResult: true);
        RewardPage.Enqueue(new(), "Nothing was left.");
        game.Test.Run(3);
        // The amounts are added up (100 + 50 = 150). With several rewards, a general sentence
        // replaces the single reasons, except for those marked as a result, and the empty reward
        // adds no line.
        Assert.Equal("All this was still waiting for you!\nDrivers Cup: you came 3rd!", Reason());
        Assert.True(game.Test.ShowsText("150") && game.Test.ShowsText("x2"));

        // Arrives while the page is open, so it has to get a page of its own after Collect. As the
        // only reward there, it keeps its own reason.
        RewardPage.Enqueue(new() { money = 70 }, "This answer came late.");
        game.Test.Tap("Collect");
        game.Test.Run(3);
        Assert.Equal("This answer came late.", Reason());
        Assert.True(game.Test.ShowsText("70"));
        game.Test.Tap("Collect");
        game.Test.Run(1);
        Assert.False(Ui.IsAnyPageOpen);

        static string Reason() => Ui.TopPage!.Body.Child("Label")!.Get<Label>()!.Text;
    }

    [Fact]
    public void A_popup_that_fails_is_skipped()
    {
        game.Test.ExpectError("FUNCTION error: PopupTests");
        // Fail throws without adding a name, so a list with just A shows that the queue went on
        // after the exception.
        game.Popups.AddFunction(Fail, PopupOrder.Gift);
        game.Popups.AddFunction(A, PopupOrder.Gift);
        game.Test.Run(1);
        Assert.Equal(["A"], seen);

        static void Fail() => throw new InvalidOperationException("It can't open.");
    }

    [Fact]
    public void Resetting_the_menu_cancels_waiting_popups_and_flights_of_rewards_and_unlocks_touches()
    {
        IAPController.Instance!.AddMoney(100);
        game.Popups.CalculateElement();
        game.Test.RunFrame();
        game.Popups.AddFunction(A, PopupOrder.Gift);
        game.Popups.ResetMainAnim();
        Assert.True(CanTouch);
        game.Test.Run(1);
        Assert.Empty(seen);
        // The flight is gone, but its money isn't: the counter shows the 1,000 from the start plus
        // the 100.
        Assert.Equal((null, "1,100"), (Flying("Coins"), Coins));
    }

    [Fact]
    public void Rewards_arrive_immediately_when_animations_are_turned_off()
    {
        RemoteConfig.GetInstance().Set("AnimationOn", "false");
        var keys = 0;
        // Landed runs once for each key, so the two rewards of 2 and 3 keys must give 5 calls and
        // bring the stored number from 5 down to 0.
        game.Popups.Flights[RewardKind.Battle] = new(game.Test.Find("Play place")) { Landed = () => keys++ };
        game.Popups.OnAnimationComplete += () => seen.Add("end");
        game.Stored.SetInt("battleWaitingKey", 5);
        game.Popups.AddElement(new() { battle = 2 });
        game.Popups.AddElement(new() { battle = 3 });
        IAPController.Instance!.AddMoney(100);
        game.WaitForTouch();

        Assert.True(CanTouch);
        Assert.Equal((5, 0), (keys, game.Stored.GetInt("battleWaitingKey")));
        Assert.Equal(["end"], seen);
        game.Test.Run(1);
        Assert.Equal("1,100", Coins);
    }

    [Fact]
    public void Rewards_of_one_kind_fly_in_as_one_sum_while_the_menu_is_locked()
    {
        game.WaitForTouch();
        // The open page holds back the flights, so both sums of money are still waiting when the
        // second is added, and they leave as one "X150".
        var prize = Show("prize");
        IAPController.Instance!.AddMoney(100);
        IAPController.Instance!.AddMoney(50);
        game.Popups.AddElement(new() { jump = 2 });
        game.Popups.AddFunction(() => seen.Add("nothing"), PopupOrder.Gift);
        game.Test.Run(1);

        prize.Close();
        game.Test.RunUntil(() => Flying("Coins") != null, atMost: 0.3);
        Assert.Equal(("X150", false), (Flying("Coins"), prize.IsAlive));
        game.Test.RunUntil(() => Flying("Jump") != null, atMost: 0.6);
        Assert.Equal("X2", Flying("Jump"));
        // Checks every frame, because an unlocking that lasts only a few frames would slip through
        // a single check at the end.
        while (Flying("Jump") != null && Flying("Coins") != null)
        {
            Assert.False(CanTouch, "A popup before them gives touches back after half a second, but not now.");
            game.Test.RunFrame();
        }
        game.Test.Run(1.5);
        Assert.True(CanTouch);
        Assert.Null(Flying("Jump"));
        Assert.Equal("1,150", Coins);
    }

    [Fact]
    public void Unlimited_lives_fly_in_with_their_time_written_on_them()
    {
        game.WaitForTouch();
        game.Popups.AddElement(new() { heartTime = 90 });
        // The time is given in minutes: 90 become one hour and 30 minutes.
        game.Test.RunUntil(() => Flying("EndlessHeart") != null, atMost: 0.6);
        Assert.Equal("1h 30m", Flying("EndlessHeart"));
    }

    [Theory]
    [InlineData("true", "X100")]
    [InlineData("false", null)]
    public void A_reward_can_be_shown_immediately_while_others_still_wait(string isAnimated, string? text)
    {
        game.WaitForTouch();
        RemoteConfig.GetInstance().Set("AnimationOn", isAnimated);
        var shop = Show("shop");
        game.Popups.AddElement(new() { jump = 2 });
        // Stores the new balance directly, 1,000 from the start plus the 100 that are shown next.
        game.Stored.SetFloat("Player_Money", 1100);
        game.Popups.AddElement_And_Play_Animation(new() { money = 100 });
        game.Test.RunFrame();
        Assert.Equal((text, text == null), (Flying("Coins"), CanTouch));
        game.Test.Run(2);
        // Only the money was shown. The two jumps stay in the list as long as the shop is open,
        // and leave it in the frame after it closes.
        Assert.Equal(("1,100", true, 2), (Coins, CanTouch, game.Popups.animationElementList.Single().jump));
        shop.Close();
        game.Test.RunFrame();
        Assert.Empty(game.Popups.animationElementList);
    }

    string Coins => game.Test.Find("Coins").Get<Counter>()!.Label.Text;

    /// <summary>The text on the flying reward with this icon, or null if there is none.</summary>
    string? Flying(string icon) => game.Popups.Owner.Child("Flying " + icon)?.Child("Label")?.Get<Label>()!.Text;

    [Fact]
    public void Keys_are_granted_one_by_one_as_they_land()
    {
        game.WaitForTouch();
        var keys = 0;
        game.Popups.Flights[RewardKind.Battle] = new(game.Test.Find("Play place")) { Landed = () => keys++ };
        game.Stored.SetInt("battleWaitingKey", 3);
        game.Popups.AddElement(new() { battle = 3 });

        while (keys < 3)
        {
            // Each key must leave the stored number in the same frame in which it is counted, for
            // example 1 landed and 2 waiting. Then no key is lost or granted twice if the game
            // ends in between.
            Assert.Equal(3, keys + game.Stored.GetInt("battleWaitingKey"));
            game.Test.RunFrame();
        }
        // One more second shows that no fourth key lands.
        game.Test.Run(1);
        Assert.Equal((3, 0), (keys, game.Stored.GetInt("battleWaitingKey")));
    }
}
