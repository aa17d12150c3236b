/*
 * Asks the services of a Town as the player Anna and checks the rivals that they make up. Tests
 * move Anna's clock to let days pass, since the rivals' levels depend on the time. Reach reports
 * her level, and Rows fetches the board anew on each call, so Place reflects the moment at which
 * it is called.
 */
using CoachHop.Engine;
using CoachHop.Game.Social;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Services;

/// <summary>Checks the leaderboards and the hall of fame, where the computer plays the player's rivals.</summary>
public sealed class BoardTests : IDisposable
{
    readonly Town town = new("2026-03-10 12:00");
    readonly Caller anna;

    public BoardTests() => anna = town.Player("Anna");

    public void Dispose() => town.Dispose();

    JObject[] Rows(string part = "global") =>
        [.. anna.Ask("/leaderboard/get_board_ext", new { leaderboard_id = 4 })[part]!["records"]!.Cast<JObject>()];

    void Reach(int level) => anna.Ask("/leaderboard/4/score", new { score = level, operation = "set" });

    int Place()
    {
        var me = anna.SocialId;
        // Place 1 is the top. FindIndex gives -1 for a missing player, so 0 means that she isn't
        // on the board.
        return 1 + Array.FindIndex(Rows(), row => (string?)row["social_id"] == me);
    }

    [Theory]
    [InlineData(21, 3), InlineData(21, 30), InlineData(600, 10), InlineData(1300, 3), InlineData(1300, 30)]
    public void Many_but_not_all_wins_improve_the_players_place_on_the_leaderboard(int level, int winsADay)
    {
        Reach(level);
        var passed = 0;
        var place = Place();
        for (var win = 1; win <= 60; win++)
        {
            // Sixty wins take 20 days at 3 wins a day, but only 2 days at 30, so the rivals have
            // more or less time to advance.
            anna.Now += TimeSpan.FromDays(1.0 / winsADay);
            Reach(level + win);
            var now = Place();
            if (now < place)
                passed++;
            place = now;
        }
        // Between a quarter and three quarters of the 60 wins.
        Assert.InRange(passed, 15, 45);
    }

    [Fact]
    public void Rivals_have_different_readable_names_and_their_levels_do_not_fall()
    {
        Reach(300);
        var before = Rows().ToDictionary(row => (string)row["social_id"]!, row => (int)row["score"]!);
        Assert.InRange(before.Count, 950, 1150);
        Assert.InRange(Rows("local").Length, 45, 65);
        Assert.All(Rows("local"), row => Assert.Equal("DE", row["country"]));
        Assert.Distinct(Rows().Select(row => (string)row["player_name"]!));
        // Runes are whole characters, so one that takes two chars is looked up as one letter.
        Assert.All(Rows(), row => Assert.All($"{row["player_name"]}".EnumerateRunes(), letter => Assert.True(Typeface.Regular.Has(letter), $"{row["player_name"]}")));

        anna.Now += TimeSpan.FromDays(30);
        var after = Rows().ToDictionary(row => (string)row["social_id"]!, row => (int)row["score"]!);
        // No rival may vanish, fall back or gain more than 25 levels a day, which is 750 in 30
        // days.
        Assert.All(before, rival => Assert.InRange(after[rival.Key], rival.Value, rival.Value + 30 * 25));
        Assert.InRange(before.Count(rival => after[rival.Key] > rival.Value), 150, 350);
    }

    [Fact]
    public void The_hall_of_fame_lists_the_best_players_of_the_last_six_months()
    {
        anna.Now = Town.Time("2026-01-01 12:00");
        var won = anna.Now;
        // 400 wins, 1.8 hours apart, fill 30 days, so all of them fall in January. Each is sent
        // twice with the same request id, and must count once: the hall shows 400, not 800.
        for (var win = 0; win < 400; win++, won += TimeSpan.FromHours(1.8), anna.Now += TimeSpan.FromHours(1.8))
            for (var sent = 0; sent < 2; sent++)
                anna.Ask("/v3/event", new { type = "level_completed", level = win, create_date = (won - DateTime.UnixEpoch).TotalMilliseconds, request_id = win });
        anna.Now = Town.Time("2026-03-02 12:00");

        var config = JObject.Parse((string)anna.Ask("/v3/open")["remote_config_json"]!)["data"]!;
        Assert.Equal("Hall_of_Fame_Players", config["keys"]![0]);
        var hall = RecordJson.Read<HonorWallSO>((string)config["values"]![0]!)!.montlyPlayers;
        Assert.Equal(["February", "January", "December", "November", "October", "September"], hall.Select(month => month.month));
        // Holds only if a month has at most three players, the best first.
        Assert.All(hall, month => Assert.Equal(month.player.OrderByDescending(player => player.score).Take(3), month.player));
        var me = anna.SocialId;
        Assert.Equal([("January", 400)], hall.SelectMany(month => month.player.Where(player => player.socialId == me).Select(player => (month.month, player.score))));
        // Six months with three places give at most 18 names; a few may repeat.
        Assert.InRange(hall.SelectMany(month => month.player).Select(player => player.playerName).Distinct().Count(), 12, 18);
    }
}
