using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>
/// Creates the token that tells the chat's server which player is connecting. It is signed with the secret that the game shares with this
/// server.
/// </summary>
static class ChatToken
{
    const long Days = 360;

    public static string Of(string player, string gameId, string secret)
    {
        var now = Utils.Timestamp() / 1000;
        var claims = new { sub = player, iss = gameId, iat = now, exp = now + Days * 86_400 };
        var text = Part(new { alg = "HS256", typ = "JWT" }) + "." + Part(claims);
        return text + "." + Base64Url.EncodeToString(HMACSHA256.HashData(Encoding.UTF8.GetBytes(secret), Encoding.UTF8.GetBytes(text)));
    }

    static string Part(object claims) => Base64Url.EncodeToString(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(claims)));
}
