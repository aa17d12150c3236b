using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

public sealed partial class Service
{
    const int MaxIdLength = 100;

    /// <summary>
    /// The player for whom a request is made. If the request names nobody, this is the latest player with the same key. A player who
    /// doesn't exist yet is created, for example when a game starts over or the database was lost. A player whose old key was lost is moved
    /// to the new one. Null if the named player belongs to another key, or if the id is too long.
    /// </summary>
    string? PlayerOf(PlayerKey key, string? claimed, string? locale) => storage.InTransaction(() =>
    {
        if (string.IsNullOrEmpty(claimed))
            claimed = (string?)storage.Row("SELECT user_id FROM players WHERE game_id = @game_id ORDER BY since DESC LIMIT 1",
                ("game_id", key.GameId))?["user_id"] ?? Guid.NewGuid().ToString("N");
        if (claimed.Length > MaxIdLength)
            return null;
        var owner = (string?)storage.Row("SELECT game_id FROM players WHERE user_id = @user_id", ("user_id", claimed))?["game_id"];
        if (owner == key.GameId)
            return claimed;
        if (owner != null && keys.Find(owner) != null)
            return null;
        storage.Run(
            """
            INSERT INTO players (user_id, game_id, since, social_id, country) VALUES (@user_id, @game_id, @since, @social_id, @country)
            ON CONFLICT (user_id) DO UPDATE SET game_id = excluded.game_id
            """, ("user_id", claimed), ("game_id", key.GameId), ("since", UnixSeconds), ("social_id", People.SocialId(claimed)),
            ("country", CountryOf(locale)));
        return claimed;
    });

    /// <summary>
    /// Answers with what the game needs at every start: the player's id and some settings. If the game already has them, the answer is
    /// empty.
    /// </summary>
    Answer Open(Call call)
    {
        var answer = OpenResponse(call.Player);
        return call.Get<string>("hash") == (string?)answer["hash"] ? new(204) : WithServerTime(answer);
    }

    Answer User(Call call) => WithServerTime(OpenResponse(call.Player));

    JObject OpenResponse(string player)
    {
        var answer = (JObject)Read("Open");
        answer["user_id"] = player;
        answer["remote_config_json"] = Settings(player);
        answer["hash"] = Hash(answer.ToString(Formatting.None));
        return answer;
    }

    /// <summary>Remote settings that are generated whenever the game starts, as JSON with a list of keys and a list of texts.</summary>
    string Settings(string player)
    {
        (string Key, string Text)[] texts = [("Hall_of_Fame_Players", HallOfFame(player)), ("FlowControlFunnel", PipeStages())];
        return new JObject
        {
            ["tag"] = "NOT_TAGGED",
            ["data"] = new JObject { ["keys"] = new JArray(texts.Select(text => text.Key)), ["values"] = new JArray(texts.Select(text => text.Text)) }
        }.ToString(Formatting.None);
    }

    Answer WithServerTime(JObject answer)
    {
        answer["server_time"] = UnixMilliseconds;
        return new(200, answer.ToString(Formatting.None));
    }

    static string Hash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
