using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

/// <summary>A request, or a frame of the chat, from a known player.</summary>
/// <param name="Player">The "user_id" of that player. It was checked against the key, so that nobody can act as somebody else.</param>
/// <param name="Text">The JSON that was sent, without the wrapping that <see cref="Read"/> removes.</param>
/// <param name="Record">The fields of the request or, in the chat, of the payload.</param>
/// <param name="Subject">
/// What the address names, such as a gift or another player; empty if it names nothing. In the chat, the id of the frame.
/// </param>
public sealed record Call(string Player, string Text, JObject Record, string Subject)
{
    /// <summary>The subject as a number; 0 if it isn't one.</summary>
    public long Number => long.TryParse(Subject, out var number) ? number : 0;

    /// <summary>News for teams, to be sent once the request is done.</summary>
    internal List<News> News { get; } = [];

    /// <summary>Parses the body of a request. Many bodies are wrapped: they hold the record as a text in "data".</summary>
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
