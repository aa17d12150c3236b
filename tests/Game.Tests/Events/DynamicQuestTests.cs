using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Board;
using CoachHop.Game.Tests.Flow;
using CoachHop.Game.Tests.Play;

namespace CoachHop.Game.Tests.Events;

/// <summary>
/// The dynamic quest is an event in which passengers bring tickets. It comes twice a week, for three days each. From Sunday 10:00, only
/// blue passengers bring tickets. From Wednesday 10:00, all passengers do.
/// </summary>
public sealed class DynamicQuestTests : IDisposable
{
    readonly MenuWorld game = new();

    public DynamicQuestTests()
    {
        game.MoveTo("2026-03-04 12:00");
        game.OpenMenu(level: 60);
        RemoteConfig.GetInstance().Set("RudaReduRewards", """
            {"levelRewards":[{"ticketCount":10,"rewards":[{"itemID":4,"itemCount":50}]},{"ticketCount":10,"rewards":[{"itemID":4,"itemCount":7}]},
             {"ticketCount":30,"rewards":[{"itemID":4,"itemCount":900}]}]}
            """);
    }

    public void Dispose() => game.Dispose();

    [Theory]
    // Columns: tickets before a level, tickets won in it, index of the step that they reach, tickets left for that step, the player's
    // coins.
    [InlineData(0, 9, 0, 9, 1000)]
    [InlineData(3, 7, 1, 0, 1050)]
    [InlineData(0, 25, 2, 5, 1057)]
    [InlineData(0, 500, 3, 0, 1957)]
    public void Tickets_complete_one_step_after_the_other_and_each_step_pays_once(int before, int won, int step, int count, float coins)
    {
        game.Stored.SetInt("dq_ticketCount", before);
        game.Stored.SetInt("dq_InGameTicket", won);
        DynamicQuest.Settle();
        DynamicQuest.Settle();
        Assert.Equal((step, count, coins), (DynamicQuest.Step, DynamicQuest.Tickets, IAPController.Instance!.Money));
        Assert.Equal(step < 3, DynamicQuest.IsOn);
    }

    [Theory]
    [InlineData("2026-03-07 09:59", true, true, 2)]
    [InlineData("2026-03-07 10:01", false, false, 2)]
    [InlineData("2026-03-08 10:01", true, false, 0)]
    [InlineData("2026-03-11 10:01", true, true, 0)]
    [InlineData("2025-03-05 12:00", true, true, 0)] // The clock was a year ahead.
    public void A_ticket_event_ends_on_its_date_and_the_next_one_begins_at_the_first_step(string moment, bool isOn, bool isForAll, int step)
    {
        game.Stored.SetInt("dq_InGameTicket", 20);
        DynamicQuest.Settle();
        game.MoveTo(moment);
        DynamicQuest.Settle();
        Assert.Equal((isOn, step), (DynamicQuest.IsOn, DynamicQuest.Step));
        if (isOn)
            Assert.Equal(isForAll, DynamicQuest.CountsAllColors);
    }

    [Fact]
    public void A_setting_with_a_step_that_needs_no_tickets_is_logged_and_the_shipped_steps_apply()
    {
        RemoteConfig.GetInstance().Set("RudaReduRewards", """{"levelRewards":[{"ticketCount":0,"rewards":[{"itemID":4,"itemCount":50}]}]}""");
        Assert.Equal((15, 10), (DynamicQuest.Steps.Count, DynamicQuest.Steps[0].Tickets));
        Assert.Single(game.Test.LogLines, line => line.Contains("makes no sense"));
    }

    /// <summary>The ticket event ends while the player is in a level.</summary>
    [Fact]
    public void Tickets_won_in_a_level_still_count_if_the_ticket_event_ends_meanwhile()
    {
        game.Stored.SetInt("dq_InGameTicket", 12);
        game.MoveTo("2026-03-08 12:00");
        Assert.NotNull(DynamicQuest.Settle());
        Assert.Equal((1050, 0, 0), (IAPController.Instance!.Money, DynamicQuest.Step, DynamicQuest.Tickets));
    }

    /// <summary>The publisher switches the ticket event off while the player is in a level, and on again before its time is over.</summary>
    [Fact]
    public void Tickets_still_complete_a_step_after_the_ticket_event_was_switched_off()
    {
        var remote = RemoteConfig.GetInstance();
        var settings = RemoteConfig.GetInstance().Get("DynamicQuestSettings", "");
        game.Stored.SetInt("dq_InGameTicket", 12);
        remote.Set("DynamicQuestSettings", "");
        Assert.Equal(50, DynamicQuest.Settle()?.Prizes.money);
        Assert.False(DynamicQuest.IsOn);
        remote.Set("DynamicQuestSettings", settings);
        DynamicQuest.Settle();
        Assert.Equal((true, 1, 2, 1050), (DynamicQuest.IsOn, DynamicQuest.Step, DynamicQuest.Tickets, IAPController.Instance!.Money));
    }

    /// <summary>The player has never seen the ticket event before, and taps Play while the bar with the tickets still fills.</summary>
    [Theory]
    [InlineData(12, "Your tickets completed a step of the ticket rush.")]
    [InlineData(50, "Your tickets completed 3 steps of the ticket rush.")]
    public void A_tap_on_Play_shows_the_prizes_for_tickets_then_the_ticket_event_and_then_the_next_popup(int tickets, string words)
    {
        game.Stored.SetInt("dq_InGameTicket", tickets);
        DynamicQuest.IsIntroduced = false;
        game.Test.Open("Main");
        game.Popups.AddFunction(() => Ui.Page("The season is over").Open(), PopupOrder.Ending);
        game.Test.Run(1.5);
        game.Test.Tap("Play");
        game.Test.Run(2);
        Assert.True(game.Test.ShowsText(words));
        game.Test.Tap("Collect");
        game.Test.RunUntil(() => game.Test.ShowsText("Ticket rush"), 5, "The quest");
        game.Test.Run(1);
        game.Test.Tap(Ui.TopPage!.Body.GetAllBelow<Button>().Last().Owner);
        game.Test.Run(0.5);
        Assert.Equal(("Main", "The season is over"), (game.Scene, Ui.TopPage?.Owner.Name));
    }

    [Theory]
    [InlineData("2026-03-04 12:00", true)]
    [InlineData("2026-03-08 12:00", false)]
    public void Tickets_are_golden_when_all_passengers_bring_them(string moment, bool isGold)
    {
        game.MoveTo(moment);
        game.Test.Open("Main");
        Assert.Equal((isGold, !isGold), (game.Test.Shows("GoldenTicket"), game.Test.Shows("Ticket")));
    }

    [Fact]
    public void The_ticket_bar_shows_the_coins_that_the_current_step_brings()
    {
        game.Test.Open("Main");
        Assert.Contains(game.Test.Find("Tickets").GetAllBelow<Label>(), label => label.Text == "50");
    }

    [Fact]
    public void The_ticket_bar_disappears_after_the_last_prizes_have_been_seen()
    {
        game.Stored.SetInt("dq_InGameTicket", 50);
        game.Test.Open("Main");
        game.Test.RunUntil(() => game.Test.ShowsText("Your tickets completed 3 steps of the ticket rush."), 8, "The last prizes");
        Assert.True(game.Test.Shows("Tickets"));
        game.Test.Open("Main");
        Assert.False(game.Test.Shows("Tickets"));
    }

    /// <summary>
    /// If all passengers bring tickets, each of them brings as many as passengers have boarded in a row, but at most five. If only blue
    /// passengers bring tickets, each of them brings one.
    /// </summary>
    [Theory]
    [InlineData(1, "red", 1)]
    [InlineData(1, "red red red", 3 + 3 * 2)]
    [InlineData(1, "red red red red red red", 6 + 6 * 4)]
    [InlineData(0, "blue red blue", 2)]
    public void Passengers_who_board_in_a_row_bring_more_tickets(int version, string line, int tickets)
    {
        using var finger = Level(version);
        // Passengers can reach all these seats from the door, in whatever order they sit down.
        var seats = line.Split(' ').Zip([3, 6, 13, 16, 23, 17], (color, cell) => $"{cell} {color}").ToArray();
        Play(finger, line, seats);
        finger.Test.RunUntil(() => finger.Manager.gameEnd || finger.Board.IsAtRest, 20);
        Assert.Equal(tickets, finger.Test.World.Find<LevelTickets>()!.FinishAndCount());
    }

    /// <summary>
    /// While three passengers are still walking to their seats, the player moves another seat out of the way, so that a fourth passenger
    /// can board.
    /// </summary>
    [Fact]
    public void Each_ticket_shows_how_many_tickets_a_passenger_of_its_own_combo_brings()
    {
        using var finger = Level(1);
        Play(finger, "red red red blue", "6 red", "11 red", "16 red", "23 blue", "18 green", "22 green");
        finger.Test.RunUntil(() => Texts().Any(label => label.Text == "x3"), 5);
        finger.Test.Press(finger.PointOf(18));
        finger.Test.MoveTo(finger.PointOf(8), 0.1);
        finger.Test.Run(0.1);
        finger.Test.Release();
        var tickets = new HashSet<Label>();
        finger.Test.RunUntil(() =>
        {
            tickets.UnionWith(Texts().Where(label => label.Owner.Parent?.Name == "Ticket"));
            return finger.Board.IsAtRest;
        }, 20);
        Assert.Equal(["+3", "+3", "+3", "+1"], tickets.Select(label => label.Text));
        Assert.Equal(3 * 3 + 1, finger.Test.World.Find<LevelTickets>()!.FinishAndCount());

        IEnumerable<Label> Texts() => finger.Test.World.FindAll<Label>();
    }

    /// <summary>
    /// Passengers wear festive hats on fixed dates, without anybody switching them on. The hats stay even if the player has already bought
    /// the summer offer.
    /// </summary>
    [Theory]
    [InlineData("2029-06-26 07:59", false)]
    [InlineData("2029-06-26 08:00", true)]
    [InlineData("2029-07-10 07:59", true)]
    [InlineData("2029-07-10 08:00", false)]
    public void Blue_passengers_wear_festive_hats_for_two_weeks_in_summer(string moment, bool isFeast)
    {
        using var finger = Level(0);
        finger.Test.World.Preferences.SetInt("SSO_FourthJuly29", 1);
        finger.Test.StartTime = DateTime.Parse(moment, CultureInfo.InvariantCulture).AddSeconds(-finger.Test.World.Clock.RealTime);
        finger.Test.Open("Main");
        Play(finger, "blue red", "3 blue", "6 red");
        Assert.Equal([isFeast ? Hat.Festive : null, null], finger.Test.World.FindAll<Customer>().Select(it => it.Hat));
    }

    /// <summary>
    /// Returns a game in which the ticket event is running. In version 0, only blue passengers bring tickets. In version 1, all passengers
    /// do.
    /// </summary>
    static Finger Level(int version)
    {
        var (first, second) = version == 0 ? (4, 0) : (0, 4);
        return new(remote: [("ComboActive", "true"), ("DynamicQuestRewards", """
            {"levelRewards":[{"ticketCount":10,"rewards":[{"itemID":4,"itemCount":50}]}]}
            """), ("DynamicQuestSettings", $$"""
            {"_isActive":true,"startLevel":0,"startDay":1,"startHour":10,"endHour":10,"dayCount":{{first}},
             "secondStartDay":1,"secondStartHour":10,"secondEndHour":10,"secondDayCount":{{second}}}
            """)]);
    }

    static void Play(Finger finger, string line, params string[] seats)
    {
        var design = TestBoard.Design(line, seats);
        design.ID = 80001;
        design.seatPanelNumber = 1;
        finger.Play(design);
    }
}
