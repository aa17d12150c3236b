using CoachHop.Game.Economy;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

/// <summary>Lives that they give to each other.</summary>
partial class FriendTests
{
    static HeartControl Hearts => NoADSControl.instance!.heartControl;

    static void LoseAll()
    {
        while (Hearts.HeartOn())
            Hearts.RemoveHeart();
        Hearts.LoseHeart();
    }

    [Fact]
    public void A_given_life_arrives_once_and_one_too_many_waits()
    {
        var her = Meet();
        LoseAll();
        Assert.Null(game.Test.Await(TeamHelp.Ask()));
        Switch();
        Assert.False(TeamHelp.CanAsk);
        var request = TeamChat.Lines[^1];
        Assert.Equal(5, request.Help!.requested);
        her.Send(Team, "send_help", new { target_message_id = request.Id });
        Switch();
        Assert.Equal(1, Hearts.Count);
        game.Restart();
        Switch();
        Assert.Equal((1, true), (Hearts.Count, TeamHelp.Left > TimeSpan.FromHours(3)));

        // By the time a second one is given, all lives are back, and 120 lines were written.
        var cem = town.Player("Cem");
        cem.Ask("/team/join", new { team_id = Team });
        game.Menu.MoveTo("2026-03-03 18:00");
        weather.IsDown = true;
        weather.Break();
        for (var line = 0; line < 120; line++)
        {
            town.Now += TimeSpan.FromSeconds(2);
            her.Send(Team, "new_message", new { body = $"{line}" });
        }
        cem.Chat()!.Send(Team, "send_help", new { target_message_id = request.Id });
        game.Restart();
        weather.IsDown = false;
        game.Test.Run(35);
        while (TeamChat.HasMore)
            Assert.True(game.Test.Await(TeamChat.More()));
        Assert.Equal(Enumerable.Range(0, 120).Select(line => $"{line}"), Texts);
        Assert.Equal(5, Hearts.Count);
        Hearts.RemoveHeart();
        Hearts.LoseHeart();
        Visit();
        Assert.Equal(5, Hearts.Count);
        Hearts.RemoveHeart();
        Hearts.LoseHeart();
        Visit();
        Assert.Equal(4, Hearts.Count);

        // A friend answers the first request after a second one was made.
        town.Now += TimeSpan.FromHours(4);
        Assert.Null(game.Test.Await(TeamHelp.Ask()));
        Switch();
        var dora = town.Player("Dora");
        dora.Ask("/team/join", new { team_id = Team });
        dora.Chat()!.Send(Team, "send_help", new { target_message_id = request.Id });
        Switch();
        Assert.Equal(5, Hearts.Count);
    }

    /// <summary>
    /// Friends read the request, though nobody has confirmed it. While it holds, the server refuses all others, for which only a wrong
    /// clock leaves time.
    /// </summary>
    [Fact]
    public void Lives_arrive_though_the_answer_to_the_request_was_lost()
    {
        var her = Meet();
        LoseAll();
        weather.IsDeaf = true;
        Assert.Equal(FriendServer.NoAnswer, game.Test.Await(TeamHelp.Ask()));
        weather.IsDeaf = false;
        Switch();
        Assert.InRange(TeamHelp.Left, TimeSpan.FromHours(3.9), TimeSpan.FromHours(4));
        game.Menu.MoveTo("2026-03-03 16:30");
        Switch();
        LoseAll();
        for (var refused = 0; refused < 6; refused++)
            Assert.Equal("You can ask once every 4 hours.", game.Test.Await(TeamHelp.Ask()));
        her.Send(Team, "send_help", new { target_message_id = TeamChat.Lines[^1].Id });
        Switch();
        Assert.Equal(1, Hearts.Count);
    }

    /// <summary>So much was written since the request that the next start doesn't read so far back.</summary>
    [Fact]
    public void A_forgotten_request_is_known_again_when_somebody_answers_it()
    {
        var her = Meet();
        LoseAll();
        weather.IsDeaf = true;
        game.Test.Await(TeamHelp.Ask());
        var request = (string)her.Heard[^1]["payload"]!["id"]!;
        for (var line = 0; line < 30; line++)
            her.Send(Team, "new_message", new { body = $"{line}" });
        weather.IsDeaf = false;
        game.Restart();
        Switch();
        Assert.True(TeamHelp.CanAsk);
        her.Send(Team, "send_help", new { target_message_id = request });
        Switch();
        Assert.Equal((1, false), (Hearts.Count, TeamHelp.CanAsk));
    }

    [Fact]
    public void A_request_that_has_reached_nobody_can_be_made_again_at_once()
    {
        Meet();
        LoseAll();
        weather.IsMute = true;
        Assert.Equal(FriendServer.NoAnswer, game.Test.Await(TeamHelp.Ask()));
        weather.IsMute = false;
        Switch();
        Assert.Null(game.Test.Await(TeamHelp.Ask()));
        Switch();
        Assert.Equal(5, TeamChat.Lines[^1].Help?.requested);
    }

    [Fact]
    public void A_life_for_a_friend_is_given_with_one_tap()
    {
        var her = Meet();
        her.Send(Team, "request_help", new { requested = 2 });
        Switch();
        var request = TeamChat.Lines[^1];
        var giving = TeamHelp.Give(request);
        Assert.True(request.Help!.IsHelpedByMe);
        Assert.Null(game.Test.Await(giving));
        Switch();
        Assert.Equal((1, true), (TeamChat.Lines[^1].Help!.received, TeamChat.Lines[^1].Help!.IsHelpedByMe));
        Assert.Equal(5, Hearts.Count);
    }

    /// <summary>More was written since than is fetched at once.</summary>
    [Fact]
    public void A_life_that_is_given_while_the_line_is_broken_arrives_with_the_next_one()
    {
        var (her, cem) = (Meet(), town.Player("Cem"));
        cem.Ask("/team/join", new { team_id = Team });
        her.Send(Team, "request_help", new { requested = 1 });
        LoseAll();
        Assert.Null(game.Test.Await(TeamHelp.Ask()));
        Switch();
        var requests = TeamChat.Lines.TakeLast(2).Select(line => line.Id).ToList();
        for (var line = 0; line < 30; line++)
            her.Send(Team, "new_message", new { body = $"{line}" });
        Switch();
        weather.IsDown = true;
        weather.Break();
        foreach (var request in requests)
            cem.Chat()!.Send(Team, "send_help", new { target_message_id = request });
        weather.IsDown = false;
        game.Test.Run(35);
        Assert.Equal(1, Hearts.Count);
        Assert.Equal([(1, true), (1, false)], requests.Select(id => TeamChat.Lines.Single(line => line.Id == id).Help!)
            .Select(help => (help.received, help.IsFull)));
    }
}
