using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

/// <summary>
/// A request from a player whose key was checked. It can also be a frame: a JSON object that was sent over the chat's connection.
/// </summary>
/// <param name="Player">The player's "user_id". It was checked against the key, so that nobody can act as somebody else.</param>
/// <param name="Text">The JSON that was sent, without the wrapping that <see cref="Read"/> removes.</param>
/// <param name="Record">The fields of the request. For a frame of the chat, those of its payload.</param>
/// <param name="Subject">
/// The id in the request's address, for example of a gift or of another player; empty if there is none. For a frame of the chat, the
/// frame's own id.
/// </param>
public sealed record Call(string Player, string Text, JObject Record, string Subject)
{
    /// <summary><see cref="Subject"/> as a number; 0 if it isn't one.</summary>
    public long SubjectNumber => long.TryParse(Subject, out var number) ? number : 0;

    /// <summary>News for the members of teams, sent to them after the request has been carried out.</summary>
    internal List<News> News { get; } = [];

    /// <summary>Parses the body of a request. Many bodies are wrapped: the actual request is a JSON text in the field "data".</summary>
    /// <exception cref="JsonException">The text isn't a JSON object.</exception>
    public static (string Text, JObject Record) Read(byte[] body)
    {
        var text = new UTF8Encoding(false, throwOnInvalidBytes: true).GetString(body);
        var record = Parse(text);
        if (record["data"] is not JValue { Type: JTokenType.String } wrapped || record["current_session_id"] == null)
            return (text, record);
        text = (string)wrapped!;
        return (text, text == "" ? [] : Parse(text));
    }

    /// <summary>The value of a field, or the type's default if the field is missing or can't be converted.</summary>
    public T? Get<T>(string name)
    {
        try
        {
            return Record[name] is { Type: not JTokenType.Null } value ? value.ToObject<T>() : default;
        }
        catch (Exception e) when (e is JsonException or FormatException or OverflowException or ArgumentException or InvalidCastException)
        {
            return default;
        }
    }

    internal static JObject Parse(string text)
    {
        using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None, MaxDepth = 32 };
        return JObject.Load(reader);
    }
}
