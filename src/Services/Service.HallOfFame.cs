using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

// The hall of fame: the players who won the most levels in each of the last months. Each month, a few rivals win much more than usual, so a
// player has to play well to get into it.
public sealed partial class Service
{
    const int Months = 6, HonouredCount = 3;

    /// <summary>
    /// Each month, `FastRivalCount` rivals win between `MinWins` and `MaxWins` additional levels a day. They are chosen from the first
    /// `VeteranCount` rivals, so that the game doesn't have to create all the others when it starts. Only rivals whose `StartLevel` is at
    /// least `MinVeteranLevel` are chosen, so that they seem to have played for a long time.
    /// </summary>
    const int FastRivalCount = 4, MinWins = 6, MaxWins = 14, VeteranCount = 80, MinVeteranLevel = 700;

    /// <summary>The last months with their best players, as JSON for one of the game's settings.</summary>
    string HallOfFame(string player)
    {
        // A launch is faster when this JSON is built by hand than when records are serialised.
        var months = Enumerable.Range(1, Months).Select(ago => BeginningOf(now()).AddMonths(-ago)).Select(month => new JObject
        {
            ["month"] = month.ToString("MMMM", CultureInfo.InvariantCulture),
            ["player"] = new JArray(HonouredIn(month, player).Select(row => new JObject
            {
                ["playerName"] = row.player_name, ["country"] = row.country, ["socialId"] = row.social_id,
                ["profilePicture"] = row.profile_picture, ["status"] = row.status, ["badge"] = row.badge, ["score"] = row.score
            }))
        });
        return new JObject { ["montlyPlayers"] = new JArray(months) }.ToString(Formatting.None);
    }

    IEnumerable<Row> HonouredIn(DateTime month, string player)
    {
        var wins = storage.Row("SELECT won FROM wins WHERE user_id = @user_id AND month = @month",
            ("user_id", player), ("month", NumberOf(month)));
        var playerRow = PlayerRow(player, (int?)wins?["won"] ?? 0);
        var all = RivalsOf(playerRow.country, VeteranCount);
        var days = DateTime.DaysInMonth(month.Year, month.Month);
        return FastRivalsIn(month, all).Select(fast => RowOf(all[fast.Rival], fast.More))
            .Prepend(playerRow).OrderByDescending(row => row.score).Take(HonouredCount);

        Row RowOf(Rival rival, double extraWinsADay)
        {
            var won = (int)((rival.WinsADay + extraWinsADay) * days);
            return Row.Of(rival.Person, (int)rival.StartLevel, won);
        }
    }

    /// <summary>
    /// The rivals who win many levels in this month, by their index in <paramref name="all"/>, and how many additional levels each wins a
    /// day.
    /// </summary>
    static IEnumerable<(int Rival, double More)> FastRivalsIn(DateTime month, Rival[] all)
    {
        int[] able = [.. Enumerable.Range(0, VeteranCount).Where(rival => all[rival].StartLevel >= MinVeteranLevel)];
        var turn = (month.Year * 12 + month.Month) * FastRivalCount;
        var random = People.CreateRandom($"fast in {NumberOf(month)}");
        for (var i = 0; i < FastRivalCount; i++)
            yield return (able[(turn + i) % able.Length], MinWins + random.NextDouble() * (MaxWins - MinWins));
    }

    /// <summary>Counts a won level for the month in which it was won.</summary>
    void CountWin(Call call)
    {
        var wonAt = DateTime.UnixEpoch.AddMilliseconds(call.Get<long>("create_date"));
        storage.Run(
            """
            INSERT INTO wins (user_id, month, won) VALUES (@user_id, @month, 1)
            ON CONFLICT (user_id, month) DO UPDATE SET won = wins.won + 1
            """, ("user_id", call.Player), ("month", NumberOf(wonAt)));
    }
}
