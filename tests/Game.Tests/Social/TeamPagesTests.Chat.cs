using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

/// <summary>The lines of the chat.</summary>
partial class TeamPagesTests
{
    [Fact]
    public void A_line_that_did_not_arrive_goes_again_at_a_tap()
    {
        Arrive();
        Tap("Join");
        weather.IsDeaf = true;
        Test.Tap("Input");
        Write("Hello?");
        Test.Run(12);
        weather.IsDeaf = false;
        Tap("Send again");
        Assert.False(Test.Shows("Send again"));
        Assert.Equal(ChatState.Sent, TeamChat.Lines[^1].State);
    }

    [Fact]
    public void A_tap_on_Give_counts_when_a_new_line_comes_while_the_button_is_down()
    {
        Arrive();
        Tap("Join");
        var her = anna.Chat()!;
        her.Send(Team, "request_help", new { requested = 2 });
        Test.Run(1);
        Test.Press(Test.CentreOf("Give"));
        her.Send(Team, "new_message", new { body = "Please!" });
        Test.Run(1);
        Test.Release();
        Test.Run(1);
        Assert.Equal((true, true), (Reads("1/2"), Reads("Please!")));
    }

    /// <summary>Once more than a hundred lines come at once, the server takes one a second.</summary>
    [Fact]
    public void A_line_that_was_refused_says_why()
    {
        Arrive();
        Tap("Join");
        for (var line = 0; line <= 100; line++)
            TeamChat.Say($"{line}");
        Test.Run(1);
        Assert.True(Reads("Not so fast! Tap to send again"));
        town.Now += TimeSpan.FromSeconds(2);
        Tap("Send again");
        Assert.False(Test.Shows("Send again"));
    }

    [Fact]
    public void What_one_has_begun_to_write_stays_until_it_is_sent_or_the_team_changes()
    {
        Arrive();
        Tap("Join");
        var her = anna.Chat()!;
        Test.Tap("Input");
        Write("I'll be ", send: false);
        Tap("Team", "Back", "Play tab");
        game.Restart();
        CloseWhatOpens();
        Tap("Teams tab");
        Test.Tap("Input");
        Write("there");
        Assert.Equal("I'll be there", her.Texts.Last());

        Write("Good", send: false);
        Tap("Team", "Leave", "Leave the team", "Join");
        Test.Tap("Input");
        Write("Hello again");
        Assert.Equal("Hello again", her.Texts.Last());
    }

    /// <summary>All her lines are hers, also those that stand there already.</summary>
    [Fact]
    public void Who_changes_name_and_face_stays_one_person()
    {
        Arrive();
        Tap("Join");
        var her = anna.Chat()!;
        her.Send(Team, "new_message", new { body = "Hello" });
        anna.Ask("/player/save", new { player_name = "Queen Anne", profile_picture = "9", badge = UserProfile.NoBadge });
        her.Send(Team, "new_message", new { body = "It's me" });
        Test.Run(9);
        Assert.Equal((true, false), (Reads("Queen Anne"), Reads("Anna")));
        Assert.Single(Test.Find("Lines").AllBelow<Face>().Select(face => face.Owner.AllBelow<Image>().Last().Picture).Distinct());
        anna.Ask("/team/leave");
        Test.Run(9);
        Assert.True(Reads("Queen Anne has left"));
    }

    [Fact]
    public void A_chat_that_stays_open_over_midnight_knows_the_day()
    {
        Arrive();
        Tap("Join");
        Assert.False(Reads("Yesterday"));
        game.Menu.MoveTo("2026-03-04 00:01");
        Test.Run(1);
        Assert.True(Reads("Yesterday"));
        town.Now = Services.Town.Time("2026-03-04 00:02");
        anna.Chat()!.Send(Team, "new_message", new { body = "Are you asleep?" });
        Test.Run(1);
        Assert.True(Reads("Today"));
        game.Menu.MoveTo("2026-03-05 09:00");
        Test.Run(1);
        Assert.Equal((true, true, false), (Reads("3 March"), Reads("Yesterday"), Reads("Today")));
    }

    /// <summary>A thousand lines, some longer than others. Who reads old ones isn't moved when new ones come.</summary>
    [Fact]
    public void A_long_talk_scrolls_and_stays_where_one_reads()
    {
        Arrive();
        Tap("Join", "Play tab");
        var her = anna.Chat()!;
        for (var line = 0; line < 1000; line++)
        {
            town.Now += TimeSpan.FromSeconds(2);
            her.Send(Team, "new_message", new { body = $"{line} {new string('a', line % 7 * 12)} b" });
        }
        Test.Run(2);
        Tap("Teams tab");
        Test.RunUntil(() => Reads("999 aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa b"), atMost: 5, "The newest line");

        for (var i = 0; i < 6; i++)
            Test.Drag(new(0, 500), new(0, -300), 0.1);
        Test.Run(4);
        var seen = Seen();
        Assert.True(seen.Count is > 2 and < 20);
        her.Send(Team, "new_message", new { body = "Are you still there?" });
        Test.Run(1);
        Assert.Equal(seen, Seen());
        Assert.Equal(1, TeamChat.Unread);
    }

    /// <summary>What can be read, and how high it stands.</summary>
    List<(string Text, float Y)> Seen() => [.. Test.Find("Lines").AllBelow<Label>().Where(label => label.IsOnInTree && label.Text.EndsWith(" b"))
        .Select(label => (label.Text, label.Owner.Position.Y)).OrderBy(line => line.Y)];
}
