using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

// Matches within a contest, with the points that each player got. They are only stored, and don't change the contest's leaderboard.
public sealed partial class Service
{
    /// <summary>Stores a match. "score_updates" lists each player's "social_id" and points.</summary>
    Answer AddMatch(Call call)
    {
        if (EntryOf(call) is not { } entry)
            return Refusal(Reason.NotJoined, "You aren't in this contest.");
        if (StateOf(entry.Run) != State.Running)
            return Refusal(Reason.HasEnded, "This contest has ended.");
        storage.Run(
            """
            INSERT INTO matches (user_id, tournament_id, schedule_id, time, score_updates) VALUES (@user_id, @id, @run, @time, @updates)
            ON CONFLICT (user_id, tournament_id, schedule_id, time) DO NOTHING
            """, ValuesFor(call, entry.Run, ("time", call.Get<long>("request_id")),
            ("updates", (call.Get<JArray>("score_updates") ?? []).ToString(Newtonsoft.Json.Formatting.None))));
        return Json(new { });
    }

    /// <summary>
    /// Answers with the player's matches in a contest, and with the names and portraits of the players in them, as far as they are known.
    /// </summary>
    Answer Matches(Call call)
    {
        if (EntryOf(call) is not { } entry)
            return Refusal(Reason.NotJoined, "You aren't in this contest.");
        var group = GroupOf(call.Player, entry).ToDictionary(row => row.social_id);
        return Json(storage.Rows(
            "SELECT time, score_updates FROM matches WHERE user_id = @user_id AND tournament_id = @id AND schedule_id = @run ORDER BY time",
            ValuesFor(call, entry.Run)).Select(match => new
            {
                tournament_id = entry.Run.Contest.Id, schedule_id = entry.Run.Number,
                created_at = DateTime.UnixEpoch.AddMilliseconds((long)match["time"]!).ToString("o"),
                score_updates = JArray.Parse((string)match["score_updates"]!).Select(update => new
                {
                    score = update["score"], social_id = update["social_id"],
                    player_info = group.GetValueOrDefault($"{update["social_id"]}")
                })
            }));
    }
}
