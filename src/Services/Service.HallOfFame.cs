using System.Globalization;
using Newtonsoft.Json;

namespace CoachHop.Services;

/// <summary>
/// Honours those who won most levels in each of the last months. Some rivals win much more than usual in a month, others in the next, so a
/// player has to play well to be among them.
/// </summary>
public sealed partial class Service
{
    const int Months = 6, Honoured = 3;

    /// <summary>How many rivals are fast in a month, from which level on they can be, and what they win a day.</summary>
    const int FastRivals = 4, ExperiencedLevel = 700, FewestWins = 6, MostWins = 14;

    /// <summary>The settings that go out with the launch.</summary>
    string Settings(string player)
    {
        var months = Enumerable.Range(1, Months).Select(ago => BeginningOf(now()).AddMonths(-ago)).Select(month => new
        {
            month = month.ToString("MMMM", CultureInfo.InvariantCulture),
            player = HonouredIn(month, player).Select(row => new
            {
                playerName = row.player_name, row.country, socialId = row.social_id, profilePicture = row.profile_picture, row.status, row.badge, row.score
            })
        });
        return JsonConvert.SerializeObject(new
        {
            tag = "NOT_TAGGED",
            data = new { keys = (string[])["Hall_of_Fame_Players"], values = (string[])[JsonConvert.SerializeObject(new { montlyPlayers = months })] }
        });
    }

    IEnumerable<Row> HonouredIn(DateTime month, string player)
    {
        var own = Own(player, (int?)storage.Row("SELECT won FROM wins WHERE user_id = @user_id AND month = @month",
            ("user_id", player), ("month", NumberOf(month)))?["won"] ?? 0);
        var (all, days) = (RivalsOf(own.country), DateTime.DaysInMonth(month.Year, month.Month));
        return FastIn(month, all)
            .Select(fast => (Rival: all[fast.Rival], fast.More))
            .Select(fast => Row.Of(fast.Rival.Person, (int)fast.Rival.Start, (int)((fast.Rival.WinsADay + fast.More) * days)))
            .Prepend(own).OrderByDescending(row => row.score).Take(Honoured);
    }

    /// <summary>The places of the fast ones among all rivals, and how many more levels they win a day.</summary>
    static (int Rival, double More)[] FastIn(DateTime month, Rival[] all)
    {
        var draw = People.Draw($"fast in {NumberOf(month)}");
        int[] able = [.. Enumerable.Range(0, all.Length).Where(rival => all[rival].Start >= ExperiencedLevel)];
        draw.Shuffle(able);
        return [.. able.Take(FastRivals).Select(rival => (rival, FewestWins + draw.NextDouble() * (MostWins - FewestWins)))];
    }

    /// <summary>Counts a won level for the month in which it was won.</summary>
    bool CountWin(Call call) => storage.Run(
        """
        INSERT INTO wins (user_id, month, won) VALUES (@user_id, @month, 1) ON CONFLICT (user_id, month) DO UPDATE SET won = wins.won + 1
        """, ("user_id", call.Player), ("month", NumberOf(DateTime.UnixEpoch.AddMilliseconds(call.Get<long>("create_date"))))) > 0;
}
