/*
 * Tests the lives that team members ask each other for. TeamHelp.Ask puts a request into the chat,
 * a friend answers with send_help and the id of that request, and the life is added to Hearts
 * unless Ben already has all five. The game and the town have separate clocks: moving the game's
 * brings lives back, and moving the town's lets the server accept a further request. Weather
 * decides whether a request, its answer or a friend's help gets through.
 */
using CoachHop.Game.Economy;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

// Lives that friends give each other.
partial class FriendTests
{
    static HeartControl Hearts => NoADSControl.instance!.heartControl;

    /// <summary>
    /// Brings the count to 0, so that a single life arriving afterwards shows as 1.
    /// </summary>
    static void LoseAll()
    {
        while (Hearts.HeartOn())
            Hearts.RemoveHeart();
        Hearts.ForfeitRefund();
    }

    [Fact]
    public void A_given_life_arrives_once_and_waits_while_the_player_has_all_lives()
    {
        var her = Meet();
        LoseAll();
        Assert.Null(game.Test.Await(TeamHelp.Ask()));
        LetTimePass();
        Assert.False(TeamHelp.CanAsk);
        var request = TeamChat.Lines[^1];
        Assert.Equal(5, request.Help!.requested);
        her.Send(Team, "send_help", new { target_message_id = request.Id });
        LetTimePass();
        Assert.Equal(1, Hearts.Count);
        game.Restart();
        LetTimePass();
        // The restart reads the same help from the chat again, but the life must not be added
        // twice, and the wait of four hours must go on.
        Assert.Equal((1, true), (Hearts.Count, TeamHelp.WaitTimeLeft > TimeSpan.FromHours(3)));

        // Before a friend gives the second life, the player's own lives have come back, and 120 messages have been written.
        var cem = town.Player("Cem");
        cem.Ask("/team/join", new { team_id = Team });
        game.Menu.MoveTo("2026-03-03 18:00");
        // Ben is cut off first, so he learns of the messages and of the second life only after the
        // restart.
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
        // The chat loads older messages in portions, so all 120 are there only when HasMore is
        // false.
        while (TeamChat.HasMore)
            Assert.True(game.Test.Await(TeamChat.FetchOlder()));
        Assert.Equal(Enumerable.Range(0, 120).Select(line => $"{line}"), Texts);
        Assert.Equal(5, Hearts.Count);
        // Losing a life makes room for the waiting one: 5 - 1 + 1 = 5 after the visit. The next
        // loss leaves 4, which shows that the life was handed over only once.
        Hearts.RemoveHeart();
        Hearts.ForfeitRefund();
        Visit();
        Assert.Equal(5, Hearts.Count);
        Hearts.RemoveHeart();
        Hearts.ForfeitRefund();
        Visit();
        Assert.Equal(4, Hearts.Count);

        // The player has made a second request for lives. Only now does a friend answer the first one.
        town.Now += TimeSpan.FromHours(4);
        Assert.Null(game.Test.Await(TeamHelp.Ask()));
        LetTimePass();
        var dora = town.Player("Dora");
        dora.Ask("/team/join", new { team_id = Team });
        // Names the first request, not the newest one. Its life still counts: 4 + 1 = 5.
        dora.Chat()!.Send(Team, "send_help", new { target_message_id = request.Id });
        LetTimePass();
        Assert.Equal(5, Hearts.Count);
    }

    /// <summary>
    /// Friends can read the request for lives, although the game got no confirmation. For four hours, the server refuses further requests.
    /// The game lets the player make some, because the computer's clock is ahead.
    /// </summary>
    [Fact]
    public void Lives_arrive_even_if_the_answer_to_the_request_was_lost()
    {
        var her = Meet();
        LoseAll();
        weather.IsDeaf = true;
        Assert.Equal(FriendServerClient.NoAnswerMessage, game.Test.Await(TeamHelp.Ask()));
        weather.IsDeaf = false;
        LetTimePass();
        // The game has found its request in the chat, so the wait runs although Ask reported no
        // answer.
        Assert.InRange(TeamHelp.WaitTimeLeft, TimeSpan.FromHours(3.9), TimeSpan.FromHours(4));
        // Only the game's clock moves. For the game the four hours are over, while for the server
        // hardly any time has passed.
        game.Menu.MoveTo("2026-03-03 16:30");
        LetTimePass();
        LoseAll();
        // However often the server refuses, the game must still recognise the request that was
        // accepted, or the life given for it below would be lost.
        for (var refused = 0; refused < 6; refused++)
            Assert.Equal("You can ask once every 4 hours.", game.Test.Await(TeamHelp.Ask()));
        her.Send(Team, "send_help", new { target_message_id = TeamChat.Lines[^1].Id });
        LetTimePass();
        Assert.Equal(1, Hearts.Count);
    }

    /// <summary>Since the request for lives, more messages have been written than the game loads when it starts.</summary>
    [Fact]
    public void A_forgotten_request_for_lives_is_known_again_when_a_friend_answers_it()
    {
        var her = Meet();
        LoseAll();
        weather.IsDeaf = true;
        game.Test.Await(TeamHelp.Ask());
        // Ben's game never learned the id, so it is taken from what Anna's chat heard last.
        var request = (string)her.Heard[^1]["payload"]!["id"]!;
        for (var line = 0; line < 30; line++)
            her.Send(Team, "new_message", new { body = $"{line}" });
        weather.IsDeaf = false;
        game.Restart();
        LetTimePass();
        // The request is not among the loaded messages, so the game believes that Ben may ask.
        Assert.True(TeamHelp.CanAsk);
        her.Send(Team, "send_help", new { target_message_id = request });
        LetTimePass();
        // The friend's answer brings the life and also the knowledge of the request, so the wait
        // applies again.
        Assert.Equal((1, false), (Hearts.Count, TeamHelp.CanAsk));
    }

    [Fact]
    public void A_request_for_lives_that_did_not_reach_the_server_can_be_repeated_immediately()
    {
        Meet();
        LoseAll();
        // Unlike IsDeaf, this keeps the request itself from the server, so no wait of four hours
        // begins there.
        weather.IsMute = true;
        Assert.Equal(FriendServerClient.NoAnswerMessage, game.Test.Await(TeamHelp.Ask()));
        weather.IsMute = false;
        LetTimePass();
        Assert.Null(game.Test.Await(TeamHelp.Ask()));
        LetTimePass();
        Assert.Equal(5, TeamChat.Lines[^1].Help?.requested);
    }

    [Fact]
    public void A_life_for_a_friend_is_given_immediately_and_costs_the_player_nothing()
    {
        var her = Meet();
        her.Send(Team, "request_help", new { requested = 2 });
        LetTimePass();
        var request = TeamChat.Lines[^1];
        // Not awaited yet, so the next check sees the request marked before the server has
        // answered.
        var giving = TeamHelp.Give(request);
        Assert.True(request.Help!.IsHelpedByMe);
        Assert.Null(game.Test.Await(giving));
        LetTimePass();
        Assert.Equal((1, true), (TeamChat.Lines[^1].Help!.received, TeamChat.Lines[^1].Help!.IsHelpedByMe));
        Assert.Equal(5, Hearts.Count);
    }

    /// <summary>Since the requests for lives, more messages have been written than the chat loads at a time.</summary>
    [Fact]
    public void A_life_that_is_given_while_the_connection_is_broken_arrives_after_reconnecting()
    {
        var her = Meet();
        var cem = town.Player("Cem");
        cem.Ask("/team/join", new { team_id = Team });
        her.Send(Team, "request_help", new { requested = 1 });
        LoseAll();
        Assert.Null(game.Test.Await(TeamHelp.Ask()));
        LetTimePass();
        // The ids are noted before 30 messages push the requests out of what the chat loads at
        // once. Anna's request comes first, then Ben's.
        var requests = TeamChat.Lines.TakeLast(2).Select(line => line.Id).ToList();
        for (var line = 0; line < 30; line++)
            her.Send(Team, "new_message", new { body = $"{line}" });
        LetTimePass();
        weather.IsDown = true;
        weather.Break();
        foreach (var request in requests)
            cem.Chat()!.Send(Team, "send_help", new { target_message_id = request });
        weather.IsDown = false;
        game.Test.Run(35);
        // Cem answered both requests, but only the one for Ben's own adds a life.
        Assert.Equal(1, Hearts.Count);
        // Anna asked for 1 life and got it, so her request is full. Ben asked for 5 and got 1, so
        // his is not.
        Assert.Equal([(1, true), (1, false)], requests.Select(id => TeamChat.Lines.Single(line => line.Id == id).Help!)
            .Select(help => (help.received, help.IsFull)));
    }
}
