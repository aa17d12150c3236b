/*
 * Ben is played through the game's own pages, while Anna talks to the same server without a game,
 * over the connection from anna.Chat(). Each test first brings Ben into her team with Arrive and a
 * tap on Join. It then changes something on one side, lets the game run so that it can react, and
 * checks the visible text, TeamChat.Lines or what Anna received. The shared weather disturbs Ben's
 * connection, and town.Now is the server's clock, which is set apart from the menu's.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

// Messages in the chat.
partial class TeamPagesTests
{
    [Fact]
    public void A_message_without_a_confirmation_can_be_sent_again_with_a_tap()
    {
        Arrive();
        Tap("Join");
        weather.IsDeaf = true;
        Test.Tap("Input");
        Write("Hello?");
        // The message counts as unconfirmed only after a wait. This run must outlast it, or there
        // is no "Send again" to tap.
        Test.Run(12);
        weather.IsDeaf = false;
        Tap("Send again");
        Assert.False(Test.Shows("Send again"));
        Assert.Equal(ChatState.Sent, TeamChat.Lines[^1].State);
    }

    /// <summary>On a slow computer, all this can be typed in one frame.</summary>
    [Fact]
    public void Letters_typed_right_after_Enter_belong_to_the_next_message()
    {
        Arrive();
        Tap("Join");
        var her = anna.Chat()!;
        Test.Tap("Input");
        // No frame runs inside this loop, so both words and both Enters are waiting when Test.Run
        // starts. Write would run frames in between and miss the case.
        foreach (var word in (string[])["two", "three"])
        {
            Test.World.Input.TypeText(word);
            Test.World.Input.PressKey(Key.Enter);
            Test.World.Input.ReleaseKey(Key.Enter);
        }
        Test.Run(1);
        Assert.Equal(["two", "three"], her.Texts);
    }

    [Fact]
    public void A_tap_on_Give_counts_even_if_a_new_message_arrives_during_the_touch()
    {
        Arrive();
        Tap("Join");
        var her = anna.Chat()!;
        her.Send(Team, "request_help", new { requested = 2 });
        Test.Run(1);
        // The touch is split into Press and Release so that a new line can arrive in between.
        // "1/2" then proves that the tap still gave one of the two lives.
        Test.Press(Test.CentreOf("Give"));
        her.Send(Team, "new_message", new { body = "Please!" });
        Test.Run(1);
        Test.Release();
        Test.Run(1);
        Assert.Equal((true, true), (Reads("1/2"), Reads("Please!")));
    }

    [Fact]
    public void The_chat_names_the_friend_who_gave_the_player_a_life()
    {
        Arrive();
        Tap("Join");
        Lose(1);
        // The button needs a frame to notice the lost life. With full lives, it would only explain
        // why Ben can't ask.
        Test.RunFrame();
        Tap("Ask for lives");
        anna.Chat()!.Send(Team, "send_help", new { target_message_id = TeamChat.Lines[^1].Id });
        Test.Run(1);
        Assert.True(Reads("Anna gave you a life"));
        // The chat doesn't know the name of a giver who has left the team.
        anna.Ask("/team/leave");
        Test.Run(9);
        Assert.True(Reads("You got 1 life"));
    }

    /// <summary>After a hundred messages in quick succession, the server accepts only one a second.</summary>
    [Fact]
    public void A_refused_message_says_why_and_can_be_sent_again()
    {
        Arrive();
        Tap("Join");
        // Counts from 0 to 100, which makes 101 messages: one more than the hundred that pass
        // without a limit.
        for (var line = 0; line <= 100; line++)
            TeamChat.Say($"{line}");
        Test.Run(1);
        Assert.True(Reads("Not so fast! Tap to send again"));
        // Two seconds on the server's clock are enough for one more message at one a second.
        town.Now += TimeSpan.FromSeconds(2);
        Tap("Send again");
        Assert.False(Test.Shows("Send again"));
    }

    [Fact]
    public void A_half_written_message_is_kept_until_it_is_sent_or_the_player_leaves_the_team()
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

        // If this draft outlived the team, the next message would arrive as "GoodHello again".
        // Anna stays in the team, so her connection still receives it.
        Write("Good", send: false);
        Tap("Team", "Leave", "Leave the team", "Join");
        Test.Tap("Input");
        Write("Hello again");
        Assert.Equal("Hello again", her.Texts.Last());
    }

    /// <summary>Anna's new name and portrait also replace the old ones on messages that she has already written.</summary>
    [Fact]
    public void A_new_name_and_portrait_appear_on_all_messages_of_a_player()
    {
        Arrive();
        Tap("Join");
        var her = anna.Chat()!;
        her.Send(Team, "new_message", new { body = "Hello" });
        anna.Ask("/player/save", new { player_name = "Queen Anne", profile_picture = "9", badge = UserProfile.NoBadge });
        her.Send(Team, "new_message", new { body = "It's me" });
        Test.Run(9);
        // "Queen Anne" doesn't contain "Anna", so the second check finds any old name that is
        // left.
        Assert.Equal((true, false), (Reads("Queen Anne"), Reads("Anna")));
        // Collects the picture of each portrait in the chat. One distinct picture means that the
        // older message has changed too; having no portraits would also fail.
        Assert.Single(Test.Find("Lines").GetAllBelow<FramedPortrait>()
            .Select(portrait => portrait.Owner.GetAllBelow<Image>().Last().Picture).Distinct());
        anna.Ask("/team/leave");
        Test.Run(9);
        Assert.True(Reads("Queen Anne has left"));
    }

    [Fact]
    public void A_chat_that_stays_open_over_midnight_updates_its_dates()
    {
        Arrive();
        Tap("Join");
        Assert.False(Reads("Yesterday"));
        // The server's clock started at noon on 3 March. Moving only the menu's clock past
        // midnight must turn the existing lines into yesterday's, without any new message.
        game.Menu.MoveTo("2026-03-04 00:01");
        Test.Run(1);
        Assert.True(Reads("Yesterday"));
        town.Now = Services.Town.Time("2026-03-04 00:02");
        anna.Chat()!.Send(Team, "new_message", new { body = "Are you asleep?" });
        Test.Run(1);
        Assert.True(Reads("Today"));
        // Seen from 5 March, the first messages are two days old and get a date, Anna's question
        // of 4 March is from yesterday, and nothing is from today.
        game.Menu.MoveTo("2026-03-05 09:00");
        Test.Run(1);
        Assert.Equal((true, true, false), (Reads("3 March"), Reads("Yesterday"), Reads("Today")));
    }

    /// <summary>The chat has a thousand messages of different lengths. Only what the player sends makes it scroll back to the end.</summary>
    [Fact]
    public void A_long_chat_can_be_scrolled_and_does_not_move_when_a_message_arrives()
    {
        Arrive();
        Tap("Join", "Play tab");
        var her = anna.Chat()!;
        for (var line = 0; line < 1000; line++)
        {
            // Two seconds between messages keep Anna below the limit of one a second, which would
            // otherwise stop her after a hundred.
            town.Now += TimeSpan.FromSeconds(2);
            her.Send(Team, "new_message", new { body = $"{line} {new string('a', line % 7 * 12)} b" });
        }
        Test.Run(2);
        Tap("Teams tab");
        Test.RunUntil(() => Reads("999 aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa b"), atMost: 5, "The newest line");

        for (var i = 0; i < 6; i++)
            Test.Drag(new(0, 500), new(0, -300), 0.1);
        // Scrolling must have come to rest before the positions are recorded, or the comparison
        // below would fail without any new message.
        Test.Run(4);
        var seen = Seen();
        // Of a thousand messages, just a handful may have active labels.
        Assert.True(seen.Count is > 2 and < 20);
        her.Send(Team, "new_message", new { body = "Are you still there?" });
        Test.Run(1);
        Assert.Equal(seen, Seen());
        // The chat is open but scrolled away from its end, so the new message still counts as
        // unread.
        Assert.Equal(1, TeamChat.UnreadCount);

        Lose(1);
        Test.RunFrame();
        // The request is sent by the player, so the chat returns to its end, which shows Anna's
        // question and clears the count.
        Tap("Ask for lives");
        Assert.True(Reads("Are you still there?"));
        Assert.Equal(0, TeamChat.UnreadCount);
    }

    /// <summary>The texts of the visible messages that end in "b", with their vertical positions on the screen.</summary>
    List<(string Text, float Y)> Seen() => [.. Test.Find("Lines").GetAllBelow<Label>().Where(label => label.IsActiveInTree && label.Text.EndsWith(" b"))
        .Select(label => (label.Text, label.Owner.Position.Y)).OrderBy(line => line.Y)];
}
