using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Game.Foundation;

/// <summary>
/// Saved states and settings that go by their public members. Reading never fails: whatever the text is, the caller gets a record.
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
