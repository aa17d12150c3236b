using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

public sealed partial class Service
{
    const int LongestId = 100;

    /// <summary>
    /// The player behind a key, who begins to exist with the first request. A request that names nobody means the latest one. One that names
    /// somebody new makes him: so a game begins anew, and so a player comes back who was known before the database or the key was lost. One
    /// that names somebody else's player gets none.
    /// </summary>
    string? PlayerOf(PlayerKey key, string? claimed, string? locale) => storage.InTransaction(() =>
    {
        if (string.IsNullOrEmpty(claimed))
            claimed = (string?)storage.Row("SELECT user_id FROM players WHERE game_id = @game_id ORDER BY since DESC LIMIT 1",
                ("game_id", key.GameId))?["user_id"] ?? Guid.NewGuid().ToString("N");
        if (claimed.Length > LongestId)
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
            """, ("user_id", claimed), ("game_id", key.GameId), ("since", Seconds), ("social_id", People.SocialId(claimed)),
            ("country", CountryOf(locale)));
        return claimed;
    });

    /// <summary>What the game is told at every start. A game that has it already gets nothing.</summary>
    Answer Open(Call call)
    {
        var answer = OpenResponse(call.Player);
        return call.Get<string>("hash") == (string?)answer["hash"] ? new(204) : Sent(answer);
    }

    Answer User(Call call) => Sent(OpenResponse(call.Player));

    JObject OpenResponse(string player)
    {
        var answer = (JObject)Read("Open");
        answer["user_id"] = player;
        answer["remote_config_json"] = Settings(player);
        answer["hash"] = Hash(answer.ToString(Formatting.None));
        return answer;
    }

    /// <summary>Settings that the game gets with each launch: texts under their keys.</summary>
    string Settings(string player)
    {
        (string Key, string Text)[] texts = [("Hall_of_Fame_Players", HallOfFame(player)), ("FlowControlFunnel", PipeStages())];
        return new JObject
        {
            ["tag"] = "NOT_TAGGED",
            ["data"] = new JObject { ["keys"] = new JArray(texts.Select(text => text.Key)), ["values"] = new JArray(texts.Select(text => text.Text)) }
        }.ToString(Formatting.None);
    }

    Answer Sent(JObject answer)
    {
        answer["server_time"] = Milliseconds;
        return new(200, answer.ToString(Formatting.None));
    }

    static string Hash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
