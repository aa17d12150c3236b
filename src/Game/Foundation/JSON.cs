using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>
/// Converts records to JSON and back by their public fields. If a text can't be read, the result is a new record with its defaults.
/// </summary>
public static class JSON
{
    public static string ToJson(object record) => RecordJson.Write(record);

    public static T FromJson<T>(string? json) where T : class, new()
    {
        if (string.IsNullOrEmpty(json))
            return new();
        try
        {
            return RecordJson.Read<T>(json) ?? new();
        }
        catch (Exception e)
        {
            Log.Warning($"JSON deserialize hatası: {typeof(T).Name}: {e.Message}");
            return new();
        }
    }
}
