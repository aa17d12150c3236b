/*
 * Plays the game's side of the protocol for the tests. The invitation gives the address, the
 * certificate's fingerprint and the code. HandOverKey tells the server the secret with which Ask
 * and Connect sign, so it normally comes first; Send and Hear need Connect before them. Requests
 * and chat share one HTTP handler, and with it the certificate check.
 */
using System.Buffers.Text;
using System.Net.Security;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using CoachHop.Services;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Server.Tests;

/// <summary>Sends requests and chat messages as a friend's game does. All that it knows of the server is the invitation.</summary>
/// <param name="knownAs">The key of the friend's game. If it's null, a new key is made.</param>
sealed class Friend(string name, string invitation, PlayerKey? knownAs = null) : IDisposable
{
    readonly PlayerKey key = knownAs ?? PlayerKey.New();
    /// <summary>
    /// "coachhop:a:7000,b:7000/F/C" becomes the addresses "a:7000,b:7000", the fingerprint F and
    /// the code C.
    /// </summary>
    readonly string[] parts = invitation["coachhop:".Length..].Split('/');
    HttpMessageInvoker? way;
    ClientWebSocket? chat;

    public int Status { get; private set; }

    string Address => parts[0].Split(',')[0];

    /// <summary>
    /// Accepts a certificate only by its SHA-256 fingerprint, whoever issued it. The comparison is
    /// exact, so the invitation must have the hash in upper-case hex.
    /// </summary>
    HttpMessageInvoker Way => way ??= new(new SocketsHttpHandler
    {
        SslOptions = new SslClientAuthenticationOptions
        {
            RemoteCertificateValidationCallback = (_, certificate, _, _) => certificate?.GetCertHashString(HashAlgorithmName.SHA256) == parts[1]
        }
    });

    public Task<JToken> HandOverKey(string? code = null) => Ask("/invitation", new { code = code ?? parts[2], secret = key.Secret });

    public async Task<JToken> Ask(string path, object? body = null)
    {
        var record = JObject.FromObject(body ?? new { });
        record["user_id"] = name;
        record["request_id"] = DateTime.UtcNow.Ticks;
        // The signature covers exactly this text, so it is made once, then both signed and sent.
        var text = record.ToString(Formatting.None);
        var request = new HttpRequestMessage(HttpMethod.Post, $"https://{Address}{(path.StartsWith("/v") ? "" : "/proxy/api/v1")}{path}") { Content = new StringContent(text) };
        request.Headers.Add("GameID", key.GameId);
        request.Headers.TryAddWithoutValidation("Authorization", Convert.ToHexStringLower(Sign(text)));
        using var response = await Way.SendAsync(request, default);
        // If sending throws, this line isn't reached, and Status keeps its earlier value, which is
        // 0 at first.
        Status = (int)response.StatusCode;
        return await response.Content.ReadAsStringAsync() is { Length: > 0 } answer ? JToken.Parse(answer) : new JObject();
    }

    public async Task Connect()
    {
        var claims = $"{Part("""{"alg":"HS256","typ":"JWT"}""")}.{Part($$"""{"sub":"{{name}}","iss":"{{key.GameId}}","exp":4000000000}""")}";
        // A ClientWebSocket can connect only once, so each call needs a new one.
        chat?.Dispose();
        chat = new();
        chat.Options.SetRequestHeader("Authorization", $"Bearer {claims}.{Base64Url.EncodeToString(Sign(claims))}");
        await chat.ConnectAsync(new($"wss://{Address}/chat_server/api/v1/ws/hs"), Way, default);

        static string Part(string text) => Base64Url.EncodeToString(Encoding.UTF8.GetBytes(text));
    }

    public Task Send(string team, string type, object payload, string id) => chat!.SendAsync(
        Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(new { id, type, channel = "team_" + team, payload })), WebSocketMessageType.Text, true, default);

    /// <summary>Waits for the next chat frame of a type, and returns its content.</summary>
    public async Task<JToken> Hear(string type)
    {
        // The time limit holds for the whole wait, not for each frame.
        using var patience = new CancellationTokenSource(TimeSpan.FromMinutes(5));
        var buffer = new byte[1 << 16];
        while (true)
        {
            var length = 0;
            ValueWebSocketReceiveResult part;
            do
            {
                // A frame may come in pieces. Each goes behind the last, and together they must
                // fit in the 65,536 bytes.
                part = await chat!.ReceiveAsync(buffer.AsMemory(length), patience.Token);
                length += part.Count;
            }
            while (!part.EndOfMessage);
            var frame = JObject.Parse(Encoding.UTF8.GetString(buffer, 0, length));
            // Frames of other types are dropped, so a later call can't find them.
            if ((string?)frame["type"] == type)
                return frame["payload"]!;
        }
    }

    public void Dispose()
    {
        chat?.Dispose();
        way?.Dispose();
    }

    byte[] Sign(string text) => HMACSHA256.HashData(Encoding.UTF8.GetBytes(key.Secret), Encoding.UTF8.GetBytes(text));
}
