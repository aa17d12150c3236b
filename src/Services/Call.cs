using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

/// <summary>A request that was checked and can be answered.</summary>
/// <param name="Player">The player who asks. It comes from the key and never from what was sent.</param>
/// <param name="Text">What was sent, as it was written.</param>
/// <param name="Record">The same, to read from.</param>
/// <param name="Subject">What the address names, such as a gift or another player.</param>
public sealed record Call(string Player, string Text, JObject Record, string Subject)
{
    /// <summary>The subject, if that is a number.</summary>
    public long Number => long.TryParse(Subject, out var number) ? number : 0;

    /// <summary>What others are told when all of this is done.</summary>
    internal List<News> News { get; } = [];

    /// <summary>Takes a record out of its wrapping, in which most of them travel as a text within a text.</summary>
    /// <exception cref="JsonException">It is no record.</exception>
    public static (string Text, JObject Record) Read(byte[] body)
    {
        var text = new UTF8Encoding(false, throwOnInvalidBytes: true).GetString(body);
        var record = Parse(text);
        if (record["data"] is not JValue { Type: JTokenType.String } wrapped || record["current_session_id"] == null)
            return (text, record);
        text = (string)wrapped!;
        return (text, text == "" ? [] : Parse(text));
    }

    /// <summary>A field, or its default when it is missing or of another kind.</summary>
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
