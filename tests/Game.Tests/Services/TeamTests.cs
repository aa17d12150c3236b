using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Services;

/// <summary>Friends in a team: who may do what, and what others hear of it.</summary>
public sealed class TeamTests : IDisposable
{
    readonly Town town = new("2026-03-10 12:00");
    readonly Caller anna, ben, cem, dora;

    public TeamTests() => (anna, ben, cem, dora) = (Player("Anna", 50), Player("Ben", 40), Player("Cem", 30), Player("Dora", 20));

    public void Dispose() => town.Dispose();

    Caller Player(string name, int level)
    {
        var player = town.Player(name);
        player.Ask("/player/save", new { player_name = name, profile_picture = "7" });
        player.Ask("/team/suggest", new { level });
        return player;
    }

    string Found(Caller leader, int type = 0, int level = 1, int capacity = 50) => (string)leader.Ask("/team/create",
        new { name = "Back Row", description = "Always late", badge = 12, capacity, required_level = level, team_type = type })["team_id"]!;

    /// <summary>A team in which Anna leads, Ben helps her and Cem is a member; Dora is in none.</summary>
    string Team()
    {
        var team = Found(anna);
        ben.Ask("/team/join", new { team_id = team });
        cem.Ask("/team/join", new { team_id = team });
        anna.Ask("/team/promote_member", new { target_social_id = ben.SocialId });
        return team;
    }

    /// <summary>Who is in a team, with their ranks.</summary>
    string Members(string team) => string.Join(", ", dora.Ask("/team/detail", new { team_id = team })["team_members"]!
        .Select(member => $"{member["player_info"]!["player_name"]} {member["role"]}").Order());

    [Fact]
    public void A_closed_team_lets_in_whom_it_wants()
    {
        var team = Found(anna, type: 1);
        var heard = anna.Chat()!;
        Assert.Equal(0, (int)ben.Ask("/team/join", new { team_id = team })["team_members"]!.Single(member => (string?)member["social_id"] == ben.SocialId)["role"]!);
        Assert.Equal(JTokenType.Null, ben.Ask("/player")["team"]!.Type);
        Assert.Equal(team, ben.Ask("/team/player_join_requests")[0]!["team_id"]);
        Assert.Equal("join_request", heard.Heard[^1]["payload"]!["payload_type"]);
        Assert.Equal(ben.SocialId, anna.Ask("/team/join_requests").Single()["social_id"]);

        anna.Ask("/team/accept", new { target_social_id = ben.SocialId });
        Assert.Equal(team, ben.Ask("/player")["team"]!["team_id"]);
        Assert.Equal("Anna 3, Ben 1", Members(team));
        cem.Ask("/team/join", new { team_id = team });
        anna.Ask("/team/reject", new { target_social_id = cem.SocialId });
        Assert.Empty(cem.Ask("/team/player_join_requests"));
        Assert.Equal("Anna 3, Ben 1", Members(team));
    }

    [Fact]
    public void A_team_never_stands_without_a_leader()
    {
        var team = Team();
        anna.Ask("/team/leave");
        Assert.Equal("Ben 3, Cem 1", Members(team));
        ben.Ask("/team/promote_member", new { target_social_id = cem.SocialId });
        ben.Ask("/team/promote_member", new { target_social_id = cem.SocialId });
        Assert.Equal("Ben 2, Cem 3", Members(team));
        cem.Ask("/team/leave");
        ben.Ask("/team/leave");
        dora.Ask("/team/detail", new { team_id = team });
        Assert.Equal(400, dora.Status);
        Assert.Empty(dora.Ask("/team/search", new { search = "back" }));
    }

    [Fact]
    public void Levels_count_for_the_team_in_their_week()
    {
        var team = Team();
        for (var sent = 0; sent < 2; sent++)
            cem.Ask("/team/stat/increment", new { incr_val = 7, stat_meta_id = "levels", request_id = 1 });
        anna.Ask("/team/stat/increment", new { incr_val = 3, stat_meta_id = "levels" });
        var now = anna.Ask("/team/detail", new { team_id = team });
        Assert.Equal((10, "Cem", 7), ((int)now["team_stat"]!["current_stats"]![0]!["value"]!, (string?)now["team_members"]![0]!["player_info"]!["player_name"],
            (int)now["team_members"]![0]!["score"]!));

        anna.Now += TimeSpan.FromDays(7);
        var later = anna.Ask("/team/detail", new { team_id = team })["team_stat"]!;
        Assert.Equal((10, 0), ((int)later["previous_stats"]![0]!["value"]!, (int)later["current_stats"]![0]!["value"]!));
    }

    /// <summary>What a player could send if he changed his game, and why nothing comes of it.</summary>
    public static TheoryData<string, Func<TeamTests, string, JToken?>, string> Tricks => new()
    {
        { "an unknown key", (it, team) => it.With(it.ben, ben => ben.Key = CoachHop.Services.PlayerKey.New()).Ask("/team/leave"), "401" },
        { "somebody else's id", (it, team) => it.With(it.cem, cem => cem.Id = it.anna.Id).Ask("/team/leave"), "401" },
        { "a changed body", (it, team) => it.anna.Ask("/team/leave", change: text => text.Replace("de-DE", "fr-FR")), "401" },
        { "a member who changes the team", (it, team) => it.cem.Ask("/team/update", new { name = "Mine", capacity = 50 }), "Only those who lead" },
        { "a co-leader who changes the team", (it, team) => it.ben.Ask("/team/update", new { name = "Mine", capacity = 50 }), "Only those who lead" },
        { "a member who removes one", (it, team) => it.cem.Ask("/team/kick_member", new { target_social_id = it.ben.SocialId }), "Only those who lead" },
        { "a co-leader who removes the leader", (it, team) => it.ben.Ask("/team/kick_member", new { target_social_id = it.anna.SocialId }), "leads the team, too" },
        { "a co-leader who promotes", (it, team) => it.ben.Ask("/team/promote_member", new { target_social_id = it.cem.SocialId }), "Only those who lead" },
        { "a leader who removes himself", (it, team) => it.anna.Ask("/team/kick_member", new { target_social_id = it.anna.SocialId }), "leads the team, too" },
        { "a leader who removes a stranger", (it, team) => it.anna.Ask("/team/kick_member", new { target_social_id = it.dora.SocialId }), "done already" },
        { "who lets himself in", (it, team) => it.dora.Ask("/team/accept", new { target_social_id = it.dora.SocialId }), "aren't in a team" },
        { "a second team", (it, team) => { it.Found(it.cem); return it.cem.Ask("/team/create", new { name = "Second" }); }, "Leave your team" },
        { "a team without a name", (it, team) => it.dora.Ask("/team/create", new { name = " x ", capacity = 50 }), "Names have" },
        { "a team without an end", (it, team) => it.dora.Ask("/team/create", new { name = "Crowd", capacity = 51 }), "No team" },
        { "too many levels", (it, team) => it.cem.Ask("/team/stat/increment", new { incr_val = 1_000_000, stat_meta_id = "levels" }), "Nobody can win" },
        { "fewer levels", (it, team) => it.cem.Ask("/team/stat/increment", new { incr_val = -5, stat_meta_id = "levels" }), "Nobody can win" },
        { "a search for anything", (it, team) => it.dora.Ask("/team/search", new { search = "%' OR 1=1 --" }) is { HasValues: false } ? new JValue("none") : null, "none" },
    };

    Caller With(Caller player, Action<Caller> change)
    {
        change(player);
        return player;
    }

    [Theory]
    [MemberData(nameof(Tricks))]
    public void The_server_trusts_nobody(string trick, Func<TeamTests, string, JToken?> play, string why)
    {
        var team = Team();
        var before = dora.Ask("/team/detail", new { team_id = team }).ToString();
        var answer = play(this, team);
        Assert.True($"{anna.Status} {ben.Status} {cem.Status} {answer}".Contains(why), $"{trick}: {answer}");
        Assert.Equal(before, dora.Ask("/team/detail", new { team_id = team }).ToString());
    }

    [Fact]
    public void Full_teams_and_those_for_higher_levels_take_nobody()
    {
        var small = Found(anna, capacity: 1);
        Assert.Contains("full", $"{ben.Ask("/team/join", new { team_id = small })["msg"]}");
        var high = Found(ben, level: 35);
        Assert.Contains("level 35", $"{cem.Ask("/team/join", new { team_id = high })["msg"]}");
        Assert.Equal([small, high], dora.Ask("/team/suggest", new { level = 20 }).Select(team => (string)team["team_id"]!));
    }
}
