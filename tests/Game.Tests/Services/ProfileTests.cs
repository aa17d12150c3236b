/*
 * Saves and reads the data of a single player, Anna, who starts each test with the service's
 * defaults because only her key has been registered. A test of a refusal saves something, reads
 * Status before another request replaces it, and then fetches the profile to see that the old
 * values are still there.
 */
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Services;

/// <summary>Checks players' profiles, the letters in their inbox, and their honours.</summary>
public sealed class ProfileTests : IDisposable
{
    readonly Town town = new("2026-03-10 12:00");
    readonly Caller anna;

    public ProfileTests() => anna = town.Player("Anna");

    public void Dispose() => town.Dispose();

    /// <summary>
    /// What counts is what a reader sees as one character. An astronaut takes five UTF-16 units, so
    /// two of them have a length of 10 but count as 2. Spaces around a name don't count either.
    /// </summary>
    [Theory]
    [InlineData("Bo", false), InlineData("  Bo  ", false), InlineData("Ann", true), InlineData("👩‍🚀👩‍🚀", false), InlineData("👩‍🚀👩‍🚀👩‍🚀", true)]
    [InlineData("20 letters and a bit", true), InlineData("21 letters and a bit!", false), InlineData("क्षितिज", true), InlineData("", false), InlineData(null, false)]
    // Invisible characters don't count towards the three that a name needs. The space in "A B" does.
    [InlineData("\u200B\u200B\u200B", false), InlineData("\u3164\u2800\u3164", false), InlineData("A\u2060\u2060", false)]
    [InlineData("\uFE0F \u17B4 \u17B5", false), InlineData("A B", true)]
    public void Names_of_players_have_3_to_20_characters(string? name, bool isAllowed)
    {
        Assert.Equal("Player", anna.Ask("/player")["player_name"]);
        var answer = anna.Ask("/player/save", new { player_name = name, profile_picture = "7", status = 10, badge = 3 });
        // Status and msg must agree: a refusal has both an error status and a text.
        Assert.Equal((isAllowed, isAllowed), (anna.Status == 200, answer["msg"] == null));
        var now = anna.Ask("/player");
        // A save is all or nothing. A refused name also keeps the valid portrait, status and badge
        // from being stored.
        Assert.Equal(isAllowed ? (name, "7", 10, 3) : ("Player", "60", 0, -1),
            ((string?)now["player_name"], (string)now["profile_picture"]!, (int)now["status"]!, (int)now["badge"]!));
    }

    [Fact]
    public void A_game_can_store_up_to_1000_characters_about_its_player()
    {
        anna.Ask("/player/save", new { player_name = "Anna", content = new string('x', 1000) });
        // Other letters than before, so that even a shortened copy of this text would show up
        // below.
        anna.Ask("/player/save", new { player_name = "Anna", content = new string('y', 1001) });
        Assert.Equal(400, anna.Status);
        Assert.Equal(new string('x', 1000), anna.Ask("/player")["content"]);
    }

    /// <summary>
    /// A region in the locale decides if it is a country. Otherwise the language does, as with
    /// "es-419", and "US" is the last resort.
    /// </summary>
    [Theory]
    [InlineData("de-AT", "AT"), InlineData("pt", "BR"), InlineData("es-419", "ES"), InlineData("eo", "US"), InlineData("", "US"), InlineData("junk!", "US")]
    public void The_players_country_follows_from_the_locale_and_has_enough_rivals(string locale, string country)
    {
        anna.Locale = locale;
        Assert.Equal(country, anna.Ask("/player")["country"]);
        Assert.InRange(anna.Ask("/leaderboard/get_board_ext")["local"]!["records"]!.Count(), 45, 65);
    }

    [Fact]
    public void Profiles_of_rivals_can_be_requested_by_their_social_ids()
    {
        var week = new { tournament_id = 3, schedule_id = anna.Ask("/tournament/all")["tournaments"]![0]!["schedule_id"] };
        // Checks the first five rows and the last one of each board. The social id alone must lead
        // to the same name that the board shows.
        foreach (var rows in (JToken[])[anna.Ask("/leaderboard/get_board_ext")["global"]!["records"]!, anna.Ask("/tournament/join", week)["board_players"]!])
            foreach (var row in rows.Take(5).Append(rows.Last!))
                Assert.Equal(row["player_name"], anna.Ask($"/player/{row["social_id"]}/detail")["player_name"]);
        anna.Ask("/player/nobody/detail");
        Assert.Equal(400, anna.Status);
    }

    [Fact]
    public void A_letter_leaves_the_inbox_when_it_is_read_and_a_granted_honour_is_listed()
    {
        var letter = Assert.Single(anna.Ask("/inbox/get")["items"]!);
        anna.Ask("/inbox/mark_as_read", new { id = letter["id"] });
        Assert.Empty(anna.Ask("/inbox/get")["items"]!);

        anna.Ask("/honorwall/grant", new { id = 1 });
        // There is no honour with this id. The list must then hold just the one granted before.
        anna.Ask("/honorwall/grant", new { id = 99 });
        Assert.Equal(400, anna.Status);
        var honour = Assert.Single(anna.Ask("/honorwall"));
        // The honour bears the default name, as Anna hasn't saved one.
        Assert.Equal(("First league", "Player"), ((string?)honour["name"], (string?)honour["player_name"]));
    }
}
