using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Settings records that go by their public fields. Reading never fails; a text that doesn't fit gives the defaults.</summary>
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
