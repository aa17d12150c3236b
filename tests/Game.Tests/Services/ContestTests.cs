/*
 * Takes one player through contest runs by moving the clock to their start or end. A run is named
 * by its tournament_id and schedule_id together. Contest fetches the run that the service lists at
 * the present time, so a test keeps that token and passes it to Ask and Place even after the clock
 * has moved on. The last test simulates many runs and checks the average place against the
 * service's rivals.
 */
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Services;

/// <summary>Checks contests from joining until the prize is claimed, and which places players reach in them.</summary>
public sealed class ContestTests : IDisposable
{
    /// <summary>
    /// The first two are ids of contests, the other two are values of error_code in refusals.
    /// </summary>
    const int Weekly = 3, Cruise = 6, HasEnded = 4002, NotOver = 4006;

    readonly Town town = new("2026-03-10 12:00");
    readonly Caller anna;

    public ContestTests() => anna = town.Player("Anna");

    public void Dispose() => town.Dispose();

    /// <summary>
    /// The answer depends on the clock. Single throws unless the id is listed exactly once.
    /// </summary>
    JToken Contest(int id) => anna.Ask("/tournament/all")["tournaments"]!.Single(contest => (int)contest["id"]! == id);

    /// <summary>Sends a request about a contest run, and returns the answer.</summary>
    JToken Ask(string path, JToken contest, object? more = null)
    {
        // The ids are set last, on a copy, so the same run can be asked about with differing extra
        // properties.
        var body = JObject.FromObject(more ?? new { });
        (body["tournament_id"], body["schedule_id"]) = (contest["id"], contest["schedule_id"]);
        return anna.Ask("/tournament" + path, body);
    }

    (int Place, int Score) Place(JToken contest)
    {
        var me = anna.SocialId;
        var board = Ask("/get_board", contest)["board_players"]!.ToList();
        Assert.Equal(30, board.Count);
        Assert.Equal(board.Select(row => (int)row["score"]!).OrderDescending(), board.Select(row => (int)row["score"]!));
        // The index counts from 0 and the place from 1: index 2 is place 3. If the player is
        // missing, the index is -1 and the next line throws.
        var own = board.FindIndex(row => (string?)row["social_id"] == me);
        return (own + 1, (int)board[own]["score"]!);
    }

    static DateTime Time(JToken contest, string which) => DateTime.UnixEpoch.AddSeconds((long)contest[which]!);

    /// <summary>
    /// Dates are Unix seconds. They tell a repeated win from a new one, so two different wins need
    /// different times.
    /// </summary>
    static object Wins(IEnumerable<(int Score, DateTime Time)> wins) => new
    {
        player_scores = wins.Select(win => new { score = win.Score, date = (long)(win.Time - DateTime.UnixEpoch).TotalSeconds, online = false })
    };

    [Fact]
    public void Each_win_counts_once_and_a_finished_contest_waits_to_be_claimed()
    {
        var week = Contest(Weekly);
        Ask("/join", week);
        Ask("/score", week, new { score = 1 });
        // The answer to the first win was lost, so the game sends that win again, together with a later one.
        var first = anna.Now;
        anna.Now += TimeSpan.FromMinutes(10);
        // The first entry has the time of the win already sent by /score, the second is 600
        // seconds later. The score must therefore be 2, not 3.
        Ask("/scores", week, Wins([(1, first), (1, anna.Now)]));
        // Joining again must not reset the score, which is read after it.
        Ask("/join", week);
        Assert.Equal(2, Place(week).Score);
        Assert.Equal(NotOver, (int)Ask("/result/claim", week)["error_code"]!);
        Assert.Equal([(3, (int)week["schedule_id"]!)], anna.Ask("/tournament/mine")["tournaments"]!
            .Select(joined => ((int)joined["tournament_id"]!, (int)joined["schedule_id"]!)));

        // At the end date itself the run is over. The board read now must be the same 20 days
        // later, so the rivals may not go on scoring.
        anna.Now = Time(week, "end_date");
        var end = Place(week);
        anna.Now += TimeSpan.FromDays(20);
        Assert.Equal(HasEnded, (int)Ask("/score", week, new { score = 1 })["error_code"]!);
        Assert.Equal(400, anna.Status);
        Assert.Equal(end, Place(week));
        Assert.Equal([week["schedule_id"]], anna.Ask("/tournament/result")["tournaments"]!.Select(over => over["schedule_id"]));
        // A claim whose answer was lost is sent again, so the second one must succeed as well.
        for (var i = 0; i < 2; i++)
        {
            Ask("/result/claim", week);
            Assert.Equal(200, anna.Status);
            Assert.Empty(anna.Ask("/tournament/result")["tournaments"]!);
        }
        Assert.Empty(anna.Ask("/tournament/mine")["tournaments"]!);
    }

    [Fact]
    public void Contests_keep_their_points_and_can_still_be_claimed_after_the_clock_was_ahead()
    {
        var today = anna.Now;
        var week = Contest(Weekly);
        Ask("/join", week);
        anna.Now += TimeSpan.FromDays(28);
        // The clock is 28 days ahead, so the service sees this run as over and takes the claim.
        Ask("/result/claim", week);
        var later = Contest(Weekly);
        Ask("/join", later);
        Ask("/score", later, new { score = 9 });

        anna.Now = today.AddHours(1);
        // With the clock back in the run's own week, the early claim must not stop it from taking
        // points.
        Ask("/score", week, new { score = 1 });
        Assert.Equal(1, Place(week).Score);
        anna.Now = today.AddDays(8);
        // The run is listed as claimable once more, although it was claimed while the clock was
        // ahead.
        Assert.Equal([week["schedule_id"]], anna.Ask("/tournament/result")["tournaments"]!.Select(over => over["schedule_id"]));
        anna.Now = Time(later, "start_date");
        // The run joined too early isn't listed until the player joins again, and that must keep
        // its nine points.
        Assert.Empty(anna.Ask("/tournament/mine")["tournaments"]!);
        Ask("/join", later);
        Assert.Equal(9, Place(later).Score);
    }

    [Theory]
    [InlineData("2026-03-09 09:59", 13), InlineData("2026-03-09 10:00", 11), InlineData("2026-03-12 21:59", 11), InlineData("2026-03-12 22:00", 13)]
    public void The_two_cup_contests_alternate_without_a_pause(string time, int running)
    {
        anna.Now = Town.Time(time);
        // The sum of both ids less the running one gives the other: 24 - 11 = 13. State 1 means
        // running, and 0 not running.
        Assert.Equal((1, 0), ((int)Contest(running)["state"]!, (int)Contest(11 + 13 - running)["state"]!));
    }

    /// <summary>
    /// The player wins <paramref name="winsADay"/> levels a day and loses one in seven tries. The average place in 60 contest runs must be
    /// <paramref name="place"/>, give or take two.
    /// </summary>
    [Theory]
    [InlineData(Weekly, 5, 10), InlineData(Weekly, 10, 3)]
    [InlineData(11, 3, 18), InlineData(11, 5, 10), InlineData(11, 10, 3), InlineData(11, 20, 1)]
    [InlineData(Cruise, 3, 18), InlineData(Cruise, 5, 10), InlineData(Cruise, 10, 3), InlineData(Cruise, 20, 1)]
    public void Players_who_win_more_levels_reach_better_places_in_contests(int id, int winsADay, int place)
    {
        var places = new List<int>();
        // A fixed seed gives the same wins and losses each time, so the test can't fail by chance.
        var draw = new Random(1);
        for (var time = 0; time < 60; time++)
        {
            var contest = Contest(id);
            // The listed run may lie in the future, as with a cup contest while the other one is
            // running. The clock then skips the pause.
            anna.Now = Time(contest, "start_date");
            Ask("/join", contest);
            var start = anna.Now;
            var length = Time(contest, "end_date") - anna.Now;
            // The fraction is cut off: 3.5 days with 5 wins a day give 17 wins.
            var wins = (int)(length.TotalDays * winsADay);
            anna.Now = Time(contest, "end_date") - TimeSpan.FromSeconds(1);
            // Spreads the wins evenly, the first at the start and the last before the end. Take is
            // needed because Points never ends.
            Ask("/scores", contest, Wins(Points(id, draw).Take(wins).Select((score, win) => (score, start + length * win / wins))));
            places.Add(Place(contest).Place);
            // Now the clock is at the end date, so the next round gets a new run.
            anna.Now += TimeSpan.FromSeconds(1);
        }
        Assert.InRange(places.Average(), place - 2, place + 2);
    }

    /// <summary>Returns the points for each win, one after the other, by the game's rules for this contest.</summary>
    static IEnumerable<int> Points(int id, Random draw)
    {
        for (var (level, inARow) = (1, 0); ; level++, inARow++)
        {
            // A lost try ends the row of wins but not the level, which is tried again until it is
            // won.
            while (draw.Next(7) == 0)
                inARow = 0;
            // The last digit of the level decides: level 15 gives 3 points, level 19 gives 5, and
            // level 20 gives 1.
            var points = (level % 10) switch { 5 => 3, 9 => 5, _ => 1 };
            // The factor depends on the wins in a row before this one. If levels 1 to 5 are won
            // without a loss, inARow is 4 at level 5, which gives 3 * 100 = 300 points.
            yield return id switch { Weekly => 1, Cruise => points * (inARow switch { 0 => 1, 1 => 5, 2 => 10, 3 => 20, _ => 100 }), _ => points };
        }
    }
}
