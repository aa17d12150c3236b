/*
 * Plays out the life of teams with four players whose names and levels are already known to the
 * service. Found creates a team, Team builds the usual one with three ranks, and Members sums up
 * its ranks as Dora sees them from outside. Many tests send a request twice, because a game
 * repeats it when an answer is lost. The refusals stand in the table Tricks, whose functions get
 * the test object and use the fields that the test fills before it plays them. A caller's Status
 * belongs to the last request, so it is read at once.
 */
using CoachHop.Services;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Services;

/// <summary>Checks teams of friends: what each member may do, and what the others hear of it.</summary>
public sealed class TeamTests : IDisposable
{
    readonly Town town = new("2026-03-10 12:00");
    readonly Caller anna, ben, cem, dora;

    /// <summary>
    /// The levels matter where a team requires one: Dora's 20 is the only one here below the 25
    /// that a test asks for.
    /// </summary>
    public TeamTests() => (anna, ben, cem, dora) = (Player("Anna", 50), Player("Ben", 40), Player("Cem", 30), Player("Dora", 20));

    public void Dispose() => town.Dispose();

    Caller Player(string name, int level)
    {
        var player = town.Player(name);
        player.Ask("/player/save", new { player_name = name, profile_picture = "7" });
        // Of the requests sent here, this is the one that tells the service the player's level.
        player.Ask("/team/suggest", new { level });
        return player;
    }

    /// <summary>
    /// Type 0 is an open team, which players join at once, and type 1 a closed one, where joining
    /// only files a request. All these teams have the same name, so tests tell them apart by id.
    /// </summary>
    string Found(Caller leader, int type = 0, int level = 1, int capacity = 50) => (string)leader.Ask("/team/create",
        new { name = "Back Row", description = "Always late", badge = 12, capacity, required_level = level, team_type = type })["team_id"]!;

    /// <summary>Creates a team in which Anna is the leader, Ben a co-leader and Cem a member. Dora isn't in a team.</summary>
    string Team()
    {
        var team = Found(anna);
        ben.Ask("/team/join", new { team_id = team });
        cem.Ask("/team/join", new { team_id = team });
        // Ben has to be a member before this. Without a role in the request, he rises by one rank,
        // from 1 to 2.
        anna.Ask("/team/promote_member", new { target_social_id = ben.SocialId });
        return team;
    }

    /// <summary>The names in a team with their ranks: 0 is a request to join, 1 a member, 2 a co-leader, and 3 the leader.</summary>
    string Members(string team) => string.Join(", ", dora.Ask("/team/detail", new { team_id = team })["team_members"]!
        .Select(member => $"{member["player_info"]!["player_name"]} {member["role"]}").Order());

    [Fact]
    public void A_closed_team_takes_only_players_whose_requests_it_accepts()
    {
        var team = Found(anna, type: 1);
        var heard = anna.Chat()!;
        // The asker appears among the members with rank 0, but that is no membership yet: the next
        // line shows that his profile names no team.
        Assert.Equal(0, (int)ben.Ask("/team/join", new { team_id = team })["team_members"]!.Single(member => (string?)member["social_id"] == ben.SocialId)["role"]!);
        Assert.Equal(JTokenType.Null, ben.Ask("/player")["team"]!.Type);
        Assert.Equal(team, ben.Ask("/team/player_join_requests")[0]!["team_id"]);
        // The leader's open chat is told of the request, too.
        Assert.Equal("join_request", heard.Heard[^1]["payload"]!["payload_type"]);
        Assert.Equal(ben.SocialId, anna.Ask("/team/join_requests").Single()["social_id"]);

        anna.Ask("/team/accept", new { target_social_id = ben.SocialId });
        Assert.Equal(team, ben.Ask("/player")["team"]!["team_id"]);
        Assert.Equal("Anna 3, Ben 1", Members(team));
        cem.Ask("/team/join", new { team_id = team });
        anna.Ask("/team/reject", new { target_social_id = cem.SocialId });
        // A rejected request vanishes from the player's own list, and the ranks stay as they were.
        Assert.Empty(cem.Ask("/team/player_join_requests"));
        Assert.Equal("Anna 3, Ben 1", Members(team));
    }

    [Fact]
    public void A_repeated_decision_about_a_request_to_join_counts_as_a_success()
    {
        var team = Team();
        // The team has to be closed before Dora asks, or she would be a member at once and there
        // would be nothing to decide.
        anna.Ask("/team/update", new { name = "Back Row", capacity = 50, team_type = 1 });
        var heard = cem.Chat()!;
        // The third decision comes from Ben and agrees with Anna's, so it succeeds. The fourth
        // contradicts what was decided and is refused.
        Assert.Equal("200 200 200 400", Decide("accept", "accept", "accept", "reject"));
        Assert.Equal("Anna 3, Ben 2, Cem 1, Dora 1", Members(team));
        // Cem hears one frame in all: none for Dora's request, which concerns only those who lead,
        // and none for the repeated decisions.
        Assert.Single(heard.Heard);
        // Dora has to be outside again, because Decide starts with a new request from her.
        dora.Ask("/team/leave");
        Assert.Equal("200 200 200 400", Decide("reject", "reject", "reject", "accept"));
        Assert.Equal("Anna 3, Ben 2, Cem 1", Members(team));

        // Anna sends the first two decisions about Dora's request to join, as if she had tapped twice. Ben sends the others, because he
        // doesn't know yet that Anna has decided.
        string Decide(params string[] decisions)
        {
            dora.Ask("/team/join", new { team_id = team });
            // Join runs through the decisions one by one, so each status is read right after its
            // own request.
            return string.Join(' ', decisions.Select((decision, turn) =>
            {
                var leader = turn < 2 ? anna : ben;
                leader.Ask("/team/" + decision, new { target_social_id = dora.SocialId });
                return leader.Status;
            }));
        }
    }

    /// <summary>
    /// Dora asks to join Anna's closed team. Then she creates a team (null), joins Ben's open team (0), or is accepted into Ben's closed
    /// team (1).
    /// </summary>
    [Theory]
    [InlineData(null), InlineData(0), InlineData(1)]
    public void A_request_to_join_is_withdrawn_when_the_player_joins_another_team(int? type)
    {
        var asked = Found(anna, type: 1);
        // If type is null, Ben's team is open, but Dora creates her own instead of joining it.
        var other = Found(ben, type ?? 0);
        // Anna connects before Dora asks, so that both frames reach this link.
        var heard = anna.Chat()!;
        dora.Ask("/team/join", new { team_id = asked });
        if (type == null)
            Found(dora);
        else
            dora.Ask("/team/join", new { team_id = other });
        // Only needed if Ben's team is closed, where Dora becomes a member now. In the other cases
        // she already is in a team, and the answer isn't looked at.
        ben.Ask("/team/accept", new { target_social_id = dora.SocialId });
        // To the leader, a withdrawn request looks like a rejected one, and it is announced once.
        Assert.Equal(["join_request", "join_reject"], heard.Heard.Select(frame => (string?)frame["payload"]!["payload_type"]));
        Assert.Empty(anna.Ask("/team/join_requests"));
    }

    [Fact]
    public void A_team_always_has_a_leader_and_is_deleted_when_its_last_member_leaves()
    {
        var team = Team();
        anna.Ask("/team/leave");
        // The co-leader takes over, not the member.
        Assert.Equal("Ben 3, Cem 1", Members(team));
        ben.Ask("/team/promote_member", new { target_social_id = cem.SocialId });
        // The first promotion takes Cem from 1 to 2, the second from 2 to 3. As there is one
        // leader, Ben steps down to 2.
        ben.Ask("/team/promote_member", new { target_social_id = cem.SocialId });
        Assert.Equal("Ben 2, Cem 3", Members(team));
        // Leadership falls back to Ben, who is then the last to leave.
        cem.Ask("/team/leave");
        ben.Ask("/team/leave");
        dora.Ask("/team/detail", new { team_id = team });
        Assert.Equal(400, dora.Status);
        Assert.Empty(dora.Ask("/team/search", new { search = "back" }));
    }

    /// <summary>During the search, another team is deleted each time the service reads its clock.</summary>
    [Fact]
    public void A_team_that_is_deleted_during_a_search_leaves_no_gap_in_the_list()
    {
        // Each team needs a leader of its own, since a player can be in only one. The queue is
        // filled before Meanwhile is set, so no team is deleted during the preparations.
        var leaders = new Queue<Caller>(Enumerable.Range(0, 12).Select(i => Player($"Leader {i}", 1)));
        foreach (var leader in leaders)
            Found(leader);
        var isLeaving = false;
        town.Meanwhile = () =>
        {
            // Leaving is a request, too, and makes the service read its clock. Without isLeaving,
            // this function would call itself and remove further teams in the middle of the first
            // departure.
            if (isLeaving || !leaders.TryDequeue(out var leader))
                return;
            isLeaving = true;
            leader.Ask("/team/leave");
            isLeaving = false;
        };
        // A deleted team left in the list without its data would add a second, different name. An
        // empty list would fail as well.
        Assert.Equal(["Back Row"], dora.Ask("/team/search").Select(team => (string?)team["name"]).Distinct());
    }

    /// <summary>
    /// The leader's game sends the request twice, as if the first answer had been lost. <paramref name="role"/> is the new rank that the
    /// request names; older versions of the game name none.
    /// </summary>
    [Theory]
    [InlineData(2, "Anna 3, Ben 2, Cem 2", "200 200")]
    [InlineData(null, "Anna 2, Ben 2, Cem 3", "200 200")]
    [InlineData(0, "Anna 3, Ben 2, Cem 1", "200 200")]
    [InlineData(3, "Anna 3, Ben 2, Cem 1", "400 400")]
    [InlineData(-1, "Anna 3, Ben 2, Cem 1", "200 200")]
    [InlineData(int.MaxValue, "Anna 3, Ben 2, Cem 1", "400 400")]
    [InlineData(0.5, "Anna 2, Ben 2, Cem 3", "200 200")] // This isn't a rank, so it counts as missing.
    public void A_repeated_promotion_raises_nobody_above_the_rank_that_it_names(object? role, string ranks, string answers)
    {
        var team = Team();
        // Select is lazy: the two requests are sent when string.Join reads the statuses below.
        // That must happen once, and before Members looks at the ranks. The tuple keeps this
        // order, as its parts are evaluated from left to right.
        var statuses = Enumerable.Range(0, 2).Select(_ =>
        {
            anna.Ask("/team/promote_member", new { target_social_id = cem.SocialId, role });
            return anna.Status;
        });
        // Without a usable role, each request raises Cem by one rank, so the second makes him the
        // leader and Anna drops to 2. With role 2, the second request finds him there already and
        // changes nothing.
        Assert.Equal((answers, ranks), (string.Join(' ', statuses), Members(team)));
    }

    [Fact]
    public void Won_levels_count_for_the_team_only_once_and_only_in_one_week()
    {
        var team = Team();
        // Both requests have the id 1, so the seven levels count once.
        for (var sent = 0; sent < 2; sent++)
            cem.Ask("/team/stat/increment", new { incr_val = 7, stat_meta_id = "levels", request_id = 1 });
        anna.Ask("/team/stat/increment", new { incr_val = 3, stat_meta_id = "levels" });
        var now = anna.Ask("/team/detail", new { team_id = team });
        // The total is 7 + 3 = 10. Cem comes first in the list, ahead of the leader, as he has won
        // the most levels.
        Assert.Equal((10, "Cem", 7), ((int)now["team_stat"]!["current_stats"]![0]!["value"]!, (string?)now["team_members"]![0]!["player_info"]!["player_name"],
            (int)now["team_members"]![0]!["score"]!));

        anna.Now += TimeSpan.FromDays(7);
        var later = anna.Ask("/team/detail", new { team_id = team })["team_stat"]!;
        // The old win arrives once more a week later. It must be recognised by its id even now, so
        // the new week stays at 0 and the previous one at 10.
        cem.Ask("/team/stat/increment", new { incr_val = 7, stat_meta_id = "levels", request_id = 1 });
        later = anna.Ask("/team/detail", new { team_id = team })["team_stat"]!;
        Assert.Equal((10, 0), ((int)later["previous_stats"]![0]!["value"]!, (int)later["current_stats"]![0]!["value"]!));
    }

    /// <summary>
    /// In SQL's LIKE, "_" stands for any character and "%" for any text. Here both are ordinary
    /// characters, so "_" finds nothing. Upper and lower case must also match outside ASCII, as in
    /// "É" and "Ё".
    /// </summary>
    [Theory]
    [InlineData("équipe", true), InlineData("ОРЁЛ", true), InlineData("0%", true), InlineData("_", false), InlineData("", true)]
    public void The_search_finds_a_team_by_any_part_of_its_name_regardless_of_case(string search, bool isFound)
    {
        anna.Ask("/team/create", new { name = "Équipe Орёл 100%", capacity = 50 });
        Assert.Equal(isFound, dora.Ask("/team/search", new { search }).Any());
    }

    /// <summary>
    /// Requests that must change nothing, each with a part of the refusal's text. This part is empty if the request counts as a success.
    /// Some of these requests can only come from a manipulated game.
    /// </summary>
    public static TheoryData<string, Func<TeamTests, JToken>, string> Tricks => new()
    {
        { "a wrong code", it => it.dora.Ask("/invitation", new { code = "guessed", secret = it.dora.Key.Secret }), "ask for a new one" },
        { "somebody else's game id", it => it.Take(it.anna.Key with { Secret = it.dora.Key.Secret }, "/invitation", new { code = "come in", secret = it.dora.Key.Secret }), "doesn't know you" },
        { "an unknown key", it => it.Take(PlayerKey.New(), "/team/leave"), "doesn't know you" },
        { "somebody else's id", it => { it.cem.Id = it.anna.Id; return it.cem.Ask("/team/leave"); }, "somebody else" },
        { "a request as long as a book", it => it.dora.Ask("/team/search", new { search = new string('x', 1 << 20) }), "too much" },
        { "a changed body", it => it.anna.Ask("/team/leave", change: text => text.Replace("de-DE", "fr-FR")), "doesn't know you" },

        { "a member changes the team", it => it.cem.Ask("/team/update", new { name = "Mine", capacity = 50 }), "Only those who lead" },
        { "a co-leader changes the team", it => it.ben.Ask("/team/update", new { name = "Mine", capacity = 50 }), "Only those who lead" },
        { "a member removes somebody", it => it.cem.Ask("/team/kick_member", new { target_social_id = it.ben.SocialId }), "Only those who lead" },
        { "a co-leader removes the leader", it => it.ben.Ask("/team/kick_member", new { target_social_id = it.anna.SocialId }), "leads the team, too" },
        { "a co-leader promotes", it => it.ben.Ask("/team/promote_member", new { target_social_id = it.cem.SocialId }), "Only those who lead" },
        { "a leader removes himself", it => it.anna.Ask("/team/kick_member", new { target_social_id = it.anna.SocialId }), "leads the team, too" },
        { "a leader removes a stranger", it => it.anna.Ask("/team/kick_member", new { target_social_id = it.dora.SocialId }), "" },
        { "a stranger lets himself in", it => it.dora.Ask("/team/accept", new { target_social_id = it.dora.SocialId }), "aren't in a team" },

        { "a full team", it => it.dora.Ask("/team/join", new { team_id = it.full }), "full" },
        { "a team for higher levels", it => it.dora.Ask("/team/join", new { team_id = it.team }), "from level 25 on" },
        { "a second team", it => it.cem.Ask("/team/create", new { name = "Second" }), "Leave your team" },
        { "a team without a name", it => it.dora.Ask("/team/create", new { name = " x ", capacity = 50 }), "Names have" },
        { "a description as high as a house", it => it.dora.Ask("/team/create", new { name = "Tower", description = "x\n\n\nx", capacity = 50 }), "No team" },
        { "a team without an end", it => it.dora.Ask("/team/create", new { name = "Crowd", capacity = 51 }), "No team" },
        { "too many levels", it => it.cem.Ask("/team/stat/increment", new { incr_val = 1_000_000, stat_meta_id = "levels" }), "Nobody can win" },
        { "fewer levels", it => it.cem.Ask("/team/stat/increment", new { incr_val = -5, stat_meta_id = "levels" }), "Nobody can win" },
        { "too many questions", it => Enumerable.Range(0, 301).Select(_ => it.dora.Ask("/team/search")).ToList()[^1], "Not so fast" },

        { "a new player when the old one was too fast", it => it.Flood("/team/search", () => it.dora.Id = "Dora 2"), "Not so fast" },
        { "a face as large as a house", it => it.dora.Ask("/player/save", new { player_name = "Dora", profile_picture = new string('7', 1000) }),
            "no such portrait" },
        { "a book in a name", it => it.dora.Ask("/player/save", new { player_name = "Dora" + new string('\u0301', 1000) }), "Names have" },

        { "help for oneself", it => it.Say(it.anna, "send_help", new { target_message_id = it.request }), "Only others" },
        { "help twice", it => it.Say(it.ben, "send_help", new { target_message_id = it.request }), "helped already" },
        { "help from a stranger", it => it.Say(it.dora, "send_help", new { target_message_id = it.request }), "aren't in this team" },
        { "help again and again", it => it.Say(it.anna, "request_help", new { requested = 5 }), "once every 4 hours" },
        { "a thousand lives", it => it.Say(it.cem, "request_help", new { requested = 1000 }), "up to 8" },
        { "a book", it => it.Say(it.cem, "new_message", new { body = new string('x', 9000) }), "too much" },
        { "a long line", it => it.Say(it.cem, "new_message", new { body = new string('x', 301) }), "up to 300" },
        { "no line", it => it.Say(it.cem, "new_message", new { body = " \n " }), "Write something" },
    };

    /// <summary>
    /// Filled by the test below before it plays a trick. The functions in Tricks read them only
    /// when they run, so the table can be built earlier.
    /// </summary>
    string team = "", full = "", request = "";

    /// <summary>
    /// Lets Dora send a request with another key, which she then keeps. Her id stays the same. The
    /// key supplies both the game id and the secret for the signature, so a mixture of two keys
    /// gives a signature that doesn't fit its game id.
    /// </summary>
    JToken Take(PlayerKey key, string path, object? body = null)
    {
        dora.Key = key;
        return dora.Ask(path, body);
    }

    /// <summary>
    /// Uses up the 300 requests that are allowed while the clock stands still, then runs the given
    /// action and returns the answer to request 301. A new player id with the same key must not
    /// bring a new allowance.
    /// </summary>
    JToken Flood(string path, Action then)
    {
        for (var asked = 0; asked < 300; asked++)
            dora.Ask(path);
        then();
        return dora.Ask(path);
    }

    /// <summary>
    /// Opens a new link for each call and returns the payload of the answer: a refusal has its
    /// reason there, and a success has the message in another payload inside. Even a player without
    /// a team can connect, so a stranger is refused only when the frame arrives.
    /// </summary>
    JToken Say(Caller player, string type, object payload) => player.Chat()!.Send(team, type, payload)["payload"]!;

    /// <summary>Anna is the leader, Ben is a co-leader and has given her a life, Cem is a member, and Dora isn't in a team.</summary>
    [Theory]
    [MemberData(nameof(Tricks))]
    public void Forbidden_requests_change_nothing_about_players_teams_or_the_chat(string trick, Func<TeamTests, JToken> play, string why)
    {
        team = Team();
        // The level is raised after Ben and Cem have joined, so it affects only those who come
        // later.
        anna.Ask("/team/update", new { name = "Back Row", capacity = 50, required_level = 25 });
        // With a capacity of 1, Eve alone fills her team.
        full = Found(Player("Eve", 50), capacity: 1);
        // Two lives are requested, so the request is still open after Ben's one. His second
        // attempt is then refused because he has helped, not because the request is met.
        request = (string)Say(anna, "request_help", new { requested = 2 })["payload"]!["id"]!;
        Say(ben, "send_help", new { target_message_id = request });

        // Taken after all preparations, so that only the trick itself can make a difference.
        var before = town.Done;
        var answer = play(this);
        // Refusals by HTTP carry their text in msg, those in the chat in reason.
        Assert.True($"{answer["msg"] ?? answer["reason"]}".Contains(why), $"{trick}: {answer}");
        // The comparison includes the table of keys, so a refused invitation must not leave a key
        // behind either.
        Assert.Equal(before, town.Done);
    }

    [Fact]
    public void A_player_removed_from_a_team_can_neither_read_nor_write_in_its_chat()
    {
        var team = Team();
        var chat = cem.Chat()!;
        var other = anna.Chat()!;
        ben.Ask("/team/kick_member", new { target_social_id = cem.SocialId });
        // The link stays open after the removal, and Cem still gets the news of it. What he may do
        // must therefore be checked for each frame, not only when he connects.
        Assert.Equal(cem.SocialId, chat.Heard[^1]["payload"]!["payload"]!["kick"]!["target_social_id"]);
        other.Send(team, "new_message", new { body = "He's gone" });
        // One payload serves all three types: body is for the message and limit for the history.
        foreach (var type in (string[])["new_message", "history_requested", "connect"])
            Assert.Contains("aren't in this team", $"{chat.Send(team, type, new { body = "I'm still here!", limit = 100 })["payload"]!["reason"]}");
        // OfType drops messages without a text. What remains shows that Cem's line reached nobody.
        Assert.Equal(["He's gone"], other.Texts.OfType<string>());
        // Anna's line was sent while Cem's link was open, so the service must also check who is
        // still a member when it passes messages on.
        Assert.Empty(chat.Texts.OfType<string>());
    }
}
