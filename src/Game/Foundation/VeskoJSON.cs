using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Game.Foundation;

/// <summary>
/// Converts objects to JSON and back by their public properties and fields. If a text can't be read, the result is a new object with its
/// defaults.
/// </summary>
public static class VeskoJSON
{
    public static string ToJson(object record) => ObjectJson.Write(record);

    public static T FromJson<T>(string? json) where T : class, new()
    {
        if (string.IsNullOrWhiteSpace(json))
            return new();
        try
        {
            if (ObjectJson.Read<T>(json) is { } record)
                return record;
            Log.Warning($"JSON parsing gave nothing for type {typeof(T).Name}");
        }
        catch (JsonException e)
        {
            Log.Warning($"JSON parsing failed for type {typeof(T).Name}: {e.Message}");
        }
        catch (Exception e)
        {
            Log.Error($"Unexpected error during JSON parsing for type {typeof(T).Name}: {e.Message}");
        }
        return new();
    }
}
