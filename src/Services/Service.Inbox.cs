using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

// The players' inbox, and the honours granted to them. `Inbox.json` and `Honours.json` list all letters and honours.
public sealed partial class Service
{
    /// <summary>Answers with "items": the letters that the player hasn't read.</summary>
    Answer Inbox(Call call)
    {
        var read = storage.Rows("SELECT id FROM read_letters WHERE user_id = @user_id", ("user_id", call.Player))
            .Select(row => (int)row["id"]!).ToHashSet();
        var letters = Read("Inbox").Where(letter => !read.Contains((int)letter["id"]!)).ToList();
        foreach (var letter in letters)
        {
            letter["owner_social_id"] = People.SocialId(call.Player);
            letter["sender_social_id"] = "";
        }
        return Json(new { items = letters });
    }

    Answer MarkAsRead(Call call)
    {
        if (!Read("Inbox").Any(letter => (int)letter["id"]! == call.Get<int>("id")))
            return Refusal(Reason.Unknown, "There is no such letter.");
        storage.Run("INSERT INTO read_letters (user_id, id) VALUES (@user_id, @id) ON CONFLICT (user_id, id) DO NOTHING",
            ("user_id", call.Player), ("id", call.Get<int>("id")));
        return Json(new { });
    }

    /// <summary>
    /// Answers with all honours granted so far: "name", "description", "social_id", "player_name", and "unlocked_at" in seconds since 1970.
    /// </summary>
    Answer Honours(Call call) => Json(
        from row in storage.Rows(
            """
            SELECT honours.id, social_id, player_name, unlocked_at FROM honours JOIN players ON players.user_id = honours.user_id
            ORDER BY unlocked_at DESC
            """)
        join honour in Read("Honours").Cast<JObject>() on (int)row["id"]! equals (int)honour["id"]!
        select new JObject(row.Properties().Concat(honour.Properties().Where(about => about.Name != "id"))));

    Answer GrantHonour(Call call)
    {
        if (!Read("Honours").Any(honour => (int)honour["id"]! == call.Get<int>("id")))
            return Refusal(Reason.Unknown, "There is no such honour.");
        storage.Run("INSERT INTO honours (user_id, id, unlocked_at) VALUES (@user_id, @id, @now) ON CONFLICT (user_id, id) DO NOTHING",
            ("user_id", call.Player), ("id", call.Get<int>("id")), ("now", UnixSeconds));
        return Json(new { });
    }
}
