/*
 * Tests the team chat from both ends: TeamChat is Ben's side, and the Chatter returned by Meet is
 * Anna's, whose Texts show what the server has passed on. A test typically disturbs the chat
 * connection through the shared weather object, says something on one side, runs the game for some
 * seconds and compares the two sides. Messages must end up complete, in the same order and without
 * duplicates, whatever happened to the connection.
 */
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

// Messages in the chat of a team.
partial class FriendTests
{
    /// <summary>
    /// Throws while Ben has no team, so a test in which he has only asked to join takes the id from
    /// Teams.RequestedTeamIds.
    /// </summary>
    string Team => Teams.Mine!.Id;
    /// <summary>
    /// Leaves out lines without text, such as requests for lives. The query reads the chat anew
    /// each time it is enumerated.
    /// </summary>
    static IEnumerable<string?> Texts => TeamChat.Lines.Where(line => line.Text != null).Select(line => line.Text);

    [Fact]
    public void A_message_appears_immediately_and_reaches_everybody_once()
    {
        var her = Meet();
        TeamChat.Say("שלום Anna 👋");
        // No time has passed yet, so the line is shown before the server can have confirmed it.
        Assert.Equal(ChatState.Waiting, TeamChat.Lines[^1].State);
        LetTimePass();
        her.Send(Team, "new_message", new { body = "Hello Ben" });
        LetTimePass();
        Assert.Equal(["שלום Anna 👋", "Hello Ben"], Texts);
        Assert.Equal(1, TeamChat.UnreadCount);
        TeamChat.MarkSeen();
        Assert.Equal(0, TeamChat.UnreadCount);

        // The server gets this message, but the connection breaks before its answer arrives.
        weather.IsDeaf = true;
        TeamChat.Say("Are you there?");
        // One second is too short for the message to fail. Twelve seconds of silence would do
        // that, as another test shows.
        game.Test.Run(1);
        weather.IsDeaf = false;
        weather.IsDown = true;
        weather.Break();
        TeamChat.Say("And now?");
        her.Send(Team, "new_message", new { body = "I am!" });
        game.Test.Run(60);
        Assert.Equal([ChatState.Waiting, ChatState.Waiting], TeamChat.Lines.TakeLast(2).Select(line => line.State));
        weather.IsDown = false;
        game.Test.Run(31);
        string[] all = ["שלום Anna 👋", "Hello Ben", "Are you there?", "I am!", "And now?"];
        Assert.Equal(all, Texts);
        Assert.All(TeamChat.Lines, line => Assert.Equal(ChatState.Sent, line.State));
        Assert.Equal(all, her.Texts.OfType<string>());
    }

    [Fact]
    public void News_of_the_first_friend_in_a_new_team_is_unread_even_if_the_chat_connects_only_later()
    {
        Assert.Null(Join(invitation));
        foreach (var isLate in (bool[])[false, true])
        {
            // Weather disturbs only the chat, so the team can still be created and joined in the
            // late round.
            weather.IsDown = isLate;
            Assert.True(game.Test.Await(Teams.Create(new("Night Riders", 0, "", TeamType.Open, 0))).IsSuccess);
            LetTimePass();
            anna.Ask("/team/join", new { team_id = Team });
            weather.IsDown = false;
            LetTimePass(31);
            // The one unread line is the news that Anna joined.
            Assert.Equal(1, TeamChat.UnreadCount);
            anna.Chat()!.Send(Team, "new_message", new { body = "Hello Ben" });
            LetTimePass();
            Assert.Equal(2, TeamChat.UnreadCount);
            anna.Ask("/team/leave");
            Assert.True(game.Test.Await(Teams.Leave()).IsSuccess);
        }
    }

    [Fact]
    public void Only_the_news_of_joining_and_later_messages_are_unread_for_a_new_member()
    {
        var her = Meet(type: 1);
        var team = Teams.RequestedTeamIds.Single();
        her.Send(team, "new_message", new { body = "Shall we let Ben in?" });
        anna.Ask("/team/accept", new { target_social_id = SocialPlayer.Me.socialId });
        her.Send(team, "new_message", new { body = "Welcome!" });
        Visit();
        // The lines are Anna's question, the news of joining and "Welcome!". The question is older
        // than Ben's membership, so it counts as read.
        Assert.Equal((3, 2), (TeamChat.Lines.Count, TeamChat.UnreadCount));
    }

    [Fact]
    public void Unsent_messages_survive_a_restart_until_the_server_has_them()
    {
        var her = Meet();
        weather.IsDeaf = true;
        TeamChat.Say("Hello?");
        game.Test.Run(12);
        weather.IsDeaf = false;
        weather.IsDown = true;
        weather.Break();
        TeamChat.Say("Is anybody there?");
        game.Restart();
        // The first message went unanswered on an open connection and failed; the second never had
        // a connection, so it still waits.
        Assert.Equal([("Hello?", ChatState.Failed), ("Is anybody there?", ChatState.Waiting)], TeamChat.Lines.Select(line => (line.Text!, line.State)));
        weather.IsDown = false;
        game.Test.Run(35);
        Assert.Equal(["Hello?", "Is anybody there?"], Texts);
        Assert.All(TeamChat.Lines, line => Assert.Equal(ChatState.Sent, line.State));
        Assert.Equal(2, her.Texts.OfType<string>().Count());
        // Another restart shows that confirmed messages are not sent again.
        game.Restart();
        LetTimePass();
        Assert.Equal(2, her.Texts.OfType<string>().Count());
    }

    [Fact]
    public void The_chat_reconnects_by_itself_after_the_server_has_lost_the_key_of_the_player()
    {
        Meet();
        town.Keys.ResetForCertificate("a certificate");
        town.Keys.ResetForCertificate("another certificate");
        weather.Break();
        game.Test.Run(10);
        Assert.True(TeamChat.IsConnected);
        Assert.Contains(CrashReport.Current.Breadcrumbs, line => line.Contains("It's broken."));
    }

    [Fact]
    public void A_message_without_a_confirmation_fails_and_can_be_sent_again()
    {
        var her = Meet();
        weather.IsDeaf = true;
        TeamChat.Say("Hello?");
        game.Test.Run(12);
        Assert.Equal(ChatState.Failed, TeamChat.Lines[^1].State);
        weather.IsDeaf = false;
        // Sends the existing line instead of a new one. The server already has the message, yet
        // Anna must see it only once.
        TeamChat.SendOwn(TeamChat.Lines[^1]);
        LetTimePass();
        Assert.Equal((1, ChatState.Sent), (Texts.Count(), TeamChat.Lines[^1].State));
        Assert.Single(her.Texts.OfType<string>());
    }

    /// <summary>
    /// After connecting, the chat immediately asks for missed messages. The answer is lost, although the connection stays open.
    /// </summary>
    [Fact]
    public void A_connection_that_leaves_a_request_unanswered_is_replaced()
    {
        var her = Meet();
        weather.Break();
        weather.IsDeaf = true;
        her.Send(Team, "new_message", new { body = "Hello Ben" });
        game.Test.Run(8);
        weather.IsDeaf = false;
        // The lost answer does not come again, so the message can appear only through a new
        // connection.
        game.Test.Run(15);
        Assert.Equal(["Hello Ben"], Texts);
    }

    [Fact]
    public void No_message_is_missing_after_a_long_absence()
    {
        var her = Meet();
        LetTimePass();
        weather.IsDown = true;
        weather.Break();
        // Said first but delivered last, because Ben is offline while Anna writes 0 to 249.
        TeamChat.Say("250");
        for (var line = 0; line < 250; line++)
        {
            town.Now += TimeSpan.FromSeconds(2);
            her.Send(Team, "new_message", new { body = $"{line}" });
        }
        weather.IsDown = false;
        game.Test.Run(35);
        Assert.Equal(Enumerable.Range(0, 251).Select(line => $"{line}"), Texts);
    }
}
