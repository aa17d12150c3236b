/*
 * Tests the team chat over open links, where Chatter.Send returns the answer that carries its own
 * frame's id and Heard gathers whatever the service pushes. xUnit builds the class anew for each
 * test, so each starts with its own Town in which Anna leads the team, Ben has joined and Cem is
 * still outside. The clock moves only when a test sets it.
 */
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Services;

/// <summary>Checks the chat of a team: its messages, the lives that friends give each other, and who can connect.</summary>
public sealed class ChatTests : IDisposable
{
    readonly Town town = new("2026-03-10 12:00");
    readonly Caller anna, ben, cem;
    readonly string team;

    public ChatTests()
    {
        (anna, ben, cem) = (town.Player("Anna"), town.Player("Ben"), town.Player("Cem"));
        team = (string)anna.Ask("/team/create", new { name = "Back Row", capacity = 50 })["team_id"]!;
        ben.Ask("/team/join", new { team_id = team });
    }

    public void Dispose() => town.Dispose();

    /// <summary>
    /// The newest message comes first. The list starts with the message that from_message_id names,
    /// and that one is included.
    /// </summary>
    JObject[] History(Chatter player, string from = "", int limit = 100) =>
        [.. player.Send(team, "history_requested", new { from_message_id = from, limit })["payload"]!["payload"]!["messages"]!.Cast<JObject>()];

    static string? Why(JObject answer) => (string?)answer["payload"]!["reason"];

    [Fact]
    public void Members_see_the_same_messages_in_the_same_order_and_none_twice()
    {
        var first = anna.Chat()!;
        var second = ben.Chat()!;
        first.Send(team, "new_message", new { body = "שלום Ben 👋" });
        second.Send(team, "new_message", new { body = "2026-03-10T12:00:00Z" }, id: "lost");
        // The order must follow the sending, so a message sent three days "earlier" still has to
        // come last.
        town.Now -= TimeSpan.FromDays(3);
        second.Send(team, "new_message", new { body = "Later, with the clock set back" });
        // Ben's game connects again and repeats the message with the id "lost", as if the connection had broken before the answer arrived.
        second.Link.Dispose();
        // The new Chatter starts with an empty Heard, so an empty Texts below proves that the
        // repeated message was acknowledged without being sent out again.
        second = ben.Chat()!;
        Assert.Equal("acked", second.Send(team, "new_message", new { body = "2026-03-10T12:00:00Z" }, id: "lost")["type"]);
        Assert.Empty(second.Texts);

        // The second line looks like a date on purpose. A JSON reader that parses dates would
        // change its text on the way.
        string[] lines = ["שלום Ben 👋", "2026-03-10T12:00:00Z", "Later, with the clock set back"];
        Assert.Equal(lines, first.Texts);
        var history = History(second);
        // Turned round, the history begins with one entry older than the three lines, which Skip
        // drops.
        Assert.Equal(lines, history.Reverse().Skip(1).Select(message => (string?)message["payload"]!["text_message"]));
        Assert.Equal(history.Select(message => (string)message["id"]!).OrderDescending(StringComparer.Ordinal), history.Select(message => (string)message["id"]!));
        Assert.Equal(history[1..3], History(second, from: (string)history[1]["id"]!, limit: 2), JToken.EqualityComparer);
        Assert.Equal(2, (int)anna.Ask("/team/detail", new { team_id = team })["online_count"]!);
    }

    [Fact]
    public void A_request_for_one_life_accepts_one_life_from_the_fastest_friend()
    {
        cem.Ask("/team/join", new { team_id = team });
        var first = anna.Chat()!;
        var second = ben.Chat()!;
        var third = cem.Chat()!;
        var request = (string)first.Send(team, "request_help", new { requested = 1 })["payload"]!["payload"]!["id"]!;
        // Both rounds use the id "mine", so the second is a repetition: it is acknowledged, but
        // received stays at 1.
        for (var sent = 0; sent < 2; sent++)
            Assert.Equal("acked", second.Send(team, "send_help", new { target_message_id = request }, id: "mine")["type"]);
        // Cem's frame has an id of its own, and Ben has already given the one life that was
        // requested.
        Assert.Contains("faster", Why(third.Send(team, "send_help", new { target_message_id = request })));

        var help = first.Heard.Single(frame => (string?)frame["type"] == "message_updated")["payload"]!["payload"]!["help_request"]!;
        Assert.Equal((1, 1, ben.SocialId), ((int)help["requested"]!, (int)help["received"]!, (string?)help["senders"]!.Single()));
        var now = anna.Ask("/team/detail", new { team_id = team });
        Assert.Equal((1, 1), ((int)now["weekly_helps"]!, (int)now["team_members"]!.Single(member => (string?)member["social_id"] == ben.SocialId)["helps"]!));
        // Exactly four hours after the first request, at 16:00, the next one is already allowed.
        town.Now += TimeSpan.FromHours(4);
        Assert.Equal("acked", first.Send(team, "request_help", new { requested = 5 })["type"]);
    }

    [Fact]
    public void A_player_can_have_no_more_than_20_connections_to_the_chat()
    {
        // ToList matters here: without it, each pass over the sequence would open 20 more
        // connections.
        var chats = Enumerable.Range(0, 20).Select(_ => anna.Chat()!).ToList();
        Assert.DoesNotContain(null, chats);
        Assert.Null(anna.Chat());
        Assert.NotNull(ben.Chat());
        chats[0].Link.Dispose();
        Assert.NotNull(anna.Chat());
    }

    [Fact]
    public void The_chat_refuses_false_tokens_unreadable_frames_and_a_flood_of_messages()
    {
        Assert.Null(town.Service.Connect("junk", _ => { }));
        Assert.Null(town.Service.Connect("a.b.c", _ => { }));
        // The signature of this token is right; only the algorithm in its header differs.
        Assert.Null(anna.Chat(algorithm: "none"));
        Assert.Null(anna.Chat(days: -1));
        // Created without Town.Player, so the service has never been given this key.
        var stranger = new Caller(town, "Nobody");
        Assert.Null(stranger.Chat());
        // Cem signs with his own key but names Anna's id, which has belonged to her key since she
        // created the team.
        cem.Id = anna.Id;
        Assert.Null(cem.Chat());

        var chat = anna.Chat()!;
        foreach (var junk in (string[])["", "junk", "[]", "{}", """{"id":{},"type":[],"channel":7}""", """{"id":"1","type":"new_message","channel":null,"payload":5}"""])
        {
            // Receive is called directly, because Send would wrap the junk in a proper frame. The
            // link must survive each refusal, since the same one is used below.
            chat.Link.Receive(junk);
            Assert.Equal("denied", chat.Heard[^1]["type"]);
        }
        for (var line = 0; line < 100; line++)
            chat.Send(team, "new_message", new { body = $"{line}" });
        Assert.Contains("Not so fast", Why(chat.Send(team, "new_message", new { body = "100" })));
        Assert.Equal(100, chat.Texts.OfType<string>().Count());
    }
}
