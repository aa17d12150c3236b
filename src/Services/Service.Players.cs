using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

public sealed partial class Service
{
    /// <summary>
    /// The player behind a key, who begins to exist with the first request. A request that names somebody else gets none, unless it is a
    /// player whom nobody else can be: one known before the database or the key was lost.
    /// </summary>
    string? PlayerOf(PlayerKey key, string? claimed) => storage.Together(() =>
    {
        var known = (string?)storage.Row("SELECT user_id FROM users WHERE game_id = @game_id", ("game_id", key.GameId))?["user_id"];
        if (known != null)
            return string.IsNullOrEmpty(claimed) || claimed == known ? known : null;

        var player = string.IsNullOrEmpty(claimed) ? Guid.NewGuid().ToString("N") : claimed;
        var owner = (string?)storage.Row("SELECT game_id FROM users WHERE user_id = @user_id", ("user_id", player))?["game_id"];
        if (owner != null && keys.Find(owner) != null)
            return null;
        storage.Run(
            """
            INSERT INTO users (user_id, game_id) VALUES (@user_id, @game_id)
            ON CONFLICT (user_id) DO UPDATE SET game_id = excluded.game_id
            """, ("user_id", player), ("game_id", key.GameId));
        return player;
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
        answer["hash"] = Hash(answer.ToString(Formatting.None));
        return answer;
    }

    Answer Sent(JObject answer)
    {
        answer["server_time"] = Milliseconds;
        return new(200, answer.ToString(Formatting.None));
    }

    static string Hash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
