using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

/// <summary>What they write to each other.</summary>
partial class FriendTests
{
    string Team => Teams.Mine!.Id;
    static IEnumerable<string?> Texts => TeamChat.Lines.Where(line => line.Text != null).Select(line => line.Text);

    [Fact]
    public void A_line_stands_there_at_once_and_everywhere_once()
    {
        var her = Meet();
        TeamChat.Say("שלום Anna 👋");
        Assert.Equal(ChatState.Waiting, TeamChat.Lines[^1].State);
        Switch();
        her.Send(Team, "new_message", new { body = "Hello Ben" });
        Switch();
        Assert.Equal(["שלום Anna 👋", "Hello Ben"], Texts);
        Assert.Equal(1, TeamChat.Unread);
        TeamChat.MarkSeen();
        Assert.Equal(0, TeamChat.Unread);

        // The server has this one, but the answer is lost with the connection.
        weather.IsDeaf = true;
        TeamChat.Say("Are you there?");
        game.Test.Run(1);
        (weather.IsDeaf, weather.IsDown) = (false, true);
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
    public void Who_founds_a_team_hears_of_the_first_friend_also_of_one_who_came_before_the_chat()
    {
        Assert.Null(Join(invitation));
        foreach (var isLate in (bool[])[false, true])
        {
            weather.IsDown = isLate;
            Assert.True(game.Test.Await(Teams.Create(new("Night Riders", 0, "", TeamType.Open, 0))).IsYes);
            Switch();
            anna.Ask("/team/join", new { team_id = Team });
            weather.IsDown = false;
            Switch(31);
            Assert.Equal(1, TeamChat.Unread);
            anna.Chat()!.Send(Team, "new_message", new { body = "Hello Ben" });
            Switch();
            Assert.Equal(2, TeamChat.Unread);
            anna.Ask("/team/leave");
            Assert.True(game.Test.Await(Teams.Leave()).IsYes);
        }
    }

    [Fact]
    public void Who_is_let_in_hears_of_that_and_of_what_was_written_since()
    {
        var (her, team) = (Meet(type: 1), Teams.Asked.Single());
        her.Send(team, "new_message", new { body = "Shall we let Ben in?" });
        anna.Ask("/team/accept", new { target_social_id = SocialPlayer.Known.socialId });
        her.Send(team, "new_message", new { body = "Welcome!" });
        Visit();
        Assert.Equal((3, 2), (TeamChat.Lines.Count, TeamChat.Unread));
    }

    [Fact]
    public void Own_lines_outlive_the_game_until_the_server_has_them()
    {
        var her = Meet();
        weather.IsDeaf = true;
        TeamChat.Say("Hello?");
        game.Test.Run(12);
        (weather.IsDeaf, weather.IsDown) = (false, true);
        weather.Break();
        TeamChat.Say("Is anybody there?");
        game.Restart();
        Assert.Equal([("Hello?", ChatState.Failed), ("Is anybody there?", ChatState.Waiting)], TeamChat.Lines.Select(line => (line.Text!, line.State)));
        weather.IsDown = false;
        game.Test.Run(35);
        Assert.Equal(["Hello?", "Is anybody there?"], Texts);
        Assert.All(TeamChat.Lines, line => Assert.Equal(ChatState.Sent, line.State));
        Assert.Equal(2, her.Texts.OfType<string>().Count());
        game.Restart();
        Switch();
        Assert.Equal(2, her.Texts.OfType<string>().Count());
    }

    [Fact]
    public void The_chat_comes_back_by_itself_when_the_server_has_lost_the_players_key()
    {
        Meet();
        town.Keys.HoldFor("another certificate");
        weather.Break();
        game.Test.Run(10);
        Assert.True(TeamChat.IsConnected);
        Assert.Contains(CrashReport.Current.Breadcrumbs, line => line.Contains("It's broken."));
    }

    [Fact]
    public void A_line_that_nobody_confirms_says_so_and_goes_again_at_a_tap()
    {
        var her = Meet();
        weather.IsDeaf = true;
        TeamChat.Say("Hello?");
        game.Test.Run(12);
        Assert.Equal(ChatState.Failed, TeamChat.Lines[^1].State);
        weather.IsDeaf = false;
        TeamChat.Repeat(TeamChat.Lines[^1]);
        Switch();
        Assert.Equal((1, ChatState.Sent), (Texts.Count(), TeamChat.Lines[^1].State));
        Assert.Single(her.Texts.OfType<string>());
    }

    /// <summary>What was written is asked for at once, and this answer gets lost while the line stays open.</summary>
    [Fact]
    public void A_line_that_has_left_a_question_unanswered_makes_room_for_another()
    {
        var her = Meet();
        weather.Break();
        weather.IsDeaf = true;
        her.Send(Team, "new_message", new { body = "Hello Ben" });
        game.Test.Run(8);
        weather.IsDeaf = false;
        game.Test.Run(15);
        Assert.Equal(["Hello Ben"], Texts);
    }

    [Fact]
    public void After_a_long_absence_no_line_is_missing()
    {
        var her = Meet();
        Switch();
        weather.IsDown = true;
        weather.Break();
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
