using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

public sealed partial class Service
{
    /// <summary>
    /// Answers with the copy of the player's progress. If the game's own progress is at least as new, "storage_data" is empty.
    /// </summary>
    Answer Download(Call call)
    {
        var copy = storage.Row("SELECT version, storage_data FROM progress WHERE user_id = @user_id", ("user_id", call.Player));
        if (copy == null)
            return Json(new { version = 0, storage_data = "" });
        if ((int)copy["version"]! <= call.Get<int>("version"))
            copy["storage_data"] = "";
        return Json(copy);
    }

    /// <summary>Stores a newer copy of the player's progress. An older one that arrives late changes nothing.</summary>
    Answer Sync(Call call)
    {
        storage.Run(
            """
            INSERT INTO progress (user_id, version, storage_data) VALUES (@user_id, @version, @storage_data)
            ON CONFLICT (user_id) DO UPDATE SET version = excluded.version, storage_data = excluded.storage_data
            WHERE excluded.version > progress.version
            """, ("user_id", call.Player), ("version", call.Get<int>("version")), ("storage_data", call.Get<string>("storage_data") ?? ""));
        return Json(new { version = $"{call.Get<int>("version")}" });
    }

    /// <summary>The player's level according to the copy of the progress; 0 without a copy.</summary>
    int LevelOf(string player)
    {
        var copy = (string?)storage.Row("SELECT storage_data FROM progress WHERE user_id = @user_id", ("user_id", player))?["storage_data"];
        return string.IsNullOrEmpty(copy) ? 0 : (int?)JObject.Parse(copy).SelectToken("Stats.Level") ?? 0;
    }
}
