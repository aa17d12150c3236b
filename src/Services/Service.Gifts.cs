using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

public sealed partial class Service
{
    /// <summary>
    /// Answers with the gifts that the player can claim now. `Gifts.json` says in which months each gift is available, and from which level
    /// on.
    /// </summary>
    Answer Collectibles(Call call)
    {
        var level = LevelOf(call.Player);
        var waiting = new JArray();
        foreach (var gift in Read("Gifts").Cast<JObject>())
        {
            var begun = BeginningOf(gift);
            var id = begun.Year * 100L + begun.Month;
            if (now() >= begun.AddMonths((int)gift["months"]!) || level < (int)gift["level"]! || IsClaimed(call.Player, id))
                continue;
            gift["id"] = id;
            foreach (var condition in (ReadOnlySpan<string>)["month", "months", "level"])
                gift.Remove(condition);
            waiting.Add(gift);
        }
        return new(200, waiting.ToString(Newtonsoft.Json.Formatting.None));
    }

    Answer ClaimGift(Call call)
    {
        storage.Run("INSERT INTO claims (user_id, gift) VALUES (@user_id, @gift) ON CONFLICT (user_id, gift) DO NOTHING",
            ("user_id", call.Player), ("gift", call.SubjectNumber));
        return new(200);
    }

    bool IsClaimed(string player, long gift) =>
        storage.Row("SELECT gift FROM claims WHERE user_id = @user_id AND gift = @gift", ("user_id", player), ("gift", gift)) != null;

    /// <summary>When a gift that comes every year last became available.</summary>
    DateTime BeginningOf(JObject gift)
    {
        var begins = new DateTime(now().Year, (int)gift["month"]!, 1, 0, 0, 0, DateTimeKind.Utc);
        return begins <= now() ? begins : begins.AddYears(-1);
    }
}
